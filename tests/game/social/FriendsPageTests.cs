using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests invitations, friendships, and what friends do for each other.</summary>
public sealed class FriendsPageTests : ClubTests
{
    public FriendsPageTests()
    {
        Driver.See("Play now");
        JoinLeague();
    }

    /// <summary>Finds a computer manager in the same league.</summary>
    Manager FindNeighbour(Personality personality) =>
        World
            .Leagues[OwnClub.LeagueId]
            .Table.Select(standing => World.ManagerOf(standing.ClubId))
            .First(manager => manager.IsComputer && Personalities.Of(manager) == personality);

    void MakeFriends(Manager other) =>
        ChangeWorld(() => World.Friendships.MakeFriends(Manager, other, network: SocialNetwork.Facebook));

    [Fact]
    public void Deselecting_a_manager_does_not_stop_an_invitation_being_sent()
    {
        var driver = OpenInvitations(annCount: 1);
        PressTile(driver, "Ann 1");
        PressTile(driver, "Bob");

        TapAndActBeforeResponse(driver, "Invite 2 managers", () => PressTile(driver, "Bob")); // deselects him

        driver.See("2 managers invited");
    }

    /// <summary>Selects a manager on the page for invitations, or deselects them if they are selected.</summary>
    static void PressTile(ScreenDriver driver, string manager) =>
        driver.Screen.FindDeep<InviteTile>(tile => tile.Friend.Name == manager)!.Press();

    /// <summary>Taps a button that sends a request, and does something else before the response arrives.</summary>
    void TapAndActBeforeResponse(ScreenDriver driver, string button, Action action)
    {
        actBeforeResponse = action;
        driver.Tap(button);
    }

    /// <summary>An action of the manager while the game is waiting for a late response.</summary>
    Action actBeforeResponse = () => { };

    /// <summary>Creates an answer that arrives after <see cref="actBeforeResponse"/>.</summary>
    CannedAnswer AnswerLate(string path, Func<ApiRequest, ApiResponse> respond) => new(path, request =>
        {
            actBeforeResponse();
            return respond(request);
        });

    /// <summary>Opens the page on which to invite Bob and many managers called Ann.</summary>
    ScreenDriver OpenInvitations(int annCount)
    {
        var bob = new FriendProfile { Id = "0", Name = "Bob" };
        var anns = Enumerable
            .Range(1, annCount)
            .Select(number => new FriendProfile { Id = $"{number}", Name = $"Ann {number}" });
        var page = new GamePage(
            new ToInviteFriends(),
            (ApiHelper.GetInvitableFriends(), new FriendProfilesData { Friends = [bob, .. anns] }),
            AnswerLate(ApiHelper.InviteFriends("").Path, _ => new ApiResponse())
        );
        var driver = new ScreenDriver(page);
        driver.See("Ann 1");
        return driver;
    }

    [Fact]
    public void Search_for_managers_to_invite_shows_the_results_from_the_top()
    {
        var driver = OpenInvitations(annCount: 60);
        var list = driver.Screen.FindDeep<InviteView>()!.FindDeep<ScrollView>()!;
        list.ScrollFraction = 1;
        Assert.True(list.ScrollOffset > 0);

        driver.Tap("Find a manager");
        driver.Type("ann");

        driver.WaitUntil(() => list.ScrollOffset == 0);
    }

    /// <summary>Bob isn't among the results, so he isn't invited.</summary>
    [Fact]
    public void All_managers_found_by_a_search_can_be_invited_at_once()
    {
        var driver = OpenInvitations(annCount: 60);

        driver.Tap("Find a manager");
        driver.Type("ann");
        driver.Tap("All");
        driver.Tap("Invite 60 managers");

        driver.See("60 managers invited");
    }

    /// <summary>The page has two tabs. The manager opens the other one while more friends are still loading.</summary>
    [Fact]
    public void Friends_that_load_late_are_not_listed_as_friends_of_friends()
    {
        var driver = OpenFriends(firstPage: [annLee], secondPage: [bobRay], friendsOfFriends: [caiRees]);
        driver.See("Ann Lee");

        TapAndActBeforeResponse(driver, "More", () => OpenFriendsOfFriends(driver));
        driver.See("Cai Rees");
        driver.Settle();

        Assert.False(driver.Shows("Bob Ray"));
    }

    /// <summary>Opens the list of friends. The server sends the first page of it, and the second one on request.</summary>
    ScreenDriver OpenFriends(List<User> firstPage, List<User> secondPage, List<User> friendsOfFriends)
    {
        var friends = AnswerLate(ApiHelper.GetFriends(0, 0).Path, request =>
            CreateFriendsPage(IsForFirstPage(request) ? firstPage : secondPage)
        );
        var others = (ApiHelper.GetFriendsOfFriends(0, 0), CreateFriendsPage(friendsOfFriends));
        return new(new GamePage(new ToFriends(), friends, others));
    }

    static void OpenFriendsOfFriends(ScreenDriver driver)
    {
        const int FriendsOfFriendsTab = 1;
        driver.Screen.FindDeep<FriendsView>()!.Tabs.Select(FriendsOfFriendsTab);
    }

    /// <summary>Whether a request for friends is the first one, not one for more friends below those.</summary>
    static bool IsForFirstPage(ApiRequest request) =>
        request.Parameters.Any(parameter => parameter is { Key: "offset", Value: "0" });

    static readonly User annLee = new() { UserName = "Ann Lee", TeamId = 1 };
    static readonly User bobRay = new() { UserName = "Bob Ray", TeamId = 2 };
    static readonly User caiRees = new() { UserName = "Cai Rees", TeamId = 3 };

    static FriendsPage CreateFriendsPage(List<User> friends) =>
        new() { OfflineFriends = friends, HasMoreFriends = true };

    /// <summary>
    /// Ann moves down the list before the manager loads more friends, so the server sends her twice.
    /// </summary>
    [Fact]
    public void Friend_who_moves_down_the_list_is_still_shown_only_once()
    {
        var driver = OpenFriends(firstPage: [bobRay, annLee], secondPage: [caiRees, annLee], friendsOfFriends: []);

        driver.Tap("More");
        driver.See("Cai Rees");

        Assert.Equal(["Bob Ray", "Ann Lee", "Cai Rees"], ReadNames(driver));
    }

    [Fact]
    public void Refreshed_friends_list_keeps_the_friends_that_were_loaded_later()
    {
        var driver = OpenFriends(firstPage: [bobRay, annLee], secondPage: [caiRees], friendsOfFriends: []);
        driver.Tap("More");
        driver.See("Cai Rees");

        RefreshPage(driver);

        Assert.Equal(["Bob Ray", "Ann Lee", "Cai Rees"], ReadNames(driver));
    }

    static void RefreshPage(ScreenDriver driver)
    {
        driver.Screen.RunGuarded(driver.Screen.FindDeep<GameManager>()!.Frame!.RefreshAll);
        driver.Settle();
    }

    static IEnumerable<string> ReadNames(ScreenDriver driver) =>
        driver.Screen.FindDeep<FriendsView>()!.Lines.Select(line => line.Friend.UserName);

    /// <summary>An instant match is played for coins, a friendly isn't.</summary>
    [Fact]
    public void Friend_available_only_for_friendlies_cannot_be_challenged_for_coins()
    {
        var friends = CreatePageWithFriend(whyOnlyFriendlies: "You can only play friendlies against them.");
        var driver = new ScreenDriver(friends);
        driver.Tap("Play");
        driver.See("You can only play friendlies against them.");

        driver.Tap("Instant");
        driver.Settle();

        Assert.True(driver.Shows("Friendly")); // the manager still has the choice
    }

    static GamePage CreatePageWithFriend(string whyOnlyFriendlies)
    {
        var friend = new User
        {
            UserName = "Ann Lee",
            TeamId = 7,
            OnlyFriendliesReason = whyOnlyFriendlies,
            CanBeChallengedForFriendly = true,
        };
        return new(new ToFriends(), (ApiHelper.GetFriends(0, 0), new FriendsPage { OnlineFriends = [friend] }));
    }

    /// <summary>Computer managers with a warm personality follow back within two minutes, and say hello.</summary>
    [Fact]
    public void Invited_computer_manager_follows_back_and_says_hello()
    {
        var friend = FindNeighbour(Personality.Warm);
        Invite(friend);

        AdvanceWorld(TimeSpan.FromMinutes(1)); // the friend follows back, and begins to write
        AdvanceWorld(TimeSpan.FromMinutes(1)); // the message arrives
        Go(new ToFriends());
        Driver.Tap(friend.Name, until: "Talk");
        Driver.Tap("Talk");

        int chat = World.Chats.GetOrCreateConversation(Manager, friend).ChatBox;
        Driver.See(World.Chats.MessagesIn(chat)[0].Text);
    }

    void Invite(Manager other)
    {
        // the home page may be rebuilt during the tap, since the club has just joined a league
        Driver.Tap("Friends", until: "Invite");
        Driver.Tap("Invite");
        Driver.See("Choose somebody");
        Driver.Type(other.Name);
        Driver.Press(Key.Enter);
        Driver.Tap("Invite 1 manager");
        Driver.See("1 manager invited");
    }

    [Fact]
    public void Message_to_a_friend_is_stored_on_the_server()
    {
        var friend = FindNeighbour(Personality.Warm);
        MakeFriends(friend);
        Go(new ToFriends());
        Driver.Tap(friend.Name, until: "Talk");
        Driver.Tap("Talk");

        Driver.Tap("Say something");
        Driver.Type("Thank you!");
        Driver.Press(Key.Enter);
        Driver.See("Just now");

        Assert.True(ReadWorld(() => World.ChatMessages.Any(message => message.Text == "Thank you!")));
    }

    /// <summary>The classic page is an older look of the same page, which managers can choose.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Friend_of_a_friend_can_be_followed_and_then_leaves_the_list(bool isClassic)
    {
        Game.Display.IsClassic = isClassic;
        MakeFriends(FindNeighbour(Personality.Warm));
        var friendOfFriend = World.Friendships.FriendsOfFriends(Manager)[0].Manager;
        Go(new ToFriends());
        Driver.Tap("Friends of friends");

        Driver.Tap(friendOfFriend.Name, until: "Follow"); // opens a menu
        Driver.Tap("Follow");

        Driver.See($"You now follow {friendOfFriend.Name}.");
        Driver.DontSee(friendOfFriend.Name);
    }

    /// <summary>The server has carried out the first request, but the manager has unfollowed the other since.</summary>
    [Fact]
    public void Manager_can_follow_somebody_again_after_a_lost_response()
    {
        var other = FindNeighbour(Personality.Warm);
        Go(new ToTeam(other.ClubId));
        using (LoseResponsesTo(ApiHelper.FollowTeam(other.ClubId)))
        {
            Driver.Tap("Follow");
            Driver.See("Something went wrong");
        }
        Game.Device.Identity.GameServer = Server.Url;
        Go(new ToTeam(other.ClubId));
        Driver.Tap("Following");
        Driver.See($"You no longer follow {other.Name}.");

        Driver.Tap("Follow");

        Driver.See($"You now follow {other.Name}.");
        Assert.True(World.Friendships.Follows(Manager, other));
    }

    [Fact]
    public void Ending_a_friendship_asks_for_confirmation()
    {
        var friend = FindNeighbour(Personality.Warm);
        MakeFriends(friend);
        Go(new ToTeam(friend.ClubId));

        Driver.Tap("Following", until: "no longer be friends");
        Assert.True(World.Friendships.AreFriends(Manager, friend));

        Driver.Tap("Stop following");
        Driver.See($"You no longer follow {friend.Name}.");
        Assert.False(World.Friendships.AreFriends(Manager, friend));
    }

    [Fact]
    public void Friendship_continues_if_the_manager_decides_not_to_end_it()
    {
        var friend = FindNeighbour(Personality.Warm);
        MakeFriends(friend);
        Go(new ToTeam(friend.ClubId));
        Driver.Tap("Following", until: "no longer be friends");

        Driver.Tap("Keep following");

        Driver.DontSee("Keep following");
        Assert.True(World.Friendships.AreFriends(Manager, friend));
    }

    [Fact]
    public void New_friend_can_be_given_Glintcoins_at_once()
    {
        var other = FindNeighbour(Personality.Warm);
        ChangeWorld(() =>
        {
            // only bought Glintcoins can be given away
            World.Managers.Edit(Manager).BoughtGlintcoins = 5;
            World.Friendships.Follow(other, Manager);
        });
        Go(new ToTeam(other.ClubId));

        Driver.Tap("Follow");
        Driver.See("Following");
        Driver.Tap(Game.FindDeep<TeamView>()!.Head.MoreButton);

        Driver.See("Gift Glintcoins");
    }

    /// <summary>
    /// Friends who have nearly reached the next level ask for half of the missing points. The game adds the other half.
    /// </summary>
    [Fact]
    public void Granting_a_friends_request_for_reputation_removes_it_from_the_inbox()
    {
        var friend = MakeFriendWhoAsksForReputation(missingPoints: 20);
        int friendsReputation = friend.Reputation;
        int ownReputation = Manager.Reputation;
        Go(new ToPendingRequests());

        Driver.Tap("Give 10");

        Driver.See("No requests.");
        Assert.Equal(ownReputation - 10, Manager.Reputation);
        Assert.Equal(friendsReputation + 20, friend.Reputation);
    }

    /// <param name="missingPoints">The points of reputation that the friend needs for the next level.</param>
    Manager MakeFriendWhoAsksForReputation(int missingPoints)
    {
        const int MoreThanAnyGift = 60;
        var friend = FindNeighbour(Personality.Dry);
        MakeFriends(friend);
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(level: 4) + MoreThanAnyGift;
            World.Managers.Edit(friend).Reputation = Reputations.PointsOf(level: 7) - missingPoints;
            World.DonationRequests.PassDay(); // friends ask once a day
        });
        return friend;
    }

    /// <summary>The length of a sponsor's video, with some time for it to open and close.</summary>
    const int VideoSeconds = 16;

    /// <summary>Raises the manager to the level from which sponsors pay for watching their videos.</summary>
    void UnlockSponsorVideos() => SetManagerLevel(Sponsors.MinLevel);

    [Fact]
    public void Sponsor_video_pays_when_it_has_been_watched_to_the_end()
    {
        UnlockSponsorVideos();
        int oldGlintcoins = Manager.Glintcoins;
        Go(new ToFreeGlintcoins());

        Driver.Tap("Watch our sponsor");
        Driver.Wait(VideoSeconds);

        Driver.WaitUntil(() => Manager.Glintcoins == oldGlintcoins + Sponsors.Glintcoins);
        Assert.Equal(1, Manager.Today.CountOf(Actions.SponsorsClip));
    }

    [Fact]
    public void Sponsor_video_that_the_manager_closes_early_pays_nothing()
    {
        UnlockSponsorVideos();
        int oldGlintcoins = Manager.Glintcoins;
        Go(new ToFreeGlintcoins());

        Driver.Tap("Watch our sponsor");
        Driver.Wait(VideoSeconds / 3);
        Driver.Press(Key.Escape);
        Driver.Wait(VideoSeconds);

        Assert.Equal(oldGlintcoins, Manager.Glintcoins);
        Assert.Equal(0, Manager.Today.CountOf(Actions.SponsorsClip));
    }

    /// <summary>Managers can watch three videos a day.</summary>
    [Fact]
    public void Task_to_watch_a_sponsor_video_disappears_after_the_third_one_of_the_day()
    {
        const string Task = "Watch a clip for 1 Glintcoin";
        UnlockSponsorVideos();
        CountWatchedVideo();
        CountWatchedVideo();
        OpenTasks();

        Driver.Tap(Task);
        Driver.Wait(VideoSeconds);
        Driver.See("More clips come tomorrow.");

        Driver.Press(Key.Escape);
        Driver.See("First steps"); // another task
        Driver.DontSee(Task);
    }

    /// <summary>Opens the list of tasks, once the home page has loaded them.</summary>
    void OpenTasks()
    {
        Go(new ToHome());
        Driver.WaitUntil(() => Game.Home.Data is { CanWatchRewardedVideo: true });
        Go(new ToTasks());
        Driver.Tap("Your to-do list shows"); // closes the assistant's explanation
    }

    void CountWatchedVideo() => ChangeWorld(() => World.Actions.Record(Manager, Actions.SponsorsClip));
}
