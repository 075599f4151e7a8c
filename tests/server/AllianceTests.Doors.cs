namespace Vantrel.Server.Tests;

/// <summary>Tests how managers join and leave alliances.</summary>
public partial class AllianceTests
{
    static bool HasAllianceTask(GameClient game) => game.GetDashboard().Tasks.Exists(task => task.Type == "ALLIANCE");

    /// <summary>
    /// The manager wins a league match. On the same day, a computer manager whose club they have played invites them to
    /// an alliance, unless they could join a friend's.
    /// </summary>
    void WinLeagueMatch(Manager manager)
    {
        TestServer.Advance(aDay);
        ChangeWorld(() =>
        {
            foreach (var played in World.MatchesOf(manager.ClubId).Where(match => match.Status == MatchStatus.Ended))
                World.Matches.Edit(played).WinnerId = manager.ClubId;
            World.AllianceSimulation.PassDay();
        });
    }

    /// <summary>A computer manager invites the signed-in manager, as always after their first win.</summary>
    /// <returns>The alliance to which they are invited.</returns>
    Alliance GetInvited()
    {
        WinLeagueMatch(Manager);
        return World.AllianceTable[Manager.Alliances.UnseenInvitationId];
    }

    /// <summary>A manager who wins for the first time is invited to an alliance by a former opponent.</summary>
    [Fact]
    public void Home_page_shows_an_invitation_to_an_alliance_after_the_first_win()
    {
        Assert.False(HasAllianceTask(Game));

        WinLeagueMatch(Manager);

        Assert.Equal(Manager.Alliances.UnseenInvitationId, FindAllianceOnHomePage());
    }

    /// <summary>The ID of the alliance to which the home page invites the signed-in manager.</summary>
    int FindAllianceOnHomePage()
    {
        var invitation = Game.GetDashboard().Tasks.Single(task => task.Type == "ALLIANCE");
        return invitation.PageArguments.IntValues.Single().Value;
    }

    [Fact]
    public void Notice_invites_the_manager_to_an_alliance_after_the_first_win()
    {
        WinLeagueMatch(Manager);

        var invitation = Assert.Single(World.Notices.NoticesOf(Manager), notice => notice.Page == PageNames.Alliance);
        Assert.Equal(Manager.Alliances.UnseenInvitationId, invitation.PageId);
    }

    [Fact]
    public void Home_page_shows_an_invitation_until_the_manager_has_looked_at_the_alliance()
    {
        var alliance = GetInvited();
        Assert.True(HasAllianceTask(Game));

        GetAlliancePage(alliance.Id);

        Assert.False(HasAllianceTask(Game));
    }

    [Fact]
    public void Notice_of_an_invitation_is_read_once_the_manager_has_looked_at_the_alliance()
    {
        var alliance = GetInvited();
        var notice = Assert.Single(World.InboxOf[Manager.Id], notice => notice.Page == PageNames.Alliance);
        Assert.False(notice.IsRead);

        GetAlliancePage(alliance.Id);

        Assert.True(notice.IsRead);
    }

    /// <summary>If an alliance isn't open, others have to ask its founder, and wait for an answer.</summary>
    [Fact]
    public void Invited_manager_can_join_at_once_even_if_the_alliance_is_not_open()
    {
        var alliance = GetInvited();
        ChangeWorld(() => World.AllianceTable.Edit(alliance).IsOpen = false);

        AskToJoin(Game, alliance);

        Assert.Equal(alliance, Alliances.AllianceOf(Manager));
    }

    /// <summary>Whether a manager can open the pages about alliances, which are locked for new managers at first.</summary>
    static bool HasUnlockedAlliances(GameClient game) => Search(game).CurrentUserData!.KnowsAlliances;

    [Fact]
    public void Pages_about_alliances_are_unlocked_for_new_managers_who_join_one()
    {
        Assert.False(HasUnlockedAlliances(Game));

        JoinAlliance();

        Assert.True(HasUnlockedAlliances(Game));
    }

    [Fact]
    public void Manager_is_invited_to_a_friends_alliance_before_any_other()
    {
        var bobsGame = SignUp("Bob Ray");
        var bob = FindManager("Bob Ray");
        bobsGame.JoinLeague();
        BecomeFriends(Game, Ann, bobsGame, bob);
        var annsAlliance = CreateAlliance(isOpen: true);

        WinLeagueMatch(bob);

        Assert.Equal(annsAlliance.Id, bob.Alliances.UnseenInvitationId);
    }

    [Fact]
    public void Search_lists_the_alliance_of_a_friend_first()
    {
        var bobsGame = SignUp("Bob Ray");
        var annsAlliance = CreateAlliance(isOpen: true);
        Assert.NotEqual(annsAlliance.Id, Search(bobsGame).Alliances[0].Id);

        BecomeFriendsWithoutInvitation(Ann, FindManager("Bob Ray"));

        Assert.Equal(annsAlliance.Id, Search(bobsGame).Alliances[0].Id);
    }

    /// <summary>Makes two managers friends, neither of whom is invited to the other's alliance.</summary>
    void BecomeFriendsWithoutInvitation(Manager manager, Manager other) =>
        ChangeWorld(() =>
        {
            World.Follows.Add(new() { ManagerId = manager.Id, OtherId = other.Id });
            World.Follows.Add(new() { ManagerId = other.Id, OtherId = manager.Id });
        });

    /// <summary>
    /// Managers are invited twice: after their first win, and at the level at which they could found an alliance
    /// themselves.
    /// </summary>
    [Fact]
    public void Manager_who_declined_an_invitation_gets_one_more_at_the_founding_level()
    {
        TestServer.Advance(2 * aDay); // invitations come from former opponents, so the manager needs some
        WinLeagueMatch(Manager);
        DeclineInvitation();
        PassDay();
        Assert.False(IsInvited());

        EnableFounding(Manager);
        PassDay();
        Assert.True(IsInvited());

        DeclineInvitation();
        PassDay();
        Assert.False(IsInvited());

        bool IsInvited() => Manager.Alliances.UnseenInvitationId != 0;
    }

    void DeclineInvitation() => ChangeWorld(() => World.Managers.Edit(Manager).Alliances.UnseenInvitationId = 0);

    /// <summary>Makes the computer managers do what they do in their alliances once a day.</summary>
    void PassDay() => ChangeWorld(World.AllianceSimulation.PassDay);

    /// <summary>The home page shows an invitation to an alliance as a task.</summary>
    [Fact]
    public void Invitation_disappears_once_the_alliance_is_full()
    {
        var alliance = GetInvited();
        Assert.True(HasAllianceTask(Game));

        AddComputerMembers(alliance, ClubRules.MaxAllianceMembers - World.MembersIn[alliance.Id].Count);

        Assert.False(HasAllianceTask(Game));
    }

    /// <summary>A computer manager whose club plays in no league.</summary>
    Manager FindManagerWithoutLeague() =>
        World.Managers.First(manager => manager.IsComputer && World.Clubs.Find(manager.ClubId) is { LeagueId: 0 });

    /// <summary>Ann founds an alliance, and a computer manager asks to join it.</summary>
    (Alliance Alliance, Manager Applicant) CreateAllianceWithApplicant()
    {
        var alliance = CreateAlliance();
        // without a league, this manager doesn't look for another alliance in the meantime
        var applicant = FindManagerWithoutLeague();
        ChangeWorld(() =>
        {
            Alliances.Leave(applicant);
            World.AllianceAdmissions.JoinOrRequest(applicant, alliance);
        });
        return (alliance, applicant);
    }

    static bool IsAboutWithdrawnRequest(Notice notice) => notice.Message.Contains("has waited long enough");

    [Fact]
    public void Computer_manager_waits_for_an_answer_while_the_founder_is_away()
    {
        var (alliance, applicant) = CreateAllianceWithApplicant();

        TestServer.Advance(3 * aDay);

        Assert.True(World.AllianceAdmissions.HasRequested(applicant, alliance));
        Assert.DoesNotContain(World.Notices.NoticesOf(Ann), IsAboutWithdrawnRequest);
    }

    /// <summary>Lets some days pass, on each of which Ann sees the request to join, but doesn't answer it.</summary>
    void IgnoreJoinRequestForDays()
    {
        for (int visit = 0; visit < 3; visit++)
        {
            GetAlliancePage();
            TestServer.Advance(.9 * aDay); // less than a day, so that Ann is there on every day
        }
    }

    /// <summary>Computer managers give up after a day on which the founder was online but didn't answer.</summary>
    [Fact]
    public void Computer_manager_withdraws_a_join_request_that_the_founder_ignores()
    {
        var (alliance, applicant) = CreateAllianceWithApplicant();

        IgnoreJoinRequestForDays();

        Assert.False(World.AllianceAdmissions.HasRequested(applicant, alliance));
        // for some time, the computer manager can't ask again
        Assert.StartsWith("You can rejoin", World.AllianceAdmissions.WhyNotAdmit(applicant, alliance));
        // a single notice covers all managers who gave up waiting
        Assert.Single(World.Notices.NoticesOf(Ann), IsAboutWithdrawnRequest);
    }

    [Fact]
    public void Manager_can_ask_only_once_to_join_an_alliance()
    {
        var bobsGame = SignUp("Bob Ray");
        var alliance = CreateAlliance();

        AskToJoin(bobsGame, alliance);

        Assert.True(bobsGame.Send(ApiHelper.GetAlliancePage(alliance.Id)).HasAskedToJoin);
        var secondResponse = bobsGame.Send(ApiHelper.SendAllianceJoinRequest(alliance.Id));
        Assert.StartsWith("You've already asked to join.", secondResponse.Message);
        Assert.Single(GetAlliancePage().JoinRequests);
    }

    /// <summary>Bob asks to join Ann's alliance, but then computer managers take all its places.</summary>
    /// <returns>These managers, and the ID of Bob's request.</returns>
    (List<Manager> Members, int Request) FillAllianceThatBobAskedToJoin()
    {
        var bobsGame = SignUp("Bob Ray");
        var alliance = CreateAlliance();
        AskToJoin(bobsGame, alliance);
        var members = AddComputerMembers(alliance, ClubRules.MaxAllianceMembers - 1);
        return (members, Assert.Single(GetAlliancePage().JoinRequests).Id);
    }

    [Fact]
    public void Founder_cannot_accept_a_join_request_while_the_alliance_is_full()
    {
        const string IsFull = "All 10 places are taken.";

        var (_, request) = FillAllianceThatBobAskedToJoin();

        Assert.Equal(IsFull, Assert.Single(GetAlliancePage().JoinRequests).WhyNotAccept);
        Game.ExpectRefusal(ApiHelper.AcceptAllianceRequest(request), IsFull);
    }

    [Fact]
    public void Founder_can_remove_a_member_to_accept_a_join_request()
    {
        var (members, request) = FillAllianceThatBobAskedToJoin();

        Game.ExpectSuccess(ApiHelper.RemoveAllianceMember(Alliances.MembershipOf(members[0])!.Id));
        Game.ExpectSuccess(ApiHelper.AcceptAllianceRequest(request));

        Assert.Equal(Alliances.AllianceOf(Ann), Alliances.AllianceOf(FindManager("Bob Ray")));
    }

    [Fact]
    public void Alliance_log_says_who_has_removed_a_member()
    {
        var alliance = CreateAlliance();
        var member = AddComputerMembers(alliance, 1)[0];

        Game.ExpectSuccess(ApiHelper.RemoveAllianceMember(Alliances.MembershipOf(member)!.Id));

        Assert.Equal($"Ann Lee has removed {member.Name}", alliance.Log[^1].Text);
    }

    [Fact]
    public void Manager_who_has_asked_to_join_cannot_accept_their_own_request()
    {
        var bobsGame = SignUp("Bob Ray");
        AskToJoin(bobsGame, CreateAlliance());
        int request = Assert.Single(GetAlliancePage().JoinRequests).Id;

        bobsGame.ExpectRefusal(ApiHelper.AcceptAllianceRequest(request));
    }

    [Fact]
    public void Notice_about_a_join_request_disappears_when_the_founder_accepts_it()
    {
        AskToJoin(SignUp("Bob Ray"), CreateAlliance());
        int request = Assert.Single(GetAlliancePage().JoinRequests).Id;
        Assert.Contains(World.Notices.NoticesOf(Ann), IsAboutRequest);

        Game.ExpectSuccess(ApiHelper.AcceptAllianceRequest(request));

        Assert.DoesNotContain(World.Notices.NoticesOf(Ann), IsAboutRequest);

        static bool IsAboutRequest(Notice notice) => notice.Message == $"Bob Ray would like to join {AllianceName}.";
    }

    /// <summary>Ann founds an alliance, and Bob joins it.</summary>
    (Alliance Alliance, GameClient BobsGame, Manager Bob) CreateAllianceWithBob()
    {
        var bobsGame = SignUp("Bob Ray");
        var alliance = CreateAlliance(isOpen: true);
        AskToJoin(bobsGame, alliance);
        return (alliance, bobsGame, FindManager("Bob Ray"));
    }

    /// <summary>The founder can appoint a member as co-founder, who helps to run the alliance.</summary>
    [Fact]
    public void Cofounder_can_change_the_motto_and_how_others_join()
    {
        var (alliance, bobsGame, bob) = CreateAllianceWithBob();
        var changeAlliance = ApiHelper.UpdateAlliance(registrationType: "REQUEST", description: "");
        bobsGame.ExpectRefusal(changeAlliance);

        Game.ExpectSuccess(ApiHelper.SetCoFounder(Alliances.MembershipOf(bob)!.Id));
        bobsGame.ExpectSuccess(changeAlliance);

        Assert.False(alliance.IsOpen);
        Assert.Equal("", alliance.Motto);
    }

    /// <summary>A co-founder helps to run the alliance, but has fewer rights than the founder.</summary>
    [Fact]
    public void Cofounder_can_neither_remove_the_founder_nor_appoint_another_cofounder()
    {
        var (alliance, bobsGame, bob) = CreateAllianceWithBob();
        var otherMember = AddComputerMembers(alliance, 1)[0];

        ChangeWorld(() => Alliances.AppointCofounder(alliance, bob));

        bobsGame.ExpectRefusal(ApiHelper.RemoveAllianceMember(Alliances.MembershipOf(Ann)!.Id));
        bobsGame.ExpectRefusal(ApiHelper.SetCoFounder(Alliances.MembershipOf(otherMember)!.Id));
    }

    [Fact]
    public void Founder_has_to_choose_a_member_as_cofounder()
    {
        const int Nobody = 0;
        CreateAlliance();
        Game.ExpectRefusal(ApiHelper.SetCoFounder(Nobody), "This manager is no longer a member.");
    }

    [Fact]
    public void Only_the_founders_can_mark_their_messages_as_news()
    {
        var (alliance, bobsGame, bob) = CreateAllianceWithBob();

        WriteInChat(bobsGame, alliance, "From a member", isNews: true);
        WriteInChat(Game, alliance, "From the founder", isNews: true);
        ChangeWorld(() => Alliances.AppointCofounder(alliance, bob));
        WriteInChat(bobsGame, alliance, "From the co-founder", isNews: true);

        var messages = Game.Send(ApiHelper.GetChat(alliance.ChatBox, offset: 0)).Messages;
        Assert.False(IsNews("From a member"));
        Assert.True(IsNews("From the founder"));
        Assert.True(IsNews("From the co-founder"));

        bool IsNews(string text) => messages.Single(message => message.Message == text).IsNews;
    }

    /// <summary>A co-founder helps to run the alliance.</summary>
    [Fact]
    public void Cofounder_takes_over_when_the_founder_leaves()
    {
        var (alliance, _, bob) = CreateAllianceWithBob();
        AddComputerMembers(alliance, 1); // somebody else who could take over
        ChangeWorld(() => Alliances.AppointCofounder(alliance, bob));

        LeaveAlliance(Ann);

        Assert.Equal(bob.Id, alliance.FounderId);
        Assert.Equal(0, alliance.CofounderId);
    }

    [Fact]
    public void Cofounder_who_has_taken_over_is_told_when_a_member_leaves()
    {
        var (alliance, _, bob) = CreateAllianceWithBob();
        var otherMember = AddComputerMembers(alliance, 1)[0];
        ChangeWorld(() => Alliances.AppointCofounder(alliance, bob));
        LeaveAlliance(Ann); // Bob takes over

        ChangeWorld(() => Alliances.Leave(otherMember));

        string hasLeft = $"{otherMember.Name} has left {alliance.Name}.";
        Assert.Contains(World.Notices.NoticesOf(bob), notice => notice.Message == hasLeft);
    }

    [Fact]
    public void Alliance_closes_when_the_last_member_leaves()
    {
        var alliance = CreateAlliance();

        LeaveAlliance(Ann);

        Assert.Equal("This alliance has closed its doors.", GetAlliancePage(alliance.Id).Message);
    }

    [Fact]
    public void New_manager_is_invited_when_a_friend_founds_an_alliance()
    {
        var bobsGame = SignUp("Bob Ray");
        BecomeFriends(Game, Ann, bobsGame, FindManager("Bob Ray"));
        Assert.False(HasUnlockedAlliances(bobsGame));

        var alliance = CreateAlliance(isOpen: true);

        AssertBobIsInvitedTo(alliance, bobsGame);
    }

    [Fact]
    public void New_manager_is_invited_to_the_alliance_of_a_new_friend()
    {
        var bobsGame = SignUp("Bob Ray");
        var alliance = CreateAlliance(isOpen: true);
        Assert.False(HasUnlockedAlliances(bobsGame));

        BecomeFriends(Game, Ann, bobsGame, FindManager("Bob Ray"));

        AssertBobIsInvitedTo(alliance, bobsGame);
    }

    /// <summary>
    /// Checks that Bob's notices, the search for alliances and the home page lead to Ann's alliance, and that he can open
    /// these pages now.
    /// </summary>
    void AssertBobIsInvitedTo(Alliance alliance, GameClient bobsGame)
    {
        Assert.Equal(
            $"Your friend Ann Lee plays for {AllianceName}, and there's a place for you.",
            World.Notices.FindLatestUrgent(FindManager("Bob Ray"))!.Message
        );
        Assert.Equal(alliance.Id, Search(bobsGame).Alliances[0].Id);
        Assert.True(HasUnlockedAlliances(bobsGame));
        Assert.True(HasAllianceTask(bobsGame));
    }

    /// <summary>Managers are invited to alliances in which they have friends.</summary>
    [Fact]
    public void Founder_is_not_invited_to_their_own_alliance_when_a_friend_joins_it()
    {
        var bobsGame = SignUp("Bob Ray");
        BecomeFriends(Game, Ann, bobsGame, FindManager("Bob Ray"));
        var annsAlliance = CreateAlliance(isOpen: true);
        Assert.True(HasInvitationFromFriend(FindManager("Bob Ray")));

        AskToJoin(bobsGame, annsAlliance);

        Assert.Contains(World.Notices.NoticesOf(Ann), notice => notice.Message.StartsWith("Bob Ray has joined"));
        Assert.False(HasInvitationFromFriend(Ann));
    }

    bool HasInvitationFromFriend(Manager manager) =>
        World.Notices.NoticesOf(manager).Any(notice => notice.Message.StartsWith("Your friend"));

    [Fact]
    public void Computer_manager_leaves_a_full_alliance_to_make_room_for_a_friend()
    {
        var bobsGame = SignUp("Bob Ray");
        var bob = FindManager("Bob Ray");
        var alliance = CreateAlliance(isOpen: true);
        AddComputerMembers(alliance, ClubRules.MaxAllianceMembers - 1);
        Assert.Equal($"{AllianceName} is full: 10 members.", World.AllianceAdmissions.WhyNotAdmit(bob, alliance));

        BecomeFriends(Game, Ann, bobsGame, bob);
        AskToJoin(bobsGame, alliance);

        Assert.Equal(alliance, Alliances.AllianceOf(bob));
        Assert.Equal(ClubRules.MaxAllianceMembers, World.MembersIn[alliance.Id].Count);
    }

    /// <summary>If an alliance is full, a computer manager leaves it for a friend of the founder.</summary>
    [Fact]
    public void Founder_is_told_who_has_made_room_for_a_friend()
    {
        var bobsGame = SignUp("Bob Ray");
        BecomeFriends(Game, Ann, bobsGame, FindManager("Bob Ray"));
        var fullAlliance = CreateAlliance(isOpen: true);
        var computerMembers = AddComputerMembers(fullAlliance, ClubRules.MaxAllianceMembers - 1);

        AskToJoin(bobsGame, fullAlliance);

        var formerMember = Assert.Single(computerMembers, manager => Alliances.AllianceOf(manager) == null);
        string news = $"{formerMember.Name} has made room for Bob Ray in {AllianceName}.";
        Assert.Contains(World.Notices.NoticesOf(Ann), notice => notice.Message == news);
    }

    /// <summary>Adds a computer manager whose club plays in no league.</summary>
    Manager AddMemberWithoutLeague(Alliance alliance)
    {
        var member = FindManagerWithoutLeague();
        ChangeWorld(() =>
        {
            Alliances.Leave(member); // nobody can be in two alliances
            Alliances.AddMember(alliance, member);
        });
        return member;
    }

    /// <summary>Sooner or later, computer managers leave their alliance if their club plays in no league.</summary>
    [Fact]
    public void Founder_is_told_why_a_computer_manager_has_left()
    {
        var member = AddMemberWithoutLeague(CreateAlliance());

        WaitUntilMemberLeaves(member);

        string news = $"{member.Name} has left {AllianceName} to find a league.";
        Assert.Contains(World.Notices.NoticesOf(Ann), notice => notice.Message == news);
    }

    void WaitUntilMemberLeaves(Manager member)
    {
        const int MaxDays = 500;
        for (int day = 0; day < MaxDays && Alliances.AllianceOf(member) != null; day++)
            PassDay();
    }
}
