namespace Vantrel.Look;

/// <summary>
/// Compares two sides by a single number. Each side fills the bar from its own end, and the point where they meet shows
/// who is ahead.
/// </summary>
public sealed class ShareBar(string name) : Node
{
    const float Gap = 4;

    long left;
    long right;
    float leftShare = .5f;

    /// <summary>Whether the numbers are shown large, for the most important comparison.</summary>
    public bool IsLarge { get; init; }

    /// <summary>Shows two numbers, and the point where their bars meet.</summary>
    /// <param name="slides">Whether the bar moves from the middle to the new position.</param>
    public void Show(long left, long right, bool slides = false)
    {
        this.left = left;
        this.right = right;
        float newShare = left == right ? .5f : (float)left / (left + right);
        if (slides)
            this.Animate("Part", .5f, newShare, .7f, SetLeftShare, Ease.Out, delay: .2f);
        else
            SetLeftShare(newShare);
    }

    void SetLeftShare(float share)
    {
        leftShare = share;
        Invalidate();
    }

    protected override SKSize Measure(float available) => new(available, IsLarge ? 92 : 44);

    /// <summary>Draws the name between the two numbers, and the bar below them.</summary>
    protected override void Draw(SKCanvas canvas)
    {
        float textY = IsLarge ? 34 : H / 2 - 7;
        DrawNumber(canvas, left, 0, textY, isAhead: left >= right, align: 0);
        DrawNumber(canvas, right, W, textY, isAhead: right >= left, align: 1);
        canvas.DrawText(name, W / 2, textY, TextStyles.Label, align: .5f);

        float barHeight = IsLarge ? 14 : 8;
        float barTop = H - barHeight;
        float border = Math.Clamp(W * leftShare, barHeight, W - barHeight);
        var leftPart = new SKRect(0, barTop, border - Gap / 2, H);
        var rightPart = new SKRect(border + Gap / 2, barTop, W, H);
        canvas.DrawBox(leftPart, radius: barHeight / 2, Fill.Horizontal(Palette.Lime.Darken(.2f), Palette.Lime));
        canvas.DrawBox(rightPart, radius: barHeight / 2, Fill.Horizontal(Palette.Orange, Palette.Orange.Darken(.25f)));
    }

    void DrawNumber(SKCanvas canvas, long number, float x, float y, bool isAhead, float align)
    {
        var style = IsLarge ? TextStyles.BigScore : TextStyles.SmallFigure;
        canvas.DrawText(FormatShort(number), x, y, style.WithColor(isAhead ? Palette.Text : Palette.Muted), align);
    }

    static string FormatShort(long value) => value < 10_000 ? $"{value:#,0}" : Format.Money(value);
}
