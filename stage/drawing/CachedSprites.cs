namespace Vantrel.Stage;

/// <summary>
/// Draws small pictures by the thousand. They are cached in a few sizes and copied pixel by pixel, which is much faster
/// than scaling each of them to its exact size.
/// </summary>
/// <param name="area">The area that each picture covers, in the units of <paramref name="draw"/>.</param>
/// <param name="draw">Draws the picture with the given number.</param>
public sealed class CachedSprites(SKRect area, Action<SKCanvas, int> draw) : IDisposable
{
    /// <summary>The ratio between a cached size and the next smaller one.</summary>
    const float SizeRatio = 1.12f;

    static readonly SKSamplingOptions exact = new(SKFilterMode.Nearest);

    readonly Dictionary<(int Number, int SizeStep), SKImage> images = [];

    /// <param name="sprites">The numbers of the pictures, their positions, and the factors by which they are
    /// enlarged.</param>
    public void Draw(SKCanvas canvas, IEnumerable<(int Number, SKPoint Position, float Size)> sprites)
    {
        var matrix = canvas.TotalMatrix;
        float scale = matrix.MapRadius(1);
        if (!(scale > 0))
            return;
        canvas.Save();
        canvas.ResetMatrix();
        foreach (var (number, position, size) in sprites)
        {
            var image = GetImage(number, scale * size);
            var corner = matrix.MapPoint(position.X + area.Left * size, position.Y + area.Top * size);
            canvas.DrawImage(image, MathF.Round(corner.X), MathF.Round(corner.Y), exact);
        }
        canvas.Restore();
    }

    /// <summary>Returns the cached image of the size that is nearest to the given scale.</summary>
    SKImage GetImage(int number, float scale)
    {
        int sizeStep = (int)MathF.Round(MathF.Log(scale, SizeRatio));
        if (!images.TryGetValue((number, sizeStep), out var image))
        {
            image = RenderImage(number, MathF.Pow(SizeRatio, sizeStep));
            images[(number, sizeStep)] = image;
        }
        return image;
    }

    SKImage RenderImage(int number, float scale)
    {
        int width = (int)MathF.Ceiling(area.Width * scale);
        int height = (int)MathF.Ceiling(area.Height * scale);
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        surface.Canvas.Scale(scale);
        surface.Canvas.Translate(-area.Left, -area.Top);
        draw(surface.Canvas, number);
        return surface.Snapshot();
    }

    public void Dispose()
    {
        foreach (var image in images.Values)
            image.Dispose();
        images.Clear();
    }
}
