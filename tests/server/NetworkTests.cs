using System.Net;
using System.Net.Sockets;
using Microsoft.IdentityModel.Tokens;

namespace Vantrel.Server.Tests;

/// <summary>Tests clubs that are connected to an account on a social network.</summary>
public sealed class NetworkTests : IDisposable
{
    readonly FakeSocialNetwork network = new();

    public void Dispose() => network.Dispose();

    TestServer StartServer(bool welcomesGuests = true) =>
        new(
            networks: [network.ToSocialNetwork(SocialNetwork.Facebook), network.ToSocialNetwork(SocialNetwork.Google)],
            welcomesGuests: welcomesGuests
        );

    /// <summary>A second game client, which hasn't signed up yet.</summary>
    static GameClient CreateOtherGame(TestServer server) => new() { ServerUrl = server.Game.ServerUrl };

    static void SignUpBob(GameClient game) => game.SignUp(GameClient.CreateClubData("Bob Ray", "York Rams", seed: 2));

    static DeviceForm OnDevice(string device) => new() { DeviceId = device };

    /// <summary>A token with which the networks confirm that somebody is the given person.</summary>
    string TokenOf(string person) => network.CreateIdToken(person);

    LoginResponseData LogInWithGoogle(GameClient game, string person) =>
        game.Send(ApiHelper.LogInWithGoogle(OnDevice("laptop"), TokenOf(person)));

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
    public void Network_account_signs_in_only_to_the_club_connected_with_it()
    {
        using var server = StartServer();
        var game = server.Game;
        var gameOnLaptop = CreateOtherGame(server);
        game.SignUp();
        Assert.Equal(ResponseStatus.SignupRequired, LogInWithGoogle(gameOnLaptop, "Ann").Status);

        game.Send(ApiHelper.ConnectGoogle(TokenOf("Ann")));

        var response = LogInWithGoogle(gameOnLaptop, "Ann");
        Assert.Equal(ResponseStatus.Success, response.Status);
        Assert.Equal("Ann Lee", response.UserName);
        gameOnLaptop.Token = response.AuthToken;
        Assert.Equal("Leeds Lions", gameOnLaptop.GetDashboard().Team.Name);
        // the same name on another network is a different account
        Assert.Equal(ResponseStatus.SignupRequired, LogInWithFacebook(gameOnLaptop, "Ann").Status);
    }

    [Fact]
    public void Home_page_reminds_guests_to_connect_their_club_to_an_account()
    {
        using var server = StartServer();
        var game = server.Game;
        game.SignUp();
        Assert.Equal(TaskKind.Account, game.GetDashboard().Tasks[^1].Type);

        game.Send(ApiHelper.ConnectGoogle(TokenOf("Ann")));

        var home = game.GetDashboard();
        Assert.True(home.IsGoogleConnected);
        Assert.DoesNotContain(home.Tasks, task => task.Type is TaskKind.Account or TaskKind.Password);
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

    /// <summary>
    /// The game's server can't see who is asking, so the owner proves it with a token of the network, which nobody else
    /// gets.
    /// </summary>
    [Fact]
    public void Nobody_else_can_disconnect_a_network_account_from_its_club()
    {
        using var server = StartServer();
        var annsGame = server.Game;
        var bobsGame = CreateOtherGame(server);
        annsGame.SignUp();
        annsGame.Send(ApiHelper.ConnectFacebook(TokenOf("Ann")));
        SignUpBob(bobsGame);

        bobsGame.ExpectRefusal(ApiHelper.DisconnectFacebook("Ann"));
        // disconnects Bob's own account, which isn't connected anyway
        bobsGame.ExpectSuccess(ApiHelper.DisconnectFacebook(TokenOf("Bob")));

        Assert.Equal("Ann Lee", LogInWithFacebook(bobsGame, "Ann").UserName);
    }

    [Fact]
    public void Owner_can_move_a_network_account_to_another_club()
    {
        using var server = StartServer();
        var oldGame = server.Game;
        var newGame = CreateOtherGame(server);
        oldGame.SignUp();
        oldGame.Send(ApiHelper.ConnectFacebook(TokenOf("Ann")));
        newGame.SignUp(GameClient.CreateClubData("Ann Ray", "York Rams", seed: 2));

        var response = newGame.Send(ApiHelper.ConnectFacebook(TokenOf("Ann")));
        Assert.Equal(ResponseStatus.FacebookTaken, response.Status);
        Assert.Contains("Leeds Lions", response.Message);

        newGame.ExpectSuccess(ApiHelper.DisconnectFacebook(TokenOf("Ann")));
        newGame.ExpectSuccess(ApiHelper.ConnectFacebook(TokenOf("Ann")));
        Assert.Equal("Ann Ray", LogInWithFacebook(newGame, "Ann").UserName);
        // the old club can still be played on its own device
        oldGame.ExpectSuccess(ApiHelper.RefreshDashboard());
    }

    [Fact]
    public void Friends_on_a_social_network_become_friends_in_the_game_on_request()
    {
        using var server = StartServer();
        var annsGame = server.Game;
        var bobsGame = CreateOtherGame(server);
        annsGame.SignUp();
        SignUpBob(bobsGame);
        annsGame.Send(ApiHelper.ConnectFacebook(TokenOf("Ann")));
        bobsGame.Send(ApiHelper.ConnectFacebook(TokenOf("Bob")));
        network.FriendsWhoPlay = ["Bob", "somebody who plays elsewhere"];
        Assert.Empty(GetFriendNames(annsGame));

        annsGame.ExpectSuccess(ApiHelper.FindFacebookFriends("Ann's key"));

        Assert.Equal(["Bob Ray"], GetFriendNames(annsGame));
        Assert.Equal(["Ann Lee"], GetFriendNames(bobsGame));
    }

    /// <summary>A key lets the server read the friends of the person to whom the network has given it.</summary>
    [Fact]
    public void Friends_are_found_only_with_the_key_of_the_connected_account()
    {
        using var server = StartServer();
        var annsGame = server.Game;
        var bobsGame = CreateOtherGame(server);
        annsGame.SignUp();
        SignUpBob(bobsGame);
        bobsGame.Send(ApiHelper.ConnectFacebook(TokenOf("Bob")));
        network.FriendsWhoPlay = ["Bob"];

        // Ann's club isn't connected to an account yet
        annsGame.ExpectRefusal(ApiHelper.FindFacebookFriends("Ann's key"));

        annsGame.Send(ApiHelper.ConnectFacebook(TokenOf("Ann")));
        annsGame.ExpectRefusal(ApiHelper.FindFacebookFriends("Cid's key"));
        annsGame.ExpectRefusal(ApiHelper.FindFacebookFriends("nonsense"));
        Assert.Empty(GetFriendNames(annsGame));
    }

    static IEnumerable<string> GetFriendNames(GameClient game)
    {
        var page = game.Send(ApiHelper.GetFriends(20, 0));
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

    /// <summary>
    /// A token contains the fingerprint of the certificate that the game's server uses. So a server that has received
    /// somebody's token can't log in to another server with it.
    /// </summary>
    [Fact]
    public async Task Network_token_made_for_another_server_is_rejected()
    {
        string folder = Directory.CreateTempSubdirectory("server").FullName;
        try
        {
            // a server that can be reached from other machines has a certificate
            using var world = World.Open(
                new()
                {
                    Folder = folder,
                    Address = IPAddress.Any,
                    Networks = [network.ToSocialNetwork(SocialNetwork.Google)],
                }
            );
            string fingerprint = ServerCertificate
                .LoadOrCreate(folder)
                .GetCertHashString(System.Security.Cryptography.HashAlgorithmName.SHA256)
                .ToLowerInvariant();
            string otherFingerprint = new('0', fingerprint.Length);

            Assert.Equal("Ann", await ReadToken(fingerprint));
            await Assert.ThrowsAsync<Refusal>(() => ReadToken(otherFingerprint));
            await Assert.ThrowsAsync<Refusal>(() => ReadToken(""));

            Task<string> ReadToken(string fingerprint) =>
                world.NetworkTokens.OwnerOf(network.CreateIdToken("Ann", nonce: fingerprint), SocialNetwork.Google);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Unresponsive_social_network_does_not_block_other_requests(bool isAskedForFriends)
    {
        using var silentNetwork = StartSilentNetwork();
        using var server = StartServerWith(silentNetwork);

        // enough to keep all threads busy if each request blocked one
        var waitingRequests = Enumerable
            .Range(0, Environment.ProcessorCount)
            .Select(_ => Task.Run(SendRequestThatNeedsNetwork))
            .ToList();
        while (!silentNetwork.Pending())
            Thread.Sleep(100);

        var response = server.Game.Send(ApiHelper.LogIn(OnDevice("laptop"), "bob@example.org", "long enough"));
        Assert.StartsWith("Wrong e-mail", response.Message);
        Assert.DoesNotContain(waitingRequests, request => request.IsCompleted);

        void SendRequestThatNeedsNetwork()
        {
            if (isAskedForFriends)
                server.Game.Send(ApiHelper.FindFacebookFriends("Ann's key"));
            else
                LogInWithFacebook(server.Game, "Ann");
        }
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

    [Fact]
    public void Server_open_to_guests_asks_for_an_account_only_once()
    {
        using var server = StartServer();
        server.Game.SignUp();

        var response = server.Game.Send(ApiHelper.JoinFirstLeague(isUsingGuestSignup: false));
        Assert.Equal(ResponseStatus.Guest, response.Status);
        Assert.False(response.IsAccountRequired);

        response = server.Game.Send(ApiHelper.JoinFirstLeague(isUsingGuestSignup: true));
        Assert.Equal(ResponseStatus.LeagueNotReady, response.Status);
    }

    [Fact]
    public void Server_closed_to_guests_lets_only_managers_with_an_account_join_a_league()
    {
        using var server = StartServer(welcomesGuests: false);
        var guest = server.Game;
        Assert.Equal(ResponseStatus.AccountRequired, guest.Send(ApiHelper.GetGuestLandingPage()).Status);

        guest.SignUp();

        foreach (bool asGuest in new[] { false, true })
        {
            var response = guest.Send(ApiHelper.JoinFirstLeague(asGuest));
            Assert.Equal(ResponseStatus.Guest, response.Status);
            Assert.True(response.IsAccountRequired);
        }
        Assert.Equal(ResponseStatus.Guest, guest.Send(ApiHelper.JoinQualifierLeague()).Status);
    }

    /// <summary>
    /// On a server without guests, managers have to choose an account first, and then found their club.
    /// </summary>
    [Fact]
    public void Account_saved_before_founding_a_club_is_connected_with_it()
    {
        using var server = StartServer(welcomesGuests: false);
        var game = server.Game;
        var response = game.Send(ApiHelper.SaveFacebookAccount(OnDevice("device"), TokenOf("Bob")));
        Assert.Equal(ResponseStatus.AccountSaved, response.Status);

        SignUpBob(game);

        // Bob isn't refused as a guest, and can log in on another device
        string? status = game.Send(ApiHelper.JoinFirstLeague(isUsingGuestSignup: false)).Status;
        Assert.Equal(ResponseStatus.LeagueNotReady, status);
        var gameOnLaptop = CreateOtherGame(server);
        response = gameOnLaptop.Send(ApiHelper.SaveFacebookAccount(OnDevice("laptop"), TokenOf("Bob")));
        Assert.Equal("Bob Ray", response.UserName);
    }

    [Fact]
    public void Moving_a_club_to_a_server_without_guests_requires_an_account()
    {
        string exportedClub = ExportClubFromAnotherServer();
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

    [Fact]
    public void Moved_club_can_not_use_an_account_that_belongs_to_another_club()
    {
        string exportedClub = ExportClubFromAnotherServer();
        using var server = StartServer(welcomesGuests: false);
        var bobsGame = CreateOtherGame(server);
        SignUpBob(bobsGame);
        bobsGame.Send(ApiHelper.ConnectGoogle(TokenOf("Ann")));

        Assert.Equal(ResponseStatus.GoogleTaken, ImportClub(server, exportedClub, TokenOf("Ann")).Status);
        Assert.Single(server.World.Managers, manager => !manager.IsComputer);

        server.Game.Send(ApiHelper.DisconnectGoogle(TokenOf("Ann")));
        Assert.Equal(ResponseStatus.Success, ImportClub(server, exportedClub, TokenOf("Ann")).Status);
    }

    /// <summary>Founds the club "Leeds Lions" on another server, and returns its data.</summary>
    static string ExportClubFromAnotherServer()
    {
        using var server = new TestServer();
        server.Game.SignUp();
        var manager = server.World.Managers.First(manager => !manager.IsComputer);
        return ClubExport.CreateForm(manager, server.World).EncodeToJson();
    }

    static RegistrationResponse ImportClub(TestServer server, string exportedClub, string googleToken) =>
        server.Game.Send(
            ApiHelper.RegisterPlayedClub(OnDevice("device"), exportedClub, googleAccessToken: googleToken)
        );
}
