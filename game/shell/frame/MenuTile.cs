namespace Vantrel.Game;

/// <summary>A place to go to from a menu. One that is still locked says which level opens it.</summary>
public sealed class MenuTile : Pressable
{
    const float Sign = 50, Inside = 14, Corner = Space.SmallCorner + 2;

    readonly string text;
    readonly Icon icon;
    readonly SKColor color;

    public MenuTile(string text, Icon icon, SKColor color) => (this.text, this.icon, this.color, Bleed) = (text, icon, color, Space.Small);

    public string Text => text;

    /// <summary>A short line under the name.</summary>
    public string Note { get; set { if (field != value) { field = value; Invalidate(); } } } = "";

    public Tone Tone { get; init; }

    /// <summary>The manager is here.</summary>
    public bool Lit { get; set { if (field != value) { field = value; Invalidate(); } } }

    /// <summary>Something here waits for the manager.</summary>
    public bool HasNews { get; set { if (field != value) { field = value; Invalidate(); } } }

    /// <summary>The manager level that opens the place; none: it is open.</summary>
    public int? OpensAt { get; set { if (field != value) { field = value; Invalidate(); } } }

    protected override SKSize Measure(float available) => new(available, 84);

    protected override void Draw(SKCanvas canvas)
    {
        bool open = OpensAt == null;
        string note = open ? Note : $"Level {OpensAt}";
        var r = Box.Moved(0, Held ? 2 : 0);
        Panel.Paint(canvas, r, !open ? Tone.Well : Lit ? Tone.Lit : Tone, Corner);
        if (Hovered) canvas.Box(r, Corner, SKColors.White.Faint(.07f));
        if (Marked) canvas.Outline(r, Corner, SKColors.White, 3);

        var sign = SKRect.Create(r.Left + Inside, r.MidY - Sign / 2, Sign, Sign);
        if (open) Medal.Paint(canvas, sign, icon, color);
        else canvas.Icon(Icon.Lock, sign.MidX, sign.MidY, 30, Palette.Off);

        float left = sign.Right + Inside;
        var ink = !open ? Palette.Off : Tone == Tone.Gold ? Palette.Ink : Palette.Text;
        var (shown, style) = Texts.Fit(text, Letter.SmallName.In(ink), r.Right - left - Inside);
        canvas.Text(shown, left, r.MidY - (note == "" ? 0 : 12), style);
        canvas.Text(note, left, r.MidY + 15, Letter.SmallNote.In(ink));
        if (HasNews && open) canvas.Disc(r.Right - Inside, r.Top + Inside, 8, Palette.Red);
    }
}
