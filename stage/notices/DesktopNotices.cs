namespace Vantrel.Stage;

/// <summary>
/// Short notices that the desktop shows by itself, to somebody who is busy in another window. Where a desktop has none,
/// nothing happens.
/// </summary>
public abstract class DesktopNotices : IDisposable
{
    public static DesktopNotices OfThisSystem() => OperatingSystem.IsLinux() ? new FreedesktopNotices() : new CommandNotices();

    /// <param name="pressed">Called from any thread, on desktops that tell of it.</param>
    public abstract void Show(string title, string text, Action pressed);

    public virtual void Dispose()
    {
    }
}
