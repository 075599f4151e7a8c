namespace Vantrel.Game;

/// <summary>
/// The ways to play that one can choose from: five for the batsmen, three for the field. The choice counts from the next
/// ball on. New managers have yet to earn the two extremes.
/// </summary>
sealed class AggressionLevels : Row
{
    const int ExtremesFrom = 4;

    static readonly (string Name, Icon Icon, SKColor Color)[] all =
    [
        ("Block", Icon.Shield, Palette.Blue), ("Play safe", Icon.ShieldHalfFull, Palette.Cyan), ("Rotate", Icon.SyncCircle, Palette.Green),
        ("Attack", Icon.Sword, Palette.Orange), ("Slog", Icon.Fire, Palette.Red),
    ];
    static readonly string[] fieldNames = ["", "Defend", "Balance", "Attack", ""];

    readonly MatchClient client;
    readonly ToggleGroup levels = new();
    readonly int lowest;

    /// <param name="small">As a strip below the match, without each level's chances.</param>
    public AggressionLevels(MatchClient client, int level, bool small = false)
    {
        this.client = client;
        (Gap, Cross) = (Space.Small, Cross.Stretch);
        Bats = client.match.getCurrentInnings().is_home_team;
        bool extremes = client.game.current_user_data is not { manager_level: < ExtremesFrom };
        int highest = Bats ? Aggression.UltraAggressive : Aggression.Aggressive;
        lowest = Bats ? Aggression.UltraDefensive : Aggression.Defensive;
        for (int each = lowest; each <= highest; each++)
        {
            var (_, icon, color) = all[each];
            Add(new AggressionLevel(NameOf(each), icon, color, small)
            {
                Group = levels,
                Refuses = !extremes && (each is Aggression.UltraDefensive or Aggression.UltraAggressive)
                    ? () => client.game.showToast($"Unlocks at manager level {ExtremesFrom}") : null,
            });
        }
        levels.Chosen = Math.Clamp(level, lowest, highest) - lowest;
        levels.Changed = _ => Apply();
        Tell();
    }

    public bool Bats { get; }

    public int Level => lowest + levels.Chosen;

    public string LevelName => NameOf(Level);

    /// <summary>The manager has chosen another level.</summary>
    public Action? Changed { get; set; }

    string NameOf(int level) => Bats ? all[level].Name : fieldNames[level];

    /// <summary>The chances of each level, for those who play now.</summary>
    public void Tell()
    {
        float stars = client.match.getStarDifference();
        for (int i = 0; i < Children.Count; i++)
            ((AggressionLevel)Children[i]).Chances = LocalSimulationMatchEngine.getWicketAndBoundaryProbability(stars, lowest + i);
    }

    void Apply()
    {
        client.SetAggression(Level);
        Changed?.Invoke();
    }
}

/// <summary>One way to play, with its chances in percent.</summary>
sealed class AggressionLevel : Toggle
{
    readonly string name;
    readonly Icon icon;
    readonly SKColor color;
    readonly bool small;

    public AggressionLevel(string name, Icon icon, SKColor color, bool small)
    {
        (this.name, this.icon, this.color, this.small) = (name, icon, color, small);
        (Name, Grow, Height, Bleed) = (name, 1, small ? 76 : 206, Space.Large);
    }

    public (double Boundary, double Wicket) Chances { get; set { if (field != value) { field = value; Invalidate(); } } }

    /// <summary>What pressing does while the level can't be chosen yet.</summary>
    public Action? Refuses { get; init; }

    public override void Press()
    {
        if (Refuses != null) Refuses();
        else base.Press();
    }

    protected override void Draw(SKCanvas canvas)
    {
        float corner = small ? Space.SmallCorner : Space.Corner;
        if (On) canvas.Shadow(Box, corner, color.Faint(.55f), small ? 14 : 26);
        canvas.Box(Box, corner, On ? Fill.Down(color.Lighter(.12f), color.Darker(.35f))
            : Fill.Down(color.Mix(Palette.PanelTop, Hovered ? .5f : .72f), Palette.PanelLow.Darker(.25f)));
        canvas.Outline(Box, corner, On || Marked ? SKColors.White : Palette.Edge, On ? small ? 3 : 4 : 1.5f);
        var sign = Refuses != null ? Icon.Lock : icon;
        var ink = On ? SKColors.White : color.Lighter(.2f).Faint(Refuses != null ? .6f : 1);
        var (shown, style) = Texts.Fit(name, small ? Letter.Label.In(Palette.Text) : Letter.SmallButton, W - 12);
        canvas.Icon(sign, W / 2, small ? 27 : 38, small ? 32 : 48, ink);
        canvas.Text(shown, W / 2, small ? 58 : 82, style, .5f);
        if (small) return;
        var well = new SKRect(8, 104, W - 8, H - 8);
        canvas.Box(well, 17, Palette.Night.Faint(On ? .68f : .5f));
        Chance(canvas, well.MidX, well.Top + 24, Icon.NumericFourCircle, Palette.Lime, Chances.Boundary);
        Chance(canvas, well.MidX, well.Bottom - 23, Icon.CloseCircle, Palette.Red.Lighter(.15f), Chances.Wicket);
    }

    static void Chance(SKCanvas canvas, float x, float y, Icon icon, SKColor color, double percent)
    {
        canvas.Icon(icon, x - 30, y, 27, color);
        canvas.Text($"{percent:0}%", x - 10, y, Letter.SmallFigure);
    }
}
