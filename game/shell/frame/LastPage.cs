namespace Vantrel.Game;

/// <summary>The page that the manager has just left, as it looked: it stays until the next one has something to show.</summary>
public sealed class LastPage : Node
{
    SKImage? picture;
    SKPoint corner;

    public LastPage() => (Untouchable, Active) = (true, false);

    public void Show(Node page)
    {
        Forget();
        if (page.Box.IsEmpty || Screen is not { } screen) return;
        // its contents may have come in this very frame
        screen.Arrange();
        using var surface = screen.NewSurface(new((int)MathF.Ceiling(page.W * screen.PixelScale), (int)MathF.Ceiling(page.H * screen.PixelScale)));
        surface.Canvas.Scale(screen.PixelScale);
        page.Render(surface.Canvas);
        (picture, corner) = (surface.Snapshot(), page.OnScreen.Location);
        (Active, Alpha) = (true, 1);
    }

    public void Fade(float seconds) => this.FadeTo(0, seconds).Then(Forget);

    void Forget()
    {
        Active = false;
        picture?.Dispose();
        picture = null;
    }

    protected override void OnDestroy() => picture?.Dispose();

    protected override void Draw(SKCanvas canvas)
    {
        if (picture == null) return;
        // the bar above it may be another one by now, and a higher one lies over it
        var at = FromScreen(corner);
        canvas.Save();
        canvas.ClipRect(Box);
        canvas.DrawImage(picture, SKRect.Create(at.X, at.Y, picture.Width / Screen!.PixelScale, picture.Height / Screen.PixelScale),
            new SKSamplingOptions(SKFilterMode.Linear));
        canvas.Restore();
    }
}
