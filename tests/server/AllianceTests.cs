namespace Vantrel.Server.Tests;

public partial class AllianceTests : ManagerTests
{
    const string AllianceName = "Tea Before Two";

    /// <summary>The text of the line in an alliance's log about the points from the day's league matches.</summary>
    const string LeagueMatches = "League matches";

    static readonly TimeSpan minute = TimeSpan.FromMinutes(1);

    /// <summary>The real time in which a day passes in the game's world.</summary>
    static readonly TimeSpan aDay = TimeSpan.FromMinutes(15);

    Alliances Alliances => World.Alliances;

    Manager Ann => FindManager("Ann Lee");

    /// <param name="id">0 for the manager's own alliance.</param>
    AlliancePage GetAlliancePage(int id = 0) => Game.Send(ApiHelper.GetAlliancePage(id));

    static AllianceSearchData Search(GameClient game, int minMembers = 0, string partOfName = "") =>
        game.Send(ApiHelper.SearchAlliances(minMembers, membersType: 0, partOfName, allianceCount: 0));

    /// <summary>Opens the page with the manager's chats.</summary>
    static ChatListPage ListChats(GameClient game) => game.Send(ApiHelper.GetConversationList(customChatBoxId: -1));

    static void AskToJoin(GameClient game, Alliance alliance) =>
        game.ExpectSuccess(ApiHelper.SendAllianceJoinRequest(alliance.Id));

    static void WriteInChat(GameClient game, Alliance alliance, string words, bool isNews = false) =>
        game.ExpectSuccess(
            ApiHelper.SendChatMessage(alliance.ChatBox, words, startingMessageId: 0, tags: "", messageId: "", isNews)
        );

    /// <summary>
    /// The signed-in manager joins an alliance of computer managers, whose founder accepts everybody.
    /// </summary>
    Alliance JoinAlliance()
    {
        var alliance = World.AllianceTable.First(alliance =>
            Alliances.HasRoom(alliance) && Personalities.Of(World.Managers[alliance.FounderId]) != Personality.Proud
        );
        ChangeWorld(() => World.AllianceTable.Edit(alliance).IsOpen = true);
        AskToJoin(Game, alliance);
        return alliance;
    }

    /// <summary>Gives a manager the level and the Glintcoins that founding an alliance takes.</summary>
    void EnableFounding(Manager manager) =>
        ChangeWorld(() =>
        {
            World.Managers.Edit(manager).Reputation = Reputations.PointsOf(Server.Alliances.MinFounderLevel);
            World.Bank.PayGlintcoins(manager, Server.Alliances.FoundingPrice, "Bought");
        });

    /// <summary>
    /// Ann founds an alliance. Managers can join it at once if it is open, and otherwise have to ask.
    /// </summary>
    Alliance CreateAlliance(bool isOpen = false)
    {
        EnableFounding(Ann);
        Game.ExpectSuccess(ApiHelper.CreateAlliance(AllianceName, "One kettle", isOpen ? "OPEN" : "REQUEST"));
        return Alliances.AllianceOf(Ann)!;
    }

    /// <summary>Adds computer managers to an alliance.</summary>
    List<Manager> AddComputerMembers(Alliance alliance, int count)
    {
        var joining = World
            .Managers.Where(manager => manager.IsComputer && Alliances.AllianceOf(manager) == null)
            .Take(count)
            .ToList();
        Assert.Equal(count, joining.Count);
        ChangeWorld(() => joining.ForEach(manager => Alliances.AddMember(alliance, manager)));
        return joining;
    }

    static void BecomeFriends(GameClient game, Manager manager, GameClient otherGame, Manager other)
    {
        game.Send(ApiHelper.FollowTeam(other.ClubId));
        otherGame.Send(ApiHelper.FollowTeam(manager.ClubId));
    }

    [Fact]
    public void Alliances_of_a_new_world_have_seven_to_ten_members()
    {
        Assert.NotEmpty(World.AllianceTable);
        Assert.All(World.AllianceTable, alliance => Assert.InRange(World.MembersIn[alliance.Id].Count, 7, 10));
    }

    [Fact]
    public void Most_clubs_that_play_in_a_league_of_a_new_world_belong_to_an_alliance()
    {
        int clubsInLeagues = World.Clubs.Count(club => club.LeagueId != 0);

        int clubsInAlliances = World.AllianceMemberships.Count;

        Assert.InRange(clubsInAlliances, .8 * clubsInLeagues, clubsInLeagues);
    }

    [Fact]
    public void Alliances_of_a_new_world_have_different_names() =>
        Assert.Distinct(World.AllianceTable.Select(alliance => alliance.Name));

    [Fact]
    public void New_world_has_an_alliance_with_room_for_another_member() =>
        Assert.Contains(World.AllianceTable, Alliances.HasRoom);

    [Fact]
    public void Search_without_a_filter_finds_all_alliances() =>
        Assert.Equal(World.AllianceTable.Count, Search(Game).Alliances.Count);

    [Fact]
    public void Search_finds_alliances_by_part_of_their_name_and_their_size()
    {
        const int MinMembers = 9;
        var large = World.AllianceTable.First(alliance => World.MembersIn[alliance.Id].Count >= MinMembers);
        string partOfName = large.Name[..4];

        var found = Search(Game, MinMembers, partOfName.ToLowerInvariant()).Alliances;

        Assert.Contains(found, alliance => alliance.Id == large.Id);
        Assert.All(found, alliance =>
        {
            Assert.True(alliance.MembersCount >= MinMembers);
            Assert.Contains(partOfName, alliance.Name);
        });
    }

    /// <summary>A club plays one league match a day.</summary>
    [Fact]
    public void Win_of_a_member_in_a_league_match_earns_the_alliance_15_points()
    {
        var alliance = CreateAlliance(); // Ann is the only member
        ScaleSkills(100); // so that her club wins

        TestServer.Advance(aDay);

        Assert.Equal(15, Alliances.PointsOf(alliance));
        Assert.Equal(15, alliance.Log.Single(line => line.Text == LeagueMatches).Points);
    }

    [Fact]
    public void Alliance_page_tells_how_the_alliance_has_gained_points()
    {
        var alliance = CreateAlliance();

        ChangeWorld(() => Alliances.AddPoints(Ann, 50, LeagueMatches));

        Assert.StartsWith(LeagueMatches, GetAlliancePage(alliance.Id).LogsData[0].Description);
    }

    [Fact]
    public void Alliances_are_ranked_by_their_points()
    {
        var alliance = CreateAlliance();

        ChangeWorld(() => Alliances.AddPoints(Ann, 1_000_000, LeagueMatches));

        var ranking = Game.Send(ApiHelper.GetAllianceLeaderboard()).Leaders;
        Assert.Equal(alliance.Id, ranking[0].Id);
        Assert.Equal(ranking.OrderByDescending(other => other.Points), ranking);
    }

    void LeaveAlliance(Manager manager) =>
        Game.ExpectSuccess(ApiHelper.RemoveAllianceMember(Alliances.MembershipOf(manager)!.Id));

    [Fact]
    public void Member_who_leaves_takes_their_points_with_them()
    {
        const int EarnedPoints = 20;
        var alliance = JoinAlliance();
        int pointsOfOthers = Alliances.PointsOf(alliance);
        ChangeWorld(() => Alliances.AddPoints(Manager, EarnedPoints, "A match"));
        Assert.Equal(pointsOfOthers + EarnedPoints, Alliances.PointsOf(alliance));

        LeaveAlliance(Manager);

        Assert.Equal(pointsOfOthers, Alliances.PointsOf(alliance));
    }

    [Fact]
    public void Former_member_can_no_longer_read_the_chat_of_the_alliance()
    {
        var alliance = JoinAlliance();
        int chat = ListChats(Game).AllianceChatBoxId;
        WriteInChat(Game, alliance, "Hello");
        Assert.Single(Game.ExpectSuccess(ApiHelper.GetChat(chat, offset: 0)).Messages, message =>
            message.Message == "Hello"
        );

        LeaveAlliance(Manager);

        Game.ExpectRefusal(ApiHelper.GetChat(chat, offset: 0), "You aren't part of this conversation.");
    }

    [Fact]
    public void Alliance_page_of_a_former_member_has_no_alliance()
    {
        var alliance = JoinAlliance();
        Assert.Equal(alliance.Id, GetAlliancePage().Alliance.Id);

        LeaveAlliance(Manager);

        var page = GetAlliancePage();
        Assert.Equal(0, page.Alliance.Id);
        // the game still shows the pages about alliances
        Assert.True(page.CurrentUserData!.KnowsAlliances);
    }

    [Fact]
    public void Member_cannot_join_the_same_alliance_again()
    {
        var alliance = JoinAlliance();
        Game.ExpectRefusal(ApiHelper.SendAllianceJoinRequest(alliance.Id), "You're already a member.");
    }

    /// <summary>The week is one of the game's world, in which a day takes 15 minutes.</summary>
    [Fact]
    public void Former_member_cannot_return_to_the_alliance_for_a_week()
    {
        var alliance = JoinAlliance();

        LeaveAlliance(Manager);

        string whyNotJoin = GetAlliancePage(alliance.Id).WhyNotJoin;
        Assert.EndsWith("in 1 hour 45 minutes.", whyNotJoin);
        Game.ExpectRefusal(ApiHelper.SendAllianceJoinRequest(alliance.Id), whyNotJoin);
    }

    [Fact]
    public void Former_member_can_return_to_the_alliance_after_a_week()
    {
        var alliance = JoinAlliance();
        LeaveAlliance(Manager);

        EndWeekWithoutAlliance();
        AskToJoin(Game, alliance);

        Assert.Equal(alliance, Alliances.AllianceOf(Manager));
    }

    /// <summary>Ends the week in which the manager can't return, without playing the matches of this week.</summary>
    void EndWeekWithoutAlliance() =>
        ChangeWorld(() => World.JoinBans.Edit(World.JoinBansOf[Manager.Id].Single()).Until = World.Now);

    /// <summary>Managers can't return to an alliance for some time after they have left it.</summary>
    [Fact]
    public void Alliances_that_the_manager_cannot_join_come_last_in_the_search()
    {
        var formerAlliance = JoinAlliance();
        LeaveAlliance(Manager);
        Assert.False(CanJoin(formerAlliance.Id));

        var found = Search(Game).Alliances.ConvertAll(alliance => alliance.Id);

        Assert.True(CanJoin(found[0]));
        Assert.Contains(formerAlliance.Id, found);
        Assert.Equal(found.OrderByDescending(CanJoin), found);

        bool CanJoin(int alliance) => GetAlliancePage(alliance).WhyNotJoin == "";
    }

    [Fact]
    public void Founding_an_alliance_requires_a_level()
    {
        var response = Game.Send(ApiHelper.CreateAlliance(AllianceName, description: "", "OPEN"));
        Assert.StartsWith("You can found an alliance at level 9", response.Message);
    }

    [Fact]
    public void Founding_an_alliance_requires_Glintcoins()
    {
        EnableFounding(Manager);
        ChangeWorld(() => World.Bank.PayGlintcoins(Manager, -Manager.Glintcoins, "Spent"));

        var response = Game.Send(ApiHelper.CreateAlliance(AllianceName, description: "", "OPEN"));

        Assert.Equal(ResponseStatus.GlintcoinsRequired, response.Status);
    }

    [Fact]
    public void Manager_pays_for_a_new_alliance_and_becomes_its_founder()
    {
        EnableFounding(Manager);
        int glintcoinsBefore = Manager.Glintcoins;

        Game.ExpectSuccess(ApiHelper.CreateAlliance(AllianceName, description: "", "OPEN"));

        Assert.Equal(glintcoinsBefore - Server.Alliances.FoundingPrice, Manager.Glintcoins);
        Assert.Equal("Founder", Game.Send(ApiHelper.GetTeamPage(Manager.ClubId)).Team.User.AllianceRole);
    }

    [Fact]
    public void New_alliance_needs_a_unique_and_decent_name()
    {
        EnableFounding(Manager);
        string takenName = World.AllianceTable.First().Name.ToUpperInvariant();

        ExpectRefusalOfName("ab", "The name needs 3 to 30 characters.");
        ExpectRefusalOfName(new('a', 31), "The name needs 3 to 30 characters.");
        ExpectRefusalOfName("123", "Please choose a name that can be read aloud.");
        ExpectRefusalOfName("You bastard", "Please choose a name that won't offend anybody.");
        ExpectRefusalOfName(takenName, $"There is already an alliance called {takenName}.");
    }

    void ExpectRefusalOfName(string name, string reason) =>
        Game.ExpectRefusal(ApiHelper.CreateAlliance(name, description: "", "OPEN"), reason);

    [Fact]
    public void Founder_must_choose_how_others_can_join()
    {
        EnableFounding(Manager);
        Game.ExpectRefusal(
            ApiHelper.CreateAlliance(AllianceName, description: "", registrationType: ""),
            "Choose how others can join."
        );
    }

    [Fact]
    public void Superfluous_spaces_are_removed_from_the_name_of_an_alliance()
    {
        EnableFounding(Manager);

        Game.ExpectSuccess(ApiHelper.CreateAlliance(" Tea   Before Two ", description: "", "OPEN"));

        Assert.Equal("Tea Before Two", Alliances.AllianceOf(Manager)!.Name);
    }

    /// <summary>Only five of the log's 30 lines are about the points of a day, so that they don't displace other news.</summary>
    [Fact]
    public void Full_alliance_log_keeps_the_points_of_the_last_five_days()
    {
        int[] pointsOfDays = [101, 102, 103, 104, 105, 106, 107, 108];
        var alliance = CreateAlliance();

        LogVisitors(alliance, count: 40);
        foreach (int points in pointsOfDays)
            LogPointsOfNextDay(alliance, points);

        var linesAboutPoints = alliance.Log.FindAll(IsAboutPoints);
        Assert.Equal([104, 105, 106, 107, 108], linesAboutPoints.Select(line => line.Points));
        Assert.Equal("Visitor 40 has joined", alliance.Log.Last(line => !IsAboutPoints(line)).Text);
    }

    /// <summary>Whether a line tells how many points the alliance has won in a day's league matches.</summary>
    static bool IsAboutPoints(AllianceLogEntry line) => line.Text == LeagueMatches;

    void LogVisitors(Alliance alliance, int count) =>
        ChangeWorld(() =>
        {
            for (int visitor = 1; visitor <= count; visitor++)
                Alliances.AddLogLine(alliance, $"Visitor {visitor} has joined");
        });

    void LogPointsOfNextDay(Alliance alliance, int points) =>
        ChangeWorld(() =>
        {
            // the earlier lines grow older, as if time had passed
            World.AllianceTable.Edit(alliance).Log.ForEach(line => line.At -= 2 * WorldClock.Day);
            Alliances.AddLogLine(alliance, LeagueMatches, points);
        });

    [Fact]
    public void Removed_alliance_member_gets_an_urgent_notice()
    {
        var bobsGame = SignUp("Bob Ray");
        var bob = FindManager("Bob Ray");
        AskToJoin(bobsGame, CreateAlliance(isOpen: true));

        Game.Send(ApiHelper.RemoveAllianceMember(Alliances.MembershipOf(bob)!.Id));

        Assert.Equal($"Ann Lee has removed you from {AllianceName}.", World.Notices.FindLatestUrgent(bob)!.Message);
    }

    [Fact]
    public void Founder_is_told_that_somebody_would_like_to_join()
    {
        AskToJoin(SignUp("Bob Ray"), CreateAlliance());
        Assert.Equal($"Bob Ray would like to join {AllianceName}.", World.Notices.FindLatestUrgent(Ann)!.Message);
    }

    /// <summary>Bob asks to join Ann's alliance, and she accepts his request.</summary>
    (GameClient BobsGame, Manager Bob) AcceptBobsRequest()
    {
        var bobsGame = SignUp("Bob Ray");
        AskToJoin(bobsGame, CreateAlliance());
        var request = Assert.Single(GetAlliancePage().JoinRequests);
        Game.ExpectSuccess(ApiHelper.AcceptAllianceRequest(request.Id));
        return (bobsGame, FindManager("Bob Ray"));
    }

    [Fact]
    public void Manager_is_told_that_the_founder_has_accepted_their_request()
    {
        var (_, bob) = AcceptBobsRequest();
        Assert.Equal($"Welcome to {AllianceName}! You've been accepted.", World.Notices.FindLatestUrgent(bob)!.Message);
    }

    /// <summary>Managers see on the page of the alliance that they are members.</summary>
    [Fact]
    public void Notice_about_the_accepted_request_is_read_once_the_manager_opens_the_alliance_page()
    {
        const int OwnAlliance = 0;
        var (bobsGame, bob) = AcceptBobsRequest();
        Assert.NotEqual(0, World.Notices.CountNew(bob));

        bobsGame.Send(ApiHelper.GetAlliancePage(OwnAlliance));

        Assert.Equal(0, World.Notices.CountNew(bob));
    }

    /// <summary>The game shows how many chats have new messages since the manager last saw the list of chats.</summary>
    [Fact]
    public void Chat_messages_of_people_in_the_alliance_are_news_until_the_list_of_chats_is_opened()
    {
        var (alliance, bobsGame, bob) = CreateAllianceWithBob();

        WriteInChat(Game, alliance, "Who lends me a bowler?");
        Assert.Equal(1, World.ChatNews.CountNews(bob));
        Assert.Equal(0, World.ChatNews.CountNews(Ann));

        ListChats(bobsGame);
        Assert.Equal(0, World.ChatNews.CountNews(bob));
    }

    /// <summary>Computer managers write all the time.</summary>
    [Fact]
    public void Chat_messages_of_computer_managers_are_no_news()
    {
        var (alliance, _, bob) = CreateAllianceWithBob();
        var computerManager = World.Managers.First(manager => manager.IsComputer);

        ChangeWorld(() => World.Chats.Write(alliance.ChatBox, computerManager, "Tea, anybody?"));

        Assert.Equal(0, World.ChatNews.CountNews(bob));
    }

    /// <summary>
    /// The game doesn't show new managers how many chats they haven't read. Without a notice, they'd miss the message.
    /// </summary>
    [Fact]
    public void Chat_message_of_a_person_in_the_alliance_causes_an_urgent_notice()
    {
        var (alliance, _, bob) = CreateAllianceWithBob();

        WriteInChat(Game, alliance, "Who lends me a bowler?");

        Assert.Equal($"Ann Lee has written to all of {AllianceName}.", World.Notices.FindLatestUrgent(bob)!.Message);
    }

    /// <summary>The text of the manager's notice about unread messages in the alliance's chat.</summary>
    string GetChatNotice()
    {
        var notices = Game.Send(ApiHelper.GetNotifications(0)).Notifications;
        return Assert.Single(notices, notice => notice.Message.Contains("written")).Message;
    }

    /// <summary>Signs up a third manager, who joins the alliance of Ann and Bob.</summary>
    GameClient AddCleo(Alliance alliance)
    {
        var cleosGame = SignUp("Cleo Day", "Derby Owls", seed: 3);
        AskToJoin(cleosGame, alliance);
        return cleosGame;
    }

    [Fact]
    public void Notice_about_chat_messages_quotes_the_last_one()
    {
        var (alliance, bobsGame, _) = CreateAllianceWithBob();
        var cleosGame = AddCleo(alliance);

        WriteInChat(bobsGame, alliance, "I won!");
        WriteInChat(cleosGame, alliance, "So did I");

        Assert.Equal($"Cleo Day has written to all of {AllianceName}: “So did I”", GetChatNotice());
    }

    [Fact]
    public void Inbox_of_a_former_member_does_not_quote_the_chat_of_the_alliance()
    {
        var (alliance, bobsGame, _) = CreateAllianceWithBob();
        WriteInChat(bobsGame, alliance, "I won!");
        Assert.EndsWith("“I won!”", GetChatNotice());

        LeaveAlliance(Ann);
        WriteInChat(bobsGame, alliance, "She has gone");

        var notices = Game.Send(ApiHelper.GetNotifications(0)).Notifications;
        Assert.DoesNotContain(notices, notice => notice.Message.Contains("written"));
    }

    /// <summary>Opens the signed-in manager's page of the chat, which then shows new messages at once.</summary>
    IDisposable OpenChat(Alliance alliance)
    {
        Game.Send(ApiHelper.GetChat(alliance.ChatBox, offset: 0));
        return new PushClient(Game).JoinRoom(Rooms.OfChat(alliance.ChatBox));
    }

    [Fact]
    public void Chat_message_counts_as_read_if_the_manager_has_the_chat_open()
    {
        var (alliance, bobsGame, _) = CreateAllianceWithBob();

        using var openChat = OpenChat(alliance);
        WriteInChat(bobsGame, alliance, "I won!");

        Assert.False(GetAlliancePage(alliance.Id).HasUnreadMessages);
    }

    /// <summary>A notice tells Ann who has written last, but she sees Cleo's message at once because her chat is open.</summary>
    [Fact]
    public void Message_that_arrives_in_an_open_chat_does_not_change_the_notice_about_an_earlier_one()
    {
        var (alliance, bobsGame, _) = CreateAllianceWithBob();
        var cleosGame = AddCleo(alliance);
        WriteInChat(bobsGame, alliance, "I won!");

        using var annsOpenChat = OpenChat(alliance);
        WriteInChat(cleosGame, alliance, "Well done");

        Assert.Equal($"Bob Ray has written to all of {AllianceName}.", GetChatNotice());
    }

    /// <summary>Ann writes to the alliance some minutes after her last message.</summary>
    void WriteNextMessage(Alliance alliance, bool isNews = false)
    {
        TestServer.Clock.Advance(3 * minute);
        WriteInChat(Game, alliance, "Who plays tonight?", isNews);
    }

    /// <summary>The urgent notice that the game shows, whose ID is 0 if there is none.</summary>
    static Notification GetUrgentNotice(GameClient game) =>
        game.Send(ApiHelper.GetAssistantMessages()).CurrentUserData!.UrgentNotification;

    static bool HasUrgentNotice(GameClient game) => GetUrgentNotice(game).Id != 0;

    static void CloseUrgentNotice(GameClient game) => game.Send(ApiHelper.MarkBannerSeen(GetUrgentNotice(game).Id));

    [Fact]
    public void Only_the_first_of_several_chat_messages_causes_an_urgent_notice()
    {
        var (alliance, bobsGame, _) = CreateAllianceWithBob();
        WriteNextMessage(alliance);
        Assert.True(HasUrgentNotice(bobsGame));
        CloseUrgentNotice(bobsGame);

        WriteNextMessage(alliance);
        Assert.False(HasUrgentNotice(bobsGame));
        WriteNextMessage(alliance);
        Assert.False(HasUrgentNotice(bobsGame));
    }

    /// <summary>
    /// Of several messages in a row, only the first causes an urgent notice. But a founder can mark a message as news,
    /// which all members should see.
    /// </summary>
    [Fact]
    public void News_from_the_founder_causes_another_urgent_notice()
    {
        var (alliance, bobsGame, _) = CreateAllianceWithBob();
        WriteNextMessage(alliance);
        CloseUrgentNotice(bobsGame);
        Assert.False(HasUrgentNotice(bobsGame));

        WriteNextMessage(alliance, isNews: true);

        Assert.True(HasUrgentNotice(bobsGame));
    }

    /// <summary>
    /// The payments that the manager's club gets at the end of a week from an alliance of the highest level.
    /// </summary>
    /// <param name="sponsorMoney">What the club has earned from its sponsors in this week.</param>
    List<long> GetPaymentsOfBestAlliance(int sponsorMoney)
    {
        JoinAlliance();
        ChangeWorld(() =>
        {
            var membership = World.AllianceMemberships.Edit(Alliances.MembershipOf(Manager)!);
            membership.Points = AllianceLevels.PointsOf(AllianceLevels.Max);
            World.Bank.Pay(OwnClub, sponsorMoney, MoneyKind.League, "Won");
            World.AllianceBenefits.PassWeek();
        });
        var payments = World.Bank.PaymentsOf(OwnClub, PaymentCurrency.Money);
        return [.. payments.Where(payment => payment.Category == MoneyKind.Alliance).Select(payment => payment.Amount)];
    }

    [Fact]
    public void Best_alliance_refunds_15_percent_of_the_weekly_salaries()
    {
        var payments = GetPaymentsOfBestAlliance(sponsorMoney: 0);

        long salaries = World.Bank.SalariesOf(OwnClub);
        Assert.Equal([salaries * 15 / 100], payments);
    }

    [Fact]
    public void Best_alliance_increases_sponsor_money_by_45_percent()
    {
        var payments = GetPaymentsOfBestAlliance(sponsorMoney: 1000);

        Assert.Equal(2, payments.Count); // the first one refunds salaries
        Assert.Equal(450, payments[1]);
    }
}
