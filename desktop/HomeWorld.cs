using Vantrel.Core;

namespace Vantrel.Desktop;

/// <summary>Reads the manager's club from the world on this machine, so that it can move to another server.</summary>
static class HomeWorld
{
    /// <param name="folder">The folder that the game uses while it runs its own server.</param>
    /// <returns>The manager's club, or null if there is none on this machine.</returns>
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
