namespace Vantrel.Stage;

/// <summary>How large a window is, and where it stands on the desktop; without a place it stands in the middle.</summary>
public readonly record struct WindowPlace(int Width, int Height, int? X = null, int? Y = null)
{
    const string Key = "window_";

    /// <summary>Where the window stood when the program last ran.</summary>
    public static WindowPlace? From(Preferences preferences) => preferences.hasKey(Key + "width")
        ? new(preferences.getInt(Key + "width"), preferences.getInt(Key + "height"), preferences.getInt(Key + "x"), preferences.getInt(Key + "y"))
        : null;

    public void SaveTo(Preferences preferences)
    {
        preferences.setInt(Key + "width", Width);
        preferences.setInt(Key + "height", Height);
        preferences.setInt(Key + "x", X ?? 0);
        preferences.setInt(Key + "y", Y ?? 0);
    }
}
