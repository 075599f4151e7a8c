/*
 * Builds a row of toggles, one for each way to play, and passes the manager's choice on to the
 * match client. The constructor fixes which side is playing and which levels are offered; from
 * then on, a button's place in the row plus the lowest level gives its level number. Tell hands
 * each button its chances and its obstacle, so it has to run again whenever the stars or the state
 * of the innings change. A press on a barred button ends in Refuse, a change in the toggle group
 * in Apply.
 */
namespace Vantrel.Game;

/// <summary>
/// The ways to play that one can choose from: five for the batsmen, three for the field. The choice counts from the next
/// ball on. New managers have yet to earn the two extremes, and the field can't be changed in a powerplay.
/// </summary>
sealed class AggressionLevels : Row
{
    const int ExtremesFrom = 4;

    static readonly (string Name, Icon Icon, SKColor Color)[] all =
    [
        ("Block", Icon.Shield, Palette.Blue), ("Play safe", Icon.ShieldHalfFull, Palette.Cyan), ("Rotate strike", Icon.SyncCircle, Palette.Green),
        ("Attack", Icon.Sword, Palette.Orange), ("Slog", Icon.Fire, Palette.Red),
    ];
    /// <summary>
    /// Indexed by the same level numbers as the array above, hence the blanks at both ends: the
    /// field has no extremes, and its levels borrow the icons and colours of indices 1 to 3.
    /// </summary>
    static readonly string[] fieldNames = ["", "Defensive", "Neutral", "Aggressive", ""];

    readonly MatchClient client;
    readonly ToggleGroup levels = new();
    readonly bool extremes, small;
    readonly int lowest;

    /// <param name="small">As a strip below the match.</param>
    public AggressionLevels(MatchClient client, int level, bool small = false)
    {
        (this.client, this.small) = (client, small);
        (Gap, Cross) = (Space.Small, Cross.Stretch);
        Bats = client.match.getCurrentInnings().is_home_team;
        // Level 3 gives false and level 4 gives true. Without user data the pattern doesn't match
        // either, so nothing is locked then.
        extremes = client.game.current_user_data is not { manager_level: < ExtremesFrom };
        int highest = Bats ? Aggression.UltraAggressive : Aggression.Aggressive;
        lowest = Bats ? Aggression.UltraDefensive : Aggression.Defensive;
        for (int each = lowest; each <= highest; each++)
        {
            var (_, icon, color) = all[each];
            Add(new AggressionLevel(NameOf(each), icon, color, small) { Group = levels, Refused = Refuse });
        }
        // The group counts from 0, levels count from the lowest one offered. A level outside the
        // range is pulled to its nearest end, so an extreme one kept from batting still selects a
        // button when the field is set.
        levels.Chosen = Math.Clamp(level, lowest, highest) - lowest;
        // Attached only after the first selection, so that building the row can't log or send a
        // decision that nobody made.
        levels.Changed = _ => Apply();
        Tell();
    }

    /// <summary>
    /// Read once, when the row is built. Names, range and obstacles depend on it, so another
    /// innings needs a new row.
    /// </summary>
    public bool Bats { get; }

    public int Level => lowest + levels.Chosen;

    public string LevelName => NameOf(Level);

    /// <summary>The manager has chosen another level.</summary>
    public Action? Changed { get; set; }

    string NameOf(int level) => Bats ? all[level].Name : fieldNames[level];

    /// <summary>The chances of each level, for those who play now.</summary>
    /// <param name="extra_bat_power">Stars that the batsman is about to get.</param>
    public void Tell(float extra_bat_power = 0)
    {
        float stars = client.match.getStarDifference(extra_bat_power);
        // Relies on the row holding nothing but level buttons, in ascending order: child i stands
        // for level lowest + i, and any other child would break the cast.
        for (int i = 0; i < Children.Count; i++)
        {
            var level = (AggressionLevel)Children[i];
            level.Chances = LocalSimulationMatchEngine.getWicketAndBoundaryProbability(stars, lowest + i);
            level.Obstacle = Obstacle(lowest + i);
        }
    }

    /// <summary>Why a level can't be chosen now; null: it can.</summary>
    string? Obstacle(int level) =>
        !Bats ? small && client.match.getCurrentInnings().powerplay_start ? "Cannot change field setting during powerplay" : null
        : !extremes && level is Aggression.UltraDefensive or Aggression.UltraAggressive ? $"Unlocks at manager level {ExtremesFrom}"
        : null;

    void Refuse(AggressionLevel level)
    {
        if (Bats) client.logDecision($"AGGRESSION_BUTTON_CLICKED_{lowest + level.Order}");
        // The obstacle can't be null here, since a button only calls this while it is barred.
        client.game.showToast(level.Obstacle!);
    }

    void Apply()
    {
        // The client gets the level before Changed is raised, so listeners that read it from the
        // client find the new one.
        client.logDecision($"AGGRESSION_BUTTON_CLICKED_{Level}");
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

    /// <summary>
    /// Redraws only if a number differs, so Tell can be called often at little cost.
    /// </summary>
    public (double Boundary, double Wicket) Chances { get; set { if (field != value) { field = value; Invalidate(); } } }

    /// <summary>Why the level can't be chosen.</summary>
    public string? Obstacle { get; set { if (field != value) { field = value; Invalidate(); } } }

    /// <summary>It has been pressed all the same.</summary>
    public required Action<AggressionLevel> Refused { get; init; }

    /// <summary>
    /// A level that is already chosen doesn't count as barred, even if an obstacle turns up later:
    /// it keeps its look and reacts to presses as usual.
    /// </summary>
    bool Barred => Obstacle != null && !On;

    public override void Press()
    {
        if (Barred) Refused(this);
        else base.Press();
    }

    protected override void Draw(SKCanvas canvas)
    {
        float corner = small ? Space.SmallCorner : Space.Corner;
        if (On) canvas.Shadow(Box, corner, color.Faint(.55f), small ? 14 : 26);
        canvas.Box(Box, corner, On ? Fill.Down(color.Lighter(.12f), color.Darker(.35f))
            : Fill.Down(color.Mix(Palette.PanelTop, Hovered ? .5f : .72f), Palette.PanelLow.Darker(.25f)));
        // The chosen button and a marked one both get a white outline, but only the chosen one
        // gets a thick one.
        canvas.Outline(Box, corner, On || Marked ? SKColors.White : Palette.Edge, On ? small ? 3 : 4 : 1.5f);
        var ink = On ? SKColors.White : color.Lighter(.2f).Faint(Barred ? .6f : 1);
        if (small) DrawSmall(canvas, ink);
        else DrawLarge(canvas, ink);
    }

    void DrawLarge(SKCanvas canvas, SKColor ink)
    {
        // A barred level shows a lock in place of its icon, but keeps its chances, so a manager
        // sees what the locked level would bring.
        canvas.Icon(Barred ? Icon.Lock : icon, W / 2, 38, 48, ink);
        DrawName(canvas, 82, Letter.SmallButton.Sized(21));
        var well = DrawWell(canvas, 104, 8, 17);
        DrawChance(canvas, well.MidX, well.Top + 24, 27, ofWicket: false);
        DrawChance(canvas, well.MidX, well.Bottom - 23, 27, ofWicket: true);
    }

    void DrawSmall(SKCanvas canvas, SKColor ink)
    {
        const float apart = 28;
        DrawName(canvas, 21, Letter.Label.In(Palette.Text));
        var well = DrawWell(canvas, 37, 5, 12);
        // The strip has no room for both, so here the lock replaces the chances.
        if (Barred)
        {
            canvas.Icon(Icon.Lock, well.MidX, well.MidY, 26, ink);
            return;
        }
        DrawChance(canvas, well.MidX - apart, well.MidY, 19, ofWicket: false);
        DrawChance(canvas, well.MidX + apart, well.MidY, 19, ofWicket: true);
    }

    void DrawName(SKCanvas canvas, float y, TextStyle style)
    {
        (string shown, style) = Texts.Fit(name, style, W - 20);
        canvas.Text(shown, W / 2, y, style, .5f);
    }

    SKRect DrawWell(SKCanvas canvas, float top, float edge, float corner)
    {
        // Reaches down to the lower edge whatever the height: at 206 with an edge of 8, the large
        // well runs from 104 to 198.
        var well = new SKRect(edge, top, W - edge, H - edge);
        canvas.Box(well, corner, Palette.Night.Faint(On ? .68f : .5f));
        return well;
    }

    void DrawChance(SKCanvas canvas, float x, float y, float size, bool ofWicket)
    {
        var (sign, color, percent) = ofWicket ? (Icon.CloseCircle, Palette.Red.Lighter(.15f), Chances.Wicket) : (Icon.NumericFourCircle, Palette.Lime, Chances.Boundary);
        canvas.Icon(sign, x - size, y, size, color);
        // The text starts a little left of x and the icon is centred one size further left, so
        // that the pair sits roughly around x. At size 27, that is 9.45 and 27 to the left.
        // Percentages are rounded to whole numbers: 12.6 becomes 13%.
        canvas.Text($"{percent:0}%", x - size * .35f, y, Letter.SmallFigure.Sized(size * .93f));
    }
}
