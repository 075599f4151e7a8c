/*
 * Plays the desktop game against a StandIn while no server answers, then starts a real GameServer
 * and checks that the club moves there. Start builds a StandIn and a GameManager and returns the
 * game with a Play, through which the tests tap, type and read the screen. The game asks for the
 * address made from port, where nothing listens until a test starts its GameServer.
 */
using Vantrel.Core;
using Vantrel.Desktop;
using Vantrel.Server;
using Vantrel.Server.Tests;

namespace Vantrel.Game.Tests;

/// <summary>
/// xUnit creates a new instance for each test, so the tests share no folder, preferences or port,
/// only the static web client.
/// </summary>
public sealed class StandInTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("meanwhile").FullName;
    readonly MemoryPreferences preferences = new();
    readonly int port = Stage.Tests.LocalServer.FreePort();
    static readonly HttpClient web = new();
    /// <summary>
    /// Start assigns this, so a test has to call Start before Dispose runs; after a restart it
    /// holds the newest one.
    /// </summary>
    StandIn standIn = null!;

    public void Dispose()
    {
        standIn.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    (GameManager Game, Play Play) Start()
    {
        string wanted = $"http://127.0.0.1:{port}";
        // The token is read from preferences at each call, so one that was stored there before a
        // restart is used again.
        var identity = new ApiIdentity
        {
            GameServer = wanted, AnalyticsServer = wanted, GeolocationService = "", DeviceId = "device", DeviceType = "test",
            AuthToken = preferences.AuthToken,
        };
        // The callback overwrites both addresses with the Url it gets. A later Start builds a new
        // identity from port, and so begins with the wanted address again.
        standIn = new(folder, identity, preferences, own => identity.GameServer = identity.AnalyticsServer = own.Url, _ => { });
        // OpenLink fetches the page over HTTP instead of showing a browser, and any 2xx status
        // counts as opened. Serve yields null once standIn.Plays is false.
        var game = new GameManager(new()
        {
            Preferences = preferences, Identity = identity, Http = new(TimeSpan.FromSeconds(20)), Dice = new(7), StandIn = standIn,
            OpenLink = async page => (await web.GetAsync(page)).IsSuccessStatusCode,
            Serve = () => standIn.Plays ? standIn.Serve() : Task.FromResult<string?>(null),
        });
        var play = new Play(game);
        play.Screen.Guarded(() => game.Go(new ToLanding()));
        return (game, play);
    }

    [Fact]
    public void Server_without_guests_asks_a_club_founded_offline_to_sign_in()
    {
        foreach (string told in (string[])["ftue_step_number", "first_steps_told", "ftue_completed"]) preferences.SetInt(told, 1);
        var (game, play) = Start();
        play.Tap("Create team");
        play.Type("Niamh Brennan");
        play.Tap("Found the club");
        play.Tap("Play on");
        play.Tap("Enter your club");
        play.Tap("Join a league", wanted: "Join league");

        using var network = new SampleNetwork();
        // Port is the one the game has been asking for since Start, so the running game can reach
        // this server without a restart.
        var server = new GameServer(new()
        {
            Folder = Path.Combine(folder, "server"), Seed = 7, Port = port, Networks = [network.As(SocialNetwork.Google)], WelcomesGuests = false,
        });
        server.Start();
        try
        {
            play.Tap("Join league", wanted: "Connect with Google");
            // Asking to join must not create a manager on the server before the sign-in.
            Assert.DoesNotContain(server.World.Managers, one => !one.IsComputer);
            play.Tap("Connect with Google");
            play.See("We play in a league now");
            Assert.Equal("Ann", server.World.Managers.Single(one => !one.IsComputer).GoogleId);
        }
        finally
        {
            // Stops even after a failed assertion, and before Dispose deletes the folder that
            // contains the server's own.
            server.Stop();
        }
    }

    [Fact]
    public void Club_founded_while_the_server_is_down_moves_to_the_server_later()
    {
        foreach (string told in (string[])["ftue_step_number", "first_steps_told", "ftue_completed"]) preferences.SetInt(told, 1);
        var (game, play) = Start();
        play.Tap("Create team");
        play.Type("Niamh Brennan");
        play.Tap("Found the club");
        play.See("Your server isn't answering");
        play.See($"Nobody answers at http://127.0.0.1:{port}.");
        // Escape closes the message, and the second press on the same button then founds the club.
        play.Press(Key.Escape);
        play.Tap("Found the club");
        play.Tap("Play on");
        play.Tap("Enter your club");
        play.See("Join a league");

        // after a restart, the manager still has the club
        standIn.Dispose();
        (game, play) = Start();
        play.Tap("Join a league", wanted: "Join league");
        play.Tap("Join league");
        play.See("Your server isn't answering");
        play.Tap("Close");

        var server = new GameServer(new() { Folder = Path.Combine(folder, "server"), Seed = 7, Port = port });
        server.Start();
        try
        {
            play.Tap("Join league");
            play.See("We play in a league now");
            Assert.False(standIn.Plays);
            // Single also fails if the move created a second human manager.
            string club = server.World.Clubs[server.World.Managers.Single(one => !one.IsComputer).ClubId].Name;
            Assert.Equal(club, game.Manager.TeamName);

            // after another restart, the club comes from the server
            standIn.Dispose();
            (game, play) = Start();
            play.See("League match");
            Assert.Equal(club, game.Manager.TeamName);
        }
        finally
        {
            server.Stop();
        }
    }
}
