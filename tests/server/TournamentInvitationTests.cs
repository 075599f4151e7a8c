namespace Vantrel.Server.Tests;

/// <summary>Tests how managers get together in a tournament, and what its pages tell them.</summary>
public sealed class TournamentInvitationTests : TournamentManagerTests
{
    Cup NextRookieCup => World.CupRounds.NextCupOf(Kind);

    void MakeFriends(Manager other) => ChangeWorld(() => World.Friendships.MakeFriends(Ann, other, "the moon"));

    static bool IsInvitation(Notice notice) => notice.Message.Contains("has invited you to join the Rookie Cup");

    /// <summary>Invites a manager as the button on their club's page does, and returns the answer.</summary>
    string InviteFromClubPage(Manager manager)
    {
        const int UpcomingTournament = -1;
        return Game.Send(ApiHelper.InviteToTournament(UpcomingTournament, manager.Id, "from_team_page")).Message!;
    }

    /// <summary>The other managers in the league of Ann's club.</summary>
    List<Manager> GetNeighbours()
    {
        var managers = World.Leagues[AnnsClub.LeagueId].Table.ConvertAll(standing => World.ManagerOf(standing.ClubId));
        managers.Remove(Ann);
        return managers;
    }

    [Fact]
    public void Computer_manager_who_accepts_an_invitation_enters_the_tournament()
    {
        QualifyForTournaments();
        var cup = Join("Rookie Cup");

        var guest = InviteNeighboursUntilOneAccepts();

        Assert.Equal([AnnsClub.Id, guest.ClubId], World.EntriesIn[cup.Id].Select(entry => entry.ClubId));
        Assert.Contains(guest.Name, Game.Send(ApiHelper.GetTournament(cup.Id)).EntrantsText);
    }

    /// <summary>Invites the other managers of Ann's league, who don't all want to play.</summary>
    Manager InviteNeighboursUntilOneAccepts() =>
        GetNeighbours().First(neighbour => InviteFromClubPage(neighbour) == $"{neighbour.Name} is coming!");

    [Fact]
    public void Invitation_page_lists_the_other_managers_of_the_league()
    {
        QualifyForTournaments();
        var cup = Join("Rookie Cup");

        var page = Game.Send(ApiHelper.GetTournamentInvitees(cup.Id, offset: 0));

        var neighbourIds = GetNeighbours().Select(manager => manager.Id);
        Assert.Equal(neighbourIds.Order(), page.Invitees.Select(manager => manager.Id).Order());
        Assert.False(page.HasMore);
    }

    [Fact]
    public void Manager_can_be_invited_to_a_tournament_only_once_and_not_after_entering()
    {
        QualifyForTournaments();
        var cup = Join("Rookie Cup");
        var friend = CreateFriend();
        var invitation = ApiHelper.InviteToTournament(cup.Id, friend.Id, referral: "");

        Game.ExpectSuccess(invitation);
        Game.ExpectRefusal(invitation, $"{friend.Name} can't join you this time.");

        ChangeWorld(() => World.CupRounds.Enter(cup, friend));
        Game.ExpectRefusal(invitation, $"{friend.Name} has already entered.");
    }

    /// <summary>Eight clubs play in a tournament, so it begins with the quarter-finals.</summary>
    [Fact]
    public void Tournament_begins_with_the_quarter_finals_of_eight_clubs()
    {
        const int QuarterFinalStage = 2; // stage 1 is the time before the draw
        QualifyForTournaments();
        var cup = Join("Rookie Cup");

        WaitForDraw(cup);

        Assert.Equal(8, World.EntriesIn[cup.Id].Count);
        var page = Game.Send(ApiHelper.GetTournamentFinals(cup.Id));
        Assert.Equal(QuarterFinalStage, page.TournamentStageNumber);
        Assert.Equal(QuarterFinalStage, page.UserStageNumber);
    }

    [Fact]
    public void Tournament_page_shows_the_clubs_first_match_and_its_eleven_after_the_draw()
    {
        QualifyForTournaments();
        var cup = Join("Rookie Cup");

        WaitForDraw(cup);

        Assert.True(Game.Send(ApiHelper.GetTournamentFinals(cup.Id)).NextMatch.Involves(AnnsClub.Id));
        Assert.Equal(11, Game.Send(ApiHelper.GetTournamentPlayers(cup.Id)).Players.Count);
    }

    /// <summary>Lets Ann enter a cup, and returns the notice that names her first opponent after the draw.</summary>
    Notice WaitForNoticeOfDraw(out Cup cup)
    {
        QualifyForTournaments();
        cup = Join("Rookie Cup");
        WaitForDraw(cup);
        return World.Notices.NoticesOf(Ann).Find(notice => notice.Message.StartsWith("We start the Rookie Cup"))!;
    }

    [Fact]
    public void Notice_of_the_draw_leads_to_the_lineup_until_the_match_begins()
    {
        var notice = WaitForNoticeOfDraw(out _);
        Assert.Equal(PageNames.Lineup, GetLinkedPage());

        // the first match begins within half a day of the draw
        TestServer.Advance(Day / 2);
        Assert.Equal(PageNames.Match, GetLinkedPage());

        string GetLinkedPage() =>
            Game.Send(ApiHelper.GetNotifications(offset: 0))
                .Notifications.Single(other => other.Id == notice.Id)
                .PageName;
    }

    /// <summary>After the cup, the first opponent is no longer news.</summary>
    [Fact]
    public void Notice_of_the_draw_counts_as_read_after_the_cup()
    {
        var notice = WaitForNoticeOfDraw(out var cup);
        Assert.False(notice.IsRead);

        PlayToEnd(cup);

        Assert.True(notice.IsRead);
    }

    bool HasTrophyOfRookieCup(int clubId) =>
        Game.Send(ApiHelper.GetTeamPage(clubId)).OtherTrophiesData.Contains("rookie_cup");

    /// <summary>Whether a popup tells the manager about the end of a cup and the prize.</summary>
    bool HasPopupAboutPrize(int prize) =>
        Game.Send(ApiHelper.GetPopups())
            .PopupList.Exists(popup => popup.Type == PopupKind.CupEnd && popup.CupResult.RewardsData.Money == prize);

    [Fact]
    public void Winner_of_a_tournament_gets_a_trophy_and_150K()
    {
        var cup = WinRookieCup();

        Assert.Equal(1, GetFinalPlace(cup));
        Assert.True(HasTrophyOfRookieCup(AnnsClub.Id));
        Assert.True(HasPopupAboutPrize(150_000));
    }

    [Fact]
    public void Notice_and_pages_about_tournaments_show_who_has_won_and_the_prize()
    {
        var cup = WinRookieCup();

        AssertNoticeAndPagesShowResult(cup, prize: 150_000);
        Assert.NotEmpty(Game.Send(ApiHelper.GetTournament(cup.Id)).Gains.AchievementGains);
    }

    /// <summary>Plays the Rookie Cup with players who are so good that Ann's club wins all matches.</summary>
    Cup WinRookieCup()
    {
        QualifyForTournaments();
        ScaleSkillsOfAnnsClub(20);
        var cup = Join("Rookie Cup");
        PlayToEnd(cup);
        Assert.Equal(AnnsClub.Id, cup.WinnerId);
        return cup;
    }

    /// <summary>Asserts that a notice and the pages about tournaments tell Ann about the result and her prize.</summary>
    void AssertNoticeAndPagesShowResult(Cup cup, int prize)
    {
        Assert.Contains(World.Notices.NoticesOf(Ann), notice => notice.Message.Contains("Rookie Cup"));
        var list = Game.Send(ApiHelper.GetTournaments());
        Assert.Equal(prize, list.MoneyWonThisSeason);
        Assert.Equal(World.Clubs[cup.WinnerId].Name, Assert.Single(list.LatestWinners).TeamName);
    }

    /// <summary>Losers of quarter-finals share fifth place. Popups are only for clubs that get further.</summary>
    [Fact]
    public void Loser_of_a_quarter_final_gets_15K_and_a_notice()
    {
        var cup = LoseQuarterFinal();

        Assert.Equal(5, GetFinalPlace(cup));
        Assert.False(HasPopupAboutPrize(15_000));
        AssertNoticeAndPagesShowResult(cup, prize: 15_000);
    }

    [Fact]
    public void Loser_of_a_quarter_final_gets_no_trophy()
    {
        var cup = LoseQuarterFinal();

        Assert.False(HasTrophyOfRookieCup(AnnsClub.Id));
        Assert.True(HasTrophyOfRookieCup(cup.WinnerId));
    }

    Cup LoseQuarterFinal()
    {
        QualifyForTournaments();
        var cup = Join("Rookie Cup");
        WaitForDraw(cup);
        StrengthenOpponents(cup);
        PlayToEnd(cup);
        return cup;
    }

    /// <summary>Lets two managers enter the next Rookie Cup, and invite Ann one after the other.</summary>
    List<Manager> CreateInviters()
    {
        QualifyForTournaments();
        var inviters = CreateNeighbours(count: 2);
        inviters.ForEach(EnterRookieCupAndInviteAnn);
        return inviters;
    }

    void EnterRookieCupAndInviteAnn(Manager inviter) =>
        ChangeWorld(() =>
        {
            PrepareForTournaments(inviter);
            World.CupRounds.Enter(NextRookieCup, inviter);
            World.TournamentInvitations.Invite(inviter, Ann);
        });

    [Fact]
    public void Manager_who_is_invited_twice_sees_the_latest_invitation()
    {
        QualifyForTournaments();
        var neighbours = CreateNeighbours(count: 2);

        EnterRookieCupAndInviteAnn(neighbours[0]);
        EnterRookieCupAndInviteAnn(neighbours[1]);

        string latest = $"{neighbours[1].Name} has invited you";
        Assert.Equal(latest, GetCard("Rookie Cup").CustomMessage);
        Assert.Equal($"{latest} to join the Rookie Cup.", World.Notices.FindLatestUrgent(Ann)!.Message);
    }

    bool CanRewardInviter(Cup cup) => Game.Send(ApiHelper.GetTournament(cup.Id)).CanRewardInviter;

    /// <summary>Two managers have invited Ann. The server will reward the one whom she chooses.</summary>
    [Fact]
    public void Invited_manager_is_asked_who_deserves_the_reward_after_entering()
    {
        var inviters = CreateInviters();
        Assert.False(CanRewardInviter(NextRookieCup));

        var cup = Join("Rookie Cup");

        Assert.True(CanRewardInviter(cup));
        var listedInviters = Game.Send(ApiHelper.GetTournamentInviters(cup.Id)).Inviters;
        Assert.Equal(inviters.Select(inviter => inviter.Id), listedInviters.Select(inviter => inviter.Id));
    }

    /// <summary>The manager chooses whose invitation was decisive, and the server rewards that inviter.</summary>
    [Fact]
    public void Only_one_inviter_is_rewarded()
    {
        var inviters = CreateInviters();
        var (first, second) = (inviters[0], inviters[1]);
        int glintcoinsOfFirst = first.Glintcoins;
        int glintcoinsOfSecond = second.Glintcoins;
        var cup = Join("Rookie Cup");

        Game.ExpectSuccess(ApiHelper.RewardInviter(cup.Id, second.Id));
        Game.ExpectRefusal(ApiHelper.RewardInviter(cup.Id, first.Id));

        Assert.False(CanRewardInviter(cup));
        Assert.Equal(glintcoinsOfFirst, first.Glintcoins);
        Assert.Equal(glintcoinsOfSecond + TournamentInvitations.Reward, second.Glintcoins);
    }

    /// <summary>Ann's club leaves the Rookie Cup by entering another tournament.</summary>
    [Fact]
    public void Leaving_a_tournament_withdraws_the_managers_invitations()
    {
        QualifyForTournaments();
        var rookieCup = Join("Rookie Cup");
        var friend = CreateFriend();
        Game.ExpectSuccess(ApiHelper.InviteToTournament(rookieCup.Id, friend.Id, referral: ""));
        Assert.Contains(Ann, World.TournamentInvitations.HostsOf(friend, rookieCup));
        Assert.Contains(World.Notices.NoticesOf(friend), IsInvitation);

        Join("Rising Cup");

        Assert.Empty(World.TournamentInvitations.HostsOf(friend, rookieCup));
        Assert.DoesNotContain(World.Notices.NoticesOf(friend), IsInvitation);
    }

    void EnterAndRewardAnn(Manager friend, Cup cup) =>
        ChangeWorld(() =>
        {
            World.CupRounds.Enter(cup, friend);
            World.TournamentInvitations.Thank(friend, cup, Ann.Id);
        });

    void Withdraw(Manager friend, Cup cup) =>
        ChangeWorld(() => World.CupRounds.Withdraw(World.CupRounds.EntryOf(cup, World.Clubs[friend.ClubId])!));

    /// <summary>
    /// Ann gets a Glintcoin each time her friend enters, but it is deducted from the fee that the friend gets back.
    /// </summary>
    [Fact]
    public void Friends_earn_nothing_by_withdrawing_and_entering_again()
    {
        QualifyForTournaments();
        var cup = Join("Rookie Cup");
        var friend = CreateFriend();
        ChangeWorld(() => World.TournamentInvitations.Invite(Ann, friend));
        EnterAndRewardAnn(friend, cup);
        int glintcoinsOfBoth = Ann.Glintcoins + friend.Glintcoins;

        Withdraw(friend, cup);
        EnterAndRewardAnn(friend, cup);

        Assert.Equal(glintcoinsOfBoth, Ann.Glintcoins + friend.Glintcoins);
    }

    /// <summary>Lets Ann's club begin a tournament, in which it won't be knocked out soon.</summary>
    void BeginFirstTournament()
    {
        QualifyForTournaments();
        ScaleSkillsOfAnnsClub(20);
        WaitForDraw(Join("Rookie Cup"));
    }

    Manager LetFriendEnter(Cup cup)
    {
        var friend = CreateFriend();
        MakeFriends(friend);
        ChangeWorld(() => World.CupRounds.Enter(cup, friend));
        return friend;
    }

    [Fact]
    public void Club_usually_plays_in_only_one_tournament_at_a_time()
    {
        BeginFirstTournament();

        Game.ExpectRefusal(ApiHelper.EnterTournament(NextRookieCup.Id));

        Assert.Contains("One tournament at a time", Kind.WhyNotEnter(AnnsClub, NextRookieCup));
    }

    /// <summary>Without a friend, a club can play in only one tournament at a time.</summary>
    [Fact]
    public void Manager_can_enter_a_second_tournament_in_which_a_friend_plays()
    {
        BeginFirstTournament();
        var friend = LetFriendEnter(NextRookieCup);

        var secondCup = World.Cups[Game.ExpectSuccess(ApiHelper.EnterTournament(NextRookieCup.Id)).TournamentId];

        Assert.Equal([friend.ClubId, AnnsClub.Id], World.EntriesIn[secondCup.Id].Select(entry => entry.ClubId));
    }

    /// <summary>Eight clubs play in a tournament.</summary>
    [Fact]
    public void Tournament_page_names_a_friend_who_plays_and_counts_the_free_places()
    {
        QualifyForTournaments();
        var cup = Join("Rookie Cup");

        var friend = LetFriendEnter(cup);

        var page = Game.Send(ApiHelper.GetTournamentFinals(cup.Id));
        Assert.Equal($"With {friend.Name}", page.TournamentDescription);
        Assert.Equal("6", page.TournamentCard.SlotsLeftText);
    }

    [Fact]
    public void Tournament_list_offers_a_second_tournament_in_which_a_friend_plays()
    {
        BeginFirstTournament();
        var secondCup = NextRookieCup;

        var friend = LetFriendEnter(secondCup);

        var cards = Game.Send(ApiHelper.GetTournaments()).TournamentCards;
        var secondCard = cards.Single(card => card.TournamentId == secondCup.Id);
        Assert.True(secondCard.CanRegister);
        Assert.Equal($"{friend.Name} is in it", secondCard.CustomMessage);
    }

    /// <summary>If two teams played in the same tournament, a single notice would tell what "our teams" have done.</summary>
    [Fact]
    public void Manager_gets_separate_notices_about_two_tournaments()
    {
        var secondCup = PlayInTwoTournaments();

        PlayToEnd(secondCup);

        Assert.Equal(2, CountNotices("We start the Rookie Cup against "));
        Assert.Equal(2, CountNotices("We beat ", "Rookie Cup, final"));
        Assert.Equal(0, CountNotices("teams"));
    }

    /// <summary>Counts the notices that contain all of these texts.</summary>
    int CountNotices(params string[] texts) =>
        World.Notices.NoticesOf(Ann).Count(notice => texts.All(notice.Message.Contains));

    /// <summary>The first tournament has reached the semi-finals when the second one is drawn.</summary>
    [Fact]
    public void Home_page_announces_only_the_next_match_during_two_tournaments()
    {
        var secondCup = PlayInTwoTournaments();

        WaitForDraw(secondCup);

        var announcement = Assert.Single(Game.GetDashboard().Tasks, task => task.Title.StartsWith("Rookie Cup, "));
        Assert.Equal($"Rookie Cup, semi-final: {GetNextTournamentOpponent().Name}", announcement.Title);
    }

    Club GetNextTournamentOpponent()
    {
        var nextMatch = World
            .MatchesOf(AnnsClub.Id)
            .Where(match => match.Status == MatchStatus.Future && World.CupRounds.CupOf(match) != null)
            .MinBy(match => match.StartsAt)!;
        return World.Clubs[nextMatch.OpponentOf(AnnsClub.Id)];
    }

    /// <summary>
    /// Lets Ann's club enter a second tournament during the first one, which takes a friend who enters too. Returns the
    /// second one.
    /// </summary>
    Cup PlayInTwoTournaments()
    {
        BeginFirstTournament();
        var secondCup = NextRookieCup;
        LetFriendEnter(secondCup);
        Game.ExpectSuccess(ApiHelper.EnterTournament(secondCup.Id));
        return secondCup;
    }

    string GetNoteAboutMissingFriends(Cup cup) =>
        Game.Send(ApiHelper.GetTournamentInvitees(cup.Id, offset: 0)).MissingFriendsNote;

    [Fact]
    public void Invitation_page_says_from_which_level_a_friend_can_enter()
    {
        QualifyForTournaments();
        var cup = Join("Rookie Cup");
        var friend = CreateFriend();
        MakeFriends(friend);

        ChangeWorld(() => World.Managers.Edit(friend).Reputation = Reputations.PointsOf(level: 5));

        string note = GetNoteAboutMissingFriends(cup);
        Assert.Equal($"{friend.Name} can join you from manager level 6.", note);
    }

    /// <summary>The Rookie Cup is only for the lowest divisions.</summary>
    [Fact]
    public void Invitation_page_proposes_another_cup_if_a_friend_plays_in_a_higher_division()
    {
        QualifyForTournaments();
        var cup = Join("Rookie Cup");
        var friend = CreateFriend();
        MakeFriends(friend);

        MoveToDivision(friend, division: 4);

        string note = GetNoteAboutMissingFriends(cup);
        Assert.Equal($"{friend.Name} can't enter the Rookie Cup, but the Masters Cup is open to you all.", note);
    }

    /// <summary>Lets a manager's club change places with one in this division.</summary>
    void MoveToDivision(Manager manager, int division)
    {
        var league = World.Pyramid.LeaguesOf(division)[0];
        var replacedClub = World.LeaguePlaces.ReplaceableClubs(league)[0];
        ChangeWorld(() => World.LeaguePlaces.Swap(World.Clubs[manager.ClubId], replacedClub));
    }

    /// <summary>Only a person's invitation may interrupt a match.</summary>
    [Fact]
    public void Invitation_of_a_computer_manager_is_not_urgent()
    {
        QualifyForTournaments();

        ChangeWorld(() => World.TournamentInvitations.InviteByComputer(Ann));

        var invitation = Assert.Single(World.Notices.NoticesOf(Ann), IsInvitation);
        Assert.False(invitation.UrgentUntil > 0);
    }

    /// <summary>Computer managers sometimes invite managers to a tournament that they enter themselves.</summary>
    [Fact]
    public void Computer_manager_who_invites_somebody_plays_in_the_tournament()
    {
        QualifyForTournaments();
        ChangeWorld(() => World.TournamentInvitations.InviteByComputer(Ann));

        var cup = Join("Rookie Cup");
        WaitForDraw(cup);

        var inviter = Assert.Single(Game.Send(ApiHelper.GetTournamentInviters(cup.Id)).Inviters);
        Assert.NotNull(World.CupRounds.EntryOf(cup, World.Clubs[inviter.TeamId]));
    }

    [Fact]
    public void Invitation_is_read_once_the_manager_looks_at_the_tournament()
    {
        QualifyForTournaments();
        ChangeWorld(() => World.TournamentInvitations.InviteByComputer(Ann));
        var invitation = Assert.Single(World.Notices.NoticesOf(Ann), IsInvitation);

        int tournamentId = invitation.PageId;
        Game.Send(ApiHelper.GetTournamentFinals(tournamentId));

        Assert.True(invitation.IsRead);
    }

    [Fact]
    public void Manager_who_has_accepted_an_invitation_gets_no_others()
    {
        QualifyForTournaments();
        ChangeWorld(() => World.TournamentInvitations.InviteByComputer(Ann));
        var cup = Join("Rookie Cup"); // accepts the invitation

        ChangeWorld(() => World.TournamentInvitations.InviteByComputer(Ann));

        Assert.Single(Game.Send(ApiHelper.GetTournamentInviters(cup.Id)).Inviters);
        Assert.Single(World.Notices.NoticesOf(Ann), IsInvitation);
    }

    [Fact]
    public void Tournament_invitation_disappears_after_the_draw()
    {
        QualifyForTournaments();
        ChangeWorld(() => World.TournamentInvitations.InviteByComputer(Ann));
        Assert.EndsWith("has invited you", GetCard("Rookie Cup").CustomMessage);

        PreventFurtherInvitations();
        WaitForNextDraw();

        Assert.Equal("", GetCard("Rookie Cup").CustomMessage);
    }

    /// <summary>Waits until the next Rookie Cup should be drawn, even if nobody has entered.</summary>
    void WaitForNextDraw()
    {
        long drawnAt = NextRookieCup.DrawnAt;
        while (World.Now <= drawnAt)
            TestServer.Advance(Hour);
    }

    /// <summary>Computer managers don't invite Ann to the next tournament if she seems to have been away for long.</summary>
    void PreventFurtherInvitations() => ChangeWorld(() => World.Managers.Edit(Ann).SeenAt = 0);
}
