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
        Assert.Equal("SIGNUP_REQUIRED", LogInWithGoogle(gameOnLaptop, "Ann").Status);

        game.Send(ApiHelper.ConnectGoogle(TokenOf("Ann")));

        var response = LogInWithGoogle(gameOnLaptop, "Ann");
        Assert.Equal("SUCCESS", response.Status);
        Assert.Equal("Ann Lee", response.UserName);
        gameOnLaptop.Token = response.AuthToken;
        Assert.Equal("Leeds Lions", gameOnLaptop.GetDashboard().Team.Name);
        // the same name on another network is a different account
        Assert.Equal("SIGNUP_REQUIRED", LogInWithFacebook(gameOnLaptop, "Ann").Status);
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

        Assert.Equal("SUCCESS", game.Send(ApiHelper.ConnectGoogle(TokenOf("Ann"))).Status);
        Assert.Equal("SUCCESS", game.Send(ApiHelper.ConnectGoogle(TokenOf("Ann"))).Status);

        var response = game.Send(ApiHelper.ConnectGoogle(TokenOf("Ann's cat")));
        Assert.StartsWith("Your club is already connected to another", response.Message);
    }

    [Fact]
    public void Network_account_can_be_moved_to_another_club_only_by_its_owner()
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

        // neither a name nor another person's token disconnects the account
        Assert.Equal("ERROR", newGame.Send(ApiHelper.DisconnectFacebook("Ann")).Status);
        Assert.Equal("SUCCESS", newGame.Send(ApiHelper.DisconnectFacebook(TokenOf("Bob"))).Status);
        response = newGame.Send(ApiHelper.ConnectFacebook(TokenOf("Ann")));
        Assert.Equal(ResponseStatus.FacebookTaken, response.Status);

        Assert.Equal("SUCCESS", newGame.Send(ApiHelper.DisconnectFacebook(TokenOf("Ann"))).Status);
        Assert.Equal("SUCCESS", newGame.Send(ApiHelper.ConnectFacebook(TokenOf("Ann"))).Status);
        Assert.Equal("Ann Ray", LogInWithFacebook(newGame, "Ann").UserName);
        // the old club can still be played on its own device
        Assert.Equal("SUCCESS", oldGame.Send(ApiHelper.RefreshDashboard()).Status);
    }

    [Fact]
    public void Friends_on_a_social_network_become_friends_in_the_game_on_request()
    {
        using var server = StartServer();
        var annsGame = server.Game;
        var bobsGame = CreateOtherGame(server);
        annsGame.SignUp();
        SignUpBob(bobsGame);
        bobsGame.Send(ApiHelper.ConnectFacebook(TokenOf("Bob")));
        network.FriendsWhoPlay = ["Bob", "somebody who plays elsewhere"];
        // Ann's club isn't connected yet
        Assert.Equal("ERROR", FindFriends("Ann's key"));

        annsGame.Send(ApiHelper.ConnectFacebook(TokenOf("Ann")));
        Assert.Equal("ERROR", FindFriends("Cid's key"));
        Assert.Equal("ERROR", FindFriends("nonsense"));
        Assert.Empty(GetFriendNames(annsGame));

        Assert.Equal("SUCCESS", FindFriends("Ann's key"));
        Assert.Equal(["Bob Ray"], GetFriendNames(annsGame));
        Assert.Equal(["Ann Lee"], GetFriendNames(bobsGame));

        string? FindFriends(string key) => annsGame.Send(ApiHelper.FindFacebookFriends(key)).Status;

        static IEnumerable<string> GetFriendNames(GameClient game)
        {
            var page = game.Send(ApiHelper.GetFriends(20, 0));
            return page.OnlineFriends.Concat(page.OfflineFriends).Select(friend => friend.UserName);
        }
    }

    [Theory]
    [InlineData("made for another program")]
    [InlineData("too old")]
    [InlineData("of another network")]
    [InlineData("with another name written into it")]
    [InlineData("without a signature")]
    [InlineData("nothing")]
    public void Invalid_network_tokens_are_rejected_at_login(string forgery)
    {
        using var server = StartServer();
        server.Game.SignUp();
        server.Game.Send(ApiHelper.ConnectFacebook(TokenOf("Ann")));
        using var otherNetwork = new FakeSocialNetwork();
        // a token has three parts: a header, the person's name and other data, and a signature
        string[] partsOfBobsToken = TokenOf("Bob").Split('.');
        string changedData = Base64UrlEncoder.Encode(
            Base64UrlEncoder.Decode(partsOfBobsToken[1]).Replace("Bob", "Ann")
        );
        string token = forgery switch
        {
            "made for another program" => network.CreateIdToken("Ann", client: "another"),
            "too old" => network.CreateIdToken("Ann", minutes: -30),
            "of another network" => otherNetwork.CreateIdToken("Ann"),
            "with another name written into it" => $"{partsOfBobsToken[0]}.{changedData}.{partsOfBobsToken[2]}",
            "without a signature" => $"{Base64UrlEncoder.Encode("""{"alg":"none","typ":"JWT"}""")}.{changedData}.",
            _ => "",
        };

        var response = server.Game.Send(ApiHelper.LogInWithFacebook(OnDevice("laptop"), token));

        Assert.Equal("ERROR", response.Status);
        Assert.Equal("Facebook can't confirm who you are. Please try again!", response.Message);
        Assert.Equal("", response.AuthToken);
    }

    /// <summary>A token contains the fingerprint of the server's certificate.</summary>
    [Fact]
    public async Task Network_token_made_for_another_server_is_rejected()
    {
        string folder = Directory.CreateTempSubdirectory("server").FullName;
        using (
            var world = World.Open(
                new()
                {
                    Folder = folder,
                    Address = IPAddress.Any,
                    Networks = [network.ToSocialNetwork(SocialNetwork.Google)],
                }
            )
        )
        {
            string fingerprint = ServerCertificate
                .LoadOrCreate(folder)
                .GetCertHashString(System.Security.Cryptography.HashAlgorithmName.SHA256)
                .ToLowerInvariant();
            Assert.Equal("Ann", await ReadToken(fingerprint));

            string otherFingerprint = new('0', fingerprint.Length);
            await Assert.ThrowsAsync<Refusal>(() => ReadToken(otherFingerprint));
            await Assert.ThrowsAsync<Refusal>(() => ReadToken(""));

            Task<string> ReadToken(string fingerprint) =>
                world.NetworkTokens.OwnerOf(network.CreateIdToken("Ann", nonce: fingerprint), SocialNetwork.Google);
        }
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Unresponsive_social_network_does_not_block_other_requests(bool isAskedForFriends)
    {
        // accepts connections, but never answers
        using var silentNetwork = new TcpListener(IPAddress.Loopback, 0);
        silentNetwork.Start();
        using var server = new TestServer(
            networks:
            [
                new()
                {
                    Name = SocialNetwork.Facebook,
                    Address = $"http://{silentNetwork.LocalEndpoint}",
                    ClientId = "game",
                },
            ]
        );
        server.Game.SignUp();
        lock (server.World.Gate)
        {
            server.World.Managers.Edit(server.World.Managers.Single(manager => !manager.IsComputer)).FacebookId = "Ann";
            server.World.Commit();
        }

        var waitingRequests = Enumerable
            .Range(0, Environment.ProcessorCount)
            .Select(_ =>
                Task.Run(() =>
                {
                    if (isAskedForFriends)
                        server.Game.Send(ApiHelper.FindFacebookFriends("Ann's key"));
                    else
                        LogInWithFacebook(server.Game, "Ann");
                })
            )
            .ToList();
        while (!silentNetwork.Pending())
            Thread.Sleep(100);

        var response = server.Game.Send(ApiHelper.LogIn(OnDevice("laptop"), "bob@example.org", "long enough"));
        Assert.StartsWith("Wrong e-mail", response.Message);
        Assert.DoesNotContain(waitingRequests, request => request.IsCompleted);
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

    [Fact]
    public void Account_saved_before_founding_a_club_is_connected_with_it()
    {
        using var server = StartServer(welcomesGuests: false);
        var game = server.Game;
        var response = game.Send(ApiHelper.SaveFacebookAccount(OnDevice("device"), TokenOf("Bob")));
        Assert.Equal(ResponseStatus.AccountSaved, response.Status);

        SignUpBob(game);

        Assert.Equal(
            ResponseStatus.LeagueNotReady,
            game.Send(ApiHelper.JoinFirstLeague(isUsingGuestSignup: false)).Status
        );
        response = CreateOtherGame(server).Send(ApiHelper.SaveFacebookAccount(OnDevice("laptop"), TokenOf("Bob")));
        Assert.Equal("Bob Ray", response.UserName);
    }

    [Fact]
    public void Moving_a_club_to_a_server_without_guests_requires_an_account()
    {
        using var oldServer = new TestServer();
        using var newServer = StartServer(welcomesGuests: false);
        oldServer.Game.SignUp();
        string exportedClub = ClubExport
            .CreateForm(oldServer.World.Managers.First(manager => !manager.IsComputer), oldServer.World)
            .EncodeToJson();

        Assert.True(Import(googleToken: "").IsAccountRequired);
        Assert.DoesNotContain(newServer.World.Managers, manager => !manager.IsComputer);

        // an account that belongs to another club can't be used
        var otherGame = CreateOtherGame(newServer);
        SignUpBob(otherGame);
        otherGame.Send(ApiHelper.ConnectGoogle(TokenOf("Ann")));
        Assert.Equal(ResponseStatus.GoogleTaken, Import(TokenOf("Ann")).Status);
        Assert.Single(newServer.World.Managers, manager => !manager.IsComputer);

        newServer.Game.Send(ApiHelper.DisconnectGoogle(TokenOf("Ann")));
        newServer.Game.Token = Import(TokenOf("Ann")).AuthToken;
        var home = newServer.Game.GetDashboard();
        Assert.Equal("Leeds Lions", home.Team.Name);
        Assert.True(home.IsGoogleConnected);

        RegistrationResponse Import(string googleToken) =>
            newServer.Game.Send(
                ApiHelper.RegisterPlayedClub(OnDevice("device"), exportedClub, googleAccessToken: googleToken)
            );
    }
}
