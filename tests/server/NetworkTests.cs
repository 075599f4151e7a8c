using System.Net;
using System.Net.Sockets;
using Microsoft.IdentityModel.Tokens;

namespace Vantrel.Server.Tests;

/// <summary>Tests clubs that are connected to an account of a social network.</summary>
public sealed class NetworkTests : IDisposable
{
    readonly SampleNetwork network = new();

    public void Dispose() => network.Dispose();

    Playground Serve(bool welcomesGuests = true) =>
        new(networks: [network.As(SocialNetwork.Facebook), network.As(SocialNetwork.Google)], welcomesGuests: welcomesGuests);

    static DeviceForm On(string device) => new() { DeviceId = device };

    [Fact]
    public void Network_account_signs_in_only_to_the_club_connected_with_it()
    {
        using var ground = Serve();
        var (game, other) = (ground.Game, new GameClient { Server = ground.Game.Server });
        Assert.Equal(["Facebook", "Google"], game.Ask(ApiHelper.LandingPageNotLoggedIn()).Networks.Select(one => one.Name));
        game.SignUp();
        Assert.Equal(TaskKind.Account, game.Dashboard().DashboardCounters[^1].Type);
        Assert.Equal("SIGNUP_REQUIRED", other.Ask(ApiHelper.GooglePlusLoginUrl(On("laptop"), network.Sign("Ann"))).Status);

        Assert.Equal("SUCCESS", game.Ask(ApiHelper.SaveProgressViaGooglePlus(network.Sign("Ann"))).Status);
        Assert.Equal("SUCCESS", game.Ask(ApiHelper.SaveProgressViaGooglePlus(network.Sign("Ann"))).Status);
        Assert.StartsWith("Your club is already connected to another", game.Ask(ApiHelper.SaveProgressViaGooglePlus(network.Sign("Ann's cat"))).Message);
        Assert.DoesNotContain(game.Dashboard().DashboardCounters, task => task.Type is TaskKind.Account or TaskKind.Password);
        Assert.Equal((true, true), (game.Ask(ApiHelper.SettingsPageData()).IsLogoutAllowed, game.Dashboard().IsGooglePlusConnected));

        var answer = other.Ask(ApiHelper.GooglePlusLoginUrl(On("laptop"), network.Sign("Ann")));
        Assert.Equal(("SUCCESS", "Ann Lee"), (answer.Status, answer.Username));
        other.Token = answer.AuthToken;
        Assert.Equal("Leeds Lions", other.Dashboard().Team.Name);
        // the same name on another network is a different account
        Assert.Equal("SIGNUP_REQUIRED", other.Ask(ApiHelper.FbLoginUrl(On("laptop"), network.Sign("Ann"))).Status);
    }

    [Fact]
    public void Network_account_can_be_moved_to_another_club_only_by_its_owner()
    {
        using var ground = Serve();
        var (old, game) = (ground.Game, new GameClient { Server = ground.Game.Server });
        old.SignUp();
        old.Ask(ApiHelper.FbConnect(network.Sign("Ann")));
        game.SignUp(GameClient.Found("Ann Ray", "York Rams", seed: 2));

        var refused = game.Ask(ApiHelper.FbConnect(network.Sign("Ann")));
        Assert.Equal((AnswerStatus.FacebookTaken, true), (refused.Status, refused.Message!.Contains("Leeds Lions")));
        Assert.Equal("ERROR", game.Ask(ApiHelper.DelinkFb("Ann")).Status);
        Assert.Equal("SUCCESS", game.Ask(ApiHelper.DelinkFb(network.Sign("Bob"))).Status);
        Assert.Equal(AnswerStatus.FacebookTaken, game.Ask(ApiHelper.FbConnect(network.Sign("Ann"))).Status);

        Assert.Equal("SUCCESS", game.Ask(ApiHelper.DelinkFb(network.Sign("Ann"))).Status);
        Assert.Equal("SUCCESS", game.Ask(ApiHelper.FbConnect(network.Sign("Ann"))).Status);
        Assert.Equal("Ann Ray", game.Ask(ApiHelper.FbLoginUrl(On("laptop"), network.Sign("Ann"))).Username);
        Assert.Equal("SUCCESS", old.Ask(ApiHelper.RefreshDashboard()).Status);
    }

    [Fact]
    public void Friends_on_a_social_network_become_friends_here_on_request()
    {
        using var ground = Serve();
        var (game, other) = (ground.Game, new GameClient { Server = ground.Game.Server });
        game.SignUp();
        other.SignUp(GameClient.Found("Bob Ray", "York Rams", seed: 2));
        other.Ask(ApiHelper.FbConnect(network.Sign("Bob")));
        network.Players = ["Bob", "somebody who plays elsewhere"];
        Assert.Equal("ERROR", Find("Ann's key"));
        game.Ask(ApiHelper.FbConnect(network.Sign("Ann")));
        // the key of another account is rejected
        Assert.Equal("ERROR", Find("Cid's key"));
        Assert.Equal("ERROR", Find("nonsense"));
        Assert.Empty(FriendsOf(game));
        Assert.Equal("SUCCESS", Find("Ann's key"));
        Assert.Equal(("Bob Ray", "Ann Lee"), (Assert.Single(FriendsOf(game)).UserName, Assert.Single(FriendsOf(other)).UserName));

        string? Find(string key) => game.Ask(ApiHelper.FindFacebookFriends(key)).Status;

        static IEnumerable<User> FriendsOf(GameClient game) =>
            game.Ask(ApiHelper.FriendsInvite(20, 0)) is var page ? page.OnlineFriends.Concat(page.OfflineFriends) : [];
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
        using var ground = Serve();
        ground.Game.SignUp();
        ground.Game.Ask(ApiHelper.FbConnect(network.Sign("Ann")));
        using var stranger = new SampleNetwork();
        string own = network.Sign("Bob");
        string[] parts = own.Split('.');
        string changed = Base64UrlEncoder.Encode(Base64UrlEncoder.Decode(parts[1]).Replace("Bob", "Ann"));
        string token = forgery switch
        {
            "made for another program" => network.Sign("Ann", client: "another"),
            "too old" => network.Sign("Ann", minutes: -30),
            "of another network" => stranger.Sign("Ann"),
            "with another name written into it" => $"{parts[0]}.{changed}.{parts[2]}",
            "without a signature" => $"{Base64UrlEncoder.Encode("""{"alg":"none","typ":"JWT"}""")}.{changed}.",
            _ => "",
        };
        var answer = ground.Game.Ask(ApiHelper.FbLoginUrl(On("laptop"), token));
        Assert.Equal(("ERROR", "Facebook can't confirm who you are. Please try again!", ""), (answer.Status, answer.Message, answer.AuthToken));
    }

    [Fact]
    public async Task Network_token_made_for_another_server_is_rejected()
    {
        string folder = Directory.CreateTempSubdirectory("server").FullName;
        using (var world = World.Open(new() { Folder = folder, Address = IPAddress.Any, Networks = [network.As(SocialNetwork.Google)] }))
        {
            string mark = ServerCertificate.Of(folder).GetCertHashString(System.Security.Cryptography.HashAlgorithmName.SHA256).ToLowerInvariant();
            Assert.Equal("Ann", await world.NetworkTokens.OwnerOf(network.Sign("Ann", nonce: mark), SocialNetwork.Google));
            foreach (string other in new[] { "", new string('0', mark.Length) })
                await Assert.ThrowsAsync<Refusal>(() => world.NetworkTokens.OwnerOf(network.Sign("Ann", nonce: other), SocialNetwork.Google));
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
        using var ground = new Playground(networks: [new() { Name = SocialNetwork.Facebook, Address = $"http://{silent.LocalEndpoint}", ClientId = "game" }]);
        ground.Game.SignUp();
        lock (ground.World.Gate)
        {
            ground.World.Managers.Change(ground.World.Managers.Single(manager => !manager.IsComputer)).FacebookId = "Ann";
            ground.World.Commit();
        }
        string token = network.Sign("Ann");
        var waiting = Enumerable.Range(0, Environment.ProcessorCount).Select(_ => Task.Run(() =>
        {
            if (isAskedForFriends) ground.Game.Ask(ApiHelper.FindFacebookFriends("Ann's key"));
            else ground.Game.Ask(ApiHelper.FbLoginUrl(On("laptop"), token));
        })).ToList();
        while (!silent.Pending()) Thread.Sleep(100);
        Assert.StartsWith("Wrong e-mail", ground.Game.Ask(ApiHelper.LoginUrl(On("laptop"), "bob@example.org", "long enough")).Message);
        Assert.DoesNotContain(waiting, one => one.IsCompleted);
    }

    [Fact]
    public void Server_open_to_guests_asks_for_an_account_only_once()
    {
        using var ground = Serve();
        var game = ground.Game;
        game.SignUp();
        var answer = game.Ask(ApiHelper.CompleteTutorial(false));
        Assert.Equal((AnswerStatus.Guest, false), (answer.Status, answer.GuestLoginDenied));
        Assert.Equal(AnswerStatus.LeagueNotReady, game.Ask(ApiHelper.CompleteTutorial(true)).Status);
    }

    [Fact]
    public void Server_closed_to_guests_requires_an_account_before_founding_a_club()
    {
        using var ground = Serve(welcomesGuests: false);
        var (guest, known) = (ground.Game, new GameClient { Server = ground.Game.Server });
        Assert.Equal(AnswerStatus.AccountWanted, guest.Ask(ApiHelper.LandingPageNotLoggedIn()).Status);
        guest.SignUp();
        foreach (bool asGuest in new[] { false, true })
        {
            var answer = guest.Ask(ApiHelper.CompleteTutorial(asGuest));
            Assert.Equal((AnswerStatus.Guest, true), (answer.Status, answer.GuestLoginDenied));
        }
        Assert.Equal(AnswerStatus.Guest, guest.Ask(ApiHelper.MakeUserJoinQualifierLeague()).Status);

        Assert.Equal(AnswerStatus.AccountKept, known.Ask(ApiHelper.FakeAuthViaFbConnect(On("device"), network.Sign("Bob"))).Status);
        known.SignUp(GameClient.Found("Bob Ray", "York Rams", seed: 2));
        Assert.Equal(AnswerStatus.LeagueNotReady, known.Ask(ApiHelper.CompleteTutorial(false)).Status);
        Assert.Equal("Bob Ray", guest.Ask(ApiHelper.FakeAuthViaFbConnect(On("laptop"), network.Sign("Bob"))).Username);
    }

    [Fact]
    public void Moving_a_club_to_a_server_without_guests_requires_an_account()
    {
        using var old = new Playground();
        using var wanted = Serve(welcomesGuests: false);
        old.Game.SignUp();
        string papers = ClubPapers.Write(old.World.Managers.First(one => !one.IsComputer), old.World).EncodeToJson();
        Assert.True(Move("").GuestLoginDenied);
        Assert.DoesNotContain(wanted.World.Managers, one => !one.IsComputer);

        var other = new GameClient { Server = wanted.Game.Server };
        other.SignUp(GameClient.Found("Bob Ray", "York Rams", seed: 2));
        other.Ask(ApiHelper.SaveProgressViaGooglePlus(network.Sign("Ann")));
        Assert.Equal(AnswerStatus.GoogleTaken, Move(network.Sign("Ann")).Status);
        Assert.Single(wanted.World.Managers, one => !one.IsComputer);
        wanted.Game.Ask(ApiHelper.DeLinkGoogle(network.Sign("Ann")));
        wanted.Game.Token = Move(network.Sign("Ann")).AuthToken;
        Assert.Equal("Leeds Lions", wanted.Game.Dashboard().Team.Name);
        Assert.True(wanted.Game.Dashboard().IsGooglePlusConnected);

        CompleteTutorialResponse Move(string token) => wanted.Game.Ask(ApiHelper.OfflineTutorialEndPoint(On("device"), papers, googleAccessToken: token));
    }
}
