using Vantrel.Core;
using Vantrel.Look;
using Vantrel.Server;
using Vantrel.Stage.Tests;

namespace Vantrel.Game.Tests;

/// <summary>Tests signing up, with and without interruptions, and logging in on another machine.</summary>
public sealed class SignupPageTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("account").FullName;
    GameServer server = null!;
    GameManager game = null!;
    ScreenDriver driver = null!;

    public SignupPageTests()
    {
        StartServer();
        StartGame(new());
    }

    readonly int port = TestHttpServer.FindFreePort();

    void StartServer()
    {
        server = new(
            new()
            {
                Folder = folder,
                Port = port,
                Seed = 7,
                HasOperator = true,
            }
        );
        server.Start();
    }

    /// <summary>Starts the game with the preferences that an earlier run has saved.</summary>
    void StartGame(MemoryPreferences preferences)
    {
        game = TestGames.Create(server.Url, preferences);
        driver = new(game);
        driver.Screen.RunGuarded(() => game.Go(game.Account.OfflineClub.Data == null ? new ToLogin() : new ToSignup()));
        driver.Wait(.3);
    }

    SignupView Form => game.FindDeep<SignupView>(view => view.IsVisible)!;

    void EnterText(TextField field, string text)
    {
        driver.Tap(field);
        driver.Press(Key.A, command: true);
        driver.Press(Key.Backspace);
        driver.Type(text);
    }

    void CreateClub(string managerName, string teamName)
    {
        driver.Tap("Create team");
        driver.See("Found your club");
        EnterText(Form.ManagerName, managerName);
        EnterText(Form.TeamName, teamName);
        driver.Tap("Found the club");
    }

    void ExpectClub(string managerName, string teamName)
    {
        driver.EnterClub();
        Assert.Equal((managerName, teamName), (game.Manager.UserName, game.Manager.TeamName));
        Assert.NotNull(game.Preferences.AuthToken);
        Assert.Null(game.Account.OfflineClub.Data);
    }

    [Theory]
    [InlineData("Niamh Brennan", "Harbour Hawks")]
    [InlineData("", "Harbour Hawks")]
    [InlineData("Niamh Brennan", "")]
    [InlineData("", "")]
    public void Empty_names_become_the_suggested_ones_when_a_club_is_founded(string managerName, string teamName)
    {
        driver.Tap("Create team");
        driver.See("Found your club");
        string guest = Form.ManagerName.Hint;
        string suggested = Form.TeamName.Hint;
        EnterText(Form.ManagerName, managerName);
        EnterText(Form.TeamName, teamName);
        driver.Tap("Found the club");
        ExpectClub(managerName == "" ? guest : managerName, teamName == "" ? suggested : teamName);
    }

    [Fact]
    public void Suggested_club_name_can_be_rerolled_and_follows_the_region()
    {
        driver.Tap("Create team");
        driver.See("Found your club");
        string seen = Form.TeamName.Hint;
        driver.Tap(Form.SuggestNameButton);
        Assert.DoesNotContain(Form.TeamName.Text, new[] { seen, "" });

        string home = Form.RegionField.Value;
        string suggested = Form.TeamName.Text;
        driver.Tap(Form.RegionField);
        driver.Tap(
            Countries
                .Create()
                .Find(country => country.Name == Form.CountryField.Value)!
                .Regions.First(region => region.Name != home)
                .Name
        );
        driver.WaitUntil(() => Form.RegionField.Value != home);
        Assert.NotEqual(suggested.Split(' ')[0], Form.TeamName.Text.Split(' ')[0]);

        suggested = Form.TeamName.Text;
        driver.Tap(Form.RegionField);
        driver.See("Select region");
        driver.Press(Key.Enter);
        driver.DontSee("Select region");
        Assert.Equal(suggested, Form.TeamName.Text);
    }

    [Fact]
    public void Signup_form_reports_invalid_names_until_they_are_corrected()
    {
        CreateClub("Niamh Brennan", "_Hawks");
        driver.See("Team name must start");
        driver.Tap(Form.SuggestNameButton);
        driver.DontSee("Team name must start");
        string suggested = Form.TeamName.Text;

        EnterText(Form.ManagerName, "big__boss");
        driver.See("Username may consist of A-z");
        EnterText(Form.ManagerName, "Al");
        driver.DontSee("Username may");
        driver.Press(Key.Enter);
        driver.DontSee("needs at least 3 characters");
        driver.Press(Key.Enter);
        driver.See("needs at least 3 characters");

        driver.Type("Alice");
        driver.Press(Key.Enter);
        driver.Press(Key.Enter);
        ExpectClub("Alice", suggested);
    }

    [Fact]
    public void Going_back_while_signing_up_lets_the_manager_change_the_club()
    {
        CreateClub("Niamh Brennan", "Harbour Hawks");
        driver.See("Signed");
        driver.Press(Key.Escape);
        CreateClub("Niamh Brennan", "Harbour Kites");
        ExpectClub("Niamh Brennan", "Harbour Kites");
    }

    [Fact]
    public void Names_taken_by_other_managers_are_refused_and_can_be_changed()
    {
        CreateClub("Niamh Brennan", "Harbour Hawks");
        ExpectClub("Niamh Brennan", "Harbour Hawks");

        StartGame(new());
        CreateClub("niamh brennan", "Harbour Hawks");
        driver.See("There is already a manager called Niamh Brennan");
        EnterText(Form.ManagerName, "Orla");
        driver.Tap("Found the club");
        driver.See("There is already a team called Harbour Hawks");
        EnterText(Form.TeamName, "Harbour Kites");
        driver.Tap("Found the club");
        ExpectClub("Orla", "Harbour Kites");
    }

    [Fact]
    public void Founding_a_club_can_be_retried_when_the_server_is_back()
    {
        server.Stop();
        CreateClub("Niamh Brennan", "Harbour Hawks");
        driver.Tap("OK");
        driver.See("Found the club");

        StartServer();
        driver.Tap("Found the club");
        ExpectClub("Niamh Brennan", "Harbour Hawks");
    }

    [Fact]
    public void A_second_club_founded_without_a_connection_survives_a_restart()
    {
        CreateClub("Niamh Brennan", "Harbour Hawks");
        ExpectClub("Niamh Brennan", "Harbour Hawks");
        driver.Screen.RunGuarded(() => game.Go(new ToLogin()));
        server.Stop();
        CreateClub("Orla Keane", "Harbour Kites");
        driver.See("No connection");

        StartServer();
        StartGame((MemoryPreferences)game.Preferences);
        ExpectClub("Orla Keane", "Harbour Kites");
    }

    [Fact]
    public void Signup_continues_where_it_was_after_the_game_was_closed()
    {
        var disk = (MemoryPreferences)game.Preferences;
        driver.Tap("Create team");
        driver.See("Found your club");
        EnterText(Form.ManagerName, "Niamh Brennan");
        Form.Logos.Select(11);
        string suggested = Form.TeamName.Hint;

        StartGame(disk);
        driver.Tap("Create team");
        driver.See("Niamh Brennan");
        Assert.Equal((11, suggested), (Form.Logos.SelectedIndex, Form.TeamName.Hint));
        EnterText(Form.TeamName, "Harbour Hawks");
        server.Stop();
        driver.Tap("Found the club");
        driver.See("No connection");

        StartServer();
        StartGame(disk);
        ExpectClub("Niamh Brennan", "Harbour Hawks");
        Assert.Equal("logo_12", game.Manager.ClubLogoUrl);
    }

    [Fact]
    public void Presentation_of_a_new_club_returns_until_the_club_is_entered()
    {
        var disk = (MemoryPreferences)game.Preferences;
        CreateClub("Niamh Brennan", "Harbour Hawks");
        driver.See("Your budget");
        StartAgain();
        driver.See("Your budget");
        driver.EnterClub();
        StartAgain();
        driver.See("To do");

        void StartAgain()
        {
            StartGame(disk);
            driver.Screen.RunGuarded(() => game.Go(new ToLanding()));
        }
    }

    [Fact]
    public void Country_region_and_crest_can_be_chosen_with_the_keyboard_alone()
    {
        driver.Tap("Create team");
        driver.See("Found your club");
        driver.Tap("Country");
        driver.See("Select country");
        foreach (var key in (Key[])[Key.Up, Key.Right, Key.Enter])
            driver.Press(key);
        driver.DontSee("Select country");
        Assert.Equal("Sri Lanka", Form.CountryField.Value);

        string region = Form.RegionField.Value;
        driver.Tap("Region");
        driver.See("Select region");
        driver.Wait(.3);
        driver.Press(region == "Uva Province" ? Key.Up : Key.Down);
        driver.Press(Key.Enter);
        driver.DontSee("Select region");
        Assert.NotEqual(region, Form.RegionField.Value);

        int crest = Form.Logos.SelectedIndex;
        driver.Tap(Form.AllLogos);
        driver.See("Select logo");
        foreach (var key in (Key[])[Key.Up, Key.Left, Key.Enter])
            driver.Press(key);
        driver.DontSee("Select logo");
        Assert.Equal(crest - 4, Form.Logos.SelectedIndex);
    }

    [Fact]
    public void Manager_can_log_in_on_another_machine_with_email_and_password()
    {
        CreateClub("Niamh Brennan", "Harbour Hawks");
        ExpectClub("Niamh Brennan", "Harbour Hawks");
        driver.Tap("Keep your club safe");
        driver.See("Repeat new password");
        var account = game.FindDeep<SettingsView>()!.Password;
        driver.Tap("Save");
        driver.See("Please enter a valid e-mail address!");
        EnterText(account.Email, "niamh@exmaple.com");
        EnterText(account.NewPassword, "six");
        EnterText(account.ConfirmNewPassword, "six");
        driver.Tap("Save");
        driver.See("Your password needs at least");
        EnterText(account.Email, "niamh@example.com");
        EnterText(account.NewPassword, "six wickets");
        EnterText(account.ConfirmNewPassword, "six wicket");
        driver.Tap("Save");
        driver.See("Passwords don't match!");
        driver.Type("s");
        driver.Tap("Save");
        driver.See("Your club is safe");
        driver.See("Current password");

        StartGame(new());
        driver.Tap("Log in");
        driver.Tap("Yes");
        var popup = game.FindDeep<SigninPopup>(popup => popup.IsVisible)!;
        driver.Wait(.3);
        driver.Tap(popup.LoginButton);
        driver.See("Please enter a valid e-mail address!");
        driver.Tap(popup.ForgotPassword);
        EnterText(game.FindDeep<ForgotPasswordPopup>()!.LoginEmailField, "niamh@example.com");
        driver.Press(Key.Escape);
        driver.Wait(1);
        EnterText(popup.LoginPasswordField, "five wickets");
        driver.Tap(popup.LoginButton);
        driver.See("Wrong e-mail address or password!");
        Assert.Equal("niamh@example.com", popup.LoginEmailField.Text);

        EnterText(popup.LoginPasswordField, "six wickets");
        driver.Press(Key.Enter);
        driver.WaitUntil(() => game.Server.IsSignedIn);
        ExpectClub("Niamh Brennan", "Harbour Hawks");

        driver.See("Protect your club");
        driver.Screen.RunGuarded(() => game.Go(new ToSettings()));
        driver.Tap("City");
        driver.Type("Galway");
        driver.Tap("Save");
        driver.See("Saved!");
        driver.WaitUntil(() => game.FindDeep<SettingsView>()!.Profile.City.Value == "Galway");
        driver.Tap("Log out");
        driver.Tap("Yes");
        driver.See("Welcome back");
        Assert.False(game.Server.IsSignedIn);
        Assert.Null(game.Preferences.AuthToken);
    }

    public void Dispose()
    {
        server.Stop();
        Directory.Delete(folder, recursive: true);
    }
}
