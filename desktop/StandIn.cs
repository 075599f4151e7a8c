using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Desktop;

/// <summary>A server of this machine that begins when it is wanted, and whose world is put away when its club has moved.</summary>
/// <param name="folder">Where the game keeps what it stores for the wanted server.</param>
/// <param name="identity">How the game asks: it is told who answers.</param>
public sealed class StandIn(string folder, ApiIdentity identity, IPreferences preferences, Action<string> log) : IStandIn, IDisposable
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

    public void Begin()
    {
        preferences.SetInt(Key, 1);
        preferences.Save();
    }

    /// <summary>See <see cref="LocalServer.Serve"/>.</summary>
    public Task<string?> Serve() => (server ??= new(world, Use, log)).Serve();

    void Use(GameServer started)
    {
        own = started;
        identity.GameServer = identity.AnalyticsServer = started.Url;
    }

    public UserOfflineData? Papers() => own?.PapersOf(identity.AuthToken ?? "");

    public void End()
    {
        preferences.DeleteKey(Key);
        identity.GameServer = identity.AnalyticsServer = Wanted.GameServer;
        Task.Run(PutAway);
    }

    void PutAway()
    {
        Dispose();
        try
        {
            if (Directory.Exists(moved)) Directory.Delete(moved, recursive: true);
            Directory.Move(world, moved);
        }
        catch (IOException fault)
        {
            log(fault.Message);
        }
    }

    public void Dispose()
    {
        server?.Dispose();
        (server, own) = (null, null);
    }
}
