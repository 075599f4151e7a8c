/*
 * Lets the manager pick a skill and a level, and previews the age and the price that follow.
 * Show(player, keys) has to come first, as it stores the player and builds the skill tiles.
 * Choosing a tile calls SkillSelected, and the owner answers with Show(key, data), which fills the
 * level picker or explains why there are no levels. A change of level then runs UpdatePreview,
 * which reads SelectedLevel and updates the ages, the dial and the button's cost. The view spends
 * nothing itself: its owner handles GrowButton and can call AnimateTravel.
 */
namespace Vantrel.Game;

/// <summary>The time machine: raises a player's skill for Glintcoins, but also makes him years older.</summary>
public sealed class TimeMachineView : PopupView
{
    const float MaxTileWidth = 128;
    const float TileGap = 12;

    /// <summary>
    /// Each key given to Show needs an entry here, because DrawSkill looks up its name, icon and
    /// colour in this table.
    /// </summary>
    static readonly (string Key, string Name, Icon Icon, SKColor Color)[] skillStyles =
    [
        (SkillKey.BattingSeam, "v Seam", Icon.Cricket, Palette.Gold),
        (SkillKey.BattingSpin, "v Spin", Icon.RotateRight, Palette.Orange),
        (SkillKey.BowlingMain, "Bowling", Icon.Baseball, Palette.Cyan),
        (SkillKey.BowlingVariation, "Variation", Icon.SwapVertical, Palette.Blue),
        (SkillKey.Fielding, "Fielding", Icon.HandBackRight, Palette.Green),
        (SkillKey.Keeping, "Keeping", Icon.HandFrontRight, Palette.Violet),
    ];

    public readonly Purse Glintcoins = new(Currency.Glintcoins);
    public readonly GrowthLevelPicker Levels = new() { Grow = 1 };
    /// <summary>
    /// Disabled until Show(key, data) has brought at least one level.
    /// </summary>
    public readonly Button GrowButton = new("Level up")
    {
        Icon = Icon.ClockFast,
        Grow = 1,
        Height = Space.MainButton,
        Enabled = false,
    };

    readonly AgeDial dial = new();
    readonly Label currentAge = new("", TextStyles.Title.WithColor(Palette.Cyan)) { Shadow = true };
    readonly Label newAge = new("", TextStyles.Title.WithColor(Palette.Gold)) { Shadow = true };
    readonly IconView arrow = new(Icon.ArrowRightBold, Palette.Text, 36);
    readonly Label currentLevel = new("", TextStyles.Title);
    readonly Label newLevel = new("", TextStyles.Title);
    readonly Node skills = new();
    readonly Panel levelsPanel;
    readonly Panel noLevelsPanel;
    readonly Paragraph whyNoLevels = new("", TextStyles.Body) { Align = .5f };
    IReadOnlyList<TimeMachineLevel> levels = [];
    /// <summary>
    /// An empty player until Show(player, keys) replaces it. The level name and the ages are read
    /// from this field, so that call must come before the levels are shown.
    /// </summary>
    Player player = new();
    string[] skillKeys = [];
    TilePicker? skillPicker;

    public TimeMachineView()
    {
        Levels.Changed += _ => UpdatePreview();
        var levelNames = new Row
        {
            Justify = .5f,
            Gap = Space.Medium,
            Children = [currentLevel, new IconView(Icon.ArrowRightBold, Palette.Lime, 38), newLevel],
        };
        levelsPanel = new()
        {
            Grow = 1,
            Gap = Space.Medium,
            Padding = new Inset(Space.Medium, Space.Medium),
            Children = [levelNames, Levels],
        };
        noLevelsPanel = new()
        {
            Grow = 1,
            Justify = .5f,
            Active = false,
            Child = whyNoLevels,
        };
    }

    public override bool ReturnsWithPage => true;

    /// <summary>
    /// Returns the manager's Glintcoins. Called each time the view appears, because the manager may have been to the
    /// shop.
    /// </summary>
    public required Func<double> GetGlintcoins { get; init; }

    /// <summary>Called with the key of the skill that the manager wants to raise.</summary>
    public Action<string>? SkillSelected { get; set; }

    protected override Node Build()
    {
        var title = new Label("Time machine", TextStyles.BigTitle) { Grow = 1, Shadow = true };
        // The column insets its contents by Space.Edge. The negative shift cancels that on the
        // left, so the dial spans the page from edge to edge.
        var fullWidthDial = new Node
        {
            Width = Screen.PageWidth,
            Shift = new(-Space.Edge, 0),
            Child = dial,
        };
        var ages = new Row
        {
            Height = 44,
            Justify = .5f,
            Gap = Space.Medium,
            Children = [currentAge, arrow, newAge],
        };
        var contents = new Column
        {
            Gap = Space.Medium,
            Padding = new Inset(Space.Edge, Space.Medium, Space.Edge, Space.Large),
            Children =
            [
                new Row { Gap = Space.Medium, Children = [title, Glintcoins, CloseButton] },
                new Node { Height = 412, Child = fullWidthDial },
                ages,
                skills,
                levelsPanel,
                noLevelsPanel,
                new Row { Children = [GrowButton] },
            ],
        };
        // The sky comes first so that the contents are drawn over it.
        return new() { Children = [new DrawnNode(DrawNight) { IsCached = true }, contents] };
    }

    protected override void Arrange() => Content.Place(0, 0, W, H);

    protected override void OnShown()
    {
        base.OnShown();
        Glintcoins.Show(GetGlintcoins());
    }

    /// <summary>Shows the player, and the skills from which the manager can choose.</summary>
    /// <param name="keys">The keys of the skills that can be raised.</param>
    public void Show(Player player, string[] keys)
    {
        this.player = player;
        skillKeys = keys;
        dial.Show(player);
        skills.DestroyChildren();
        // A single skill leaves nothing to choose, so the tiles are hidden. The picker is still
        // created, which lets SelectedSkill work in the same way.
        skills.Active = keys.Length > 1;
        skillPicker = skills.Add(CreateSkillPicker(keys));
    }

    TilePicker CreateSkillPicker(string[] keys)
    {
        // all tiles fit side by side
        float availableWidth = Screen.PageWidth - 2 * Space.Edge;
        // Divides the width among n tiles and n - 1 gaps. With 708 available and six keys, (708 +
        // 12) / 6 - 12 = 108, and 6 * 108 + 5 * 12 = 708. Three keys would give 228, which is
        // capped at 128.
        float tileWidth = Math.Min(MaxTileWidth, (availableWidth + TileGap) / keys.Length - TileGap);
        var picker = new TilePicker(keys.Length, tileWidth, (canvas, index, area) =>
            DrawSkill(canvas, area, keys[index])
        )
        {
            ExtendsToEdges = true,
        };
        // Just reports the choice. The levels on screen, and ShownSkill, stay those of the
        // previous skill until Show(key, data) is called.
        picker.Changed += index => SkillSelected?.Invoke(keys[index]);
        return picker;
    }

    static void DrawSkill(SKCanvas canvas, SKRect area, string key)
    {
        var (_, name, icon, color) = Array.Find(skillStyles, style => style.Key == key);
        IconBadge.Paint(canvas, SKRect.Create(area.MidX - 25, area.Top + 14, 50, 50), icon, color);
        canvas.DrawText(name, area.MidX, area.Bottom - 22, TextStyles.SmallNote.WithColor(Palette.Text), .5f);
    }

    /// <summary>The key of the selected skill.</summary>
    public string SelectedSkill
    {
        // Does nothing before the tiles exist. A key that isn't among skillKeys gives the index
        // -1.
        set => skillPicker?.SelectedIndex = Array.IndexOf(skillKeys, value);
    }

    /// <summary>
    /// The key of the skill whose levels are shown. Empty until the levels of the first skill have arrived.
    /// </summary>
    public string ShownSkill { get; private set; } = "";

    /// <summary>Shows the levels to which a skill can be raised, or the reason why there are none.</summary>
    public void Show(string key, TimeMachineLevelsData data)
    {
        ShownSkill = key;
        SelectedSkill = key;
        ShowLevelName(currentLevel, player.GetSkillLevelName(key));
        // Set before UpdatePreview runs, because SelectedLevel combines this list with the index
        // held by the picker. The two must describe the same levels.
        levels = data.Levels;
        Levels.Show(levels);

        bool hasLevels = levels.Count > 0;
        levelsPanel.Active = hasLevels;
        GrowButton.Enabled = hasLevels;
        // UpdatePreview returns early without a level, so the cost of the previous skill would
        // otherwise remain on the button.
        if (!hasLevels)
            GrowButton.Cost = null;
        noLevelsPanel.Active = !hasLevels;
        whyNoLevels.Text =
            data.WhyNoLevels != ""
                ? data.WhyNoLevels
                : "The time machine can't raise this skill any further. Try another one.";
        // Needed because Levels.Show resets the selection without raising Changed.
        UpdatePreview();
    }

    static void ShowLevelName(Label label, string name)
    {
        label.Text = name;
        label.Style = TextStyles.Title.WithColor(PlayerSkill.ColorOf(name));
    }

    /// <summary>
    /// Null while there are no levels, which callers use to tell that nothing can be bought.
    /// </summary>
    public TimeMachineLevel? SelectedLevel => levels.ElementAtOrDefault(Levels.SelectedIndex);

    /// <summary>Plays the animation of the time machine. Completes when the new level has been shown.</summary>
    public async Task AnimateTravel()
    {
        // The level is captured before the first await, so the burst names the same level even if
        // the selection changes during the animation.
        if (SelectedLevel is not { } level)
            return;
        // Stays locked through both the dial's animation and the burst of text, so that a second
        // journey can't be started from the button meanwhile.
        GrowButton.Locked = true;
        await dial.AnimateTravel();
        string levelName = GetLevelName(level);
        await BurstText.ShowOver(dial, levelName, PlayerSkill.ColorOf(levelName)).UntilEnded();
        GrowButton.Locked = false;
    }

    static string GetLevelName(TimeMachineLevel level) => level.LevelName.Replace('_', ' ');

    /// <summary>Shows what the selected level would cost: Glintcoins, and years of the player's life.</summary>
    void UpdatePreview()
    {
        // Without a level the result equals the current age, which hides the arrow and the second
        // age below.
        int resultingAge = SelectedLevel?.ResultingAge ?? player.Age;
        bool getsOlder = resultingAge != player.Age;
        currentAge.Text = FormatAge(player.Age);
        newAge.Text = FormatAge(resultingAge);
        newAge.Active = getsOlder;
        arrow.Active = getsOlder;
        dial.ShowNewAge(resultingAge);
        // The ages are already up to date at this point. What follows needs a level to name and to
        // price.
        if (SelectedLevel is not { } level)
            return;
        ShowLevelName(newLevel, GetLevelName(level));
        GrowButton.Cost = (Currency.Glintcoins, $"{level.GlintcoinsRequired}");
    }

    /// <summary>
    /// Wraps the days in a temporary player to reuse the way in which players' ages are displayed.
    /// </summary>
    static string FormatAge(int days) => new Player { Age = days }.GetDisplayAgeShortForm();

    /// <summary>Draws a sky full of stars.</summary>
    static void DrawNight(SKCanvas canvas, SKRect area)
    {
        const int StarCount = 130;
        canvas.DrawBox(area, 0, Fill.Vertical(Rgb.Of(0x1B1150), Rgb.Of(0x120E3E), Palette.Night));
        // The fixed seed gives the same stars each time the sky is drawn at the same size.
        var random = new Random(8);
        for (int i = 0; i < StarCount; i++)
        {
            // Brightness drives both size and opacity: .5 gives a radius of 1.6 and an opacity of
            // .35.
            float brightness = random.NextSingle();
            int x = random.Next((int)area.Width);
            int y = random.Next((int)area.Height);
            canvas.DrawDisc(x, y, .8f + 1.6f * brightness, SKColors.White.WithOpacity(.1f + .5f * brightness));
        }
    }
}
