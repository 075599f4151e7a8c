using Vantrel.Core;
using Vantrel.Server;
using Vantrel.Server.Tests;
using Vantrel.Stage.Tests;

namespace Vantrel.Game.Tests;

/// <summary>What a manager can do who has just founded his club, with a server and a world of his own.</summary>
public abstract class ClubTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("club").FullName;
    readonly int port = LocalServer.FreePort();
    readonly MemoryPreferences preferences = new();

    /// <summary>The world's.</summary>
    private protected readonly HandClock clock = new();

    private protected GameServer server = null!;
    private protected GameManager game = null!;
    private protected Play play = null!;

    private protected World World => server.World;
    private protected Manager Manager => World.Managers.Single(manager => !manager.IsComputer);

    protected ClubTests()
    {
        StartServer();
        OpenGame();
        play.Tap("Create team");
        play.Tap("Found the club");
        play.Until(() => game.getCurrentPageLayoutController() != null);
    }

    /// <summary>Opens the program, for the first time or once more.</summary>
    protected void OpenGame()
    {
        game = Games.New(server.Url, preferences);
        play = new(game, GetType().Name);
        play.Screen.Guarded(() => game.gotoLandingPage());
    }

    /// <summary>Brings the server up or, after it was stopped, back to where it was.</summary>
    protected void StartServer()
    {
        server = new(new() { Folder = folder, Seed = 7, Port = port, Clock = clock, WaitsForManagers = false });
        server.Start();
    }

    /// <summary>A busy machine may take seconds for an answer. They are no seconds of the game.</summary>
    protected void AwaitAnswers()
    {
        if (!game.IsAsking) return;
        SpinWait.SpinUntil(() => !game.IsAsking, TimeSpan.FromSeconds(20));
        // they come to the screen a moment later
        Thread.Sleep(20);
    }

    public void Dispose()
    {
        server.Stop();
        Directory.Delete(folder, recursive: true);
        GC.SuppressFinalize(this);
    }
}
