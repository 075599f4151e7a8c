namespace Vantrel.Game;

/// <summary>The time machine: raises a player's skill for Glintcoins, but also makes him years older.</summary>
public sealed class TimeMachineView : PopupView
{
    const float MaxTileWidth = 128;
    const float TileGap = 12;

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
    public readonly Button GrowButton = new("Level up")
    {
        Icon = Icon.ClockFast,
        Grow = 1,
        Height = Space.MainButton,
        Enabled = false,
    };

    readonly AgeDial dial = new();
    readonly Label currentAge = new("", TextStyles.Title.In(Palette.Cyan)) { Shadow = true };
    readonly Label newAge = new("", TextStyles.Title.In(Palette.Gold)) { Shadow = true };
    readonly IconView arrow = new(Icon.ArrowRightBold, Palette.Text, 36);
    readonly Label before = new("", TextStyles.Title);
    readonly Label after = new("", TextStyles.Title);
    readonly Node skills = new();
    readonly Panel levelsPanel,
        noLevelsPanel;
    readonly Paragraph limit = new("", TextStyles.Body) { Align = .5f };
    IReadOnlyList<TimeMachineLevel> levels = [];
    Player player = new();
    string[] skillKeys = [];
    TilePicker? skillPicker;

    public TimeMachineView()
    {
        Levels.Changed += _ => UpdatePreview();
        levelsPanel = new()
        {
            Grow = 1,
            Gap = Space.Medium,
            Padding = new Inset(Space.Medium, Space.Medium),
            Children =
            [
                new Row
                {
                    Justify = .5f,
                    Gap = Space.Medium,
                    Children = [before, new IconView(Icon.ArrowRightBold, Palette.Lime, 38), after],
                },
                Levels,
            ],
        };
        noLevelsPanel = new()
        {
            Grow = 1,
            Justify = .5f,
            Active = false,
            Child = limit,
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

    protected override Node Build() =>
        new()
        {
            Children =
            [
                new DrawnNode(DrawNight) { IsCached = true },
                new Column
                {
                    Gap = Space.Medium,
                    Padding = new Inset(Space.Edge, Space.Medium, Space.Edge, Space.Large),
                    Children =
                    [
                        new Row
                        {
                            Gap = Space.Medium,
                            Children =
                            [
                                new Label("Time machine", TextStyles.BigTitle) { Grow = 1, Shadow = true },
                                Glintcoins,
                                CloseButton,
                            ],
                        },
                        new Node
                        {
                            Height = 412,
                            Children =
                            [
                                new Node
                                {
                                    Width = Screen.PageWidth,
                                    Shift = new(-Space.Edge, 0),
                                    Child = dial,
                                },
                            ],
                        },
                        new Row
                        {
                            Height = 44,
                            Justify = .5f,
                            Gap = Space.Medium,
                            Children = [currentAge, arrow, newAge],
                        },
                        skills,
                        levelsPanel,
                        noLevelsPanel,
                        new Row { Children = [GrowButton] },
                    ],
                },
            ],
        };

    protected override void Arrange() => Content.Place(0, 0, W, H);

    protected override void OnShown()
    {
        base.OnShown();
        Glintcoins.Show(GetGlintcoins());
    }

    /// <param name="keys">The keys of the skills that can be raised.</param>
    public void Show(Player player, string[] keys)
    {
        this.player = player;
        this.skillKeys = keys;
        dial.Show(player);
        skills.DestroyChildren();
        skills.Active = keys.Length > 1;
        skillPicker = new(
            keys.Length,
            Math.Min(MaxTileWidth, (Screen.PageWidth - 2 * Space.Edge + TileGap) / keys.Length - TileGap),
            (canvas, i, r) =>
            {
                var (_, name, icon, color) = Array.Find(skillStyles, look => look.Key == keys[i]);
                IconBadge.Paint(canvas, SKRect.Create(r.MidX - 25, r.Top + 14, 50, 50), icon, color);
                canvas.Text(name, r.MidX, r.Bottom - 22, TextStyles.SmallNote.In(Palette.Text), .5f);
            }
        )
        {
            ExtendsToEdges = true,
        };
        skillPicker.Changed += number => SkillSelected?.Invoke(keys[number]);
        skills.Add(skillPicker);
    }

    /// <summary>The key of the selected skill.</summary>
    public string SelectedSkill
    {
        set => skillPicker?.SelectedIndex = Array.IndexOf(skillKeys, value);
    }

    /// <summary>Shows the levels to which a skill can be raised.</summary>
    public void Show(string key, TimeMachineLevelsData data)
    {
        SelectedSkill = key;
        levels = data.Levels;
        string currentLevel = player.GetSkillLevelName(key);
        before.Text = currentLevel;
        before.Style = TextStyles.Title.In(PlayerSkill.ColorOf(currentLevel));
        levelsPanel.Active = levels.Count > 0;
        noLevelsPanel.Active = levels.Count == 0;
        GrowButton.Enabled = levels.Count > 0;
        if (levels.Count == 0)
            GrowButton.Cost = null;
        limit.Text =
            data.WhyNoLevels != ""
                ? data.WhyNoLevels
                : "The time machine can't raise this skill any further. Try another one.";
        Levels.Show(levels);
        UpdatePreview();
    }

    public TimeMachineLevel? SelectedLevel => levels.ElementAtOrDefault(Levels.SelectedIndex);

    /// <summary>Plays the animation of the time machine. Completes when the new level has been shown.</summary>
    public async Task AnimateTravel()
    {
        if (SelectedLevel is not { } wanted)
            return;
        GrowButton.Locked = true;
        await dial.AnimateTravel();
        string level = LevelNameOf(wanted);
        await BurstText.ShowOver(dial, level, PlayerSkill.ColorOf(level)).UntilEnded();
        GrowButton.Locked = false;
    }

    static string LevelNameOf(TimeMachineLevel level) => level.LevelName.Replace('_', ' ');

    void UpdatePreview()
    {
        int age = SelectedLevel?.ResultingAge ?? player.Age;
        currentAge.Text = FormatAge(player.Age);
        newAge.Text = FormatAge(age);
        arrow.Active = newAge.Active = age != player.Age;
        dial.ShowNewAge(age);
        if (SelectedLevel is not { } wanted)
            return;
        after.Text = LevelNameOf(wanted);
        after.Style = TextStyles.Title.In(PlayerSkill.ColorOf(LevelNameOf(wanted)));
        GrowButton.Cost = (Currency.Glintcoins, $"{wanted.GlintcoinsRequired}");
    }

    static string FormatAge(int days) => new Player { Age = days }.GetDisplayAgeShortForm();

    static void DrawNight(SKCanvas canvas, SKRect r)
    {
        canvas.Box(r, 0, Fill.Vertical(Rgb.Of(0x1B1150), Rgb.Of(0x120E3E), Palette.Night));
        var random = new Random(8);
        for (int i = 0; i < 130; i++)
        {
            float bright = random.NextSingle();
            canvas.Disc(
                random.Next((int)r.Width),
                random.Next((int)r.Height),
                .8f + 1.6f * bright,
                SKColors.White.Opacity(.1f + .5f * bright)
            );
        }
    }
}
