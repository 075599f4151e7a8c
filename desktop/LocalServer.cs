using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Desktop;

/// <summary>The game server of this machine, on threads of its own. It starts at once, so that it is there when the game first asks.</summary>
sealed class LocalServer : IDisposable
{
    readonly string folder;
    readonly ApiIdentity identity;
    readonly Action<string> log;
    readonly Lock gate = new();
    GameServer? server;
    Task? start;

    /// <param name="folder">Where its world lies.</param>
    /// <param name="identity">Gets the server's address.</param>
    public LocalServer(string folder, ApiIdentity identity, Action<string> log)
    {
        (this.folder, this.identity, this.log) = (folder, identity, log);
        _ = Serve();
    }

    /// <summary>Done when the server can be asked, or can't be started: the next call tries again then.</summary>
    public Task Serve()
    {
        lock (gate) return start is null || start.IsCompleted && server == null ? start = Task.Run(Start) : start;
    }

    void Start()
    {
        var starting = new GameServer(new() { Folder = folder, Log = log });
        try
        {
            starting.Start();
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            log(fault.Message);
            return;
        }
        identity.GameServer = identity.AnalyticsServer = starting.Url;
        server = starting;
    }

    public void Dispose()
    {
        start?.Wait();
        server?.Stop();
    }
}
