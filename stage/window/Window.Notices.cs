using SDL;
using static SDL.SDL3;

namespace Vantrel.Stage;

public sealed unsafe partial class Window
{
    readonly DesktopNotices notices = DesktopNotices.OfThisSystem();

    /// <summary>Whether the user has it before him.</summary>
    public bool IsSeen => (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) != 0;

    /// <summary>The user has come to it, or back from another one.</summary>
    public event Action? Entered;

    /// <summary>Tells something to a user who is busy elsewhere. Who has the window before him sees it there.</summary>
    /// <param name="pressed">Run when he presses the notice; the window is in front again then.</param>
    public void Notify(string title, string text, Action pressed)
    {
        if (IsSeen) return;
        notices.Show(title, text, () => screen.Post(() =>
        {
            if ((SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0) SDL_RestoreWindow(window);
            SDL_RaiseWindow(window);
            pressed();
        }));
    }
}
