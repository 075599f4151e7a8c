namespace Vantrel.Game;

/// <summary>How boldly the batsmen play, or how the field is set for the bowler. Each level says what it may win and cost.</summary>
sealed class AggressionPanel : PromptPanel
{
    readonly AggressionLevels levels;
    readonly PowerplayToggle powerplay = new() { Width = 168, Height = Space.MainButton };

    public readonly Button Continue = new("") { Icon = Icon.Cricket, Height = Space.MainButton, Grow = 1 };

    public AggressionPanel(MatchClient client, MatchEvent question) : base(client, question)
    {
        levels = new(client, client.AggressionLevel) { Changed = Tell };
        powerplay.Active = Proposed.getBool("show_powerplay_option", false);
        Continue.Pressed = Decide;
        Tell();
    }

    protected override string Title => levels.Bats ? "How should they bat?" : "How should they bowl?";

    protected override string Note => levels.Bats
        ? $"{match.getOnstrikeBatsmanBattingRecord()?.player_name} is on strike"
        : $"{match.getCurrentlyBowlingPlayersMatchBowlingRecords()?.player_name} has the ball";

    protected override Bundle Choice => Answer(Client, powerplay is { Active: true, On: true });

    /// <summary>The level that has been chosen before, for a question that needn't be asked again.</summary>
    public static Bundle Answer(MatchClient client, bool powerplay = false)
    {
        float level = client.AggressionLevel;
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
            Along = .5f,
            Gap = Space.Small,
            Children =
            [
                new Symbol(Icon.NumericFourCircle, Palette.Lime, 26), new Label("Chance of a boundary", Letter.Note), new Node { Width = Space.Medium },
                new Symbol(Icon.CloseCircle, Palette.Red.Lighter(.15f), 26), new Label("Chance of a wicket", Letter.Note),
            ],
        },
        levels,
        new Row { Gap = Space.Medium, Children = [powerplay, Continue] },
    ];

    void Tell() => Continue.Text = $"{levels.LevelName} this over";
}

/// <summary>Once an innings, the batsmen have a star more for an over.</summary>
sealed class PowerplayToggle : Toggle
{
    public PowerplayToggle() => Bleed = Space.Medium;

    protected override void Draw(SKCanvas canvas)
    {
        var r = new SKRect(0, 0, W, H - 7);
        if (On) canvas.Shadow(r, Space.Corner, Palette.Gold.Faint(.5f), 20);
        canvas.Box(r, Space.Corner, On ? Fill.Down(Palette.GoldLight, Palette.GoldDeep) : Fill.Down(Palette.RaisedTop.Lighter(Hovered ? .12f : 0), Palette.RaisedLow));
        canvas.Outline(r, Space.Corner, On || Marked ? SKColors.White : Palette.Edge, On ? 4 : 1.5f);
        var ink = On ? Palette.Ink : Palette.Text;
        canvas.Icon(Icon.LightningBolt, r.MidX - 30, 33, 38, On ? ink : Palette.Gold);
        canvas.Text("+1", r.MidX - 8, 33, Letter.SmallFigure.In(ink));
        canvas.Icon(Icon.Star, r.MidX + 32, 32, 25, On ? ink : Palette.Gold);
        canvas.Text("Powerplay", r.MidX, 70, Letter.Label.In(ink), .5f);
    }
}
