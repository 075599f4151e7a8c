/*
 * Asks the manager how to bat or bowl, and turns the selected level into the answer to the match's
 * question. The row of levels stores each choice in the client at once, and Choice reads it back
 * from there through Answer, adding the powerplay. Every change that affects the chances or the
 * texts, be it a level, the powerplay or an elixir, leads to Tell, which refreshes the note, the
 * chances and the button.
 */
namespace Vantrel.Game;

/// <summary>How boldly the batsmen play, or how the field is set for the bowler. Each level says what it may win and cost.</summary>
sealed class AggressionPanel : PromptPanel
{
    const int LongestName = 16;

    readonly AggressionLevels levels;
    readonly PowerplayToggle powerplay = new();
    readonly JerseyView shirt;

    public readonly Button Continue = new("") { Height = Space.MainButton, Grow = 1 };

    public AggressionPanel(MatchClient client, MatchEvent question) : base(client, question)
    {
        levels = new(client, client.AggressionLevel) { Changed = Tell };
        // Without a current player, -1 is looked up instead; if that finds nobody, the shirt
        // simply has no number.
        shirt = new(
            Shirts.Of(match, levels.Bats ? Craft.Batting : Craft.Bowling), 84,
            $"{match.getPlayer((levels.Bats ? Batsman?.player_id : Bowler?.player_id) ?? -1)?.jersey_number}");
        powerplay.Active = Proposed.getBool("show_powerplay_option", false);
        // The powerplay adds a star to the batsman, so the note and all chances have to be worked
        // out again.
        powerplay.Changed = on =>
        {
            client.logPowerplay(on);
            Tell();
        };
        Continue.Pressed = Decide;
        // Has to come last, since it reads the levels and the powerplay toggle set up above.
        Tell();
    }

    /// <summary>
    /// Looked up anew on each read, so the texts follow the match. Either may be null, which leaves
    /// gaps in the texts instead of failing.
    /// </summary>
    MatchBattingRecord? Batsman => match.getOnstrikeBatsmanBattingRecord();
    MatchBowlingRecord? Bowler => match.getCurrentlyBowlingPlayersMatchBowlingRecords();

    protected override Node Picture => shirt;
    protected override string Title => levels.Bats ? $"How should {Short(Batsman?.getLastName())} play?" : $"How should {Short(Bowler?.getLastName())} bowl?";

    protected override string Note => levels.Bats
        ? $"{Batsman?.runs_scored} off {Batsman?.balls_faced} · {Duel(Batsman?.bat_power + Extra, Bowler?.ball_power)}"
        : $"{Bowler?.wickets}/{Bowler?.runs_conceded} · {Duel(Bowler?.ball_power, Batsman?.bat_power)}";


    /// <summary>
    /// A toggle that isn't active never takes the powerplay, even if it is on.
    /// </summary>
    protected override Bundle Choice => Answer(Client, powerplay is { Active: true, On: true });

    /// <summary>Stars that the powerplay would add.</summary>
    float Extra => powerplay.On ? 1 : 0;

    static string Short(string? name) => AppHelper.getTruncatedString(name ?? "", LongestName);

    /// <summary>
    /// Shows at most one decimal: 4 and 3.5 become "4 stars against 3.5".
    /// </summary>
    static string Duel(float? ours, float? theirs) => $"{ours:0.#} stars against {theirs:0.#}";

    /// <summary>The level that has been chosen before, for a question that needn't be asked again.</summary>
    public static Bundle Answer(MatchClient client, bool powerplay = false)
    {
        float level = client.AggressionLevel;
        // When batting, both batsmen get the same level: 3 is sent as 3 for each. When bowling,
        // only the one level is sent and the powerplay argument is ignored.
        return client.match.getCurrentInnings().is_home_team
            ? new()
            {
                float_vals = { ["batsman_1_aggression"] = level, ["batsman_2_aggression"] = level },
                bool_vals = { ["has_taken_powerplay"] = powerplay },
            }
            : Bundle.createFromOneFloat("bowler_aggression", level);
    }

    protected override Node[] BuildBody() =>
    [
        new Row
        {
            // Explains the signs on the level buttons, so icons and colours have to match those in
            // AggressionLevel.DrawChance.
            Along = .5f,
            Gap = Space.Small,
            Children =
            [
                new Symbol(Icon.NumericFourCircle, Palette.Lime, 26), new Label("Chance of a boundary", Letter.Note), new Node { Width = Space.Medium },
                new Symbol(Icon.CloseCircle, Palette.Red.Lighter(.15f), 26), new Label("Chance of a wicket", Letter.Note),
            ],
        },
        levels,
        new Row { Gap = Space.Medium, Children = [powerplay, new ElixirButton(Client, () => shirt) { Height = Space.MainButton }, Continue] },
    ];

    protected override void OnStart()
    {
        base.OnStart();
        Client.ElixirChanged += Tell;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        // Undoes the subscription from OnStart; otherwise the client would keep the closed panel
        // alive and go on calling it.
        Client.ElixirChanged -= Tell;
    }

    void Tell()
    {
        TellNote();
        levels.Tell(Extra);
        Continue.Text = levels.Bats ? $"{levels.LevelName} this over" : $"{levels.LevelName} field";
    }
}
