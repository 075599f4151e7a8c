namespace Vantrel.Server.Tests;

/// <summary>Tests what managers write to each other, how they are notified, and what computer managers reply.</summary>
public sealed class ChatTests : ManagerTests
{
    static readonly TimeSpan minute = TimeSpan.FromMinutes(1);

    Manager Ann => FindManager("Ann Lee");
    Manager Bob => FindManager("Bob Ray");

    /// <summary>Computer managers who take part in the game: their clubs play in a league.</summary>
    IEnumerable<Manager> FindComputerManagers(Personality personality) =>
        World.Managers.Where(manager =>
            manager.IsComputer && Personalities.Of(manager) == personality && World.Clubs[manager.ClubId].LeagueId != 0
        );

    /// <summary>A computer manager whose personality doesn't matter.</summary>
    Manager AnyComputerManager => FindComputerManagers(Personality.Dry).First();

    /// <summary>Opens the signed-in manager's private chat with another manager.</summary>
    ChatPage OpenPrivateChat(Manager with)
    {
        int box = Game.Send(ApiHelper.GetPrivateChatId(with.ClubId)).ChatBoxId;
        return Game.Send(ApiHelper.GetChat(box, offset: 0));
    }

    /// <summary>Lists the manager's chats. If the game is showing one of them now, it sends its ID.</summary>
    List<ChatSummary> ListChats(int shownBox = -1) => Game.Send(ApiHelper.GetConversationList(shownBox)).Chats;

    static void SendMessage(GameClient game, int box, string text, int quotedMessageId = 0)
    {
        string tags = quotedMessageId == 0 ? "" : "@{{{" + quotedMessageId + ":ChatBoxMessage}}}";
        game.ExpectSuccess(ApiHelper.SendChatMessage(box, text, 0, tags, ""));
    }

    [Fact]
    public void Chat_of_a_cup_is_listed_until_the_manager_withdraws()
    {
        var cup = World.Cups.First(cup => cup.IsOpen);
        ChangeWorld(() =>
        {
            World.CupRounds.Enter(cup, OwnClub);
            World.Chats.Write(cup.ChatBox, AnyComputerManager, "Good luck!");
        });
        Game.ExpectSuccess(ApiHelper.GetChat(cup.ChatBox, offset: 0));
        Assert.Contains(ListChats(), chat => chat.Id == cup.ChatBox);

        ChangeWorld(() => World.CupRounds.Withdraw(World.CupRounds.EntryOf(cup, OwnClub)!));

        Assert.DoesNotContain(ListChats(), chat => chat.Id == cup.ChatBox);
    }

    void AllowPhoneRequests(bool areAllowed) =>
        Game.SetProfileField(ProfileField.AllowWhatsappIdRequest, areAllowed ? "1" : "0");

    ApiResponse RequestAnnsNumber(GameClient game) =>
        game.Send(ApiHelper.RequestContactDetails(Ann.ClubId, onWhatsapp: true));

    [Fact]
    public void Phone_number_cannot_be_requested_from_strangers()
    {
        var bobsGame = SignUp("Bob Ray");
        AllowPhoneRequests(true);

        Assert.Equal("Ann Lee doesn't want to be asked.", RequestAnnsNumber(bobsGame).Message);
    }

    [Theory]
    [InlineData(true, ResponseStatus.Success)]
    [InlineData(false, ResponseStatus.Error)]
    public void Phone_number_can_only_be_requested_from_friends_who_allow_it(bool isAllowed, string status)
    {
        var bobsGame = SignUp("Bob Ray");
        ChangeWorld(() => World.Friendships.MakeFriends(Ann, Bob, network: "Facebook"));

        AllowPhoneRequests(isAllowed);

        // Bob's list of friends has a button for the request
        var ann = bobsGame.Send(ApiHelper.GetFriends(limit: 20, offset: 0)).OnlineFriends.Single();
        Assert.Equal(isAllowed, ann.AllowsWhatsappIdRequest);
        Assert.Equal(status, RequestAnnsNumber(bobsGame).Status);
    }

    [Fact]
    public void Phone_number_is_requested_only_once()
    {
        var bobsGame = SignUp("Bob Ray");
        ChangeWorld(() => World.Friendships.MakeFriends(Ann, Bob, network: "Facebook"));
        AllowPhoneRequests(true);

        RequestAnnsNumber(bobsGame);

        Assert.Equal("Ann Lee hasn't answered yet.", RequestAnnsNumber(bobsGame).Message);
    }

    const string AnnsNumber = "7700 900123";

    /// <summary>Signs up Bob, who asks his friend Ann for her phone number.</summary>
    void ReceivePhoneRequest()
    {
        var bobsGame = SignUp("Bob Ray");
        ChangeWorld(() =>
        {
            World.Managers.Edit(Ann).Contact = new() { Code = "+44", Number = AnnsNumber };
            World.Friendships.MakeFriends(Ann, Bob, network: "Facebook");
        });
        AllowPhoneRequests(true);
        Assert.Equal(ResponseStatus.Success, RequestAnnsNumber(bobsGame).Status);
    }

    /// <summary>The tasks on the home page that lead to a chat.</summary>
    List<DashboardTask> GetChatTasks() => Game.GetDashboard().Tasks.FindAll(task => task.PageName == "chat_redirect");

    [Fact]
    public void Home_page_suggests_an_answer_to_a_request_for_the_phone_number()
    {
        ReceivePhoneRequest();

        var task = Assert.Single(GetChatTasks());
        Assert.Equal("Bob Ray is asking for your WhatsApp number", task.Title);
        Assert.Equal($"My number is +44 {AnnsNumber}", task.SuggestedMessage);
    }

    [Fact]
    public void Request_for_the_phone_number_leaves_the_home_page_when_its_chat_is_opened()
    {
        ReceivePhoneRequest();
        Assert.Single(GetChatTasks());

        OpenPrivateChat(Bob);

        Assert.Empty(GetChatTasks());
    }

    [Fact]
    public void Request_for_the_phone_number_leads_to_the_chat_with_the_friend()
    {
        ReceivePhoneRequest();

        int chat = GetChatTasks().Single().PageArguments.IntValues[0].Value;

        Assert.Equal(OpenPrivateChat(Bob).ChatBoxId, chat);
    }

    static bool IsAboutMatch(Notice notice) => notice.Message.StartsWith("Bob Ray has written about ");

    /// <summary>A game that shows the page of a match is told when somebody writes about it.</summary>
    IDisposable OpenMatchPage(ClubMatch match) =>
        new PushClient(Game).JoinRoom(Rooms.OfChatActivity(Chats.BoxOf(match)));

    /// <summary>A game that shows a match on the home page is told how it goes on.</summary>
    IDisposable OpenHomePage(ClubMatch match) => new PushClient(Game).JoinRoom(Rooms.OfMatch(match.Id));

    /// <summary>Managers see the chat about a match on its page.</summary>
    [Fact]
    public void Manager_who_has_the_page_of_a_match_open_is_not_notified_of_messages_about_it()
    {
        var bobsGame = SignUp("Bob Ray");
        var annsMatch = World.MatchesOf(Ann.ClubId)[0];

        using var page = OpenMatchPage(annsMatch);
        SendMessage(bobsGame, Chats.BoxOf(annsMatch), "Good luck!");

        Assert.DoesNotContain(World.Notices.NoticesOf(Ann), IsAboutMatch);
    }

    /// <summary>The home page shows the manager's match, but not the chat about it.</summary>
    [Fact]
    public void Manager_on_the_home_page_is_notified_of_messages_about_their_match()
    {
        var bobsGame = SignUp("Bob Ray");
        var annsMatch = World.MatchesOf(Ann.ClubId)[0];

        using var page = OpenHomePage(annsMatch);
        SendMessage(bobsGame, Chats.BoxOf(annsMatch), "Good luck!");

        Assert.Single(World.Notices.NoticesOf(Ann), IsAboutMatch);
    }

    /// <summary>Each match has a chat of its own.</summary>
    [Fact]
    public void Managers_chats_include_a_match_about_which_a_person_has_written()
    {
        int chat = Chats.BoxOf(World.MatchesOf(Ann.ClubId)[0]);
        Assert.DoesNotContain(ListChats(), other => other.Id == chat);

        SendMessage(SignUp("Bob Ray"), chat, "Good luck!");

        Assert.Single(ListChats(), other => other.Id == chat);
    }

    /// <summary>The notice that a game shows at once, on whichever page it is. Its ID is 0 if there is none.</summary>
    static Notification GetUrgentNotice(GameClient game) =>
        game.Send(ApiHelper.GetAssistantMessages()).CurrentUserData!.UrgentNotification;

    static bool HasUrgentNotice(GameClient game) => GetUrgentNotice(game).Id != 0;

    /// <summary>The reputation of a manager who has unlocked all pages about chats.</summary>
    const int HighReputation = 5000;

    /// <summary>Signs up Bob, and opens a private chat between him and Ann.</summary>
    (GameClient BobsGame, int Chat) StartChatWithBob(int reputation)
    {
        var bobsGame = SignUp("Bob Ray");
        ChangeWorld(() => World.Managers.Edit(Bob).Reputation = reputation);
        return (bobsGame, OpenPrivateChat(Bob).ChatBoxId);
    }

    /// <summary>New managers can't open the page with all chats yet, but are notified in the same way.</summary>
    [Theory]
    [InlineData(Newcomers.Reputation)]
    [InlineData(HighReputation)]
    public void Several_private_messages_cause_only_one_notice(int reputation)
    {
        var (_, chat) = StartChatWithBob(reputation);

        SendMessage(Game, chat, "Hello");
        SendMessage(Game, chat, "Are you there?");

        Assert.Single(World.Notices.NoticesOf(Bob), notice => notice.Message == "Ann Lee has written to you.");
    }

    [Theory]
    [InlineData(Newcomers.Reputation)]
    [InlineData(HighReputation)]
    public void Urgent_notice_quotes_the_latest_private_message_and_leads_to_the_chat(int reputation)
    {
        var (bobsGame, chat) = StartChatWithBob(reputation);

        SendMessage(Game, chat, "Hello");
        SendMessage(Game, chat, "Are you there?");

        var notice = GetUrgentNotice(bobsGame);
        Assert.Equal("Ann Lee has written to you: “Are you there?”", notice.Message);
        Assert.Equal(chat, notice.PageArguments.IntValues[0].Value);
    }

    /// <summary>The game shows new messages in an open chat at once, to new managers too.</summary>
    [Theory]
    [InlineData(Newcomers.Reputation)]
    [InlineData(HighReputation)]
    public void Private_message_causes_no_notice_while_the_chat_is_open(int reputation)
    {
        var (bobsGame, chat) = StartChatWithBob(reputation);

        using var openChat = new PushClient(bobsGame).JoinRoom(Rooms.OfChat(chat));
        SendMessage(Game, chat, "Hello");

        Assert.False(HasUrgentNotice(bobsGame));
    }

    /// <summary>Computer managers who become a friend of everybody who follows them.</summary>
    List<Manager> FindFriendlyManagers(int count) => [.. FindComputerManagers(Personality.Warm).Take(count)];

    /// <summary>Computer managers greet new friends, but a dozen greetings at once would be a nuisance.</summary>
    [Fact]
    public void Only_a_few_of_many_new_friends_write_a_message()
    {
        const int FriendCount = 12;

        FindFriendlyManagers(FriendCount).ForEach(other => Game.Send(ApiHelper.FollowTeam(other.ClubId)));
        TestServer.Advance(2 * minute);

        Assert.Equal(FriendCount, World.Friendships.FriendsOf(Manager).Count());
        Assert.InRange(World.ChatNews.CountNews(Manager), 1, 3);
    }

    /// <summary>The count tells how many chats have new messages since the manager last saw the list.</summary>
    [Fact]
    public void Opening_the_list_of_chats_resets_the_count_of_news_but_unread_chats_stay_marked()
    {
        var bobsGame = SignUp("Bob Ray");
        int chat = OpenPrivateChat(Bob).ChatBoxId;
        SendMessage(bobsGame, chat, "Hello");
        Assert.Equal(1, World.ChatNews.CountNews(Ann));

        var chats = ListChats();

        Assert.True(Assert.Single(chats).HasUnreadMessages);
        Assert.Equal(0, World.ChatNews.CountNews(Ann));
    }

    [Theory]
    [InlineData("Thanks! Any tips?", nameof(Topic.Question))]
    [InlineData("Hi! How do I get better bowlers?", nameof(Topic.Question))]
    [InlineData("Hello! Do you want a match?", nameof(Topic.Match))]
    [InlineData("Thanks a lot, well played", nameof(Topic.Thanks))]
    [InlineData("Who wins the league this year?", nameof(Topic.League))]
    [InlineData("How do I play better?", nameof(Topic.Question))]
    [InlineData("Good game!", nameof(Topic.Praise))]
    [InlineData("Good luck!", nameof(Topic.Luck))]
    public void Question_in_a_message_takes_precedence_over_a_greeting(string text, string topic) =>
        Assert.Equal(topic, $"{Topics.Recognise(text)}");

    [Theory]
    [InlineData("What a match!", nameof(Topic.Praise))]
    [InlineData("Good luck, everybody!", nameof(Topic.Luck))]
    [InlineData("Is that your best bowler?", nameof(Topic.Question))]
    public void Chat_message_during_a_match_is_not_taken_for_a_challenge(string text, string topic) =>
        Assert.Equal(topic, $"{Topics.Recognise(text, duringMatch: true)}");

    /// <summary>Computer managers answer after some seconds, and read everything that was written until then.</summary>
    [Fact]
    public void Computer_manager_answers_several_private_messages_with_a_single_reply()
    {
        var computerManager = AnyComputerManager;
        int chat = OpenPrivateChat(computerManager).ChatBoxId;
        SendMessage(Game, chat, "Hello there");
        SendMessage(Game, chat, "Do you want a match?");

        TestServer.Advance(minute);

        var latestFirst = OpenPrivateChat(computerManager).Messages;
        Assert.Equal([false, true, true], latestFirst.Select(message => message.IsOwn));
        Assert.Equal("Do you want a match?", latestFirst[1].Message);
        Assert.Equal("Hello there", latestFirst[2].Message);
    }

    [Fact]
    public void Chat_message_can_quote_another_one()
    {
        var computerManager = AnyComputerManager;
        int chat = OpenPrivateChat(computerManager).ChatBoxId;
        ChatMessage quoted = null!;
        ChangeWorld(() => quoted = World.Chats.Write(chat, computerManager, "What a day"));

        SendMessage(Game, chat, "I mean it", quotedMessageId: quoted.Id);

        var answer = OpenPrivateChat(computerManager).Messages[0];
        Assert.Equal("What a day", answer.QuotedMessage);
        Assert.Equal(computerManager.Name, answer.QuotedSender);
    }

    [Fact]
    public void Reported_message_is_marked_for_the_manager_who_has_reported_it()
    {
        // if nobody else played on this server, a single report would hide the message
        SignUp("Bob Ray");
        var computerManager = AnyComputerManager;
        int chat = OpenPrivateChat(computerManager).ChatBoxId;
        ChangeWorld(() => World.Chats.Write(chat, computerManager, "What a day"));
        var message = OpenPrivateChat(computerManager).Messages.Single();
        Assert.False(message.HasUserReportedAbuse);

        Game.ExpectSuccess(ApiHelper.ReportChatMessage(message.Id));

        Assert.True(OpenPrivateChat(computerManager).Messages.Single().HasUserReportedAbuse);
    }

    [Fact]
    public void Private_chat_is_closed_to_other_managers()
    {
        int chat = OpenPrivateChat(AnyComputerManager).ChatBoxId;
        SignUp("Bob Ray").ExpectRefusal(ApiHelper.GetChat(chat, offset: 0), "You aren't part of this conversation.");
    }

    /// <summary>The page shows the list next to the open chat, which must therefore be in it.</summary>
    [Fact]
    public void Chat_that_was_removed_from_the_list_is_listed_only_while_it_is_open()
    {
        int chat = OpenPrivateChat(AnyComputerManager).ChatBoxId;
        SendMessage(Game, chat, "Hello there");
        Assert.Equal(chat, Assert.Single(ListChats()).Id);

        Game.Send(ApiHelper.ToggleChatSubscription(chat));

        Assert.Empty(ListChats());
        Assert.Equal(chat, Assert.Single(ListChats(shownBox: chat)).Id);
    }

    const int GlobalChat = ChatPage.GlobalChatBoxId;

    /// <summary>Makes a computer manager write the first message in the chat that all managers share.</summary>
    (Manager Author, int MessageId) StartGlobalChat()
    {
        var author = AnyComputerManager;
        int messageId = 0;
        ChangeWorld(() => messageId = World.Chats.Write(GlobalChat, author, "What a day").Id);
        return (author, messageId);
    }

    /// <summary>The signed-in manager writes in the global chat, and waits for a minute.</summary>
    /// <returns>The ID of the only manager who has replied.</returns>
    int WriteAndWaitForReply(string text, int quotedMessageId = 0)
    {
        SendMessage(Game, GlobalChat, text, quotedMessageId);
        int messageId = World.ChatMessagesIn[GlobalChat].Last(message => message.ManagerId == Manager.Id).Id;
        TestServer.Advance(minute);
        return World.ChatMessagesIn[GlobalChat].Single(message => message.AnsweredId == messageId).ManagerId;
    }

    /// <summary>All managers share the global chat, so most messages are meant for somebody else.</summary>
    [Fact]
    public void Computer_manager_replies_when_quoted_in_the_global_chat()
    {
        var (computerManager, firstMessage) = StartGlobalChat();

        int replyingManager = WriteAndWaitForReply("Why?", quotedMessageId: firstMessage);

        Assert.Equal(computerManager.Id, replyingManager);
    }

    /// <summary>All managers share the global chat, so most messages are meant for somebody else.</summary>
    [Fact]
    public void Computer_manager_replies_when_named_in_the_global_chat()
    {
        var (computerManager, _) = StartGlobalChat();
        string firstName = computerManager.Name.Split(' ')[0];

        int replyingManager = WriteAndWaitForReply($"Why, {firstName}?");

        Assert.Equal(computerManager.Id, replyingManager);
    }

    /// <summary>Ends a match between computer managers, one of whom is about to write in the league's chat.</summary>
    /// <returns>The number of messages that are then in this chat.</returns>
    int CountMessagesAfterMatch(bool isTie)
    {
        var match = World.Matches.First(match =>
            match.LeagueId != 0 && match.ClubIds.All(id => World.ManagerOf(id).IsComputer)
        );
        int leagueChat = World.Leagues[match.LeagueId].ChatBox;
        var plannedMessage = new PlannedMessage
        {
            LeagueId = match.LeagueId,
            Box = leagueChat,
            At = World.Now,
        };
        ChangeWorld(() =>
        {
            World.Matches.Edit(match).Status = MatchStatus.Ended;
            match.StartsAt = World.Now;
            match.WinnerId = isTie ? Match.NoTeam : match.HomeId;
            World.PlannedMessages.Add(plannedMessage);
        });
        TestServer.Advance(TimeSpan.FromSeconds(1));
        return World.ChatMessagesIn[leagueChat].Count;
    }

    [Fact]
    public void Computer_managers_write_about_a_win_or_a_defeat() =>
        Assert.NotEqual(0, CountMessagesAfterMatch(isTie: false));

    /// <summary>Computer managers have no phrases for a match without a winner.</summary>
    [Fact]
    public void Computer_managers_write_nothing_about_a_tie() => Assert.Equal(0, CountMessagesAfterMatch(isTie: true));

    [Fact]
    public void Computer_managers_do_not_repeat_themselves()
    {
        const int MessageCount = 10;
        // no other personality has fewer phrases
        var computerManager = FindComputerManagers(Personality.Proud).First();

        var replies = ReceiveReplies(computerManager, MessageCount);

        Assert.Equal(MessageCount, replies.Distinct().Count());
        // all gaps in the phrases have been filled
        Assert.DoesNotContain(replies, text => text.Contains('{'));
    }

    /// <summary>Writes to a computer manager again and again, and waits for a reply each time.</summary>
    List<string> ReceiveReplies(Manager computerManager, int count)
    {
        int chat = OpenPrivateChat(computerManager).ChatBoxId;
        for (int i = 0; i < count; i++)
        {
            SendMessage(Game, chat, "Hm");
            TestServer.Advance(minute);
        }
        var replies = OpenPrivateChat(computerManager).Messages.Where(message => !message.IsOwn);
        return [.. replies.Select(message => message.Message)];
    }

    /// <summary>The names of the facts that a computer manager always knows when writing about a topic.</summary>
    static string[] GetKnownFacts(Topic topic)
    {
        string[] alwaysKnown = ["club", "star", "young"];
        return topic switch
        {
            Topic.Welcome => [.. alwaysKnown, "name"],
            // managers who ask for a player say how often they have lost, and whom they need
            Topic.NeedsKeeper or Topic.NeedsBowler or Topic.NeedsHelp =>
            [
                .. alwaysKnown,
                "player",
                "defeats",
                "wanted",
            ],
            _ => alwaysKnown,
        };
    }

    /// <summary>Phrases have gaps for facts, and can only be used if these are known.</summary>
    [Fact]
    public void Computer_managers_of_every_personality_have_phrases_for_every_topic()
    {
        foreach (var personality in Enum.GetValues<Personality>())
        foreach (var topic in Enum.GetValues<Topic>())
        {
            var knownFacts = GetKnownFacts(topic).ToDictionary(fact => fact);
            Assert.NotEmpty(Phrases.GetPhrases(personality, topic, knownFacts));
        }
    }

    /// <summary>The names of all facts that can fill a gap in a phrase.</summary>
    static readonly string[] factNames =
    [
        "club",
        "star",
        "young",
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
        "player",
        "defeats",
        "wanted",
    ];

    /// <summary>A phrase can only be used if there is a fact for each of its gaps.</summary>
    [Fact]
    public void Phrases_of_computer_managers_have_gaps_only_for_facts_that_can_be_known()
    {
        var allFacts = factNames.ToDictionary(name => name, _ => "any text");
        foreach (var personality in Enum.GetValues<Personality>())
        {
            Assert.All(Enum.GetValues<Topic>(), topic =>
            {
                var allPhrases = Phrases.GetPhrases(personality, topic);
                var usablePhrases = Phrases.GetPhrases(personality, topic, allFacts);
                Assert.Equal(allPhrases, usablePhrases);
            });
        }
    }
}
