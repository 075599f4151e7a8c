namespace Vantrel.Game;

/// <summary>
/// Lets the manager choose a pitch, or make a custom one by setting how much it helps batsmen, seam and spin.
/// </summary>
public sealed class PitchPicker : CaptionedInput
{
    const string CustomName = "Custom";
    const string DefaultName = "Sporting pitch";

    readonly ToggleRow tiles = new() { Gap = Space.Small, Align = Align.Stretch };
    readonly Row boosts = new() { Gap = Space.Large, Active = false };
    readonly ToggleGroup group = new();
    static readonly PitchType[] home = [new() { Name = "Home pitch", Description = "The pitch at your own ground." }];

    IReadOnlyList<PitchType> all = [];
    IReadOnlyList<PitchType> shown = [];

    /// <summary>The name of the pitch that the manager chose last, even if it isn't available now.</summary>
    string wanted = DefaultName;

    public PitchPicker()
        : base("Pitch")
    {
        Add(tiles);
        foreach (var boost in Boosts)
            boosts.Add(boost);
        Add(boosts);
        group.Changed += _ =>
        {
            wanted = Name;
            UpdateSelection();
        };
    }

    public BoostSlider Batting { get; } = new("Batsmen");
    public BoostSlider Seam { get; } = new("Seam");
    public BoostSlider Spin { get; } = new("Spin");

    BoostSlider[] Boosts => [Batting, Seam, Spin];

    /// <summary>
    /// The name of the pitch to preselect next time. Empty for a custom pitch, as its values aren't remembered.
    /// </summary>
    public string RememberedName
    {
        get => wanted == CustomName ? "" : wanted;
        set => wanted = value;
    }

    public new string Name => shown.ElementAtOrDefault(group.SelectedIndex)?.Name ?? CustomName;

    /// <summary>The ID of the selected pitch, or -1 for a custom one.</summary>
    public int Id => shown.ElementAtOrDefault(group.SelectedIndex)?.Id ?? -1;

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
            ShowTiles(value ? home : all);
        }
    }

    public void Show(IReadOnlyList<PitchType> pitches)
    {
        all = pitches;
        ShowTiles(HasOnlyHome ? home : all);
    }

    void ShowTiles(IReadOnlyList<PitchType> pitches)
    {
        if (shown == pitches)
            return;
        shown = pitches;
        tiles.DestroyChildren();
        group.Clear();
        foreach (var pitch in pitches)
            tiles.Add(new PitchTile(pitch.Name) { Group = group });
        if (!HasOnlyStandard)
            tiles.Add(new PitchTile(CustomName) { Group = group });
        var names = pitches.Select(pitch => pitch.Name).Append(HasOnlyStandard ? "" : CustomName).ToList();
        group.SelectedIndex = names.IndexOf(wanted) is >= 0 and var place
            ? place
            : Math.Max(0, names.IndexOf(DefaultName));
        UpdateSelection();
    }

    public void Select(int id)
    {
        group.SelectedIndex = Math.Max(0, shown.ToList().FindIndex(pitch => pitch.Id == id));
        UpdateSelection(chosen: false);
    }

    void UpdateSelection(bool chosen = true)
    {
        boosts.Active = tiles.Children.Count > 0 && group.SelectedIndex == shown.Count;
        Note.Text = shown.ElementAtOrDefault(group.SelectedIndex)?.Description ?? "Prepared by your groundsman";
        if (chosen)
            Changed?.Invoke();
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
                canvas.Shadow(Box, Space.SmallCorner, Palette.Lime.Opacity(.45f), 16);
            canvas.Save();
            canvas.Clip(Box, Space.SmallCorner);
            PitchStrip.DrawLawn(canvas, Box);
            PitchStrip.Draw(canvas, W / 2, H / 2, H, PitchStrip.KindOf(Name));
            canvas.Box(Box, 0, Fill.Vertical(SKColors.Transparent, SKColors.Transparent, Palette.Night.Opacity(.85f)));
            if (!IsOn && !IsHovered)
                canvas.Box(Box, 0, Palette.Night.Opacity(.22f));
            canvas.Restore();
            canvas.Outline(Box, Space.SmallCorner, IsOn ? Palette.Lime : SKColors.White.Opacity(.25f), IsOn ? 4 : 1.5f);
            var (shown, style) = Texts.Fit(text, TextStyles.Label.In(Palette.Text), W - 10);
            canvas.Text(shown, W / 2, H - 18, style, .5f, shadow: true);
        }
    }
}
