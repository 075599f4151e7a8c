using System.Collections.Concurrent;

namespace Vantrel.Look;

/// <summary>
/// Draws ovals with soft edges. Blurring is slow and such ovals are everywhere, so each shape is only blurred once. The
/// result is a small image that is stretched to the size of the oval.
/// </summary>
static class BlurredOvalCache
{
    /// <summary>
    /// Images have <c>PixelsPerBlur</c> pixels for each unit of blur. To share images between similar ovals, sizes are
    /// rounded up to steps, of which each unit of blur has <c>StepsPerBlur</c>. Ovals with a radius of more than
    /// <c>MaxRadius</c> units of blur aren't cached.
    /// </summary>
    const int PixelsPerBlur = 2;
    const int StepsPerBlur = 4;
    const int MaxRadius = 40;
    const int MaxImages = 2000;

    /// <summary>The distance from an oval, in units of blur, at which its soft edge is no longer visible.</summary>
    const float FadeDistance = 3;

    static readonly ConcurrentDictionary<(int StepsX, int StepsY, SKColor), SKImage> images = [];

    /// <summary>Draws the oval by stretching a cached image, or directly if it is too large for the cache.</summary>
    public static void Draw(SKCanvas canvas, float x, float y, float rx, float ry, SKColor color, float blur)
    {
        if (rx <= 0 || ry <= 0)
            return;
        int stepsX = (int)MathF.Ceiling(rx / blur * StepsPerBlur);
        int stepsY = (int)MathF.Ceiling(ry / blur * StepsPerBlur);
        if (Math.Max(stepsX, stepsY) > MaxRadius * StepsPerBlur)
        {
            DrawUncached(canvas, x, y, rx, ry, color, blur);
            return;
        }
        // each colour needs its own image, because tinting an image is slow; all opacities share one, because fading an
        // image costs nothing
        var image = GetOrCreateImage(stepsX, stepsY, color.WithAlpha(255));
        using var paint = new SKPaint { Color = SKColors.White.WithAlpha(color.Alpha) };
        float imageRx = rx + FadeDistance * blur;
        float imageRy = ry + FadeDistance * blur;
        canvas.DrawImage(
            image,
            new SKRect(x - imageRx, y - imageRy, x + imageRx, y + imageRy),
            new SKSamplingOptions(SKFilterMode.Linear),
            paint
        );
    }

    static void DrawUncached(SKCanvas canvas, float x, float y, float rx, float ry, SKColor color, float blur)
    {
        using var mask = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur);
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Color = color,
            MaskFilter = mask,
        };
        canvas.DrawOval(x, y, rx, ry, paint);
    }

    static SKImage GetOrCreateImage(int stepsX, int stepsY, SKColor color)
    {
        if (images.TryGetValue((stepsX, stepsY, color), out var image))
            return image;
        if (images.Count >= MaxImages)
            images.Clear();
        image = CreateImage((float)stepsX / StepsPerBlur, (float)stepsY / StepsPerBlur, color);
        images[(stepsX, stepsY, color)] = image;
        return image;
    }

    /// <summary>Creates a small image of a blurred oval.</summary>
    /// <param name="rx">The horizontal radius as a multiple of the blur.</param>
    /// <param name="ry">The vertical radius as a multiple of the blur.</param>
    static SKImage CreateImage(float rx, float ry, SKColor color)
    {
        float middleX = (rx + FadeDistance) * PixelsPerBlur;
        float middleY = (ry + FadeDistance) * PixelsPerBlur;
        var size = new SKImageInfo((int)MathF.Ceiling(2 * middleX), (int)MathF.Ceiling(2 * middleY));
        using var surface = SKSurface.Create(size);
        using var mask = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, PixelsPerBlur);
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Color = color,
            MaskFilter = mask,
        };
        surface.Canvas.Scale(size.Width / (2 * middleX), size.Height / (2 * middleY));
        surface.Canvas.DrawOval(middleX, middleY, rx * PixelsPerBlur, ry * PixelsPerBlur, paint);
        return surface.Snapshot();
    }
}
