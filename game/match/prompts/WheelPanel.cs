namespace Vantrel.Game;

/// <summary>The wheel decides a ball: it turns until the manager stops it, and what then stands under the pointer counts.</summary>
sealed class WheelPanel(MatchClient client, MatchEvent ball, RouletteWheel roulette) : PromptPanel(client, ball)
{
    /// <summary>The wheel is higher than the body, and stands between the corners of the panel's head.</summary>
    const float Body = 364, Head = 84;
    const float SpeedUp = .66f, Faster = 10, SeenFor = .7f;
    const int LongestTurn = 30;

    static readonly SKColor light = new(0xFFAED581), four = new(0xFF7CB342), six = new(0xFF33691E), wicket = new(0xFFF44336);

    readonly float speed = roulette.getSpeedValue(ball.bat_power, ball.ball_power) * Faster;
    Frames? turning;
    float time;

    public readonly Wheel Wheel = new([.. roulette.Ranges.Select(Part)]) { Word = "Stop", Anchor = new(.5f, 1), Shift = new(0, Space.Small) };

    protected override string Title => "";
    protected override int? TimeAllowed => LongestTurn;
    protected override Bundle Choice => new()
    {
        float_vals = { ["pointer_angle"] = roulette.pointer_angle },
        int_vals = { ["selected_sector"] = roulette.selected_sector },
    };

    static WheelPart Part(RiskDistribution range)
    {
        var (name, color) = range.result switch
        {
            4 => ("4", four),
            6 => ("6", six),
            BallOutcome.Wicket => ("W", wicket),
            _ => ("0-2", light),
        };
        return new(name, (range.end_angle - range.start_angle + 1) / 360f, color);
    }

    protected override Node[] BuildBody()
    {
        var (batsman, bowler) = (match.getOnstrikeBatsmanBattingRecord(), match.getCurrentlyBowlingPlayersMatchBowlingRecords());
        Wheel.Ticked += () => Client.game.playOneShot(Sounds.WheelTick);
        Wheel.Spin.Pressed = Stop;
        return
        [
            new Node
            {
                Height = Body,
                Children =
                [
                    Corner("Runs", RouletteWheel.risk_name_arr[roulette.getRunRiskIndex()], new(0, 0), -Head),
                    Corner("Risk", RouletteWheel.risk_name_arr[roulette.getwicketRiskIndex()], new(1, 0)),
                    Corner(batsman?.getLastName() ?? "", $"{batsman?.runs_scored}", new(0, 1)),
                    Corner(bowler?.getLastName() ?? "", $"{bowler?.wickets}/{bowler?.runs_conceded}", new(1, 1)),
                    Wheel,
                ],
            },
        ];
    }

    static Column Corner(string name, string figure, SKPoint corner, float shift = 0) => new()
    {
        Anchor = corner,
        Shift = new(0, shift),
        Cross = corner.X == 0 ? Cross.Start : Cross.End,
        Children = [new Label(name, Letter.Label), new Label(figure, Letter.Figure)],
    };

    protected override void OnStart()
    {
        base.OnStart();
        if (!roulette.is_first_match) roulette.pointer_angle = Client.game.dice.Part() * 360;
        Wheel.Spin.Enabled = false;
        turning = this.EachFrame(Roll);
    }

    void Roll(float seconds)
    {
        // his time may be up before he has stopped it
        if (Untouchable) return;
        time += seconds;
        Wheel.Spin.Enabled = time > SpeedUp;
        Wheel.Pointer = roulette.pointer_angle += speed * Math.Min(1, time / SpeedUp) * seconds;
    }

    void Stop()
    {
        turning!.Stop();
        Wheel.Spin.Enabled = false;
        Run(async () =>
        {
            await Screen!.Time.Seconds(SeenFor);
            Decide();
        });
    }
}
