namespace Vantrel.Server.Tests;

/// <summary>Tests how managers join and leave alliances.</summary>
public partial class AllianceTests
{
    [Fact]
    public void Former_opponent_invites_a_manager_to_an_alliance_after_the_first_win()
    {
        TestServer.Advance(aDay);
        ChangeWorld(() =>
        {
            foreach (var played in World.MatchesOf(Manager.ClubId).Where(match => match.Status == MatchStatus.Ended))
                World.Matches.Edit(played).WinnerId = Manager.ClubId;
            World.Managers.Edit(Manager).Alliances = new();
            World.AllianceSimulation.PassDay();
        });
        int id = Manager.Alliances.UnseenInvitationId;
        var task = Game.GetDashboard().Tasks.Single(task => task.Type == "ALLIANCE");
        Assert.Equal(id, task.PageArguments.IntValues.Single().Value);
        var page = Page(id);
        Assert.False(page.IsMemberOfAnyAlliance);
        Assert.DoesNotContain(Game.GetDashboard().Tasks, task => task.Type == "ALLIANCE");
        Assert.All(World.InboxOf[Manager.Id], notice =>
            Assert.True(notice.IsRead || notice.Page != PageNames.Alliance)
        );
        ChangeWorld(() => World.AllianceTable.Edit(World.AllianceTable[id]).IsOpen = false);
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.SendAllianceJoinRequest(id)).Status);
        Assert.Equal(id, Page().Alliance.Id);
        Assert.True(Page().CurrentUserData!.KnowsAlliances);
    }

    [Fact]
    public void Manager_is_invited_to_a_friends_alliance_before_any_other()
    {
        var bob = SignUp();
        bob.JoinLeague();
        TestServer.Advance(aDay);
        Game.Send(ApiHelper.FollowTeam(FindManager("Bob Ray").ClubId));
        bob.Send(ApiHelper.FollowTeam(Ann.ClubId));
        var alliance = CreateAlliance(isOpen: true);
        Assert.Equal(
            alliance,
            Assert.Single(World.AllianceTable, one => World.AllianceAdmissions.HasFriendOf(FindManager("Bob Ray"), one))
        );
        ChangeWorld(() =>
        {
            foreach (
                var played in World
                    .MatchesOf(FindManager("Bob Ray").ClubId)
                    .Where(match => match.Status == MatchStatus.Ended)
            )
                World.Matches.Edit(played).WinnerId = FindManager("Bob Ray").ClubId;
            World.AllianceSimulation.PassDay();
        });
        Assert.Equal(alliance.Id, FindManager("Bob Ray").Alliances.UnseenInvitationId);
        // without an invitation, the manager finds the same alliance at the top of the search results
        ChangeWorld(() => World.Managers.Edit(FindManager("Bob Ray")).Alliances = new() { InvitationCount = 2 });
        Assert.Equal(alliance.Id, bob.Send(ApiHelper.SearchAlliances(0, 0, "", 0)).Alliances[0].Id);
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
        var alliance = World.AllianceTable[Manager.Alliances.UnseenInvitationId];
        Assert.Contains(Game.GetDashboard().Tasks, task => task.Type == "ALLIANCE");
        var free = World
            .Managers.Where(manager => manager.IsComputer && Alliances.Of(manager) == null)
            .Take(ClubRules.MaxAllianceMembers - World.MembersIn[alliance.Id].Count)
            .ToList();
        ChangeWorld(() => free.ForEach(manager => Alliances.AddMember(alliance, manager)));
        Assert.DoesNotContain(Game.GetDashboard().Tasks, task => task.Type == "ALLIANCE");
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
        Assert.DoesNotContain(World.Notices.Of(Ann), notice => notice.Message.Contains("has waited long enough"));

        var guest = World.Managers.First(manager =>
            manager.IsComputer && Alliances.Of(manager) == null && World.JoinRequestsOf[manager.Id].Count == 0
        );
        ChangeWorld(() => World.AllianceAdmissions.Join(guest, alliance));
        for (int visit = 0; visit < 3; visit++)
        {
            Page();
            TestServer.Advance(.9 * aDay);
        }
        Assert.DoesNotContain(World.JoinRequestsTo[alliance.Id], request => request.ManagerId == guest.Id);
        // a single notice covers all managers who gave up waiting
        Assert.Single(World.Notices.Of(Ann), notice => notice.Message.Contains("has waited long enough"));
        Assert.NotEqual("", World.AllianceAdmissions.WhyNotAdmit(guest, alliance));
    }

    [Fact]
    public void Only_founders_can_accept_promote_and_remove_alliance_members()
    {
        var bob = SignUp();
        var alliance = CreateAlliance();
        Assert.Equal("Tea Before Two", alliance.Name);
        Manager ray = FindManager("Bob Ray");
        bob.Send(ApiHelper.SendAllianceJoinRequest(alliance.Id));
        Assert.True(bob.Send(ApiHelper.GetAlliancePage(alliance.Id)).HasAskedToJoin);
        Assert.StartsWith(
            "You've already asked to join.",
            bob.Send(ApiHelper.SendAllianceJoinRequest(alliance.Id)).Message
        );
        int request = Assert.Single(Page().JoinRequests).Id;
        Assert.Equal("ERROR", bob.Send(ApiHelper.AcceptAllianceRequest(request)).Status);
        Assert.Contains(World.Notices.Of(Ann), notice => notice.Message.EndsWith("would like to join Tea Before Two."));

        // while the request is open, other managers take the last places
        var others = World
            .Managers.Where(manager => manager.IsComputer && Alliances.Of(manager) == null)
            .Take(9)
            .ToList();
        ChangeWorld(() => others.ForEach(other => Alliances.AddMember(alliance, other)));
        Assert.Equal("All 10 places are taken.", Assert.Single(Page().JoinRequests).WhyNotAccept);
        Assert.Equal("All 10 places are taken.", Game.Send(ApiHelper.AcceptAllianceRequest(request)).Message);
        Assert.Equal(
            "SUCCESS",
            Game.Send(ApiHelper.RemoveAllianceMember(Alliances.MembershipOf(others[0])!.Id)).Status
        );
        Assert.Equal($"Ann Lee has removed {others[0].Name}", alliance.Log[^1].Text);
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.AcceptAllianceRequest(request)).Status);
        Assert.DoesNotContain(World.Notices.Of(Ann), notice => notice.Message.Contains("would like to join"));

        int founder = Alliances.MembershipOf(Ann)!.Id;
        int member = Alliances.MembershipOf(ray)!.Id;
        Assert.Equal("ERROR", bob.Send(ApiHelper.UpdateAlliance("OPEN", "")).Status);
        Assert.Equal("Choose a member first!", Game.Send(ApiHelper.SetCoFounder(0)).Message);
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.SetCoFounder(member)).Status);
        Assert.Equal("ERROR", bob.Send(ApiHelper.RemoveAllianceMember(founder)).Status);
        Assert.Equal("ERROR", bob.Send(ApiHelper.SetCoFounder(Alliances.MembershipOf(others[1])!.Id)).Status);
        Assert.Equal("SUCCESS", bob.Send(ApiHelper.UpdateAlliance("OPEN", "")).Status);
        Assert.Equal((true, ""), (alliance.IsOpen, alliance.Motto));

        // only the founders can mark their messages as news
        foreach (var game in new[] { Game, bob })
            game.Send(ApiHelper.SendChatMessage(alliance.ChatBox, "Cup tonight", 0, "", "", isNews: true));
        ChangeWorld(() => alliance.CofounderId = 0);
        bob.Send(ApiHelper.SendChatMessage(alliance.ChatBox, "Me too", 0, "", "", isNews: true));
        ChangeWorld(() => alliance.CofounderId = ray.Id);
        Assert.Equal(
            [false, true, true],
            Game.Send(ApiHelper.GetChat(alliance.ChatBox, 0))
                .Messages.Where(said => said.Sender.Id != 0)
                .Take(3)
                .Select(said => said.IsNews)
        );

        // the co-founder takes over when the founder leaves, and the alliance closes when its last member does
        Game.Send(ApiHelper.RemoveAllianceMember(founder));
        Assert.Equal((ray.Id, 0), (alliance.FounderId, alliance.CofounderId));
        ChangeWorld(() => others.ForEach(manager => Alliances.Leave(manager)));
        Assert.Contains(World.Notices.Of(ray), notice =>
            notice.Message == $"{others[1].Name} has left {alliance.Name}."
        );
        bob.Send(ApiHelper.RemoveAllianceMember(member));
        Assert.Equal("This alliance has closed its doors.", Page(alliance.Id).Message);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void New_manager_is_told_about_a_friends_alliance_with_a_free_place(bool isFriendBefore)
    {
        var bob = SignUp();
        var ray = FindManager("Bob Ray");
        if (isFriendBefore)
            Befriend();
        Assert.False(bob.Send(ApiHelper.SearchAlliances(0, 0, "", 0)).CurrentUserData!.KnowsAlliances);
        var alliance = CreateAlliance(isOpen: true);
        if (!isFriendBefore)
            Befriend();

        string invitation = "Your friend Ann Lee plays for Tea Before Two, and there's a place for you.";
        Assert.Equal(invitation, World.Notices.Urgent(ray)!.Message);
        var search = bob.Send(ApiHelper.SearchAlliances(0, 0, "", 0));
        Assert.Equal((alliance.Id, true), (search.Alliances[0].Id, search.CurrentUserData!.KnowsAlliances));
        Assert.Contains(bob.GetDashboard().Tasks, task => task.Type == "ALLIANCE");
        bob.Send(ApiHelper.SendAllianceJoinRequest(alliance.Id));
        Assert.Equal(alliance, Alliances.Of(ray));
        // Ann isn't told that a friend has joined an alliance, because it is her own
        Assert.DoesNotContain(World.Notices.Of(Ann), notice => notice.Message.StartsWith("Your friend"));

        void Befriend()
        {
            Game.Send(ApiHelper.FollowTeam(ray.ClubId));
            bob.Send(ApiHelper.FollowTeam(Ann.ClubId));
        }
    }

    [Fact]
    public void Computer_manager_leaves_a_full_alliance_to_make_room_for_a_friend()
    {
        var bob = SignUp();
        var alliance = CreateAlliance(isOpen: true);
        var ray = FindManager("Bob Ray");
        var others = World
            .Managers.Where(manager => manager.IsComputer && Alliances.Of(manager) == null)
            .Take(ClubRules.MaxAllianceMembers - 1)
            .ToList();
        ChangeWorld(() => others.ForEach(manager => Alliances.AddMember(alliance, manager)));
        Assert.Equal("Tea Before Two is full: 10 members.", World.AllianceAdmissions.WhyNotAdmit(ray, alliance));

        Game.Send(ApiHelper.FollowTeam(ray.ClubId));
        bob.Send(ApiHelper.FollowTeam(Ann.ClubId));
        bob.Send(ApiHelper.SendAllianceJoinRequest(alliance.Id));
        Assert.Equal((alliance, ClubRules.MaxAllianceMembers), (Alliances.Of(ray), World.MembersIn[alliance.Id].Count));
        var gone = Assert.Single(others, manager => Alliances.Of(manager) == null);
        Assert.Contains(World.Notices.Of(Ann), notice =>
            notice.Message == $"{gone.Name} has made room for Bob Ray in Tea Before Two."
        );
    }

    [Fact]
    public void Founder_is_told_why_a_computer_manager_has_left()
    {
        var alliance = CreateAlliance();
        var idle = World.Managers.First(manager =>
            manager.IsComputer && World.Clubs.Find(manager.ClubId) is { LeagueId: 0 }
        );
        ChangeWorld(() =>
        {
            Alliances.Leave(idle);
            Alliances.AddMember(alliance, idle);
            for (int day = 0; day < 500 && Alliances.Of(idle) == alliance; day++)
                World.AllianceSimulation.PassDay();
        });
        Assert.Contains(World.Notices.Of(Ann), notice =>
            notice.Message == $"{idle.Name} has left Tea Before Two to find a league."
        );
    }
}
