/*
 * Runs a real game server and a game against it, and plays through signup and login by tapping and
 * typing. Each test gets its own folder, port, server and game from the constructor, and Dispose
 * removes them. StartGame replaces the game and its driver: with empty preferences it acts as
 * another machine, with those of the running game as a restart. StopServer-like interruptions are
 * made by stopping the server and calling StartServer again. Most tests fill in the form with
 * CreateClub or EnterText and end with ExpectClub, which enters the club and compares the names.
 */
using Vantrel.Core;
using Vantrel.Look;
using Vantrel.Server;
using Vantrel.Stage.Tests;

namespace Vantrel.Game.Tests;

/// <summary>Tests signing up, with and without interruptions, and logging in on another machine.</summary>
public sealed class SignupPageTests : IDisposable
{
    /// <summary>
    /// Passed to every server that a test starts, and deleted in Dispose.
    /// </summary>
    readonly string folder = Directory.CreateTempSubdirectory("account").FullName;
    GameServer server = null!;
    GameManager game = null!;
    ScreenDriver driver = null!;

    /// <summary>
    /// The server has to run first, because StartGame reads its URL. The game starts with empty
    /// preferences, so it opens the login page.
    /// </summary>
    public SignupPageTests()
    {
        StartServer();
        StartGame(new());
    }

    /// <summary>
    /// Chosen once per test, so that a server started again listens where the running game expects
    /// it. Field initialisers run before the constructor's body, so the port is set when
    /// StartServer first needs it.
    /// </summary>
    readonly int port = TestHttpServer.FindFreePort();

    void StartServer()
    {
        // The fixed seed gives the server the same starting point in each test.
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

    /// <summary>
    /// The system's clock, in a time zone that belongs to no country. The form then suggests the last country in its
    /// list.
    /// </summary>
    sealed class UtcClock : TimeProvider
    {
        /// <summary>
        /// Without this, the suggested country would depend on the machine that runs the tests, and
        /// the keyboard test that starts from Zimbabwe would fail on some.
        /// </summary>
        public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;
    }

    /// <summary>Starts the game with the preferences that an earlier run has saved.</summary>
    void StartGame(MemoryPreferences preferences)
    {
        // Both fields are replaced, so views that a test found before this call belong to the old
        // game and must be looked up again.
        game = TestGames.Create(server.Url, preferences, clock: new UtcClock());
        driver = new(game);
        // A club that was submitted but hasn't reached the server is kept in OfflineClub. If there
        // is one, the game goes on with the signup, otherwise it begins at the login page.
        driver.Screen.RunGuarded(() => game.Go(game.Account.OfflineClub.Data == null ? new ToLogin() : new ToSignup()));
        driver.Wait(.3);
    }

    /// <summary>
    /// Searches anew on each use, so it follows the current game after a restart. It only works
    /// while a signup form is visible.
    /// </summary>
    SignupView Form => game.FindDeep<SignupView>(view => view.IsVisible)!;

    void OpenForm()
    {
        driver.Tap("Create team");
        driver.See("Found your club");
    }

    /// <summary>Replaces the text in a field.</summary>
    void EnterText(TextField field, string text)
    {
        // The tap gives the field the focus. Without it, the keys below would go to another field.
        driver.Tap(field);
        driver.Press(Key.A, command: true); // selects the old text
        driver.Press(Key.Backspace);
        driver.Type(text);
    }

    /// <summary>
    /// Needs the page that offers "Create team". It returns right after submitting, so that callers
    /// can expect success, a refusal or a missing connection.
    /// </summary>
    void CreateClub(string managerName, string teamName)
    {
        OpenForm();
        EnterText(Form.ManagerName, managerName);
        EnterText(Form.TeamName, teamName);
        driver.Tap("Found the club");
    }

    /// <summary>Enters the new club, and checks that the server has founded it with these names.</summary>
    void ExpectClub(string managerName, string teamName)
    {
        // Entering comes first, as the names are read from the manager whom the game knows by
        // then.
        driver.EnterClub();
        Assert.Equal(managerName, game.Manager.UserName);
        Assert.Equal(teamName, game.Manager.TeamName);
        // The token shows that the game is signed in, and the empty OfflineClub that no club is
        // still waiting to be sent.
        Assert.NotNull(game.Preferences.AuthToken);
        Assert.Null(game.Account.OfflineClub.Data);
    }

    /// <summary>The form suggests names for both fields, which are used if the manager leaves them empty.</summary>
    [Fact]
    public void Empty_names_become_the_suggested_ones_when_a_club_is_founded()
    {
        OpenForm();
        // The suggestions are hints, not text in the fields. They are read now because the form is
        // gone after founding.
        string suggestedManagerName = Form.ManagerName.Hint;
        string suggestedTeamName = Form.TeamName.Hint;

        driver.Tap("Found the club");

        ExpectClub(suggestedManagerName, suggestedTeamName);
    }

    [Fact]
    public void Suggested_manager_name_can_be_combined_with_another_club_name()
    {
        OpenForm();
        string suggestedManagerName = Form.ManagerName.Hint;

        // Only the club's name is typed. The other field stays empty, so its hint has to be used.
        EnterText(Form.TeamName, "Harbour Hawks");
        driver.Tap("Found the club");

        ExpectClub(suggestedManagerName, "Harbour Hawks");
    }

    [Fact]
    public void Suggested_club_name_can_be_combined_with_another_manager_name()
    {
        OpenForm();
        string suggestedTeamName = Form.TeamName.Hint;

        EnterText(Form.ManagerName, "Niamh Brennan");
        driver.Tap("Found the club");

        ExpectClub("Niamh Brennan", suggestedTeamName);
    }

    [Fact]
    public void Manager_can_ask_for_another_club_name()
    {
        OpenForm();
        string firstSuggestion = Form.TeamName.Hint;

        driver.Tap(Form.SuggestNameButton);

        // The button puts its suggestion into the field as text, whereas the first one was only a
        // hint. The empty text is ruled out because it would differ from the first suggestion too.
        Assert.NotEqual("", Form.TeamName.Text);
        Assert.NotEqual(firstSuggestion, Form.TeamName.Text);
    }

    /// <summary>Suggested names begin with a place in the region.</summary>
    [Fact]
    public void Suggested_club_name_follows_the_region()
    {
        OpenForm();
        // Puts a name into the field as text, which can be compared after the region has changed.
        driver.Tap(Form.SuggestNameButton);
        string oldPlace = Form.TeamName.Text.Split(' ')[0];
        // Any region but the current one will do, since choosing the same one keeps the name.
        var otherRegion = RegionsOfCountry().First(region => region.Name != Form.RegionField.Value);

        driver.Tap(Form.RegionField);
        driver.Tap(otherRegion.Name);
        driver.WaitUntil(() => Form.RegionField.Value == otherRegion.Name);

        // Only the first word is compared. The rest of the name could differ without the region
        // having any effect.
        Assert.NotEqual(oldPlace, Form.TeamName.Text.Split(' ')[0]);
    }

    [Fact]
    public void Choosing_the_same_region_again_keeps_the_suggested_club_name()
    {
        OpenForm();
        driver.Tap(Form.SuggestNameButton);
        // Taken before the list opens, to notice if confirming the region makes up a new name.
        string name = Form.TeamName.Text;

        driver.Tap(Form.RegionField);
        driver.See("Select region");
        driver.Press(Key.Enter); // confirms the current region
        driver.DontSee("Select region");

        Assert.Equal(name, Form.TeamName.Text);
    }

    /// <summary>
    /// Reads the regions of the country that the form shows at the moment, in the order of the
    /// game's own list.
    /// </summary>
    List<RegionData> RegionsOfCountry() =>
        Countries.Create().Find(country => country.Name == Form.CountryField.Value)!.Regions;

    [Fact]
    public void Invalid_club_name_is_reported_until_it_is_corrected()
    {
        // The underscore at the start makes the name invalid, and the form is submitted with it.
        CreateClub("Niamh Brennan", "_Hawks");
        driver.See("Team name must start");

        // The suggestion replaces the invalid text, and the message must go without submitting
        // again.
        driver.Tap(Form.SuggestNameButton);

        driver.DontSee("Team name must start");
    }

    [Fact]
    public void Invalid_manager_name_is_reported_while_it_is_typed()
    {
        OpenForm();

        // The form isn't submitted here. The doubled underscore alone must bring up the message.
        EnterText(Form.ManagerName, "big__boss");
        driver.See("Username may consist of A-z");

        EnterText(Form.ManagerName, "Boss");
        driver.DontSee("Username may");
    }

    /// <summary>
    /// A name may still grow while the manager types, so it is too short only when the form is submitted.
    /// </summary>
    [Fact]
    public void Manager_name_that_is_too_short_is_reported_when_the_form_is_submitted()
    {
        OpenForm();
        EnterText(Form.TeamName, "Harbour Hawks");
        // Two characters, one fewer than needed. This field is filled in last so that it has the
        // focus when "Enter" is pressed.
        EnterText(Form.ManagerName, "Al");

        driver.Press(Key.Enter); // moves on to the club's name
        driver.DontSee("needs at least 3 characters");

        driver.Press(Key.Enter); // submits the form
        driver.See("needs at least 3 characters");
    }

    /// <summary>
    /// If the form is submitted with "Enter", the field with the mistake gets the focus, and its text is selected.
    /// </summary>
    [Fact]
    public void Manager_name_that_is_too_short_can_be_replaced_by_typing()
    {
        OpenForm();
        EnterText(Form.TeamName, "Harbour Hawks");
        EnterText(Form.ManagerName, "Al");
        SubmitWithKeyboard();
        driver.See("needs at least 3 characters");

        // Typed without selecting anything first. If the old text weren't selected, the name would
        // become a mix such as "AlAlice", and ExpectClub would fail.
        driver.Type("Alice");
        SubmitWithKeyboard();

        ExpectClub("Alice", "Harbour Hawks");
    }

    /// <summary>Moves on from the manager's name to the club's name, which is the last field, and submits the form.</summary>
    void SubmitWithKeyboard()
    {
        driver.Press(Key.Enter);
        driver.Press(Key.Enter);
    }

    [Fact]
    public void Going_back_while_signing_up_lets_the_manager_change_the_club()
    {
        CreateClub("Niamh Brennan", "Harbour Hawks");
        driver.See("Signed"); // the caption of the manager's signature, which ends the form

        // Leaves the finished form and returns to the page with "Create team", where CreateClub
        // starts again.
        driver.Press(Key.Escape);
        CreateClub("Niamh Brennan", "Harbour Kites");

        ExpectClub("Niamh Brennan", "Harbour Kites");
    }

    /// <summary>Names are compared without regard to upper and lower case.</summary>
    [Fact]
    public void Manager_name_that_is_taken_is_refused_and_can_be_changed()
    {
        CreateClub("Niamh Brennan", "Harbour Hawks");
        ExpectClub("Niamh Brennan", "Harbour Hawks");

        // Empty preferences make this a second manager on another machine, while the server still
        // knows the first one.
        StartGame(new());
        // Differs from the existing name only in its case. The message shows the name as the first
        // manager wrote it.
        CreateClub("niamh brennan", "Harbour Kites");
        driver.See("There is already a manager called Niamh Brennan");

        // The form keeps the club's name after the refusal, so only the refused field is entered
        // again.
        EnterText(Form.ManagerName, "Orla");
        driver.Tap("Found the club");
        ExpectClub("Orla", "Harbour Kites");
    }

    [Fact]
    public void Club_name_that_is_taken_is_refused_and_can_be_changed()
    {
        CreateClub("Niamh Brennan", "Harbour Hawks");
        ExpectClub("Niamh Brennan", "Harbour Hawks");

        StartGame(new());
        // The manager's name is new, so the club's name is the only reason for a refusal.
        CreateClub("Orla", "Harbour Hawks");
        driver.See("There is already a team called Harbour Hawks");

        EnterText(Form.TeamName, "Harbour Kites");
        driver.Tap("Found the club");
        ExpectClub("Orla", "Harbour Kites");
    }

    [Fact]
    public void Founding_a_club_can_be_retried_when_the_server_is_back()
    {
        // The form is open to everybody offline, and the connection is missed only when the club
        // is submitted.
        server.Stop();
        CreateClub("Niamh Brennan", "Harbour Hawks");
        // Closes the message about the failure. The form must then still be there with both names.
        driver.Tap("OK");
        driver.See("Found the club");

        // The same port lets the running game reach the new server without a restart.
        StartServer();
        driver.Tap("Found the club");
        ExpectClub("Niamh Brennan", "Harbour Hawks");
    }

    /// <summary>Managers can found another club on the same machine.</summary>
    [Fact]
    public void Another_club_that_is_founded_without_a_connection_survives_a_restart()
    {
        CreateClub("Niamh Brennan", "Harbour Hawks");
        ExpectClub("Niamh Brennan", "Harbour Hawks");
        // Leaves the first club while its token is still in the preferences, so the game has to
        // keep the second club apart from it.
        driver.Screen.RunGuarded(() => game.Go(new ToLogin()));

        server.Stop();
        CreateClub("Orla Keane", "Harbour Kites");
        driver.See("No connection");
        StartServer();
        // The preferences carry the unsent club over to the new game, which makes StartGame go to
        // the signup and not to the login page.
        StartGame((MemoryPreferences)game.Preferences);

        ExpectClub("Orla Keane", "Harbour Kites");
    }

    [Fact]
    public void Signup_form_is_filled_in_as_before_after_a_restart()
    {
        const int Crest = 11;
        OpenForm();
        EnterText(Form.ManagerName, "Niamh Brennan");
        Form.Logos.Select(Crest);
        // The club's name is left empty, so what must survive the restart is the suggestion
        // itself.
        string suggestedName = Form.TeamName.Hint;

        StartGame((MemoryPreferences)game.Preferences);
        // Nothing was submitted, so the game begins at the login page and the form has to be
        // opened again.
        driver.Tap("Create team");

        driver.See("Niamh Brennan");
        Assert.Equal(Crest, Form.Logos.SelectedIndex);
        Assert.Equal(suggestedName, Form.TeamName.Hint);
    }

    [Fact]
    public void Submitted_form_is_sent_after_a_restart_if_there_was_no_connection()
    {
        const int TwelfthCrest = 11;
        OpenForm();
        EnterText(Form.ManagerName, "Niamh Brennan");
        EnterText(Form.TeamName, "Harbour Hawks");
        Form.Logos.Select(TwelfthCrest);
        // Stopped after filling in the form but before submitting it, so that the club is only
        // stored on the machine.
        server.Stop();
        driver.Tap("Found the club");
        driver.See("No connection");

        StartServer();
        // No tap follows. The game must send the waiting club by itself, and ExpectClub finds it
        // founded.
        StartGame((MemoryPreferences)game.Preferences);

        ExpectClub("Niamh Brennan", "Harbour Hawks");
        // The index counts from 0 and the logo's name from 1, so index 11 is "logo_12".
        Assert.Equal("logo_12", game.Manager.ClubLogoUrl);
    }

    /// <summary>After founding a club, managers see its budget and players, and then enter it.</summary>
    [Fact]
    public void Presentation_of_a_new_club_returns_until_the_club_is_entered()
    {
        CreateClub("Niamh Brennan", "Harbour Hawks");
        driver.See("Your budget");

        // Restarts before the club is entered, so the presentation has to come back.
        RestartGame();
        driver.See("Your budget");
        driver.EnterClub();

        // The club has been entered now, so the same restart must lead to the home page.
        RestartGame();
        driver.See("To do");
    }

    void RestartGame()
    {
        StartGame((MemoryPreferences)game.Preferences);
        // StartGame opens the login or signup page, so the landing page is requested here to let
        // the game decide where the manager belongs.
        driver.Screen.RunGuarded(() => game.Go(new ToLanding()));
    }

    /// <summary>In the list of countries, Zimbabwe is below South Africa, and Sri Lanka to the right of that.</summary>
    [Fact]
    public void Country_can_be_chosen_with_the_keyboard()
    {
        OpenForm();
        // The arrow keys move from the current country, so the path below is only right if it
        // starts here.
        Assert.Equal("Zimbabwe", Form.CountryField.Value);
        driver.Tap("Country");
        driver.See("Select country");

        PressKeys(Key.Up, Key.Right, Key.Enter);

        driver.DontSee("Select country");
        Assert.Equal("Sri Lanka", Form.CountryField.Value);
    }

    [Fact]
    public void Region_can_be_chosen_with_the_keyboard()
    {
        OpenForm();
        var regions = RegionsOfCountry();
        // Starts from the first region, so that one step down leads to the second.
        SelectRegion(regions[0].Name);
        driver.Tap("Region");
        driver.See("Select region");
        driver.Settle();

        PressKeys(Key.Down, Key.Enter);

        driver.DontSee("Select region");
        Assert.Equal(regions[1].Name, Form.RegionField.Value);
    }

    [Fact]
    public void Letters_lead_to_the_regions_that_begin_with_them()
    {
        OpenForm();
        var regions = RegionsOfCountry();
        SelectRegion(regions[0].Name);
        var region = regions[^1];
        // Turns the first letter into the key of the same name, for example "W" into Key.W. It
        // takes a name that begins with a plain capital letter.
        var letter = Enum.Parse<Key>(region.Name[..1]);
        // Each press moves on to the next region with this letter. If three regions share it, the
        // third press reaches the last one, which is the one wanted.
        int regionsWithLetter = regions.Count(other => other.Name[0] == region.Name[0]);
        driver.Tap(Form.RegionField);
        driver.See("Select region");
        driver.Settle();

        PressKeys([.. Enumerable.Repeat(letter, regionsWithLetter), Key.Enter]);

        driver.DontSee("Select region");
        Assert.Equal(region.Name, Form.RegionField.Value);
    }

    /// <summary>
    /// Waits until the list has closed, so that a test can open it again straight away.
    /// </summary>
    void SelectRegion(string name)
    {
        driver.Tap(Form.RegionField);
        driver.See("Select region");
        driver.Tap(name);
        driver.DontSee("Select region");
    }

    [Fact]
    public void Crest_can_be_chosen_with_the_keyboard()
    {
        const int CrestsPerRow = 3;
        const int OldCrest = 10;
        OpenForm();
        // Far enough from the edges that a step up and a step to the left both stay within the
        // grid.
        Form.Logos.Select(OldCrest);
        driver.Tap(Form.AllLogos);
        driver.See("Select logo");

        PressKeys(Key.Up, Key.Left, Key.Enter);

        driver.DontSee("Select logo");
        // Up goes back by a row, from 10 to 7, and left by one more, to 6.
        Assert.Equal(OldCrest - CrestsPerRow - 1, Form.Logos.SelectedIndex);
    }

    void PressKeys(params Key[] keys)
    {
        foreach (var key in keys)
            driver.Press(key);
    }

    /// <summary>Creates a club, and opens the form that protects it with an e-mail address and a password.</summary>
    PasswordSettings OpenPasswordForm()
    {
        // The club must be founded and entered first, because the link to the form is on the page
        // behind that.
        CreateClub("Niamh Brennan", "Harbour Hawks");
        ExpectClub("Niamh Brennan", "Harbour Hawks");
        driver.Tap("Keep your club safe");
        driver.See("Repeat new password");
        return game.FindDeep<SettingsView>()!.Password;
    }

    /// <summary>
    /// Fills in all three fields and saves, without waiting for the outcome. An empty string leaves
    /// its field empty, as EnterText deletes the old text first.
    /// </summary>
    void EnterLogin(PasswordSettings form, string email, string password, string repeatedPassword)
    {
        EnterText(form.Email, email);
        EnterText(form.NewPassword, password);
        EnterText(form.ConfirmNewPassword, repeatedPassword);
        driver.Tap("Save");
    }

    /// <summary>
    /// Each case has one mistake that matters: no address, then a password that is too short though
    /// repeated correctly, then a long enough one that is repeated without its last letter.
    /// </summary>
    [Theory]
    [InlineData("", "", "", "Please enter a valid e-mail address!")]
    [InlineData("niamh@example.com", "six", "six", "Your password needs at least")]
    [InlineData("niamh@example.com", "six wickets", "six wicket", "Passwords don't match!")]
    public void Password_form_explains_why_it_cannot_be_saved(
        string email,
        string password,
        string repeatedPassword,
        string explanation
    )
    {
        EnterLogin(OpenPasswordForm(), email, password, repeatedPassword);

        driver.See(explanation);
    }

    [Fact]
    public void Field_with_the_mistake_has_the_focus_so_that_the_manager_can_correct_it()
    {
        EnterLogin(OpenPasswordForm(), "niamh@example.com", "six wickets", "six wicket");
        driver.See("Passwords don't match!");

        // Completes "six wicket" to "six wickets" in the field for the repeated password. The
        // letter is added to the old text here and doesn't replace it.
        driver.Type("s");
        driver.Tap("Save");

        driver.See("Your club is safe");
        driver.See("Current password"); // from now on, changes require the password
    }

    const string Address = "niamh@example.com";
    const string Password = "six wickets";

    [Fact]
    public void Manager_can_log_in_on_another_machine_with_email_and_password()
    {
        var login = OpenLoginOnAnotherMachine();

        EnterText(login.LoginEmailField, Address);
        EnterText(login.LoginPasswordField, Password);
        driver.Press(Key.Enter);
        // The login is answered by the server, so the club can't be entered before this.
        driver.WaitUntil(() => game.Server.IsSignedIn);

        ExpectClub("Niamh Brennan", "Harbour Hawks");
        driver.See("Protect your club"); // one of the tasks on the home page
    }

    /// <summary>
    /// The first case is refused for its form. The second uses an existing address with another
    /// password, and the message leaves open which of the two is wrong.
    /// </summary>
    [Theory]
    [InlineData("", "", "Please enter a valid e-mail address!")]
    [InlineData(Address, "five wickets", "Wrong e-mail address or password!")]
    public void Login_explains_what_is_wrong(string address, string password, string explanation)
    {
        var login = OpenLoginOnAnotherMachine();

        EnterText(login.LoginEmailField, address);
        EnterText(login.LoginPasswordField, password);
        driver.Tap(login.LoginButton);

        driver.See(explanation);
    }

    [Fact]
    public void Address_entered_for_a_forgotten_password_is_kept_for_the_login()
    {
        // No club is needed, as nothing is sent to the server with the address.
        var login = OpenLogin();

        driver.Tap(login.ForgotPassword);
        EnterText(game.FindDeep<ForgotPasswordPopup>()!.LoginEmailField, Address);
        driver.Press(Key.Escape);
        driver.Settle();

        // The login form is the same object as before the popup opened, and must have taken over
        // the address.
        Assert.Equal(Address, login.LoginEmailField.Text);
    }

    /// <summary>
    /// Creates a club, protects it with an address and a password, and opens the login form on another machine.
    /// </summary>
    SigninPopup OpenLoginOnAnotherMachine()
    {
        EnterLogin(OpenPasswordForm(), Address, Password, Password);
        driver.See("Your club is safe");
        // Empty preferences have no token, so the new game is logged out while the server keeps
        // the account.
        StartGame(new());
        return OpenLogin();
    }

    SigninPopup OpenLogin()
    {
        driver.Tap("Log in");
        // Answers the question that comes up before the login form.
        driver.Tap("Yes");
        driver.Wait(.3);
        return game.FindDeep<SigninPopup>(popup => popup.IsVisible)!;
    }

    [Fact]
    public void City_in_the_managers_profile_can_be_changed()
    {
        CreateClub("Niamh Brennan", "Harbour Hawks");
        driver.EnterClub();
        driver.Screen.RunGuarded(() => game.Go(new ToSettings()));

        driver.Tap("City");
        driver.Type("Galway");
        driver.Tap("Save");
        driver.See("Saved!");

        // Looks at the server's own data, so that the message "Saved!" alone isn't enough to pass.
        Assert.Equal("Galway", ReadCityFromServer());
        // The view may take over the new value a little later, so this waits for it.
        driver.WaitUntil(() => game.FindDeep<SettingsView>()!.Profile.City.Value == "Galway");
    }

    /// <summary>Returns the city in the profile of the only manager.</summary>
    string ReadCityFromServer()
    {
        // The server works on its world at the same time, so it is only read under its lock.
        // Single also fails if there is more than one human manager.
        lock (server.World.Gate)
            return server.World.Managers.Single(manager => !manager.IsComputer).Profile.City;
    }

    /// <summary>Without a password, the manager couldn't log in again.</summary>
    [Fact]
    public void Manager_with_a_password_can_log_out()
    {
        EnterLogin(OpenPasswordForm(), Address, Password, Password);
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
        // The server has to stop before its folder is deleted, since it may still use the files in
        // it.
        server.Stop();
        Directory.Delete(folder, recursive: true);
    }
}
