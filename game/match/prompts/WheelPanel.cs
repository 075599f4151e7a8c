/*
 * Turns a wheel of outcomes frame by frame and settles where it rests. OnStart begins the roll, in
 * which Roll moves the angle kept in the RouletteWheel and copies it to the drawn wheel. A press
 * or StopInTime leads to Stop, which ends the roll, shows the part that Rest returns and calls
 * Decide after a pause. Choice then hands over the angle and the sector under the keys that
 * RouletteMatch.Settle reads. Aim may swap the parts while the wheel turns, and the angle carries
 * on.
 */
namespace Vantrel.Game;

/// <summary>
/// The wheel decides a ball: it turns until the manager stops it, and what then stands under the pointer counts. The sector at
/// which he aims on the ground makes it kinder or harder.
/// </summary>
sealed class WheelPanel(MatchClient client, MatchEvent ball, RouletteWheel roulette) : PromptPanel(client, ball)
{
    /// <summary>
    /// Below is the vertical step of the items in the upper corners: the second sits 84 down, the
    /// third 168.
    /// </summary>
    const float Body = 460, Below = 84, Shirt = 84, NameRoom = 150;
    /// <summary>
    /// Apart from Faster, a plain factor, these are seconds. SeenFor is longer than RollOut, so the
    /// pointer has come to rest before the panel decides.
    /// </summary>
    const float SpeedUp = .66f, Faster = 10, RollOut = .3f, SeenFor = .7f;

    /// <summary>Seconds after which it is stopped: as long as nobody says so, and while he sees them run out.</summary>
    const int Patience = 20, LastCall = 10;

    /// <summary>Managers up to this level are told once what the wheel is.</summary>
    const int Newcomer = 4;
    /// <summary>
    /// The preference that holds 1 once the explanation has been started, and 0 before.
    /// </summary>
    const string SeenInfo = "seen_info_popup";

    static readonly SKColor light = new(0xFFAED581), four = new(0xFF7CB342), six = new(0xFF33691E), wicket = new(0xFFF44336);

    /// <summary>
    /// In degrees per second, as Roll multiplies it by the seconds of a frame. It is worked out
    /// once per ball, so aiming elsewhere doesn't change it.
    /// </summary>
    readonly float speed = roulette.getSpeedValue(ball.bat_power, ball.ball_power) * Faster;
    readonly Label runs = new("", Letter.Figure.In(Palette.Lime)), risk = new("", Letter.Figure.In(Palette.Red.Lighter(.15f)));
    readonly CountdownImageController countdown = new(70, Palette.Gold) { Stays = true, Active = false };
    readonly string lead = Lead(ball.bat_power, ball.ball_power);
    /// <summary>
    /// Null until OnStart, as is the roll below; Stop relies on both being set.
    /// </summary>
    SectorTouchController? sectors;
    Frames? turning;
    float time;

    public readonly Wheel Wheel = new(Parts(roulette)) { Word = "Stop", Anchor = new(.5f, 1), Shift = new(0, Space.Small) };
    public readonly IconButton Info = new(Icon.Help, 60) { Anchor = new(0, 0), Shift = new(0, 2 * Below) };

    protected override string Title => "";
    /// <summary>
    /// The panel keeps its own time in StopInTime, which ends in Stop, so a wheel that runs out
    /// shows its result just as a pressed one does.
    /// </summary>
    protected override int? TimeAllowed => null;
    protected override Bundle Choice => new()
    {
        float_vals = { ["pointer_angle"] = roulette.pointer_angle },
        int_vals = { ["selected_sector"] = roulette.selected_sector },
    };

    static WheelPart[] Parts(RouletteWheel roulette) => [.. roulette.Ranges.Select(Part)];

    static WheelPart Part(RiskDistribution range)
    {
        // Results other than 4, 6 and a wicket share one label and colour, so several parts can
        // read "0-2".
        var (name, color) = range.result switch
        {
            4 => ("4", four),
            6 => ("6", six),
            BallOutcome.Wicket => ("W", wicket),
            _ => ("0-2", light),
        };
        // Both end angles belong to the range, hence the 1: from 0 to 89 there are 90 degrees, a
        // quarter of the wheel.
        return new(name, (range.end_angle - range.start_angle + 1) / 360f, color);
    }

    protected override Node[] BuildBody()
    {
        var (batsman, bowler) = (match.getOnstrikeBatsmanBattingRecord()!, match.getCurrentlyBowlingPlayersMatchBowlingRecords()!);
        Wheel.Ticked += () => Client.game.playOneShot(Sounds.WheelTick);
        Wheel.Spin.Pressed = Stop;
        Info.Pressed = () =>
        {
            Client.game.logEventOnServer("NF5_INFO_CLICKED");
            Explain();
        };
        // Both risk labels are created empty, so they are filled here once and again at each
        // change of aim.
        TellRisks();
        return
        [
            new Node
            {
                Height = Body,
                Children =
                [
                    Figure(0, 0, "Runs", runs),
                    Figure(0, Below, "Speed", new Label(lead, Letter.Figure)),
                    Figure(1, 0, "Risk", risk),
                    Info,
                    new Node { Anchor = new(1, 0), Shift = new(0, Below), Child = countdown },
                    new AutoToggle { On = roulette.is_auto_mode_enabled, Changed = Client.SetAutomatic, Anchor = new(1, 0), Shift = new(0, 2 * Below) },
                    Who(0, new(Shirts.Of(match, Craft.Batting), Shirt, Number(batsman.player_id)), batsman.getLastName(), $"{batsman.runs_scored}"),
                    Who(1, new(Shirts.Of(match, Craft.Bowling), Shirt, Number(bowler.player_id)), bowler.getLastName(), $"{bowler.wickets}/{bowler.runs_conceded}"),
                    Wheel,
                ],
            },
        ];
    }

    /// <summary>How much faster or slower the wheel turns because of who plays.</summary>
    static string Lead(float bat_power, float ball_power)
    {
        // Each power is rounded down before the subtraction: 7.2 against 6.9 gives 7 - 6 and shows
        // "+1", while 5.9 against 7.1 shows "-2". Equal values show "+0".
        int lead = (int)MathF.Floor(ball_power) - (int)MathF.Floor(bat_power);
        return $"{(lead >= 0 ? "+" : "-")}{Math.Abs(lead)}";
    }

    /// <summary>
    /// Empty when the match doesn't know the player.
    /// </summary>
    string Number(int player_id) => $"{match.getPlayer(player_id)?.jersey_number}";

    static Column Figure(float side, float down, string name, Label figure) => new()
    {
        Anchor = new(side, 0), Shift = new(0, down), Cross = side == 0 ? Cross.Start : Cross.End, Children = [new Label(name, Letter.Label), figure],
    };

    static Column Who(float side, JerseyView shirt, string name, string figures) => new()
    {
        Anchor = new(side, 1),
        Width = NameRoom,
        Cross = side == 0 ? Cross.Start : Cross.End,
        Children = [shirt, new Label(name, Letter.Name), new Label(figures, Letter.Figure)],
    };

    protected override void OnStart()
    {
        base.OnStart();
        sectors = Client.AskForSector(roulette.selected_sector, Aim);
        // A random start keeps the result from depending on where the last ball left the pointer.
        // In a first match, the angle stays as the wheel has it.
        if (!roulette.is_first_match) roulette.pointer_angle = Client.game.dice.Part() * 360;
        // Roll enables the button once the wheel is up to speed.
        Wheel.Spin.Enabled = false;
        turning = this.EachFrame(Roll);
        // An offline match has no time limit: the wheel turns until the button is pressed.
        if (!match.is_offline_match) Run(StopInTime);

        var game = Client.game;
        // Goes on only for a known manager of level 4 or below who hasn't been told yet.
        if (game.current_user_data is not { manager_level: <= Newcomer } || game.preferences.getInt(SeenInfo) != 0) return;
        // Noted before the wait, so the explanation isn't started again even if the panel goes
        // away first.
        game.preferences.setInt(SeenInfo, 1);
        Run(async () =>
        {
            // he sees it turn first
            await Screen!.Time.Seconds(SpeedUp);
            Explain();
        });
    }

    protected override void OnDestroy()
    {
        // The sector control comes from the client and not from BuildBody, so it is removed here
        // in case the panel goes before Stop has run.
        base.OnDestroy();
        sectors?.Destroy();
    }

    /// <summary>The wheel waits until he has read it.</summary>
    void Explain() => Run(() => Client.speed.HoldFor(Client.game.Tell(
        "The wheel", "It decides every ball that you face. Stop it when the pointer is on a 4 or a 6, and never on a W.\n\n"
        + "Tap the part of the ground at which you aim: each has a wheel of its own. The stronger the bowler, the faster it turns.\n\n"
        + "With Auto, your batsmen play without it.", "Got it")));

    void Aim(int sector)
    {
        // The sector has to be set first, because the parts and the risks below are read from the
        // wheel again.
        roulette.selected_sector = sector;
        Client.game.logEventOnServer($"NF5_SECTOR_{sector}_SELECTED");
        Wheel.Parts = Parts(roulette);
        Wheel.Pointer = roulette.pointer_angle;
        TellRisks();
    }

    /// <summary>The arrow keys aim as well.</summary>
    protected override bool OnKey(KeyPress key)
    {
        int by = key.Key switch { Key.Left => -1, Key.Right => 1, _ => 0 };
        // Once Stop has removed the sectors, the arrow keys go to the base class like other keys.
        if (by == 0 || sectors is not { Destroyed: false }) return base.OnKey(key);
        sectors.Step(by);
        return true;
    }

    void TellRisks()
    {
        runs.Text = RouletteWheel.risk_name_arr[roulette.getRunRiskIndex()];
        risk.Text = RouletteWheel.risk_name_arr[roulette.getwicketRiskIndex()];
    }

    void Roll(float seconds)
    {
        time += seconds;
        Wheel.Spin.Enabled = time > SpeedUp;
        // The speed grows evenly over the first .66 seconds: at .33 the wheel turns half as fast
        // as later. The angle is stored in the RouletteWheel as well, since that is what Rest and
        // Choice work from.
        Wheel.Pointer = roulette.pointer_angle += speed * Math.Min(1, time / SpeedUp) * seconds;
    }

    async Task StopInTime()
    {
        await Screen!.Time.Seconds(Patience);
        countdown.startCountdown(LastCall);
        await Screen!.Time.Seconds(LastCall);
        // After 20 + 10 seconds the wheel stops by itself, unless a press has ended the roll
        // already.
        if (turning!.Running) Stop();
    }

    void Stop()
    {
        // The roll and the sectors end before Rest is called, so neither a further frame nor a new
        // aim can change the angle or the parts behind the result.
        turning!.Stop();
        sectors!.Destroy();
        countdown.resetCountdown();
        Wheel.ShowResult(Part(roulette.Rest()));
        // Rest may leave the angle elsewhere than the drawn pointer, which glides there from where
        // it was last seen.
        Wheel.Change("Pointer", Wheel.Pointer, roulette.pointer_angle, RollOut, angle => Wheel.Pointer = angle, Ease.Out);
        Run(async () =>
        {
            await Screen!.Time.Seconds(SeenFor);
            Decide();
        });
    }
}
