namespace Vantrel.Game;

/// <summary>
/// The wheel decides a ball: it turns until the manager stops it, and what then stands under the pointer counts. The sector at
/// which he aims on the ground makes it kinder or harder.
/// </summary>
sealed class WheelPanel(MatchClient client, MatchEvent ball, RouletteWheel roulette) : PromptPanel(client, ball)
{
    /// <summary>The wheel is higher than the body, and stands between the corners of the panel's head.</summary>
    const float Body = 364, Head = 84;
    const float SpeedUp = .66f, Faster = 10, SeenFor = .7f;
    const int LongestTurn = 30;

    static readonly SKColor light = new(0xFFAED581), four = new(0xFF7CB342), six = new(0xFF33691E), wicket = new(0xFFF44336);

    readonly float speed = roulette.getSpeedValue(ball.bat_power, ball.ball_power) * Faster;
    readonly Label runs = new("", Letter.Figure), risk = new("", Letter.Figure);
    SectorTouchController? sectors;
    Frames? turning;
    float time;

    public readonly Wheel Wheel = new(Parts(roulette)) { Word = "Stop", Anchor = new(.5f, 1), Shift = new(0, Space.Small) };

    protected override string Title => "";
    protected override int? TimeAllowed => LongestTurn;
    protected override Bundle Choice => new()
    {
        float_vals = { ["pointer_angle"] = roulette.pointer_angle },
        int_vals = { ["selected_sector"] = roulette.selected_sector },
    };

    static WheelPart[] Parts(RouletteWheel roulette) => [.. roulette.Ranges.Select(Part)];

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
        TellRisks();
        return
        [
            new Node
            {
                Height = Body,
                Children =
                [
                    Corner("Runs", runs, new(0, 0), -Head),
                    Corner("Risk", risk, new(1, 0)),
                    Corner(batsman?.getLastName() ?? "", new Label($"{batsman?.runs_scored}", Letter.Figure), new(0, 1)),
                    Corner(bowler?.getLastName() ?? "", new Label($"{bowler?.wickets}/{bowler?.runs_conceded}", Letter.Figure), new(1, 1)),
                    Wheel,
                ],
            },
        ];
    }

    static Column Corner(string name, Label figure, SKPoint corner, float shift = 0) => new()
    {
        Anchor = corner,
        Shift = new(0, shift),
        Cross = corner.X == 0 ? Cross.Start : Cross.End,
        Children = [new Label(name, Letter.Label), figure],
    };

    protected override void OnStart()
    {
        base.OnStart();
        sectors = Client.AskForSector(roulette.selected_sector, Aim);
        if (!roulette.is_first_match) roulette.pointer_angle = Client.game.dice.Part() * 360;
        Wheel.Spin.Enabled = false;
        turning = this.EachFrame(Roll);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        sectors?.Destroy();
    }

    void Aim(int sector)
    {
        roulette.selected_sector = sector;
        Client.game.logEventOnServer($"NF5_SECTOR_{sector}_SELECTED");
        Wheel.Parts = Parts(roulette);
        Wheel.Pointer = roulette.pointer_angle;
        TellRisks();
    }

    void TellRisks()
    {
        runs.Text = RouletteWheel.risk_name_arr[roulette.getRunRiskIndex()];
        risk.Text = RouletteWheel.risk_name_arr[roulette.getwicketRiskIndex()];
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
        sectors!.Destroy();
        Wheel.Spin.Enabled = false;
        Run(async () =>
        {
            await Screen!.Time.Seconds(SeenFor);
            Decide();
        });
    }
}
