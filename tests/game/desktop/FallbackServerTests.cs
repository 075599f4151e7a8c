using Vantrel.Core;
using Vantrel.Desktop;
using Vantrel.Server;
using Vantrel.Server.Tests;

namespace Vantrel.Game.Tests;

/// <summary>
/// Tests a game that is set up for a server on the network while that server is down. The manager founds a club on the
/// game's own fallback server, and moves to the right one later.
/// </summary>
public sealed class FallbackServerTests : IDisposable
{
    static readonly HttpClient browser = new();

    readonly string folder = Directory.CreateTempSubdirectory("meanwhile").FullName;
    readonly MemoryPreferences preferences = new();
    readonly int port = Stage.Tests.TestHttpServer.FindFreePort();
    FallbackServer fallbackServer = null!;
    GameManager game = null!;
    ScreenDriver driver = null!;

    public FallbackServerTests()
    {
        // the manager has finished the tutorial
        foreach (string key in new[] { "ftue_step_number", "first_steps_told", "ftue_completed" })
            preferences.SetInt(key, 1);
        StartGame();
    }

    public void Dispose()
    {
        fallbackServer.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    void StartGame()
    {
        string address = $"http://127.0.0.1:{port}";
        var identity = new ApiIdentity
        {
            GameServer = address,
            AnalyticsServer = address,
            GeolocationService = "",
            DeviceId = "device",
            DeviceType = "test",
            AuthToken = preferences.AuthToken,
        };
        fallbackServer = new(
            folder,
            identity,
            preferences,
            own => identity.GameServer = identity.AnalyticsServer = own.Url,
            _ => { }
        );
        game = new(
            new()
            {
                Preferences = preferences,
                Identity = identity,
                Http = new(TimeSpan.FromSeconds(20)),
                Dice = new(7),
                FallbackServer = fallbackServer,
                OpenLink = async page => (await browser.GetAsync(page)).IsSuccessStatusCode,
                EnsureServerStarted = () =>
                    fallbackServer.IsActive ? fallbackServer.EnsureStarted() : Task.FromResult<string?>(null),
            }
        );
        driver = new(game);
        driver.Screen.RunGuarded(() => game.Go(new ToLanding()));
    }

    void RestartGame()
    {
        fallbackServer.Dispose();
        StartGame();
    }

    /// <summary>Starts the server that the game has been looking for.</summary>
    /// <param name="requiredNetworks">The networks with which managers can sign in. If there are any, guests can't
    /// play.</param>
    GameServer StartServer(params SocialNetwork[] requiredNetworks)
    {
        var server = new GameServer(
            new()
            {
                Folder = Path.Combine(folder, "server"),
                Seed = 7,
                Port = port,
                Networks = requiredNetworks,
                WelcomesGuests = requiredNetworks.Length == 0,
            }
        );
        server.Start();
        return server;
    }

    static IEnumerable<Manager> HumansOn(GameServer server) =>
        server.World.Managers.Where(manager => !manager.IsComputer);

    [Fact]
    public void Server_without_guests_asks_a_club_founded_offline_to_sign_in()
    {
        driver.Tap("Create team");
        driver.Type("Niamh Brennan");
        driver.Tap("Found the club");
        driver.Tap("Play on");
        driver.Tap("Enter your club");
        driver.Tap("Join a league", wanted: "Join league");

        using var network = new FakeSocialNetwork();
        var server = StartServer(network.ToSocialNetwork(SocialNetwork.Google));
        try
        {
            driver.Tap("Join league", wanted: "Connect with Google");
            Assert.Empty(HumansOn(server));

            driver.Tap("Connect with Google");
            driver.See("We've joined a league");
            Assert.Equal("Ann", Assert.Single(HumansOn(server)).GoogleId);
        }
        finally
        {
            server.Stop();
        }
    }

    [Fact]
    public void Club_founded_while_the_server_is_down_moves_to_the_server_later()
    {
        driver.Tap("Create team");
        driver.Type("Niamh Brennan");
        driver.Tap("Found the club");
        driver.See("Your server isn't answering");
        driver.See($"No answer from http://127.0.0.1:{port}.");
        driver.Press(Key.Escape);
        driver.Tap("Found the club");
        driver.Tap("Play on");
        driver.Tap("Enter your club");
        driver.See("Join a league");

        // after a restart, the manager still has the club, but leagues need the server
        RestartGame();
        driver.Tap("Join a league", wanted: "Join league");
        driver.Tap("Join league");
        driver.See("Your server isn't answering");
        driver.Tap("Close");

        var server = StartServer();
        try
        {
            driver.Tap("Join league");
            driver.See("We've joined a league");
            Assert.False(fallbackServer.IsActive);
            string clubName = server.World.Clubs[Assert.Single(HumansOn(server)).ClubId].Name;
            Assert.Equal(clubName, game.Manager.TeamName);

            // after another restart, the game gets the club from the server, not from the fallback
            RestartGame();
            driver.See("League match");
            Assert.Equal(clubName, game.Manager.TeamName);
        }
        finally
        {
            server.Stop();
        }
    }
}
