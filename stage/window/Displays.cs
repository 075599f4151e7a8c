using SDL;
using static SDL.SDL3;

namespace Vantrel.Stage;

/// <summary>What the user's displays have room and time for.</summary>
static unsafe class Displays
{
    const int Height = 960, Margin = 100;

    /// <summary>The wanted place, unless it can't be seen any more. Without one, the page's shape in a size that fits.</summary>
    public static WindowPlace Fit(WindowPlace? wanted)
    {
        if (wanted is { } place) return IsSeen(place) ? place : new(place.Width, place.Height);
        SDL_Rect main;
        int height = SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &main) ? Math.Min(Height, main.h - Margin) : Height;
        return new((int)(height * Screen.PageWidth / Screen.PageHeight), height);
    }

    static bool IsSeen(WindowPlace place)
    {
        if (place is not { X: { } x, Y: { } y }) return false;
        SDL_Rect display, window = new() { x = x, y = y, w = place.Width, h = place.Height };
        return SDL_GetDisplayUsableBounds(SDL_GetDisplayForRect(&window), &display) && SDL_HasRectIntersection(&window, &display);
    }

    /// <summary>60, or what the display can do that comes next to it.</summary>
    public static double FramesPerSecond(SDL_Window* window)
    {
        var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window));
        float refreshed = mode == null || mode->refresh_rate < 30 ? 60 : mode->refresh_rate;
        return refreshed / Math.Max(1, Math.Round(refreshed / 60));
    }
}
