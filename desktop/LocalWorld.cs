using Vantrel.Core;

namespace Vantrel.Desktop;

/// <summary>Reads the manager's club from the world on this machine, so that it can move to another server.</summary>
static class LocalWorld
{
    /// <param name="folder">The folder that the game uses when it runs its own server.</param>
    /// <returns>The manager's club, or null if there is none on this machine.</returns>
    public static MovableClub? FindClub(string folder, Action<string> log)
    {
        using var preferences = new StoredPreferences(folder, log);
        if (preferences.AuthToken is not { } key)
            return null;
        return new(() => Task.Run(() => ExportClub(folder, key, log)), SeenHints.ReadFrom(preferences));
    }

    static async Task<OfflineClubData?> ExportClub(string folder, string key, Action<string> log)
    {
        using var lockedFolder = UserFolder.TryLock(folder);
        if (lockedFolder == null)
            return null;
        OfflineClubData? exportedClub = null;
        using var server = new LocalServer(
            Path.Combine(folder, "world"),
            startedServer => exportedClub = startedServer.ExportClub(key),
            log
        );
        await server.EnsureStarted();
        return exportedClub;
    }
}
