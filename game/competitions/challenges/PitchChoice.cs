namespace Vantrel.Game;

/// <summary>Lets the manager choose a pitch, or make a custom one by setting how much it helps batsmen, seam and spin.</summary>
public sealed class PitchChoice : Captioned
{
    const string Custom = "Custom", Usual = "Sporting pitch";

    readonly ToggleRow tiles = new() { Gap = Space.Small, Cross = Cross.Stretch };
    readonly Row boosts = new() { Gap = Space.Large, Active = false };
    readonly ToggleGroup group = new();
    static readonly PitchType[] home = [new() { Name = "Home pitch", Description = "The pitch of your own ground." }];

    IReadOnlyList<PitchType> all = [], shown = [];

    /// <summary>The name of the pitch that the manager has chosen last, even if it isn't on offer now.</summary>
    string wanted = Usual;

    public PitchChoice() : base("Pitch")
    {
        Add(tiles);
        foreach (var boost in Boosts) boosts.Add(boost);
        Add(boosts);
        group.Changed += _ =>
        {
            wanted = Name;
            Tell();
        };
    }

    public BoostSlider Batting { get; } = new("Batsmen");
    public BoostSlider Seam { get; } = new("Seam");
    public BoostSlider Spin { get; } = new("Spin");

    BoostSlider[] Boosts => [Batting, Seam, Spin];

    /// <summary>The name of the pitch to select again next time. Empty for a custom pitch, which has to be made anew.</summary>
    public string Remembered { get => wanted == Custom ? "" : wanted; set => wanted = value; }

    public new string Name => shown.ElementAtOrDefault(group.Chosen)?.Name ?? Custom;

    /// <summary>The ID of the selected pitch, or -1 for a custom one.</summary>
    public int Id => shown.ElementAtOrDefault(group.Chosen)?.Id ?? -1;

    /// <summary>The values of the custom pitch.</summary>
    public CustomPitch Own => new() { Batting = Batting.Value, Seam = Seam.Value, Spin = Spin.Value };

    /// <summary>The values of the custom pitch, as parameters of a request.</summary>
    public OwnPitchForm OwnForm => new() { CustomPitchBatting = Batting.Value, CustomPitchSeam = Seam.Value, CustomPitchSpin = Spin.Value };

    public event Action? Changed;

    /// <summary>Whether the manager can't make a custom pitch.</summary>
    public bool NoCustom { get; init; }

    /// <summary>Whether only the home pitch and a custom one can be chosen.</summary>
    public bool HomeOnly { get; set { field = value; Lay(value ? home : all); } }

    public void Show(IReadOnlyList<PitchType> pitches)
    {
        all = pitches;
        Lay(HomeOnly ? home : all);
    }

    void Lay(IReadOnlyList<PitchType> pitches)
    {
        if (shown == pitches) return;
        shown = pitches;
        tiles.DestroyChildren();
        group.Clear();
        foreach (var pitch in pitches) tiles.Add(new PitchTile(pitch.Name) { Group = group });
        if (!NoCustom) tiles.Add(new PitchTile(Custom) { Group = group });
        var names = pitches.Select(pitch => pitch.Name).Append(NoCustom ? "" : Custom).ToList();
        group.Chosen = names.IndexOf(wanted) is >= 0 and var place ? place : Math.Max(0, names.IndexOf(Usual));
        Tell();
    }

    /// <summary>Chooses a pitch by its id.</summary>
    public void Choose(int id)
    {
        group.Chosen = Math.Max(0, shown.ToList().FindIndex(pitch => pitch.Id == id));
        Tell(chosen: false);
    }

    void Tell(bool chosen = true)
    {
        boosts.Active = tiles.Children.Count > 0 && group.Chosen == shown.Count;
        Note.Text = shown.ElementAtOrDefault(group.Chosen)?.Description ?? "Made by your groundsman";
        if (chosen) Changed?.Invoke();
    }

    sealed class PitchTile : Toggle
    {
        readonly string text;

        public PitchTile(string name) => (text, Name, Grow, Height, Kept, Bleed) = (PitchStrip.ShortNameOf(name), name, 1, 104, true, Space.Medium);

        protected override void Draw(SKCanvas canvas)
        {
            if (On) canvas.Shadow(Box, Space.SmallCorner, Palette.Lime.Faint(.45f), 16);
            canvas.Save();
            canvas.Clip(Box, Space.SmallCorner);
            PitchStrip.Lawn(canvas, Box);
            PitchStrip.Draw(canvas, W / 2, H / 2, H, PitchStrip.KindOf(Name));
            canvas.Box(Box, 0, Fill.Down(SKColors.Transparent, SKColors.Transparent, Palette.Night.Faint(.85f)));
            if (!On && !Hovered) canvas.Box(Box, 0, Palette.Night.Faint(.22f));
            canvas.Restore();
            canvas.Outline(Box, Space.SmallCorner, On ? Palette.Lime : SKColors.White.Faint(.25f), On ? 4 : 1.5f);
            var (shown, style) = Texts.Fit(text, Letter.Label.In(Palette.Text), W - 10);
            canvas.Text(shown, W / 2, H - 18, style, .5f, shadow: true);
        }
    }
}
