/*
 * Runs a server on a temporary folder and a clock that moves only when turned by hand. Stop
 * followed by Start puts a new server on the same folder, clock and report list, as in a restart.
 */
namespace Vantrel.Server.Tests;

/// <summary>A server with a world of its own, and a game that talks to it over the loopback address.</summary>
sealed class Playground : IDisposable
{
    static readonly TimeSpan step_of_play = TimeSpan.FromMinutes(5);

    public readonly string Folder = Directory.CreateTempSubdirectory("server").FullName;
    public readonly HandClock Clock = new();
    public readonly List<string> Reports = [];
    public readonly GameClient Game = new();
    readonly bool waits_for_managers;
    GameServer server = null!;

    public Playground(bool waits_for_managers = true)
    {
        this.waits_for_managers = waits_for_managers;
        Start();
    }

    /// <summary>
    /// Looked up on the current server each time, so a World kept from before a restart belongs to
    /// the old one.
    /// </summary>
    public World World => server.World;

    public void Start()
    {
        server = new(new() { Folder = Folder, Seed = 7, Clock = Clock, WaitsForManagers = waits_for_managers, Log = Reports.Add });
        server.Start();
        Game.Server = server.Url;
    }

    public void Stop() => server.Stop();

    /// <summary>Time goes by while somebody plays.</summary>
    public void Play(TimeSpan time)
    {
        // Twelve minutes pass as steps of 5, 5 and 2, and the world catches up after each.
        while (time > TimeSpan.Zero)
        {
            var step = time < step_of_play ? time : step_of_play;
            time -= step;
            Clock.Turn(step);
            lock (World.Gate) World.MoveOn(somebody_asks: true);
        }
    }

    public void Dispose()
    {
        // A test also fails here if it leaves anything unsaved.
        Assert.Empty(World.Unsaved());
        Stop();
        Directory.Delete(Folder, recursive: true);
    }
}
