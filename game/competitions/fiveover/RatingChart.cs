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
        int all = this.changes.Sum();
        sum.Text = $"{all:+0;−0;0}";
        sum.Style = TextStyles.BigScore.In(ColorOf(all));
        count.Text = this.changes.Length == 1 ? "in one match" : $"in {this.changes.Length} matches";
        Active = this.changes.Length > 0;
        chart.Invalidate();
    }

    static SKColor ColorOf(int change) =>
        change > 0 ? Palette.Lime
        : change < 0 ? Palette.Red.Lighter(.15f)
        : Palette.Muted;

    void DrawChart(SKCanvas canvas, SKRect r)
    {
        int[] heights = [0, .. changes.Select((_, i) => changes[..(i + 1)].Sum())];
        float lowest = heights.Min();
        float range = Math.Max(1, heights.Max() - lowest);
        float step = (r.Width - 4 * DotSize) / Math.Max(1, changes.Length);
        SKPoint[] points =
        [
            .. heights.Select(
                (height, i) =>
                    new SKPoint(
                        r.Left + 2 * DotSize + i * step,
                        r.Bottom - 2 * DotSize - (height - lowest) / range * (r.Height - 4 * DotSize)
                    )
            ),
        ];
        canvas.Line(r.Left, points[0].Y, r.Right, points[0].Y, SKColors.White.Opacity(.16f), 2);
        for (int i = 0; i < changes.Length; i++)
        {
            var color = ColorOf(changes[i]);
            canvas.FillPolygon(
                Fill.Vertical(color.Opacity(.28f), color.Opacity(.02f)),
                points[i],
                points[i + 1],
                new(points[i + 1].X, r.Bottom),
                new(points[i].X, r.Bottom)
            );
            canvas.Line(points[i].X, points[i].Y, points[i + 1].X, points[i + 1].Y, color, 5);
        }
        foreach (var (i, point) in points.Index())
        {
            bool last = i == changes.Length;
            canvas.Disc(point.X, point.Y, last ? DotSize + 4 : DotSize - 1, Palette.Night);
            canvas.Disc(point.X, point.Y, last ? DotSize + 1 : DotSize - 4, last ? SKColors.White : Palette.Muted);
        }
    }
}
