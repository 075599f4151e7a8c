namespace Vantrel.Game;

/// <summary>
/// A chart of a player's season. For each match, it shows his runs above the line and his wickets below.
/// </summary>
public sealed class PerformanceChart : Pressable
{
    const float GrowSeconds = .8f;
    const float LabelWidth = 52;
    const float FooterHeight = 8;

    /// <summary>The minimum distance between two labels.</summary>
    const float FigureWidth = 36;

    /// <summary>
    /// The runs and wickets that give a bar its full height. If a match exceeds them, that match sets the scale.
    /// </summary>
    const int GreatScore = 50;
    const int GreatSpell = 4;

    MatchPerformance[] matches = [];
    float growth;

    public PerformanceChart() => Height = 230;

    /// <summary>Called with the index of the match that is pressed.</summary>
    public Action<int>? MatchPressed { get; set; }

    /// <param name="grows">Whether to animate the growth of the bars. False if the chart already shows the same
    /// season.</param>
    public void Show(MatchPerformance[] matches, bool grows)
    {
        this.matches = matches;
        Invalidate();
        if (grows)
            this.Animate("Grown", 0, 1, GrowSeconds, now =>
            {
                growth = now;
                Invalidate();
            });
    }

    float MatchWidth => (W - LabelWidth) / Math.Max(1, matches.Length);

    protected override bool OnTap(SKPoint at)
    {
        if (matches.Length > 0)
            MatchPressed?.Invoke(Math.Clamp((int)((at.X - LabelWidth) / MatchWidth), 0, matches.Length - 1));
        return true;
    }

    protected override void Draw(SKCanvas canvas)
    {
        bool bats = matches.Any(match => match.BallsFaced > 0);
        bool bowls = matches.Any(match => match.BallsBowled > 0);
        float middle =
            !bowls ? H - FooterHeight
            : bats ? H * .52f
            : FooterHeight;
        float high = middle - 34;
        float low = H - middle - 30;
        float half = Math.Min(20, MatchWidth * .34f);
        float runs = matches.Append(new() { RunsScored = GreatScore }).Max(match => match.RunsScored);
        float wickets = matches.Append(new() { Wickets = GreatSpell }).Max(match => match.Wickets);
        if (bats)
            canvas.Text("Bat", 0, middle - 22, TextStyles.Label.Sized(18).In(Palette.Gold));
        if (bowls)
            canvas.Text("Ball", 0, middle + 22, TextStyles.Label.Sized(18).In(Palette.Cyan));
        foreach (var (i, match) in matches.Index())
        {
            float x = LabelWidth + (i + .5f) * MatchWidth;
            if (match.BallsFaced > 0)
            {
                float top = middle - 3 - Math.Max(5, high * match.RunsScored / runs) * growth;
                DrawBar(canvas, new SKRect(x - half, top, x + half, middle - 3), Palette.Gold);
                if (IsBestNearby(i, one => one.RunsScored))
                    canvas.Text($"{match.RunsScored}", x, top - 13, TextStyles.SmallFigure.Sized(20), .5f);
            }
            if (match.BallsBowled > 0)
            {
                float bottom = middle + 3 + Math.Max(5, low * match.Wickets / wickets) * growth;
                DrawBar(canvas, new SKRect(x - half, middle + 3, x + half, bottom), Palette.Cyan);
                if (IsBestNearby(i, one => one.Wickets))
                    canvas.Text($"{match.Wickets}", x, bottom + 13, TextStyles.SmallFigure.Sized(20), .5f);
            }
        }
        canvas.Box(new SKRect(0, middle - 1, W, middle + 1), 1, SKColors.White.Opacity(.45f));
    }

    /// <summary>
    /// Whether a match is labelled. In a long season, there is only room to label the best of several neighbouring
    /// matches.
    /// </summary>
    bool IsBestNearby(int number, Func<MatchPerformance, int> figure)
    {
        int near = (int)(FigureWidth / MatchWidth);
        return Enumerable
                .Range(0, matches.Length)
                .Where(i => Math.Abs(i - number) <= near)
                .MaxBy(i => figure(matches[i])) == number;
    }

    static void DrawBar(SKCanvas canvas, SKRect r, SKColor color) =>
        canvas.Box(r, Math.Min(6, r.Width / 3), Fill.Vertical(color.Lighter(.25f), color.Darker(.15f)));
}
