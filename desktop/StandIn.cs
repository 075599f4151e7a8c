using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Desktop;

/// <summary>
/// A server on this machine that is used while the wanted one can't be reached. It starts on the first request, and its world is moved aside when the club
/// has moved to the wanted server.
/// </summary>
/// <param name="folder">The folder with the game's files for the wanted server.</param>
/// <param name="identity">The server addresses and the key that the game's requests use at the moment.</param>
/// <param name="started">Called as soon as the server on this machine has started, before it gets any request.</param>
public sealed class StandIn(string folder, ApiIdentity identity, IPreferences preferences, Action<GameServer> started, Action<string> log)
    : IStandIn, IDisposable
{
    const string Key = "plays_on_this_machine";

    readonly string world = Path.Combine(folder, "meanwhile"), moved = Path.Combine(folder, "moved");
    LocalServer? server;
    GameServer? own;

    public ApiIdentity Wanted { get; } = new()
    {
        GameServer = identity.GameServer, AnalyticsServer = identity.AnalyticsServer, GeolocationService = identity.GeolocationService,
        DeviceType = identity.DeviceType, DeviceId = identity.DeviceId,
    };

    public bool Plays => preferences.GetInt(Key) == 1;

    public HomeClub? HomeClub { get; init; }

    /// <summary>See <see cref="KnownServer.Trouble"/>.</summary>
    public Func<string?> Refusal { private get; init; } = () => null;

    public string Trouble => Refusal() ?? $"Nobody answers at {Wanted.GameServer}.";

    public void Begin()
    {
        // the program may have ended before the world of an earlier club was moved aside
        if (Directory.Exists(world)) MoveWorld();
        preferences.SetInt(Key, 1);
        preferences.Save();
    }

    /// <summary>See <see cref="LocalServer.Serve"/>.</summary>
    public Task<string?> Serve() => (server ??= new(world, Use, log)).Serve();

    /// <summary>See <see cref="LocalServer.TakeLoss"/>.</summary>
    public string? TakeLoss() => server?.TakeLoss();

    void Use(GameServer server)
    {
        own = server;
        started(server);
    }

    public UserOfflineData? Papers() => own?.PapersOf(identity.AuthToken ?? "");

    public void End()
    {
        preferences.DeleteKey(Key);
        identity.GameServer = identity.AnalyticsServer = Wanted.GameServer;
    }

    public void PutAway() => Task.Run(() =>
    {
        preferences.Save();
        Dispose();
        MoveWorld();
    });

    void MoveWorld()
    {
        try
        {
            if (Directory.Exists(moved)) Directory.Delete(moved, recursive: true);
            Directory.Move(world, moved);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            log(fault.Message);
        }
    }

    public void Dispose()
    {
        own = null;
        // the program may end while PutAway runs on another thread
        Interlocked.Exchange(ref server, null)?.Dispose();
    }
}
