using System.Net;
using System.Net.Sockets;
using Microsoft.IdentityModel.Tokens;

namespace Vantrel.Server.Tests;

/// <summary>Tests clubs that are connected to an account on a social network.</summary>
public sealed class NetworkTests : IDisposable
{
    readonly FakeSocialNetwork network = new();

    /// <summary>The folder of a world that is opened without a server.</summary>
    readonly string worldFolder = Directory.CreateTempSubdirectory("server").FullName;

    public void Dispose()
    {
        network.Dispose();
        Directory.Delete(worldFolder, recursive: true);
    }

    TestServer StartServer(bool welcomesGuests = true) =>
        new(
            networks: [network.ToSocialNetwork(SocialNetwork.Facebook), network.ToSocialNetwork(SocialNetwork.Google)],
            welcomesGuests: welcomesGuests
        );

    /// <summary>A second game client, which hasn't signed up yet.</summary>
    static GameClient CreateOtherGame(TestServer server) => new() { ServerUrl = server.Game.ServerUrl };

    static void SignUp(GameClient game, string manager, string club) =>
        game.SignUp(GameClient.CreateClubData(manager, club));

    static void SignUpBob(GameClient game) => SignUp(game, "Bob Ray", "York Rams");

    static DeviceForm OnDevice(string device) => new() { DeviceId = device };

    /// <summary>A token with which the networks confirm that somebody is the given person.</summary>
    string TokenOf(string person) => network.CreateIdToken(person);

    LoginResponseData LogInWithGoogle(GameClient game, string person) =>
        game.Send(ApiHelper.LogInWithGoogle(OnDevice("laptop"), TokenOf(person)));

    /// <summary>Connects somebody's account on Facebook with the game before there is a club.</summary>
    LoginResponseData SaveAccount(GameClient game, string person, string device = "device") =>
        game.Send(ApiHelper.SaveFacebookAccount(OnDevice(device), TokenOf(person)));

    /// <summary>The response if a guest should connect an account before joining a league.</summary>
    const string AsksForAccount = ResponseStatus.Guest;

    /// <summary>The response if the manager has been accepted for a league, which begins in a moment.</summary>
    const string Accepted = ResponseStatus.LeagueNotReady;

    /// <summary>Asks for a place in a league, without an account if the manager has declined to connect one.</summary>
    static RegistrationResponse JoinFirstLeague(GameClient game, bool hasDeclinedAccount) =>
        game.Send(ApiHelper.JoinFirstLeague(isUsingGuestSignup: hasDeclinedAccount));

    LoginResponseData LogInWithFacebook(GameClient game, string person) =>
        game.Send(ApiHelper.LogInWithFacebook(OnDevice("laptop"), TokenOf(person)));

    [Fact]
    public void Landing_page_lists_the_networks_of_the_server()
    {
        using var server = StartServer();
        var page = server.Game.Send(ApiHelper.GetGuestLandingPage());
        Assert.Equal(["Facebook", "Google"], page.Networks.Select(network => network.Name));
    }

    [Fact]
    public void Manager_can_log_in_with_a_network_account_once_the_club_is_connected_with_it()
    {
        using var server = StartServer();
        var gameOnLaptop = CreateOtherGame(server);
        SignUp(server.Game, "Ann Lee", "Leeds Lions");
        Assert.Equal(ResponseStatus.SignupRequired, LogInWithGoogle(gameOnLaptop, "Ann").Status);

        server.Game.Send(ApiHelper.ConnectGoogle(TokenOf("Ann")));

        var response = LogInWithGoogle(gameOnLaptop, "Ann");
        Assert.Equal((ResponseStatus.Success, "Ann Lee"), (response.Status, response.UserName));
        gameOnLaptop.Token = response.AuthToken;
        Assert.Equal("Leeds Lions", gameOnLaptop.GetDashboard().Team.Name);
    }

    [Fact]
    public void Accounts_with_the_same_name_on_two_networks_are_different()
    {
        using var server = StartServer();
        server.Game.SignUp();

        server.Game.Send(ApiHelper.ConnectGoogle(TokenOf("Ann")));

        Assert.Equal(ResponseStatus.SignupRequired, LogInWithFacebook(server.Game, "Ann").Status);
    }

    /// <summary>Guests have neither a password nor a connected account, so they couldn't log in again.</summary>
    [Fact]
    public void Home_page_reminds_guests_to_connect_their_club_to_an_account()
    {
        using var server = StartServer();
        var game = server.Game;
        game.SignUp();
        Assert.Equal(TaskKind.Account, game.GetDashboard().Tasks[^1].Type);

        game.Send(ApiHelper.ConnectGoogle(TokenOf("Ann")));

        var remainingTasks = game.GetDashboard().Tasks.Select(task => task.Type);
        Assert.DoesNotContain(TaskKind.Account, remainingTasks);
        Assert.DoesNotContain(TaskKind.Password, remainingTasks);
    }

    /// <summary>Guests can't log out, because they couldn't log in again.</summary>
    [Fact]
    public void Manager_who_has_connected_an_account_can_log_out()
    {
        using var server = StartServer();
        var game = server.Game;
        game.SignUp();
        Assert.False(game.Send(ApiHelper.GetSettings()).CanLogOut);

        game.Send(ApiHelper.ConnectGoogle(TokenOf("Ann")));

        Assert.True(game.GetDashboard().IsGoogleConnected);
        Assert.True(game.Send(ApiHelper.GetSettings()).CanLogOut);
    }

    [Fact]
    public void Club_can_be_connected_to_only_one_account_of_a_network()
    {
        using var server = StartServer();
        var game = server.Game;
        game.SignUp();

        game.ExpectSuccess(ApiHelper.ConnectGoogle(TokenOf("Ann")));
        // connecting the same account once more does no harm
        game.ExpectSuccess(ApiHelper.ConnectGoogle(TokenOf("Ann")));

        var response = game.Send(ApiHelper.ConnectGoogle(TokenOf("Ann's cat")));
        Assert.StartsWith("Your club is already connected to another", response.Message);
    }

    /// <summary>Founds a club, and connects Ann's account with it.</summary>
    void SignUpWithAnnsAccount(GameClient game, string manager, string club)
    {
        SignUp(game, manager, club);
        game.ExpectSuccess(ApiHelper.ConnectFacebook(TokenOf("Ann")));
    }

    /// <summary>The owner of an account proves it with a token of the network, which nobody else gets.</summary>
    [Fact]
    public void Nobody_else_can_disconnect_a_network_account_from_its_club()
    {
        using var server = StartServer();
        SignUpWithAnnsAccount(server.Game, "Ann Lee", "Leeds Lions");
        var bobsGame = CreateOtherGame(server);
        SignUpBob(bobsGame);

        // Bob knows Ann's name, but has no token of hers
        bobsGame.ExpectRefusal(ApiHelper.DisconnectFacebook("Ann"));

        Assert.Equal("Ann Lee", LogInWithFacebook(bobsGame, "Ann").UserName);
    }

    /// <summary>Ann's club is connected to her own account, and Bob's account to no club.</summary>
    [Fact]
    public void Disconnecting_an_account_that_is_not_connected_changes_nothing()
    {
        using var server = StartServer();
        SignUpWithAnnsAccount(server.Game, "Ann Lee", "Leeds Lions");

        server.Game.ExpectSuccess(ApiHelper.DisconnectFacebook(TokenOf("Bob")));

        Assert.Equal("Ann Lee", LogInWithFacebook(server.Game, "Ann").UserName);
    }

    [Fact]
    public void Network_account_can_not_be_connected_with_a_second_club()
    {
        using var server = StartServer();
        SignUpWithAnnsAccount(server.Game, "Ann Lee", "Leeds Lions");
        var newGame = CreateOtherGame(server);
        SignUp(newGame, "Ann Ray", "York Rams");

        var response = newGame.Send(ApiHelper.ConnectFacebook(TokenOf("Ann")));

        Assert.Equal(ResponseStatus.FacebookTaken, response.Status);
        Assert.Contains("Leeds Lions", response.Message);
    }

    [Fact]
    public void Owner_can_move_a_network_account_to_another_club()
    {
        using var server = StartServer();
        SignUpWithAnnsAccount(server.Game, "Ann Lee", "Leeds Lions");
        var newGame = CreateOtherGame(server);
        SignUp(newGame, "Ann Ray", "York Rams");

        // the token proves that the account is Ann's, so she needn't return to the old club to disconnect it
        newGame.ExpectSuccess(ApiHelper.DisconnectFacebook(TokenOf("Ann")));
        newGame.ExpectSuccess(ApiHelper.ConnectFacebook(TokenOf("Ann")));

        Assert.Equal("Ann Ray", LogInWithFacebook(newGame, "Ann").UserName);
        // the old club can still be played on its own device
        server.Game.ExpectSuccess(ApiHelper.RefreshDashboard());
    }

    /// <summary>Ann's key lets the server read who her friends on the network are.</summary>
    [Fact]
    public void Friends_on_a_social_network_become_friends_in_the_game_on_request()
    {
        using var server = StartServer();
        var annsGame = server.Game;
        annsGame.SignUp();
        annsGame.Send(ApiHelper.ConnectFacebook(TokenOf("Ann")));
        var bobsGame = SignUpBobWithFacebook(server);
        network.FriendsWhoPlay = ["Bob", "somebody who plays elsewhere"];
        Assert.Empty(GetFriendNames(annsGame));

        annsGame.ExpectSuccess(ApiHelper.FindFacebookFriends("Ann's key"));

        Assert.Equal(["Bob Ray"], GetFriendNames(annsGame));
        Assert.Equal(["Ann Lee"], GetFriendNames(bobsGame));
    }

    GameClient SignUpBobWithFacebook(TestServer server)
    {
        var bobsGame = CreateOtherGame(server);
        SignUpBob(bobsGame);
        bobsGame.Send(ApiHelper.ConnectFacebook(TokenOf("Bob")));
        return bobsGame;
    }

    /// <summary>Each person on the network has a key, with which the server can read who that person's friends are.</summary>
    [Theory]
    [InlineData("Bob's key")]
    [InlineData("nonsense")]
    public void Ann_finds_friends_only_with_her_own_key(string wrongKey)
    {
        using var server = StartServer();
        SignUpWithAnnsAccount(server.Game, "Ann Lee", "Leeds Lions");
        SignUpBobWithFacebook(server);
        network.FriendsWhoPlay = ["Bob"];

        server.Game.ExpectRefusal(ApiHelper.FindFacebookFriends(wrongKey));

        Assert.Empty(GetFriendNames(server.Game));
    }

    [Fact]
    public void Friends_are_not_found_before_the_club_is_connected_to_an_account()
    {
        using var server = StartServer();
        server.Game.SignUp();
        SignUpBobWithFacebook(server);
        network.FriendsWhoPlay = ["Bob"];

        server.Game.ExpectRefusal(ApiHelper.FindFacebookFriends("Ann's key"));

        Assert.Empty(GetFriendNames(server.Game));
    }

    static IEnumerable<string> GetFriendNames(GameClient game)
    {
        var page = game.Send(ApiHelper.GetFriends(limit: 20, offset: 0));
        return page.OnlineFriends.Concat(page.OfflineFriends).Select(friend => friend.UserName);
    }

    [Theory]
    [InlineData("made for another program")]
    [InlineData("too old")]
    [InlineData("of another network")]
    [InlineData("with another name written into it")]
    [InlineData("without a signature")]
    [InlineData("missing")]
    public void Invalid_network_tokens_are_rejected_at_login(string fault)
    {
        using var server = StartServer();
        server.Game.SignUp();
        server.Game.Send(ApiHelper.ConnectFacebook(TokenOf("Ann")));
        string invalidToken = CreateInvalidToken("Ann", fault);

        var response = server.Game.Send(ApiHelper.LogInWithFacebook(OnDevice("laptop"), invalidToken));

        Assert.Equal(ResponseStatus.Error, response.Status);
        Assert.Equal("Facebook can't confirm who you are. Please try again!", response.Message);
        Assert.Equal("", response.AuthToken);
    }

    string CreateInvalidToken(string person, string fault)
    {
        using var otherNetwork = new FakeSocialNetwork();
        // a token has three parts: a header, the person's name and other data, and a signature
        string[] partsOfBobsToken = TokenOf("Bob").Split('.');
        string changedData = Base64UrlEncoder.Encode(
            Base64UrlEncoder.Decode(partsOfBobsToken[1]).Replace("Bob", person)
        );
        string headerWithoutSignature = Base64UrlEncoder.Encode("""{"alg":"none","typ":"JWT"}""");
        return fault switch
        {
            "made for another program" => network.CreateIdToken(person, client: "another"),
            "too old" => network.CreateIdToken(person, minutes: -30),
            "of another network" => otherNetwork.CreateIdToken(person),
            "with another name written into it" => $"{partsOfBobsToken[0]}.{changedData}.{partsOfBobsToken[2]}",
            "without a signature" => $"{headerWithoutSignature}.{changedData}.",
            "missing" => "",
            _ => throw new ArgumentOutOfRangeException(nameof(fault)),
        };
    }

    /// <summary>A token contains the fingerprint of a game server's certificate, and is only valid there.</summary>
    [Fact]
    public async Task Network_token_made_for_another_server_is_rejected()
    {
        using var world = OpenWorldWithCertificate();
        string fingerprint = GetCertificateFingerprint();
        string otherFingerprint = new('0', fingerprint.Length);

        Assert.Equal("Ann", await ReadToken(fingerprint));
        await Assert.ThrowsAsync<Refusal>(() => ReadToken(otherFingerprint));
        await Assert.ThrowsAsync<Refusal>(() => ReadToken(""));

        Task<string> ReadToken(string fingerprint) =>
            world.NetworkTokens.OwnerOf(network.CreateIdToken("Ann", nonce: fingerprint), SocialNetwork.Google);
    }

    /// <summary>Opens a world whose server can be reached from other machines, so that it has a certificate.</summary>
    World OpenWorldWithCertificate() =>
        World.Open(
            new()
            {
                Folder = worldFolder,
                Address = IPAddress.Any,
                Networks = [network.ToSocialNetwork(SocialNetwork.Google)],
            }
        );

    string GetCertificateFingerprint() =>
        ServerCertificate
            .LoadOrCreate(worldFolder)
            .GetCertHashString(System.Security.Cryptography.HashAlgorithmName.SHA256)
            .ToLowerInvariant();

    /// <summary>There are as many logins as would keep the whole server busy if each blocked a thread.</summary>
    [Fact]
    public void Logins_that_wait_for_a_social_network_do_not_block_other_requests()
    {
        using var silentNetwork = StartSilentNetwork();
        using var server = StartServerWith(silentNetwork);

        var logins = SendOnAllThreads(silentNetwork, () => LogInWithFacebook(server.Game, "Ann"));

        AssertResponds(server);
        Assert.DoesNotContain(logins, login => login.IsCompleted);
    }

    /// <summary>There are as many searches as would keep the whole server busy if each blocked a thread.</summary>
    [Fact]
    public void Searches_for_friends_on_an_unresponsive_network_do_not_block_other_requests()
    {
        using var silentNetwork = StartSilentNetwork();
        using var server = StartServerWith(silentNetwork);

        var searches = SendOnAllThreads(silentNetwork, () =>
            server.Game.Send(ApiHelper.FindFacebookFriends("Ann's key"))
        );

        AssertResponds(server);
        Assert.DoesNotContain(searches, search => search.IsCompleted);
    }

    /// <summary>
    /// Sends as many requests as would keep all threads of the server busy if each blocked one, and waits until the
    /// first has reached the network.
    /// </summary>
    static List<Task> SendOnAllThreads(TcpListener network, Action sendRequest)
    {
        var requests = Enumerable.Range(0, Environment.ProcessorCount).Select(_ => Task.Run(sendRequest)).ToList();
        while (!network.Pending())
            Thread.Sleep(100);
        return requests;
    }

    /// <summary>Checks that the server answers a request for which it doesn't need the social network.</summary>
    static void AssertResponds(TestServer server)
    {
        var response = server.Game.Send(ApiHelper.LogIn(OnDevice("laptop"), "bob@example.org", "long enough"));
        Assert.StartsWith("Wrong e-mail", response.Message);
    }

    /// <summary>Starts a server with a manager whose club is connected to an account on the given network.</summary>
    static TestServer StartServerWith(TcpListener socialNetwork)
    {
        var server = new TestServer(
            networks:
            [
                new()
                {
                    Name = SocialNetwork.Facebook,
                    Address = $"http://{socialNetwork.LocalEndpoint}",
                    ClientId = "game",
                },
            ]
        );
        server.Game.SignUp();
        lock (server.World.Gate)
        {
            var manager = server.World.Managers.Single(manager => !manager.IsComputer);
            server.World.Managers.Edit(manager).FacebookId = "Ann";
            server.World.Commit();
        }
        return server;
    }

    /// <summary>Starts a server that accepts connections, but never answers.</summary>
    static TcpListener StartSilentNetwork()
    {
        var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return listener;
    }

    /// <summary>A guest is a manager whose club isn't connected to an account.</summary>
    [Fact]
    public void Guest_who_declines_to_connect_an_account_can_join_a_league()
    {
        using var server = StartServer(welcomesGuests: true);
        server.Game.SignUp();

        var response = JoinFirstLeague(server.Game, hasDeclinedAccount: false);
        Assert.Equal(AsksForAccount, response.Status);
        Assert.False(response.IsAccountRequired);

        Assert.Equal(Accepted, JoinFirstLeague(server.Game, hasDeclinedAccount: true).Status);
    }

    /// <summary>A guest is a manager whose club isn't connected to an account.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Server_closed_to_guests_lets_none_join_a_league(bool hasDeclinedAccount)
    {
        using var server = StartServer(welcomesGuests: false);
        server.Game.SignUp();

        var response = JoinFirstLeague(server.Game, hasDeclinedAccount);

        Assert.Equal(AsksForAccount, response.Status);
        Assert.True(response.IsAccountRequired);
    }

    /// <summary>There are two ways to join a league, and guests mustn't get in by the other.</summary>
    [Fact]
    public void Server_closed_to_guests_lets_none_join_a_qualifier_league()
    {
        using var server = StartServer(welcomesGuests: false);
        server.Game.SignUp();
        Assert.Equal(AsksForAccount, server.Game.Send(ApiHelper.JoinQualifierLeague()).Status);
    }

    [Fact]
    public void Server_closed_to_guests_asks_for_an_account_on_its_landing_page()
    {
        using var server = StartServer(welcomesGuests: false);
        Assert.Equal(ResponseStatus.AccountRequired, server.Game.Send(ApiHelper.GetGuestLandingPage()).Status);
    }

    /// <summary>On a server without guests, managers choose an account first, and then found their club.</summary>
    [Fact]
    public void Account_saved_before_founding_a_club_opens_that_club_on_another_device()
    {
        using var server = StartServer(welcomesGuests: false);
        Assert.Equal(ResponseStatus.AccountSaved, SaveAccount(server.Game, "Bob").Status);

        SignUpBob(server.Game);

        var gameOnLaptop = CreateOtherGame(server);
        var login = SaveAccount(gameOnLaptop, "Bob", device: "laptop");

        Assert.Equal("Bob Ray", login.UserName);
    }

    /// <summary>On a server without guests, managers save an account first, and then found their club.</summary>
    [Fact]
    public void Manager_with_a_saved_account_can_join_a_league_on_a_server_without_guests()
    {
        using var server = StartServer(welcomesGuests: false);
        SaveAccount(server.Game, "Bob");
        SignUpBob(server.Game);

        Assert.Equal(Accepted, JoinFirstLeague(server.Game, hasDeclinedAccount: false).Status);
    }

    [Fact]
    public void Moving_a_club_to_a_server_without_guests_requires_an_account()
    {
        string exportedClub = ExportClubFromAnotherServer("Leeds Lions");
        using var server = StartServer(welcomesGuests: false);

        var response = ImportClub(server, exportedClub, googleToken: "");
        Assert.True(response.IsAccountRequired);
        Assert.DoesNotContain(server.World.Managers, manager => !manager.IsComputer);

        response = ImportClub(server, exportedClub, TokenOf("Ann"));
        server.Game.Token = response.AuthToken;
        var home = server.Game.GetDashboard();
        Assert.Equal("Leeds Lions", home.Team.Name);
        Assert.True(home.IsGoogleConnected);
    }

    /// <summary>Starts a server without guests, on which Ann's account is already connected with a club.</summary>
    TestServer StartServerWithClubOfAnn()
    {
        var server = StartServer(welcomesGuests: false);
        var oldGame = CreateOtherGame(server);
        SignUp(oldGame, "Ann Ray", "York Rams");
        oldGame.ExpectSuccess(ApiHelper.ConnectGoogle(TokenOf("Ann")));
        return server;
    }

    [Fact]
    public void Moved_club_can_not_use_an_account_that_belongs_to_another_club()
    {
        string exportedClub = ExportClubFromAnotherServer("Leeds Lions");
        using var server = StartServerWithClubOfAnn();

        var response = ImportClub(server, exportedClub, TokenOf("Ann"));

        Assert.Equal(ResponseStatus.GoogleTaken, response.Status);
        Assert.Single(server.World.Managers, manager => !manager.IsComputer);
    }

    /// <summary>On each server, an account can belong to only one club.</summary>
    [Fact]
    public void Moved_club_can_use_an_account_that_was_disconnected_from_another_club()
    {
        string clubToMove = ExportClubFromAnotherServer("Leeds Lions");
        using var newServer = StartServerWithClubOfAnn();
        Assert.Equal(ResponseStatus.GoogleTaken, ImportClub(newServer, clubToMove, TokenOf("Ann")).Status);

        newServer.Game.Send(ApiHelper.DisconnectGoogle(TokenOf("Ann")));

        Assert.Equal(ResponseStatus.Success, ImportClub(newServer, clubToMove, TokenOf("Ann")).Status);
    }

    /// <summary>Founds a club on another server, and returns its data.</summary>
    static string ExportClubFromAnotherServer(string club)
    {
        using var server = new TestServer();
        SignUp(server.Game, "Ann Lee", club);
        var manager = server.World.Managers.First(manager => !manager.IsComputer);
        return ClubExport.CreateForm(manager, server.World).EncodeToJson();
    }

    static RegistrationResponse ImportClub(TestServer server, string exportedClub, string googleToken) =>
        server.Game.Send(
            ApiHelper.RegisterPlayedClub(OnDevice("device"), exportedClub, googleAccessToken: googleToken)
        );
}
