using Vantrel.Core;
using Vantrel.Server;
using Vantrel.Server.Tests;

namespace Vantrel.Game.Tests;

/// <summary>
/// Tests logging in with an account of a social network. The simulated browser follows the redirects of the network's
/// pages.
/// </summary>
public sealed class NetworkLoginTests : IDisposable
{
    static readonly HttpClient web = new();

    readonly string folder = Directory.CreateTempSubdirectory("networks").FullName;
    readonly FakeSocialNetwork network = new();

    /// <summary>The web pages that the game has opened.</summary>
    readonly List<Uri> visitedPages = [];

    GameServer? server;
    GameManager game = null!;
    ScreenDriver driver = null!;

    void StartServer(bool welcomesGuests = true)
    {
        server = new(
            new()
            {
                Folder = folder,
                Seed = 7,
                Website = "https://club.example",
                WelcomesGuests = welcomesGuests,
                Networks =
                [
                    network.ToSocialNetwork(SocialNetwork.Facebook),
                    network.ToSocialNetwork(SocialNetwork.Google),
                ],
            }
        );
        server.Start();
    }

    void Browse(Uri page)
    {
        visitedPages.Add(page);
        _ = web.GetAsync(page);
    }

    /// <summary>Opens the game on a machine on which nobody has played yet.</summary>
    void StartGame(Action<Uri>? browser = null)
    {
        game = TestGames.Create(server!.Url, new MemoryPreferences(), browser: browser ?? Browse);
        driver = new(game);
        driver.Screen.RunGuarded(() => game.Go(new ToLanding()));
    }

    void CreateClub(string manager)
    {
        driver.See("Found your club");
        driver.Type(manager);
        // every new manager is offered the same team name, so it has to be changed
        driver.Tap(game.FindDeep<SignupView>()!.TeamName);
        driver.Press(Key.A, command: true); // selects the old name
        driver.Type(manager.Split(' ')[1] + " Hawks");
        driver.CreateClub();
    }

    /// <summary>Founds a club on a new machine, without an account of a social network.</summary>
    void CreateClubAsGuest(string manager)
    {
        StartGame();
        driver.Tap("Create team");
        CreateClub(manager);
    }

    /// <summary>Logs in on a machine on which nobody has played yet.</summary>
    void LogInOnNewMachine(string networkName)
    {
        StartGame();
        driver.Tap("Log in");
        driver.Tap("Yes");
        driver.Tap($"Log in with {networkName}");
        driver.WaitUntil(() => game.Frame != null);
    }

    [Fact]
    public void Club_connected_to_a_network_can_be_entered_from_another_machine()
    {
        StartServer();
        CreateClubAsGuest("Niamh Brennan");
        driver.Tap("Keep your club safe", until: "Connect with Google");
        driver.Tap("Connect with Google");
        driver.See("Game progress saved via Google");

        LogInOnNewMachine("Google");

        Assert.Equal("Niamh Brennan", game.Manager.UserName);
    }

    [Fact]
    public void Task_to_keep_the_club_safe_disappears_once_it_is_connected_to_a_network()
    {
        StartServer();
        CreateClubAsGuest("Niamh Brennan");
        driver.Tap("Keep your club safe", until: "Connect with Google");

        driver.Tap("Connect with Google");
        driver.See("Niamh Brennan is here to stay");
        driver.Tap("Great!");

        driver.DontSee("Keep your club safe");
    }

    [Fact]
    public void Refused_network_login_can_be_tried_again()
    {
        const string Nobody = "";
        StartServer();
        CreateClubAsGuest("Niamh Brennan");
        driver.Tap("Keep your club safe", until: "Connect with Google");

        network.Person = Nobody;
        driver.Tap("Connect with Google");
        driver.See("You haven't logged in with Google");
        driver.DontSee("You haven't logged in"); // the message disappears after a moment

        network.Person = "Niamh";
        driver.Tap("Connect with Google");
        driver.See("Game progress saved via Google");
    }

    /// <summary>Opens the login page of Facebook in a browser in which the manager never logs in.</summary>
    void BeginEndlessLogin()
    {
        StartServer();
        StartGame(browser: visitedPages.Add);
        driver.Tap("Log in");
        driver.Tap("Yes");
        // the response never comes, but time in the game must still pass
        driver.MaxPendingSeconds = double.MaxValue;
        driver.Tap("Log in with Facebook");
        driver.WaitUntil(() => visitedPages.Count == 1);
    }

    [Fact]
    public void Network_login_can_be_cancelled_and_retried_if_the_browser_never_returns()
    {
        BeginEndlessLogin();

        driver.Tap("Cancel");
        driver.See("You haven't logged in with Facebook");

        driver.Tap("Log in with Facebook");
        driver.WaitUntil(() => visitedPages.Count == 2);
    }

    /// <summary>The manager may prefer another browser.</summary>
    [Fact]
    public void Address_of_the_networks_login_page_can_be_copied()
    {
        BeginEndlessLogin();

        driver.Tap("Copy address");

        Assert.Equal(visitedPages[0].AbsoluteUri, driver.Screen.Clipboard.Text);
    }

    /// <summary>Niamh's club is already connected to the account when Orla wants to connect hers.</summary>
    [Theory]
    [InlineData("Use it for this club", "Orla Keane", "Orla Keane")]
    [InlineData("Open the other club", "Niamh Brennan", "Niamh Brennan")]
    [InlineData("Leave it as is", "Orla Keane", "Niamh Brennan")]
    public void Manager_with_two_clubs_chooses_which_one_the_account_opens(
        string answer,
        string managerAfterAnswer,
        string managerAfterLogin
    )
    {
        StartServer();
        CreateClubAsGuest("Niamh Brennan");
        ConnectWithFacebook();
        CreateClubAsGuest("Orla Keane");
        ConnectWithFacebook();
        driver.See("One account, two clubs");

        driver.Tap(answer);
        driver.WaitUntil(() => game.Manager.UserName == managerAfterAnswer);
        driver.DontSee("One account, two clubs");

        LogInOnNewMachine("Facebook");
        Assert.Equal(managerAfterLogin, game.Manager.UserName);
    }

    void ConnectWithFacebook()
    {
        driver.Screen.RunGuarded(() => game.Go(new ToSettings(OpenPasswordTab: true)));
        driver.ScrollTo("Connect with Google"); // the last button
        driver.Tap("Connect with Facebook");
    }

    [Fact]
    public void Server_that_welcomes_no_guests_offers_only_network_accounts()
    {
        StartServer(welcomesGuests: false);

        StartGame();

        driver.See("Continue with Facebook");
        Assert.False(driver.Shows("Create team"));
    }

    [Fact]
    public void Club_founded_with_a_network_account_can_be_opened_on_another_machine()
    {
        StartServer(welcomesGuests: false);
        StartGame();
        driver.Tap("Continue with Facebook");
        CreateClub("Niamh Brennan");

        StartGame(); // on another machine
        driver.Tap("Continue with Facebook");
        driver.WaitUntil(() => game.Frame != null);

        Assert.Equal("Niamh Brennan", game.Manager.UserName);
    }

    [Fact]
    public void Manager_with_a_network_account_joins_a_league_without_being_asked_to_connect()
    {
        StartServer(welcomesGuests: false);
        StartGame();
        driver.Tap("Continue with Facebook");
        CreateClub("Niamh Brennan");
        driver.Screen.RunGuarded(() => game.Go(new ToLeagueJoin()));

        driver.Tap("Join league", until: "We've joined a league");
    }

    /// <summary>Opens the login with a Facebook account for which the server knows no club.</summary>
    /// <param name="statusAfterSaving">The server's response when the game asks it to save the account.</param>
    GamePage OpenLoginWithoutClub(string statusAfterSaving)
    {
        var page = SampleNetworks.OpenPage(
            new GamePage(
                new ToLogin(FbAccessToken: "key"),
                (ApiHelper.LogInWithFacebook(new(), ""), new ApiResponse { Status = ResponseStatus.SignupRequired }),
                (ApiHelper.SaveFacebookAccount(new(), ""), new ApiResponse { Status = statusAfterSaving })
            )
        );
        driver = new(page);
        return page;
    }

    /// <summary>Signing up begins with a match. Servers answer in one of two ways that there is no club yet.</summary>
    [Theory]
    [InlineData(ResponseStatus.AccountSaved)]
    [InlineData(ResponseStatus.SignupRequired)]
    public void Login_with_an_account_without_a_club_leads_to_signup(string statusAfterSaving)
    {
        var page = OpenLoginWithoutClub(statusAfterSaving);

        driver.Tap("Yes"); // to the question whether to found a club

        driver.WaitUntil(() => page.Game.Page?.Route is ToTutorialMatch);
    }

    /// <summary>
    /// Opens the page to which the server sends new managers after the tutorial, where they join a league.
    /// </summary>
    void OpenPageAfterTutorial()
    {
        // the server's name for the page, and for the argument that skips the presentation of the new club
        var arguments = new PageArguments { BoolValues = [new() { Key = "show_join_league_vessi", Value = true }] };
        driver.Screen.RunGuarded(() => game.Go("Onboarding/OnboardingTodoPage", arguments));
    }

    [Theory]
    [InlineData("Continue as guest", false)]
    [InlineData("Connect with Google", true)]
    public void Guests_are_asked_to_connect_before_joining_their_first_league(string answer, bool isConnected)
    {
        StartServer();
        CreateClubAsGuest("Niamh Brennan");
        OpenPageAfterTutorial();

        driver.Tap(answer);
        driver.See("We've joined a league");

        Assert.Equal(isConnected, IsManagerConnected());
    }

    /// <summary>Whether the server knows an account of a social network for the only manager.</summary>
    bool IsManagerConnected()
    {
        var world = server!.World;
        lock (world.Gate)
            return world.Managers.Single(manager => !manager.IsComputer).IsConnected;
    }

    /// <summary>Opens the list of the manager's friends on Facebook, who can be invited to the game.</summary>
    void OpenFacebookFriends(int friendCount)
    {
        network.Friends = [.. Enumerable.Range(1, friendCount).Select(number => $"Friend {number:000}")];
        OpenFacebookFriendsPage();
        driver.Tap("Invite", until: "Friend 001");
    }

    void InviteAll(int friendCount)
    {
        driver.Tap("All");
        driver.Tap($"Invite {friendCount} friends");
    }

    [Fact]
    public void Friends_are_invited_in_batches_of_forty()
    {
        OpenFacebookFriends(friendCount: 100);

        InviteAll(100);
        driver.See("Your friends have been invited.");

        Assert.Equal([40, 40, 20], network.Invitations.Select(batch => batch.Length));
        Assert.Equal(100, network.Invitations.SelectMany(batch => batch).Distinct().Count());
    }

    [Fact]
    public void No_more_friends_are_invited_once_the_manager_cancels()
    {
        OpenFacebookFriends(friendCount: 100);
        network.MaxInvitations = 1;

        InviteAll(100);
        driver.See("Choose somebody");

        Assert.Single(network.Invitations);
    }

    /// <summary>
    /// Makes the network refuse the permission that the game has. It only accepts that of whoever logged in last.
    /// </summary>
    void ExpirePermission() => network.Person = "Bob";

    /// <summary>Trying again opens Facebook's login, which gives the game a new permission.</summary>
    [Fact]
    public void Friends_can_be_loaded_again_after_the_permission_to_read_them_has_expired()
    {
        OpenFacebookFriends(friendCount: 1);
        driver.Press(Key.Escape);
        ExpirePermission();
        driver.Tap("Invite", until: "Your friends on Facebook can't be loaded right now.");

        driver.Tap("Try again");

        driver.See("Friend 001");
    }

    [Fact]
    public void Friends_page_says_that_no_Facebook_friends_play_yet()
    {
        OpenFacebookFriendsPage();

        driver.Tap("Find friends", until: "None of your friends are playing Vantrel");
    }

    [Fact]
    public void Friends_of_friends_lead_to_the_search_for_friends_as_long_as_there_are_none()
    {
        OpenFacebookFriendsPage();

        driver.Tap("Friends of friends", until: "Your friends' friends");

        driver.See("Find friends");
    }

    /// <summary>Founds a club, connects it to Facebook, and opens its list of friends, which is empty.</summary>
    void OpenFacebookFriendsPage()
    {
        StartServer();
        CreateClubAsGuest("Niamh Brennan");
        driver.Screen.RunGuarded(() => game.Go(new ToFriends()));
        driver.Tap("Connect with Facebook");
        driver.See("Game progress saved");
        driver.DontSee("Game progress saved");
    }

    /// <summary>Skips the match that new managers play first, which explains the game.</summary>
    void SkipFirstMatch()
    {
        const int AfterFirstOver = 1;
        game.Preferences.TutorialProgress = AfterFirstOver;
        game.Preferences.HasSkippedTutorialOver = true;
    }

    /// <summary>Three slides explain the game to managers who have skipped their first match.</summary>
    [Fact]
    public void Club_can_be_connected_to_Facebook_on_the_last_slide_for_new_managers()
    {
        StartServer();
        StartGame();
        SkipFirstMatch();
        driver.Tap("Create team");
        CreateClub("Niamh Brennan");

        driver.Tap("Next", until: "You're the boss");
        driver.Tap("Next", until: "To the top");
        driver.Tap("Connect with Facebook");

        // after the slides, the manager meets the captain
        driver.WaitUntil(() => game.Page?.Route is ToPlayer);
    }

    [Fact]
    public void New_manager_level_can_be_shared_on_the_social_network()
    {
        StartServer();
        CreateClubAsGuest("Niamh Brennan");
        driver.Screen.RunGuarded(() => game.Go(new ToLevelUp()));

        driver.Tap("Share");
        driver.WaitUntil(() => network.PostedLinks.Count == 1);

        Assert.Equal($"https://club.example/team/show/{game.Manager.ClubId}", network.PostedLinks[0]);
        driver.DontSee("Share");
    }

    [Theory]
    [InlineData("client_id=77")]
    [InlineData("scope=openid%20public_profile")]
    [InlineData("redirect_uri=http%3A%2F%2Flocalhost%3A")]
    [InlineData("code_challenge=")]
    public async Task Facebook_login_opens_its_dialog_with_the_required_parameters(string parameter)
    {
        string address = await OpenFacebookDialog(clientId: "77");

        Assert.StartsWith("https://www.facebook.com/v21.0/dialog/oauth?", address);
        Assert.Contains(parameter, address);
    }

    /// <summary>
    /// Begins to log in with the real Facebook, and returns the address that the game opens for that.
    /// </summary>
    async Task<string> OpenFacebookDialog(string clientId)
    {
        var settings = new SocialNetwork
        {
            Name = SocialNetwork.Facebook,
            Address = SocialNetwork.AddressOf(SocialNetwork.Facebook),
            ClientId = clientId,
        };
        var facebook = new FacebookNetwork(settings, TestGames.Create());
        using var cancellation = new CancellationTokenSource();
        await facebook.SignIn(OpenPage, cancellation.Token);
        return Assert.Single(visitedPages).AbsoluteUri;

        void OpenPage(Uri page)
        {
            visitedPages.Add(page);
            cancellation.Cancel(); // nobody logs in
        }
    }

    public void Dispose()
    {
        server?.Stop();
        network.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
