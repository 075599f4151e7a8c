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
    const float PlotHeight = 112;
    const float TitleHeight = 24;

    readonly ClubCrest home = new("", CrestSize);
    readonly ClubCrest away = new("", CrestSize);

    /// <summary>The lengths of the bars, which change gradually: see <see cref="GetDifference"/>.</summary>
    float[] shownDifferences = [];
    int[] wickets = [];
    int overs = 20;

    /// <summary>The number of bars that belong to the first innings.</summary>
    int firstInningsBars;
    SKColor homeColor,
        awayColor;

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
        homeColor = MatchShirts.GetGraphColor(match, home: true);
        awayColor = MatchShirts.GetGraphColor(match, home: false);
        overs = match.TotalOvers;
        firstInningsBars = match.FirstInnings.Overs.Count;

        (MatchInnings Innings, OverFigures Over)[] bars =
        [
            .. match.FirstInnings.Overs.Select(over => (match.FirstInnings, over)),
            .. match.SecondInnings.Overs.Select(over => (match.SecondInnings, over)),
        ];
        wickets = [.. bars.Select(bar => bar.Over.Wickets)];
        Invalidate();
        AnimateTo([.. bars.Select((bar, i) => GetDifference(bar.Innings, bar.Over, isLast: i == bars.Length - 1))]);
    }

    /// <summary>Changes the lengths of the bars gradually. New bars grow from the middle.</summary>
    void AnimateTo(float[] differences)
    {
        float[] previous = [.. shownDifferences];
        // only the first bar that changes and the bars after it need to be redrawn
        int firstChange = differences.Zip(previous).TakeWhile(bar => bar.First == bar.Second).Count();
        this.Animate("Bars", seconds: .5f, progress =>
        {
            shownDifferences = [.. differences.Select(Interpolate)];
            if (firstChange < differences.Length)
                InvalidateBars(firstChange, differences.Length - 1);

            float Interpolate(float difference, int bar)
            {
                float start = bar < previous.Length ? previous[bar] : 0;
                return start * (1 - progress) + difference * progress;
            }
        });
    }

    void InvalidateBars(int first, int last) =>
        Invalidate(new(GetX(first) - BarDistance / 2, 0, GetX(last) + BarDistance / 2, H));

    float BarDistance => Plot.Width / (2 * overs);

    /// <summary>
    /// The x-coordinate of the middle of a bar. The second innings always begins in the middle of the graph, however
    /// short the first was.
    /// </summary>
    float GetX(int bar)
    {
        int place = bar < firstInningsBars ? bar : bar - firstInningsBars + overs;
        return GetXOfPlace(place);
    }

    /// <summary>The x-coordinate of one of the places for bars, of which there is one for each possible over.</summary>
    float GetXOfPlace(int place) => PlotLeft + (place + .5f) * BarDistance;

    /// <summary>How well an over went for the home side, in runs. Negative if it went well for the visitors.</summary>
    /// <param name="isLast">Whether this is the last over so far, which may still be in progress.</param>
    static float GetDifference(MatchInnings innings, OverFigures over, bool isLast)
    {
        int ballsInOver = innings.TotalBalls % Match.BallsPerOver;
        bool isInProgress = isLast && ballsInOver != 0;
        float bowledPart = isInProgress ? (float)ballsInOver / Match.BallsPerOver : 1;
        float difference = over.Runs - AverageRuns * bowledPart - RunsPerWicket * over.Wickets;
        difference = Math.Clamp(difference, -MaxDifference, MaxDifference);
        return innings.IsHomeTeam ? difference : -difference;
    }

    SKRect Plot => new(PlotLeft, Title == "" ? 0 : TitleHeight, W, H);

    protected override SKSize Measure(float available) =>
        new(available, Title == "" ? PlotHeight : PlotHeight + TitleHeight);

    protected override void Arrange()
    {
        home.Place(0, Plot.Top + Plot.Height * .25f - CrestSize / 2, CrestSize, CrestSize);
        away.Place(0, Plot.Top + Plot.Height * .75f - CrestSize / 2, CrestSize, CrestSize);
    }

    /// <summary>
    /// Draws the bars of both innings side by side, with a line between them. Every over has a place, marked by a dot,
    /// but only overs that have been played have a bar.
    /// </summary>
    protected override void Draw(SKCanvas canvas)
    {
        DrawBackground(canvas);
        for (int place = 0; place < 2 * overs; place++)
        {
            float x = GetXOfPlace(place);
            canvas.DrawDisc(x, Plot.MidY, 1.8f, SKColors.White.WithOpacity(.3f));
            if (FindBar(place) is { } bar && bar < shownDifferences.Length)
                DrawBar(canvas, x, shownDifferences[bar], wickets[bar]);
        }
        canvas.DrawText(Title, PlotLeft, 9, TextStyles.TinyLabel);
        float halfTimeX = PlotLeft + overs * BarDistance;
        var halfTimeLine = new SKRect(halfTimeX - 1, Plot.Top + 4, halfTimeX + 1, H - 4);
        canvas.DrawBox(halfTimeLine, 1, SKColors.White.WithOpacity(.3f));
    }

    void DrawBackground(SKCanvas canvas)
    {
        float middle = Plot.MidY;
        var homeFill = Fill.Vertical(homeColor.WithOpacity(.1f), homeColor.WithOpacity(.02f));
        var awayFill = Fill.Vertical(awayColor.WithOpacity(.02f), awayColor.WithOpacity(.1f));
        canvas.DrawBox(new SKRect(PlotLeft, Plot.Top, W, middle), 10, homeFill);
        canvas.DrawBox(new SKRect(PlotLeft, middle, W, H), 10, awayFill);
    }

    /// <summary>The bar in one of the places, or null if the first innings ended before that over.</summary>
    int? FindBar(int place)
    {
        if (place >= overs)
            return firstInningsBars + place - overs;
        return place < firstInningsBars ? place : null;
    }

    /// <summary>Draws an over's bar, up or down from the middle, with a red dot at its end for each wicket.</summary>
    void DrawBar(SKCanvas canvas, float x, float difference, int wicketCount)
    {
        // the dots for wickets stay within this distance from the edges
        const float Margin = 6;
        const float DotDistance = 11;
        bool pointsUp = difference >= 0;
        float middle = Plot.MidY;
        float end = middle - difference / MaxDifference * (Plot.Height / 2 - Margin);
        float halfWidth = BarDistance * .38f;
        var bar = new SKRect(x - halfWidth, Math.Min(middle, end), x + halfWidth, Math.Max(middle, end));
        if (bar.Height > 1)
        {
            var fill = pointsUp
                ? Fill.Vertical(homeColor.Lighten(.3f), homeColor.Darken(.2f))
                : Fill.Vertical(awayColor.Darken(.2f), awayColor.Lighten(.2f));
            canvas.DrawBox(bar, Math.Min(4, bar.Height / 2), fill);
        }
        for (int i = 0; i < wicketCount; i++)
        {
            float distanceFromEnd = 8 + i * DotDistance;
            float y = pointsUp ? end + distanceFromEnd : end - distanceFromEnd;
            canvas.DrawDisc(x, Math.Clamp(y, Plot.Top + Margin, H - Margin), 4.5f, Palette.Red.Lighten(.15f));
        }
    }
}
