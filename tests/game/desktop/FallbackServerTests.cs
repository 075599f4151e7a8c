using Vantrel.Core;
using Vantrel.Desktop;
using Vantrel.Server;
using Vantrel.Server.Tests;

namespace Vantrel.Game.Tests;

public sealed class FallbackServerTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("meanwhile").FullName;
    readonly MemoryPreferences preferences = new();
    readonly int port = Stage.Tests.TestHttpServer.FindFreePort();
    static readonly HttpClient web = new();
    FallbackServer fallbackServer = null!;

    public void Dispose()
    {
        fallbackServer.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    (GameManager Game, ScreenDriver Play) Start()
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
        var game = new GameManager(
            new()
            {
                Preferences = preferences,
                Identity = identity,
                Http = new(TimeSpan.FromSeconds(20)),
                Dice = new(7),
                FallbackServer = fallbackServer,
                OpenLink = async page => (await web.GetAsync(page)).IsSuccessStatusCode,
                EnsureServerStarted = () =>
                    fallbackServer.IsActive ? fallbackServer.EnsureStarted() : Task.FromResult<string?>(null),
            }
        );
        var driver = new ScreenDriver(game);
        driver.Screen.RunGuarded(() => game.Go(new ToLanding()));
        return (game, driver);
    }

    [Fact]
    public void Server_without_guests_asks_a_club_founded_offline_to_sign_in()
    {
        foreach (string key in (string[])["ftue_step_number", "first_steps_told", "ftue_completed"])
            preferences.SetInt(key, 1);
        var (game, driver) = Start();
        driver.Tap("Create team");
        driver.Type("Niamh Brennan");
        driver.Tap("Found the club");
        driver.Tap("Play on");
        driver.Tap("Enter your club");
        driver.Tap("Join a league", wanted: "Join league");

        using var network = new FakeSocialNetwork();
        var server = new GameServer(
            new()
            {
                Folder = Path.Combine(folder, "server"),
                Seed = 7,
                Port = port,
                Networks = [network.ToSocialNetwork(SocialNetwork.Google)],
                WelcomesGuests = false,
            }
        );
        server.Start();
        try
        {
            driver.Tap("Join league", wanted: "Connect with Google");
            Assert.DoesNotContain(server.World.Managers, manager => !manager.IsComputer);
            driver.Tap("Connect with Google");
            driver.See("We've joined a league");
            Assert.Equal("Ann", server.World.Managers.Single(manager => !manager.IsComputer).GoogleId);
        }
        finally
        {
            server.Stop();
        }
    }

    [Fact]
    public void Club_founded_while_the_server_is_down_moves_to_the_server_later()
    {
        foreach (string key in (string[])["ftue_step_number", "first_steps_told", "ftue_completed"])
            preferences.SetInt(key, 1);
        var (game, driver) = Start();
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

        // after a restart, the manager still has the club
        fallbackServer.Dispose();
        (game, driver) = Start();
        driver.Tap("Join a league", wanted: "Join league");
        driver.Tap("Join league");
        driver.See("Your server isn't answering");
        driver.Tap("Close");

        var server = new GameServer(
            new()
            {
                Folder = Path.Combine(folder, "server"),
                Seed = 7,
                Port = port,
            }
        );
        server.Start();
        try
        {
            driver.Tap("Join league");
            driver.See("We've joined a league");
            Assert.False(fallbackServer.IsActive);
            string club = server.World.Clubs[server.World.Managers.Single(manager => !manager.IsComputer).ClubId].Name;
            Assert.Equal(club, game.Manager.TeamName);

            // after another restart, the game gets the club from the server, not from the fallback
            fallbackServer.Dispose();
            (game, driver) = Start();
            driver.See("League match");
            Assert.Equal(club, game.Manager.TeamName);
        }
        finally
        {
            server.Stop();
        }
    }
}
