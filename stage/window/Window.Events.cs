/*
 * Empties SDL's event queue at the start of each frame, before Window.Frame steps and draws the
 * screen. Window events set the flags that Draw reads, and those not handled here go on to
 * WindowInput. TellPlace hands the place to Moved, also once more when Run ends.
 */
using SDL;
using static SDL.SDL3;

namespace Vantrel.Stage;

public sealed unsafe partial class Window
{
    void TakeEvents()
    {
        SDL_Event e;
        while (SDL_PollEvent(&e))
            switch (e.Type)
            {
                case SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED or SDL_EventType.SDL_EVENT_QUIT:
                    AskToClose();
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED or SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                    exposed = true;
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                    hidden = true;
                    break;
                // While hidden, Draw takes the touched areas and drops them, so the whole page has
                // to be drawn again.
                case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
                    (hidden, exposed) = (false, true);
                    break;
                case SDL_EventType.SDL_EVENT_WINDOW_MOVED or SDL_EventType.SDL_EVENT_WINDOW_RESIZED:
                    AwaitPlace(++moves);
                    break;
                default:
                    input.Take(e);
                    break;
            }
    }

    void TellPlace()
    {
        const SDL_WindowFlags shaped = SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_FULLSCREEN;
        // A maximized, minimized or full-screen window reports nothing, so listeners keep the last
        // ordinary place.
        if ((SDL_GetWindowFlags(window) & shaped) != 0) return;
        int x, y, width, height;
        SDL_GetWindowPosition(window, &x, &y);
        SDL_GetWindowSize(window, &width, &height);
        Moved?.Invoke(new(width, height, x, y));
    }
}
