namespace Vantrel.Look;

/// <summary>A node whose look is one function of the canvas and its own box.</summary>
public class Drawn(Action<SKCanvas, SKRect> draw) : Node
{
    protected override void Draw(SKCanvas canvas) => draw(canvas, Box);
}

/// <summary>A symbol alone.</summary>
public sealed class Symbol(Icon icon, SKColor color, float size) : Node
{
    public Icon Icon { get; set { field = value; Invalidate(); } } = icon;
    public SKColor Color { get; set { field = value; Invalidate(); } } = color;

    protected override SKSize Measure(float available) => new(size, size);

    protected override void Draw(SKCanvas canvas) => canvas.Icon(Icon, W / 2, H / 2, size, Color);
}

/// <summary>A round sign with a symbol, for lists and rewards.</summary>
public sealed class Medal(Icon icon, SKColor color, float size = 56) : Node
{
    public Icon Icon { get; set { field = value; Invalidate(); } } = icon;
    public SKColor Color { get; set { field = value; Invalidate(); } } = color;

    protected override SKSize Measure(float available) => new(size, size);

    protected override void Draw(SKCanvas canvas) => Paint(canvas, Box, Icon, Color);

    public static void Paint(SKCanvas canvas, SKRect r, Icon icon, SKColor color)
    {
        float corner = r.Height * .3f;
        canvas.Box(r, corner, Fill.Down(color.Lighter(.15f), color.Darker(.3f)));
        canvas.Outline(r, corner, SKColors.White.Faint(.25f), 1.5f);
        canvas.Icon(icon, r.MidX, r.MidY, r.Height * .6f, SKColors.White);
    }
}

/// <summary>A heading over a part of a page, with an optional note at its right.</summary>
public sealed class Heading : Row
{
    readonly Label title, aside;

    public Heading(string text, string note = "")
    {
        (Height, Padding, Gap) = (40, new Inset(4, 0), Space.Small);
        title = Add(new Label(text, Letter.Heading) { Grow = 1 });
        aside = Add(new Label(note, Letter.Note));
    }

    public string Text { get => title.Text; set => title.Text = value; }
    public string Note { get => aside.Text; set => aside.Text = value; }
}

/// <summary>A few large letters that shine: a colour change over them, a deep edge around them.</summary>
public sealed class ShinyText(string text, TextStyle style, Fill fill, SKColor edge) : Node
{
    public string Text { get; set { field = value; Invalidate(); } } = text;

    protected override SKSize Measure(float available) => new(available, style.Size * 1.05f);

    protected override void Draw(SKCanvas canvas)
    {
        var (shown, fitted) = Texts.Fit(Text, style, W);
        canvas.Text(shown, W / 2, H / 2 + style.Size * .06f, fitted.In(edge).Edged(edge), .5f);
        canvas.Text(shown, W / 2, H / 2, fitted.In(edge).Edged(edge), .5f);
        canvas.SaveLayer();
        canvas.Text(shown, W / 2, H / 2, fitted, .5f);
        var letters = new SKRect(0, H / 2 - style.Size * .36f, W, H / 2 + style.Size * .36f);
        using var paint = fill.Paint(letters);
        paint.BlendMode = SKBlendMode.SrcIn;
        canvas.DrawRect(letters.Grown(style.Size * .3f), paint);
        canvas.Restore();
    }
}
