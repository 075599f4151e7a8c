namespace Vantrel.Game;

/// <summary>
/// A picture of the page that the manager has just left. It stays visible until the next page has something to show.
/// </summary>
public sealed class PageSnapshot : Node
{
    SKImage? picture;
    SKPoint position;

    public PageSnapshot()
    {
        IgnoresInput = true;
        Active = false;
    }

    /// <summary>Takes a picture of a page that is about to close, and shows it in the same place.</summary>
    public void Show(Node page)
    {
        Clear();
        if (page.Bounds.IsEmpty || Screen is not { } screen)
            return;
        // lay out the page first, because some of its contents may only just have arrived
        screen.Arrange();
        int width = (int)MathF.Ceiling(page.W * screen.PixelScale);
        int height = (int)MathF.Ceiling(page.H * screen.PixelScale);
        using var surface = screen.CreateSurface(new(width, height));
        surface.Canvas.Scale(screen.PixelScale);
        page.Render(surface.Canvas);
        picture = surface.Snapshot();
        position = page.ScreenArea.Location;
        Active = true;
        Alpha = 1;
    }

    public void FadeOut(float seconds) => this.FadeTo(0, seconds).Then(Clear);

    void Clear()
    {
        Active = false;
        picture?.Dispose();
        picture = null;
    }

    protected override void OnDestroy() => picture?.Dispose();

    protected override void Draw(SKCanvas canvas)
    {
        if (picture == null)
            return;
        // keep the picture at its old position on the screen, even if the bar above the page has become taller and now
        // covers the top of the picture
        var corner = FromScreen(position);
        float width = picture.Width / Screen!.PixelScale;
        float height = picture.Height / Screen.PixelScale;
        canvas.Save();
        canvas.ClipRect(Bounds);
        canvas.DrawImage(
            picture,
            SKRect.Create(corner.X, corner.Y, width, height),
            new SKSamplingOptions(SKFilterMode.Linear)
        );
        canvas.Restore();
    }
}
