using Vantrel.Core;

namespace Vantrel.Desktop;

/// <summary>The world on this machine, for a manager who has played there and now comes to another server.</summary>
static class HomeWorld
{
    /// <param name="folder">Where the game keeps what it stores while it runs its own server.</param>
    /// <returns>See <see cref="Game.IStandIn.HomeClub"/>.</returns>
    public static HomeClub? Club(string folder, Action<string> log)
    {
        using var preferences = new StoredPreferences(folder, log);
        return preferences.AuthToken is { } key ? new(() => Task.Run(() => Read(folder, key, log)), Told.In(preferences)) : null;
    }

    static async Task<UserOfflineData?> Read(string folder, string key, Action<string> log)
    {
        using var held = UserFolder.Hold(folder);
        if (held == null) return null;
        UserOfflineData? papers = null;
        using var server = new LocalServer(Path.Combine(folder, "world"), own => papers = own.PapersOf(key), log);
        await server.Serve();
        return papers;
    }
}
