/*
 * Drives the game through its screens against a server that runs in the test, and checks how a
 * manager gets a club and returns to it. The constructor starts the server and a game with empty
 * preferences before each test. Calling Start again stands for restarting the game: with the old
 * preferences it is the same machine, with new ones another machine. Stopping the server and
 * calling Serve again stands for an outage. Most tests fill in the form with Found and end in
 * SeeClub, which checks the outcome in the game and its preferences.
 */
using Vantrel.Core;
using Vantrel.Look;
using Vantrel.Server;
using Vantrel.Stage.Tests;

namespace Vantrel.Game.Tests;

/// <summary>From the first start into a club, whatever comes between, and back into it from another machine.</summary>
public sealed class AccountTests : IDisposable
{
    /// <summary>
    /// Each server that a test starts gets this folder, and Dispose deletes it.
    /// </summary>
    readonly string folder = Directory.CreateTempSubdirectory("account").FullName;
    GameServer server = null!;
    GameManager game = null!;
    Play play = null!;

    public AccountTests()
    {
        Serve();
        Start(new());
    }

    /// <summary>
    /// Chosen once per test, before the constructor's body runs, so that a server started later has
    /// the address that a running game already uses.
    /// </summary>
    readonly int port = LocalServer.FreePort();

    /// <summary>
    /// Also called after server.Stop(), to bring the server back with the same folder and port.
    /// </summary>
    void Serve()
    {
        server = new(new() { Folder = folder, Port = port, Seed = 7 });
        server.Start();
    }

    /// <summary>Starts the game with what an earlier one has left on disk.</summary>
    void Start(MemoryPreferences preferences)
    {
        game = Games.New(server.Url, preferences);
        play = new(game);
        // Sign-up data that is still waiting on disk leads straight to signing up, otherwise the
        // game begins at the login page.
        play.Screen.Guarded(game.user_offline_data == null ? game.gotoLoginPage : game.gotoSignupPage);
        play.Wait(.3);
    }

    /// <summary>
    /// Searched anew on each use, because Start replaces the game. It is null while no sign-up form
    /// is shown.
    /// </summary>
    SignupView Form => game.FindDeep<SignupView>(view => view.Shown)!;

    /// <summary>
    /// Replaces what the field contains: selects it all, deletes it, then types. An empty text just
    /// leaves the field empty.
    /// </summary>
    void Write(Field field, string text)
    {
        play.Tap(field);
        play.Press(Key.A, command: true);
        play.Press(Key.Backspace);
        play.Type(text);
    }

    void Found(string user_name, string team_name)
    {
        play.Tap("Create team");
        play.See("Found your club");
        Write(Form.UserName, user_name);
        Write(Form.TeamName, team_name);
        play.Tap("Found the club");
    }

    /// <summary>
    /// Waits until the game is inside a club, then expects a stored token and no sign-up data left
    /// over, which would send the next start back to signing up.
    /// </summary>
    void SeeClub(string user_name, string team_name)
    {
        play.Until(() => game.getCurrentPageLayoutController() != null);
        Assert.Equal((user_name, team_name), (game.current_user_data!.user_name, game.current_user_data.team_name));
        Assert.NotEqual("", game.preferences.getString("auth_token"));
        Assert.Null(game.user_offline_data);
    }

    /// <summary>
    /// The hint of an empty field becomes the name, as in the last row, where both are suggested. A
    /// row with only the team name empty would fail, since the form then asks for one, as the next
    /// test shows.
    /// </summary>
    [Theory]
    [InlineData("Niamh Brennan", "Harbour Hawks")]
    [InlineData("", "Harbour Hawks")]
    [InlineData("", "")]
    public void A_new_manager_founds_his_club(string user_name, string team_name)
    {
        play.Tap("Create team");
        play.See("Found your club");
        // Read before the club is founded, while the form is still shown.
        var (guest, suggested) = (Form.UserName.Hint, Form.TeamName.Hint);
        Write(Form.UserName, user_name);
        Write(Form.TeamName, team_name);
        play.Tap("Found the club");
        SeeClub(user_name == "" ? guest : user_name, team_name == "" ? suggested : team_name);
    }

    [Fact]
    public void Names_are_checked_where_they_are_written()
    {
        Found("Niamh Brennan", "");
        play.See("Please enter team name!");
        play.Tap(Form.SuggestTeamName);
        play.DontSee("Please enter team name!");
        string suggested = Form.TeamName.Text;

        Write(Form.UserName, "big__boss");
        play.See("Username may consist of A-z");
        Write(Form.UserName, "Al");
        play.DontSee("Username may");
        play.Press(Key.Enter);
        play.See("minimum of 3 characters");

        // Typed behind the "Al" that is still in the field, which makes "Alice".
        play.Type("ice");
        play.Press(Key.Enter);
        SeeClub("Alice", suggested);
    }

    [Fact]
    public void A_name_that_another_manager_has_can_be_changed()
    {
        Found("Niamh Brennan", "Harbour Hawks");
        SeeClub("Niamh Brennan", "Harbour Hawks");

        // Empty preferences make this a second manager on the same server. Case doesn't count when
        // names are compared, and the message shows the first manager's spelling. The team name is
        // reported only after the user name is accepted.
        Start(new());
        Found("niamh brennan", "Harbour Hawks");
        play.See("There is already a manager called Niamh Brennan");
        Write(Form.UserName, "Orla");
        play.Tap("Found the club");
        play.See("There is already a team called Harbour Hawks");
        Write(Form.TeamName, "Harbour Kites");
        play.Tap("Found the club");
        SeeClub("Orla", "Harbour Kites");
    }

    [Fact]
    public void A_server_that_is_gone_gets_the_club_when_it_comes_back()
    {
        server.Stop();
        Found("Niamh Brennan", "Harbour Hawks");
        play.Tap("Retry");
        play.See("Found the club");

        Serve();
        play.Tap("Found the club");
        SeeClub("Niamh Brennan", "Harbour Hawks");
    }

    [Fact]
    public void A_club_that_follows_another_one_is_kept_like_the_first()
    {
        Found("Niamh Brennan", "Harbour Hawks");
        SeeClub("Niamh Brennan", "Harbour Hawks");
        play.Screen.Guarded(() => game.gotoLoginPage());
        server.Stop();
        Found("Orla Keane", "Harbour Kites");
        play.See("Retry");

        Serve();
        // Nothing is tapped after this start: the second club has to come from the preferences,
        // although the first one was signed in there before.
        Start((MemoryPreferences)game.preferences);
        SeeClub("Orla Keane", "Harbour Kites");
    }

    [Fact]
    public void A_game_that_ended_in_the_middle_goes_on_where_it_was()
    {
        var disk = (MemoryPreferences)game.preferences;
        play.Tap("Create team");
        play.See("Found your club");
        Write(Form.UserName, "Niamh Brennan");
        Form.Logos.Choose(11);

        // The first interruption comes before the club is founded, so "Create team" is tapped
        // again and the form still has its entries. The second comes after, and the game then
        // finishes by itself.
        Start(disk);
        play.Tap("Create team");
        play.See("Niamh Brennan");
        Assert.Equal(11, Form.Logos.Chosen);
        Write(Form.TeamName, "Harbour Hawks");
        server.Stop();
        play.Tap("Found the club");
        play.See("Retry");

        Serve();
        Start(disk);
        SeeClub("Niamh Brennan", "Harbour Hawks");
        // Logos are chosen by an index from 0 but named from 1, so 11 becomes logo_12.
        Assert.Equal("logo_12", game.current_user_data!.club_logo_url);
    }

    [Fact]
    public void A_manager_comes_back_with_mail_address_and_password()
    {
        Found("Niamh Brennan", "Harbour Hawks");
        SeeClub("Niamh Brennan", "Harbour Hawks");
        play.Screen.Guarded(game.gotoSettings);
        play.See("New password again");
        var account = game.FindDeep<SettingsView>()!;
        // Logging out isn't offered yet. It is at the end, once the account has a mail address and
        // password.
        Assert.False(account.Logout.Shown);
        play.Tap("Save");
        play.See("Please enter a valid email address!");
        Write(account.Email, "niamh@example.com");
        Write(account.NewPassword, "six wickets");
        Write(account.ConfirmNewPassword, "six wicket");
        play.Tap("Save");
        play.See("Passwords doesn't match!");
        // Completes "six wicket" in the field written last, so that both passwords match.
        play.Type("s");
        play.Tap("Save");
        play.See("Your password has been changed");

        Start(new());
        play.Tap("Log in");
        play.Tap("Yes");
        var popup = game.FindDeep<SigninPopup>(popup => popup.Shown)!;
        play.Wait(.3);
        play.Tap(popup.LoginButton);
        play.See("Please enter a valid email address!");
        Write(popup.LoginEmailField, "niamh@example.com");
        Write(popup.LoginPasswordField, "five wickets");
        play.Tap(popup.LoginButton);
        play.See("Wrong e-mail address or password!");
        Assert.Equal("niamh@example.com", popup.LoginEmailField.Text);

        Write(popup.LoginPasswordField, "six wickets");
        play.Press(Key.Enter);
        play.Until(() => game.SignedIn);
        SeeClub("Niamh Brennan", "Harbour Hawks");

        play.Screen.Guarded(game.gotoSettings);
        play.Tap("Log out");
        play.Tap("Yes");
        play.See("Create team");
        Assert.False(game.SignedIn);
        Assert.Equal("", game.preferences.getString("auth_token"));
    }

    public void Dispose()
    {
        // The server is stopped before the folder it was given is deleted.
        server.Stop();
        Directory.Delete(folder, recursive: true);
    }
}
