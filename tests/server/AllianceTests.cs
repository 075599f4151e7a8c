namespace Vantrel.Server.Tests;

public partial class AllianceTests : ManagerTests
{
    static readonly TimeSpan aWhile = TimeSpan.FromMinutes(1), aDay = TimeSpan.FromMinutes(15);

    Alliances Alliances => World.Alliances;

    AlliancePage Page(int id = 0) => Game.Ask(ApiHelper.AllianceHomePage(id));

    /// <summary>Returns an alliance with a free place, whose founder accepts everybody.</summary>
    Alliance WithRoom(bool isOpen)
    {
        var found = World.AllianceTable.First(alliance => Alliances.HasRoom(alliance) && Tempers.Of(World.Managers[alliance.FounderId]) != Temper.Proud);
        Change(() => World.AllianceTable.Change(found).IsOpen = isOpen);
        return found;
    }

    Alliance FoundOwn(bool isOpen = false)
    {
        Change(() =>
        {
            World.Managers.Change(Ann).Reputation = Reputations.PointsOf(Server.Alliances.LevelToFound);
            World.Bank.PayGlintcoins(Ann, Server.Alliances.Price, "Bought");
        });
        Assert.Equal("SUCCESS", Game.Ask(ApiHelper.SendAllianceCreateRequest(" Tea   Before Two ", "One kettle", isOpen ? "OPEN" : "REQUEST")).Status);
        return Alliances.Of(Ann)!;
    }

    Manager Ann => Person("Ann Lee");

    [Fact]
    public void World_begins_with_alliances_which_gain_points_in_league_matches()
    {
        var all = World.AllianceTable.ToList();
        Assert.InRange(all.Count, World.Clubs.Count(club => club.LeagueId != 0) / 12, World.Clubs.Count(club => club.LeagueId != 0) / 7);
        Assert.All(all, alliance => Assert.InRange(World.MembersIn[alliance.Id].Count, 7, 10));
        Assert.Equal(all.Count, all.DistinctBy(alliance => alliance.Name).Count());
        Assert.Contains(all, Alliances.HasRoom);
        var found = Game.Ask(ApiHelper.AllianceSearch(9, 0, all[0].Name[..4].ToLowerInvariant(), 0)).Alliances;
        Assert.All(found, alliance => Assert.True(alliance.MembersCount >= 9 && alliance.Name.Contains(all[0].Name[..4])));
        Assert.Equal(all.Count, Game.Ask(ApiHelper.AllianceSearch(0, 0, "", 0)).Alliances.Count);
        Ground.Play(3 * aDay);
        Assert.True(all.SelectMany(alliance => alliance.Log).Where(line => line.Text == "League matches").Sum(line => line.Points) > 2000);
        var ranking = Game.Ask(ApiHelper.DashboardAllianceLeaderboard()).AllianceLeaderboard;
        Assert.Equal(ranking.OrderByDescending(alliance => alliance.CurrentMrp).Select(alliance => alliance.Id), ranking.Select(alliance => alliance.Id));
        Assert.StartsWith("League matches", Page(ranking[0].Id).LogsData[0].Description);
    }

    [Fact]
    public void Absent_founder_is_replaced_and_later_removed_if_others_need_the_place()
    {
        using var ground = new Playground(waitsForManagers: false);
        var world = ground.World;
        Manager ann = SignUp("Ann Lee", "Leeds Foxes", 1), bob = SignUp("Bob Ray", "York Rams", 2), cat = SignUp("Cat Fry", "Hull Owls", 3);
        lock (world.Gate)
        {
            var alliance = world.Alliances.Open(ann, "Tea Before Two", "", isOpen: false);
            world.Alliances.Enter(alliance, bob);
            world.Alliances.Appoint(alliance, bob);
            world.AllianceDoors.Join(cat, alliance);
            SetAway(ann, 8);
            SetAway(bob, 8);
            Assert.True(world.Alliances.IsAwayFor(ann, 7));
            // days on which nobody else has played don't count
            ann.Logins.PeopleDay = world.PeopleDays.Today - 1;
            Assert.False(world.Alliances.IsAwayFor(ann, 7));
            SetAway(ann, 8);
            world.AllianceLife.PassDay();
            Assert.Equal((ann.Id, bob.Id), (alliance.FounderId, alliance.CofounderId));

            var dan = world.Managers.First(manager => manager.IsComputer && world.Alliances.Of(manager) == null);
            world.Alliances.Enter(alliance, dan);
            world.AllianceLife.PassDay();
            Assert.Equal(dan.Id, alliance.FounderId);
            Assert.StartsWith($"You were away for 7 days, so {dan.Name} leads", world.Notices.Of(ann)[0].Message);
            // the request that has waited for the absent founder is answered now
            Assert.True(Assert.Single(world.JoinRequestsOf[cat.Id]).AnswerAt > 0);

            SetAway(ann, 22);
            world.AllianceLife.PassDay();
            Assert.Equal(alliance, world.Alliances.Of(ann));
            foreach (var other in world.Managers.Where(manager => manager.IsComputer && world.Alliances.Of(manager) == null)
                .Take(ClubRules.MostMembers - world.MembersIn[alliance.Id].Count).ToList()) world.Alliances.Enter(alliance, other);
            world.AllianceLife.PassDay();
            Assert.Equal((null, alliance), (world.Alliances.Of(ann), world.Alliances.Of(bob)));
            Assert.StartsWith("You were away for 21 days.", world.Notices.Of(ann)[0].Message);
            world.Commit();
        }

        Manager SignUp(string name, string club, ulong seed)
        {
            new GameClient { Server = ground.Game.Server }.SignUp(GameClient.Found(name, club, seed));
            return world.Managers.Single(manager => manager.Name == name);
        }

        void SetAway(Manager manager, int days) =>
            (world.Managers.Change(manager).Logins.LastDay, manager.Logins.PeopleDay) = (world.Clock.Today - days, world.PeopleDays.Today - days);
    }

    [Fact]
    public void Leaving_member_takes_their_points_along_and_cannot_return_for_a_week()
    {
        var alliance = WithRoom(isOpen: true);
        Game.Ask(ApiHelper.SendAllianceJoinRequest(alliance.Id));
        Change(() => Alliances.Count(Manager, 20, "A match"));
        int box = Game.Ask(ApiHelper.GetConversationList(-1)).AllianceChatBoxId;
        Assert.Equal("SUCCESS", Game.Ask(ApiHelper.SubmitChatBoxMessage(box, "Hello", 0, "", "")).Status);
        int points = Alliances.PointsOf(alliance), own = Alliances.MembershipOf(Manager)!.Points;
        Assert.True(own >= 20);
        Assert.Equal("You are in already.", Game.Ask(ApiHelper.SendAllianceJoinRequest(alliance.Id)).Message);

        var member = Page().AllianceMembersData.Single(member => member.User.TeamId == Manager.ClubId);
        Assert.Equal("SUCCESS", Game.Ask(ApiHelper.RemoveUserFromAlliance(member.Id)).Status);
        Assert.Equal(points - own, Alliances.PointsOf(alliance));
        Assert.Equal((0, true), (Page().Alliance.Id, Page().CurrentUserData!.KnowsAlliances));
        Assert.Equal("You don't take part in this conversation.", Game.Ask(ApiHelper.GetSpecificChatBox(box, 0)).Message);
        Assert.EndsWith("again in 1 hour 45 minutes.", Page(alliance.Id).WhyNotJoin);
        Assert.Equal(Page(alliance.Id).WhyNotJoin, Game.Ask(ApiHelper.SendAllianceJoinRequest(alliance.Id)).Message);
        var offered = Game.Ask(ApiHelper.AllianceSearch(0, 0, "", 0)).Alliances;
        Assert.All(offered.SkipWhile(other => other.Id != alliance.Id), other => Assert.NotEqual("", Page(other.Id).WhyNotJoin));
        Change(() => World.Farewells.Change(World.FarewellsOf[Manager.Id][0]).Until = World.Now);
        Assert.Equal("SUCCESS", Game.Ask(ApiHelper.SendAllianceJoinRequest(alliance.Id)).Status);
    }

    [Fact]
    public void Founding_an_alliance_requires_a_level_a_price_and_a_unique_name()
    {
        Assert.StartsWith("Found your own at level 9.", Create("Tea Before Two").Message);
        Change(() => World.Managers.Change(Manager).Reputation = Reputations.PointsOf(9));
        Change(() => World.Bank.PayGlintcoins(Manager, -Manager.Glintcoins, "Spent"));
        Assert.Equal(AnswerStatus.GlintcoinsRequired, Create("Tea Before Two").Status);
        Change(() => World.Bank.PayGlintcoins(Manager, Server.Alliances.Price, "Bought"));
        foreach (string name in new[] { "", "ab", new string('a', 31), "123", "You bastard", World.AllianceTable.First().Name.ToUpperInvariant() })
            Assert.Equal("ERROR", Create(name).Status);
        Assert.Equal("Choose how others join.", Create("Tea Before Two", "").Message);
        Assert.Equal("SUCCESS", Create("Tea Before Two").Status);
        Assert.Equal((0, "Founder"), (Manager.Glintcoins, Game.Ask(ApiHelper.TeamPageUrl(Manager.ClubId)).Team.User.AllianceRole));

        ResponseDataModel Create(string name, string door = "OPEN") => Game.Ask(ApiHelper.SendAllianceCreateRequest(name, "", door));
    }

    [Fact]
    public void Alliance_log_keeps_the_last_days_despite_many_arrivals_and_departures()
    {
        var alliance = FoundOwn();
        const int Visitors = 40, Days = 8;
        Change(() =>
        {
            for (int i = 0; i < Visitors; i++) Alliances.Tell(alliance, $"Visitor {i} has joined");
            for (int day = 1; day <= Days; day++)
            {
                alliance.Log.ForEach(line => line.At -= 2 * WorldClock.Day);
                Alliances.Tell(alliance, "Nets", day);
            }
        });
        Assert.Equal([4, 5, 6, 7, 8], alliance.Log.Where(line => line.Text == "Nets").Select(line => line.Points));
        Assert.Equal("Visitor 39 has joined", alliance.Log.Last(line => line.Points == 0).Text);
    }

    [Fact]
    public void Removed_alliance_member_gets_an_urgent_notice()
    {
        var bob = SignUp();
        bob.Ask(ApiHelper.SendAllianceJoinRequest(FoundOwn(isOpen: true).Id));
        Game.Ask(ApiHelper.RemoveUserFromAlliance(Alliances.MembershipOf(Person("Bob Ray"))!.Id));
        Assert.Equal("Ann Lee has sent you away from Tea Before Two.", World.Notices.Urgent(Person("Bob Ray"))!.Message);
    }

    [Fact]
    public void Requests_and_messages_of_alliance_members_are_news_until_they_are_read()
    {
        var bob = SignUp();
        var (alliance, ray) = (FoundOwn(), Person("Bob Ray"));
        bob.Ask(ApiHelper.SendAllianceJoinRequest(alliance.Id));
        Assert.Equal("Bob Ray would like to join Tea Before Two.", World.Notices.Urgent(Ann)!.Message);
        Game.Ask(ApiHelper.AllianceRequestAccept(Assert.Single(Page().PendingRegistrationRequests).PendingRequestId));
        Assert.Equal("Welcome to Tea Before Two! The door is open.", World.Notices.Urgent(ray)!.Message);
        Assert.NotEqual(0, World.Notices.CountNew(ray));
        bob.Ask(ApiHelper.AllianceHomePage(0));
        Assert.Equal(0, World.Notices.CountNew(ray));

        // messages of computer managers aren't counted, since they write all the time
        var computer = World.Managers.First(manager => manager.IsComputer);
        Change(() => World.Chats.Write(alliance.ChatBox, computer, "Tea, anybody?"));
        Assert.Equal(0, World.ChatNews.CountNews(ray));
        Game.Ask(ApiHelper.SubmitChatBoxMessage(alliance.ChatBox, "Who lends me a bowler?", 0, "", ""));
        Assert.Equal((0, 1), (World.ChatNews.CountNews(Ann), World.ChatNews.CountNews(ray)));
        // there is also a notice, since new managers don't see the count yet
        Assert.Equal("Ann Lee has written to all in Tea Before Two.", World.Notices.Urgent(ray)!.Message);
        bob.Ask(ApiHelper.GetConversationList(-1));
        Assert.Equal(0, World.ChatNews.CountNews(ray));
    }

    [Fact]
    public void Notice_about_chat_messages_names_the_author_of_the_last_unread_one()
    {
        var alliance = FoundOwn(isOpen: true);
        GameClient bob = SignUp(), cleo = SignUp("Cleo Day", "Derby Owls", 3);
        foreach (var friend in new[] { bob, cleo }) friend.Ask(ApiHelper.SendAllianceJoinRequest(alliance.Id));
        Write(bob, "I won!");
        Write(cleo, "So did I");
        Assert.Equal("Cleo Day has written to all in Tea Before Two: “So did I”", Told());
        Game.Ask(ApiHelper.GetSpecificChatBox(alliance.ChatBox, 0));
        using (new Listener(Game).Enter(Rooms.OfChat(alliance.ChatBox)))
        {
            Write(bob, "Well done");
            Assert.False(Page(alliance.Id).ShowChatRedDot);
        }
        Assert.Equal("Cleo Day has written to all in Tea Before Two.", Told());

        void Write(GameClient friend, string words) => friend.Ask(ApiHelper.SubmitChatBoxMessage(alliance.ChatBox, words, 0, "", ""));
        string Told() => Assert.Single(Game.Ask(ApiHelper.NotificationUrl(0)).Notifications, notice => notice.Message.Contains("written")).Message;
    }

    [Fact]
    public void Alliance_chat_notifies_members_once_and_again_for_the_founders_news()
    {
        var alliance = FoundOwn(isOpen: true);
        var bob = SignUp();
        bob.Ask(ApiHelper.SendAllianceJoinRequest(alliance.Id));
        Assert.Equal([true, false, false, true], new[] { false, false, false, true }.Select(isNews =>
        {
            Ground.Clock.Turn(TimeSpan.FromMinutes(3));
            Game.Ask(ApiHelper.SubmitChatBoxMessage(alliance.ChatBox, "Who plays tonight?", 0, "", "", isNews));
            var called = bob.Ask(ApiHelper.GetUserPopups()).CurrentUserData!.UrgentUniversalNotification;
            bob.Ask(ApiHelper.MarkPushNotificationSeen(called.Id));
            return called.Id != 0;
        }));
    }

    [Fact]
    public void Alliance_refunds_part_of_the_salaries_and_increases_sponsor_money()
    {
        var alliance = WithRoom(isOpen: true);
        Game.Ask(ApiHelper.SendAllianceJoinRequest(alliance.Id));
        var club = Own;
        Change(() =>
        {
            World.Memberships.Change(Alliances.MembershipOf(Manager)!).Points = AllianceLevels.PointsOf(AllianceLevels.Highest);
            World.Bank.Pay(club, 1000, MoneyKind.League, "Won");
            World.AllianceSupport.PassWeek();
        });
        var paid = World.Bank.Of(club, Coin.Money).Where(payment => payment.Category == MoneyKind.Alliance).Select(payment => payment.Amount).ToList();
        long league = World.Bank.Of(club, Coin.Money).Where(payment => payment.Category == MoneyKind.League).Sum(payment => payment.Amount);
        Assert.Equal([World.Bank.SalariesOf(club) * 15 / 100, league * 45 / 100], paid);
    }
}
