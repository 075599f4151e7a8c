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

    /// <summary>The distance between the line and the bars.</summary>
    const float BarGap = 3;

    /// <summary>The height of a bar if the player has scored no runs or taken no wickets.</summary>
    const float MinBarHeight = 5;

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
        int index = (int)((at.X - LabelWidth) / MatchWidth);
        if (matches.Length > 0)
            MatchPressed?.Invoke(Math.Clamp(index, 0, matches.Length - 1));
        return true;
    }

    protected override void Draw(SKCanvas canvas)
    {
        bool hasBatted = matches.Any(match => match.BallsFaced > 0);
        bool hasBowled = matches.Any(match => match.BallsBowled > 0);
        float lineY = GetLineY(hasBatted, hasBowled);
        if (hasBatted)
            DrawRuns(canvas, lineY);
        if (hasBowled)
            DrawWickets(canvas, lineY);
        canvas.DrawBox(new SKRect(0, lineY - 1, W, lineY + 1), 1, SKColors.White.WithOpacity(.45f));
    }

    /// <summary>
    /// Returns the height of the line between runs and wickets. If the player has only batted or only bowled, that part
    /// fills the chart.
    /// </summary>
    float GetLineY(bool hasBatted, bool hasBowled)
    {
        if (!hasBowled)
            return H - FooterHeight;
        return hasBatted ? H * .52f : FooterHeight;
    }

    void DrawRuns(SKCanvas canvas, float lineY)
    {
        canvas.DrawText("Bat", 0, lineY - 22, TextStyles.TinyLabel.WithColor(Palette.Gold));
        float maxHeight = lineY - 34;
        float maxRuns = Math.Max(GreatScore, matches.Max(match => match.RunsScored));
        foreach (var (i, match) in matches.Index())
        {
            if (match.BallsFaced <= 0)
                continue;
            float bottom = lineY - BarGap;
            float top = bottom - Math.Max(MinBarHeight, maxHeight * match.RunsScored / maxRuns) * growth;
            DrawBar(canvas, i, top, bottom, Palette.Gold);
            if (IsBestNearby(i, other => other.RunsScored))
                DrawFigure(canvas, i, match.RunsScored, top - 13);
        }
    }

    void DrawWickets(SKCanvas canvas, float lineY)
    {
        canvas.DrawText("Ball", 0, lineY + 22, TextStyles.TinyLabel.WithColor(Palette.Cyan));
        float maxHeight = H - lineY - 30;
        float maxWickets = Math.Max(GreatSpell, matches.Max(match => match.Wickets));
        foreach (var (i, match) in matches.Index())
        {
            if (match.BallsBowled <= 0)
                continue;
            float top = lineY + BarGap;
            float bottom = top + Math.Max(MinBarHeight, maxHeight * match.Wickets / maxWickets) * growth;
            DrawBar(canvas, i, top, bottom, Palette.Cyan);
            if (IsBestNearby(i, other => other.Wickets))
                DrawFigure(canvas, i, match.Wickets, bottom + 13);
        }
    }

    /// <summary>
    /// Whether a match is labelled. In a long season, there is only room to label the best of several neighbouring
    /// matches.
    /// </summary>
    bool IsBestNearby(int index, Func<MatchPerformance, int> figure)
    {
        int maxDistance = (int)(FigureWidth / MatchWidth);
        var neighbours = Enumerable.Range(0, matches.Length).Where(i => Math.Abs(i - index) <= maxDistance);
        return neighbours.MaxBy(i => figure(matches[i])) == index;
    }

    /// <summary>Returns the middle of a match's bar.</summary>
    float GetX(int index) => LabelWidth + (index + .5f) * MatchWidth;

    void DrawBar(SKCanvas canvas, int index, float top, float bottom, SKColor color)
    {
        float x = GetX(index);
        float halfWidth = Math.Min(20, MatchWidth * .34f);
        var bar = new SKRect(x - halfWidth, top, x + halfWidth, bottom);
        canvas.DrawBox(bar, Math.Min(6, bar.Width / 3), Fill.Vertical(color.Lighten(.25f), color.Darken(.15f)));
    }

    void DrawFigure(SKCanvas canvas, int index, int figure, float y) =>
        canvas.DrawText($"{figure}", GetX(index), y, TextStyles.SmallFigure.WithSize(20), .5f);
}
