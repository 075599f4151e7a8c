namespace Vantrel.Game;

/// <summary>
/// Lets the manager select the aggression: one of five levels for the batsmen, or one of three for the field. A new
/// level applies from the next ball. The two extremes are locked for new managers, and the field can't be changed in a
/// powerplay.
/// </summary>
sealed class AggressionSelector : ToggleRow
{
    /// <summary>The names of the levels for the field, which has no extreme ones.</summary>
    static readonly string[] fieldNames = ["", "Defensive", "Neutral", "Aggressive", ""];

    readonly MatchClient client;
    readonly ToggleGroup levels = new();
    readonly bool hasExtremes,
        isSmall;
    readonly int minLevel;

    /// <param name="small">Whether the levels are a strip below the match, rather than part of a question.</param>
    /// <param name="advisedLevel">The level that is marked as recommended; null for none.</param>
    public AggressionSelector(MatchClient client, int level, bool small = false, int? advisedLevel = null)
    {
        this.client = client;
        isSmall = small;
        Gap = Space.Small;
        Align = Align.Stretch;
        IsBatting = client.IsBatting;
        hasExtremes = HasExtremes(client);
        minLevel = IsBatting ? Aggression.UltraDefensive : Aggression.Defensive;
        int maxLevel = IsBatting ? Aggression.UltraAggressive : Aggression.Aggressive;
        for (int buttonLevel = minLevel; buttonLevel <= maxLevel; buttonLevel++)
            Add(CreateButton(buttonLevel, isAdvised: buttonLevel == advisedLevel));
        levels.SelectedIndex = Math.Clamp(level, minLevel, maxLevel) - minLevel;
        levels.Changed += _ => Apply();
        UpdateChances();
    }

    AggressionButton CreateButton(int level, bool isAdvised)
    {
        var (_, icon, color) = AggressionStyles.All[level];
        return new(GetLevelName(level), icon, color, isSmall)
        {
            Group = levels,
            LockedPressed = OnLockedPressed,
            IsAdvised = isAdvised,
        };
    }

    /// <summary>
    /// Selects the next level that isn't locked: a more aggressive one if <paramref name="direction"/> is 1, a less
    /// aggressive one if it is -1.
    /// </summary>
    public void SelectNext(int direction)
    {
        for (int i = levels.SelectedIndex + direction; i >= 0 && i < Children.Count; i += direction)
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

    public Node GetButton(int level) => Children[level - minLevel];

    public string LevelName => GetLevelName(Level);

    public event Action? Changed;

    static bool HasExtremes(MatchClient client) => client.Game.Manager.ManagerLevel >= Aggression.ExtremesLevel;

    /// <summary>The level that <see cref="AggressionAdvice"/> recommends among those that aren't locked.</summary>
    public static int GetAdvisedLevel(MatchClient client) => AggressionAdvice.For(client.Match, HasExtremes(client));

    string GetLevelName(int level) => IsBatting ? AggressionStyles.All[level].Name : fieldNames[level];

    /// <summary>
    /// Updates each level: its chances for the two players who face each other, and whether it can be selected.
    /// </summary>
    /// <param name="extraStars">The number of stars that the batsman is about to get.</param>
    public void UpdateChances(float extraStars = 0)
    {
        float starDifference = client.Match.GetStarDifference(extraStars);
        bool isChase = client.Match.Type == Match.Chase;
        foreach (var (i, button) in Children.Cast<AggressionButton>().Index())
        {
            int level = minLevel + i;
            button.Chances = isChase
                ? CaptainedMatchEngine.GetChaseChance(level)
                : CaptainedMatchEngine.GetBoundaryAndWicketChance(starDifference, level);
            button.WhyNotSelect = GetReasonNotToSelect(level);
        }
    }

    /// <summary>Why a level can't be selected now, or null if it can.</summary>
    string? GetReasonNotToSelect(int level)
    {
        if (!IsBatting)
            return client.IsOpponentPowerplay ? "You cannot change the field setting during a powerplay" : null;
        bool isExtreme = level is Aggression.UltraDefensive or Aggression.UltraAggressive;
        return isExtreme && !hasExtremes ? $"Unlocks at manager level {Aggression.ExtremesLevel}" : null;
    }

    void OnLockedPressed(AggressionButton button)
    {
        if (IsBatting)
            client.Log.LogAggression(minLevel + button.ChildIndex);
        client.Game.Dialogs.ShowToast(button.WhyNotSelect!);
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

    public AggressionButton(string name, Icon icon, SKColor color, bool isSmall)
    {
        this.name = name;
        this.icon = icon;
        this.color = color;
        this.isSmall = isSmall;
        Name = name;
        Grow = 1;
        Height = isSmall ? 76 : 206;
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
        DrawBackground(canvas);
        float opacity = IsLocked ? .6f : 1;
        var iconColor = IsOn ? SKColors.White : color.Lighten(.2f).WithOpacity(opacity);
        if (isSmall)
            DrawSmall(canvas, iconColor);
        else
            DrawLarge(canvas, iconColor);
    }

    void DrawBackground(SKCanvas canvas)
    {
        float corner = isSmall ? Space.SmallCorner : Space.Corner;
        if (IsOn)
        {
            canvas.DrawShadow(Bounds, corner, color.WithOpacity(.55f), blur: isSmall ? 14 : 26);
            canvas.DrawBox(Bounds, corner, Fill.Vertical(color.Lighten(.12f), color.Darken(.35f)));
            canvas.DrawOutline(Bounds, corner, SKColors.White, width: isSmall ? 3 : 4);
        }
        else
        {
            var topColor = color.Mix(Palette.PanelTop, IsHovered ? .5f : .72f);
            canvas.DrawBox(Bounds, corner, Fill.Vertical(topColor, Palette.PanelLow.Darken(.25f)));
            canvas.DrawOutline(Bounds, corner, Palette.Edge, width: 1.5f);
        }
    }

    /// <summary>Draws the level for a question: icon, name and, below each other, its two chances.</summary>
    void DrawLarge(SKCanvas canvas, SKColor iconColor)
    {
        const float ChanceSize = 27;
        canvas.DrawIcon(IsLocked ? Icon.Lock : icon, W / 2, 38, 48, iconColor);
        DrawName(canvas, 82, TextStyles.SmallButton.WithSize(21), margin: 10);
        if (IsAdvised)
            Badge.Draw(canvas, W / 2, 2, "Suggested", Palette.Gold);
        var well = DrawWell(canvas, top: 104, margin: 8, corner: 17);
        DrawChance(canvas, well.MidX, well.Top + 24, ChanceSize, ofWicket: false);
        DrawChance(canvas, well.MidX, well.Bottom - 23, ChanceSize, ofWicket: true);
    }

    /// <summary>Draws the level for the strip below the match: its name and, side by side, its two chances.</summary>
    void DrawSmall(SKCanvas canvas, SKColor iconColor)
    {
        const float ChanceSize = 19;
        const float ChanceOffset = 28;
        DrawName(canvas, 21, TextStyles.Label.WithColor(Palette.Text), margin: 8);
        var well = DrawWell(canvas, top: 37, margin: 5, corner: 12);
        if (IsLocked)
        {
            canvas.DrawIcon(Icon.Lock, well.MidX, well.MidY, 26, iconColor);
            return;
        }
        DrawChance(canvas, well.MidX - ChanceOffset, well.MidY, ChanceSize, ofWicket: false);
        DrawChance(canvas, well.MidX + ChanceOffset, well.MidY, ChanceSize, ofWicket: true);
    }

    void DrawName(SKCanvas canvas, float y, TextStyle style, float margin)
    {
        var (fittedName, fittedStyle) = Texts.Fit(name, style, W - 2 * margin);
        canvas.DrawText(fittedName, W / 2, y, fittedStyle, .5f);
    }

    /// <summary>Draws the dark area behind the chances, and returns where it is.</summary>
    SKRect DrawWell(SKCanvas canvas, float top, float margin, float corner)
    {
        var well = new SKRect(margin, top, W - margin, H - margin);
        canvas.DrawBox(well, corner, Palette.Night.WithOpacity(IsOn ? .68f : .5f));
        return well;
    }

    /// <summary>Draws an icon and a percentage, with <paramref name="x"/> between them.</summary>
    void DrawChance(SKCanvas canvas, float x, float y, float size, bool ofWicket)
    {
        var (chanceIcon, chanceColor, percent) = ofWicket
            ? (Icon.CloseCircle, Palette.Red.Lighten(.15f), Chances.Wicket)
            : (Icon.NumericFourCircle, Palette.Lime, Chances.Boundary);
        canvas.DrawIcon(chanceIcon, x - size, y, size, chanceColor);
        canvas.DrawText($"{percent:0}%", x - size * .35f, y, TextStyles.SmallFigure.WithSize(size * .93f));
    }
}
