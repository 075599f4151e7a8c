namespace Vantrel.Game;

/// <summary>How boldly the batsmen play, or how the field is set for the bowler. Each level says what it may win and cost.</summary>
sealed class AggressionPanel(MatchClient client, MatchEvent question) : PromptPanel(client, question)
{
    static readonly (string Name, Icon Icon, SKColor Color)[] batting =
    [
        ("Block", Icon.Shield, Palette.Blue), ("Play safe", Icon.ShieldHalfFull, Palette.Cyan), ("Rotate", Icon.SyncCircle, Palette.Green),
        ("Attack", Icon.Sword, Palette.Orange), ("Slog", Icon.Fire, Palette.Red),
    ];
    static readonly (string Name, Icon Icon, SKColor Color)[] bowling =
    [
        default, ("Defend", Icon.ShieldHalfFull, Palette.Cyan), ("Balance", Icon.SyncCircle, Palette.Green), ("Attack", Icon.Sword, Palette.Orange), default,
    ];

    public readonly Button Continue = new("") { Icon = Icon.Cricket, Height = Space.MainButton };

    readonly ToggleGroup levels = new();
    readonly bool bats = client.match.getCurrentInnings().is_home_team;

    protected override string Title => bats ? "How should they bat?" : "How should they bowl?";

    protected override string Note =>
        bats ? $"{Striker?.player_name} is on strike" : $"{match.getCurrentlyBowlingPlayersMatchBowlingRecords()?.player_name} has the ball";

    int Lowest => bats ? 0 : 1;
    int Level => Lowest + levels.Chosen;
    MatchBattingRecord? Striker => match.getOnstrikeBatsmanBattingRecord();

    protected override Bundle Choice => bats
        ? new() { float_vals = { ["batsman_1_aggression"] = Level, ["batsman_2_aggression"] = Level } }
        : Bundle.createFromOneFloat("bowler_aggression", Level);

    protected override Node[] BuildBody()
    {
        float stars = match.getStarDifference();
        var row = new Row { Gap = Space.Small, Cross = Cross.Stretch };
        foreach (var (level, (name, icon, color)) in (bats ? batting : bowling).Index())
            if (name != null) row.Add(new AggressionLevel(name, icon, color, LocalSimulationMatchEngine.getWicketAndBoundaryProbability(stars, level)) { Group = levels });

        levels.Changed = _ => Tell();
        levels.Chosen = (int)Proposed.getFloat(bats ? "batsman_1_aggression_default" : "bowler_aggression_default", Aggression.Neutral) - Lowest;
        Tell();
        Continue.Pressed = Decide;
        return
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
            row,
            Continue,
        ];
    }

    void Tell() => Continue.Text = $"{(bats ? batting : bowling)[Level].Name} this over";
}

/// <summary>One way to play, with its chances in percent.</summary>
sealed class AggressionLevel : Toggle
{
    readonly string name;
    readonly Icon icon;
    readonly SKColor color;
    readonly double boundary, wicket;

    public AggressionLevel(string name, Icon icon, SKColor color, (double Boundary, double Wicket) chances)
    {
        (this.name, this.icon, this.color, (boundary, wicket)) = (name, icon, color, chances);
        (Name, Grow, Height, Bleed) = (name, 1, 206, Space.Large);
    }

    protected override void Draw(SKCanvas canvas)
    {
        if (On) canvas.Shadow(Box, Space.Corner, color.Faint(.55f), 26);
        canvas.Box(Box, Space.Corner, On ? Fill.Down(color.Lighter(.12f), color.Darker(.35f))
            : Fill.Down(color.Mix(Palette.PanelTop, Hovered ? .5f : .72f), Palette.PanelLow.Darker(.25f)));
        canvas.Outline(Box, Space.Corner, On || Marked ? SKColors.White : Palette.Edge, On ? 4 : 1.5f);
        canvas.Icon(icon, W / 2, 38, 48, On ? SKColors.White : color.Lighter(.2f));
        var (shown, style) = Texts.Fit(name, Letter.SmallButton, W - 12);
        canvas.Text(shown, W / 2, 82, style, .5f);
        var well = new SKRect(8, 104, W - 8, H - 8);
        canvas.Box(well, 17, Palette.Night.Faint(On ? .68f : .5f));
        Chance(canvas, well.MidX, well.Top + 24, Icon.NumericFourCircle, Palette.Lime, boundary);
        Chance(canvas, well.MidX, well.Bottom - 23, Icon.CloseCircle, Palette.Red.Lighter(.15f), wicket);
    }

    static void Chance(SKCanvas canvas, float x, float y, Icon icon, SKColor color, double percent)
    {
        canvas.Icon(icon, x - 30, y, 27, color);
        canvas.Text($"{percent:0}%", x - 10, y, Letter.SmallFigure);
    }
}
