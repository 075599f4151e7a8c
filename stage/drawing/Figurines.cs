namespace Vantrel.Stage;

/// <summary>
/// Small drawings of which thousands are seen at once. They are made in a few sizes and copied pixel by pixel, which is much
/// faster than to give each its exact size.
/// </summary>
/// <param name="area">All that each covers, in the units in which it is drawn.</param>
/// <param name="draw">Gets the number of the drawing.</param>
public sealed class Figurines(SKRect area, Action<SKCanvas, int> draw) : IDisposable
{
    /// <summary>How much larger each size is than the one before.</summary>
    const float Step = 1.12f;

    static readonly SKSamplingOptions exact = new(SKFilterMode.Nearest);

    readonly Dictionary<(int Number, int Size), SKImage> made = [];

    /// <param name="all">What is drawn, where, and how much larger than it was made.</param>
    public void Draw(SKCanvas canvas, IEnumerable<(int Number, SKPoint At, float Size)> all)
    {
        var place = canvas.TotalMatrix;
        float scale = place.MapRadius(1);
        if (!(scale > 0)) return;
        canvas.Save();
        canvas.ResetMatrix();
        foreach (var (number, at, size) in all)
        {
            int step = (int)MathF.Round(MathF.Log(scale * size, Step));
            if (!made.TryGetValue((number, step), out var image)) made[(number, step)] = image = Make(number, MathF.Pow(Step, step));
            var corner = place.MapPoint(at.X + area.Left * size, at.Y + area.Top * size);
            canvas.DrawImage(image, MathF.Round(corner.X), MathF.Round(corner.Y), exact);
        }
        canvas.Restore();
    }

    SKImage Make(int number, float scale)
    {
        using var surface = SKSurface.Create(new SKImageInfo((int)MathF.Ceiling(area.Width * scale), (int)MathF.Ceiling(area.Height * scale)));
        surface.Canvas.Scale(scale);
        surface.Canvas.Translate(-area.Left, -area.Top);
        draw(surface.Canvas, number);
        return surface.Snapshot();
    }

    public void Dispose()
    {
        foreach (var image in made.Values) image.Dispose();
        made.Clear();
    }
}
