using System.Collections.Concurrent;
using System.Runtime.InteropServices;

namespace Vantrel.Stage;

/// <summary>
/// A gradient, rendered once into a small image that is stretched over its area. Without a graphics card, computing
/// gradients for every pixel would take longer than drawing the rest of the page.
/// </summary>
/// <param name="Area">The area of the small image, in the same units as <paramref name="From"/> and
/// <paramref name="To"/>.</param>
/// <param name="IsRadial">Whether the gradient is radial. Its centre is then <paramref name="From"/>, and its radius is
/// the X of <paramref name="To"/>.</param>
sealed record CachedGradient(string Colors, SKRect Area, SKPoint From, SKPoint To, bool IsRadial = false)
{
    const int Resolution = 64;
    const int MaxCached = 500;

    static readonly ConcurrentDictionary<CachedGradient, SKImage> cache = [];

    public static SKShader Linear(SKRect area, SKPoint from, SKPoint to, SKColor[] colors)
    {
        string key = Key(colors);
        if (from.X == to.X)
            return new CachedGradient(key, new(0, 0, 1, 1), new(0, 0), new(0, 1)).CreateShader(new(0, from.Y, 1, to.Y));
        if (from.Y == to.Y)
            return new CachedGradient(key, new(0, 0, 1, 1), new(0, 0), new(1, 0)).CreateShader(new(from.X, 0, to.X, 1));
        return new CachedGradient(
            key,
            new(0, 0, area.Width, area.Height),
            from - area.Location,
            to - area.Location
        ).CreateShader(area);
    }

    public static SKShader Radial(float x, float y, float radius, SKColor[] colors)
    {
        // the image is slightly larger than the circle, so that its outermost pixels have the last colour: they are
        // repeated to fill the space around it
        const float Whole = 1 + 4f / Resolution;
        return new CachedGradient(
            Key(colors),
            Drawing.SquareAround(0, 0, Whole),
            default,
            new(1, 0),
            IsRadial: true
        ).CreateShader(Drawing.SquareAround(x, y, radius * Whole));
    }

    static string Key(SKColor[] colors) => new(MemoryMarshal.Cast<SKColor, char>(colors));

    SKShader CreateShader(SKRect area)
    {
        if (!cache.TryGetValue(this, out var image))
        {
            if (cache.Count >= MaxCached)
                cache.Clear();
            cache[this] = image = Make();
        }
        return image.ToShader(
            SKShaderTileMode.Clamp,
            SKShaderTileMode.Clamp,
            new SKSamplingOptions(SKFilterMode.Linear),
            SKMatrix.CreateScaleTranslation(area.Width / image.Width, area.Height / image.Height, area.Left, area.Top)
        );
    }

    SKImage Make()
    {
        // a vertical or horizontal gradient needs only one column or row, which is the fastest to stretch
        var colors = MemoryMarshal.Cast<char, SKColor>(Colors).ToArray();
        var size = new SKImageInfo(
            From.X == To.X ? 1 : Resolution,
            From.Y == To.Y && !IsRadial ? 1 : Resolution,
            SKImageInfo.PlatformColorType,
            colors.All(color => color.Alpha == byte.MaxValue) ? SKAlphaType.Opaque : SKAlphaType.Premul
        );
        using var surface = SKSurface.Create(size);
        using var shader = IsRadial
            ? SKShader.CreateRadialGradient(From, To.X, colors, SKShaderTileMode.Clamp)
            : SKShader.CreateLinearGradient(From, To, colors, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        surface.Canvas.Scale(size.Width / Area.Width, size.Height / Area.Height);
        surface.Canvas.Translate(-Area.Left, -Area.Top);
        surface.Canvas.DrawPaint(paint);
        return surface.Snapshot();
    }
}
