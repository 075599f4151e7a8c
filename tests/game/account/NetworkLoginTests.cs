using Vantrel.Core;
using Vantrel.Server;
using Vantrel.Server.Tests;

namespace Vantrel.Game.Tests;

/// <summary>Tests logging in with an account of a social network. The simulated browser follows the redirects of the network's pages.</summary>
public sealed class NetworkLoginTests : IDisposable
{
    static readonly HttpClient web = new();

    readonly string folder = Directory.CreateTempSubdirectory("networks").FullName;
    readonly SampleNetwork network = new();
    readonly List<Uri> visited = [];
    GameServer? server;
    GameManager game = null!;
    Play play = null!;

    void Serve(bool welcomesGuests = true)
    {
        server = new(new()
        {
            Folder = folder, Seed = 7, Website = "https://club.example", WelcomesGuests = welcomesGuests,
            Networks = [network.As(SocialNetwork.Facebook), network.As(SocialNetwork.Google)],
        });
        server.Start();
    }

    void Browse(Uri page)
    {
        visited.Add(page);
        _ = web.GetAsync(page);
    }

    /// <summary>Opens the game on a machine on which nobody has played yet.</summary>
    void Start(Action<Uri>? browser = null)
    {
        game = Games.New(server!.Url, new MemoryPreferences(), browser: browser ?? Browse);
        play = new(game);
        play.Screen.Guarded(() => game.Go(new ToLanding()));
    }

    void Found(string manager)
    {
        play.See("Found your club");
        play.Type(manager);
        // every new manager is offered the same team name, so it has to be changed
        play.Tap(game.FindDeep<SignupView>()!.TeamName);
        play.Press(Key.A, command: true);
        play.Type(manager.Split(' ')[1] + " Hawks");
        play.FoundClub();
    }

    void Connect(string name)
    {
        play.Screen.Guarded(() => game.Go(new ToSettings(OpenPasswordTab: true)));
        play.ScrollTo("Connect with Google");
        play.Tap("Connect with " + name);
    }

    [Fact]
    public void A_club_connected_to_a_network_can_be_entered_from_another_machine()
    {
        Serve();
        Start();
        play.Tap("Create team");
        Found("Niamh Brennan");
        play.Tap("Keep your club safe", wanted: "Connect with Google");

        // the manager refuses the network's permission first, and then tries again
        network.Person = "";
        play.Tap("Connect with Google");
        play.See("You haven't logged in with Google");
        play.DontSee("You haven't logged in");
        network.Person = "Niamh";
        play.Tap("Connect with Google");
        play.See("Game progress saved via Google");
        play.See("Niamh Brennan is here to stay");
        play.Tap("Great!");
        play.DontSee("Keep your club safe");

        Start();
        play.Tap("Log in");
        play.Tap("Yes");
        play.Tap("Log in with Google");
        play.Until(() => game.Frame != null);
        Assert.Equal("Niamh Brennan", game.Manager.UserName);
    }

    [Fact]
    public void Network_login_can_be_cancelled_and_retried_if_the_browser_never_returns()
    {
        Serve();
        Start(browser: visited.Add);
        play.Tap("Log in");
        play.Tap("Yes");
        // the response never comes, but the game has to go on
        play.Lag = double.MaxValue;
        play.Tap("Log in with Facebook");
        play.Until(() => visited.Count == 1);
        play.Tap("Copy address");
        Assert.Equal(visited[0].AbsoluteUri, play.Screen.Clipboard.Text);
        play.Tap("Cancel");
        play.See("You haven't logged in with Facebook");
        play.Tap("Log in with Facebook");
        play.Until(() => visited.Count == 2);
    }

    [Theory]
    [InlineData("Use it for this club", "Orla Keane")]
    [InlineData("Play the other club", "Niamh Brennan")]
    [InlineData("Change nothing", "Orla Keane")]
    public void Manager_with_two_clubs_chooses_which_one_the_account_opens(string answer, string plays)
    {
        Serve();
        foreach (string manager in new[] { "Niamh Brennan", "Orla Keane" })
        {
            Start();
            play.Tap("Create team");
            Found(manager);
            Connect("Facebook");
        }
        play.See("One account, two clubs");
        play.Tap(answer);
        play.Until(() => game.Manager.UserName == plays);
        if (answer == "Use it for this club") play.See("Game progress saved via Facebook");

        Start();
        play.Tap("Log in");
        play.Tap("Yes");
        play.Tap("Log in with Facebook");
        play.Until(() => game.Frame != null);
        Assert.Equal(answer == "Use it for this club" ? "Orla Keane" : "Niamh Brennan", game.Manager.UserName);
    }

    [Fact]
    public void Server_can_require_a_network_account_to_found_a_club()
    {
        Serve(welcomesGuests: false);
        Start();
        play.Tap("Continue with Facebook");
        Found("Niamh Brennan");
        play.Screen.Guarded(() => game.Go(new ToLeagueJoin()));
        play.Tap("Join league", wanted: "We play in a league now");

        Start();
        play.Tap("Continue with Facebook");
        play.Until(() => game.Frame != null);
        Assert.Equal("Niamh Brennan", game.Manager.UserName);
    }

    /// <summary>Some servers keep the account for the club that is founded next, others only answer that there is no club.</summary>
    [Theory]
    [InlineData(AnswerStatus.AccountKept), InlineData(AnswerStatus.SignupRequired)]
    public void Login_with_an_account_without_a_club_leads_to_the_signup(string status)
    {
        var page = SampleNetworks.On(new RealPage(
            new ToLogin(FbAccessToken: "key"),
            (ApiHelper.FbLoginUrl(new(), ""), new ResponseDataModel { Status = AnswerStatus.SignupRequired }),
            (ApiHelper.FakeAuthViaFbConnect(new(), ""), new ResponseDataModel { Status = status })));
        play = new(page);
        play.Tap("Yes");
        play.Until(() => page.Game.Page?.Route == page.Game.Account.Beginning);
    }

    [Theory]
    [InlineData("Continue as guest")]
    [InlineData("Connect with Google")]
    public void Guests_are_asked_to_connect_before_joining_their_first_league(string answer)
    {
        Serve();
        Start();
        play.Tap("Create team");
        Found("Niamh Brennan");
        var asked = new BundleData { BoolVals = [new() { Key = "show_join_league_vessi", Value = true }] };
        play.Screen.Guarded(() => game.Go("Onboarding/OnboardingTodoPage", asked));
        play.Tap(answer);
        play.See("We play in a league now");
        lock (server!.World.Gate)
            Assert.Equal(answer != "Continue as guest", server.World.Managers.Single(manager => !manager.IsComputer).IsConnected);
    }

    [Fact]
    public void Friends_are_invited_in_batches_of_forty_until_the_manager_cancels()
    {
        network.Friends = [.. Enumerable.Range(1, 100).Select(i => $"Friend {i:000}")];
        Serve();
        Start();
        play.Tap("Create team");
        Found("Niamh Brennan");
        play.Screen.Guarded(() => game.Go(new ToFriends()));
        play.Tap("Connect with Facebook");
        play.See("Game progress saved");
        play.DontSee("Game progress saved");
        play.Tap("Find friends", wanted: "None of your friends are playing Vantrel");
        play.Tap("Friends of friends", wanted: "People your friends know");
        play.See("Find friends");
        play.Tap("Invite", wanted: "Friend 001");
        Invite();
        play.See("Your friends have been invited.");
        Assert.Equal([40, 40, 20], network.Invited.Select(batch => batch.Length));
        Assert.Equal(100, network.Invited.SelectMany(batch => batch).Distinct().Count());

        network.Sends = network.Invited.Count + 1;
        Invite();
        play.See("Choose somebody");
        Assert.Equal(4, network.Invited.Count);

        // the permission to read the manager's friends expires while the game is open
        network.Person = "Bob";
        play.Press(Key.Escape);
        play.Tap("Invite", wanted: "Facebook isn't showing your friends right now.");
        play.Tap("Try again");
        play.See("Friend 001");

        void Invite()
        {
            play.Tap("All");
            play.Tap("Invite 100 friends");
        }
    }

    [Fact]
    public void Manager_who_skipped_the_final_can_connect_before_meeting_the_captain()
    {
        Serve();
        Start();
        (game.Preferences.FirstSteps, game.Preferences.HasSkippedFinal) = (1, true);
        play.Tap("Create team");
        Found("Niamh Brennan");
        play.Tap("Next", wanted: "You lead them");
        play.Tap("Next", wanted: "Up to the top");
        play.Tap("Connect with Facebook");
        play.Until(() => game.Page?.Route is ToPlayer);
    }

    [Fact]
    public void A_new_manager_level_can_be_shared_on_the_social_network()
    {
        Serve();
        Start();
        play.Tap("Create team");
        Found("Niamh Brennan");
        play.Screen.Guarded(() => game.Go(new ToLevelUp()));
        play.Tap("Share");
        play.Until(() => network.Shown.Count == 1);
        Assert.Equal($"https://club.example/team/show/{game.Manager.ClubId}", network.Shown[0]);
        play.DontSee("Share");
    }

    [Fact]
    public async Task Facebook_login_opens_its_dialog_with_the_required_parameters()
    {
        var facebook = new FacebookNetwork(
            new() { Name = SocialNetwork.Facebook, Address = SocialNetwork.AddressOf(SocialNetwork.Facebook), ClientId = "77" }, Games.New());
        using var stop = new CancellationTokenSource();
        string page = "";
        await facebook.SignIn(opened =>
        {
            page = opened.AbsoluteUri;
            stop.Cancel();
        }, stop.Token);
        Assert.StartsWith("https://www.facebook.com/v21.0/dialog/oauth?", page);
        foreach (string part in (string[])["client_id=77", "scope=openid%20public_profile", "redirect_uri=http%3A%2F%2Flocalhost%3A", "code_challenge="])
            Assert.Contains(part, page);
    }

    public void Dispose()
    {
        server?.Stop();
        network.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
