/*
 * Plays through invitations, friendships, gifts and sponsor clips on the game's own screens. xUnit
 * creates the class anew for each test, so the constructor puts the club in a league first, and
 * Neighbour then finds a computer manager there. Tests about late or repeated responses build a
 * page of their own on canned answers and drive it with a local Play. The others use the inherited
 * Play and World: they prepare the world inside Change, open a page with Go, tap through it, and
 * then check the screen, the world or both.
 */
using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests invitations, friendships, and what friends do for each other.</summary>
public sealed class FriendsTests : ClubTests
{
    public FriendsTests()
    {
        Play.See("Play now");
        JoinLeague();
    }

    /// <summary>
    /// Searches the league table of the manager's own club, so it works only after JoinLeague.
    /// First throws if no computer manager there has the wanted temper.
    /// </summary>
    Manager Neighbour(Temper temper) =>
        World.Leagues[Own.LeagueId].Table.Select(standing => World.ManagerOf(standing.ClubId))
        .First(manager => manager.IsComputer && Tempers.Of(manager) == temper);

    [Fact]
    public void Deselecting_a_manager_does_not_stop_an_invitation_being_sent()
    {
        var (one, other) = (SampleFriends.Strangers.Data[0].Name, SampleFriends.Strangers.Data[1].Name);
        // Declared before it is created because the canned answer below uses it. The answer runs
        // only when the invitation is sent, and by then the variable is set.
        Play play = null!;
        play = new(new RealPage(new ToInviteFriends(), (ApiHelper.GetInvitableFriends(), SampleFriends.Strangers),
            new CannedAnswer(ApiHelper.InviteFriends("").Path, _ =>
            {
                // Runs after the request has left but before its response arrives. This second
                // press deselects the first manager, so a message that counted the current
                // selection would say 1 instead of 2.
                play.Screen.FindDeep<InviteFace>(face => face.Friend.Name == one)!.Press();
                return new ResponseDataModel();
            })));
        play.Tap(one);
        play.Tap(other);
        play.Tap("Invite 2 managers");
        play.See("2 managers invited");
    }

    [Fact]
    public void Invitation_search_returns_to_the_top_and_can_select_all_results()
    {
        var people = Enumerable.Range(1, 60).Select(number => new FacebookUserInfo { Id = $"{number}", Name = $"Ann {number}" });
        // Bob doesn't match the search for "ann". Selecting all results must therefore give 60
        // managers, not the 61 of the whole list.
        var all = new FacebookInvitesData { Data = [new() { Id = "0", Name = "Bob" }, .. people] };
        var play = new Play(new RealPage(new ToInviteFriends(), (ApiHelper.GetInvitableFriends(), all),
            new CannedAnswer(ApiHelper.InviteFriends("").Path, _ => new ResponseDataModel())));
        play.See("Ann 1");
        var list = play.Screen.FindDeep<InviteView>()!.FindDeep<Scroll>()!;
        list.Position = 1;
        // Makes sure that the list has really left the top. Otherwise the later wait for 0 would
        // succeed even if the search didn't scroll.
        Assert.True(list.At > 0);
        play.Tap("Name of a manager");
        play.Type("ann");
        play.Until(() => list.At == 0);
        play.Tap("All");
        play.Tap("Invite 60 managers");
        play.See("60 managers invited");
    }

    [Fact]
    public void Friends_that_load_late_are_not_listed_as_friends_of_friends()
    {
        static DashboardFbFriendsData Page(string name) => new() { OfflineFriends = [new() { UserName = name }], ShowLoadMoreButton = true };
        Play play = null!;
        int asked = 0;
        play = new(new RealPage(new ToFriends(), (ApiHelper.FriendsOfFriends(0, 0), Page("Cai Rees")),
            new(ApiHelper.FriendsInvite(0, 0).Path, _ =>
            {
                // The first request sees 0 and gets Ann Lee. The second, sent by "More", sees 1
                // and switches to the other circle before its own page is returned, so Bob Ray
                // arrives when his list is no longer shown.
                if (asked++ == 0) return Page("Ann Lee");
                play.Screen.FindDeep<FriendsView>()!.Circles.Choose(1);
                return Page("Bob Ray");
            })));
        play.See("Ann Lee");
        play.Tap("More");
        play.See("Cai Rees");
        // Leaves the late page time to do harm before the check that Bob Ray is absent.
        play.Wait(1);
        // The count proves that the second page was really requested, so Bob Ray isn't missing
        // merely because he was never sent.
        Assert.Equal((2, false), (asked, play.Says("Bob Ray")));
    }

    [Fact]
    public void Refreshed_friends_list_keeps_all_loaded_friends_without_duplicates()
    {
        var page = new RealPage(new ToFriends(), new CannedAnswer(ApiHelper.FriendsInvite(0, 0).Path, asked =>
        {
            // Each page depends on the requested offset. Offset 0 gives Friend 0 and Ann; the list
            // then holds two friends, so "More" asks from offset 2 and gets Friend 2 and Ann
            // again, with the same TeamId. Three names must remain, not four.
            string offset = asked.Parameters.First(parameter => parameter.Key == "offset").Value!;
            return new DashboardFbFriendsData
            {
                // Ann goes offline again and again, and is then listed below those who are online
                OfflineFriends = [new() { UserName = $"Friend {offset}", TeamId = 10 + int.Parse(offset) }, new() { UserName = "Ann Lee", TeamId = 1 }],
                ShowLoadMoreButton = true,
            };
        }));
        var play = new Play(page);
        play.Tap("More");
        play.See("Friend 2");
        Assert.Equal(["Friend 0", "Ann Lee", "Friend 2"], Names());
        // Showing the page again must neither drop Friend 2, who came with the second page, nor
        // add Ann once more.
        play.Screen.Guarded(page.Game.Frame!.ShowAgain);
        play.Wait(1);
        Assert.Equal(["Friend 0", "Ann Lee", "Friend 2"], Names());

        IEnumerable<string> Names() => play.Screen.FindDeep<FriendsView>()!.Lines.Select(line => line.Friend.UserName);
    }

    [Fact]
    public void Friend_available_only_for_friendlies_cannot_be_challenged_for_coins()
    {
        const string Why = "You can only play friendlies against them.";
        var play = new Play(new RealPage(new ToFriends(), (ApiHelper.FriendsInvite(0, 0),
            new DashboardFbFriendsData
            {
                OnlineFriends = [new() { UserName = "Ann Lee", TeamId = 7, CannotChallengeReason = Why, CanBeChallengedForFriendly = true }],
            })));
        play.Tap("Play");
        // The refusal must appear in answer to the tap, and the choice of a friendly must still be
        // on the screen afterwards.
        play.Tap("Instant", wanted: Why);
        play.See("Friendly");
    }

    [Fact]
    public void Invited_manager_who_follows_back_becomes_a_friend_and_can_chat()
    {
        var other = Neighbour(Temper.Warm);
        // the home page may be rebuilt during the tap, since the club has just joined a league
        Play.Tap("Friends", wanted: "Invite");
        Play.Tap("Invite");
        Play.See("Choose somebody");
        Play.Type(other.Name);
        Play.Press(Vantrel.Stage.Key.Enter);
        Play.Tap("Invite 1 manager");
        Play.See("1 manager invited");
        // The other manager follows back in the first minute, and their greeting arrives in the
        // second. The chat opened below needs both.
        for (int minutes = 0; minutes < 2; minutes++) Turn(TimeSpan.FromMinutes(1));
        Go(new ToFriends());
        Play.Tap(other.Name, wanted: "Talk");
        Play.Tap("Talk");
        // The greeting is read from the world instead of being written out here. The index throws
        // if no message has arrived by now.
        Play.See(World.Chats.Of(World.Chats.Between(Manager, other).ChatBox)[0].Text);
        Play.Tap("Say something");
        Play.Type("Thank you!");
        Play.Press(Vantrel.Stage.Key.Enter);
        Play.See("Just now");
        // Seeing the message on the screen doesn't prove that the server has stored it, so the
        // world is searched too.
        Change(() => Assert.Contains(World.ChatMessages, message => message.Text == "Thank you!"));
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void Friend_of_a_friend_can_be_followed_and_then_leaves_the_list(bool isClassic)
    {
        Game.Display.IsClassic = isClassic;
        var friend = Neighbour(Temper.Warm);
        Change(() =>
        {
            // Two managers are friends when each follows the other, so both directions are needed.
            // Without this friend there would be no friends of friends to list.
            World.Friendships.Follow(Manager, friend);
            World.Friendships.Follow(friend, Manager);
        });
        // Read before the manager follows anybody else, since following takes this manager off the
        // list.
        var other = World.Friendships.Around(Manager)[0].Manager;
        Go(new ToFriends());
        Play.Tap("Friends of friends");
        Play.Tap(other.Name, wanted: "Follow");
        Play.Tap("Follow");
        Play.See($"You follow {other.Name} now.");
        Play.DontSee(other.Name);
    }

    [Fact]
    public void Ending_a_friendship_asks_for_confirmation()
    {
        var friend = Neighbour(Temper.Warm);
        // Only one direction is set here. The manager's own tap on "Follow" completes the
        // friendship.
        Change(() => World.Friendships.Follow(friend, Manager));
        Go(new ToTeam(friend.ClubId));
        Play.Tap("Follow", wanted: "Following");
        Play.Tap("Following", wanted: "you are friends no longer");
        Play.Tap("Keep following");
        Play.DontSee("Keep following");
        // Neither asking for confirmation nor declining it may end the friendship. The second
        // round then confirms.
        Assert.True(World.Friendships.AreFriends(Manager, friend));
        Play.Tap("Following", wanted: "you are friends no longer");
        Play.Tap("Stop following");
        Play.See($"You don't follow {friend.Name} any more.");
    }

    [Fact]
    public void A_new_friend_can_be_given_Glintcoins_at_once()
    {
        var other = Neighbour(Temper.Warm);
        Change(() =>
        {
            // Only bought Glintcoins can be given away, so without these the gift wouldn't be
            // offered, even to a friend.
            World.Managers.Change(Manager).BoughtGlintcoins = 5;
            World.Friendships.Follow(other, Manager);
        });
        Go(new ToTeam(other.ClubId));
        Play.Tap("Follow");
        Play.See("Following");
        Play.Tap(Game.FindDeep<TeamView>()!.Head.More);
        Play.See("Give Glintcoins");
    }

    [Fact]
    public void Granting_a_friends_request_removes_it_from_the_inbox()
    {
        var other = Neighbour(Temper.Dry);
        Change(() =>
        {
            World.Friendships.Follow(Manager, other);
            World.Friendships.Follow(other, Manager);
            World.Managers.Change(Manager).Reputation = Reputations.PointsOf(4) + 60;
            World.Managers.Change(other).Reputation = Reputations.PointsOf(7) - 20;
            // Comes after the reputations are set, because requests are made as the day passes and
            // depend on how near the friend is to the next level.
            World.Favours.PassDay();
        });
        Go(new ToPendingRequests());
        Play.Tap("Give 10");
        Play.See("No requests.");
        // The friend lacks 20 points and asks for half. The manager pays 10 of the 60 spare points
        // and keeps 50, while the friend gains 20, as the game adds the other 10, and lands
        // exactly on level 7.
        Assert.Equal((Reputations.PointsOf(4) + 50, Reputations.PointsOf(7)), (Manager.Reputation, other.Reputation));
    }

    [Fact]
    public void Sponsor_video_pays_only_if_it_is_watched_to_the_end()
    {
        Change(() => World.Managers.Change(Manager).Reputation = Reputations.PointsOf(Sponsors.Level));
        int before = Manager.Glintcoins;
        Go(new ToFreeGlintcoins());
        Play.Tap("Watch our sponsor");
        Play.Wait(5);
        // Closes the clip after 5 seconds, before its end. The count of 1 below shows that only
        // the second, complete viewing was recorded.
        Play.Press(Vantrel.Stage.Key.Escape);
        Play.Tap("Watch our sponsor");
        Play.Wait(16);
        Play.Until(() => Manager.Glintcoins == before + Sponsors.Glintcoins);
        Assert.Equal(1, Manager.Today.Of(Deeds.SponsorsClip));

        Go(new ToHome());
        // The home page has to load its data before the list of tasks can offer the clip.
        Play.Until(() => Game.Home.Data is { ShowRewardedVideo: true });
        Go(new ToTasks());
        Play.Tap("don't miss out!");
        Play.Tap("Watch our sponsor for 1 Glintcoin");
        Play.Wait(16);
        Play.Until(() => Manager.Glintcoins == before + 2 * Sponsors.Glintcoins);

        // after the last paid video of the day, no other can be started
        Play.Tap("Watch our sponsor");
        // This is the third complete clip, after one from the page of free Glintcoins and one from
        // the tasks, so it uses up the day's allowance.
        Play.Wait(16);
        Play.See("You have seen all 3 clips of today. New ones come tomorrow!");
        Play.Press(Vantrel.Stage.Key.Escape);
        // Another task shows that the list is open again, so the missing clip really has left it.
        Play.See("First steps");
        Play.DontSee("Watch our sponsor for 1 Glintcoin");
    }
}
