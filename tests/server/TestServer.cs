namespace Vantrel.Server.Tests;

/// <summary>A server with a world of its own, and a game client that talks to it over the loopback address.</summary>
sealed class TestServer : IDisposable
{
    static readonly TimeSpan maxStep = TimeSpan.FromMinutes(5);

    public readonly string Folder = Directory.CreateTempSubdirectory("server").FullName;
    public readonly ManualClock Clock = new();
    public readonly List<string> LogLines = [];
    public readonly List<string> Events = [];
    public readonly GameClient Game = new();
    readonly bool sells,
        hasOperator,
        welcomesGuests;
    readonly IReadOnlyList<SocialNetwork> networks;
    GameServer server = null!;

    public TestServer(
        bool sells = true,
        bool hasOperator = false,
        IReadOnlyList<SocialNetwork>? networks = null,
        bool welcomesGuests = true
    )
    {
        this.sells = sells;
        this.hasOperator = hasOperator;
        this.welcomesGuests = welcomesGuests;
        this.networks = networks ?? [];
        Start();
    }

    public World World => server.World;

    public void Start()
    {
        server = new(
            new()
            {
                Folder = Folder,
                Seed = 7,
                Clock = Clock,
                SellsForPracticeMoney = sells,
                HasOperator = hasOperator,
                Networks = networks,
                WelcomesGuests = welcomesGuests,
                Log = LogLines.Add,
                LogEvent = Events.Add,
            }
        );
        server.Start();
        Game.ServerUrl = server.Url;
    }

    /// <summary>Runs a command as the server's operator, and returns its output.</summary>
    public string ExecuteCommand(string line) => server.ExecuteCommand(line);

    public void Stop() => server.Stop();

    /// <summary>Advances the clock and the world as if a manager were playing all the time.</summary>
    public void Advance(TimeSpan time)
    {
        while (time > TimeSpan.Zero)
        {
            var step = time < maxStep ? time : maxStep;
            time -= step;
            Clock.Advance(step);
            bool isBehind = true;
            while (isBehind)
                lock (World.Gate)
                    isBehind = World.RunDueTasks(isRequested: true) == TimeSpan.Zero;
        }
    }

    public void Dispose()
    {
        Assert.Empty(World.FindUnsavedChanges());
        Stop();
        Directory.Delete(Folder, recursive: true);
    }
}
