namespace Vantrel.Stage;

/// <summary>Where a window stands on the desktop, and how large it is.</summary>
public readonly record struct WindowPlace(int X, int Y, int Width, int Height)
{
    const string Key = "window_";

    /// <summary>Where the window stood when the program last ran.</summary>
    public static WindowPlace? From(Preferences preferences) => preferences.hasKey(Key + "width")
        ? new(preferences.getInt(Key + "x"), preferences.getInt(Key + "y"), preferences.getInt(Key + "width"), preferences.getInt(Key + "height"))
        : null;

    public void SaveTo(Preferences preferences)
    {
        preferences.setInt(Key + "x", X);
        preferences.setInt(Key + "y", Y);
        preferences.setInt(Key + "width", Width);
        preferences.setInt(Key + "height", Height);
    }
}
