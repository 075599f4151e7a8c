using System.Collections.Concurrent;

namespace Vantrel.Look;

/// <summary>What the drawn things need beside the common words of drawing. Each is drawn in units of its own, which At fits to its place.</summary>
public static class Pen
{
    /// <summary>Until disposed, the canvas has a new origin, and is scaled and turned (in degrees) about it.</summary>
    public static Held At(this SKCanvas canvas, float x, float y, float scale = 1, float turn = 0)
    {
        canvas.Save();
        canvas.Translate(x, y);
        if (turn != 0) canvas.RotateDegrees(turn);
        if (scale != 1) canvas.Scale(scale);
        return new(canvas);
    }

    /// <summary>Until disposed, left and right are swapped about the origin.</summary>
    public static Held Mirrored(this SKCanvas canvas, bool mirror = true)
    {
        canvas.Save();
        if (mirror) canvas.Scale(-1, 1);
        return new(canvas);
    }

    /// <summary>Until disposed, only what lies inside the shape is drawn.</summary>
    public static Held Inside(this SKCanvas canvas, SKPath shape)
    {
        canvas.Save();
        canvas.ClipPath(shape, antialias: true);
        return new(canvas);
    }

    public static Held Inside(this SKCanvas canvas, string shape) => canvas.Inside(Drawing.Path(shape));

    /// <summary>For what is drawn twice: on the left and on the right.</summary>
    public static readonly int[] Sides = [-1, 1];

    public readonly ref struct Held(SKCanvas canvas)
    {
        public void Dispose() => canvas.Restore();
    }

    public static void Box(this SKCanvas canvas, float x, float y, float width, float height, float radius, Fill fill) =>
        canvas.Box(SKRect.Create(x, y, width, height), radius, fill);

    public static void Oval(this SKCanvas canvas, float x, float y, float rx, float ry, Fill fill)
    {
        using var paint = fill.Paint(new(x - rx, y - ry, x + rx, y + ry));
        using var shader = paint.Shader;
        canvas.DrawOval(x, y, rx, ry, paint);
    }

    public static void Line(this SKCanvas canvas, float x0, float y0, float x1, float y1, SKColor color, float width)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = color, StrokeWidth = width, StrokeCap = SKStrokeCap.Round };
        canvas.DrawLine(x0, y0, x1, y1, paint);
    }

    /// <summary>A blurred copy of a shape: its shadow, or with a bright colour its glow.</summary>
    public static void Soft(this SKCanvas canvas, SKPath shape, SKColor color, float blur, float down = 0)
    {
        using var mask = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur);
        using var paint = new SKPaint { IsAntialias = true, Color = color, MaskFilter = mask };
        using var _ = canvas.At(0, down);
        canvas.DrawPath(shape, paint);
    }

    public static void Soft(this SKCanvas canvas, string shape, SKColor color, float blur, float down = 0) => canvas.Soft(Drawing.Path(shape), color, blur, down);

    public static void SoftOval(this SKCanvas canvas, float x, float y, float rx, float ry, SKColor color, float blur)
    {
        using var mask = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur);
        using var paint = new SKPaint { IsAntialias = true, Color = color, MaskFilter = mask };
        canvas.DrawOval(x, y, rx, ry, paint);
    }

    /// <summary>A shape with straight sides.</summary>
    public static SKPath Polygon(params ReadOnlySpan<SKPoint> corners)
    {
        using var builder = new SKPathBuilder();
        builder.AddPoly(corners, true);
        return builder.Detach();
    }

    /// <summary>A slice of a disc, in degrees clockwise from the top.</summary>
    public static SKPath Slice(SKRect disc, float from, float wide)
    {
        using var builder = new SKPathBuilder();
        builder.MoveTo(disc.MidX, disc.MidY);
        builder.ArcTo(disc, from - 90, wide, false);
        builder.Close();
        return builder.Detach();
    }

    public static void Patch(this SKCanvas canvas, Fill fill, params ReadOnlySpan<SKPoint> corners)
    {
        using var shape = Polygon(corners);
        canvas.Shape(shape, fill);
    }

    static readonly ConcurrentDictionary<(string Shape, string Pattern), SKPath> parts = [];

    /// <summary>The part of a pattern that lies on a shape: as good as drawing inside the shape, and faster.</summary>
    public static SKPath Within(string shape, string pattern) =>
        parts.GetOrAdd((shape, pattern), part => Drawing.Path(part.Shape).Op(Drawing.Path(part.Pattern), SKPathOp.Intersect));

    static readonly ConcurrentDictionary<(int Points, float Inner), SKPath> stars = [];

    /// <summary>A star of radius 1; its inner corners lie at a part of that.</summary>
    public static SKPath Star(int points, float inner) => stars.GetOrAdd((points, inner), star =>
        Polygon([.. Enumerable.Range(0, star.Points * 2).Select(i => Round(MathF.PI * i / star.Points - MathF.PI / 2, i % 2 == 0 ? 1 : star.Inner))]));

    public static void Star(this SKCanvas canvas, float x, float y, float radius, Fill fill, int points = 5, float inner = .45f)
    {
        using var _ = canvas.At(x, y, radius);
        canvas.Shape(Star(points, inner), fill);
    }

    /// <summary>The point that lies at an angle (in radians) and a distance from the origin.</summary>
    public static SKPoint Round(float angle, float radius) => new(radius * MathF.Cos(angle), radius * MathF.Sin(angle));

    public static float Brightness(this SKColor color) => (.3f * color.Red + .59f * color.Green + .11f * color.Blue) / 255;
}

/// <summary>Colours of the drawn things that say nothing, unlike those of the palette.</summary>
static class Hue
{
    public static readonly SKColor Navy = Of(0x24315F), Blue = Of(0x3E6BFF);

    public static SKColor Of(uint rgb) => new(0xFF000000 | rgb);
}
