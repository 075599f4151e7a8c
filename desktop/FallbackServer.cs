using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Desktop;

/// <summary>
/// A server on this machine that stands in while the server on which the manager wants to play (the wanted server)
/// can't be reached. It starts with the first request. Once the club has moved to the wanted server, the world on this
/// machine is archived.
/// </summary>
/// <param name="folder">The folder with the game's files for the wanted server.</param>
/// <param name="identity">The server addresses and the key that the game's requests currently use.</param>
/// <param name="started">Called when the server on this machine has started, before it gets any request.</param>
public sealed class FallbackServer(
    string folder,
    ApiIdentity identity,
    IPreferences preferences,
    Action<GameServer> started,
    Action<string> log
) : IFallbackServer, IDisposable
{
    const string IsActiveKey = "plays_on_this_machine";

    readonly string worldFolder = Path.Combine(folder, "meanwhile");
    readonly string archiveFolder = Path.Combine(folder, "moved");
    LocalServer? server;
    GameServer? gameServer;
    Task archiving = Task.CompletedTask;

    public ApiIdentity WantedIdentity { get; } =
        new()
        {
            GameServer = identity.GameServer,
            AnalyticsServer = identity.AnalyticsServer,
            GeolocationService = identity.GeolocationService,
            DeviceType = identity.DeviceType,
            DeviceId = identity.DeviceId,
        };

    public bool IsActive => preferences.GetInt(IsActiveKey) == 1;

    public MovableClub? MovableClub { get; init; }

    /// <summary>
    /// Returns why the certificate of the wanted server isn't trusted, or null if it is. See
    /// <see cref="KnownServer.GetWarning"/>.
    /// </summary>
    public Func<string?> WhyNotConnect { private get; init; } = () => null;

    public string UnreachableReason => WhyNotConnect() ?? $"No answer from {WantedIdentity.GameServer}.";

    public void Activate()
    {
        // the program may have ended before the world of an earlier club was archived
        if (Directory.Exists(worldFolder))
            ArchiveWorld();
        preferences.SetInt(IsActiveKey, 1);
        preferences.Save();
    }

    /// <summary>See <see cref="LocalServer.EnsureStarted"/>.</summary>
    public Task<string?> EnsureStarted()
    {
        server ??= new(worldFolder, OnStarted, log);
        return server.EnsureStarted();
    }

    /// <summary>See <see cref="LocalServer.TakeDamageMessage"/>.</summary>
    public string? TakeDamageMessage() => server?.TakeDamageMessage();

    void OnStarted(GameServer server)
    {
        gameServer = server;
        started(server);
    }

    public OfflineClubData? ExportClub() => gameServer?.ExportClub(identity.AuthToken ?? "");

    public void Deactivate()
    {
        preferences.DeleteKey(IsActiveKey);
        identity.GameServer = WantedIdentity.GameServer;
        identity.AnalyticsServer = WantedIdentity.GameServer;
    }

    public void Archive() =>
        archiving = Task.Run(() =>
        {
            preferences.Save();
            StopServer();
            ArchiveWorld();
        });

    void ArchiveWorld()
    {
        try
        {
            if (Directory.Exists(archiveFolder))
                Directory.Delete(archiveFolder, recursive: true);
            Directory.Move(worldFolder, archiveFolder);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            log(fault.Message);
        }
    }

    void StopServer()
    {
        gameServer = null;
        server?.Dispose();
        server = null;
    }

    public void Dispose()
    {
        // the program may end right after the club has moved
        archiving.Wait();
        StopServer();
    }
}
