namespace Vantrel.Look;

/// <summary>
/// A number on a tin plate, as on a hand-operated scoreboard. When it changes, the upper half flips down over the lower
/// one.
/// </summary>
public sealed class FlipPlate : Node
{
    const float FlipSeconds = .3f;

    readonly TextStyle style;
    string previousText = "";

    /// <summary>How far the upper half has flipped down, from 0 to 1.</summary>
    float flipProgress = 1;

    public FlipPlate(string text, TextStyle? style = null)
    {
        Text = text;
        this.style = (style ?? TextStyles.Figure).FixedDigits;
        previousText = text;
        IsCached = true;
        Bleed = 4;
    }

    public string Text
    {
        get;
        set
        {
            if (field == value)
                return;
            // in the first half of a flip, most of the plate still shows the text before the current one
            if (flipProgress >= .5f)
                previousText = field;
            field = value;
            InvalidateContent();
            if (!IsVisible)
                return;
            flipProgress = 0;
            this.Animate("Turn", 0, 1, FlipSeconds, SetFlipProgress, Ease.Linear, Delay);
        }
    } = "";

    /// <summary>
    /// How many seconds the plate waits before it flips, so that plates in a row flip one after another.
    /// </summary>
    public float Delay { get; set; }

    public SKColor TextColor
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                Invalidate();
            }
        }
    } = Palette.Cream;

    void SetFlipProgress(float progress)
    {
        flipProgress = progress;
        Invalidate();
    }

    protected override SKSize Measure(float available)
    {
        float minWidth = style.Size * 1.2f;
        float width = Math.Max(minWidth, Texts.MeasureWidth(Text, style) + style.Size * .6f);
        return new(Math.Min(available, width), style.Size * 1.34f);
    }

    /// <summary>Draws the plate at rest, or the two still halves and the one that is flipping down.</summary>
    protected override void Draw(SKCanvas canvas)
    {
        if (flipProgress >= 1)
        {
            DrawFace(canvas, Text);
            return;
        }
        DrawHalf(canvas, Text, upper: true);
        DrawHalf(canvas, previousText, upper: false);
        // the half that flips down first hides the new text above it, and then the old text below it
        bool isInUpperHalf = flipProgress < .5f;
        string flippingText = isInUpperHalf ? previousText : Text;
        DrawHalf(canvas, flippingText, isInUpperHalf, open: Math.Abs(1 - 2 * flipProgress));
    }

    void DrawFace(SKCanvas canvas, string text)
    {
        Paint(canvas, Bounds);
        var (shown, fitted) = Texts.Fit(text, style.WithColor(TextColor), W - 8);
        canvas.DrawText(shown, W / 2, H / 2, fitted, align: .5f);
    }

    /// <summary>Draws the upper or the lower half of the plate, which can be turned towards the viewer.</summary>
    /// <param name="open">How much of the half's height is visible, from 0 (it sticks straight out of the board) to 1
    /// (it lies flat).</param>
    void DrawHalf(SKCanvas canvas, string text, bool upper, float open = 1)
    {
        using (canvas.Transform(0, H / 2))
        {
            canvas.Scale(1, open);
            canvas.ClipRect(upper ? new SKRect(-2, -H, W + 2, 0) : new SKRect(-2, 0, W + 2, H));
            canvas.Translate(0, -H / 2);
            DrawFace(canvas, text);
            canvas.DrawBox(Bounds, SKColors.Black.WithOpacity((1 - open) * .45f));
        }
    }

    /// <summary>
    /// Puts a plate behind a number that changes all the time, such as a clock's. Unlike other plates, this one never
    /// flips.
    /// </summary>
    public static Node CreateBehind(Node figure, float width, float height) =>
        new()
        {
            Width = width,
            Height = height,
            Children = [new DrawnNode((canvas, area) => Paint(canvas, area)) { IsCached = true }, figure],
        };

    /// <summary>Draws only the plate, for contents other than a single number.</summary>
    public static void Paint(SKCanvas canvas, SKRect area, bool highlighted = false)
    {
        float corner = Math.Min(7, area.Height * .16f);
        var fill = highlighted
            ? Fill.Vertical(Palette.GoldLight, Palette.Gold)
            : Fill.Vertical(new SKColor(0xFF2A3134), new SKColor(0xFF14191C));
        canvas.DrawBox(area.Moved(0, 2), corner, Palette.ClassicNight.WithOpacity(.7f));
        canvas.DrawBox(area, corner, fill);
        // the gap between the upper and the lower half
        var gap = new SKRect(area.Left, area.MidY - .8f, area.Right, area.MidY + .8f);
        canvas.DrawBox(gap, SKColors.Black.WithOpacity(highlighted ? .12f : .55f));
        canvas.DrawOutline(
            area,
            corner,
            Fill.Vertical(SKColors.White.WithOpacity(.32f), SKColors.White.WithOpacity(.05f)),
            width: 1.5f
        );
    }
}
