namespace Vantrel.Game;

/// <summary>The last response to a request, which a page shows until the new response has arrived.</summary>
public sealed record CachedResponse<T>(Func<T?> Read, Action<T> Write)
    where T : class, new()
{
    public static CachedResponse<T> In(IPreferences preferences, string key) =>
        new(
            () => Json.TryFromJson<T>(preferences.GetString(key)),
            answer => preferences.SetString(key, answer.EncodeToJson())
        );
}
