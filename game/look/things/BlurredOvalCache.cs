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

    static readonly ConcurrentDictionary<(int Wide, int High, SKColor), SKImage> spots = [];

    public static void Draw(SKCanvas canvas, float x, float y, float rx, float ry, SKColor color, float blur)
    {
        if (rx <= 0 || ry <= 0)
            return;
        int wide = (int)MathF.Ceiling(rx / blur * StepsPerBlur);
        int high = (int)MathF.Ceiling(ry / blur * StepsPerBlur);
        if (Math.Max(wide, high) > MaxRadius * StepsPerBlur)
        {
            using var mask = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur);
            using var sharp = new SKPaint
            {
                IsAntialias = true,
                Color = color,
                MaskFilter = mask,
            };
            canvas.DrawOval(x, y, rx, ry, sharp);
            return;
        }
        // each colour needs its own image, because tinting an image is slow; all opacities share one, because fading an
        // image costs nothing
        var full = color.WithAlpha(255);
        if (!spots.TryGetValue((wide, high, full), out var spot))
        {
            if (spots.Count >= MaxImages)
                spots.Clear();
            spots[(wide, high, full)] = spot = Make((float)wide / StepsPerBlur, (float)high / StepsPerBlur, full);
        }
        using var paint = new SKPaint { Color = SKColors.White.WithAlpha(color.Alpha) };
        float right = rx + FadeDistance * blur;
        float low = ry + FadeDistance * blur;
        canvas.DrawImage(
            spot,
            new SKRect(x - right, y - low, x + right, y + low),
            new SKSamplingOptions(SKFilterMode.Linear),
            paint
        );
    }

    /// <param name="rx">The radius as a multiple of the blur.</param>
    static SKImage Make(float rx, float ry, SKColor color)
    {
        float wide = (rx + FadeDistance) * PixelsPerBlur;
        float high = (ry + FadeDistance) * PixelsPerBlur;
        var size = new SKImageInfo((int)MathF.Ceiling(2 * wide), (int)MathF.Ceiling(2 * high));
        using var surface = SKSurface.Create(size);
        using var mask = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, PixelsPerBlur);
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Color = color,
            MaskFilter = mask,
        };
        surface.Canvas.Scale(size.Width / (2 * wide), size.Height / (2 * high));
        surface.Canvas.DrawOval(wide, high, rx * PixelsPerBlur, ry * PixelsPerBlur, paint);
        return surface.Snapshot();
    }
}
