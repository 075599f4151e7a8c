namespace Vantrel.Server.Tests;

/// <summary>Tests how managers join and leave alliances.</summary>
public partial class AllianceTests
{
    static bool HasAllianceTask(GameClient game) => game.GetDashboard().Tasks.Exists(task => task.Type == "ALLIANCE");

    /// <summary>
    /// Lets a day pass on which computer managers invite others to alliances. They only invite managers who have won a
    /// match.
    /// </summary>
    void InviteAfterAWin(Manager manager) =>
        ChangeWorld(() =>
        {
            foreach (var played in World.MatchesOf(manager.ClubId).Where(match => match.Status == MatchStatus.Ended))
                World.Matches.Edit(played).WinnerId = manager.ClubId;
            World.AllianceSimulation.PassDay();
        });

    [Fact]
    public void Former_opponent_invites_a_manager_to_an_alliance_after_the_first_win()
    {
        TestServer.Advance(aDay);
        ChangeWorld(() => World.Managers.Edit(Manager).Alliances = new());
        InviteAfterAWin(Manager);

        int invitedTo = Manager.Alliances.UnseenInvitationId;
        var task = Game.GetDashboard().Tasks.Single(task => task.Type == "ALLIANCE");
        Assert.Equal(invitedTo, task.PageArguments.IntValues.Single().Value);

        // the task and the notice disappear when the manager looks at the alliance
        var page = GetAlliancePage(invitedTo);
        Assert.False(page.IsMemberOfAnyAlliance);
        Assert.False(HasAllianceTask(Game));
        var notices = World.InboxOf[Manager.Id].Where(notice => notice.Page == PageNames.Alliance).ToList();
        Assert.NotEmpty(notices);
        Assert.All(notices, notice => Assert.True(notice.IsRead));

        // the invitation is enough, even if others have to ask
        ChangeWorld(() => World.AllianceTable.Edit(World.AllianceTable[invitedTo]).IsOpen = false);
        Game.ExpectSuccess(ApiHelper.SendAllianceJoinRequest(invitedTo));
        page = GetAlliancePage();
        Assert.Equal(invitedTo, page.Alliance.Id);
        Assert.True(page.CurrentUserData!.KnowsAlliances);
    }

    [Fact]
    public void Manager_is_invited_to_a_friends_alliance_before_any_other()
    {
        var bobsGame = SignUp("Bob Ray");
        var bob = FindManager("Bob Ray");
        bobsGame.JoinLeague();
        TestServer.Advance(aDay);
        BecomeFriends(Game, Ann, bobsGame, bob);
        var annsAlliance = CreateAlliance(isOpen: true);
        Assert.Equal(
            annsAlliance,
            Assert.Single(World.AllianceTable, alliance => World.AllianceAdmissions.HasFriendOf(bob, alliance))
        );

        InviteAfterAWin(bob);

        Assert.Equal(annsAlliance.Id, bob.Alliances.UnseenInvitationId);
        // without an invitation, the manager finds the same alliance at the top of the search results
        ChangeWorld(() => World.Managers.Edit(bob).Alliances = new() { InvitationCount = 2 });
        Assert.Equal(annsAlliance.Id, Search(bobsGame).Alliances[0].Id);
    }

    [Fact]
    public void Manager_who_declined_an_invitation_gets_another_at_the_founding_level()
    {
        TestServer.Advance(3 * aDay);
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Alliances = new() { InvitationCount = 1 };
            World.AllianceSimulation.PassDay();
        });
        Assert.Equal(0, Manager.Alliances.UnseenInvitationId);

        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(Server.Alliances.MinFounderLevel);
            World.AllianceSimulation.PassDay();
        });
        Assert.NotEqual(0, Manager.Alliances.UnseenInvitationId);

        // the task with the invitation disappears once the alliance is full
        Assert.True(HasAllianceTask(Game));
        var alliance = World.AllianceTable[Manager.Alliances.UnseenInvitationId];
        AddComputerMembers(alliance, ClubRules.MaxAllianceMembers - World.MembersIn[alliance.Id].Count);
        Assert.False(HasAllianceTask(Game));

        // there is no third invitation
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Alliances.UnseenInvitationId = 0;
            World.AllianceSimulation.PassDay();
        });
        Assert.Equal(0, Manager.Alliances.UnseenInvitationId);
    }

    [Fact]
    public void Unanswered_join_request_is_withdrawn_only_if_the_founder_was_online()
    {
        var alliance = CreateAlliance();
        TestServer.Advance(10 * aDay);
        Assert.DoesNotContain(World.Notices.NoticesOf(Ann), HasGivenUp);

        var applicant = World.Managers.First(manager =>
            manager.IsComputer && Alliances.AllianceOf(manager) == null && World.JoinRequestsOf[manager.Id].Count == 0
        );
        ChangeWorld(() => World.AllianceAdmissions.JoinOrRequest(applicant, alliance));
        for (int visit = 0; visit < 3; visit++)
        {
            GetAlliancePage();
            TestServer.Advance(.9 * aDay);
        }

        Assert.DoesNotContain(World.JoinRequestsTo[alliance.Id], request => request.ManagerId == applicant.Id);
        // a single notice covers all managers who gave up waiting
        Assert.Single(World.Notices.NoticesOf(Ann), HasGivenUp);
        Assert.NotEqual("", World.AllianceAdmissions.WhyNotAdmit(applicant, alliance));

        static bool HasGivenUp(Notice notice) => notice.Message.Contains("has waited long enough");
    }

    [Fact]
    public void Founder_accepts_a_join_request_once_there_is_a_free_place()
    {
        const string IsFull = "All 10 places are taken.";
        var bobsGame = SignUp("Bob Ray");
        var bob = FindManager("Bob Ray");
        var alliance = CreateAlliance();

        AskToJoin(bobsGame, alliance);
        Assert.True(bobsGame.Send(ApiHelper.GetAlliancePage(alliance.Id)).HasAskedToJoin);
        var repeated = bobsGame.Send(ApiHelper.SendAllianceJoinRequest(alliance.Id));
        Assert.StartsWith("You've already asked to join.", repeated.Message);
        int request = Assert.Single(GetAlliancePage().JoinRequests).Id;
        bobsGame.ExpectRefusal(ApiHelper.AcceptAllianceRequest(request));
        Assert.Contains(World.Notices.NoticesOf(Ann), IsRequest);

        // while the request is open, other managers take the last places
        var members = AddComputerMembers(alliance, ClubRules.MaxAllianceMembers - 1);
        Assert.Equal(IsFull, Assert.Single(GetAlliancePage().JoinRequests).WhyNotAccept);
        Game.ExpectRefusal(ApiHelper.AcceptAllianceRequest(request), IsFull);

        Game.ExpectSuccess(ApiHelper.RemoveAllianceMember(Alliances.MembershipOf(members[0])!.Id));
        Assert.Equal($"Ann Lee has removed {members[0].Name}", alliance.Log[^1].Text);
        Game.ExpectSuccess(ApiHelper.AcceptAllianceRequest(request));
        Assert.Equal(alliance, Alliances.AllianceOf(bob));
        Assert.DoesNotContain(World.Notices.NoticesOf(Ann), IsRequest);

        static bool IsRequest(Notice notice) => notice.Message.EndsWith("would like to join Tea Before Two.");
    }

    /// <summary>Ann founds an alliance, and Bob joins it.</summary>
    (Alliance Alliance, GameClient BobsGame, Manager Bob) CreateAllianceWithBob()
    {
        var bobsGame = SignUp("Bob Ray");
        var alliance = CreateAlliance(isOpen: true);
        AskToJoin(bobsGame, alliance);
        return (alliance, bobsGame, FindManager("Bob Ray"));
    }

    [Fact]
    public void Only_the_founder_can_appoint_a_cofounder_who_may_change_the_alliance()
    {
        var (alliance, bobsGame, bob) = CreateAllianceWithBob();
        var other = AddComputerMembers(alliance, 1)[0];
        var closeDoors = ApiHelper.UpdateAlliance("REQUEST", "");
        bobsGame.ExpectRefusal(closeDoors);
        Game.ExpectRefusal(ApiHelper.SetCoFounder(0), "Choose a member first!");

        Game.ExpectSuccess(ApiHelper.SetCoFounder(Alliances.MembershipOf(bob)!.Id));

        bobsGame.ExpectRefusal(ApiHelper.RemoveAllianceMember(Alliances.MembershipOf(Ann)!.Id));
        bobsGame.ExpectRefusal(ApiHelper.SetCoFounder(Alliances.MembershipOf(other)!.Id));
        bobsGame.ExpectSuccess(closeDoors);
        Assert.False(alliance.IsOpen);
        Assert.Equal("", alliance.Motto);
    }

    [Fact]
    public void Only_the_founders_can_mark_their_messages_as_news()
    {
        var (alliance, bobsGame, bob) = CreateAllianceWithBob();

        WriteInChat(bobsGame, alliance, "From a member", isNews: true);
        WriteInChat(Game, alliance, "From the founder", isNews: true);
        ChangeWorld(() => Alliances.AppointCofounder(alliance, bob));
        WriteInChat(bobsGame, alliance, "From the co-founder", isNews: true);

        var messages = Game.Send(ApiHelper.GetChat(alliance.ChatBox, 0)).Messages;
        Assert.False(IsNews("From a member"));
        Assert.True(IsNews("From the founder"));
        Assert.True(IsNews("From the co-founder"));

        bool IsNews(string text) => messages.Single(message => message.Message == text).IsNews;
    }

    [Fact]
    public void Cofounder_takes_over_and_the_alliance_closes_when_the_last_member_leaves()
    {
        var (alliance, bobsGame, bob) = CreateAllianceWithBob();
        var other = AddComputerMembers(alliance, 1)[0];
        ChangeWorld(() => Alliances.AppointCofounder(alliance, bob));

        Game.Send(ApiHelper.RemoveAllianceMember(Alliances.MembershipOf(Ann)!.Id));
        Assert.Equal(bob.Id, alliance.FounderId);
        Assert.Equal(0, alliance.CofounderId);

        ChangeWorld(() => Alliances.Leave(other));
        string hasLeft = $"{other.Name} has left {alliance.Name}.";
        Assert.Contains(World.Notices.NoticesOf(bob), notice => notice.Message == hasLeft);

        bobsGame.Send(ApiHelper.RemoveAllianceMember(Alliances.MembershipOf(bob)!.Id));
        Assert.Equal("This alliance has closed its doors.", GetAlliancePage(alliance.Id).Message);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void New_manager_is_told_about_a_friends_alliance_with_a_free_place(bool isFriendBefore)
    {
        var bobsGame = SignUp("Bob Ray");
        var bob = FindManager("Bob Ray");
        if (isFriendBefore)
            BecomeFriends(Game, Ann, bobsGame, bob);
        Assert.False(Search(bobsGame).CurrentUserData!.KnowsAlliances);

        var alliance = CreateAlliance(isOpen: true);
        if (!isFriendBefore)
            BecomeFriends(Game, Ann, bobsGame, bob);

        Assert.Equal(
            "Your friend Ann Lee plays for Tea Before Two, and there's a place for you.",
            World.Notices.FindLatestUrgent(bob)!.Message
        );
        var search = Search(bobsGame);
        Assert.Equal(alliance.Id, search.Alliances[0].Id);
        Assert.True(search.CurrentUserData!.KnowsAlliances);
        Assert.True(HasAllianceTask(bobsGame));

        AskToJoin(bobsGame, alliance);
        Assert.Equal(alliance, Alliances.AllianceOf(bob));
        // Ann isn't told that a friend has joined an alliance, because it is her own
        Assert.DoesNotContain(World.Notices.NoticesOf(Ann), notice => notice.Message.StartsWith("Your friend"));
    }

    [Fact]
    public void Computer_manager_leaves_a_full_alliance_to_make_room_for_a_friend()
    {
        var bobsGame = SignUp("Bob Ray");
        var bob = FindManager("Bob Ray");
        var alliance = CreateAlliance(isOpen: true);
        var computers = AddComputerMembers(alliance, ClubRules.MaxAllianceMembers - 1);
        Assert.Equal("Tea Before Two is full: 10 members.", World.AllianceAdmissions.WhyNotAdmit(bob, alliance));

        BecomeFriends(Game, Ann, bobsGame, bob);
        AskToJoin(bobsGame, alliance);

        Assert.Equal(alliance, Alliances.AllianceOf(bob));
        Assert.Equal(ClubRules.MaxAllianceMembers, World.MembersIn[alliance.Id].Count);
        var gone = Assert.Single(computers, manager => Alliances.AllianceOf(manager) == null);
        string news = $"{gone.Name} has made room for Bob Ray in Tea Before Two.";
        Assert.Contains(World.Notices.NoticesOf(Ann), notice => notice.Message == news);
    }

    [Fact]
    public void Founder_is_told_why_a_computer_manager_has_left()
    {
        var alliance = CreateAlliance();
        var withoutLeague = World.Managers.First(manager =>
            manager.IsComputer && World.Clubs.Find(manager.ClubId) is { LeagueId: 0 }
        );

        ChangeWorld(() =>
        {
            Alliances.Leave(withoutLeague);
            Alliances.AddMember(alliance, withoutLeague);
            for (int day = 0; day < 500 && Alliances.AllianceOf(withoutLeague) == alliance; day++)
                World.AllianceSimulation.PassDay();
        });

        string news = $"{withoutLeague.Name} has left Tea Before Two to find a league.";
        Assert.Contains(World.Notices.NoticesOf(Ann), notice => notice.Message == news);
    }
}
