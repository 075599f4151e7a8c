namespace Vantrel.Stage;

/// <summary>
/// A drawing that is rendered once and then copied, for things that move, grow or bend but otherwise look the same.
/// </summary>
/// <param name="area">The area that the drawing covers, in its own units.</param>
public sealed class CachedDrawing(SKRect area, Action<SKCanvas> draw) : IDisposable
{
    const float MaxMagnification = 1.2f;
    const float ScaleSteps = 4;

    static readonly SKSamplingOptions roughSampling = new(SKFilterMode.Nearest);
    static readonly SKSamplingOptions smoothSampling = new(SKFilterMode.Linear, SKMipmapMode.Nearest);

    SKImage? image;
    SKRect imageArea;
    float scale;

    /// <summary>Whether the drawing is opaque and fills its whole area, which makes it faster to copy.</summary>
    public bool IsOpaque { get; init; }

    /// <param name="rough">Whether the drawing moves so fast that its edges needn't be smooth.</param>
    public void Draw(SKCanvas canvas, float alpha = 1, bool rough = false)
    {
        float neededScale = canvas.TotalMatrix.MapRadius(1);
        // at a scale of 0, nothing is visible
        if (!(neededScale > 0))
            return;
        using var paint = new SKPaint { Color = SKColors.White.WithOpacity(alpha) };
        lock (draw)
        {
            if (image == null || neededScale > scale * MaxMagnification)
                RenderImage(MathF.Ceiling(neededScale * ScaleSteps) / ScaleSteps);
            var sampling = rough ? roughSampling : smoothSampling;
            canvas.DrawImage(image, imageArea, sampling, paint);
        }
    }

    void RenderImage(float newScale)
    {
        image?.Dispose();
        scale = newScale;
        var info = new SKImageInfo(
            (int)MathF.Ceiling(area.Width * scale),
            (int)MathF.Ceiling(area.Height * scale),
            SKImageInfo.PlatformColorType,
            IsOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul
        );
        using var surface = SKSurface.Create(info);

        surface.Canvas.Scale(info.Width / area.Width, info.Height / area.Height);
        surface.Canvas.Translate(-area.Left, -area.Top);
        draw(surface.Canvas);

        image = surface.Snapshot();
        imageArea = area;
        if (!IsOpaque)
            CutMargins(image);
    }

    /// <summary>Replaces the image by its visible part, if its transparent margins are large.</summary>
    void CutMargins(SKImage uncutImage)
    {
        using var pixels = uncutImage.PeekPixels();
        if (pixels is not { BytesPerPixel: sizeof(uint) })
            return;
        if (CachedPicture.FindVisibleArea(pixels) is not { } visibleArea)
            return;

        image = uncutImage.Subset(visibleArea);
        float unitsPerPixelX = area.Width / uncutImage.Width;
        float unitsPerPixelY = area.Height / uncutImage.Height;
        imageArea = SKRect.Create(
            area.Left + visibleArea.Left * unitsPerPixelX,
            area.Top + visibleArea.Top * unitsPerPixelY,
            visibleArea.Width * unitsPerPixelX,
            visibleArea.Height * unitsPerPixelY
        );
        uncutImage.Dispose();
    }

    public void Dispose()
    {
        image?.Dispose();
        image = null;
    }
}
