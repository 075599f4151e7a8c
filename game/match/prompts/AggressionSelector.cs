namespace Vantrel.Game;

/// <summary>
/// Lets the manager select the aggression: one of five levels for the batsmen, or one of three for the field. A new
/// level applies from the next ball. The two extremes are locked for new managers, and the field can't be changed in a
/// powerplay.
/// </summary>
sealed class AggressionSelector : ToggleRow
{
    static readonly string[] fieldNames = ["", "Defensive", "Neutral", "Aggressive", ""];

    readonly MatchClient client;
    readonly ToggleGroup levels = new();
    readonly bool hasExtremes,
        isSmall;
    readonly int minLevel;

    /// <param name="small">Whether the levels are a strip below the match, rather than part of a question.</param>
    /// <param name="advised">The level that is marked as recommended, or -1 for none.</param>
    public AggressionSelector(MatchClient client, int level, bool small = false, int advised = -1)
    {
        this.client = client;
        this.isSmall = small;
        Gap = Space.Small;
        Align = Align.Stretch;
        IsBatting = client.IsBatting;
        hasExtremes = HasExtremes(client);
        int highest = IsBatting ? Aggression.UltraAggressive : Aggression.Aggressive;
        minLevel = IsBatting ? Aggression.UltraDefensive : Aggression.Defensive;
        for (int each = minLevel; each <= highest; each++)
        {
            var (_, icon, color) = AggressionStyles.All[each];
            Add(
                new AggressionButton(NameOf(each), icon, color, small)
                {
                    Group = levels,
                    LockedPressed = OnLockedPressed,
                    IsAdvised = each == advised,
                }
            );
        }
        levels.SelectedIndex = Math.Clamp(level, minLevel, highest) - minLevel;
        levels.Changed += _ => Apply();
        UpdateChances();
    }

    /// <summary>
    /// Selects the next level that isn't locked: a more aggressive one if <paramref name="by"/> is 1, a less aggressive
    /// one if it is -1.
    /// </summary>
    public void SelectNext(int by)
    {
        for (int i = levels.SelectedIndex + by; i >= 0 && i < Children.Count; i += by)
            if (Children[i] is AggressionButton { WhyNotSelect: null })
            {
                levels.Select(i);
                return;
            }
    }

    /// <summary>
    /// In a question, the focus never moves to the levels: the arrow keys select one whatever has the focus, and Enter
    /// gives the answer.
    /// </summary>
    protected override IEnumerable<Node> ReachableChildren => isSmall ? base.ReachableChildren : [];

    /// <summary>
    /// Keeps the left and right keys within the row, since the button that pauses the match lies beyond the last level.
    /// </summary>
    protected override bool OnKey(KeyPress key) => key.Horizontal != 0 || base.OnKey(key);

    public bool IsBatting { get; }

    public int Level => minLevel + levels.SelectedIndex;

    public Node ButtonOf(int level) => Children[level - minLevel];

    public string LevelName => NameOf(Level);

    public event Action? Changed;

    static bool HasExtremes(MatchClient client) => client.Game.Manager.ManagerLevel >= Aggression.ExtremesLevel;

    /// <summary>The level that <see cref="AggressionAdvice"/> recommends among those that aren't locked.</summary>
    public static int AdvisedLevel(MatchClient client) => AggressionAdvice.For(client.Match, HasExtremes(client));

    string NameOf(int level) => IsBatting ? AggressionStyles.All[level].Name : fieldNames[level];

    /// <summary>
    /// Updates each level: its chances for the two players who face each other, and whether it can be selected.
    /// </summary>
    /// <param name="extraStars">The number of stars that the batsman is about to get.</param>
    public void UpdateChances(float extraStars = 0)
    {
        float stars = client.Match.GetStarDifference(extraStars);
        for (int i = 0; i < Children.Count; i++)
        {
            var level = (AggressionButton)Children[i];
            level.Chances =
                client.Match.Type == Match.Chase
                    ? CaptainedMatchEngine.GetChaseChance(minLevel + i)
                    : CaptainedMatchEngine.GetBoundaryAndWicketChance(stars, minLevel + i);
            level.WhyNotSelect = WhyNotSelect(minLevel + i);
        }
    }

    /// <summary>Why a level can't be selected now, or null if it can.</summary>
    string? WhyNotSelect(int level) =>
        !IsBatting
            ? client.IsOpponentPowerplay
                ? "You cannot change the field setting during a powerplay"
                : null
            : !hasExtremes && level is Aggression.UltraDefensive or Aggression.UltraAggressive
                ? $"Unlocks at manager level {Aggression.ExtremesLevel}"
                : null;

    void OnLockedPressed(AggressionButton level)
    {
        if (IsBatting)
            client.Log.LogAggression(minLevel + level.ChildIndex);
        client.Game.Dialogs.ShowToast(level.WhyNotSelect!);
    }

    void Apply()
    {
        client.Log.LogAggression(Level);
        if (client.Wheel != null && !IsBatting)
            client.Game.Events.Log($"NF5_FIELDING_{Level}_SELECTED");
        client.SetAggression(Level);
        Changed?.Invoke();
    }
}

/// <summary>The button for an aggression level, with the chances of a boundary and of a wicket.</summary>
sealed class AggressionButton : Toggle
{
    readonly string name;
    readonly Icon icon;
    readonly SKColor color;
    readonly bool isSmall;

    public AggressionButton(string name, Icon icon, SKColor color, bool small)
    {
        this.name = name;
        this.icon = icon;
        this.color = color;
        this.isSmall = small;
        Name = name;
        Grow = 1;
        Height = small ? 76 : 206;
        Bleed = Space.Large;
    }

    public (double Boundary, double Wicket) Chances
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                Invalidate();
            }
        }
    }

    /// <summary>Why the level can't be selected, or null if it can.</summary>
    public string? WhyNotSelect
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                Invalidate();
            }
        }
    }

    /// <summary>Called when the manager presses a level that can't be selected.</summary>
    public required Action<AggressionButton> LockedPressed { get; init; }

    public bool IsAdvised { get; init; }

    bool IsLocked => WhyNotSelect != null && !IsOn;

    public override void Press()
    {
        if (IsLocked)
            LockedPressed(this);
        else
            base.Press();
    }

    protected override void Draw(SKCanvas canvas)
    {
        float corner = isSmall ? Space.SmallCorner : Space.Corner;
        if (IsOn)
            canvas.Shadow(Box, corner, color.Opacity(.55f), isSmall ? 14 : 26);
        canvas.Box(
            Box,
            corner,
            IsOn
                ? Fill.Vertical(color.Lighter(.12f), color.Darker(.35f))
                : Fill.Vertical(color.Mix(Palette.PanelTop, IsHovered ? .5f : .72f), Palette.PanelLow.Darker(.25f))
        );
        canvas.Outline(
            Box,
            corner,
            IsOn ? SKColors.White : Palette.Edge,
            IsOn
                ? isSmall
                    ? 3
                    : 4
                : 1.5f
        );
        var ink = IsOn ? SKColors.White : color.Lighter(.2f).Opacity(IsLocked ? .6f : 1);
        if (isSmall)
            DrawSmall(canvas, ink);
        else
            DrawLarge(canvas, ink);
    }

    void DrawLarge(SKCanvas canvas, SKColor ink)
    {
        canvas.Icon(IsLocked ? Icon.Lock : icon, W / 2, 38, 48, ink);
        DrawName(canvas, 82, TextStyles.SmallButton.Sized(21), 10);
        if (IsAdvised)
            Badge.Draw(canvas, W / 2, 2, "Suggested", Palette.Gold);
        var well = DrawWell(canvas, 104, 8, 17);
        DrawChance(canvas, well.MidX, well.Top + 24, 27, ofWicket: false);
        DrawChance(canvas, well.MidX, well.Bottom - 23, 27, ofWicket: true);
    }

    void DrawSmall(SKCanvas canvas, SKColor ink)
    {
        const float Apart = 28;
        DrawName(canvas, 21, TextStyles.Label.In(Palette.Text), 8);
        var well = DrawWell(canvas, 37, 5, 12);
        if (IsLocked)
        {
            canvas.Icon(Icon.Lock, well.MidX, well.MidY, 26, ink);
            return;
        }
        DrawChance(canvas, well.MidX - Apart, well.MidY, 19, ofWicket: false);
        DrawChance(canvas, well.MidX + Apart, well.MidY, 19, ofWicket: true);
    }

    void DrawName(SKCanvas canvas, float y, TextStyle style, float edge)
    {
        (string shown, style) = Texts.Fit(name, style, W - 2 * edge);
        canvas.Text(shown, W / 2, y, style, .5f);
    }

    SKRect DrawWell(SKCanvas canvas, float top, float edge, float corner)
    {
        var well = new SKRect(edge, top, W - edge, H - edge);
        canvas.Box(well, corner, Palette.Night.Opacity(IsOn ? .68f : .5f));
        return well;
    }

    void DrawChance(SKCanvas canvas, float x, float y, float size, bool ofWicket)
    {
        var (sign, color, percent) = ofWicket
            ? (Icon.CloseCircle, Palette.Red.Lighter(.15f), Chances.Wicket)
            : (Icon.NumericFourCircle, Palette.Lime, Chances.Boundary);
        canvas.Icon(sign, x - size, y, size, color);
        canvas.Text($"{percent:0}%", x - size * .35f, y, TextStyles.SmallFigure.Sized(size * .93f));
    }
}
