namespace Vantrel.Look;

/// <summary>Figures over time as a line, the last one marked.</summary>
public sealed class LineChart : Chart
{
    const int Lines = 4;

    public LineChart() => Padding = new Inset(10, 34, 34, 10);

    public SKColor Color { get; init; } = Palette.Cyan;

    protected override SKSize Measure(float available) => new(available, 200);

    protected override void Draw(SKCanvas canvas)
    {
        for (int i = 0; i <= Lines; i++)
        {
            float y = Plot.Bottom - Plot.Height * i / Lines;
            canvas.Line(Plot.Left, y, Plot.Right, y, SKColors.White.Faint(i == 0 ? .3f : .08f), 1.5f);
        }
        if (Values.Count == 0) return;
        using var line = Line();
        using (var builder = new SKPathBuilder(line))
        {
            builder.LineTo(Point(Values.Count - 1).X, Plot.Bottom);
            builder.LineTo(Point(0).X, Plot.Bottom);
            builder.Close();
            using var below = builder.Detach();
            canvas.Shape(below, Fill.Down(Color.Faint(.35f), Color.Faint(0)));
        }
        canvas.Shape(line, Color, 5);
        var last = Point(Values.Count - 1);
        canvas.Disc(last.X, last.Y, 10, SKColors.White);
        canvas.Disc(last.X, last.Y, 7, Color);
        canvas.Text(Values[^1].ToString("0.#"), last.X, last.Y - 26, Letter.SmallFigure, .5f);
    }
}
