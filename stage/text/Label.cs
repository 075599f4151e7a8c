namespace Vantrel.Stage;

/// <summary>One line of text that makes itself fit.</summary>
public class Label : Node
{
    // slanted letters and shadows reach over the line's end
    public Label(string text, TextStyle style) => (Text, Style, Bleed) = (text, style, style.Size / 4);

    public string Text { get; set { if (field != value) { field = value; Refit(); } } } = "";

    public TextStyle Style { get; set { if (field != value) { field = value; Refit(); } } }

    /// <summary>0 left, .5 in the middle, 1 right.</summary>
    public float Align { get; init; }

    public bool Shadow { get; init; }

    protected override SKSize Measure(float available) =>
        new(Math.Min(available, MathF.Ceiling(Texts.Width(Text, Style))), Style.Size * 1.2f);

    protected override void Draw(SKCanvas canvas)
    {
        var (shown, fitted) = Texts.Fit(Text, Style, W);
        canvas.Text(shown, W * Align, H / 2, fitted, Align, Shadow);
    }
}

/// <summary>Text that wraps.</summary>
public class Paragraph(string text, TextStyle style) : Node
{
    public string Text { get; set { if (field != value) { field = value; Refit(); } } } = text;

    public TextStyle Style { get; set { if (field != value) { field = value; Refit(); } } } = style;

    public float Align { get; init; }

    /// <summary>What doesn't fit into so many lines is cut, with three dots.</summary>
    public int Lines { get; init; } = 8;

    /// <summary>The text is the game's own and holds markup.</summary>
    public bool Marked { get; init; }

    protected override SKSize Measure(float available)
    {
        var block = Texts.Block(Text, Style, available, Lines, Align, Marked);
        return new(Align == 0 ? MathF.Ceiling(block.MeasuredWidth) : available, block.MeasuredHeight);
    }

    protected override void Draw(SKCanvas canvas) => canvas.Paint(Texts.Block(Text, Style, W, Lines, Align, Marked));
}
