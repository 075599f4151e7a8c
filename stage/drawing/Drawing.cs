using System.Collections.Concurrent;
using Material.Icons;

namespace Vantrel.Stage;

/// <summary>Short words for what the game draws most.</summary>
public static class Drawing
{
    static readonly ConcurrentDictionary<MaterialIconKind, SKPath> icons = [];
    static readonly ConcurrentDictionary<string, SKPath> shapes = [];

    public static SKColor Mix(this SKColor a, SKColor b, float part) => new(
        (byte)(a.Red + (b.Red - a.Red) * part), (byte)(a.Green + (b.Green - a.Green) * part),
        (byte)(a.Blue + (b.Blue - a.Blue) * part), (byte)(a.Alpha + (b.Alpha - a.Alpha) * part));

    public static SKColor Lighter(this SKColor color, float part) => color.Mix(SKColors.White.WithAlpha(color.Alpha), part);
    public static SKColor Darker(this SKColor color, float part) => color.Mix(SKColors.Black.WithAlpha(color.Alpha), part);
    public static SKColor Faint(this SKColor color, float part) => color.WithAlpha((byte)(255 * part));

    public static SKRect Grown(this SKRect r, float by) => new(r.Left - by, r.Top - by, r.Right + by, r.Bottom + by);
    public static SKRect Moved(this SKRect r, float x, float y) => new(r.Left + x, r.Top + y, r.Right + x, r.Bottom + y);
    public static SKRect Around(float x, float y, float radius) => new(x - radius, y - radius, x + radius, y + radius);

    public static void Box(this SKCanvas canvas, SKRect r, float radius, Fill fill)
    {
        using var paint = fill.Paint(r);
        using var shader = paint.Shader;
        canvas.DrawRoundRect(r, radius, radius, paint);
    }

    public static void Outline(this SKCanvas canvas, SKRect r, float radius, Fill fill, float width = 2)
    {
        using var paint = fill.Paint(r);
        using var shader = paint.Shader;
        (paint.IsStroke, paint.StrokeWidth) = (true, width);
        canvas.DrawRoundRect(r.Grown(-width / 2), radius - width / 2, radius - width / 2, paint);
    }

    public static void Shadow(this SKCanvas canvas, SKRect r, float radius, SKColor color, float blur, float down = 0)
    {
        using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur / 2);
        using var paint = new SKPaint { IsAntialias = true, Color = color, MaskFilter = soft };
        canvas.DrawRoundRect(r.Moved(0, down), radius, radius, paint);
    }

    public static void Disc(this SKCanvas canvas, float x, float y, float radius, Fill fill) =>
        canvas.Box(Around(x, y, radius), radius, fill);

    public static void Circle(this SKCanvas canvas, float x, float y, float radius, Fill fill, float width) =>
        canvas.Outline(Around(x, y, radius), radius, fill, width);

    public static void Arc(this SKCanvas canvas, float x, float y, float radius, float from, float sweep, Fill fill, float width)
    {
        using var paint = fill.Paint(Around(x, y, radius));
        using var shader = paint.Shader;
        (paint.IsStroke, paint.StrokeWidth, paint.StrokeCap) = (true, width, SKStrokeCap.Round);
        canvas.DrawArc(Around(x, y, radius - width / 2), from - 90, sweep, false, paint);
    }

    /// <summary>Fills a shape given as SVG path data, in the units that it was drawn in.</summary>
    public static void Shape(this SKCanvas canvas, string data, Fill fill, float stroke = 0) => canvas.Shape(Path(data), fill, stroke);

    public static void Shape(this SKCanvas canvas, SKPath path, Fill fill, float stroke = 0)
    {
        using var paint = fill.Paint(path.Bounds);
        using var shader = paint.Shader;
        if (stroke > 0) (paint.IsStroke, paint.StrokeWidth, paint.StrokeJoin, paint.StrokeCap) = (true, stroke, SKStrokeJoin.Round, SKStrokeCap.Round);
        canvas.DrawPath(path, paint);
    }

    public static SKPath Path(string data) => shapes.GetOrAdd(data, SKPath.ParseSvgPathData);

    public static void Icon(this SKCanvas canvas, MaterialIconKind kind, float x, float y, float size, Fill fill)
    {
        var path = icons.GetOrAdd(kind, kind => SKPath.ParseSvgPathData(MaterialIconDataProvider.GetData(kind)));
        using var paint = fill.Paint(new SKRect(0, 0, 24, 24));
        using var shader = paint.Shader;
        canvas.Save();
        canvas.Translate(x - size / 2, y - size / 2);
        canvas.Scale(size / 24);
        canvas.DrawPath(path, paint);
        canvas.Restore();
    }
}
