namespace Vantrel.Look;

/// <summary>A line of values over time. The last value is marked.</summary>
public sealed class LineChart : Chart
{
    const int GridLineCount = 4;

    public LineChart() => Padding = new Inset(10, 34, 34, 10);

    public SKColor Color { get; init; } = Palette.Cyan;

    protected override SKSize Measure(float available) => new(available, 200);

    /// <summary>Draws the line on its grid, with a dot and a label at the last value.</summary>
    protected override void Draw(SKCanvas canvas)
    {
        DrawGrid(canvas);
        if (Values.Count == 0)
            return;
        using var line = CreateLine();
        FillBelow(canvas, line);
        canvas.DrawShape(line, Color, stroke: 5);
        var last = GetPoint(Values.Count - 1);
        canvas.DrawDisc(last.X, last.Y, 10, SKColors.White);
        canvas.DrawDisc(last.X, last.Y, 7, Color);
        canvas.DrawText(Values[^1].ToString("0.#"), last.X, last.Y - 26, TextStyles.SmallFigure, align: .5f);
    }

    /// <summary>Draws lines at equal heights. The lowest one is the axis, and brighter.</summary>
    void DrawGrid(SKCanvas canvas)
    {
        for (int i = 0; i <= GridLineCount; i++)
        {
            float y = PlotArea.Bottom - PlotArea.Height * i / GridLineCount;
            canvas.DrawLine(
                PlotArea.Left,
                y,
                PlotArea.Right,
                y,
                SKColors.White.WithOpacity(i == 0 ? .3f : .08f),
                width: 1.5f
            );
        }
    }

    /// <summary>Fills the area between the line and the bottom of the chart.</summary>
    void FillBelow(SKCanvas canvas, SKPath line)
    {
        using var builder = new SKPathBuilder(line);
        builder.LineTo(GetPoint(Values.Count - 1).X, PlotArea.Bottom);
        builder.LineTo(GetPoint(0).X, PlotArea.Bottom);
        builder.Close();
        using var area = builder.Detach();
        canvas.DrawShape(area, Fill.Vertical(Color.WithOpacity(.35f), Color.WithOpacity(0)));
    }
}
