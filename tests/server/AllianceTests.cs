namespace Vantrel.Server.Tests;

public partial class AllianceTests : ManagerTests
{
    const string AllianceName = "Tea Before Two";

    static readonly TimeSpan minute = TimeSpan.FromMinutes(1);

    /// <summary>The real time in which a day passes in the game's world.</summary>
    static readonly TimeSpan aDay = TimeSpan.FromMinutes(15);

    Alliances Alliances => World.Alliances;

    Manager Ann => FindManager("Ann Lee");

    /// <param name="id">0 for the manager's own alliance.</param>
    AlliancePage GetAlliancePage(int id = 0) => Game.Send(ApiHelper.GetAlliancePage(id));

    static AllianceSearchData Search(GameClient game) => game.Send(ApiHelper.SearchAlliances(0, 0, "", 0));

    static void AskToJoin(GameClient game, Alliance alliance) =>
        game.ExpectSuccess(ApiHelper.SendAllianceJoinRequest(alliance.Id));

    static void WriteInChat(GameClient game, Alliance alliance, string words, bool isNews = false) =>
        game.ExpectSuccess(ApiHelper.SendChatMessage(alliance.ChatBox, words, 0, "", "", isNews));

    /// <summary>The signed-in manager joins an alliance of computer managers, whose founder accepts everybody.</summary>
    Alliance JoinAlliance()
    {
        var alliance = World.AllianceTable.First(alliance =>
            Alliances.HasRoom(alliance) && Personalities.Of(World.Managers[alliance.FounderId]) != Personality.Proud
        );
        ChangeWorld(() => World.AllianceTable.Edit(alliance).IsOpen = true);
        AskToJoin(Game, alliance);
        return alliance;
    }

    /// <summary>Ann founds an alliance. Managers can join it at once if it is open, and otherwise have to ask.</summary>
    Alliance CreateAlliance(bool isOpen = false)
    {
        ChangeWorld(() =>
        {
            World.Managers.Edit(Ann).Reputation = Reputations.PointsOf(Server.Alliances.MinFounderLevel);
            World.Bank.PayGlintcoins(Ann, Server.Alliances.FoundingPrice, "Bought");
        });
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
    public void World_begins_with_enough_alliances_for_its_clubs()
    {
        int clubsInLeagues = World.Clubs.Count(club => club.LeagueId != 0);
        var alliances = World.AllianceTable.ToList();
        Assert.InRange(alliances.Count, clubsInLeagues / 12, clubsInLeagues / 7);
        Assert.All(alliances, alliance => Assert.InRange(World.MembersIn[alliance.Id].Count, 7, 10));
        Assert.Equal(alliances.Count, alliances.DistinctBy(alliance => alliance.Name).Count());
        Assert.Contains(alliances, Alliances.HasRoom);
    }

    [Fact]
    public void Search_finds_alliances_by_their_name_and_size()
    {
        const int MinMembers = 9;
        var large = World.AllianceTable.First(alliance => World.MembersIn[alliance.Id].Count >= MinMembers);
        string beginning = large.Name[..4];

        var all = Search(Game).Alliances;
        var found = Game.Send(ApiHelper.SearchAlliances(MinMembers, 0, beginning.ToLowerInvariant(), 0)).Alliances;

        Assert.Equal(World.AllianceTable.Count, all.Count);
        Assert.Contains(found, alliance => alliance.Id == large.Id);
        Assert.All(found, alliance =>
        {
            Assert.True(alliance.MembersCount >= MinMembers);
            Assert.Contains(beginning, alliance.Name);
        });
    }

    [Fact]
    public void Alliances_gain_points_in_league_matches_and_are_ranked_by_them()
    {
        const string Reason = "League matches";

        TestServer.Advance(3 * aDay);

        var pointsFromLeagues = World
            .AllianceTable.SelectMany(alliance => alliance.Log)
            .Where(line => line.Text == Reason)
            .Sum(line => line.Points);
        Assert.True(pointsFromLeagues > 2000);
        var ranking = Game.Send(ApiHelper.GetAllianceLeaderboard()).Leaders;
        Assert.Equal(
            ranking.OrderByDescending(alliance => alliance.Points).Select(alliance => alliance.Id),
            ranking.Select(alliance => alliance.Id)
        );
        Assert.StartsWith(Reason, GetAlliancePage(ranking[0].Id).LogsData[0].Description);
    }

    [Fact]
    public void Member_who_leaves_takes_their_points_with_them()
    {
        const int EarnedPoints = 20;
        var alliance = JoinAlliance();
        ChangeWorld(() => Alliances.AddPoints(Manager, EarnedPoints, "A match"));
        int chat = Game.Send(ApiHelper.GetConversationList(-1)).AllianceChatBoxId;
        WriteInChat(Game, alliance, "Hello");
        int alliancePoints = Alliances.PointsOf(alliance);
        int ownPoints = Alliances.MembershipOf(Manager)!.Points;
        Assert.True(ownPoints >= EarnedPoints);
        Game.ExpectRefusal(ApiHelper.SendAllianceJoinRequest(alliance.Id), "You're already a member.");

        var member = GetAlliancePage().AllianceMembersData.Single(member => member.User.TeamId == Manager.ClubId);
        Game.ExpectSuccess(ApiHelper.RemoveAllianceMember(member.Id));

        Assert.Equal(alliancePoints - ownPoints, Alliances.PointsOf(alliance));
        Game.ExpectRefusal(ApiHelper.GetChat(chat, 0), "You aren't part of this conversation.");
        var page = GetAlliancePage();
        Assert.Equal(0, page.Alliance.Id);
        Assert.True(page.CurrentUserData!.KnowsAlliances);
    }

    [Fact]
    public void Former_member_cannot_return_to_the_alliance_for_a_week()
    {
        var alliance = JoinAlliance();
        Game.ExpectSuccess(ApiHelper.RemoveAllianceMember(Alliances.MembershipOf(Manager)!.Id));

        // the week is one of the game's world
        string whyNotJoin = GetAlliancePage(alliance.Id).WhyNotJoin;
        Assert.EndsWith("in 1 hour 45 minutes.", whyNotJoin);
        Game.ExpectRefusal(ApiHelper.SendAllianceJoinRequest(alliance.Id), whyNotJoin);
        // the search lists alliances that the manager can't join last
        var found = Search(Game).Alliances;
        var lastOnes = found.SkipWhile(other => other.Id != alliance.Id).ToList();
        Assert.NotEmpty(lastOnes);
        Assert.All(lastOnes, other => Assert.NotEqual("", GetAlliancePage(other.Id).WhyNotJoin));

        ChangeWorld(() => World.JoinBans.Edit(World.JoinBansOf[Manager.Id][0]).Until = World.Now);
        AskToJoin(Game, alliance);
    }

    [Fact]
    public void Founding_an_alliance_requires_a_level_and_a_price()
    {
        var refused = Create();
        Assert.StartsWith("You can found an alliance at level 9", refused.Message);
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(9);
            World.Bank.PayGlintcoins(Manager, -Manager.Glintcoins, "Spent");
        });
        Assert.Equal(ResponseStatus.GlintcoinsRequired, Create().Status);

        ChangeWorld(() => World.Bank.PayGlintcoins(Manager, Server.Alliances.FoundingPrice, "Bought"));

        Assert.Equal(ResponseStatus.Success, Create().Status);
        Assert.Equal(0, Manager.Glintcoins);
        Assert.Equal("Founder", Game.Send(ApiHelper.GetTeamPage(Manager.ClubId)).Team.User.AllianceRole);

        ApiResponse Create() => Game.Send(ApiHelper.CreateAlliance(AllianceName, "", "OPEN"));
    }

    [Fact]
    public void New_alliance_needs_a_unique_and_decent_name_and_a_way_to_join()
    {
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(Server.Alliances.MinFounderLevel);
            World.Bank.PayGlintcoins(Manager, Server.Alliances.FoundingPrice, "Bought");
        });
        string empty = "";
        string tooShort = "ab";
        string tooLong = new('a', 31);
        string withoutLetters = "123";
        string abusive = "You bastard";
        string taken = World.AllianceTable.First().Name.ToUpperInvariant();
        foreach (string name in new[] { empty, tooShort, tooLong, withoutLetters, abusive, taken })
            Game.ExpectRefusal(ApiHelper.CreateAlliance(name, "", "OPEN"));
        Game.ExpectRefusal(ApiHelper.CreateAlliance(AllianceName, "", ""), "Choose how others can join.");

        // spaces that nobody sees are removed from the name
        Game.ExpectSuccess(ApiHelper.CreateAlliance(" Tea   Before Two ", "", "OPEN"));
        Assert.Equal(AllianceName, Alliances.AllianceOf(Manager)!.Name);
    }

    [Fact]
    public void Alliance_log_keeps_recent_days_despite_many_arrivals_and_departures()
    {
        const int Visitors = 40;
        const int Days = 8;
        var alliance = CreateAlliance();

        ChangeWorld(() =>
        {
            for (int i = 0; i < Visitors; i++)
                Alliances.AddLogLine(alliance, $"Visitor {i} has joined");
            for (int day = 1; day <= Days; day++)
            {
                alliance.Log.ForEach(line => line.At -= 2 * WorldClock.Day);
                // the points are the number of the day, so that the test can recognise it
                Alliances.AddLogLine(alliance, "Nets", points: day);
            }
        });

        var days = alliance.Log.Where(line => line.Text == "Nets").Select(line => line.Points);
        Assert.Equal([4, 5, 6, 7, 8], days);
        Assert.Equal("Visitor 39 has joined", alliance.Log.Last(line => line.Points == 0).Text);
    }

    [Fact]
    public void Removed_alliance_member_gets_an_urgent_notice()
    {
        var bobsGame = SignUp("Bob Ray");
        var bob = FindManager("Bob Ray");
        AskToJoin(bobsGame, CreateAlliance(isOpen: true));

        Game.Send(ApiHelper.RemoveAllianceMember(Alliances.MembershipOf(bob)!.Id));

        Assert.Equal("Ann Lee has removed you from Tea Before Two.", World.Notices.FindLatestUrgent(bob)!.Message);
    }

    [Fact]
    public void Manager_is_told_that_the_founder_has_accepted_their_request()
    {
        var bobsGame = SignUp("Bob Ray");
        var bob = FindManager("Bob Ray");
        AskToJoin(bobsGame, CreateAlliance());
        Assert.Equal("Bob Ray would like to join Tea Before Two.", World.Notices.FindLatestUrgent(Ann)!.Message);

        var request = Assert.Single(GetAlliancePage().JoinRequests);
        Game.Send(ApiHelper.AcceptAllianceRequest(request.Id));

        Assert.Equal("Welcome to Tea Before Two! You've been accepted.", World.Notices.FindLatestUrgent(bob)!.Message);
        Assert.NotEqual(0, World.Notices.CountNew(bob));
        bobsGame.Send(ApiHelper.GetAlliancePage(0));
        Assert.Equal(0, World.Notices.CountNew(bob));
    }

    [Fact]
    public void Chat_messages_of_people_in_the_alliance_are_news_until_they_are_read()
    {
        var bobsGame = SignUp("Bob Ray");
        var bob = FindManager("Bob Ray");
        var alliance = CreateAlliance(isOpen: true);
        AskToJoin(bobsGame, alliance);

        // messages from computer managers aren't counted, since they write all the time
        var computer = World.Managers.First(manager => manager.IsComputer);
        ChangeWorld(() => World.Chats.Write(alliance.ChatBox, computer, "Tea, anybody?"));
        Assert.Equal(0, World.ChatNews.CountNews(bob));

        WriteInChat(Game, alliance, "Who lends me a bowler?");
        Assert.Equal(1, World.ChatNews.CountNews(bob));
        Assert.Equal(0, World.ChatNews.CountNews(Ann));
        // there is a notice too, because the game doesn't show the number of unread chats to new managers
        Assert.Equal("Ann Lee has written to all of Tea Before Two.", World.Notices.FindLatestUrgent(bob)!.Message);

        bobsGame.Send(ApiHelper.GetConversationList(-1));
        Assert.Equal(0, World.ChatNews.CountNews(bob));
    }

    [Fact]
    public void Notice_about_chat_messages_names_the_author_of_the_last_unread_one()
    {
        var alliance = CreateAlliance(isOpen: true);
        var bobsGame = SignUp("Bob Ray");
        var cleosGame = SignUp("Cleo Day", "Derby Owls", 3);
        AskToJoin(bobsGame, alliance);
        AskToJoin(cleosGame, alliance);

        WriteInChat(bobsGame, alliance, "I won!");
        WriteInChat(cleosGame, alliance, "So did I");
        Assert.Equal("Cleo Day has written to all of Tea Before Two: “So did I”", GetNotice());

        // a message that arrives while Ann has the chat open has been read, so it doesn't change the notice
        Game.Send(ApiHelper.GetChat(alliance.ChatBox, 0));
        using (new PushClient(Game).JoinRoom(Rooms.OfChat(alliance.ChatBox)))
        {
            WriteInChat(bobsGame, alliance, "Well done");
            Assert.False(GetAlliancePage(alliance.Id).HasUnreadMessages);
        }
        Assert.Equal("Cleo Day has written to all of Tea Before Two.", GetNotice());

        string GetNotice()
        {
            var notices = Game.Send(ApiHelper.GetNotifications(0)).Notifications;
            return Assert.Single(notices, notice => notice.Message.Contains("written")).Message;
        }
    }

    [Fact]
    public void Alliance_chat_notifies_members_once_and_again_for_the_founders_news()
    {
        var alliance = CreateAlliance(isOpen: true);
        var bobsGame = SignUp("Bob Ray");
        AskToJoin(bobsGame, alliance);

        Assert.True(CausesNotice(isNews: false));
        Assert.False(CausesNotice(isNews: false));
        Assert.False(CausesNotice(isNews: false));
        Assert.True(CausesNotice(isNews: true));

        bool CausesNotice(bool isNews)
        {
            TestServer.Clock.Advance(TimeSpan.FromMinutes(3));
            WriteInChat(Game, alliance, "Who plays tonight?", isNews);
            var notice = bobsGame.Send(ApiHelper.GetAssistantMessages()).CurrentUserData!.UrgentNotification;
            bobsGame.Send(ApiHelper.MarkBannerSeen(notice.Id));
            return notice.Id != 0;
        }
    }

    [Fact]
    public void Alliance_refunds_part_of_the_salaries_and_increases_sponsor_money()
    {
        // what an alliance of the highest level pays
        const int PercentOfSalaries = 15;
        const int PercentOfSponsorMoney = 45;
        JoinAlliance();

        ChangeWorld(() =>
        {
            var membership = World.AllianceMemberships.Edit(Alliances.MembershipOf(Manager)!);
            membership.Points = AllianceLevels.PointsOf(AllianceLevels.Max);
            World.Bank.Pay(OwnClub, 1000, MoneyKind.League, "Won");
            World.AllianceBenefits.PassWeek();
        });

        long sponsorMoney = GetPayments(MoneyKind.League).Sum();
        Assert.Equal(
            [World.Bank.SalariesOf(OwnClub) * PercentOfSalaries / 100, sponsorMoney * PercentOfSponsorMoney / 100],
            GetPayments(MoneyKind.Alliance)
        );

        IEnumerable<long> GetPayments(string kind) =>
            World
                .Bank.PaymentsOf(OwnClub, PaymentCurrency.Money)
                .Where(payment => payment.Category == kind)
                .Select(payment => payment.Amount);
    }
}
