namespace Vantrel.Stage;

/// <summary>
/// Short notices shown by the desktop, for users who are busy in another window. Does nothing on desktops that don't
/// support them.
/// </summary>
public abstract class DesktopNotifier : IDisposable
{
    public static DesktopNotifier CreateForSystem() =>
        OperatingSystem.IsLinux() ? new FreedesktopNotifier() : new CommandNotifier();

    /// <param name="pressed">Called on any thread when the notice is clicked, if the desktop reports clicks.</param>
    public abstract void Show(string title, string text, Action pressed);

    public virtual void Dispose() { }
}
