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
    GameServer? server;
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
        server?.Stop();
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
    void StartServer(params SocialNetwork[] requiredNetworks)
    {
        server = new(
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
    }

    /// <summary>The managers on the server who aren't played by the computer.</summary>
    IEnumerable<Manager> Humans => server!.World.Managers.Where(manager => !manager.IsComputer);

    /// <summary>Only managers who have signed in with a social network may play on this server.</summary>
    [Fact]
    public void Server_without_guests_asks_a_club_founded_offline_to_sign_in()
    {
        FoundClubOffline();
        using var network = new FakeSocialNetwork();
        StartServer(network.ToSocialNetwork(SocialNetwork.Google));

        driver.Tap("Join a league", until: "Join league"); // on the home page, which leads to another
        driver.Tap("Join league", until: "Connect with Google");
        Assert.Empty(Humans);

        driver.Tap("Connect with Google");
        driver.See("We've joined a league");
        Assert.Equal("Ann", Assert.Single(Humans).GoogleId);
    }

    [Fact]
    public void New_manager_is_told_that_the_server_does_not_answer()
    {
        driver.Tap("Create team");
        driver.Type("Niamh Brennan");

        driver.Tap("Found the club");

        driver.See("Your server isn't answering");
        driver.See($"No answer from http://127.0.0.1:{port}.");
    }

    [Fact]
    public void Club_can_still_be_founded_offline_after_closing_the_question()
    {
        driver.Tap("Create team");
        driver.Type("Niamh Brennan");
        driver.Tap("Found the club");
        driver.See("Your server isn't answering");
        driver.Press(Key.Escape);

        driver.Tap("Found the club");
        driver.Tap("Play on");
        driver.Tap("Enter your club");

        driver.See("Join a league");
    }

    /// <summary>The club is still there after a restart, but leagues are only on the right server.</summary>
    [Fact]
    public void Club_founded_offline_cannot_join_a_league_until_the_server_answers()
    {
        FoundClubOffline();
        RestartGame();

        driver.Tap("Join a league", until: "Join league");
        driver.Tap("Join league");

        driver.See("Your server isn't answering");
    }

    [Fact]
    public void Club_founded_offline_moves_to_the_server_when_it_joins_a_league()
    {
        FoundClubOffline();
        StartServer();

        JoinLeague();

        Assert.False(IsPlayingOffline);
        int clubId = Assert.Single(Humans).ClubId;
        Assert.Equal(server!.World.Clubs[clubId].Name, game.Manager.TeamName);
    }

    /// <summary>Whether the game uses its own fallback server instead of the one on the network.</summary>
    bool IsPlayingOffline => fallbackServer.IsActive;

    [Fact]
    public void Manager_can_try_again_to_join_a_league_once_the_server_answers()
    {
        FoundClubOffline();
        driver.Tap("Join a league", until: "Join league");
        driver.Tap("Join league");
        driver.See("Your server isn't answering");
        driver.Tap("Close");

        StartServer();
        driver.Tap("Join league");

        driver.See("We've joined a league");
    }

    /// <summary>A club that was founded offline moves to the server when it joins a league.</summary>
    [Fact]
    public void Club_that_has_moved_to_the_server_is_still_there_after_a_restart()
    {
        FoundClubOffline();
        StartServer();
        JoinLeague();
        string clubName = game.Manager.TeamName;

        RestartGame();

        driver.See("League match");
        Assert.Equal(clubName, game.Manager.TeamName);
        Assert.False(IsPlayingOffline);
    }

    /// <summary>The world is archived in the background, which takes longer than closing the game.</summary>
    [Fact]
    public void World_on_this_machine_is_archived_even_if_the_game_is_closed_at_once()
    {
        FoundClubOffline();

        fallbackServer.Archive();
        fallbackServer.Dispose();

        Assert.Equal(["moved"], Directory.GetDirectories(folder).Select(Path.GetFileName));
    }

    /// <summary>Founds a club while the server is down, and enters it.</summary>
    void FoundClubOffline()
    {
        driver.Tap("Create team");
        driver.Type("Niamh Brennan");
        driver.Tap("Found the club");
        driver.Tap("Play on");
        driver.Tap("Enter your club");
        driver.See("Join a league");
    }

    void JoinLeague()
    {
        driver.Tap("Join a league", until: "Join league");
        driver.Tap("Join league");
        driver.See("We've joined a league");
    }
}
