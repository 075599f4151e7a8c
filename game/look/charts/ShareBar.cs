namespace Vantrel.Look;

/// <summary>
/// Compares two sides by a single number. Each side fills the bar from its own end, and the point where they meet shows
/// who is ahead.
/// </summary>
public sealed class ShareBar(string name) : Node
{
    const float Gap = 4;

    long left,
        right;
    float leftShare = .5f;

    /// <summary>Whether the numbers are shown large, for the most important comparison.</summary>
    public bool IsLarge { get; init; }

    /// <param name="slides">Whether the bar moves from the middle to the new position.</param>
    public void Show(long left, long right, bool slides = false)
    {
        this.left = left;
        this.right = right;
        float to = left == right ? .5f : (float)left / (left + right);
        if (slides)
            this.Animate("Part", .5f, to, .7f, SetShare, Ease.Out, delay: .2f);
        else
            SetShare(to);
    }

    void SetShare(float to)
    {
        leftShare = to;
        Invalidate();
    }

    protected override SKSize Measure(float available) => new(available, IsLarge ? 92 : 44);

    protected override void Draw(SKCanvas canvas)
    {
        var figure = IsLarge ? TextStyles.BigScore : TextStyles.SmallFigure;
        float y = IsLarge ? 34 : H / 2 - 7;
        canvas.Text(Short(left), 0, y, figure.In(left >= right ? Palette.Text : Palette.Muted));
        canvas.Text(Short(right), W, y, figure.In(right >= left ? Palette.Text : Palette.Muted), 1);
        canvas.Text(name, W / 2, y, TextStyles.Label, .5f);

        float high = IsLarge ? 14 : 8;
        float top = H - high;
        float meet = Math.Clamp(W * leftShare, high, W - high);
        canvas.Box(
            new SKRect(0, top, meet - Gap / 2, H),
            high / 2,
            Fill.Horizontal(Palette.Lime.Darker(.2f), Palette.Lime)
        );
        canvas.Box(
            new SKRect(meet + Gap / 2, top, W, H),
            high / 2,
            Fill.Horizontal(Palette.Orange, Palette.Orange.Darker(.25f))
        );
    }

    static string Short(long value) => value < 10_000 ? $"{value:#,0}" : Format.Money(value);
}
