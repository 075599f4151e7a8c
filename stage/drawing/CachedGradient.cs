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
        string colorText = ToText(colors);
        // a vertical or horizontal gradient looks the same at any size, so a single image is cached for all sizes, and
        // stretched from the start of the gradient to its end
        var unitSquare = new SKRect(0, 0, 1, 1);
        if (from.X == to.X)
        {
            var vertical = new CachedGradient(colorText, unitSquare, new(0, 0), new(0, 1));
            return vertical.CreateShader(new(0, from.Y, 1, to.Y));
        }
        if (from.Y == to.Y)
        {
            var horizontal = new CachedGradient(colorText, unitSquare, new(0, 0), new(1, 0));
            return horizontal.CreateShader(new(from.X, 0, to.X, 1));
        }
        var imageArea = new SKRect(0, 0, area.Width, area.Height);
        var slanted = new CachedGradient(colorText, imageArea, from - area.Location, to - area.Location);
        return slanted.CreateShader(area);
    }

    public static SKShader Radial(float x, float y, float radius, SKColor[] colors)
    {
        // the image is slightly larger than the circle, so that its outermost pixels have the last colour: they are
        // repeated to fill the space around it
        const float ImageRadius = 1 + 4f / Resolution;
        var imageArea = Drawing.SquareAround(0, 0, ImageRadius);
        // a circle with a radius of 1 around the origin
        var gradient = new CachedGradient(ToText(colors), imageArea, From: new(0, 0), To: new(1, 0), IsRadial: true);
        return gradient.CreateShader(Drawing.SquareAround(x, y, radius * ImageRadius));
    }

    /// <summary>
    /// Packs colours into a string, because records compare strings by their contents, but arrays by reference.
    /// </summary>
    static string ToText(SKColor[] colors) => new(MemoryMarshal.Cast<SKColor, char>(colors));

    static SKColor[] ToColors(string text) => MemoryMarshal.Cast<char, SKColor>(text).ToArray();

    SKShader CreateShader(SKRect area)
    {
        var image = GetImage();
        return image.ToShader(
            SKShaderTileMode.Clamp,
            SKShaderTileMode.Clamp,
            new SKSamplingOptions(SKFilterMode.Linear),
            SKMatrix.CreateScaleTranslation(area.Width / image.Width, area.Height / image.Height, area.Left, area.Top)
        );
    }

    SKImage GetImage()
    {
        if (cache.TryGetValue(this, out var cachedImage))
            return cachedImage;
        if (cache.Count >= MaxCached)
            cache.Clear();
        var image = RenderImage();
        cache[this] = image;
        return image;
    }

    SKImage RenderImage()
    {
        // a vertical or horizontal gradient needs only one column or row, which is the fastest to stretch
        int width = From.X == To.X ? 1 : Resolution;
        int height = From.Y == To.Y && !IsRadial ? 1 : Resolution;

        var colors = ToColors(Colors);
        bool isOpaque = Array.TrueForAll(colors, color => color.Alpha == byte.MaxValue);
        var alphaType = isOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul;
        var size = new SKImageInfo(width, height, SKImageInfo.PlatformColorType, alphaType);
        using var surface = SKSurface.Create(size);

        // a radial gradient is centred on the origin, and To lies on its edge, directly to the right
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
