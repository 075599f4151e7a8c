using SDL;
using static SDL.SDL3;

namespace Vantrel.Stage;

public sealed unsafe partial class Window
{
    readonly DesktopNotifier notifier = DesktopNotifier.CreateForSystem();

    /// <summary>Whether the window has the input focus, so that the user is looking at it.</summary>
    public bool HasFocus => HasFlag(SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS);

    /// <summary>Raised when the window gets the input focus.</summary>
    public event Action? Activated;

    /// <summary>Raised with true when the window has been minimized, and with false when it has been restored.</summary>
    public event Action<bool>? MinimizedChanged;

    /// <summary>
    /// Shows a notification on the desktop, unless the window has the focus and the user sees the news anyway.
    /// </summary>
    /// <param name="pressed">Called when the user presses the notification, after the window has been brought to the
    /// front.</param>
    public void Notify(string title, string text, Action pressed)
    {
        if (HasFocus)
            return;
        notifier.Show(title, text, () => screen.Post(OnNotificationPressed));

        void OnNotificationPressed()
        {
            if (HasFlag(SDL_WindowFlags.SDL_WINDOW_MINIMIZED))
                SDL_RestoreWindow(window);
            SDL_RaiseWindow(window);
            pressed();
        }
    }
}
