using System.Collections.Concurrent;

namespace Vantrel.Look;

/// <summary>
/// Drawing methods for detailed pictures, in addition to those of <see cref="Drawing"/>. Pictures are drawn in units of
/// their own, and <see cref="Transform"/> scales and moves them to where they belong.
/// </summary>
public static class Shapes
{
    /// <summary>
    /// Moves the origin of the canvas, and scales and turns it (in degrees) about the new origin, until the result is
    /// disposed.
    /// </summary>
    public static CanvasState Transform(this SKCanvas canvas, float x, float y, float scale = 1, float turn = 0)
    {
        canvas.Save();
        canvas.Translate(x, y);
        if (turn != 0)
            canvas.RotateDegrees(turn);
        if (scale != 1)
            canvas.Scale(scale);
        return new(canvas);
    }

    /// <summary>
    /// Mirrors the canvas, so that left and right of the origin are swapped, until the result is disposed.
    /// </summary>
    public static CanvasState Mirror(this SKCanvas canvas, bool mirror = true)
    {
        canvas.Save();
        if (mirror)
            canvas.Scale(-1, 1);
        return new(canvas);
    }

    /// <summary>Clips the canvas to a shape, until the result is disposed.</summary>
    public static CanvasState ClipTo(this SKCanvas canvas, SKPath shape)
    {
        canvas.Save();
        canvas.ClipPath(shape, antialias: true);
        return new(canvas);
    }

    /// <summary>Clips the canvas to a rectangle, until the result is disposed.</summary>
    /// <param name="radius">The radius of the corners.</param>
    public static CanvasState ClipTo(this SKCanvas canvas, SKRect place, float radius = 0)
    {
        canvas.Save();
        if (radius > 0)
            canvas.Clip(place, radius);
        else
            canvas.ClipRect(place);
        return new(canvas);
    }

    public static CanvasState ClipTo(this SKCanvas canvas, string shape) => canvas.ClipTo(Drawing.ParsePath(shape));

    /// <summary>-1 for left and 1 for right, for loops that draw something on both sides.</summary>
    public static readonly int[] Sides = [-1, 1];

    public readonly ref struct CanvasState(SKCanvas canvas)
    {
        public void Dispose() => canvas.Restore();
    }

    /// <summary>Fills a rectangle.</summary>
    public static void DrawBox(this SKCanvas canvas, SKRect area, Fill fill) => canvas.DrawBox(area, radius: 0, fill);

    public static void DrawBox(this SKCanvas canvas, float x, float y, float width, float height, Fill fill) =>
        canvas.DrawBox(SKRect.Create(x, y, width, height), fill);

    public static void DrawBox(
        this SKCanvas canvas,
        float x,
        float y,
        float width,
        float height,
        float radius,
        Fill fill
    ) => canvas.DrawBox(SKRect.Create(x, y, width, height), radius, fill);

    public static void DrawOval(this SKCanvas canvas, float x, float y, float rx, float ry, Fill fill)
    {
        using var paint = fill.CreatePaint(new(x - rx, y - ry, x + rx, y + ry));
        using var shader = paint.Shader;
        canvas.DrawOval(x, y, rx, ry, paint);
    }

    public static void DrawLine(
        this SKCanvas canvas,
        float x0,
        float y0,
        float x1,
        float y1,
        SKColor color,
        float width
    )
    {
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Color = color,
            StrokeWidth = width,
            StrokeCap = SKStrokeCap.Round,
        };
        canvas.DrawLine(x0, y0, x1, y1, paint);
    }

    /// <summary>Draws a blurred copy of a shape, as a shadow or (in a bright colour) as a glow.</summary>
    public static void DrawBlurredShape(this SKCanvas canvas, SKPath shape, SKColor color, float blur, float down = 0)
    {
        using var mask = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur);
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Color = color,
            MaskFilter = mask,
        };
        using var _ = canvas.Transform(0, down);
        float blurInPixels = blur * canvas.TotalMatrix.MapRadius(1);
        if (blurInPixels < 2 * SmallBlur)
            canvas.DrawPath(shape, paint);
        else
            DrawSmallAndStretch(canvas, shape, paint, blur);
    }

    /// <summary>The blur, in pixels, with which strongly blurred shapes are drawn before they are stretched.</summary>
    const float SmallBlur = 3;

    /// <summary>
    /// Draws a strongly blurred shape. It looks the same as if it were drawn at its full size, but takes half the time.
    /// </summary>
    static void DrawSmallAndStretch(SKCanvas canvas, SKPath shape, SKPaint paint, float blur)
    {
        float scale = SmallBlur / blur;
        var area = shape.Bounds.Grown(3 * blur);
        using var surface = SKSurface.Create(
            new SKImageInfo((int)MathF.Ceiling(area.Width * scale), (int)MathF.Ceiling(area.Height * scale))
        );
        surface.Canvas.Scale(scale);
        surface.Canvas.Translate(-area.Left, -area.Top);
        surface.Canvas.DrawPath(shape, paint);
        using var small = surface.Snapshot();
        canvas.DrawImage(
            small,
            SKRect.Create(area.Left, area.Top, small.Width / scale, small.Height / scale),
            new SKSamplingOptions(SKFilterMode.Linear)
        );
    }

    public static void DrawBlurredShape(
        this SKCanvas canvas,
        string shape,
        SKColor color,
        float blur,
        float down = 0
    ) => canvas.DrawBlurredShape(Drawing.ParsePath(shape), color, blur, down);

    /// <summary>Creates a paint for dashed lines.</summary>
    public static SKPaint CreateDashedPaint(SKColor color, float width, float dash, float gap)
    {
        using var dashes = SKPathEffect.CreateDash([dash, gap], 0);
        return new()
        {
            IsAntialias = true,
            IsStroke = true,
            StrokeWidth = width,
            Color = color,
            PathEffect = dashes,
        };
    }

    /// <summary>Draws an oval with a soft edge, such as a shadow on the ground or a gleam.</summary>
    public static void DrawBlurredOval(
        this SKCanvas canvas,
        float x,
        float y,
        float rx,
        float ry,
        SKColor color,
        float blur
    ) => BlurredOvalCache.Draw(canvas, x, y, rx, ry, color, blur);

    public static SKPath CreatePolygon(params ReadOnlySpan<SKPoint> corners)
    {
        using var builder = new SKPathBuilder();
        builder.AddPoly(corners, true);
        return builder.Detach();
    }

    /// <summary>A slice of a disc. Angles are in degrees, clockwise from the top.</summary>
    public static SKPath CreateSlice(SKRect disc, float start, float sweep)
    {
        using var builder = new SKPathBuilder();
        builder.MoveTo(disc.MidX, disc.MidY);
        builder.ArcTo(disc, start - 90, sweep, false);
        builder.Close();
        return builder.Detach();
    }

    public static void FillPolygon(this SKCanvas canvas, Fill fill, params ReadOnlySpan<SKPoint> corners)
    {
        using var shape = CreatePolygon(corners);
        canvas.DrawShape(shape, fill);
    }

    static readonly ConcurrentDictionary<(string Shape, string Pattern), SKPath> intersections = [];

    /// <summary>
    /// The part of a pattern that lies inside a shape. Drawing it is faster than drawing the pattern clipped to the
    /// shape.
    /// </summary>
    public static SKPath Intersect(string shape, string pattern) =>
        intersections.GetOrAdd((shape, pattern), part =>
            Drawing.ParsePath(part.Shape).Op(Drawing.ParsePath(part.Pattern), SKPathOp.Intersect)
        );

    static readonly ConcurrentDictionary<(int Points, float Inner), SKPath> stars = [];

    /// <summary>A star of radius 1.</summary>
    /// <param name="inner">The radius of the inner corners.</param>
    public static SKPath GetStar(int points, float inner) => stars.GetOrAdd((points, inner), CreateStar);

    static SKPath CreateStar((int Points, float Inner) star)
    {
        var corners = new SKPoint[2 * star.Points];
        for (int i = 0; i < corners.Length; i++)
        {
            float angle = MathF.PI * i / star.Points - MathF.PI / 2;
            bool isPoint = i % 2 == 0;
            corners[i] = Polar(angle, isPoint ? 1 : star.Inner);
        }
        return CreatePolygon(corners);
    }

    public static void Star(
        this SKCanvas canvas,
        float x,
        float y,
        float radius,
        Fill fill,
        int points = 5,
        float inner = .45f
    )
    {
        using var _ = canvas.Transform(x, y, radius);
        canvas.DrawShape(GetStar(points, inner), fill);
    }

    /// <summary>Returns the point at the given angle (in radians) and distance from the origin.</summary>
    public static SKPoint Polar(float angle, float radius) => new(radius * MathF.Cos(angle), radius * MathF.Sin(angle));

    public static float GetBrightness(this SKColor color) =>
        (.3f * color.Red + .59f * color.Green + .11f * color.Blue) / 255;
}

/// <summary>Colours for pictures only. Texts and controls use those of the <see cref="Palette"/>.</summary>
public static class Rgb
{
    public static readonly SKColor Navy = Of(0x24315F);
    public static readonly SKColor Blue = Of(0x3E6BFF);

    public static SKColor Of(uint rgb) => new(0xFF000000 | rgb);
}
