namespace Vantrel.Game;

/// <summary>An answer of the server's that outlasts the game: a page shows it at once, and the newer one when that has come.</summary>
public sealed record Remembered<T>(Func<T?> Read, Action<T> Write) where T : class, new()
{
    public static Remembered<T> In(IPreferences preferences, string key) =>
        new(() => Json.TryFromJson<T>(preferences.GetString(key)), answer => preferences.SetString(key, answer.EncodeToJson()));
}
