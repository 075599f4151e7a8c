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

    readonly Dictionary<(int Number, int Size), SKImage> images = [];

    /// <param name="all">The numbers of the pictures, their positions, and the factors by which they are
    /// enlarged.</param>
    public void Draw(SKCanvas canvas, IEnumerable<(int Number, SKPoint At, float Size)> all)
    {
        var matrix = canvas.TotalMatrix;
        float scale = matrix.MapRadius(1);
        if (!(scale > 0))
            return;
        canvas.Save();
        canvas.ResetMatrix();
        foreach (var (number, at, size) in all)
        {
            int step = (int)MathF.Round(MathF.Log(scale * size, SizeRatio));
            if (!images.TryGetValue((number, step), out var image))
                images[(number, step)] = image = Make(number, MathF.Pow(SizeRatio, step));
            var corner = matrix.MapPoint(at.X + area.Left * size, at.Y + area.Top * size);
            canvas.DrawImage(image, MathF.Round(corner.X), MathF.Round(corner.Y), exact);
        }
        canvas.Restore();
    }

    SKImage Make(int number, float scale)
    {
        using var surface = SKSurface.Create(
            new SKImageInfo((int)MathF.Ceiling(area.Width * scale), (int)MathF.Ceiling(area.Height * scale))
        );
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
