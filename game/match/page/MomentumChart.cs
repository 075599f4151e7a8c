namespace Vantrel.Game;

/// <summary>
/// Shows the momentum of a match, in the colours of the shirts. Each over has a bar that points up if the over went
/// well for the home side, and down if it didn't, with a dot for every wicket.
/// </summary>
public sealed class MomentumChart : Node
{
    /// <summary>
    /// All in runs: the average for an over, the worth of a wicket, and the difference that fills a bar.
    /// </summary>
    const float AverageRuns = 7.5f;
    const float RunsPerWicket = 8;
    const float MaxDifference = 15;
    const float CrestSize = 40;
    const float PlotLeft = 54;
    const float HeadingHeight = 24;

    readonly ClubCrest home = new("", CrestSize);
    readonly ClubCrest away = new("", CrestSize);
    float[] shown = [];
    float[] wanted = [];
    int[] wickets = [];
    int overs = 20;
    int firstBars;
    SKColor up,
        down;

    /// <summary>The title above the bars. Empty where a heading already says what they are.</summary>
    public string Title { get; init; } = "";

    public MomentumChart()
    {
        IsCached = true;
        Children = [home, away];
    }

    public void Show(Match match)
    {
        home.Source = match.HomeTeamClubLogoUrl;
        away.Source = match.AwayTeamClubLogoUrl;
        overs = match.TotalOvers;
        up = MatchShirts.GraphColorOf(match, home: true);
        down = MatchShirts.GraphColorOf(match, home: false);
        var all = match.BothInnings.SelectMany(innings => innings.Overs.Select(over => (innings, over))).ToArray();
        firstBars = match.FirstInnings.Overs.Count;
        wickets = [.. all.Select(one => one.over.Wickets)];
        float[] from = [.. shown];
        wanted = [.. all.Select((one, i) => DifferenceOf(one.innings, one.over, isInProgress: i == all.Length - 1))];
        Invalidate();
        // only the first bar that changes and the bars after it need to be redrawn
        int first = wanted.Zip(from).TakeWhile(bar => bar.First == bar.Second).Count();
        this.Animate("Bars", .5f, t =>
        {
            shown = [.. wanted.Select((value, i) => (i < from.Length ? from[i] : 0) * (1 - t) + value * t)];
            if (first < wanted.Length)
                Invalidate(new(XOf(first) - BarDistance / 2, 0, XOf(wanted.Length - 1) + BarDistance / 2, H));
        });
    }

    float BarDistance => Plot.Width / (2 * overs);

    /// <summary>
    /// The x-coordinate of the middle of a bar. The second innings always begins in the middle of the graph, however
    /// short the first was.
    /// </summary>
    float XOf(int bar) => PlotLeft + ((bar < firstBars ? bar : bar - firstBars + overs) + .5f) * BarDistance;

    /// <summary>How well an over went for the home side, in runs. Negative if it went well for the visitors.</summary>
    static float DifferenceOf(MatchInnings innings, OverFigures over, bool isInProgress)
    {
        float part = isInProgress && innings.TotalBalls % 6 != 0 ? innings.TotalBalls % 6 / 6f : 1;
        float swing = Math.Clamp(
            over.Runs - AverageRuns * part - RunsPerWicket * over.Wickets,
            -MaxDifference,
            MaxDifference
        );
        return innings.IsHomeTeam ? swing : -swing;
    }

    SKRect Plot => new(PlotLeft, Title == "" ? 0 : HeadingHeight, W, H);

    protected override SKSize Measure(float available) => new(available, Title == "" ? 112 : 112 + HeadingHeight);

    protected override void Arrange()
    {
        home.Place(0, Plot.Top + Plot.Height * .25f - CrestSize / 2, CrestSize, CrestSize);
        away.Place(0, Plot.Top + Plot.Height * .75f - CrestSize / 2, CrestSize, CrestSize);
    }

    protected override void Draw(SKCanvas canvas)
    {
        var plot = Plot;
        float middle = plot.MidY;
        float step = BarDistance;
        float half = plot.Height / 2 - 6;
        canvas.Box(new SKRect(PlotLeft, plot.Top, W, middle), 10, Fill.Vertical(up.Opacity(.1f), up.Opacity(.02f)));
        canvas.Box(new SKRect(PlotLeft, middle, W, H), 10, Fill.Vertical(down.Opacity(.02f), down.Opacity(.1f)));
        for (int i = 0; i < 2 * overs; i++)
        {
            float x = PlotLeft + (i + .5f) * step;
            canvas.Disc(x, middle, 1.8f, SKColors.White.Opacity(.3f));
            int bar =
                i < overs
                    ? i < firstBars
                        ? i
                        : -1
                    : firstBars + i - overs;
            if (bar < 0 || bar >= shown.Length)
                continue;
            float reach = shown[bar] / MaxDifference * half;
            float end = middle - reach;
            var color = reach >= 0 ? up : down;
            var r = new SKRect(x - step * .38f, Math.Min(middle, end), x + step * .38f, Math.Max(middle, end));
            if (r.Height > 1)
                canvas.Box(
                    r,
                    Math.Min(4, r.Height / 2),
                    reach >= 0
                        ? Fill.Vertical(color.Lighter(.3f), color.Darker(.2f))
                        : Fill.Vertical(color.Darker(.2f), color.Lighter(.2f))
                );
            for (int wicket = 0; wicket < wickets[bar]; wicket++)
                canvas.Disc(
                    x,
                    Math.Clamp(end + (reach >= 0 ? 8 : -8) + (reach >= 0 ? 1 : -1) * wicket * 11, plot.Top + 6, H - 6),
                    4.5f,
                    Palette.Red.Lighter(.15f)
                );
        }
        canvas.Text(Title, PlotLeft, 9, TextStyles.Label.Sized(17));
        float halfTime = PlotLeft + overs * step;
        canvas.Box(new SKRect(halfTime - 1, plot.Top + 4, halfTime + 1, H - 4), 1, SKColors.White.Opacity(.3f));
    }
}
