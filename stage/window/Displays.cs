using SDL;
using static SDL.SDL3;

namespace Vantrel.Stage;

/// <summary>What the user's displays have room and time for.</summary>
static unsafe class Displays
{
    const int Height = 960, Centered = 0x2FFF0000;
    const float PartOfHeight = .88f;

    /// <summary>The wanted place if it can still be seen, else one in the middle, in the page's shape.</summary>
    public static WindowPlace Fit(WindowPlace? wanted)
    {
        if (wanted is { } place)
        {
            var area = new SDL_Rect { x = place.X, y = place.Y, w = place.Width, h = place.Height };
            SDL_Rect display;
            bool seen = SDL_GetDisplayUsableBounds(SDL_GetDisplayForRect(&area), &display) && SDL_HasRectIntersection(&area, &display);
            return seen ? place : place with { X = Centered, Y = Centered };
        }
        SDL_Rect main;
        float room = SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &main) ? main.h * PartOfHeight : Height;
        int height = (int)Math.Min(room, Height);
        return new(Centered, Centered, (int)(height * Screen.PageWidth / Screen.PageHeight), height);
    }

    /// <summary>60, or what the display can do that comes next to it.</summary>
    public static double FramesPerSecond(SDL_Window* window)
    {
        var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window));
        float refreshed = mode == null || mode->refresh_rate < 30 ? 60 : mode->refresh_rate;
        return refreshed / Math.Max(1, Math.Round(refreshed / 60));
    }
}
