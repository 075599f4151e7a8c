/*
 * Draws a figure at the left and a speech bubble that grows with its text. Measure, Arrange and
 * Draw all get the bubble from the same method, so the reserved space, the words and the drawn box
 * agree for a given width.
 */
namespace Vantrel.Look;

/// <summary>The assistant speaks: she stands on what lies below her, beside a light bubble.</summary>
public sealed class Message : Node
{
    const float Figure = 246, Margin = 26, Head = 58;

    readonly Paragraph words;

    public Message(string text, Mood mood)
    {
        (Kept, Bleed, Mood) = (true, Space.Shadow + Space.Small, mood);
        words = Add(new Paragraph(text, Letter.Body.In(Palette.Ink).Sized(23)) { Lines = 7 });
    }

    public string Text { get => words.Text; set => words.Text = value; }
    public Mood Mood { get; set { field = value; Invalidate(); } }

    protected override SKSize Measure(float available) => new(available, Math.Max(Figure * 1.24f, Bubble(available).Bottom + Space.Small));

    SKRect Bubble(float width)
    {
        float left = Figure - 34;
        // The text width must match the one in Arrange: at width 600, left is 212 and both give
        // 336.
        return new SKRect(left, 22, width, 22 + words.Want(width - left - 2 * Margin).Height + Head + Space.Large);
    }

    protected override void Arrange()
    {
        var bubble = Bubble(W);
        words.Place(bubble.Left + Margin, bubble.Top + Head, bubble.Width - 2 * Margin, bubble.Height - Head);
    }

    protected override void Draw(SKCanvas canvas)
    {
        canvas.Save();
        // Cuts the figure off at the lower edge. The clip is restored before the bubble's shadow,
        // which may reach past it.
        canvas.ClipRect(new SKRect(-Space.Edge, -40, W, H));
        Vessi.HalfBody(canvas, -18, H - Figure * 1.24f, Figure, Mood);
        canvas.Restore();
        var bubble = Bubble(W);
        canvas.Shadow(bubble, Space.Corner, Palette.Night.Faint(.6f), 26, 8);
        canvas.Save();
        canvas.Translate(bubble.Left - 24, bubble.Top + 66);
        // The tail reaches 4 into the bubble, and the box drawn afterwards covers that seam.
        canvas.Shape("M28,-6 L0,16 L28,28 Z", new SKColor(0xFFF0F4FF));
        canvas.Restore();
        canvas.Box(bubble, Space.Corner, Fill.Down(SKColors.White, new SKColor(0xFFDCE6FF)));
        canvas.Text("Vessi", bubble.Left + Margin, bubble.Top + 34, Letter.Heading.In(Palette.Blue.Darker(.25f)));
    }
}
