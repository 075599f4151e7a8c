using SDL;
using static SDL.SDL3;

namespace Vantrel.Stage;

public sealed unsafe partial class Window
{
    Letterbox letterbox;
    bool exposed = true, hidden;

    /// <summary>Paints the whole window, in pixels: it is seen beside the page where the window has another shape.</summary>
    public Action<SKCanvas, SKRect> Ground { get; init; } = (canvas, _) => canvas.Clear(SKColors.Black);

    public void SetIcon(int size, Action<SKCanvas> paint)
    {
        using var picture = SKSurface.Create(new SKImageInfo(size, size, SKColorType.Bgra8888, SKAlphaType.Unpremul));
        paint(picture.Canvas);
        using var pixels = picture.PeekPixels();
        var icon = SDL_CreateSurfaceFrom(size, size, SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888, pixels.GetPixels(), pixels.RowBytes);
        SDL_SetWindowIcon(window, icon);
        SDL_DestroySurface(icon);
    }

    /// <summary>Draws what has changed since the last frame.</summary>
    void Draw()
    {
        var touched = screen.TakeTouched();
        if (hidden || touched.Length == 0 && !exposed) return;

        bool whole = exposed;
        exposed = false;
        if (whole) touched = [DrawGround()];
        var changed = Array.ConvertAll(touched, letterbox.ToPixels);
        var canvas = surface.Canvas;
        foreach (var area in changed)
        {
            canvas.Save();
            canvas.ClipRect(area);
            canvas.SetMatrix(letterbox.Matrix);
            screen.Render(canvas);
            canvas.Restore();
        }
        surface.Show(whole ? null : changed);
    }

    /// <summary>Begins anew in the window's present size. Returns what is left to draw: all of the page.</summary>
    SKRect DrawGround()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        surface.Resize(width, height);
        letterbox = input.Letterbox = Letterbox.Of(width, height);
        screen.PixelScale = letterbox.Scale;
        Ground(surface.Canvas, new(0, 0, width, height));
        return screen.Box;
    }
}
