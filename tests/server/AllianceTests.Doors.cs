namespace Vantrel.Server.Tests;

/// <summary>Who comes into an alliance.</summary>
public partial class AllianceTests
{
    [Fact]
    public void Somebody_whom_he_has_played_invites_a_manager_after_his_first_win_and_nobody_has_to_be_asked_then()
    {
        Ground.Play(aDay);
        Change(() =>
        {
            foreach (var played in World.MatchesOf(Manager.ClubId).Where(match => match.Status == MatchStatus.Ended))
                World.Matches.Change(played).WinnerId = Manager.ClubId;
            World.Managers.Change(Manager).Alliances = new();
            World.AllianceLife.PassDay();
        });
        int id = Manager.Alliances.InvitedTo;
        var task = Game.Dashboard().DashboardCounters.Single(task => task.Type == "ALLIANCE");
        Assert.Equal(id, task.BundleData.IntVals.Single().Value);
        var page = Page(id);
        Assert.False(page.IsMemberOfAlliance);
        Assert.DoesNotContain(Game.Dashboard().DashboardCounters, task => task.Type == "ALLIANCE");
        Assert.All(World.InboxOf[Manager.Id], notice => Assert.True(notice.IsRead || notice.Page != PageNames.Alliance));
        Change(() => World.AllianceTable.Change(World.AllianceTable[id]).IsOpen = false);
        Assert.Equal("SUCCESS", Game.Ask(ApiHelper.SendAllianceJoinRequest(id)).Status);
        Assert.Equal(id, Page().Alliance.Id);
        Assert.True(Page().CurrentUserData!.KnowsAlliances);
    }

    [Fact]
    public void Whoever_could_join_a_friend_isnt_led_elsewhere()
    {
        var bob = SignUp();
        bob.JoinLeague();
        Ground.Play(aDay);
        Game.Ask(ApiHelper.FollowRequest(Person("Bob Ray").ClubId));
        bob.Ask(ApiHelper.FollowRequest(Ann.ClubId));
        var alliance = FoundOwn(isOpen: true);
        Assert.Equal(alliance, Assert.Single(World.AllianceTable, one => World.AllianceDoors.HasFriendOf(Person("Bob Ray"), one)));
        Change(() =>
        {
            foreach (var played in World.MatchesOf(Person("Bob Ray").ClubId).Where(match => match.Status == MatchStatus.Ended))
                World.Matches.Change(played).WinnerId = Person("Bob Ray").ClubId;
            World.AllianceLife.PassDay();
        });
        Assert.Equal(alliance.Id, Person("Bob Ray").Alliances.InvitedTo);
        // also after he has looked at it, and without an invitation
        Change(() => World.Managers.Change(Person("Bob Ray")).Alliances = new() { Invitations = 2 });
        Assert.Equal(alliance.Id, bob.Ask(ApiHelper.AllianceSearch(0, 0, "", 0)).Alliances[0].Id);
    }

    [Fact]
    public void Who_has_declined_is_invited_once_more_when_he_could_found_his_own()
    {
        Ground.Play(3 * aDay);
        Change(() =>
        {
            World.Managers.Change(Manager).Alliances = new() { Invitations = 1 };
            World.AllianceLife.PassDay();
        });
        Assert.Equal(0, Manager.Alliances.InvitedTo);
        Change(() =>
        {
            World.Managers.Change(Manager).Reputation = Reputations.PointsOf(Server.Alliances.LevelToFound);
            World.AllianceLife.PassDay();
        });
        Assert.NotEqual(0, Manager.Alliances.InvitedTo);

        // an invitation into a house that has filled up meanwhile isn't worth telling
        var alliance = World.AllianceTable[Manager.Alliances.InvitedTo];
        Assert.Contains(Game.Dashboard().DashboardCounters, task => task.Type == "ALLIANCE");
        var free = World.Managers.Where(manager => manager.IsComputer && Alliances.Of(manager) == null)
            .Take(ClubRules.MostMembers - World.MembersIn[alliance.Id].Count).ToList();
        Change(() => free.ForEach(manager => Alliances.Enter(alliance, manager)));
        Assert.DoesNotContain(Game.Dashboard().DashboardCounters, task => task.Type == "ALLIANCE");
        Change(() =>
        {
            World.Managers.Change(Manager).Alliances.InvitedTo = 0;
            World.AllianceLife.PassDay();
        });
        Assert.Equal(0, Manager.Alliances.InvitedTo);
    }

    [Fact]
    public void Whoever_nobody_lets_in_looks_elsewhere_unless_nobody_is_there()
    {
        var alliance = FoundOwn();
        Ground.Play(10 * aDay);
        Assert.DoesNotContain(World.Notices.Of(Ann), notice => notice.Message.Contains("has waited at the door"));

        var guest = World.Managers.First(manager => manager.IsComputer && Alliances.Of(manager) == null && World.JoinRequestsOf[manager.Id].Count == 0);
        Change(() => World.AllianceDoors.Join(guest, alliance));
        for (int look = 0; look < 3; look++)
        {
            Page();
            Ground.Play(.9 * aDay);
        }
        Assert.DoesNotContain(World.JoinRequestsTo[alliance.Id], request => request.ManagerId == guest.Id);
        // one line says it, however many have gone
        Assert.Single(World.Notices.Of(Ann), notice => notice.Message.Contains("has waited at the door"));
        Assert.NotEqual("", World.AllianceDoors.WhyNot(guest, alliance));
    }

    [Fact]
    public void The_founders_decide_who_comes_in_and_who_has_to_go()
    {
        var bob = SignUp();
        var alliance = FoundOwn();
        Assert.Equal("Tea Before Two", alliance.Name);
        Manager ray = Person("Bob Ray");
        bob.Ask(ApiHelper.SendAllianceJoinRequest(alliance.Id));
        Assert.True(bob.Ask(ApiHelper.AllianceHomePage(alliance.Id)).HasAsked);
        Assert.StartsWith("They already know that you want to join.", bob.Ask(ApiHelper.SendAllianceJoinRequest(alliance.Id)).Message);
        int request = Assert.Single(Page().PendingRegistrationRequests).PendingRequestId;
        Assert.Equal("ERROR", bob.Ask(ApiHelper.AllianceRequestAccept(request)).Status);
        Assert.Contains(World.Notices.Of(Ann), notice => notice.Message.EndsWith("would like to join Tea Before Two."));

        // the last window can go to somebody else meanwhile
        var others = World.Managers.Where(manager => manager.IsComputer && Alliances.Of(manager) == null).Take(9).ToList();
        Change(() => others.ForEach(other => Alliances.Enter(alliance, other)));
        Assert.Equal("All 10 places are taken.", Assert.Single(Page().PendingRegistrationRequests).WhyNotAccept);
        Assert.Equal("All 10 places are taken.", Game.Ask(ApiHelper.AllianceRequestAccept(request)).Message);
        Assert.Equal("SUCCESS", Game.Ask(ApiHelper.RemoveUserFromAlliance(Alliances.MembershipOf(others[0])!.Id)).Status);
        Assert.Equal($"Ann Lee has sent {others[0].Name} away", alliance.Log[^1].Text);
        Assert.Equal("SUCCESS", Game.Ask(ApiHelper.AllianceRequestAccept(request)).Status);
        Assert.DoesNotContain(World.Notices.Of(Ann), notice => notice.Message.Contains("would like to join"));

        int founder = Alliances.MembershipOf(Ann)!.Id, member = Alliances.MembershipOf(ray)!.Id;
        Assert.Equal("ERROR", bob.Ask(ApiHelper.RegistrationType("OPEN", "")).Status);
        Assert.Equal("Choose a member first!", Game.Ask(ApiHelper.CoFounderRequest(0)).Message);
        Assert.Equal("SUCCESS", Game.Ask(ApiHelper.CoFounderRequest(member)).Status);
        Assert.Equal("ERROR", bob.Ask(ApiHelper.RemoveUserFromAlliance(founder)).Status);
        Assert.Equal("ERROR", bob.Ask(ApiHelper.CoFounderRequest(Alliances.MembershipOf(others[1])!.Id)).Status);
        Assert.Equal("SUCCESS", bob.Ask(ApiHelper.RegistrationType("OPEN", "")).Status);
        Assert.Equal((true, ""), (alliance.IsOpen, alliance.Motto));

        // who leads has news for all, and others just talk
        foreach (var game in new[] { Game, bob }) game.Ask(ApiHelper.SubmitChatBoxMessage(alliance.ChatBox, "Cup tonight", 0, "", "", isNews: true));
        Change(() => alliance.CofounderId = 0);
        bob.Ask(ApiHelper.SubmitChatBoxMessage(alliance.ChatBox, "Me too", 0, "", "", isNews: true));
        Change(() => alliance.CofounderId = ray.Id);
        Assert.Equal([false, true, true],
            Game.Ask(ApiHelper.GetSpecificChatBox(alliance.ChatBox, 0)).Messages.Where(said => said.Sender.Id != 0).Take(3)
                .Select(said => said.HighlightMessage));

        // the co-founder leads when the founder goes, and the last one closes the house
        Game.Ask(ApiHelper.RemoveUserFromAlliance(founder));
        Assert.Equal((ray.Id, 0), (alliance.FounderId, alliance.CofounderId));
        Change(() => others.ForEach(manager => Alliances.Leave(manager)));
        Assert.Contains(World.Notices.Of(ray), notice => notice.Message == $"{others[1].Name} has left {alliance.Name}.");
        bob.Ask(ApiHelper.RemoveUserFromAlliance(member));
        Assert.Equal("This alliance has closed its doors.", Page(alliance.Id).Message);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void A_friend_finds_the_alliance_however_new_he_is(bool isFriendBefore)
    {
        var bob = SignUp();
        var ray = Person("Bob Ray");
        if (isFriendBefore) Befriend();
        Assert.False(bob.Ask(ApiHelper.AllianceSearch(0, 0, "", 0)).CurrentUserData!.KnowsAlliances);
        var alliance = FoundOwn(isOpen: true);
        if (!isFriendBefore) Befriend();

        string told = "Your friend Ann Lee plays for Tea Before Two, and there is a place for you.";
        Assert.Equal(told, World.Notices.Urgent(ray)!.Message);
        var search = bob.Ask(ApiHelper.AllianceSearch(0, 0, "", 0));
        Assert.Equal((alliance.Id, true), (search.Alliances[0].Id, search.CurrentUserData!.KnowsAlliances));
        Assert.Contains(bob.Dashboard().DashboardCounters, task => task.Type == "ALLIANCE");
        bob.Ask(ApiHelper.SendAllianceJoinRequest(alliance.Id));
        Assert.Equal(alliance, Alliances.Of(ray));
        // who is there already isn't told of himself
        Assert.DoesNotContain(World.Notices.Of(Ann), notice => notice.Message.StartsWith("Your friend"));

        void Befriend()
        {
            Game.Ask(ApiHelper.FollowRequest(ray.ClubId));
            bob.Ask(ApiHelper.FollowRequest(Ann.ClubId));
        }
    }

    [Fact]
    public void In_a_full_house_somebody_makes_room_for_a_friend()
    {
        var bob = SignUp();
        var (alliance, ray) = (FoundOwn(isOpen: true), Person("Bob Ray"));
        var others = World.Managers.Where(manager => manager.IsComputer && Alliances.Of(manager) == null).Take(ClubRules.MostMembers - 1).ToList();
        Change(() => others.ForEach(manager => Alliances.Enter(alliance, manager)));
        Assert.Equal("Tea Before Two is full: 10 members.", World.AllianceDoors.WhyNot(ray, alliance));

        Game.Ask(ApiHelper.FollowRequest(ray.ClubId));
        bob.Ask(ApiHelper.FollowRequest(Ann.ClubId));
        bob.Ask(ApiHelper.SendAllianceJoinRequest(alliance.Id));
        Assert.Equal((alliance, ClubRules.MostMembers), (Alliances.Of(ray), World.MembersIn[alliance.Id].Count));
        var gone = Assert.Single(others, manager => Alliances.Of(manager) == null);
        Assert.Contains(World.Notices.Of(Ann), notice => notice.Message == $"{gone.Name} has made room for Bob Ray in Tea Before Two.");
    }

    [Fact]
    public void Whoever_leads_reads_why_somebody_has_left()
    {
        var alliance = FoundOwn();
        var idle = World.Managers.First(manager => manager.IsComputer && World.Clubs.Find(manager.ClubId) is { LeagueId: 0 });
        Change(() =>
        {
            Alliances.Leave(idle);
            Alliances.Enter(alliance, idle);
            for (int day = 0; day < 500 && Alliances.Of(idle) == alliance; day++) World.AllianceLife.PassDay();
        });
        Assert.Contains(World.Notices.Of(Ann), notice => notice.Message == $"{idle.Name} has left Tea Before Two for want of a league.");
    }
}
