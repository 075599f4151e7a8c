namespace Vantrel.Stage;

/// <summary>A surface with fewer pixels than the window, stretched to the window's size.</summary>
/// <param name="stretch">The number of window pixels that a pixel of this surface covers in each direction.</param>
sealed class CoarseSurface(WindowSurface window, float stretch) : WindowSurface
{
    SKSurface? surface;

    public override SKCanvas Canvas => surface!.Canvas;

    public override void Resize(int width, int height)
    {
        surface?.Dispose();
        surface = CreateSurface(new(width, height));
    }

    public override SKSurface CreateSurface(SKImageInfo size) => window.CreateSurface(size);

    public override void Show(SKRectI[]? changed)
    {
        var areas = changed == null ? null : Array.ConvertAll(changed, ToWindowArea);
        var canvas = window.Canvas;
        using var restore = new SKAutoCanvasRestore(canvas);
        if (areas != null)
        {
            using var region = new SKRegion();
            region.SetRects(areas);
            canvas.ClipRegion(region);
        }
        canvas.Scale(stretch);
        using var picture = surface!.Snapshot();
        canvas.DrawImage(picture, 0, 0, new SKSamplingOptions(SKFilterMode.Linear));
        window.Show(areas);
    }

    public override void Dispose() => surface?.Dispose();

    /// <summary>
    /// The window pixels that an area covers, including the neighbouring pixels into which its edges are blurred.
    /// </summary>
    SKRectI ToWindowArea(SKRectI area)
    {
        var exactArea = SKRect.Create(
            area.Left * stretch,
            area.Top * stretch,
            area.Width * stretch,
            area.Height * stretch
        );
        var pixels = SKRectI.Ceiling(exactArea, outwards: true);
        pixels.Inflate(2, 2);
        return SKRectI.Intersect(pixels, window.Canvas.DeviceClipBounds);
    }
}
