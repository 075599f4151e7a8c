namespace Vantrel.Look;

/// <summary>
/// A radar chart. Each set of values is drawn as a shape, so that two sets can be compared at a glance. The corners
/// follow the order of the values, clockwise from the upper left.
/// </summary>
public sealed class RadarChart : Node
{
    const int Rings = 4;
    const float Gap = 12;
    const float SideTextWidth = 148;
    const float TopTextWidth = 212;

    readonly Node[] corners;
    readonly Shape[] shapes;
    readonly DrawnNode drawn;

    /// <param name="colors">The colour of each shape.</param>
    public RadarChart(SKColor[] colors, params Node[] corners)
    {
        this.corners = corners;
        shapes = [.. colors.Select(color => new Shape(color, new float[corners.Length]))];
        Children =
        [
            new DrawnNode((canvas, _) => DrawWeb(canvas)) { IsCached = true },
            drawn = new((canvas, _) => DrawShapes(canvas)) { IsCached = true },
            .. corners,
        ];
    }

    /// <summary>Animates one of the chart's shapes from its previous values to new ones.</summary>
    /// <param name="values">From 0 to 1.</param>
    public Tween Show(int shape, IEnumerable<float> values)
    {
        float[] from = shapes[shape].Values;
        float[] to = [.. values];
        return this.Animate(
            $"Shape{shape}",
            .7f,
            part =>
            {
                shapes[shape] = shapes[shape] with
                {
                    Values = [.. to.Select((value, i) => from[i] + (value - from[i]) * part)],
                };
                drawn.Invalidate();
            },
            Ease.Back
        );
    }

    float Radius
    {
        get
        {
            float words = corners.Max(corner => corner.GetDesiredSize(TopTextWidth).Height) + Gap;
            return Math.Min((H / 2 - words) / MathF.Sin(MathF.PI / 3), W / 2 - SideTextWidth - Gap);
        }
    }

    static float Angle(int corner, int count) => MathF.Tau * corner / count - MathF.PI * 2 / 3;

    SKPoint PointAt(int corner, float value) =>
        new SKPoint(W / 2, H / 2) + Shapes.Polar(Angle(corner, corners.Length), Radius * value);

    protected override SKSize Measure(float available) => new(available, 440);

    protected override void Arrange()
    {
        base.Arrange();
        for (int i = 0; i < corners.Length; i++)
        {
            var at = PointAt(i, 1);
            float aside = MathF.Cos(Angle(i, corners.Length));
            bool beside = Math.Abs(aside) > .9f;
            float width = beside ? SideTextWidth : TopTextWidth;
            float height = corners[i].GetDesiredSize(width).Height;
            float x = beside
                ? at.X + (aside > 0 ? Gap : -Gap - width)
                : at.X - width / 2 + 2.6f * Gap * Math.Sign(aside);
            float y =
                beside ? at.Y - height / 2
                : at.Y < H / 2 ? at.Y - Gap - height
                : at.Y + Gap;
            corners[i].Place(x, y, width, height);
        }
    }

    SKPath CreateOutline(Func<int, float> value) => Shapes.Polygon([.. corners.Select((_, i) => PointAt(i, value(i)))]);

    void DrawWeb(SKCanvas canvas)
    {
        for (int ring = Rings; ring > 0; ring--)
        {
            using var web = CreateOutline(_ => (float)ring / Rings);
            canvas.Shape(web, ring % 2 == 0 ? Palette.Night.Opacity(.3f) : Palette.RaisedTop.Opacity(.16f));
            canvas.Shape(web, SKColors.White.Opacity(ring == Rings ? .28f : .1f), ring == Rings ? 2.5f : 1.5f);
        }
        for (int i = 0; i < corners.Length; i++)
        {
            var end = PointAt(i, 1);
            canvas.Line(W / 2, H / 2, end.X, end.Y, SKColors.White.Opacity(.1f), 1.5f);
        }
    }

    void DrawShapes(SKCanvas canvas)
    {
        foreach (var (color, values) in shapes)
        {
            if (values.All(value => value <= 0))
                continue;
            using var shape = CreateOutline(i => Math.Max(.02f, values[i]));
            canvas.BlurredShape(shape, color.Opacity(.35f), 12);
            canvas.Shape(shape, Fill.Vertical(color.Lighter(.25f).Opacity(.62f), color.Opacity(.4f)));
            canvas.Shape(shape, color.Lighter(.2f), 4);
            for (int i = 0; i < corners.Length; i++)
            {
                var at = PointAt(i, Math.Max(.02f, values[i]));
                canvas.Disc(at.X, at.Y, 8, SKColors.White);
                canvas.Disc(at.X, at.Y, 5, color);
            }
        }
    }

    sealed record Shape(SKColor Color, float[] Values);
}
