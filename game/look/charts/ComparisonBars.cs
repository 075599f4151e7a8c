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
    (float Left, float Right) from,
        to,
        now;

    /// <param name="parts">How full the bars are, from 0 to 1.</param>
    public void Show((string Left, string Right) texts, (float Left, float Right) parts)
    {
        this.texts = texts;
        from = now;
        to = parts;
        this.Animate("Parts", .6f, t =>
        {
            now = (from.Left + (to.Left - from.Left) * t, from.Right + (to.Right - from.Right) * t);
            Invalidate();
        });
    }

    /// <summary>
    /// Compares the strengths of two sides. Strength has no maximum, so the stronger side's bar is always drawn nearly
    /// full.
    /// </summary>
    public void Compare(float left, float right)
    {
        float full = Math.Max(1, Math.Max(left, right) * 1.12f);
        Show(($"{Rounding.WholeStars(left)}", $"{Rounding.WholeStars(right)}"), (left / full, right / full));
    }

    protected override SKSize Measure(float available) => new(available, 46);

    protected override void Draw(SKCanvas canvas)
    {
        canvas.Text(name, W / 2, 11, TextStyles.Label, .5f);
        DrawSide(canvas, -1, texts.Left, now.Left, Colors.Left, LeftLead);
        DrawSide(canvas, 1, texts.Right, now.Right, Colors.Right, -LeftLead);
    }

    /// <summary>
    /// How far the left side is ahead; negative if it is behind. Values that are displayed as the same text count as
    /// equal.
    /// </summary>
    float LeftLead => texts.Left == texts.Right ? 0 : (to.Left - to.Right) * (LowerIsBetter ? -1 : 1);

    void DrawSide(SKCanvas canvas, int side, string word, float part, SKColor color, float ahead)
    {
        float room = W / 2 - TextWidth - Space.Small - 4;
        float y = 33;
        var shade = ahead < 0 ? color.Mix(Palette.PanelLow, .5f) : color;
        var rail = SKRect.Create(side < 0 ? W / 2 - 4 - room : W / 2 + 4, y - BarHeight / 2, room, BarHeight);
        canvas.Box(rail, BarHeight / 2, Palette.Night.Opacity(.55f));
        float full = Math.Max(BarHeight, room * Math.Clamp(part, 0, 1));
        var lit = side < 0 ? rail with { Left = rail.Right - full } : rail with { Right = rail.Left + full };
        if (part > 0)
            canvas.Box(lit, BarHeight / 2, Fill.Vertical(shade.Lighter(.3f), shade));
        var (shown, style) = Texts.Fit(
            word,
            TextStyles.SmallFigure.In(
                ahead < 0 ? Palette.Muted
                : ahead > 0 ? color.Lighter(.3f)
                : Palette.Text
            ),
            TextWidth
        );
        canvas.Text(shown, side < 0 ? TextWidth : W - TextWidth, y, style, side < 0 ? 1 : 0);
    }
}
