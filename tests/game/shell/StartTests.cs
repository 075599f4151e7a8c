/*
 * Runs the whole program over a temporary folder and checks what a restart keeps, how a missing
 * server is met and how Escape works. Start builds the preferences, the machine and the driver of
 * its game in that order. Close disposes the machine before the preferences, so Close followed by
 * Start is a restart on the same stored data. A test has to call Start, because Dispose closes the
 * last machine before it deletes the folder.
 */
using Vantrel.Desktop;
using Vantrel.Server;
using Vantrel.Stage.Tests;

namespace Vantrel.Game.Tests;

/// <summary>The whole program without its window: what is stored, the server inside it, and the game.</summary>
public sealed class StartTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("start").FullName;
    StoredPreferences preferences = null!;
    Machine machine = null!;
    Play play = null!;

    bool quit;

    GameManager Game => machine.Game;

    /// <param name="server">Without one, the program runs its own.</param>
    void Start(string? server = null)
    {
        preferences = new(folder, _ => { });
        machine = new(folder, preferences, server, () => quit = true, audible: false);
        play = new(Game);
        play.Screen.Guarded(() => Game.gotoLandingPage());
    }

    void Close()
    {
        machine.Dispose();
        preferences.Dispose();
    }

    void FoundClub()
    {
        play.Tap("Create team");
        play.Tap("Found the club");
        AtHome();
    }

    void AtHome() => play.Until(() => Game.getCurrentPageLayoutController()?.active_content_panel_instance?.Template == "NewDashboardPage");

    [Fact]
    public void Whoever_has_a_club_is_in_it_at_the_next_start()
    {
        Start();
        FoundClub();
        // Game follows the machine field, so the first session's user has to be held here before
        // Start replaces the machine.
        var founded = Game.current_user_data!;
        Close();

        Start();
        AtHome();
        Assert.Equal((founded.user_id, founded.team_name), (Game.current_user_data!.user_id, Game.current_user_data.team_name));
    }

    [Fact]
    public void A_server_that_is_gone_is_waited_for()
    {
        // The port is chosen once, so that the second server answers at the address the program
        // was started with.
        int port = LocalServer.FreePort();
        var server = Serve();
        Start(server.Url);
        FoundClub();
        Close();
        server.Stop();

        Start(server.Url);
        play.See("No connection");
        play.Tap("Retry");
        play.See("No connection");
        server = Serve();
        play.Tap("Retry");
        AtHome();
        server.Stop();

        // Each call builds a new server over the same folder and port, so the club founded on the
        // first is known to the second.
        GameServer Serve()
        {
            var server = new GameServer(new() { Folder = Path.Combine(folder, "elsewhere"), Port = port });
            server.Start();
            return server;
        }
    }

    [Fact]
    public void A_server_that_does_not_know_the_manager_any_more_sends_him_to_the_way_in()
    {
        preferences = new(folder, _ => { });
        preferences.setString("auth_token", "of another world");
        preferences.Dispose();
        Start();
        play.See("Please log in again!");
        play.See("Create team");
    }

    [Fact]
    public void Escape_leads_back_and_asks_before_it_quits()
    {
        Start();
        play.Tap("Create team");
        play.Press(Key.Escape);
        play.See("Log in");
        play.Press(Key.Escape);
        play.See("Exit Vantrel?");
        // This Escape only closes the question. The next one asks again, and quit stays false
        // until "Yes" is tapped.
        play.Press(Key.Escape);
        play.DontSee("Exit Vantrel?");
        Assert.False(quit);
        play.Press(Key.Escape);
        play.Tap("Yes");
        Assert.True(quit);
    }

    public void Dispose()
    {
        Close();
        Directory.Delete(folder, recursive: true);
    }
}
