namespace Vantrel.Look;

/// <summary>
/// A radar chart. Each set of values is drawn as a shape, so that two sets can be compared at a glance. The corners
/// follow the order of the values, clockwise from the upper left.
/// </summary>
public sealed class RadarChart : Node
{
    const int RingCount = 4;
    const float Gap = 12;

    /// <summary>The widths of the labels beside the chart, and of those above and below it.</summary>
    const float SideLabelWidth = 148;
    const float TopLabelWidth = 212;

    /// <summary>Smaller values are drawn as if they were this large.</summary>
    const float MinValue = .02f;

    readonly Node[] corners;
    readonly Shape[] shapes;
    readonly DrawnNode shapePicture;

    /// <param name="colors">The colour of each shape.</param>
    /// <param name="corners">The labels of the values.</param>
    public RadarChart(SKColor[] colors, params Node[] corners)
    {
        this.corners = corners;
        shapes = [.. colors.Select(color => new Shape(color, new float[corners.Length]))];
        shapePicture = new DrawnNode((canvas, _) => DrawShapes(canvas)) { IsCached = true };
        Children = [new DrawnNode((canvas, _) => DrawWeb(canvas)) { IsCached = true }, shapePicture, .. corners];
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
            progress =>
            {
                float[] current = [.. to.Select((value, i) => from[i] + (value - from[i]) * progress)];
                shapes[shape] = shapes[shape] with { Values = current };
                shapePicture.Invalidate();
            },
            Ease.Back
        );
    }

    /// <summary>The largest radius that leaves room for the labels.</summary>
    float Radius
    {
        get
        {
            float labelHeight = corners.Max(corner => corner.GetDesiredSize(TopLabelWidth).Height);
            // the upper and lower corners of a hexagon are less than the radius above and below its centre
            float maxByHeight = (H / 2 - (labelHeight + Gap)) / MathF.Sin(MathF.PI / 3);
            float maxByWidth = W / 2 - SideLabelWidth - Gap;
            return Math.Min(maxByHeight, maxByWidth);
        }
    }

    float GetAngle(int corner) => MathF.Tau * corner / corners.Length - MathF.PI * 2 / 3;

    SKPoint GetPoint(int corner, float value) =>
        new SKPoint(W / 2, H / 2) + Shapes.Polar(GetAngle(corner), Radius * value);

    protected override SKSize Measure(float available) => new(available, 440);

    /// <summary>
    /// Places the labels around the chart: beside its outermost corners, and above or below the others.
    /// </summary>
    protected override void Arrange()
    {
        base.Arrange();
        for (int i = 0; i < corners.Length; i++)
        {
            // from -1 (at the left end of the chart) to 1 (at the right end)
            float side = MathF.Cos(GetAngle(i));
            if (Math.Abs(side) > .9f)
                PlaceBeside(corners[i], GetPoint(i, 1), isRight: side > 0);
            else
                PlaceAboveOrBelow(corners[i], GetPoint(i, 1), side);
        }
    }

    static void PlaceBeside(Node label, SKPoint corner, bool isRight)
    {
        float height = label.GetDesiredSize(SideLabelWidth).Height;
        float x = isRight ? corner.X + Gap : corner.X - Gap - SideLabelWidth;
        label.Place(x, corner.Y - height / 2, SideLabelWidth, height);
    }

    void PlaceAboveOrBelow(Node label, SKPoint corner, float side)
    {
        float height = label.GetDesiredSize(TopLabelWidth).Height;
        float x = corner.X - TopLabelWidth / 2 + 2.6f * Gap * Math.Sign(side);
        bool isAbove = corner.Y < H / 2;
        float y = isAbove ? corner.Y - Gap - height : corner.Y + Gap;
        label.Place(x, y, TopLabelWidth, height);
    }

    /// <summary>Creates a polygon from a value for each corner.</summary>
    SKPath CreateOutline(Func<int, float> valueOf) =>
        Shapes.CreatePolygon([.. corners.Select((_, i) => GetPoint(i, valueOf(i)))]);

    /// <summary>
    /// Draws the rings, alternately darker and lighter, and the lines from the centre to the corners.
    /// </summary>
    void DrawWeb(SKCanvas canvas)
    {
        for (int ring = RingCount; ring > 0; ring--)
        {
            using var outline = CreateOutline(_ => (float)ring / RingCount);
            bool isOuter = ring == RingCount;
            bool isDark = ring % 2 == 0;
            canvas.DrawShape(outline, isDark ? Palette.Night.WithOpacity(.3f) : Palette.RaisedTop.WithOpacity(.16f));
            canvas.DrawShape(outline, SKColors.White.WithOpacity(isOuter ? .28f : .1f), stroke: isOuter ? 2.5f : 1.5f);
        }
        for (int i = 0; i < corners.Length; i++)
        {
            var end = GetPoint(i, 1);
            canvas.DrawLine(W / 2, H / 2, end.X, end.Y, SKColors.White.WithOpacity(.1f), width: 1.5f);
        }
    }

    /// <summary>
    /// Draws each set of values as a glowing shape with a dot at each corner. Empty sets are left out.
    /// </summary>
    void DrawShapes(SKCanvas canvas)
    {
        foreach (var (color, values) in shapes)
        {
            if (values.All(value => value <= 0))
                continue;
            using var outline = CreateOutline(i => Math.Max(MinValue, values[i]));
            canvas.DrawBlurredShape(outline, color.WithOpacity(.35f), blur: 12);
            canvas.DrawShape(outline, Fill.Vertical(color.Lighten(.25f).WithOpacity(.62f), color.WithOpacity(.4f)));
            canvas.DrawShape(outline, color.Lighten(.2f), stroke: 4);
            for (int i = 0; i < corners.Length; i++)
            {
                var point = GetPoint(i, Math.Max(MinValue, values[i]));
                canvas.DrawDisc(point.X, point.Y, 8, SKColors.White);
                canvas.DrawDisc(point.X, point.Y, 5, color);
            }
        }
    }

    sealed record Shape(SKColor Color, float[] Values);
}
