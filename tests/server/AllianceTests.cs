namespace Vantrel.Server.Tests;

public partial class AllianceTests : ManagerTests
{
    static readonly TimeSpan minute = TimeSpan.FromMinutes(1);
    static readonly TimeSpan aDay = TimeSpan.FromMinutes(15);

    Alliances Alliances => World.Alliances;

    AlliancePage Page(int id = 0) => Game.Send(ApiHelper.GetAlliancePage(id));

    /// <summary>Returns an alliance with a free place, whose founder accepts everybody.</summary>
    Alliance AllianceWithRoom(bool isOpen)
    {
        var found = World.AllianceTable.First(alliance =>
            Alliances.HasRoom(alliance) && Personalities.Of(World.Managers[alliance.FounderId]) != Personality.Proud
        );
        ChangeWorld(() => World.AllianceTable.Edit(found).IsOpen = isOpen);
        return found;
    }

    Alliance CreateAlliance(bool isOpen = false)
    {
        ChangeWorld(() =>
        {
            World.Managers.Edit(Ann).Reputation = Reputations.PointsOf(Server.Alliances.MinFounderLevel);
            World.Bank.PayGlintcoins(Ann, Server.Alliances.FoundingPrice, "Bought");
        });
        Assert.Equal(
            "SUCCESS",
            Game.Send(ApiHelper.CreateAlliance(" Tea   Before Two ", "One kettle", isOpen ? "OPEN" : "REQUEST")).Status
        );
        return Alliances.Of(Ann)!;
    }

    Manager Ann => FindManager("Ann Lee");

    [Fact]
    public void World_begins_with_alliances_that_gain_points_in_league_matches()
    {
        var all = World.AllianceTable.ToList();
        Assert.InRange(
            all.Count,
            World.Clubs.Count(club => club.LeagueId != 0) / 12,
            World.Clubs.Count(club => club.LeagueId != 0) / 7
        );
        Assert.All(all, alliance => Assert.InRange(World.MembersIn[alliance.Id].Count, 7, 10));
        Assert.Equal(all.Count, all.DistinctBy(alliance => alliance.Name).Count());
        Assert.Contains(all, Alliances.HasRoom);
        var found = Game.Send(ApiHelper.SearchAlliances(9, 0, all[0].Name[..4].ToLowerInvariant(), 0)).Alliances;
        Assert.All(found, alliance =>
            Assert.True(alliance.MembersCount >= 9 && alliance.Name.Contains(all[0].Name[..4]))
        );
        Assert.Equal(all.Count, Game.Send(ApiHelper.SearchAlliances(0, 0, "", 0)).Alliances.Count);
        TestServer.Advance(3 * aDay);
        Assert.True(
            all.SelectMany(alliance => alliance.Log)
                .Where(line => line.Text == "League matches")
                .Sum(line => line.Points) > 2000
        );
        var ranking = Game.Send(ApiHelper.GetAllianceLeaderboard()).Leaders;
        Assert.Equal(
            ranking.OrderByDescending(alliance => alliance.Points).Select(alliance => alliance.Id),
            ranking.Select(alliance => alliance.Id)
        );
        Assert.StartsWith("League matches", Page(ranking[0].Id).LogsData[0].Description);
    }

    [Fact]
    public void Absent_founder_is_replaced_and_later_removed_if_others_need_the_place()
    {
        using var server = new TestServer(waitsForManagers: false);
        var world = server.World;
        Manager ann = SignUp("Ann Lee", "Leeds Foxes", 1);
        Manager bob = SignUp("Bob Ray", "York Rams", 2);
        Manager cat = SignUp("Cat Fry", "Hull Owls", 3);
        lock (world.Gate)
        {
            var alliance = world.Alliances.AddAlliance(ann, "Tea Before Two", "", isOpen: false);
            world.Alliances.AddMember(alliance, bob);
            world.Alliances.AppointCofounder(alliance, bob);
            world.AllianceAdmissions.Join(cat, alliance);
            SetAway(ann, 8);
            SetAway(bob, 8);
            Assert.True(world.Alliances.IsAwayFor(ann, 7));
            // only days on which somebody has played count towards an absence
            ann.Logins.LastActiveDay = world.ActiveDays.Today - 1;
            Assert.False(world.Alliances.IsAwayFor(ann, 7));
            SetAway(ann, 8);
            world.AllianceSimulation.PassDay();
            Assert.Equal((ann.Id, bob.Id), (alliance.FounderId, alliance.CofounderId));

            var dan = world.Managers.First(manager => manager.IsComputer && world.Alliances.Of(manager) == null);
            world.Alliances.AddMember(alliance, dan);
            world.AllianceSimulation.PassDay();
            Assert.Equal(dan.Id, alliance.FounderId);
            Assert.StartsWith($"You were away for 7 days, so {dan.Name} now leads", world.Notices.Of(ann)[0].Message);
            // the new founder will answer the request that the old one has left open
            Assert.True(Assert.Single(world.JoinRequestsOf[cat.Id]).AnswerAt > 0);

            SetAway(ann, 22);
            world.AllianceSimulation.PassDay();
            Assert.Equal(alliance, world.Alliances.Of(ann));
            foreach (
                var other in world
                    .Managers.Where(manager => manager.IsComputer && world.Alliances.Of(manager) == null)
                    .Take(ClubRules.MaxAllianceMembers - world.MembersIn[alliance.Id].Count)
                    .ToList()
            )
                world.Alliances.AddMember(alliance, other);
            world.AllianceSimulation.PassDay();
            Assert.Equal((null, alliance), (world.Alliances.Of(ann), world.Alliances.Of(bob)));
            Assert.StartsWith("You were away for 21 days.", world.Notices.Of(ann)[0].Message);
            world.Commit();
        }

        Manager SignUp(string name, string club, ulong seed)
        {
            new GameClient { ServerUrl = server.Game.ServerUrl }.SignUp(GameClient.CreateClubData(name, club, seed));
            return world.Managers.Single(manager => manager.Name == name);
        }

        void SetAway(Manager manager, int days)
        {
            world.Managers.Edit(manager).Logins.LastDay = world.Clock.Today - days;
            manager.Logins.LastActiveDay = world.ActiveDays.Today - days;
        }
    }

    [Fact]
    public void Member_who_leaves_takes_their_points_and_cannot_return_for_a_week()
    {
        var alliance = AllianceWithRoom(isOpen: true);
        Game.Send(ApiHelper.SendAllianceJoinRequest(alliance.Id));
        ChangeWorld(() => Alliances.AddPoints(Manager, 20, "A match"));
        int box = Game.Send(ApiHelper.GetConversationList(-1)).AllianceChatBoxId;
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.SendChatMessage(box, "Hello", 0, "", "")).Status);
        int points = Alliances.PointsOf(alliance);
        int own = Alliances.MembershipOf(Manager)!.Points;
        Assert.True(own >= 20);
        Assert.Equal("You're already a member.", Game.Send(ApiHelper.SendAllianceJoinRequest(alliance.Id)).Message);

        var member = Page().AllianceMembersData.Single(member => member.User.TeamId == Manager.ClubId);
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.RemoveAllianceMember(member.Id)).Status);
        Assert.Equal(points - own, Alliances.PointsOf(alliance));
        Assert.Equal((0, true), (Page().Alliance.Id, Page().CurrentUserData!.KnowsAlliances));
        Assert.Equal("You aren't part of this conversation.", Game.Send(ApiHelper.GetChat(box, 0)).Message);
        Assert.EndsWith("in 1 hour 45 minutes.", Page(alliance.Id).WhyNotJoin);
        Assert.Equal(Page(alliance.Id).WhyNotJoin, Game.Send(ApiHelper.SendAllianceJoinRequest(alliance.Id)).Message);
        var offered = Game.Send(ApiHelper.SearchAlliances(0, 0, "", 0)).Alliances;
        Assert.All(offered.SkipWhile(other => other.Id != alliance.Id), other =>
            Assert.NotEqual("", Page(other.Id).WhyNotJoin)
        );
        ChangeWorld(() => World.JoinBans.Edit(World.JoinBansOf[Manager.Id][0]).Until = World.Now);
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.SendAllianceJoinRequest(alliance.Id)).Status);
    }

    [Fact]
    public void Founding_an_alliance_requires_a_level_a_price_and_a_unique_name()
    {
        Assert.StartsWith("You can found an alliance at level 9", Create("Tea Before Two").Message);
        ChangeWorld(() => World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(9));
        ChangeWorld(() => World.Bank.PayGlintcoins(Manager, -Manager.Glintcoins, "Spent"));
        Assert.Equal(ResponseStatus.GlintcoinsRequired, Create("Tea Before Two").Status);
        ChangeWorld(() => World.Bank.PayGlintcoins(Manager, Server.Alliances.FoundingPrice, "Bought"));
        foreach (
            string name in new[]
            {
                "",
                "ab",
                new string('a', 31),
                "123",
                "You bastard",
                World.AllianceTable.First().Name.ToUpperInvariant(),
            }
        )
            Assert.Equal("ERROR", Create(name).Status);
        Assert.Equal("Choose how others can join.", Create("Tea Before Two", "").Message);
        Assert.Equal("SUCCESS", Create("Tea Before Two").Status);
        Assert.Equal(
            (0, "Founder"),
            (Manager.Glintcoins, Game.Send(ApiHelper.GetTeamPage(Manager.ClubId)).Team.User.AllianceRole)
        );

        ApiResponse Create(string name, string door = "OPEN") => Game.Send(ApiHelper.CreateAlliance(name, "", door));
    }

    [Fact]
    public void Alliance_log_keeps_recent_days_despite_many_arrivals_and_departures()
    {
        var alliance = CreateAlliance();
        const int Visitors = 40;
        const int Days = 8;
        ChangeWorld(() =>
        {
            for (int i = 0; i < Visitors; i++)
                Alliances.AddLogLine(alliance, $"Visitor {i} has joined");
            for (int day = 1; day <= Days; day++)
            {
                alliance.Log.ForEach(line => line.At -= 2 * WorldClock.Day);
                Alliances.AddLogLine(alliance, "Nets", day);
            }
        });
        Assert.Equal([4, 5, 6, 7, 8], alliance.Log.Where(line => line.Text == "Nets").Select(line => line.Points));
        Assert.Equal("Visitor 39 has joined", alliance.Log.Last(line => line.Points == 0).Text);
    }

    [Fact]
    public void Removed_alliance_member_gets_an_urgent_notice()
    {
        var bob = SignUp();
        bob.Send(ApiHelper.SendAllianceJoinRequest(CreateAlliance(isOpen: true).Id));
        Game.Send(ApiHelper.RemoveAllianceMember(Alliances.MembershipOf(FindManager("Bob Ray"))!.Id));
        Assert.Equal(
            "Ann Lee has removed you from Tea Before Two.",
            World.Notices.Urgent(FindManager("Bob Ray"))!.Message
        );
    }

    [Fact]
    public void Requests_and_messages_of_alliance_members_are_news_until_they_are_read()
    {
        var bob = SignUp();
        var alliance = CreateAlliance();
        var ray = FindManager("Bob Ray");
        bob.Send(ApiHelper.SendAllianceJoinRequest(alliance.Id));
        Assert.Equal("Bob Ray would like to join Tea Before Two.", World.Notices.Urgent(Ann)!.Message);
        Game.Send(ApiHelper.AcceptAllianceRequest(Assert.Single(Page().JoinRequests).Id));
        Assert.Equal("Welcome to Tea Before Two! You've been accepted.", World.Notices.Urgent(ray)!.Message);
        Assert.NotEqual(0, World.Notices.CountNew(ray));
        bob.Send(ApiHelper.GetAlliancePage(0));
        Assert.Equal(0, World.Notices.CountNew(ray));

        // messages from computer managers aren't counted, since they write all the time
        var computer = World.Managers.First(manager => manager.IsComputer);
        ChangeWorld(() => World.Chats.Write(alliance.ChatBox, computer, "Tea, anybody?"));
        Assert.Equal(0, World.ChatNews.CountNews(ray));
        Game.Send(ApiHelper.SendChatMessage(alliance.ChatBox, "Who lends me a bowler?", 0, "", ""));
        Assert.Equal((0, 1), (World.ChatNews.CountNews(Ann), World.ChatNews.CountNews(ray)));
        // there is a notice too, because the game doesn't show the number of unread chats to new managers
        Assert.Equal("Ann Lee has written to all of Tea Before Two.", World.Notices.Urgent(ray)!.Message);
        bob.Send(ApiHelper.GetConversationList(-1));
        Assert.Equal(0, World.ChatNews.CountNews(ray));
    }

    [Fact]
    public void Notice_about_chat_messages_names_the_author_of_the_last_unread_one()
    {
        var alliance = CreateAlliance(isOpen: true);
        GameClient bob = SignUp();
        GameClient cleo = SignUp("Cleo Day", "Derby Owls", 3);
        foreach (var friend in new[] { bob, cleo })
            friend.Send(ApiHelper.SendAllianceJoinRequest(alliance.Id));
        Write(bob, "I won!");
        Write(cleo, "So did I");
        Assert.Equal("Cleo Day has written to all of Tea Before Two: “So did I”", GetNotice());
        Game.Send(ApiHelper.GetChat(alliance.ChatBox, 0));
        using (new PushClient(Game).JoinRoom(Rooms.OfChat(alliance.ChatBox)))
        {
            Write(bob, "Well done");
            Assert.False(Page(alliance.Id).HasUnreadMessages);
        }
        Assert.Equal("Cleo Day has written to all of Tea Before Two.", GetNotice());

        void Write(GameClient friend, string words) =>
            friend.Send(ApiHelper.SendChatMessage(alliance.ChatBox, words, 0, "", ""));
        string GetNotice() =>
            Assert
                .Single(Game.Send(ApiHelper.GetNotifications(0)).Notifications, notice =>
                    notice.Message.Contains("written")
                )
                .Message;
    }

    [Fact]
    public void Alliance_chat_notifies_members_once_and_again_for_the_founders_news()
    {
        var alliance = CreateAlliance(isOpen: true);
        var bob = SignUp();
        bob.Send(ApiHelper.SendAllianceJoinRequest(alliance.Id));
        Assert.Equal(
            [true, false, false, true],
            new[] { false, false, false, true }.Select(isNews =>
            {
                TestServer.Clock.Advance(TimeSpan.FromMinutes(3));
                Game.Send(ApiHelper.SendChatMessage(alliance.ChatBox, "Who plays tonight?", 0, "", "", isNews));
                var notice = bob.Send(ApiHelper.GetAssistantMessages()).CurrentUserData!.UrgentNotification;
                bob.Send(ApiHelper.MarkBannerSeen(notice.Id));
                return notice.Id != 0;
            })
        );
    }

    [Fact]
    public void Alliance_refunds_part_of_the_salaries_and_increases_sponsor_money()
    {
        var alliance = AllianceWithRoom(isOpen: true);
        Game.Send(ApiHelper.SendAllianceJoinRequest(alliance.Id));
        var club = OwnClub;
        ChangeWorld(() =>
        {
            World.AllianceMemberships.Edit(Alliances.MembershipOf(Manager)!).Points = AllianceLevels.PointsOf(
                AllianceLevels.Max
            );
            World.Bank.Pay(club, 1000, MoneyKind.League, "Won");
            World.AllianceBenefits.PassWeek();
        });
        var paid = World
            .Bank.PaymentsOf(club, PaymentCurrency.Money)
            .Where(payment => payment.Category == MoneyKind.Alliance)
            .Select(payment => payment.Amount)
            .ToList();
        long league = World
            .Bank.PaymentsOf(club, PaymentCurrency.Money)
            .Where(payment => payment.Category == MoneyKind.League)
            .Sum(payment => payment.Amount);
        Assert.Equal([World.Bank.SalariesOf(club) * 15 / 100, league * 45 / 100], paid);
    }
}
