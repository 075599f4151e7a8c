namespace Vantrel.Look;

/// <summary>
/// Compares two sides by a single value, with bars that grow outwards from the middle. The better side's bar is
/// brighter.
/// </summary>
public sealed class ComparisonBars(string name) : Node
{
    const float BarHeight = 14;

    /// <summary>The width of the text on each side.</summary>
    public float TextWidth { get; init; } = 128;

    public (SKColor Left, SKColor Right) Colors { get; set; } = (Palette.Cyan, Palette.Orange);

    /// <summary>Whether the smaller value is better, as with salaries or ages.</summary>
    public bool LowerIsBetter { get; init; }

    (string Left, string Right) texts = ("", "");

    /// <summary>How full the bars are, from 0 to 1: before the animation, after it, and at the moment.</summary>
    (float Left, float Right) previousParts,
        finalParts,
        shownParts;

    /// <summary>Animates the bars to new values.</summary>
    /// <param name="parts">How full the bars are, from 0 to 1.</param>
    public void Show((string Left, string Right) texts, (float Left, float Right) parts)
    {
        this.texts = texts;
        previousParts = shownParts;
        finalParts = parts;
        this.Animate("Parts", .6f, UpdateParts);
    }

    void UpdateParts(float progress)
    {
        shownParts = (
            previousParts.Left + (finalParts.Left - previousParts.Left) * progress,
            previousParts.Right + (finalParts.Right - previousParts.Right) * progress
        );
        Invalidate();
    }

    /// <summary>
    /// Compares the strengths of two sides. Strength has no maximum, so the stronger side's bar is always drawn nearly
    /// full.
    /// </summary>
    public void Compare(float left, float right)
    {
        float full = Math.Max(1, Math.Max(left, right) * 1.12f);
        Show(($"{Rounding.ToWholeStars(left)}", $"{Rounding.ToWholeStars(right)}"), (left / full, right / full));
    }

    protected override SKSize Measure(float available) => new(available, 46);

    protected override void Draw(SKCanvas canvas)
    {
        canvas.DrawText(name, W / 2, 11, TextStyles.Label, align: .5f);
        DrawSide(canvas, isLeft: true, texts.Left, shownParts.Left, Colors.Left, LeftLead);
        DrawSide(canvas, isLeft: false, texts.Right, shownParts.Right, Colors.Right, -LeftLead);
    }

    /// <summary>
    /// How far the left side is ahead; negative if it is behind. Values that are displayed as the same text count as
    /// equal.
    /// </summary>
    float LeftLead
    {
        get
        {
            if (texts.Left == texts.Right)
                return 0;
            float difference = finalParts.Left - finalParts.Right;
            return LowerIsBetter ? -difference : difference;
        }
    }

    /// <summary>Draws the text of one side at the edge, and its bar next to the middle.</summary>
    /// <param name="lead">How far the side is ahead; negative if it is behind.</param>
    void DrawSide(SKCanvas canvas, bool isLeft, string text, float part, SKColor color, float lead)
    {
        const float Y = 33;
        const float MiddleGap = 4;
        float trackWidth = W / 2 - TextWidth - Space.Small - MiddleGap;
        float trackLeft = isLeft ? W / 2 - MiddleGap - trackWidth : W / 2 + MiddleGap;
        var track = SKRect.Create(trackLeft, Y - BarHeight / 2, trackWidth, BarHeight);
        canvas.DrawBox(track, radius: BarHeight / 2, Palette.Night.WithOpacity(.55f));
        if (part > 0)
            DrawBar(canvas, track, isLeft, part, lead < 0 ? color.Mix(Palette.PanelLow, .5f) : color);
        var (shown, style) = Texts.Fit(text, TextStyles.SmallFigure.WithColor(GetTextColor(color, lead)), TextWidth);
        if (isLeft)
            canvas.DrawText(shown, TextWidth, Y, style, align: 1);
        else
            canvas.DrawText(shown, W - TextWidth, Y, style);
    }

    /// <summary>Draws a bar that fills a part of its track, starting at the middle of the chart.</summary>
    static void DrawBar(SKCanvas canvas, SKRect track, bool isLeft, float part, SKColor color)
    {
        float width = Math.Max(BarHeight, track.Width * Math.Clamp(part, 0, 1));
        var bar = track;
        if (isLeft)
            bar.Left = track.Right - width;
        else
            bar.Right = track.Left + width;
        canvas.DrawBox(bar, radius: BarHeight / 2, Fill.Vertical(color.Lighten(.3f), color));
    }

    static SKColor GetTextColor(SKColor barColor, float lead)
    {
        if (lead < 0)
            return Palette.Muted;
        return lead > 0 ? barColor.Lighten(.3f) : Palette.Text;
    }
}
