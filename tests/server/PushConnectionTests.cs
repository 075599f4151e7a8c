using Vantrel.Stage;

namespace Vantrel.Server.Tests;

/// <summary>Tests the connections over which the server sends news to games without being asked.</summary>
public class PushConnectionTests : ManagerTests
{
    static readonly Room<ChatMessageNews> globalChat = Rooms.OfChat(ChatPage.GlobalChatBoxId);

    static void SendMessage(GameClient game, string text, string messageId = "")
    {
        var response = game.Send(
            ApiHelper.SendChatMessage(ChatPage.GlobalChatBoxId, text, startingMessageId: 0, tags: "", messageId)
        );
        Assert.Equal(ResponseStatus.Success, response.Status);
    }

    static List<string> GetMessages(PushClient pushClient) =>
        pushClient.GetEvents(globalChat).ConvertAll(news => news.Message.Message);

    [Fact]
    public void Chat_messages_reach_all_listeners()
    {
        var bobsGame = SignUp("Bob Ray");
        using var ann = new PushClient(Game).JoinRoom(globalChat);
        using var bob = new PushClient(bobsGame).JoinRoom(globalChat);

        SendMessage(Game, "Hello");
        SendMessage(bobsGame, "Hi");

        PushClient.WaitUntil(() => GetMessages(ann).Count == 2 && GetMessages(bob).Count == 2);
        Assert.Equal(["Hello", "Hi"], GetMessages(ann));
        Assert.Equal(["Hello", "Hi"], GetMessages(bob));
    }

    /// <summary>
    /// The game gives each message an ID. If the response gets lost, the game sends the message again, with the same
    /// ID.
    /// </summary>
    [Fact]
    public void Chat_message_that_the_game_sends_twice_reaches_listeners_once()
    {
        using var listener = new PushClient(Game).JoinRoom(globalChat);

        SendMessage(Game, "Hello", messageId: "one");
        SendMessage(Game, "Hello", messageId: "one");
        SendMessage(Game, "Anybody?", messageId: "two");

        PushClient.WaitUntil(() => GetMessages(listener).Contains("Anybody?"));
        Assert.Equal(["Hello", "Anybody?"], GetMessages(listener));
    }

    /// <summary>IDs only tell the messages of one manager apart.</summary>
    [Fact]
    public void Chat_messages_of_two_managers_with_the_same_ID_both_reach_listeners()
    {
        var bobsGame = SignUp("Bob Ray");
        using var listener = new PushClient(Game).JoinRoom(globalChat);

        SendMessage(Game, "Hello", messageId: "one");
        SendMessage(bobsGame, "Hello", messageId: "one");

        PushClient.WaitUntil(() => GetMessages(listener).Count == 2);
        Assert.Equal(["Hello", "Hello"], GetMessages(listener));
    }

    [Fact]
    public void Managers_can_not_join_the_private_rooms_of_others()
    {
        const int NoChat = 0;
        var ann = Manager;
        var annsLeague = World.Leagues[OwnClub.LeagueId];
        var annsConversation = World.Chats.GetOrCreateConversation(ann, World.Managers[1]);
        World.Commit();

        using var bob = new PushClient(SignUp("Bob Ray"));

        Assert.False(bob.TryJoinRoom(Rooms.OfChat(annsLeague.ChatBox)));
        Assert.False(bob.TryJoinRoom(Rooms.OfChat(annsConversation.ChatBox)));
        Assert.False(bob.TryJoinRoom(Rooms.OfManager(ann.Id)));
        Assert.False(bob.TryJoinRoom(Rooms.OfChat(NoChat)));
    }

    [Fact]
    public void Listeners_receive_no_messages_from_managers_whom_they_have_blocked()
    {
        var blockedManager = World.Managers[1];
        Game.Send(ApiHelper.BlockTeam(blockedManager.ClubId));
        using var listener = new PushClient(Game).JoinRoom(globalChat);

        ChangeWorld(() =>
        {
            World.Chats.Write(ChatPage.GlobalChatBoxId, blockedManager, "Blocked");
            World.Chats.Write(ChatPage.GlobalChatBoxId, World.Managers[2], "Heard");
        });

        PushClient.WaitUntil(() => GetMessages(listener).Contains("Heard"));
        Assert.Equal(["Heard"], GetMessages(listener));
    }

    /// <summary>When a request fails, the server undoes all that it has changed.</summary>
    [Fact]
    public void Listeners_receive_no_messages_that_have_been_undone()
    {
        using var listener = new PushClient(Game).JoinRoom(globalChat);

        lock (World.Gate)
        {
            World.Chats.Write(ChatPage.GlobalChatBoxId, Manager, "Undone");
            World.Rollback();
        }
        ChangeWorld(() => World.Chats.Write(ChatPage.GlobalChatBoxId, Manager, "Heard"));

        PushClient.WaitUntil(() => GetMessages(listener).Contains("Heard"));
        Assert.Equal(["Heard"], GetMessages(listener));
    }

    [Fact]
    public void Friends_are_notified_at_once_when_a_manager_closes_the_game()
    {
        var bobsGame = SignUp("Bob Ray");
        var ann = FindManager("Ann Lee");
        BecomeFriends(ann, FindManager("Bob Ray"));
        var bobsConnection = new PushClient(bobsGame);
        Assert.Single(GetAnnsFriends().OnlineFriends);
        using var annsPage = new OpenPage(Game, ann);

        bobsConnection.Dispose(); // Bob closes his game

        annsPage.ExpectRefresh();
        Assert.Single(GetAnnsFriends().OfflineFriends);
    }

    /// <summary>
    /// A page that a manager is looking at. The game loads it again whenever the server reports that something has
    /// changed.
    /// </summary>
    sealed class OpenPage(GameClient game, Manager manager) : IDisposable
    {
        readonly Room<ManagerNews> room = Rooms.OfManager(manager.Id);
        readonly PushClient connection = new PushClient(game).JoinRoom(Rooms.OfManager(manager.Id));
        int refreshCount;

        /// <summary>Waits until the server has reported another change, and fails the test if there is none.</summary>
        public void ExpectRefresh()
        {
            PushClient.WaitUntil(() => connection.GetEvents(room).Count > refreshCount);
            refreshCount++;
        }

        public void Dispose() => connection.Dispose();
    }

    FriendsPage GetAnnsFriends() => Game.Send(ApiHelper.GetFriends(limit: 20, offset: 0));

    /// <summary>Managers who follow each other are friends.</summary>
    void BecomeFriends(Manager one, Manager other) =>
        ChangeWorld(() =>
        {
            World.Friendships.Follow(one, other);
            World.Friendships.Follow(other, one);
        });

    /// <summary>Over a push connection, the server sends news to a game without being asked.</summary>
    [Fact]
    public void Push_connections_stay_closed_during_server_maintenance()
    {
        using var connection = new PushClient(Game);

        TestServer.ExecuteCommand("close Back at noon");
        PushClient.WaitUntil(() => connection.IsBroken);
        Assert.False(CanConnect(Game));

        TestServer.ExecuteCommand("open");
        PushClient.WaitUntil(() => !connection.IsBroken);
        Assert.True(CanConnect(Game));
    }

    /// <summary>Tries to open another push connection, and returns whether the server has accepted it.</summary>
    static bool CanConnect(GameClient game)
    {
        bool isOpen = false;
        using var http = new Http(TimeSpan.FromSeconds(20));
        using var connection = new PushConnection(http, game.ServerUrl, game.Token!)
        {
            EventReceived = (_, _) => { },
            RoomJoined = _ => { },
            Opened = () => Volatile.Write(ref isOpen, true),
        };
        connection.Open();
        PushClient.WaitUntil(() => Volatile.Read(ref isOpen) || connection.IsBroken);
        return Volatile.Read(ref isOpen);
    }

    /// <summary>A fourth connection closes the oldest one.</summary>
    [Fact]
    public void Session_has_at_most_three_push_connections()
    {
        using var first = new PushClient(Game);
        using var second = new PushClient(Game);
        using var third = new PushClient(Game);
        using var fourth = new PushClient(Game);

        PushClient.WaitUntil(() => first.IsClosed);

        Assert.False(second.IsClosed);
        Assert.False(third.IsClosed);
        Assert.False(fourth.IsClosed);
    }

    /// <summary>Over a push connection, the server sends news to a game without being asked.</summary>
    [Fact]
    public void Push_connection_ends_at_logout()
    {
        using var connection = new PushClient(Game).JoinRoom(globalChat);

        Game.Send(ApiHelper.LogOut());
        SendMessage(SignUp(), "Is he gone?");

        PushClient.WaitUntil(() => connection.IsClosed);
        Assert.Empty(GetMessages(connection));
    }

    /// <summary>
    /// The world's time stands still while nobody is playing, even if a game is still open somewhere.
    /// </summary>
    [Fact]
    public void Idle_push_connection_lets_the_world_sleep_until_the_manager_returns()
    {
        using var connection = new PushClient(Game);

        TestServer.Clock.Advance(TimeSpan.FromMinutes(30));
        Assert.True(IsWorldAsleep());

        // the game reports that the manager is there
        connection.SendEvent("here");
        PushClient.WaitUntil(() => !IsWorldAsleep());
    }

    bool IsWorldAsleep()
    {
        var world = World;
        lock (world.Gate)
        {
            // the clock notices a pause only when it is read
            world.Clock.Read();
            return world.Clock.IsPaused;
        }
    }

    /// <summary>The game already knows what its own manager has changed.</summary>
    [Fact]
    public void Game_is_sent_only_changes_that_others_have_made()
    {
        int unreadNotices = World.Notices.NoticesOf(Manager).Count(notice => !notice.IsRead);
        var ownNews = Rooms.OfManager(Manager.Id);
        using var connection = new PushClient(Game).JoinRoom(ownNews);

        Game.SetProfileField(ProfileField.City, "Leeds"); // the manager's own change
        ChangeWorld(() => World.Notices.Add(Manager, "Somebody is here."));

        PushClient.WaitUntil(() => connection.GetEvents(ownNews).Count > 0);
        var news = Assert.Single(connection.GetEvents(ownNews));
        Assert.Equal(unreadNotices + 1, news.CurrentUserData.NewNotificationCount);
    }

    /// <summary>The server doesn't send the settings themselves, but lets the game load its page again.</summary>
    [Fact]
    public void Members_pages_are_refreshed_when_the_settings_of_their_alliance_change()
    {
        var alliance = JoinAlliance();
        using var openPage = new OpenPage(Game, Manager);

        ChangeWorld(() => World.Alliances.ChangeSettings(alliance, "One kettle", isOpen: false));

        openPage.ExpectRefresh();
    }

    /// <summary>Others can only ask to join a closed alliance, and its members accept or reject them.</summary>
    [Fact]
    public void Members_pages_are_refreshed_when_somebody_asks_to_join_and_is_rejected()
    {
        var alliance = JoinAlliance();
        ChangeWorld(() => World.Alliances.ChangeSettings(alliance, "One kettle", isOpen: false));
        SignUp("Bob Ray");
        using var annsPage = new OpenPage(Game, FindManager("Ann Lee"));

        ChangeWorld(() => World.AllianceAdmissions.JoinOrRequest(FindManager("Bob Ray"), alliance));
        annsPage.ExpectRefresh();

        ChangeWorld(() => World.AllianceAdmissions.Reject(World.JoinRequestsTo[alliance.Id][^1]));
        annsPage.ExpectRefresh();
    }

    Alliance JoinAlliance()
    {
        var alliance = World.AllianceTable.First(World.Alliances.HasRoom);
        ChangeWorld(() => World.Alliances.AddMember(alliance, Manager));
        return alliance;
    }

    /// <summary>In a tie of the alliance cup, two alliances play several matches against each other.</summary>
    [Fact]
    public void Members_pages_are_refreshed_when_the_next_tie_of_their_alliance_is_drawn()
    {
        var entry = EnterAllianceCup();
        using var openPage = new OpenPage(Game, Manager);

        ChangeWorld(() => World.CupTies.Add(new() { HomeId = entry.Id }));

        openPage.ExpectRefresh();
    }

    /// <summary>In a tie of the alliance cup, two alliances play several matches against each other.</summary>
    [Fact]
    public void Members_pages_are_refreshed_when_a_match_of_their_alliance_ends()
    {
        var entry = EnterAllianceCup();
        ChangeWorld(() => World.CupTies.Add(new() { HomeId = entry.Id }));
        int tieId = World.CupTies.Last().Id;
        using var openPage = new OpenPage(Game, Manager);

        ChangeWorld(() => World.Matches.Add(new() { TieId = tieId, Status = MatchStatus.Ended }));

        openPage.ExpectRefresh();
    }

    /// <summary>Lets the manager join an alliance that plays in a cup, and returns its entry.</summary>
    CupEntry EnterAllianceCup()
    {
        var alliance = JoinAlliance();
        ChangeWorld(() => World.CupEntries.Add(new() { AllianceId = alliance.Id }));
        return World.CupEntries.Last();
    }

    /// <summary>A fantasy squad belongs to the manager, and a line-up to the manager's club.</summary>
    [Fact]
    public void Page_is_refreshed_when_anything_of_the_manager_or_the_club_changes()
    {
        using var openPage = new OpenPage(Game, Manager);

        ChangeWorld(() => World.FantasySquads.Add(new() { ManagerId = Manager.Id }));
        openPage.ExpectRefresh();

        ChangeWorld(() => World.SavedLineups.Add(new() { ClubId = OwnClub.Id }));
        openPage.ExpectRefresh();
    }
}
