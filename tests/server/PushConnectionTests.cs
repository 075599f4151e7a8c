namespace Vantrel.Server.Tests;

public class PushConnectionTests : ManagerTests
{
    static readonly Room<ChatMessageNews> globalChat = Rooms.OfChat(ChatPage.GlobalChatBoxId);

    static void SendMessage(GameClient game, string text, string messageId = "") =>
        Assert.Equal(
            "SUCCESS",
            game.Send(ApiHelper.SendChatMessage(ChatPage.GlobalChatBoxId, text, 0, "", messageId)).Status
        );

    static List<string> GetTexts(PushClient pushClient) =>
        pushClient.GetEvents(globalChat).ConvertAll(news => news.Message.Message);

    [Fact]
    public void Chat_messages_reach_all_listeners_once_even_if_sent_twice()
    {
        var other = SignUp();
        using var ann = new PushClient(Game).JoinRoom(globalChat);
        using var bob = new PushClient(other).JoinRoom(globalChat);
        SendMessage(Game, "Hello", "one");
        // the response was lost, so the game sends the same message again
        SendMessage(Game, "Hello", "one");
        SendMessage(Game, "Hello", "two");
        SendMessage(other, "Hi", "one");
        foreach (var pushClient in new[] { ann, bob })
        {
            PushClient.WaitUntil(() => GetTexts(pushClient).Count == 3);
            Assert.Equal(["Hello", "Hello", "Hi"], GetTexts(pushClient));
        }
    }

    [Fact]
    public void Listeners_receive_no_private_blocked_or_undone_messages()
    {
        var ann = Manager;
        var other = SignUp();
        using var bob = new PushClient(other);
        var league = World.Leagues[World.Clubs[ann.ClubId].LeagueId];
        var privateChat = World.Chats.Between(ann, World.Managers[1]);
        World.Commit();
        foreach (var room in new[] { Rooms.OfChat(league.ChatBox), Rooms.OfChat(privateChat.ChatBox), Rooms.OfChat(0) })
            Assert.False(bob.TryJoinRoom(room));
        Assert.False(bob.TryJoinRoom(Rooms.OfManager(ann.Id)));

        lock (World.Gate)
        {
            World.Chats.Write(ChatPage.GlobalChatBoxId, ann, "Undone");
            World.Rollback();
        }
        other.Send(ApiHelper.BlockTeam(World.Managers[1].ClubId));
        ChangeWorld(() =>
        {
            World.Chats.Write(ChatPage.GlobalChatBoxId, World.Managers[1], "Blocked");
            World.Chats.Write(ChatPage.GlobalChatBoxId, ann, "Heard");
        });
        PushClient.WaitUntil(() => GetTexts(bob).Count > 0);
        Assert.Equal(["Heard"], GetTexts(bob));
    }

    [Fact]
    public void Friends_are_notified_at_once_when_a_manager_closes_the_game()
    {
        var other = SignUp();
        Manager ann = FindManager("Ann Lee");
        Manager ray = FindManager("Bob Ray");
        Game.Send(ApiHelper.FollowTeam(ray.ClubId));
        other.Send(ApiHelper.FollowTeam(ann.ClubId));
        using var pushClient = new PushClient(Game).JoinRoom(Rooms.OfManager(ann.Id));
        var bob = new PushClient(other);
        Assert.Single(Friends().OnlineFriends);
        int previousCount = pushClient.GetEvents(Rooms.OfManager(ann.Id)).Count;
        bob.Dispose();
        PushClient.WaitUntil(() => pushClient.GetEvents(Rooms.OfManager(ann.Id)).Count > previousCount);
        Assert.Single(Friends().OfflineFriends);

        FriendsPage Friends() => Game.Send(ApiHelper.GetFriends(20, 0));
    }

    [Fact]
    public void Push_connections_stay_closed_during_server_maintenance()
    {
        using var ann = new PushClient(Game);
        TestServer.ExecuteCommand("close Back at noon");
        PushClient.WaitUntil(() => ann.IsBroken);
        Assert.False(SpinWait.SpinUntil(() => !ann.IsBroken, TimeSpan.FromSeconds(2)));
        TestServer.ExecuteCommand("open");
        PushClient.WaitUntil(() => !ann.IsBroken);
    }

    [Fact]
    public void Session_has_at_most_three_push_connections_which_end_at_logout()
    {
        var connections = Enumerable.Range(0, 4).Select(_ => new PushClient(Game)).ToList();
        PushClient.WaitUntil(() => connections[0].IsClosed);
        Assert.DoesNotContain(connections[1..], connection => connection.IsClosed);
        foreach (var connection in connections)
            connection.Dispose();

        using var remaining = new PushClient(Game).JoinRoom(globalChat);
        Game.Send(ApiHelper.LogOut());
        SendMessage(SignUp(), "Is he gone?");
        PushClient.WaitUntil(() => remaining.IsClosed);
        Assert.Empty(GetTexts(remaining));
    }

    [Fact]
    public void Idle_push_connection_lets_the_world_sleep_until_the_manager_returns()
    {
        using var ann = new PushClient(Game);
        var world = World;
        TestServer.Clock.Advance(TimeSpan.FromMinutes(30));
        Assert.True(IsAsleep());
        ann.SendEvent("here");
        PushClient.WaitUntil(() => !IsAsleep());

        bool IsAsleep()
        {
            lock (world.Gate)
            {
                world.Clock.Read();
                return world.Clock.IsPaused;
            }
        }
    }

    [Fact]
    public void Managers_are_pushed_their_news_but_not_their_own_changes()
    {
        var own = Rooms.OfManager(Manager.Id);
        using var ann = new PushClient(Game).JoinRoom(own);
        Game.SetProfileField(ProfileField.City, "Leeds");
        ChangeWorld(() => World.Notices.Add(Manager, "Somebody is here."));
        PushClient.WaitUntil(() => ann.GetEvents(own).Count > 0);
        Assert.Equal(
            World.Notices.Of(Manager).Count(notice => !notice.IsRead),
            Assert.Single(ann.GetEvents(own)).CurrentUserData.NewNotificationCount
        );
    }

    [Fact]
    public void Alliance_changes_are_pushed_to_all_members_at_once()
    {
        var alliance = World.AllianceTable.First(World.Alliances.HasRoom);
        var own = Rooms.OfManager(Manager.Id);
        ChangeWorld(() => World.Alliances.AddMember(alliance, Manager));
        SignUp();
        using var ann = new PushClient(Game).JoinRoom(own);
        Action[] changes =
        [
            () => World.Alliances.ChangeSettings(alliance, "One kettle", isOpen: false),
            () => World.AllianceAdmissions.Join(FindManager("Bob Ray"), alliance),
            () => World.AllianceAdmissions.Reject(World.JoinRequestsTo[alliance.Id][^1]),
            () => World.CupTies.Add(new() { HomeId = World.CupEntries.Add(new() { AllianceId = alliance.Id }).Id }),
            // a member loses a challenge, which leaves the alliance with one challenge fewer
            () => World.Matches.Add(new() { TieId = World.CupTies.Last().Id, Status = MatchStatus.Ended }),
        ];
        for (int i = 0; i < changes.Length; i++)
        {
            ChangeWorld(changes[i]);
            PushClient.WaitUntil(() => ann.GetEvents(own).Count > i);
        }
    }

    [Fact]
    public void Changes_to_a_managers_or_clubs_data_are_pushed_at_once()
    {
        var own = Rooms.OfManager(Manager.Id);
        using var ann = new PushClient(Game).JoinRoom(own);
        Action[] changes =
        [
            () => World.FantasySquads.Add(new() { ManagerId = Manager.Id }),
            () => World.SavedLineups.Add(new() { ClubId = OwnClub.Id }),
        ];
        for (int i = 0; i < changes.Length; i++)
        {
            ChangeWorld(changes[i]);
            PushClient.WaitUntil(() => ann.GetEvents(own).Count > i);
        }
    }
}
