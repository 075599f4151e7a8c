namespace Vantrel.Stage;

/// <summary>
/// A drawing that is rendered once and then copied, for things that move, grow or bend but otherwise look the same.
/// </summary>
/// <param name="area">The area that the drawing covers, in its own units.</param>
public sealed class CachedDrawing(SKRect area, Action<SKCanvas> draw) : IDisposable
{
    const float MaxMagnification = 1.2f;
    const float ScaleSteps = 4;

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
        using var paint = new SKPaint { Color = SKColors.White.Opacity(alpha) };
        lock (draw)
        {
            if (image == null || neededScale > scale * MaxMagnification)
                Make(MathF.Ceiling(neededScale * ScaleSteps) / ScaleSteps);
            canvas.DrawImage(
                image,
                imageArea,
                rough ? new(SKFilterMode.Nearest) : new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Nearest),
                paint
            );
        }
    }

    void Make(float neededScale)
    {
        image?.Dispose();
        scale = neededScale;
        using var surface = SKSurface.Create(
            new SKImageInfo(
                (int)MathF.Ceiling(area.Width * scale),
                (int)MathF.Ceiling(area.Height * scale),
                SKImageInfo.PlatformColorType,
                IsOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul
            )
        );
        surface.Canvas.Scale(
            surface.Canvas.DeviceClipBounds.Width / area.Width,
            surface.Canvas.DeviceClipBounds.Height / area.Height
        );
        surface.Canvas.Translate(-area.Left, -area.Top);
        draw(surface.Canvas);
        image = surface.Snapshot();
        imageArea = area;
        if (!IsOpaque)
            CutMargins(image);
    }

    void CutMargins(SKImage uncut)
    {
        using var pixels = uncut.PeekPixels();
        if (pixels is not { BytesPerPixel: sizeof(uint) } || CachedPicture.FindVisibleArea(pixels) is not { } used)
            return;
        image = uncut.Subset(used);
        float x = area.Width / uncut.Width;
        float y = area.Height / uncut.Height;
        imageArea = SKRect.Create(area.Left + used.Left * x, area.Top + used.Top * y, used.Width * x, used.Height * y);
        uncut.Dispose();
    }

    public void Dispose()
    {
        image?.Dispose();
        image = null;
    }
}
