namespace Vantrel.Look;

/// <summary>
/// The assistant with a light speech bubble beside her. She is cut off at the hips, as if she stood behind whatever is
/// below.
/// </summary>
public sealed class AssistantMessage : Node
{
    const float AssistantWidth = 246;
    const float AssistantHeight = AssistantWidth * 1.24f;
    const float BubbleLeft = AssistantWidth - 34;
    const float BubbleTop = 22;
    const float Margin = 26;
    const float HeaderHeight = 58;

    readonly Paragraph paragraph;

    public AssistantMessage(string text, Mood mood)
    {
        IsCached = true;
        Bleed = Space.Shadow + Space.Small;
        Mood = mood;
        paragraph = Add(
            new Paragraph(text, TextStyles.Body.WithColor(Palette.Ink).WithSize(23)) { MaxLines = int.MaxValue }
        );
    }

    public string Text
    {
        get => paragraph.Text;
        set => paragraph.Text = value;
    }
    public Mood Mood
    {
        get;
        set
        {
            field = value;
            Invalidate();
        }
    }

    protected override SKSize Measure(float available)
    {
        float bubbleBottom = GetBubbleArea(available).Bottom;
        return new(available, Math.Max(AssistantHeight, bubbleBottom + TapHint.ShadeHeight));
    }

    /// <summary>The area of the speech bubble, which is as high as its text needs.</summary>
    SKRect GetBubbleArea(float width)
    {
        float textWidth = width - BubbleLeft - 2 * Margin;
        float textHeight = paragraph.GetDesiredSize(textWidth).Height;
        float bottom = BubbleTop + textHeight + HeaderHeight + Space.Large;
        return new SKRect(BubbleLeft, BubbleTop, width, bottom);
    }

    protected override void Arrange()
    {
        var bubble = GetBubbleArea(W);
        paragraph.Place(
            bubble.Left + Margin,
            bubble.Top + HeaderHeight,
            bubble.Width - 2 * Margin,
            bubble.Height - HeaderHeight
        );
    }

    /// <summary>
    /// Draws the assistant on the left, cut off at the node's lower edge, and the speech bubble with her name beside
    /// her.
    /// </summary>
    protected override void Draw(SKCanvas canvas)
    {
        float assistantTop = H - AssistantHeight;
        var aboveLowerEdge = new SKRect(-Space.Edge, -40, W, H);
        using (canvas.ClipTo(aboveLowerEdge))
            AssistantPicture.DrawHalfBody(canvas, -18, assistantTop, AssistantWidth, Mood);

        var bubble = GetBubbleArea(W);
        var nameStyle = TextStyles.Heading.WithColor(Palette.Blue.Darken(.25f));
        canvas.DrawShadow(bubble, Space.Corner, Palette.Night.WithOpacity(.6f), blur: 26, down: 8);
        DrawTail(canvas, bubble.Left, assistantTop + 88);
        canvas.DrawBox(bubble, Space.Corner, Fill.Vertical(SKColors.White, Palette.PaperLow));
        canvas.DrawText("Vessi", bubble.Left + Margin, bubble.Top + 34, nameStyle);
    }

    /// <summary>Draws the tail of the bubble, which points at the assistant's face.</summary>
    static void DrawTail(SKCanvas canvas, float bubbleLeft, float y)
    {
        const string Tail = "M28,-6 L0,16 L28,28 Z";
        using var _ = canvas.Transform(bubbleLeft - 24, y);
        canvas.DrawShape(Tail, new SKColor(0xFFF0F4FF));
    }
}

/// <summary>A hint that says what a tap does, readable on any background.</summary>
public sealed class TapHint : Row
{
    /// <summary>How far the dark background extends above and below the hint, if there is room.</summary>
    public const float ShadeHeight = Space.Button - Space.Touch + Space.Medium;

    const float NoShade = -1;

    static readonly Fill shade = Fill.Vertical(
        Palette.Night.WithOpacity(0),
        Palette.Night,
        Palette.Night,
        Palette.Night,
        Palette.Night,
        Palette.Night.WithOpacity(0)
    );

    public TapHint(string text)
    {
        Height = Space.Touch;
        Justify = .5f;
        Bleed = ShadeHeight;
        Add(new Pill(text, SKColors.White) { Filled = true });
    }

    /// <summary>
    /// How far above the hint the page is darkened, so that text there doesn't interfere with the hint. Negative to
    /// leave the page as it is.
    /// </summary>
    public float ShadeAbove
    {
        get;
        set
        {
            field = value;
            Invalidate();
        }
    } = NoShade;

    protected override void Draw(SKCanvas canvas)
    {
        if (ShadeAbove >= 0)
            canvas.DrawBox(new SKRect(0, -ShadeAbove, W, H + ShadeHeight), shade);
    }

    /// <summary>
    /// Fades in as soon as taps are accepted. Earlier taps are ignored, because they were meant for the page.
    /// </summary>
    protected override void OnStart()
    {
        Alpha = 0;
        this.FadeTo(1, .1f, delay: Spotlight.ReactionSeconds);
    }
}
