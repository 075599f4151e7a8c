namespace Vantrel.Game;

/// <summary>
/// Draws how the manager's rating has gone up and down over the last few matches, with the total change.
/// </summary>
public sealed class RatingChart : Panel
{
    const int MaxMatches = 24;
    const float ChartHeight = 132;
    const float DotSize = 9;

    readonly Label sum = new("", TextStyles.BigScore);
    readonly Label count = new("", TextStyles.Note);
    readonly DrawnNode chart;
    int[] changes = [];

    public RatingChart()
    {
        Padding = new Inset(Space.Large, Space.Medium);
        Active = false;
        chart = new(DrawChart)
        {
            Grow = 1,
            Height = ChartHeight,
            IsCached = true,
        };
        Add(new Row { Gap = Space.Large, Children = [new Column { Width = 150, Children = [sum, count] }, chart] });
    }

    /// <param name="changes">The change in rating after each match, the newest first.</param>
    public void Show(IEnumerable<int> changes)
    {
        this.changes = [.. changes.Take(MaxMatches).Reverse()];
        int total = this.changes.Sum();
        sum.Text = $"{total:+0;−0;0}";
        sum.Style = TextStyles.BigScore.WithColor(GetColor(total));
        count.Text = this.changes.Length == 1 ? "in one match" : $"in {this.changes.Length} matches";
        Active = this.changes.Length > 0;
        chart.Invalidate();
    }

    static SKColor GetColor(int change) =>
        change switch
        {
            > 0 => Palette.Lime,
            < 0 => Palette.Red.Lighten(.15f),
            _ => Palette.Muted,
        };

    void DrawChart(SKCanvas canvas, SKRect r)
    {
        var points = GetPoints(r);
        canvas.DrawLine(r.Left, points[0].Y, r.Right, points[0].Y, SKColors.White.WithOpacity(.16f), 2);
        for (int i = 0; i < changes.Length; i++)
            DrawChange(canvas, points[i], points[i + 1], r.Bottom, GetColor(changes[i]));
        for (int i = 0; i < points.Length; i++)
            DrawDot(canvas, points[i], isLast: i == points.Length - 1);
    }

    /// <summary>Returns a point for the rating before the first match, and one for the rating after each match.</summary>
    SKPoint[] GetPoints(SKRect r)
    {
        // only the differences matter, so the rating starts at 0
        int[] ratings = new int[changes.Length + 1];
        for (int i = 0; i < changes.Length; i++)
            ratings[i + 1] = ratings[i] + changes[i];
        float lowest = ratings.Min();
        float range = Math.Max(1, ratings.Max() - lowest);

        const float Margin = 2 * DotSize;
        float step = (r.Width - 2 * Margin) / Math.Max(1, changes.Length);
        var points = new SKPoint[ratings.Length];
        for (int i = 0; i < points.Length; i++)
        {
            float height = (ratings[i] - lowest) / range * (r.Height - 2 * Margin);
            points[i] = new(r.Left + Margin + i * step, r.Bottom - Margin - height);
        }
        return points;
    }

    static void DrawChange(SKCanvas canvas, SKPoint start, SKPoint end, float bottom, SKColor color)
    {
        var shade = Fill.Vertical(color.WithOpacity(.28f), color.WithOpacity(.02f));
        canvas.FillPolygon(shade, start, end, new(end.X, bottom), new(start.X, bottom));
        canvas.DrawLine(start.X, start.Y, end.X, end.Y, color, 5);
    }

    /// <summary>Draws a dot with a dark rim. The last one, for the current rating, is larger and white.</summary>
    static void DrawDot(SKCanvas canvas, SKPoint center, bool isLast)
    {
        const float RimWidth = 3;
        var (radius, color) = isLast ? (DotSize + 1, SKColors.White) : (DotSize - 4, Palette.Muted);
        canvas.DrawDisc(center.X, center.Y, radius + RimWidth, Palette.Night);
        canvas.DrawDisc(center.X, center.Y, radius, color);
    }
}
