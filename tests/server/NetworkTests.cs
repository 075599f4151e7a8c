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

    static DeviceForm OnDevice(string device) => new() { DeviceId = device };

    [Fact]
    public void Network_account_signs_in_only_to_the_club_connected_with_it()
    {
        using var server = StartServer();
        var game = server.Game;
        var other = new GameClient { ServerUrl = server.Game.ServerUrl };
        Assert.Equal(
            ["Facebook", "Google"],
            game.Send(ApiHelper.GetGuestLandingPage()).Networks.Select(one => one.Name)
        );
        game.SignUp();
        Assert.Equal(TaskKind.Account, game.GetDashboard().Tasks[^1].Type);
        Assert.Equal(
            "SIGNUP_REQUIRED",
            other.Send(ApiHelper.LogInWithGoogle(OnDevice("laptop"), network.CreateIdToken("Ann"))).Status
        );

        Assert.Equal("SUCCESS", game.Send(ApiHelper.ConnectGoogle(network.CreateIdToken("Ann"))).Status);
        Assert.Equal("SUCCESS", game.Send(ApiHelper.ConnectGoogle(network.CreateIdToken("Ann"))).Status);
        Assert.StartsWith(
            "Your club is already connected to another",
            game.Send(ApiHelper.ConnectGoogle(network.CreateIdToken("Ann's cat"))).Message
        );
        Assert.DoesNotContain(game.GetDashboard().Tasks, task => task.Type is TaskKind.Account or TaskKind.Password);
        Assert.Equal(
            (true, true),
            (game.Send(ApiHelper.GetSettings()).CanLogOut, game.GetDashboard().IsGoogleConnected)
        );

        var answer = other.Send(ApiHelper.LogInWithGoogle(OnDevice("laptop"), network.CreateIdToken("Ann")));
        Assert.Equal(("SUCCESS", "Ann Lee"), (answer.Status, answer.UserName));
        other.Token = answer.AuthToken;
        Assert.Equal("Leeds Lions", other.GetDashboard().Team.Name);
        // the same name on another network is a different account
        Assert.Equal(
            "SIGNUP_REQUIRED",
            other.Send(ApiHelper.LogInWithFacebook(OnDevice("laptop"), network.CreateIdToken("Ann"))).Status
        );
    }

    [Fact]
    public void Network_account_can_be_moved_to_another_club_only_by_its_owner()
    {
        using var server = StartServer();
        var old = server.Game;
        var game = new GameClient { ServerUrl = server.Game.ServerUrl };
        old.SignUp();
        old.Send(ApiHelper.ConnectFacebook(network.CreateIdToken("Ann")));
        game.SignUp(GameClient.CreateClubData("Ann Ray", "York Rams", seed: 2));

        var refused = game.Send(ApiHelper.ConnectFacebook(network.CreateIdToken("Ann")));
        Assert.Equal((ResponseStatus.FacebookTaken, true), (refused.Status, refused.Message!.Contains("Leeds Lions")));
        Assert.Equal("ERROR", game.Send(ApiHelper.DisconnectFacebook("Ann")).Status);
        Assert.Equal("SUCCESS", game.Send(ApiHelper.DisconnectFacebook(network.CreateIdToken("Bob"))).Status);
        Assert.Equal(
            ResponseStatus.FacebookTaken,
            game.Send(ApiHelper.ConnectFacebook(network.CreateIdToken("Ann"))).Status
        );

        Assert.Equal("SUCCESS", game.Send(ApiHelper.DisconnectFacebook(network.CreateIdToken("Ann"))).Status);
        Assert.Equal("SUCCESS", game.Send(ApiHelper.ConnectFacebook(network.CreateIdToken("Ann"))).Status);
        Assert.Equal(
            "Ann Ray",
            game.Send(ApiHelper.LogInWithFacebook(OnDevice("laptop"), network.CreateIdToken("Ann"))).UserName
        );
        Assert.Equal("SUCCESS", old.Send(ApiHelper.RefreshDashboard()).Status);
    }

    [Fact]
    public void Friends_on_a_social_network_become_friends_in_the_game_on_request()
    {
        using var server = StartServer();
        var game = server.Game;
        var other = new GameClient { ServerUrl = server.Game.ServerUrl };
        game.SignUp();
        other.SignUp(GameClient.CreateClubData("Bob Ray", "York Rams", seed: 2));
        other.Send(ApiHelper.ConnectFacebook(network.CreateIdToken("Bob")));
        network.FriendsWhoPlay = ["Bob", "somebody who plays elsewhere"];
        Assert.Equal("ERROR", Find("Ann's key"));
        game.Send(ApiHelper.ConnectFacebook(network.CreateIdToken("Ann")));
        // the key of another account is rejected
        Assert.Equal("ERROR", Find("Cid's key"));
        Assert.Equal("ERROR", Find("nonsense"));
        Assert.Empty(FriendsOf(game));
        Assert.Equal("SUCCESS", Find("Ann's key"));
        Assert.Equal(
            ("Bob Ray", "Ann Lee"),
            (Assert.Single(FriendsOf(game)).UserName, Assert.Single(FriendsOf(other)).UserName)
        );

        string? Find(string key) => game.Send(ApiHelper.FindFacebookFriends(key)).Status;

        static IEnumerable<User> FriendsOf(GameClient game) =>
            game.Send(ApiHelper.GetFriends(20, 0)) is var page ? page.OnlineFriends.Concat(page.OfflineFriends) : [];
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
        server.Game.Send(ApiHelper.ConnectFacebook(network.CreateIdToken("Ann")));
        using var stranger = new FakeSocialNetwork();
        string own = network.CreateIdToken("Bob");
        string[] parts = own.Split('.');
        string changed = Base64UrlEncoder.Encode(Base64UrlEncoder.Decode(parts[1]).Replace("Bob", "Ann"));
        string token = forgery switch
        {
            "made for another program" => network.CreateIdToken("Ann", client: "another"),
            "too old" => network.CreateIdToken("Ann", minutes: -30),
            "of another network" => stranger.CreateIdToken("Ann"),
            "with another name written into it" => $"{parts[0]}.{changed}.{parts[2]}",
            "without a signature" => $"{Base64UrlEncoder.Encode("""{"alg":"none","typ":"JWT"}""")}.{changed}.",
            _ => "",
        };
        var answer = server.Game.Send(ApiHelper.LogInWithFacebook(OnDevice("laptop"), token));
        Assert.Equal(
            ("ERROR", "Facebook can't confirm who you are. Please try again!", ""),
            (answer.Status, answer.Message, answer.AuthToken)
        );
    }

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
                .Of(folder)
                .GetCertHashString(System.Security.Cryptography.HashAlgorithmName.SHA256)
                .ToLowerInvariant();
            Assert.Equal(
                "Ann",
                await world.NetworkTokens.OwnerOf(
                    network.CreateIdToken("Ann", nonce: fingerprint),
                    SocialNetwork.Google
                )
            );
            foreach (string other in new[] { "", new string('0', fingerprint.Length) })
                await Assert.ThrowsAsync<Refusal>(() =>
                    world.NetworkTokens.OwnerOf(network.CreateIdToken("Ann", nonce: other), SocialNetwork.Google)
                );
        }
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Unresponsive_social_network_does_not_block_other_requests(bool isAskedForFriends)
    {
        using var silent = new TcpListener(IPAddress.Loopback, 0);
        silent.Start();
        using var server = new TestServer(
            networks:
            [
                new()
                {
                    Name = SocialNetwork.Facebook,
                    Address = $"http://{silent.LocalEndpoint}",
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
        string token = network.CreateIdToken("Ann");
        var waiting = Enumerable
            .Range(0, Environment.ProcessorCount)
            .Select(_ =>
                Task.Run(() =>
                {
                    if (isAskedForFriends)
                        server.Game.Send(ApiHelper.FindFacebookFriends("Ann's key"));
                    else
                        server.Game.Send(ApiHelper.LogInWithFacebook(OnDevice("laptop"), token));
                })
            )
            .ToList();
        while (!silent.Pending())
            Thread.Sleep(100);
        Assert.StartsWith(
            "Wrong e-mail",
            server.Game.Send(ApiHelper.LogIn(OnDevice("laptop"), "bob@example.org", "long enough")).Message
        );
        Assert.DoesNotContain(waiting, one => one.IsCompleted);
    }

    [Fact]
    public void Server_open_to_guests_asks_for_an_account_only_once()
    {
        using var server = StartServer();
        var game = server.Game;
        game.SignUp();
        var answer = game.Send(ApiHelper.JoinFirstLeague(false));
        Assert.Equal((ResponseStatus.Guest, false), (answer.Status, answer.IsAccountRequired));
        Assert.Equal(ResponseStatus.LeagueNotReady, game.Send(ApiHelper.JoinFirstLeague(true)).Status);
    }

    [Fact]
    public void Server_closed_to_guests_requires_an_account_before_founding_a_club()
    {
        using var server = StartServer(welcomesGuests: false);
        var guest = server.Game;
        var known = new GameClient { ServerUrl = server.Game.ServerUrl };
        Assert.Equal(ResponseStatus.AccountRequired, guest.Send(ApiHelper.GetGuestLandingPage()).Status);
        guest.SignUp();
        foreach (bool asGuest in new[] { false, true })
        {
            var answer = guest.Send(ApiHelper.JoinFirstLeague(asGuest));
            Assert.Equal((ResponseStatus.Guest, true), (answer.Status, answer.IsAccountRequired));
        }
        Assert.Equal(ResponseStatus.Guest, guest.Send(ApiHelper.JoinQualifierLeague()).Status);

        Assert.Equal(
            ResponseStatus.AccountSaved,
            known.Send(ApiHelper.SaveFacebookAccount(OnDevice("device"), network.CreateIdToken("Bob"))).Status
        );
        known.SignUp(GameClient.CreateClubData("Bob Ray", "York Rams", seed: 2));
        Assert.Equal(ResponseStatus.LeagueNotReady, known.Send(ApiHelper.JoinFirstLeague(false)).Status);
        Assert.Equal(
            "Bob Ray",
            guest.Send(ApiHelper.SaveFacebookAccount(OnDevice("laptop"), network.CreateIdToken("Bob"))).UserName
        );
    }

    [Fact]
    public void Moving_a_club_to_a_server_without_guests_requires_an_account()
    {
        using var oldServer = new TestServer();
        using var newServer = StartServer(welcomesGuests: false);
        oldServer.Game.SignUp();
        string exportedClub = ClubExport
            .Write(oldServer.World.Managers.First(one => !one.IsComputer), oldServer.World)
            .EncodeToJson();
        Assert.True(Import("").IsAccountRequired);
        Assert.DoesNotContain(newServer.World.Managers, one => !one.IsComputer);

        var other = new GameClient { ServerUrl = newServer.Game.ServerUrl };
        other.SignUp(GameClient.CreateClubData("Bob Ray", "York Rams", seed: 2));
        other.Send(ApiHelper.ConnectGoogle(network.CreateIdToken("Ann")));
        Assert.Equal(ResponseStatus.GoogleTaken, Import(network.CreateIdToken("Ann")).Status);
        Assert.Single(newServer.World.Managers, one => !one.IsComputer);
        newServer.Game.Send(ApiHelper.DisconnectGoogle(network.CreateIdToken("Ann")));
        newServer.Game.Token = Import(network.CreateIdToken("Ann")).AuthToken;
        Assert.Equal("Leeds Lions", newServer.Game.GetDashboard().Team.Name);
        Assert.True(newServer.Game.GetDashboard().IsGoogleConnected);

        RegistrationResponse Import(string token) =>
            newServer.Game.Send(
                ApiHelper.RegisterPlayedClub(OnDevice("device"), exportedClub, googleAccessToken: token)
            );
    }
}
