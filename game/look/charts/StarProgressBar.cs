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
        Tip = CreateTip;
        Invalidate();
    }

    Hint CreateTip()
    {
        string[] numbers = [.. thresholds.Select(threshold => Format.Number(threshold))];
        string firstNumbers = string.Join(", ", numbers[..^1]);
        return new Hint(
            $"You earn stars at {firstNumbers} and {numbers[^1]} points.",
            $"{Format.Number(Points)} points"
        );
    }

    /// <summary>Animates the bar as the points rise to a new total.</summary>
    public Tween AnimateTo(int points, float seconds = 1.4f) =>
        this.Animate(
            "Points",
            Points,
            points,
            seconds,
            currentPoints =>
            {
                Points = (int)currentPoints;
                Invalidate();
            },
            Ease.InOut
        );

    protected override SKSize Measure(float available) => new(available, 44);

    /// <summary>Draws the bar behind the stars. Earned stars are golden.</summary>
    protected override void Draw(SKCanvas canvas)
    {
        if (thresholds.Length == 0)
            return;
        int earnedStars = thresholds.Count(threshold => threshold <= Points);
        float starDistance = W / thresholds.Length;
        float starSize = Math.Min(H, starDistance);
        float y = H / 2;
        Bar.Paint(canvas, new SKRect(0, y - 8, W, y + 8), GetFilledPart(earnedStars), color);
        for (int i = 0; i < thresholds.Length; i++)
        {
            float x = (i + .5f) * starDistance;
            bool isEarned = i < earnedStars;
            Fill fill = isEarned ? Fill.Vertical(Palette.GoldLight, Palette.Gold, Palette.GoldDeep) : Palette.RaisedLow;
            canvas.Star(x, y + 1, starSize * .5f, Palette.Night);
            canvas.Star(x, y + 1, starSize * .42f, fill);
        }
    }

    /// <summary>How much of the bar is filled, from 0 to 1.</summary>
    float GetFilledPart(int earnedStars)
    {
        if (earnedStars == thresholds.Length)
            return 1;
        int lastThreshold = earnedStars > 0 ? thresholds[earnedStars - 1] : 0;
        int nextThreshold = thresholds[earnedStars];
        float progressToNextStar = (float)(Points - lastThreshold) / (nextThreshold - lastThreshold);
        // the first star is half a star's distance from the left end of the bar
        float starsPassed = earnedStars + progressToNextStar - .5f;
        return Math.Clamp(starsPassed / thresholds.Length, 0, 1);
    }
}
