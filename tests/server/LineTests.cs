/*
 * Checks which news the server pushes to managers over open connections, who is left out, and when
 * such a connection ends. A test acts through a game client or changes the world directly, while a
 * Listener collects what arrives, sorted by room; a room belongs to a chat or to one manager. News
 * arrives in its own time, so the tests first wait for a condition with Listener.Wait and only
 * then compare what was heard.
 */
namespace Vantrel.Server.Tests;

public class LineTests : ManagerTests
{
    static readonly Room<NewMessage> everybody = Rooms.OfChat(GlobalChatResponse.GlobalChatBoxId);

    /// <summary>
    /// Asserts success for a repeated message too, so a client that sends one again must not get an
    /// error.
    /// </summary>
    static void Say(GameClient game, string text, string mark = "") =>
        Assert.Equal("SUCCESS", game.Ask(ApiHelper.SubmitChatBoxMessage(GlobalChatResponse.GlobalChatBoxId, text, 0, "", mark)).Status);

    static List<string> Words(Listener listener) => listener.Heard(everybody).ConvertAll(news => news.Message.Message);

    [Fact]
    public void Chat_messages_reach_all_listeners_once_even_if_sent_twice()
    {
        var other = SignUp();
        using var ann = new Listener(Game).Enter(everybody);
        using var bob = new Listener(other).Enter(everybody);
        Say(Game, "Hello", "one");
        // the response was lost, so the game sends the same message again
        Say(Game, "Hello", "one");
        // Same text under a new mark counts as a new message, and the mark "one" from another
        // manager doesn't clash with Ann's. So four calls give three messages: Hello, Hello, Hi.
        Say(Game, "Hello", "two");
        Say(other, "Hi", "one");
        foreach (var listener in new[] { ann, bob })
        {
            Listener.Wait(() => Words(listener).Count == 3);
            Assert.Equal(["Hello", "Hello", "Hi"], Words(listener));
        }
    }

    [Fact]
    public void Listeners_receive_no_private_blocked_or_undone_messages()
    {
        var ann = Manager;
        var other = SignUp();
        using var bob = new Listener(other);
        var (league, talk) = (World.Leagues[World.Clubs[ann.ClubId].LeagueId], World.Chats.Between(ann, World.Managers[1]));
        World.Commit();
        foreach (var room in new[] { Rooms.OfChat(league.ChatBox), Rooms.OfChat(talk.ChatBox), Rooms.OfChat(0) }) Assert.False(bob.IsLetInto(room));
        Assert.False(bob.IsLetInto(Rooms.OfManager(ann.Id)));

        // The gate is held across both steps, so that no other holder of it can come between the
        // message and its undoing.
        lock (World.Gate)
        {
            World.Chats.Write(GlobalChatResponse.GlobalChatBoxId, ann, "Undone");
            World.Undo();
        }
        other.Ask(ApiHelper.TeamIgnore(World.Managers[1].ClubId));
        Change(() =>
        {
            World.Chats.Write(GlobalChatResponse.GlobalChatBoxId, World.Managers[1], "Blocked");
            // Written last, so that its arrival ends the wait below. "Undone" or "Blocked", had
            // they been heard by then, would stand beside it and fail the comparison.
            World.Chats.Write(GlobalChatResponse.GlobalChatBoxId, ann, "Heard");
        });
        Listener.Wait(() => Words(bob).Count > 0);
        Assert.Equal(["Heard"], Words(bob));
    }

    [Fact]
    public void Friends_are_told_at_once_when_a_manager_closes_the_game()
    {
        var other = SignUp();
        Manager ann = Person("Ann Lee"), ray = Person("Bob Ray");
        Game.Ask(ApiHelper.FollowRequest(ray.ClubId));
        other.Ask(ApiHelper.FollowRequest(ann.ClubId));
        using var listener = new Listener(Game).Enter(Rooms.OfManager(ann.Id));
        // Has no "using", because closing this connection is the step under test.
        var bob = new Listener(other);
        Assert.Single(Friends().OnlineFriends);
        // News may have come in already, so the wait below asks for more than this count and not
        // just for any news.
        int heard = listener.Heard(Rooms.OfManager(ann.Id)).Count;
        bob.Dispose();
        Listener.Wait(() => listener.Heard(Rooms.OfManager(ann.Id)).Count > heard);
        Assert.Single(Friends().OfflineFriends);

        DashboardFbFriendsData Friends() => Game.Ask(ApiHelper.FriendsInvite(20, 0));
    }

    [Fact]
    public void Push_connections_stay_closed_during_server_maintenance()
    {
        using var ann = new Listener(Game);
        Ground.Order("close Back at noon");
        Listener.Wait(() => ann.IsBroken);
        // SpinUntil returns false only when the time runs out, so a passing test spends the full
        // two seconds here.
        Assert.False(SpinWait.SpinUntil(() => !ann.IsBroken, TimeSpan.FromSeconds(2)));
        Ground.Order("open");
        Listener.Wait(() => !ann.IsBroken);
    }

    [Fact]
    public void Session_has_at_most_three_push_connections_which_end_at_logout()
    {
        // One more than the limit: the oldest connection must end, while the three newer ones stay
        // open.
        var lines = Enumerable.Range(0, 4).Select(_ => new Listener(Game)).ToList();
        Listener.Wait(() => lines[0].IsOver);
        Assert.DoesNotContain(lines[1..], line => line.IsOver);
        foreach (var line in lines) line.Dispose();

        using var left = new Listener(Game).Enter(everybody);
        Game.Ask(ApiHelper.Logout());
        // Somebody else has to speak, since the first client has just logged out.
        Say(SignUp(), "Is he gone?");
        Listener.Wait(() => left.IsOver);
        Assert.Empty(Words(left));
    }

    [Fact]
    public void Idle_push_connection_lets_the_world_sleep_until_the_manager_returns()
    {
        using var ann = new Listener(Game);
        var world = World;
        // The connection stays open all this time, which shows that it alone doesn't keep the
        // world awake.
        Ground.Clock.Turn(TimeSpan.FromMinutes(30));
        Assert.True(IsAsleep());
        ann.Say("here");
        Listener.Wait(() => !IsAsleep());

        bool IsAsleep()
        {
            lock (world.Gate)
            {
                world.Clock.Read();
                return world.Clock.IsAsleep;
            }
        }
    }

    [Fact]
    public void Managers_are_pushed_their_news_but_not_their_own_changes()
    {
        var own = Rooms.OfManager(Manager.Id);
        using var ann = new Listener(Game).Enter(own);
        // Must bring no news: together with the notice below it would make two items, and
        // Assert.Single would fail.
        Game.Set(ProfileField.City, "Leeds");
        Change(() => World.Notices.Tell(Manager, "Somebody is here."));
        Listener.Wait(() => ann.Heard(own).Count > 0);
        Assert.Equal(World.Notices.Of(Manager).Count(notice => !notice.IsRead), Assert.Single(ann.Heard(own)).CurrentUserData.NotificationCounter);
    }

    [Fact]
    public void Alliance_changes_are_pushed_to_all_members_at_once()
    {
        var (alliance, own) = (World.AllianceTable.First(World.Alliances.HasRoom), Rooms.OfManager(Manager.Id));
        // Joins before the listener exists, so that news of this step isn't counted among that of
        // the changes below.
        Change(() => World.Alliances.Enter(alliance, Manager));
        SignUp();
        using var ann = new Listener(Game).Enter(own);
        // The order matters, as each action runs only when its turn comes: Reject takes the latest
        // join request, which Join has to make first, and the match belongs to the tie added just
        // before it.
        Action[] changes =
        [
            () => World.Alliances.Change(alliance, "One kettle", isOpen: false), () => World.AllianceDoors.Join(Person("Bob Ray"), alliance),
            () => World.AllianceDoors.Reject(World.JoinRequestsTo[alliance.Id][^1]),
            () => World.CupTies.Add(new() { HomeId = World.CupEntries.Add(new() { AllianceId = alliance.Id }).Id }),
            // a member has lost a challenge, which leaves the alliance one fewer
            () => World.Matches.Add(new() { TieId = World.CupTies.Last().Id, Status = MatchStatus.Ended }),
        ];
        for (int told = 0; told < changes.Length; told++)
        {
            Change(changes[told]);
            // After the first change (told = 0) at least one item must have arrived, after the
            // fifth (told = 4) at least five.
            Listener.Wait(() => ann.Heard(own).Count > told);
        }
    }

    [Fact]
    public void Changes_to_a_managers_or_clubs_data_are_pushed_at_once()
    {
        var own = Rooms.OfManager(Manager.Id);
        using var ann = new Listener(Game).Enter(own);
        // One record is tied to the manager and the other to the club, yet news of both is
        // expected in the manager's own room.
        Action[] changes = [() => World.FantasySquads.Add(new() { ManagerId = Manager.Id }), () => World.KeptOrders.Add(new() { ClubId = Own.Id })];
        for (int told = 0; told < changes.Length; told++)
        {
            Change(changes[told]);
            Listener.Wait(() => ann.Heard(own).Count > told);
        }
    }
}
