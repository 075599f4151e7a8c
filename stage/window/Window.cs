using SDL;
using static SDL.SDL3;

namespace Vantrel.Stage;

/// <summary>
/// A window that shows a screen. It draws what has changed and nothing else, and sleeps until something happens.
/// One thread makes it, runs it and owns the screen.
/// </summary>
public sealed unsafe partial class Window : IDisposable
{
    readonly Screen screen;
    readonly SDL_Window* window;
    readonly WindowSurface surface;
    readonly WindowInput input;
    readonly Pace pace;
    bool asleep, closed;

    /// <param name="place">Where the window stood before; without one it is in the middle, and fits the display.</param>
    /// <param name="graphicsCard">Draws by OpenGL. The processor does it as well, and starts sooner.</param>
    public Window(Screen screen, string title, WindowPlace? place = null, bool graphicsCard = false)
    {
        this.screen = screen;
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);
        SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0"u8);
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO)) throw new WindowException();
        if (graphicsCard) GraphicsSurface.Prepare();
        else MemorySurface.Prepare();

        var stands = Displays.Fit(place);
        window = SDL_CreateWindow(title, stands.Width, stands.Height, SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY
            | (graphicsCard ? SDL_WindowFlags.SDL_WINDOW_OPENGL : 0));
        if (window == null) throw new WindowException();
        SDL_SetWindowPosition(window, stands.X ?? (int)SDL_WINDOWPOS_CENTERED, stands.Y ?? (int)SDL_WINDOWPOS_CENTERED);
        SDL_SetWindowMinimumSize(window, (int)Screen.PageWidth / 4, (int)Screen.PageHeight / 4);

        surface = graphicsCard ? new GraphicsSurface(window) : new MemorySurface(window);
        input = new(window, screen);
        pace = new(Displays.FramesPerSecond(window), TimeProvider.System);
        screen.NewSurface = surface.NewPicture;
        screen.Clipboard = new SystemClipboard();
        screen.Woken = Wake;
    }

    /// <summary>Shows the screen until the window is closed.</summary>
    public void Run()
    {
        while (!closed)
        {
            double step = 0;
            if (Rest()) screen.Time.Advance(pace.Rest());
            else step = pace.Step();
            Frame((float)step);
        }
        TellPlace();
    }

    public void Close() => closed = true;

    public void Dispose()
    {
        screen.Woken = null;
        // they can lie in the graphics card's memory
        foreach (var node in screen.All()) node.DropPictures();
        input.Dispose();
        surface.Dispose();
        SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    internal void Frame(float step)
    {
        TakeEvents();
        screen.Step(step);
        input.Follow();
        Draw();
    }

    /// <summary>Waits for the next frame, or, while nothing moves, for whatever comes. Returns whether nothing moved.</summary>
    bool Rest()
    {
        Interlocked.Exchange(ref asleep, true);
        double untilFrame = pace.UntilFrame, untilDue = screen.Busy || exposed ? 0 : screen.Time.UntilDue ?? double.MaxValue;
        bool still = untilDue > untilFrame;
        if (still) SDL_WaitEventTimeout(null, (int)Math.Min(int.MaxValue, Math.Ceiling(untilDue * 1000)));
        else SDL_DelayNS((ulong)(untilFrame * 1e9));
        asleep = false;
        return still;
    }

    /// <summary>Ends the rest, from any thread.</summary>
    void Wake()
    {
        if (!Interlocked.Exchange(ref asleep, false)) return;
        var e = new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_USER };
        SDL_PushEvent(&e);
    }
}
