namespace Vantrel.Stage;

/// <summary>Whether a window is maximized on the desktop, fills the whole screen, or neither.</summary>
public enum WindowFill
{
    None,
    Desktop,
    Screen,
}

/// <summary>A window's size and its position on the desktop. Without a position, the window is centred.</summary>
public readonly record struct WindowPlacement(
    int Width,
    int Height,
    int? X = null,
    int? Y = null,
    WindowFill Fill = WindowFill.None
)
{
    const string Key = "window_";

    /// <summary>The window's place when the program last ran, or null if none is stored.</summary>
    public static WindowPlacement? LoadFrom(Preferences preferences)
    {
        if (!preferences.HasKey(Key + "width"))
            return null;
        return new(
            preferences.GetInt(Key + "width"),
            preferences.GetInt(Key + "height"),
            GetCoordinate(preferences, "x"),
            GetCoordinate(preferences, "y"),
            (WindowFill)preferences.GetInt(Key + "fills")
        );
    }

    static int? GetCoordinate(Preferences preferences, string axis) =>
        preferences.HasKey(Key + axis) ? preferences.GetInt(Key + axis) : null;

    public void SaveTo(Preferences preferences)
    {
        preferences.SetInt(Key + "width", Width);
        preferences.SetInt(Key + "height", Height);
        if (X is { } x)
            preferences.SetInt(Key + "x", x);
        if (Y is { } y)
            preferences.SetInt(Key + "y", y);
        preferences.SetInt(Key + "fills", (int)Fill);
    }
}
