namespace Vantrel.Server.Tests;

/// <summary>Tests what managers write to each other, how they are notified, and what computer managers reply.</summary>
public sealed class ChatTests : ManagerTests
{
    static readonly TimeSpan minute = TimeSpan.FromMinutes(1);

    Manager Ann => FindManager("Ann Lee");
    Manager Bob => FindManager("Bob Ray");

    Manager FindComputerManager(Personality personality) =>
        World.Managers.First(manager =>
            manager.IsComputer && Personalities.Of(manager) == personality && World.Clubs[manager.ClubId].LeagueId != 0
        );

    /// <summary>Opens the signed-in manager's private chat with another manager.</summary>
    ChatPage OpenPrivateChat(Manager with)
    {
        int box = Game.Send(ApiHelper.GetPrivateChatId(with.ClubId)).ChatBoxId;
        return Game.Send(ApiHelper.GetChat(box, 0));
    }

    /// <summary>Lists the manager's chats. If the game is showing one of them now, it sends its ID.</summary>
    List<ChatSummary> ListChats(int shownBox = -1) => Game.Send(ApiHelper.GetConversationList(shownBox)).Chats;

    static void SendMessage(GameClient game, int box, string text, int quotedMessageId = 0)
    {
        string tags = quotedMessageId == 0 ? "" : "@{{{" + quotedMessageId + ":ChatBoxMessage}}}";
        game.ExpectSuccess(ApiHelper.SendChatMessage(box, text, 0, tags, ""));
    }

    [Fact]
    public void Phone_number_can_only_be_requested_from_friends_who_allow_it()
    {
        var bobsGame = SignUp("Bob Ray");
        AllowRequests(true);
        Assert.Equal("Ann Lee doesn't want to be asked.", RequestNumber().Message);

        Game.Send(ApiHelper.FollowTeam(Bob.ClubId));
        bobsGame.Send(ApiHelper.FollowTeam(Ann.ClubId));
        AllowRequests(false);
        Assert.False(IsOffered());
        Assert.Equal(ResponseStatus.Error, RequestNumber().Status);

        AllowRequests(true);
        Assert.True(IsOffered());
        Assert.Equal(ResponseStatus.Success, RequestNumber().Status);
        Assert.Equal("Ann Lee hasn't answered yet.", RequestNumber().Message);

        void AllowRequests(bool areAllowed) =>
            Game.SetProfileField(ProfileField.AllowWhatsappIdRequest, areAllowed ? "1" : "0");
        bool IsOffered() => bobsGame.Send(ApiHelper.GetFriends(20, 0)).OnlineFriends[0].AllowsWhatsappIdRequest;
        ApiResponse RequestNumber() => bobsGame.Send(ApiHelper.RequestContactDetails(Ann.ClubId, true));
    }

    [Fact]
    public void Home_page_suggests_an_answer_to_a_request_for_the_phone_number()
    {
        var bobsGame = SignUp("Bob Ray");
        ChangeWorld(() =>
        {
            World.Managers.Edit(Ann).Contact = new() { Code = "+44", Number = "7700 900123" };
            World.Friendships.MakeFriends(Ann, Bob, "the moon");
        });
        Game.SetProfileField(ProfileField.AllowWhatsappIdRequest, "1");

        bobsGame.ExpectSuccess(ApiHelper.RequestContactDetails(Ann.ClubId, true));

        var task = Game.GetDashboard().Tasks.Single(task => task.PageName == "chat_redirect");
        Assert.Equal("Bob Ray is asking for your WhatsApp number", task.Title);
        Assert.Equal("My number is +44 7700 900123", task.SuggestedMessage);
        int box = task.PageArguments.IntValues[0].Value;
        Game.Send(ApiHelper.GetChat(box, 0));
        Assert.DoesNotContain(Game.GetDashboard().Tasks, other => other.PageName == task.PageName);
    }

    [Fact]
    public void Manager_is_notified_when_a_person_writes_about_their_match()
    {
        var bobsGame = SignUp("Bob Ray");
        Game.JoinLeague();
        var match = World.MatchesOf(Ann.ClubId)[0];
        int box = Chats.BoxOf(match);

        using (var watching = new PushClient(Game).JoinRoom(Rooms.OfChatActivity(box)))
            SendMessage(bobsGame, box, "Good luck!");
        Assert.DoesNotContain(World.Notices.NoticesOf(Ann), IsAboutMatch);
        Assert.Single(ListChats(box), chat => chat.Id == box);

        // a manager on the home page gets a notice: the page receives events of the match, but doesn't show its chat
        using (var atHome = new PushClient(Game).JoinRoom(Rooms.OfMatch(match.Id)))
            SendMessage(bobsGame, box, "And now?");
        Assert.Single(World.Notices.NoticesOf(Ann), IsAboutMatch);

        // a manager who has missed the notice finds the match among their chats
        int nextBox = Chats.BoxOf(World.MatchesOf(Ann.ClubId)[1]);
        SendMessage(bobsGame, nextBox, "Are you there?");
        Assert.Single(ListChats(), chat => chat.Id == nextBox);

        static bool IsAboutMatch(Notice notice) => notice.Message.StartsWith("Bob Ray has written about ");
    }

    /// <summary>New managers can't open the page with all chats yet, but are notified in the same way.</summary>
    [Theory]
    [InlineData(Newcomers.Reputation)]
    [InlineData(5000)]
    public void Several_private_messages_cause_one_notice_unless_the_chat_is_open(int reputation)
    {
        var bobsGame = SignUp("Bob Ray");
        ChangeWorld(() => World.Managers.Edit(Bob).Reputation = reputation);
        int box = OpenPrivateChat(Bob).ChatBoxId;

        SendMessage(Game, box, "Hello");
        SendMessage(Game, box, "Are you there?");

        var notice = GetUrgentNotice();
        Assert.Equal("Ann Lee has written to you: “Are you there?”", notice.Message);
        Assert.Equal(box, notice.PageArguments.IntValues[0].Value);
        Assert.Single(World.Notices.NoticesOf(Bob), notice => notice.Message == "Ann Lee has written to you.");

        bobsGame.Send(ApiHelper.MarkBannerSeen(notice.Id));
        using var openChat = new PushClient(bobsGame).JoinRoom(Rooms.OfChat(box));
        SendMessage(Game, box, "Now you hear me");
        Assert.Equal(0, GetUrgentNotice().Id);

        Notification GetUrgentNotice() =>
            bobsGame.Send(ApiHelper.GetAssistantMessages()).CurrentUserData!.UrgentNotification;
    }

    [Fact]
    public void Only_a_few_of_many_new_friends_write_a_message()
    {
        const int FriendCount = 12;
        var friendlyManagers = World
            .Managers.Where(manager =>
                manager.IsComputer
                && Personalities.Of(manager) == Personality.Warm
                && World.Clubs[manager.ClubId].LeagueId != 0
            )
            .Take(FriendCount)
            .ToList();

        foreach (var other in friendlyManagers)
            Game.Send(ApiHelper.FollowTeam(other.ClubId));
        TestServer.Advance(2 * minute);

        var friends = Game.Send(ApiHelper.GetFriends(20, 0));
        Assert.Equal(FriendCount, friends.OnlineFriends.Count + friends.OfflineFriends.Count);
        Assert.InRange(World.ChatNews.CountNews(Manager), 1, 3);
        // opening the list of chats resets the count of unread chats, but the list still marks them
        Assert.Contains(ListChats(), chat => chat.HasUnreadMessages);
        Assert.Equal(0, World.ChatNews.CountNews(Manager));
    }

    [Theory]
    [
        InlineData("Thanks! Any tips?", nameof(Topic.Question)),
        InlineData("Hi! How do I get better bowlers?", nameof(Topic.Question)),
        InlineData("Hello! Do you want a match?", nameof(Topic.Match)),
        InlineData("Thanks a lot, well played", nameof(Topic.Thanks)),
        InlineData("Who wins the league this year?", nameof(Topic.League)),
        InlineData("How do I play better?", nameof(Topic.Question)),
        InlineData("Good game!", nameof(Topic.Praise)),
        InlineData("Good luck!", nameof(Topic.Luck))
    ]
    public void Question_in_a_message_takes_precedence_over_a_greeting(string text, string topic) =>
        Assert.Equal(topic, $"{Topics.Recognise(text)}");

    [Theory]
    [
        InlineData("What a match!", nameof(Topic.Praise)),
        InlineData("Good luck, everybody!", nameof(Topic.Luck)),
        InlineData("Is that your best bowler?", nameof(Topic.Question))
    ]
    public void Chat_message_during_a_match_is_not_taken_for_a_challenge(string text, string topic) =>
        Assert.Equal(topic, $"{Topics.Recognise(text, duringMatch: true)}");

    [Fact]
    public void Computer_manager_answers_several_private_messages_with_a_single_reply()
    {
        var other = FindComputerManager(Personality.Dry);
        int box = OpenPrivateChat(other).ChatBoxId;
        SendMessage(Game, box, "Hello there");
        SendMessage(Game, box, "Do you want a match?");

        TestServer.Advance(minute);

        // the latest message comes first
        var messages = OpenPrivateChat(other).Messages;
        Assert.Equal(3, messages.Count);
        var reply = messages[0];
        Assert.False(reply.IsOwn);
        Assert.Equal("Do you want a match?", messages[1].Message);
        Assert.Equal("Hello there", messages[2].Message);

        SendMessage(Game, box, "I mean it", quotedMessageId: reply.Id);
        var answer = OpenPrivateChat(other).Messages[0];
        Assert.Equal(reply.Message, answer.QuotedMessage);
        Assert.Equal(other.Name, answer.QuotedSender);
    }

    [Fact]
    public void Reported_message_is_marked_for_the_manager_who_has_reported_it()
    {
        // if nobody else played on this server, a single report would hide the message
        SignUp("Bob Ray");
        var other = FindComputerManager(Personality.Dry);
        SendMessage(Game, OpenPrivateChat(other).ChatBoxId, "Hello there");
        TestServer.Advance(minute);
        var reply = OpenPrivateChat(other).Messages[0];
        Assert.False(reply.HasUserReportedAbuse);

        Game.ExpectSuccess(ApiHelper.ReportChatMessage(reply.Id));

        var reported = OpenPrivateChat(other).Messages.Single(message => message.Id == reply.Id);
        Assert.True(reported.HasUserReportedAbuse);
    }

    [Fact]
    public void Private_chat_is_closed_to_others_and_can_be_removed_from_the_list()
    {
        int box = OpenPrivateChat(FindComputerManager(Personality.Dry)).ChatBoxId;
        SendMessage(Game, box, "Hello there");
        Assert.Equal(box, Assert.Single(ListChats()).Id);
        SignUp("Bob Ray").ExpectRefusal(ApiHelper.GetChat(box, 0), "You aren't part of this conversation.");

        Game.Send(ApiHelper.ToggleChatSubscription(box));

        Assert.Empty(ListChats());
        // the chat is listed while the manager is looking at it
        Assert.Equal(box, Assert.Single(ListChats(shownBox: box)).Id);
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void Computer_manager_replies_when_quoted_or_named_in_the_global_chat(bool isNamed)
    {
        const int GlobalBox = ChatPage.GlobalChatBoxId;
        var other = FindComputerManager(Personality.Dry);
        int messageId = 0;
        ChangeWorld(() => messageId = World.Chats.Write(GlobalBox, other, "What a day").Id);

        if (isNamed)
            SendMessage(Game, GlobalBox, $"Why, {other.Name.Split(' ')[0]}?");
        else
            SendMessage(Game, GlobalBox, "Why?", quotedMessageId: messageId);
        TestServer.Advance(minute);

        var reply = World.ChatMessagesIn[GlobalBox].Single(message => message.AnsweredId > messageId);
        Assert.Equal(other.Id, reply.ManagerId);
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void Computer_managers_write_about_wins_and_defeats_but_not_ties(bool isTie)
    {
        var match = World.Matches.First(match =>
            match.LeagueId != 0 && match.ClubIds.All(id => World.ManagerOf(id).IsComputer)
        );
        int leagueBox = World.Leagues[match.LeagueId].ChatBox;
        ChangeWorld(() =>
        {
            World.Matches.Edit(match).Status = MatchStatus.Ended;
            match.StartsAt = World.Now;
            match.WinnerId = isTie ? Match.NoTeam : match.HomeId;
            World.PlannedMessages.Add(
                new()
                {
                    LeagueId = match.LeagueId,
                    Box = leagueBox,
                    At = World.Now,
                }
            );
        });

        TestServer.Advance(TimeSpan.FromSeconds(1));

        bool hasMessage = World.ChatMessagesIn[leagueBox].Count > 0;
        Assert.Equal(!isTie, hasMessage);
    }

    [Fact]
    public void Computer_managers_do_not_repeat_themselves()
    {
        const int MessageCount = 10;
        var other = FindComputerManager(Personality.Proud);
        int box = OpenPrivateChat(other).ChatBoxId;

        for (int i = 0; i < MessageCount; i++)
        {
            SendMessage(Game, box, "Hm");
            TestServer.Advance(minute);
        }

        var replies = OpenPrivateChat(other)
            .Messages.Where(message => !message.IsOwn)
            .Select(message => message.Message)
            .ToList();
        Assert.Equal(MessageCount, replies.Distinct().Count());
        // all gaps in the phrases have been filled
        Assert.DoesNotContain(replies, text => text.Contains('{'));
    }

    /// <summary>A computer manager who has no phrase for a topic would stop the world with an exception.</summary>
    [Fact]
    public void Computer_managers_of_every_personality_have_phrases_for_every_topic()
    {
        // phrases have gaps for these facts, some of which are only known at times
        string[] always = ["club", "star", "young"];
        string[] sometimes =
        [
            "name",
            "place",
            "leader",
            "next",
            "opponent",
            "result",
            "hero",
            "villain",
            "points",
            "alliance",
            "level",
            "borrowed",
        ];
        string[] needs = ["player", "defeats", "wanted"];
        var all = always.Concat(sometimes).Concat(needs).ToDictionary(fact => fact);

        foreach (var personality in Enum.GetValues<Personality>())
        foreach (var topic in Enum.GetValues<Topic>())
        {
            string[] known = topic switch
            {
                Topic.Welcome => [.. always, "name"],
                >= Topic.NeedsKeeper => [.. always, .. needs],
                _ => always,
            };
            Assert.NotEmpty(Phrases.Of(personality, topic, known.ToDictionary(fact => fact)));
            // no phrase needs any other fact
            Assert.Equal(Phrases.Of(personality, topic), Phrases.Of(personality, topic, all));
        }
    }
}
