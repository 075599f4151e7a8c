namespace Vantrel.Look;

/// <summary>
/// A bar that fills from star to star as points are earned. The stars are evenly spaced, however many points lie
/// between them.
/// </summary>
public sealed class StarProgressBar(SKColor color) : Pressable
{
    int[] thresholds = [];

    public int Points { get; private set; }

    /// <param name="thresholds">The points needed for each star.</param>
    public void Show(int points, params int[] thresholds)
    {
        this.thresholds = thresholds;
        Points = points;
        Tip = () =>
            new Hint(
                $"You earn stars at {string.Join(", ", thresholds[..^1].Select(step => Format.Number(step)))} and {Format.Number(thresholds[^1])} points.",
                $"{Format.Number(Points)} points"
            );
        Invalidate();
    }

    /// <summary>Animates the bar as the points rise to a new total.</summary>
    public Tween AnimateTo(int points, float seconds = 1.4f) =>
        this.Animate(
            "Points",
            Points,
            points,
            seconds,
            now =>
            {
                Points = (int)now;
                Invalidate();
            },
            Ease.InOut
        );

    protected override SKSize Measure(float available) => new(available, 44);

    protected override void Draw(SKCanvas canvas)
    {
        if (thresholds.Length == 0)
            return;
        float size = Math.Min(H, W / thresholds.Length);
        float step = W / thresholds.Length;
        float y = H / 2;
        var bar = new SKRect(0, y - 8, W, y + 8);
        int reached = thresholds.Count(at => at <= Points);
        int from = reached > 0 ? thresholds[reached - 1] : 0;
        float part = reached == thresholds.Length ? 0 : (float)(Points - from) / (thresholds[reached] - from);
        float at = reached == thresholds.Length ? W : (reached + part) * step - step / 2;
        Bar.Paint(canvas, bar, Math.Clamp(at / W, 0, 1), color);
        for (int i = 0; i < thresholds.Length; i++)
        {
            float x = (i + .5f) * step;
            canvas.Star(x, y + 1, size * .5f, Palette.Night);
            canvas.Star(
                x,
                y + 1,
                size * .42f,
                i < reached ? Fill.Vertical(Palette.GoldLight, Palette.Gold, Palette.GoldDeep) : Palette.RaisedLow
            );
        }
    }
}
