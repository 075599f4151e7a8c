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

    /// <summary>Enters the new club, and checks that the server knows it by these names.</summary>
    void ExpectClub(string managerName, string teamName)
    {
        driver.EnterClub();
        Assert.Equal(managerName, game.Manager.UserName);
        Assert.Equal(teamName, game.Manager.TeamName);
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
        string suggestedManagerName = Form.ManagerName.Hint;
        string suggestedTeamName = Form.TeamName.Hint;

        EnterText(Form.ManagerName, managerName);
        EnterText(Form.TeamName, teamName);
        driver.Tap("Found the club");

        ExpectClub(
            managerName == "" ? suggestedManagerName : managerName,
            teamName == "" ? suggestedTeamName : teamName
        );
    }

    [Fact]
    public void Manager_can_ask_for_another_club_name()
    {
        driver.Tap("Create team");
        driver.See("Found your club");
        string firstSuggestion = Form.TeamName.Hint;

        driver.Tap(Form.SuggestNameButton);

        Assert.NotEqual("", Form.TeamName.Text);
        Assert.NotEqual(firstSuggestion, Form.TeamName.Text);
    }

    /// <summary>Suggested names begin with a place in the region.</summary>
    [Fact]
    public void Suggested_club_name_follows_the_region()
    {
        driver.Tap("Create team");
        driver.See("Found your club");
        driver.Tap(Form.SuggestNameButton);
        string oldName = Form.TeamName.Text;
        string oldRegion = Form.RegionField.Value;
        var country = Countries.Create().Find(country => country.Name == Form.CountryField.Value)!;
        string newRegion = country.Regions.First(region => region.Name != oldRegion).Name;

        driver.Tap(Form.RegionField);
        driver.Tap(newRegion);
        driver.WaitUntil(() => Form.RegionField.Value == newRegion);
        string newName = Form.TeamName.Text;
        Assert.NotEqual(oldName.Split(' ')[0], newName.Split(' ')[0]);

        // choosing the same region again changes nothing
        driver.Tap(Form.RegionField);
        driver.See("Select region");
        driver.Press(Key.Enter);
        driver.DontSee("Select region");
        Assert.Equal(newName, Form.TeamName.Text);
    }

    [Fact]
    public void Signup_form_reports_invalid_names_until_they_are_corrected()
    {
        CreateClub("Niamh Brennan", "_Hawks");
        driver.See("Team name must start");
        driver.Tap(Form.SuggestNameButton);
        driver.DontSee("Team name must start");
        string teamName = Form.TeamName.Text;

        EnterText(Form.ManagerName, "big__boss");
        driver.See("Username may consist of A-z");
        EnterText(Form.ManagerName, "Al");
        driver.DontSee("Username may");

        // a name may still grow while the manager types, so it is too short only when the form is submitted
        driver.Press(Key.Enter);
        driver.DontSee("needs at least 3 characters");
        driver.Press(Key.Enter);
        driver.See("needs at least 3 characters");

        driver.Type("Alice");
        driver.Press(Key.Enter);
        driver.Press(Key.Enter);
        ExpectClub("Alice", teamName);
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
    public void Second_club_founded_without_a_connection_survives_a_restart()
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
    public void Signup_form_is_filled_in_as_before_after_a_restart()
    {
        const int Crest = 11;
        driver.Tap("Create team");
        driver.See("Found your club");
        EnterText(Form.ManagerName, "Niamh Brennan");
        Form.Logos.Select(Crest);
        string suggestedName = Form.TeamName.Hint;

        StartGame((MemoryPreferences)game.Preferences);
        driver.Tap("Create team");

        driver.See("Niamh Brennan");
        Assert.Equal(Crest, Form.Logos.SelectedIndex);
        Assert.Equal(suggestedName, Form.TeamName.Hint);
    }

    [Fact]
    public void Submitted_form_is_sent_after_a_restart_if_there_was_no_connection()
    {
        driver.Tap("Create team");
        driver.See("Found your club");
        EnterText(Form.ManagerName, "Niamh Brennan");
        EnterText(Form.TeamName, "Harbour Hawks");
        Form.Logos.Select(11);
        server.Stop();
        driver.Tap("Found the club");
        driver.See("No connection");

        StartServer();
        StartGame((MemoryPreferences)game.Preferences);

        ExpectClub("Niamh Brennan", "Harbour Hawks");
        // crests are numbered from 1
        Assert.Equal("logo_12", game.Manager.ClubLogoUrl);
    }

    [Fact]
    public void Presentation_of_a_new_club_returns_until_the_club_is_entered()
    {
        var preferences = (MemoryPreferences)game.Preferences;
        CreateClub("Niamh Brennan", "Harbour Hawks");
        driver.See("Your budget");

        RestartGame();
        driver.See("Your budget");
        driver.EnterClub();

        RestartGame();
        driver.See("To do");

        void RestartGame()
        {
            StartGame(preferences);
            driver.Screen.RunGuarded(() => game.Go(new ToLanding()));
        }
    }

    [Fact]
    public void Country_can_be_chosen_with_the_keyboard()
    {
        driver.Tap("Create team");
        driver.See("Found your club");
        string country = Form.CountryField.Value;
        driver.Tap("Country");
        driver.See("Select country");

        PressKeys(Key.Up, Key.Right, Key.Enter);

        driver.DontSee("Select country");
        Assert.NotEqual("Sri Lanka", country);
        Assert.Equal("Sri Lanka", Form.CountryField.Value);
    }

    [Fact]
    public void Region_can_be_chosen_with_the_keyboard()
    {
        driver.Tap("Create team");
        driver.See("Found your club");
        var country = Countries.Create().Find(country => country.Name == Form.CountryField.Value)!;
        string region = Form.RegionField.Value;
        driver.Tap("Region");
        driver.See("Select region");
        driver.Wait(.3);

        bool isLast = region == country.Regions[^1].Name;
        PressKeys(isLast ? Key.Up : Key.Down, Key.Enter);

        driver.DontSee("Select region");
        Assert.NotEqual(region, Form.RegionField.Value);
    }

    [Fact]
    public void Crest_can_be_chosen_with_the_keyboard()
    {
        const int CrestsPerRow = 3;
        driver.Tap("Create team");
        driver.See("Found your club");
        int crest = Form.Logos.SelectedIndex;
        driver.Tap(Form.AllLogos);
        driver.See("Select logo");

        PressKeys(Key.Up, Key.Left, Key.Enter);

        driver.DontSee("Select logo");
        Assert.Equal(crest - CrestsPerRow - 1, Form.Logos.SelectedIndex);
    }

    void PressKeys(params Key[] keys)
    {
        foreach (var key in keys)
            driver.Press(key);
    }

    /// <summary>Creates a club, and opens the form that protects it with an e-mail address and a password.</summary>
    PasswordSettings OpenPasswordForm()
    {
        CreateClub("Niamh Brennan", "Harbour Hawks");
        ExpectClub("Niamh Brennan", "Harbour Hawks");
        driver.Tap("Keep your club safe");
        driver.See("Repeat new password");
        return game.FindDeep<SettingsView>()!.Password;
    }

    void EnterLogin(PasswordSettings form, string email, string password, string repeatedPassword)
    {
        EnterText(form.Email, email);
        EnterText(form.NewPassword, password);
        EnterText(form.ConfirmNewPassword, repeatedPassword);
        driver.Tap("Save");
    }

    [Fact]
    public void Password_form_says_what_is_wrong_until_it_can_be_saved()
    {
        var form = OpenPasswordForm();
        driver.Tap("Save");
        driver.See("Please enter a valid e-mail address!");

        EnterLogin(form, "niamh@example.com", "six", "six");
        driver.See("Your password needs at least");

        EnterLogin(form, "niamh@example.com", "six wickets", "six wicket");
        driver.See("Passwords don't match!");

        // the field with the mistake has the focus
        driver.Type("s");
        driver.Tap("Save");
        driver.See("Your club is safe");
        driver.See("Current password");
    }

    [Fact]
    public void Manager_can_log_in_on_another_machine_with_email_and_password()
    {
        const string Address = "niamh@example.com";
        EnterLogin(OpenPasswordForm(), Address, "six wickets", "six wickets");
        driver.See("Your club is safe");

        StartGame(new());
        driver.Tap("Log in");
        driver.Tap("Yes");
        var popup = game.FindDeep<SigninPopup>(popup => popup.IsVisible)!;
        driver.Wait(.3);
        driver.Tap(popup.LoginButton);
        driver.See("Please enter a valid e-mail address!");

        // the address that the manager enters in the other popup is kept
        driver.Tap(popup.ForgotPassword);
        EnterText(game.FindDeep<ForgotPasswordPopup>()!.LoginEmailField, Address);
        driver.Press(Key.Escape);
        driver.Wait(1);
        Assert.Equal(Address, popup.LoginEmailField.Text);

        EnterText(popup.LoginPasswordField, "five wickets");
        driver.Tap(popup.LoginButton);
        driver.See("Wrong e-mail address or password!");

        EnterText(popup.LoginPasswordField, "six wickets");
        driver.Press(Key.Enter);
        driver.WaitUntil(() => game.Server.IsSignedIn);
        ExpectClub("Niamh Brennan", "Harbour Hawks");
        driver.See("Protect your club");
    }

    [Fact]
    public void Profile_can_be_edited()
    {
        CreateClub("Niamh Brennan", "Harbour Hawks");
        ExpectClub("Niamh Brennan", "Harbour Hawks");
        driver.Screen.RunGuarded(() => game.Go(new ToSettings()));

        driver.Tap("City");
        driver.Type("Galway");
        driver.Tap("Save");
        driver.See("Saved!");

        driver.WaitUntil(() => game.FindDeep<SettingsView>()!.Profile.City.Value == "Galway");
    }

    /// <summary>Without a password, the manager couldn't log in again.</summary>
    [Fact]
    public void Manager_with_a_password_can_log_out()
    {
        EnterLogin(OpenPasswordForm(), "niamh@example.com", "six wickets", "six wickets");
        driver.See("Your club is safe");
        driver.Screen.RunGuarded(() => game.Go(new ToSettings()));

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
