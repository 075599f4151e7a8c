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

        ChangeWorld(() => World.Friendships.MakeFriends(Ann, Bob, "the moon"));
        AllowRequests(false);
        Assert.False(IsOffered());
        Assert.Equal(ResponseStatus.Error, RequestNumber().Status);

        AllowRequests(true);
        Assert.True(IsOffered());
        Assert.Equal(ResponseStatus.Success, RequestNumber().Status);
        Assert.Equal("Ann Lee hasn't answered yet.", RequestNumber().Message);

        void AllowRequests(bool areAllowed) =>
            Game.SetProfileField(ProfileField.AllowWhatsappIdRequest, areAllowed ? "1" : "0");

        // whether Bob's list of friends has a button for the request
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

        // the task disappears when Ann opens the chat with Bob
        int chat = task.PageArguments.IntValues[0].Value;
        Game.Send(ApiHelper.GetChat(chat, 0));
        Assert.DoesNotContain(Game.GetDashboard().Tasks, other => other.PageName == task.PageName);
    }

    /// <summary>
    /// Managers see the chat on the page of the match. On the home page, they see only the match itself.
    /// </summary>
    [Fact]
    public void Manager_is_notified_of_messages_about_their_match_unless_its_page_is_open()
    {
        var bobsGame = SignUp("Bob Ray");
        var match = World.MatchesOf(Ann.ClubId)[0];
        int chat = Chats.BoxOf(match);

        using (var matchPage = new PushClient(Game).JoinRoom(Rooms.OfChatActivity(chat)))
            SendMessage(bobsGame, chat, "Good luck!");
        Assert.DoesNotContain(World.Notices.NoticesOf(Ann), IsAboutMatch);

        using (var homePage = new PushClient(Game).JoinRoom(Rooms.OfMatch(match.Id)))
            SendMessage(bobsGame, chat, "And now?");
        Assert.Single(World.Notices.NoticesOf(Ann), IsAboutMatch);

        static bool IsAboutMatch(Notice notice) => notice.Message.StartsWith("Bob Ray has written about ");
    }

    [Fact]
    public void Managers_chats_include_a_match_about_which_a_person_has_written()
    {
        int chat = Chats.BoxOf(World.MatchesOf(Ann.ClubId)[0]);
        Assert.DoesNotContain(ListChats(), other => other.Id == chat);

        SendMessage(SignUp("Bob Ray"), chat, "Good luck!");

        Assert.Single(ListChats(), other => other.Id == chat);
    }

    /// <summary>New managers can't open the page with all chats yet, but are notified in the same way.</summary>
    [Theory]
    [InlineData(Newcomers.Reputation)]
    [InlineData(5000)]
    public void Several_private_messages_cause_one_notice_unless_the_chat_is_open(int reputation)
    {
        var bobsGame = SignUp("Bob Ray");
        ChangeWorld(() => World.Managers.Edit(Bob).Reputation = reputation);
        int chat = OpenPrivateChat(Bob).ChatBoxId;

        SendMessage(Game, chat, "Hello");
        SendMessage(Game, chat, "Are you there?");
        var notice = GetUrgentNotice();
        Assert.Equal("Ann Lee has written to you: “Are you there?”", notice.Message);
        Assert.Equal(chat, notice.PageArguments.IntValues[0].Value);
        Assert.Single(World.Notices.NoticesOf(Bob), notice => notice.Message == "Ann Lee has written to you.");

        bobsGame.Send(ApiHelper.MarkBannerSeen(notice.Id));
        using var openChat = new PushClient(bobsGame).JoinRoom(Rooms.OfChat(chat));
        SendMessage(Game, chat, "Now you hear me");
        const int NoNotice = 0;
        Assert.Equal(NoNotice, GetUrgentNotice().Id);

        Notification GetUrgentNotice() =>
            bobsGame.Send(ApiHelper.GetAssistantMessages()).CurrentUserData!.UrgentNotification;
    }

    [Fact]
    public void Only_a_few_of_many_new_friends_write_a_message()
    {
        const int FriendCount = 12;
        // computer managers with this personality follow everybody back
        var friendlyManagers = World
            .Managers.Where(manager => manager.IsComputer && Personalities.Of(manager) == Personality.Warm)
            .Where(manager => World.Clubs[manager.ClubId].LeagueId != 0)
            .Take(FriendCount)
            .ToList();

        friendlyManagers.ForEach(other => Game.Send(ApiHelper.FollowTeam(other.ClubId)));
        TestServer.Advance(2 * minute);

        Assert.Equal(FriendCount, World.Friendships.FriendsOf(Manager).Count());
        Assert.InRange(World.ChatNews.CountNews(Manager), 1, 3);
    }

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

    [Fact]
    public void Computer_manager_answers_several_private_messages_with_a_single_reply()
    {
        var computerManager = FindComputerManager(Personality.Dry);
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
        var computerManager = FindComputerManager(Personality.Dry);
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
        var computerManager = FindComputerManager(Personality.Dry);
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
        int chat = OpenPrivateChat(FindComputerManager(Personality.Dry)).ChatBoxId;
        SignUp("Bob Ray").ExpectRefusal(ApiHelper.GetChat(chat, 0), "You aren't part of this conversation.");
    }

    [Fact]
    public void Chat_that_was_removed_from_the_list_is_listed_only_while_it_is_open()
    {
        int chat = OpenPrivateChat(FindComputerManager(Personality.Dry)).ChatBoxId;
        SendMessage(Game, chat, "Hello there");
        Assert.Equal(chat, Assert.Single(ListChats()).Id);

        Game.Send(ApiHelper.ToggleChatSubscription(chat));

        Assert.Empty(ListChats());
        Assert.Equal(chat, Assert.Single(ListChats(shownBox: chat)).Id);
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void Computer_manager_replies_when_quoted_or_named_in_the_global_chat(bool isNamed)
    {
        const int GlobalChat = ChatPage.GlobalChatBoxId;
        var computerManager = FindComputerManager(Personality.Dry);
        string firstName = computerManager.Name.Split(' ')[0];
        int firstMessage = 0;
        ChangeWorld(() => firstMessage = World.Chats.Write(GlobalChat, computerManager, "What a day").Id);

        if (isNamed)
            SendMessage(Game, GlobalChat, $"Why, {firstName}?");
        else
            SendMessage(Game, GlobalChat, "Why?", quotedMessageId: firstMessage);
        TestServer.Advance(minute);

        var reply = World.ChatMessagesIn[GlobalChat].Single(message => message.AnsweredId > firstMessage);
        Assert.Equal(computerManager.Id, reply.ManagerId);
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void Computer_managers_write_about_wins_and_defeats_but_not_ties(bool isTie)
    {
        var match = World.Matches.First(match =>
            match.LeagueId != 0 && match.ClubIds.All(id => World.ManagerOf(id).IsComputer)
        );
        int leagueChat = World.Leagues[match.LeagueId].ChatBox;
        ChangeWorld(() =>
        {
            World.Matches.Edit(match).Status = MatchStatus.Ended;
            match.StartsAt = World.Now;
            match.WinnerId = isTie ? Match.NoTeam : match.HomeId;
            // one of the managers is about to write something in the league's chat
            World.PlannedMessages.Add(
                new()
                {
                    LeagueId = match.LeagueId,
                    Box = leagueChat,
                    At = World.Now,
                }
            );
        });

        TestServer.Advance(TimeSpan.FromSeconds(1));

        bool hasMessage = World.ChatMessagesIn[leagueChat].Count > 0;
        Assert.Equal(!isTie, hasMessage);
    }

    [Fact]
    public void Computer_managers_do_not_repeat_themselves()
    {
        const int MessageCount = 10;
        var computerManager = FindComputerManager(Personality.Proud);
        int chat = OpenPrivateChat(computerManager).ChatBoxId;

        for (int i = 0; i < MessageCount; i++)
        {
            SendMessage(Game, chat, "Hm");
            TestServer.Advance(minute);
        }

        var replies = OpenPrivateChat(computerManager)
            .Messages.Where(message => !message.IsOwn)
            .Select(message => message.Message)
            .ToList();
        Assert.Equal(MessageCount, replies.Distinct().Count());
        // all gaps in the phrases have been filled
        Assert.DoesNotContain(replies, text => text.Contains('{'));
    }

    /// <summary>
    /// Phrases have gaps for facts. Only a phrase whose facts are all known can be used, and a computer manager without
    /// one would stop the world with an exception.
    /// </summary>
    [Fact]
    public void Computer_managers_of_every_personality_have_phrases_for_every_topic()
    {
        string[] alwaysKnown = ["club", "star", "young"];
        string[] knownInRequestsForHelp = [.. alwaysKnown, "player", "defeats", "wanted"];
        foreach (var personality in Enum.GetValues<Personality>())
        foreach (var topic in Enum.GetValues<Topic>())
        {
            string[] knownFacts = topic switch
            {
                Topic.Welcome => [.. alwaysKnown, "name"],
                >= Topic.NeedsKeeper => knownInRequestsForHelp,
                _ => alwaysKnown,
            };
            Assert.NotEmpty(Phrases.Of(personality, topic, knownFacts.ToDictionary(fact => fact)));
        }
    }

    [Fact]
    public void Phrases_of_computer_managers_have_gaps_only_for_facts_that_can_be_known()
    {
        string[] facts =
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
        var allFacts = facts.ToDictionary(fact => fact);
        foreach (var personality in Enum.GetValues<Personality>())
        foreach (var topic in Enum.GetValues<Topic>())
        {
            var allPhrases = Phrases.Of(personality, topic);
            Assert.Equal(allPhrases, Phrases.Of(personality, topic, allFacts));
        }
    }
}
