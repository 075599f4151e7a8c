namespace Vantrel.Stage;

/// <summary>A surface with fewer pixels than the window, stretched to the window's size.</summary>
/// <param name="stretch">The number of window pixels that a pixel of this surface covers in each direction.</param>
sealed class CoarseSurface(WindowSurface window, float stretch) : WindowSurface
{
    SKSurface? drawing;

    public override SKCanvas Canvas => drawing!.Canvas;

    public override void Resize(int width, int height)
    {
        drawing?.Dispose();
        drawing = CreateSurface(new(width, height));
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
        using var picture = drawing!.Snapshot();
        canvas.DrawImage(picture, 0, 0, new SKSamplingOptions(SKFilterMode.Linear));
        window.Show(areas);
    }

    public override void Dispose() => drawing?.Dispose();

    /// <summary>
    /// The window pixels that an area covers, including the neighbouring pixels into which its edges are blurred.
    /// </summary>
    SKRectI ToWindowArea(SKRectI area)
    {
        var shown = SKRectI.Ceiling(
            SKRect.Create(area.Left * stretch, area.Top * stretch, area.Width * stretch, area.Height * stretch),
            outwards: true
        );
        shown.Inflate(2, 2);
        return SKRectI.Intersect(shown, window.Canvas.DeviceClipBounds);
    }
}
