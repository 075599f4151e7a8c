namespace Vantrel.Game;

/// <summary>
/// Lets the manager choose a pitch, or make a custom one by setting how much it helps batsmen, seam and spin.
/// </summary>
public sealed class PitchPicker : CaptionedInput
{
    const string CustomName = "Custom";
    const string DefaultName = "Sporting pitch";

    static readonly PitchType[] homePitch =
    [
        new() { Name = "Home pitch", Description = "The pitch at your own ground." },
    ];

    readonly ToggleRow tiles = new() { Gap = Space.Small, Align = Align.Stretch };
    readonly Row boosts = new() { Gap = Space.Large, Active = false };
    readonly ToggleGroup group = new();

    IReadOnlyList<PitchType> allPitches = [];

    /// <summary>The pitches that have a tile now. The tile of the custom pitch follows them.</summary>
    IReadOnlyList<PitchType> shownPitches = [];

    /// <summary>The name of the pitch that the manager chose last, even if it isn't available now.</summary>
    string wantedName = DefaultName;

    public PitchPicker()
        : base("Pitch")
    {
        Add(tiles);
        boosts.Add(Batting);
        boosts.Add(Seam);
        boosts.Add(Spin);
        Add(boosts);
        group.Changed += _ =>
        {
            wantedName = PitchName;
            ShowSelection();
            Changed?.Invoke();
        };
    }

    public BoostSlider Batting { get; } = new("Batsmen");
    public BoostSlider Seam { get; } = new("Seam");
    public BoostSlider Spin { get; } = new("Spin");

    /// <summary>
    /// The name of the pitch to preselect next time. Empty for a custom pitch, as its values aren't remembered.
    /// </summary>
    public string RememberedName
    {
        get => wantedName == CustomName ? "" : wantedName;
        set => wantedName = value;
    }

    /// <summary>Null for a custom pitch.</summary>
    PitchType? SelectedPitch => shownPitches.ElementAtOrDefault(group.SelectedIndex);

    public bool IsCustom => group.SelectedIndex == shownPitches.Count;

    public string PitchName => SelectedPitch?.Name ?? CustomName;

    /// <summary>The ID of the selected pitch, or -1 for a custom one.</summary>
    public int Id => SelectedPitch?.Id ?? -1;

    public CustomPitch CustomPitch =>
        new()
        {
            Batting = Batting.Value,
            Seam = Seam.Value,
            Spin = Spin.Value,
        };

    /// <summary>The same values as <see cref="CustomPitch"/>, as parameters of a request.</summary>
    public OwnPitchForm CustomPitchForm =>
        new()
        {
            CustomPitchBatting = Batting.Value,
            CustomPitchSeam = Seam.Value,
            CustomPitchSpin = Spin.Value,
        };

    public event Action? Changed;

    /// <summary>Whether the manager can only choose existing pitches, and can't make a custom one.</summary>
    public bool HasOnlyStandard { get; init; }

    /// <summary>Whether only the home pitch and a custom one can be chosen.</summary>
    public bool HasOnlyHome
    {
        get;
        set
        {
            field = value;
            ShowTiles();
        }
    }

    public void Show(IReadOnlyList<PitchType> pitches)
    {
        allPitches = pitches;
        ShowTiles();
    }

    /// <summary>Shows a tile for each available pitch, and selects the one that the manager chose last.</summary>
    void ShowTiles()
    {
        var pitches = HasOnlyHome ? homePitch : allPitches;
        if (pitches == shownPitches)
            return;
        shownPitches = pitches;
        var names = pitches.Select(pitch => pitch.Name).ToList();
        if (!HasOnlyStandard)
            names.Add(CustomName);
        tiles.DestroyChildren();
        group.Clear();
        foreach (string name in names)
            tiles.Add(new PitchTile(name) { Group = group });
        int wantedIndex = names.IndexOf(wantedName);
        if (wantedIndex < 0)
            wantedIndex = Math.Max(0, names.IndexOf(DefaultName));
        group.SelectedIndex = wantedIndex;
        ShowSelection();
        Changed?.Invoke();
    }

    public void Select(int id)
    {
        group.SelectedIndex = Math.Max(0, shownPitches.ToList().FindIndex(pitch => pitch.Id == id));
        ShowSelection();
    }

    void ShowSelection()
    {
        boosts.Active = IsCustom;
        Note.Text = SelectedPitch?.Description ?? "Prepared by your groundsman";
    }

    sealed class PitchTile : Toggle
    {
        readonly string text;

        public PitchTile(string name)
        {
            text = PitchStrip.ShortNameOf(name);
            Name = name;
            Grow = 1;
            Height = 104;
            IsCached = true;
            Bleed = Space.Medium;
        }

        protected override void Draw(SKCanvas canvas)
        {
            if (IsOn)
                canvas.DrawShadow(Bounds, Space.SmallCorner, Palette.Lime.WithOpacity(.45f), 16);
            DrawPitch(canvas);
            if (IsOn)
                canvas.DrawOutline(Bounds, Space.SmallCorner, Palette.Lime, 4);
            else
                canvas.DrawOutline(Bounds, Space.SmallCorner, SKColors.White.WithOpacity(.25f), 1.5f);
            var (fittedText, style) = Texts.Fit(text, TextStyles.Label.WithColor(Palette.Text), W - 10);
            canvas.DrawText(fittedText, W / 2, H - 18, style, .5f, shadow: true);
        }

        /// <summary>Draws the pitch on its lawn, with a shade behind the text at the bottom.</summary>
        void DrawPitch(SKCanvas canvas)
        {
            using var inside = canvas.ClipTo(Bounds, Space.SmallCorner);
            PitchStrip.DrawLawn(canvas, Bounds);
            PitchStrip.Draw(canvas, W / 2, H / 2, H, PitchStrip.ParseKind(Name));
            var textShade = Fill.Vertical(SKColors.Transparent, SKColors.Transparent, Palette.Night.WithOpacity(.85f));
            canvas.DrawBox(Bounds, 0, textShade);
            if (!IsOn && !IsHovered)
                canvas.DrawBox(Bounds, 0, Palette.Night.WithOpacity(.22f));
        }
    }
}
