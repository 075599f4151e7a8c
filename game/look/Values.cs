/*
 * Draws small readouts: a word on a coloured ground, and numbers as a bar, a ring or a row of
 * stars. Measure states the size a node asks for, and Draw paints from its current values. Setters
 * ask for a repaint, or for a new fit where the size depends on the value. FillTo animates a bar
 * or a ring by setting Value step by step, starting from what it shows now.
 */
namespace Vantrel.Look;

/// <summary>A short word on a coloured ground: a role, a state.</summary>
public sealed class Pill(string text, SKColor color) : Node
{
    public string Text { get; set { if (field != value) { field = value; Refit(); } } } = text;
    public SKColor Color { get; set { field = value; Invalidate(); } } = color;
    public Icon? Icon { get; init; }
    public bool Filled { get; init; }

    TextStyle Style => Letter.Label.In(Filled ? Palette.Ink : Color.Lighter(.35f));

    /// <summary>
    /// The extra width covers the margins in Draw. A text 60 wide asks for 82 and gets room for 63,
    /// or with an icon asks for 110 and gets 66, so it is only fitted to less when the available
    /// width is short.
    /// </summary>
    protected override SKSize Measure(float available) => new(Math.Min(available, Texts.Width(Text, Style) + (Icon == null ? 22 : 50)), 32);

    protected override void Draw(SKCanvas canvas)
    {
        canvas.Box(Box, 10, Filled ? Color : Color.Faint(.24f));
        if (Icon is { } icon) canvas.Icon(icon, 20, H / 2, 22, Style.Color);
        float left = Icon == null ? 11 : 36;
        var (shown, style) = Texts.Fit(Text, Style, W - left - 8);
        canvas.Text(shown, left, H / 2, style);
    }
}

/// <summary>A value from 0 to 1 as a lit bar; a notch can show a second value to compare with.</summary>
public sealed class Bar(float value, SKColor color) : Node
{
    public float Value { get; set { if (field != value) { field = value; Invalidate(); } } } = value;
    public SKColor Color { get; set { field = value; Invalidate(); } } = color;
    public float? Notch { get; set { field = value; Invalidate(); } }

    public Tween FillTo(float value, float seconds = .6f) => this.Change("Value", Value, value, seconds, now => Value = now);

    protected override SKSize Measure(float available) => new(available, 12);

    protected override void Draw(SKCanvas canvas)
    {
        Paint(canvas, Box, Value, Color);
        if (Notch is not { } notch) return;
        // The dark box is 8 wide and the white one on it 4, so the notch stands out on lit and
        // unlit ground alike. Both reach beyond the bar's top and bottom.
        canvas.Box(new SKRect(W * notch - 4, -5, W * notch + 4, H + 5), 4, Palette.Ink);
        canvas.Box(new SKRect(W * notch - 2, -4, W * notch + 2, H + 4), 2, SKColors.White);
    }

    /// <summary>
    /// Static, so that Sprites can paint a bar without a node. A value of 0 or less leaves the
    /// empty track, and one above 1 fills it.
    /// </summary>
    public static void Paint(SKCanvas canvas, SKRect r, float value, SKColor color)
    {
        float corner = r.Height / 2;
        canvas.Box(r, corner, Palette.Night.Faint(.6f));
        canvas.Outline(r, corner, SKColors.White.Faint(.1f), 1);
        if (value <= 0) return;
        // The lit part is at least as wide as it is high, which keeps its round ends whole: on a
        // bar of 200 by 12, a value of .03 would give 6 but is drawn 12 wide.
        var lit = new SKRect(r.Left, r.Top, r.Left + Math.Max(r.Height, r.Width * Math.Min(1, value)), r.Bottom);
        canvas.Box(lit, corner, Fill.Across(color.Darker(.15f), color.Lighter(.12f)));
        canvas.Box(new SKRect(lit.Left + corner, lit.Top + 1.5f, lit.Right - corner, lit.Top + r.Height * .42f), corner / 2, SKColors.White.Faint(.35f));
    }
}

/// <summary>A value out of a hundred as a ring with its figure inside and its name below.</summary>
public sealed class Ring(string name, float value, SKColor color) : Node
{
    const float Radius = 50;

    public float Value { get; set { if (field != value) { field = value; Invalidate(); } } } = value;

    /// <summary>Stands inside in place of the value.</summary>
    public string? Text { get; set { if (field != value) { field = value; Invalidate(); } } }

    public Tween FillTo(float value, float seconds = .8f) => this.Change("Value", Value, value, seconds, now => Value = now);

    protected override SKSize Measure(float available) => new(112, 142);

    protected override void Draw(SKCanvas canvas)
    {
        float x = W / 2;
        canvas.Circle(x, Radius, Radius, Palette.Night.Faint(.55f), 11);
        // A value of 25 gives an arc of 90 degrees. Above 100 the ring stays full, while the
        // figure inside still shows the real number.
        if (Value > 0) canvas.Arc(x, Radius, Radius, 0, 360 * Math.Min(1, Value / 100), Fill.Down(color.Lighter(.25f), color), 11);
        var (shown, style) = Texts.Fit(Text ?? $"{Value:0}", Letter.Figure, 1.35f * Radius);
        canvas.Text(shown, x, Radius, style, .5f);
        canvas.Text(name, x, H - 14, Letter.Label, .5f);
    }
}

/// <summary>Stars out of five, halves too.</summary>
public sealed class Stars(float value, float size = 28) : Node
{
    public float Value { get; set { if (field != value) { field = value; Invalidate(); } } } = value;

    protected override SKSize Measure(float available) => new(size * 5, size * 1.1f);

    protected override void Draw(SKCanvas canvas)
    {
        for (int i = 0; i < 5; i++)
        {
            // The lit share of this star: a value of 3.5 gives 1 for the first three, .5 for the
            // fourth and 0 for the last.
            float x = (i + .5f) * size, part = Math.Clamp(Value - i, 0, 1);
            canvas.Icon(Icon.Star, x, H / 2, size * 1.18f, Palette.Night.Faint(.5f));
            if (part == 0) continue;
            // Clips add up, so each star's clip must be undone before the next star is drawn, or
            // that one would be cut away.
            canvas.Save();
            canvas.ClipRect(new SKRect(x - size * .6f, 0, x - size * .6f + size * 1.2f * part, H + size));
            canvas.Icon(Icon.Star, x, H / 2, size * 1.18f, Fill.Down(Palette.GoldLight, Palette.Gold, Palette.GoldDeep));
            canvas.Restore();
        }
    }
}
