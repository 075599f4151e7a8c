namespace Vantrel.Server.Tests;

/// <summary>Tests what managers write to each other, how they are notified, and what computer managers reply.</summary>
public sealed class ChatTests : ManagerTests
{
    static readonly TimeSpan minute = TimeSpan.FromMinutes(1);

    Manager FindComputerManager(Personality personality) =>
        World.Managers.First(manager =>
            manager.IsComputer && Personalities.Of(manager) == personality && World.Clubs[manager.ClubId].LeagueId != 0
        );

    FriendsPage Friends(GameClient game) => game.Send(ApiHelper.GetFriends(20, 0));

    static int Count(FriendsPage page) => page.OnlineFriends.Count + page.OfflineFriends.Count;

    ChatPage GetChat(GameClient game, Manager with) =>
        game.Send(ApiHelper.GetChat(game.Send(ApiHelper.GetPrivateChatId(with.ClubId)).ChatBoxId, 0));

    static ApiResponse SendMessage(GameClient game, int box, string text, string tags = "") =>
        game.Send(ApiHelper.SendChatMessage(box, text, 0, tags, ""));

    [Fact]
    public void Phone_number_can_only_be_requested_from_friends_who_allow_it()
    {
        var bob = SignUp();
        Manager ann = FindManager("Ann Lee");
        Manager ray = FindManager("Bob Ray");
        ChangeWorld(() => World.Managers.Edit(ann).Contact = new() { Code = "+44", Number = "7700 900123" });
        Allow("1");
        Assert.Equal("Ann Lee doesn't want to be asked.", Ask().Message);
        Game.Send(ApiHelper.FollowTeam(ray.ClubId));
        bob.Send(ApiHelper.FollowTeam(ann.ClubId));
        Allow("0");
        Assert.Equal((false, "ERROR"), (Friends(bob).OnlineFriends[0].AllowsWhatsappIdRequest, Ask().Status));
        Allow("1");
        Assert.Equal((true, "SUCCESS"), (Friends(bob).OnlineFriends[0].AllowsWhatsappIdRequest, Ask().Status));
        Assert.Equal("Ann Lee hasn't answered yet.", Ask().Message);
        var task = Game.GetDashboard().Tasks.Single(task => task.PageName == "chat_redirect");
        Assert.Equal(
            ("Bob Ray is asking for your WhatsApp number", "My number is +44 7700 900123"),
            (task.Title, task.SuggestedMessage)
        );
        Game.Send(ApiHelper.GetChat(task.PageArguments.IntValues[0].Value, 0));
        Assert.DoesNotContain(Game.GetDashboard().Tasks, other => other.PageName == task.PageName);

        void Allow(string value) => Game.Send(ApiHelper.UpdateProfileField(ProfileField.AllowWhatsappIdRequest, value));
        ApiResponse Ask() => bob.Send(ApiHelper.RequestContactDetails(ann.ClubId, true));
    }

    [Fact]
    public void Manager_is_notified_when_a_person_writes_about_their_match()
    {
        var bob = SignUp();
        Game.JoinLeague();
        var match = World.MatchesOf(FindManager("Ann Lee").ClubId)[0];
        int box = Server.Chats.BoxOf(match);
        using (var watching = new PushClient(Game).JoinRoom(Rooms.OfChatActivity(box)))
            SendMessage(bob, box, "Good luck!");
        Assert.DoesNotContain(World.Notices.Of(FindManager("Ann Lee")), IsAboutIt);
        Assert.Single(Game.Send(ApiHelper.GetConversationList(box)).Chats, chat => chat.Id == box);
        // a manager on the home page gets a notice: the page receives events of the match, but doesn't show its chat
        using (var atHome = new PushClient(Game).JoinRoom(Rooms.OfMatch(match.Id)))
            SendMessage(bob, box, "And now?");
        Assert.Single(World.Notices.Of(FindManager("Ann Lee")), IsAboutIt);

        // a manager who has missed the notice finds the match among their chats
        int other = Server.Chats.BoxOf(World.MatchesOf(FindManager("Ann Lee").ClubId)[1]);
        SendMessage(bob, other, "Are you there?");
        Assert.Single(Game.Send(ApiHelper.GetConversationList(-1)).Chats, chat => chat.Id == other);

        static bool IsAboutIt(Notice notice) => notice.Message.StartsWith("Bob Ray has written about ");
    }

    [Theory]
    [InlineData(Newcomers.Reputation)]
    [InlineData(5000)]
    public void Several_private_messages_cause_one_notice_unless_the_chat_is_open(int reputation)
    {
        var bob = SignUp();
        ChangeWorld(() => World.Managers.Edit(FindManager("Bob Ray")).Reputation = reputation);
        int box = GetChat(Game, FindManager("Bob Ray")).ChatBoxId;
        SendMessage(Game, box, "Hello");
        SendMessage(Game, box, "Are you there?");
        var notice = GetUrgentNews();
        Assert.Equal(
            ("Ann Lee has written to you: “Are you there?”", box),
            (notice.Message, notice.PageArguments.IntValues[0].Value)
        );
        Assert.Single(World.Notices.Of(FindManager("Bob Ray")), notice =>
            notice.Message == "Ann Lee has written to you."
        );
        bob.Send(ApiHelper.MarkBannerSeen(notice.Id));

        using (var pushClient = new PushClient(bob).JoinRoom(Rooms.OfChat(box)))
        {
            SendMessage(Game, box, "Now you hear me");
            Assert.Equal(0, GetUrgentNews().Id);
        }

        Notification GetUrgentNews() => bob.Send(ApiHelper.GetAssistantMessages()).CurrentUserData!.UrgentNotification;
    }

    [Fact]
    public void Only_a_few_of_many_new_friends_write_a_message()
    {
        const int Many = 12;
        var others = World
            .Managers.Where(manager =>
                manager.IsComputer
                && Personalities.Of(manager) == Personality.Warm
                && World.Clubs[manager.ClubId].LeagueId != 0
            )
            .Take(Many)
            .ToList();
        foreach (var other in others)
            Game.Send(ApiHelper.FollowTeam(other.ClubId));
        TestServer.Advance(2 * minute);
        Assert.Equal(Many, Count(Friends(Game)));
        Assert.InRange(World.ChatNews.CountNews(Manager), 1, 3);
        // opening the list of chats resets the count of unread chats, but the list still marks them
        Assert.Contains(Game.Send(ApiHelper.GetConversationList(-1)).Chats, chat => chat.HasUnreadMessages);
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
        Assert.Equal(topic, $"{Topics.Of(text)}");

    [Theory]
    [
        InlineData("What a match!", nameof(Topic.Praise)),
        InlineData("Good luck, everybody!", nameof(Topic.Luck)),
        InlineData("Is that your best bowler?", nameof(Topic.Question))
    ]
    public void Chat_message_during_a_match_is_not_taken_for_a_challenge(string text, string topic) =>
        Assert.Equal(topic, $"{Topics.Of(text, duringMatch: true)}");

    [Fact]
    public void Private_messages_to_a_computer_manager_are_answered_and_stay_private()
    {
        var other = FindComputerManager(Personality.Dry);
        int box = GetChat(Game, other).ChatBoxId;
        SendMessage(Game, box, "Hello there");
        SendMessage(Game, box, "Do you want a match?");
        TestServer.Advance(minute);
        var chat = GetChat(Game, other);
        // a single reply answers both messages
        Assert.Equal(
            ["", "Do you want a match?", "Hello there"],
            chat.Messages.Select(message => message.IsOwn ? message.Message : "")
        );
        Assert.Equal("You aren't part of this conversation.", SignUp().Send(ApiHelper.GetChat(box, 0)).Message);

        SendMessage(Game, box, "I mean it", $"@{{{{{{{chat.Messages[0].Id}:ChatBoxMessage}}}}}}");
        Assert.Equal(
            (chat.Messages[0].Message, other.Name),
            (GetChat(Game, other).Messages[0].QuotedMessage, GetChat(Game, other).Messages[0].QuotedSender)
        );
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.ReportChatMessage(chat.Messages[0].Id)).Status);
        Assert.True(GetChat(Game, other).Messages[1].HasUserReportedAbuse);
        Game.Send(ApiHelper.ToggleChatSubscription(box));
        Assert.Empty(Game.Send(ApiHelper.GetConversationList(-1)).Chats);
        Assert.Equal(box, Assert.Single(Game.Send(ApiHelper.GetConversationList(box)).Chats).Id);
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void Computer_manager_replies_when_quoted_or_named_in_the_global_chat(bool isNamed)
    {
        var other = FindComputerManager(Personality.Dry);
        int box = ChatPage.GlobalChatBoxId;
        int messageId = 0;
        ChangeWorld(() => messageId = World.Chats.Write(box, other, "What a day").Id);
        if (isNamed)
            SendMessage(Game, box, $"Why, {other.Name.Split(' ')[0]}?");
        else
            SendMessage(Game, box, "Why?", $"@{{{{{{{messageId}:ChatBoxMessage}}}}}}");
        TestServer.Advance(minute);
        Assert.Equal(other.Id, World.ChatMessagesIn[box].Single(message => message.AnsweredId > messageId).ManagerId);
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void Computer_managers_write_about_wins_and_defeats_but_not_ties(bool isTie)
    {
        var match = World.Matches.First(match =>
            match.LeagueId != 0 && match.ClubIds.All(id => World.ManagerOf(id).IsComputer)
        );
        int box = World.Leagues[match.LeagueId].ChatBox;
        ChangeWorld(() =>
        {
            World.Matches.Edit(match).Status = MatchStatus.Ended;
            match.StartsAt = World.Now;
            match.WinnerId = isTie ? Match.NoTeam : match.HomeId;
            World.PlannedMessages.Add(
                new()
                {
                    LeagueId = match.LeagueId,
                    Box = box,
                    At = World.Now,
                }
            );
        });
        TestServer.Advance(TimeSpan.FromSeconds(1));
        Assert.Equal(isTie, World.ChatMessagesIn[box].Count == 0);
    }

    [Fact]
    public void Computer_managers_do_not_repeat_themselves()
    {
        var other = FindComputerManager(Personality.Proud);
        int box = GetChat(Game, other).ChatBoxId;
        for (int i = 0; i < 10; i++)
        {
            SendMessage(Game, box, "Hm");
            TestServer.Advance(minute);
        }
        var answers = GetChat(Game, other)
            .Messages.Where(message => !message.IsOwn)
            .Select(message => message.Message)
            .ToList();
        Assert.Equal(10, answers.Distinct().Count());
        Assert.DoesNotContain(answers, text => text.Contains('{'));
    }

    /// <summary>A computer manager who has no phrase for a topic would stop the world with an exception.</summary>
    [Fact]
    public void Computer_managers_of_every_personality_have_phrases_for_every_topic()
    {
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
            Assert.Equal(
                Phrases.Of(personality, topic),
                Phrases.Of(personality, topic, always.Concat(sometimes).Concat(needs).ToDictionary(fact => fact))
            );
        }
    }
}
