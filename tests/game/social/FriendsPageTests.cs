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

    Manager Neighbour(Personality personality) =>
        World
            .Leagues[OwnClub.LeagueId]
            .Table.Select(standing => World.ManagerOf(standing.ClubId))
            .First(manager => manager.IsComputer && Personalities.Of(manager) == personality);

    [Fact]
    public void Deselecting_a_manager_does_not_stop_an_invitation_being_sent()
    {
        string first = SampleFriends.InvitablePeople.Friends[0].Name;
        string second = SampleFriends.InvitablePeople.Friends[1].Name;
        ScreenDriver driver = null!;
        driver = new(
            new GamePage(
                new ToInviteFriends(),
                (ApiHelper.GetInvitableFriends(), SampleFriends.InvitablePeople),
                new CannedAnswer(ApiHelper.InviteFriends("").Path, _ =>
                {
                    driver.Screen.FindDeep<InviteTile>(tile => tile.Friend.Name == first)!.Press();
                    return new ApiResponse();
                })
            )
        );
        driver.Tap(first);
        driver.Tap(second);
        driver.Tap("Invite 2 managers");
        driver.See("2 managers invited");
    }

    [Fact]
    public void Invitation_search_returns_to_the_top_and_can_select_all_results()
    {
        var people = Enumerable
            .Range(1, 60)
            .Select(number => new FriendProfile { Id = $"{number}", Name = $"Ann {number}" });
        var all = new FriendProfilesData { Friends = [new() { Id = "0", Name = "Bob" }, .. people] };
        var driver = new ScreenDriver(
            new GamePage(
                new ToInviteFriends(),
                (ApiHelper.GetInvitableFriends(), all),
                new CannedAnswer(ApiHelper.InviteFriends("").Path, _ => new ApiResponse())
            )
        );
        driver.See("Ann 1");
        var list = driver.Screen.FindDeep<InviteView>()!.FindDeep<ScrollView>()!;
        list.ScrollFraction = 1;
        Assert.True(list.ScrollOffset > 0);
        driver.Tap("Find a manager");
        driver.Type("ann");
        driver.WaitUntil(() => list.ScrollOffset == 0);
        driver.Tap("All");
        driver.Tap("Invite 60 managers");
        driver.See("60 managers invited");
    }

    [Fact]
    public void Friends_that_load_late_are_not_listed_as_friends_of_friends()
    {
        static FriendsPage Page(string name) =>
            new() { OfflineFriends = [new() { UserName = name }], HasMoreFriends = true };
        ScreenDriver driver = null!;
        int requests = 0;
        driver = new(
            new GamePage(
                new ToFriends(),
                (ApiHelper.GetFriendsOfFriends(0, 0), Page("Cai Rees")),
                new(ApiHelper.GetFriends(0, 0).Path, _ =>
                {
                    if (requests++ == 0)
                        return Page("Ann Lee");
                    driver.Screen.FindDeep<FriendsView>()!.Tabs.Select(1);
                    return Page("Bob Ray");
                })
            )
        );
        driver.See("Ann Lee");
        driver.Tap("More");
        driver.See("Cai Rees");
        driver.Wait(1);
        Assert.Equal((2, false), (requests, driver.Shows("Bob Ray")));
    }

    [Fact]
    public void Refreshed_friends_list_keeps_all_loaded_friends_without_duplicates()
    {
        var page = new GamePage(new ToFriends(), new CannedAnswer(ApiHelper.GetFriends(0, 0).Path, request =>
            {
                string offset = request.Parameters.First(parameter => parameter.Key == "offset").Value!;
                return new FriendsPage
                {
                    // Ann goes offline again and again, and moves down the list each time, so the server lists her on
                    // every page
                    OfflineFriends =
                    [
                        new() { UserName = $"Friend {offset}", TeamId = 10 + int.Parse(offset) },
                        new() { UserName = "Ann Lee", TeamId = 1 },
                    ],
                    HasMoreFriends = true,
                };
            }));
        var driver = new ScreenDriver(page);
        driver.Tap("More");
        driver.See("Friend 2");
        Assert.Equal(["Friend 0", "Ann Lee", "Friend 2"], Names());
        driver.Screen.RunGuarded(page.Game.Frame!.RefreshAll);
        driver.Wait(1);
        Assert.Equal(["Friend 0", "Ann Lee", "Friend 2"], Names());

        IEnumerable<string> Names() =>
            driver.Screen.FindDeep<FriendsView>()!.Lines.Select(line => line.Friend.UserName);
    }

    [Fact]
    public void Friend_available_only_for_friendlies_cannot_be_challenged_for_coins()
    {
        const string Why = "You can only play friendlies against them.";
        var driver = new ScreenDriver(
            new GamePage(
                new ToFriends(),
                (
                    ApiHelper.GetFriends(0, 0),
                    new FriendsPage
                    {
                        OnlineFriends =
                        [
                            new()
                            {
                                UserName = "Ann Lee",
                                TeamId = 7,
                                OnlyFriendliesReason = Why,
                                CanBeChallengedForFriendly = true,
                            },
                        ],
                    }
                )
            )
        );
        driver.Tap("Play");
        driver.Tap("Instant", wanted: Why);
        driver.See("Friendly");
    }

    [Fact]
    public void Invited_manager_who_follows_back_becomes_a_friend_and_can_chat()
    {
        var other = Neighbour(Personality.Warm);
        // the home page may be rebuilt during the tap, since the club has just joined a league
        Driver.Tap("Friends", wanted: "Invite");
        Driver.Tap("Invite");
        Driver.See("Choose somebody");
        Driver.Type(other.Name);
        Driver.Press(Vantrel.Stage.Key.Enter);
        Driver.Tap("Invite 1 manager");
        Driver.See("1 manager invited");
        for (int minutes = 0; minutes < 2; minutes++)
            AdvanceWorld(TimeSpan.FromMinutes(1));
        Go(new ToFriends());
        Driver.Tap(other.Name, wanted: "Talk");
        Driver.Tap("Talk");
        Driver.See(World.Chats.MessagesIn(World.Chats.GetOrCreateConversation(Manager, other).ChatBox)[0].Text);
        Driver.Tap("Say something");
        Driver.Type("Thank you!");
        Driver.Press(Vantrel.Stage.Key.Enter);
        Driver.See("Just now");
        ChangeWorld(() => Assert.Contains(World.ChatMessages, message => message.Text == "Thank you!"));
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void Friend_of_a_friend_can_be_followed_and_then_leaves_the_list(bool isClassic)
    {
        Game.Display.IsClassic = isClassic;
        var friend = Neighbour(Personality.Warm);
        ChangeWorld(() =>
        {
            World.Friendships.Follow(Manager, friend);
            World.Friendships.Follow(friend, Manager);
        });
        var other = World.Friendships.FriendsOfFriends(Manager)[0].Manager;
        Go(new ToFriends());
        Driver.Tap("Friends of friends");
        Driver.Tap(other.Name, wanted: "Follow");
        Driver.Tap("Follow");
        Driver.See($"You now follow {other.Name}.");
        Driver.DontSee(other.Name);
    }

    [Fact]
    public void Ending_a_friendship_asks_for_confirmation()
    {
        var friend = Neighbour(Personality.Warm);
        ChangeWorld(() => World.Friendships.Follow(friend, Manager));
        Go(new ToTeam(friend.ClubId));
        Driver.Tap("Follow", wanted: "Following");
        Driver.Tap("Following", wanted: "no longer be friends");
        Driver.Tap("Keep following");
        Driver.DontSee("Keep following");
        Assert.True(World.Friendships.AreFriends(Manager, friend));
        Driver.Tap("Following", wanted: "no longer be friends");
        Driver.Tap("Stop following");
        Driver.See($"You no longer follow {friend.Name}.");
    }

    [Fact]
    public void A_new_friend_can_be_given_Glintcoins_at_once()
    {
        var other = Neighbour(Personality.Warm);
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).BoughtGlintcoins = 5;
            World.Friendships.Follow(other, Manager);
        });
        Go(new ToTeam(other.ClubId));
        Driver.Tap("Follow");
        Driver.See("Following");
        Driver.Tap(Game.FindDeep<TeamView>()!.Head.MoreButton);
        Driver.See("Gift Glintcoins");
    }

    [Fact]
    public void Granting_a_friends_request_removes_it_from_the_inbox()
    {
        var other = Neighbour(Personality.Dry);
        ChangeWorld(() =>
        {
            World.Friendships.Follow(Manager, other);
            World.Friendships.Follow(other, Manager);
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(4) + 60;
            World.Managers.Edit(other).Reputation = Reputations.PointsOf(7) - 20;
            World.DonationRequests.PassDay();
        });
        Go(new ToPendingRequests());
        Driver.Tap("Give 10");
        Driver.See("No requests.");
        Assert.Equal((Reputations.PointsOf(4) + 50, Reputations.PointsOf(7)), (Manager.Reputation, other.Reputation));
    }

    [Fact]
    public void Sponsor_video_pays_only_if_it_is_watched_to_the_end()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(Sponsors.MinLevel));
        int before = Manager.Glintcoins;
        Go(new ToFreeGlintcoins());
        Driver.Tap("Watch our sponsor");
        Driver.Wait(5);
        Driver.Press(Vantrel.Stage.Key.Escape);
        Driver.Tap("Watch our sponsor");
        Driver.Wait(16);
        Driver.WaitUntil(() => Manager.Glintcoins == before + Sponsors.Glintcoins);
        Assert.Equal(1, Manager.Today.CountOf(Actions.SponsorsClip));

        Go(new ToHome());
        Driver.WaitUntil(() => Game.Home.Data is { CanWatchRewardedVideo: true });
        Go(new ToTasks());
        Driver.Tap("Your to-do list shows");
        Driver.Tap("Watch a clip for 1 Glintcoin");
        Driver.Wait(16);
        Driver.WaitUntil(() => Manager.Glintcoins == before + 2 * Sponsors.Glintcoins);

        // after the day's last paid video, no other can be started
        Driver.Tap("Watch our sponsor");
        Driver.Wait(16);
        Driver.See("You've seen all 3 of today's clips. More tomorrow!");
        Driver.Press(Vantrel.Stage.Key.Escape);
        Driver.See("First steps");
        Driver.DontSee("Watch a clip for 1 Glintcoin");
    }
}
