namespace Vantrel.Server.Tests;

/// <summary>Tests how managers get together in a tournament, and what its pages tell them.</summary>
public sealed class TournamentInvitationTests : TournamentManagerTests
{
    Cup NextRookieCup => World.CupRounds.NextCupOf(Kind);

    void MakeFriends(Manager other) => ChangeWorld(() => World.Friendships.MakeFriends(Ann, other, "the moon"));

    static bool IsInvitation(Notice notice) => notice.Message.Contains("has invited you to join the Rookie Cup");

    [Fact]
    public void Some_computer_managers_accept_an_invitation_to_a_tournament()
    {
        const int UpcomingTournament = -1;
        LeaveQualifiers();
        var cup = Join("Rookie Cup");
        var page = Game.Send(ApiHelper.GetTournamentInvitees(cup.Id, 0));
        Assert.False(page.HasMore, "A league fits on one page");

        foreach (var manager in page.Invitees)
            Game.Send(ApiHelper.InviteToTournament(UpcomingTournament, manager.Id, "from_team_page"));

        int joinedCount = World.EntriesIn[cup.Id].Count - 1;
        Assert.InRange(joinedCount, 1, Tournaments.ClubCount - 1);
        string entrants = Game.Send(ApiHelper.GetTournament(cup.Id)).EntrantsText;
        var joined = page.Invitees.FindAll(manager => entrants.Contains(manager.UserName));
        Assert.Equal(joinedCount, joined.Count);

        // nobody can be invited twice
        Game.ExpectRefusal(ApiHelper.InviteToTournament(cup.Id, page.Invitees[0].Id, ""));
        Game.ExpectRefusal(
            ApiHelper.InviteToTournament(cup.Id, joined[0].Id, ""),
            $"{joined[0].UserName} has already entered."
        );
    }

    [Fact]
    public void Tournament_page_shows_the_clubs_first_match_after_the_draw()
    {
        const int QuarterFinalStage = 2;
        LeaveQualifiers();
        var cup = Join("Rookie Cup");

        WaitForDraw(cup);

        Assert.Equal(Tournaments.ClubCount, World.EntriesIn[cup.Id].Count);
        var tree = Game.Send(ApiHelper.GetTournamentFinals(cup.Id));
        Assert.Equal(QuarterFinalStage, tree.TournamentStageNumber);
        Assert.Equal(QuarterFinalStage, tree.UserStageNumber);
        Assert.True(tree.NextMatch.Involves(AnnsClub.Id));
        Assert.Equal(11, Game.Send(ApiHelper.GetTournamentPlayers(cup.Id)).Players.Count);
    }

    [Fact]
    public void Notice_of_the_draw_leads_to_the_lineup_until_the_match_begins()
    {
        LeaveQualifiers();
        var cup = Join("Rookie Cup");
        WaitForDraw(cup);
        var notice = World.Notices.NoticesOf(Ann).Find(other => other.Message.StartsWith("We start the Rookie Cup"))!;
        Assert.Equal(PageNames.Lineup, GetLinkedPage());

        TestServer.Advance(Day / 2);
        Assert.Equal(PageNames.Match, GetLinkedPage());

        // after the cup, the first opponent is no longer news
        PlayToEnd(cup);
        Assert.True(notice.IsRead);

        string GetLinkedPage() =>
            Game.Send(ApiHelper.GetNotifications(0)).Notifications.Single(other => other.Id == notice.Id).PageName;
    }

    [Theory]
    [InlineData(1, 150_000)]
    [InlineData(5, 15_000)]
    public void Final_place_in_a_tournament_earns_a_prize(int place, int prize)
    {
        const string Trophy = "rookie_cup";
        LeaveQualifiers();
        float skillFactor = place == 1 ? 20 : .05f;
        ChangeWorld(() =>
        {
            foreach (var player in World.PlayersOf(AnnsClub))
                World.Cricketers.Edit(player).ScaleSkills(skillFactor);
        });

        var cup = Join("Rookie Cup");
        PlayToEnd(cup);

        Assert.Equal(place, GetFinalPlace(cup));
        var list = Game.Send(ApiHelper.GetTournaments());
        Assert.Equal(prize, list.MoneyWonThisSeason);
        Assert.Equal(500_000, list.SeasonMoneyLimit);
        Assert.Equal(World.Clubs[cup.WinnerId].Name, Assert.Single(list.LatestWinners).TeamName);
        Assert.NotEmpty(Game.Send(ApiHelper.GetTournament(cup.Id)).Gains.AchievementGains);
        Assert.Contains(World.Notices.NoticesOf(Ann), notice => notice.Message.Contains("Rookie Cup"));

        // only semi-finalists get a popup, and only the winner a trophy
        bool hasPopup = Game.Send(ApiHelper.GetPopups())
            .PopupList.Exists(popup => popup.Type == PopupKind.CupEnd && popup.CupResult.RewardsData.Money == prize);
        Assert.Equal(place == 1, hasPopup);
        Assert.Equal(place == 1, Game.Send(ApiHelper.GetTeamPage(AnnsClub.Id)).OtherTrophiesData.Contains(Trophy));
        Assert.Contains(Trophy, Game.Send(ApiHelper.GetTeamPage(cup.WinnerId)).OtherTrophiesData);
    }

    [Fact]
    public void Invited_manager_can_reward_one_inviter_once()
    {
        const int RookieCupFee = 2;
        LeaveQualifiers();
        var inviters = CreateNeighbours(count: 2);
        var cup = NextRookieCup;
        ChangeWorld(() =>
        {
            foreach (var inviter in inviters)
            {
                PrepareForTournaments(inviter, glintcoins: 10);
                World.CupRounds.Enter(cup, inviter);
                World.TournamentInvitations.Invite(inviter, Ann);
            }
        });
        Assert.False(CanRewardInviter());
        Assert.Contains("has invited you to join the Rookie Cup", World.Notices.FindLatestUrgent(Ann)!.Message);
        Assert.Equal($"{inviters[1].Name} has invited you", GetCard("Rookie Cup").CustomMessage);

        Join("Rookie Cup");
        Assert.True(CanRewardInviter());
        var listedInviters = Game.Send(ApiHelper.GetTournamentInviters(cup.Id)).Inviters;
        Assert.Equal(inviters.Select(inviter => inviter.Id), listedInviters.Select(inviter => inviter.Id));

        Game.ExpectSuccess(ApiHelper.RewardInviter(cup.Id, inviters[1].Id));
        Game.ExpectRefusal(ApiHelper.RewardInviter(cup.Id, inviters[0].Id));
        Assert.False(CanRewardInviter());
        Assert.Equal(10 - RookieCupFee, inviters[0].Glintcoins);
        Assert.Equal(10 - RookieCupFee + TournamentInvitations.Reward, inviters[1].Glintcoins);

        bool CanRewardInviter() => Game.Send(ApiHelper.GetTournament(cup.Id)).CanRewardInviter;
    }

    [Fact]
    public void Leaving_a_tournament_withdraws_the_managers_invitations()
    {
        LeaveQualifiers();
        var rookieCup = Join("Rookie Cup");
        var friend = CreateNeighbours(count: 1)[0];
        ChangeWorld(() => PrepareForTournaments(friend));
        Game.ExpectSuccess(ApiHelper.InviteToTournament(rookieCup.Id, friend.Id, ""));
        Assert.Contains(Ann, World.TournamentInvitations.HostsOf(friend, rookieCup));
        Assert.Contains(World.Notices.NoticesOf(friend), IsInvitation);

        Join("Rising Cup");

        Assert.Empty(World.TournamentInvitations.HostsOf(friend, rookieCup));
        Assert.DoesNotContain(World.Notices.NoticesOf(friend), IsInvitation);
    }

    /// <summary>Inviters get a reward from the server. Friends could share it if they repeated the invitation.</summary>
    [Fact]
    public void Friends_earn_nothing_by_entering_the_same_tournament_again()
    {
        LeaveQualifiers();
        var cup = Join("Rookie Cup");
        var friend = CreateNeighbours(count: 1)[0];
        ChangeWorld(() =>
        {
            PrepareForTournaments(friend);
            World.TournamentInvitations.Invite(Ann, friend);
        });
        EnterAndRewardAnn();
        int glintcoins = Ann.Glintcoins + friend.Glintcoins;

        ChangeWorld(() => World.CupRounds.Withdraw(World.CupRounds.EntryOf(cup, World.Clubs[friend.ClubId])!));
        EnterAndRewardAnn();

        Assert.Equal(glintcoins, Ann.Glintcoins + friend.Glintcoins);

        void EnterAndRewardAnn() =>
            ChangeWorld(() =>
            {
                World.CupRounds.Enter(cup, friend);
                World.TournamentInvitations.Thank(friend, cup, Ann.Id);
            });
    }

    /// <summary>Otherwise, the club can play in only one tournament at a time.</summary>
    [Fact]
    public void Manager_can_enter_a_second_tournament_in_which_a_friend_plays()
    {
        LeaveQualifiers();
        var friend = CreateNeighbours(count: 1)[0];
        MakeFriends(friend);
        ChangeWorld(() =>
        {
            PrepareForTournaments(friend);
            // makes sure that Ann's club isn't knocked out of the first tournament
            foreach (var player in World.PlayersOf(AnnsClub))
                World.Cricketers.Edit(player).ScaleSkills(20);
        });
        WaitForDraw(Join("Rookie Cup"));
        var secondCup = NextRookieCup;
        Assert.Contains("One tournament at a time", Kind.WhyNotEnter(AnnsClub, secondCup));

        ChangeWorld(() => World.CupRounds.Enter(secondCup, friend));
        var card = Game.Send(ApiHelper.GetTournaments())
            .TournamentCards.Single(card => card.TournamentId == secondCup.Id);
        Assert.True(card.CanRegister);
        Assert.Equal($"{friend.Name} is in it", card.CustomMessage);
        Game.ExpectSuccess(ApiHelper.EnterTournament(secondCup.Id));

        Assert.Equal([friend.ClubId, AnnsClub.Id], World.EntriesIn[secondCup.Id].Select(entry => entry.ClubId));
        var page = Game.Send(ApiHelper.GetTournamentFinals(secondCup.Id));
        Assert.Equal($"With {friend.Name}", page.TournamentDescription);
        Assert.Equal($"{Tournaments.ClubCount - 2}", page.TournamentCard.SlotsLeftText);

        // the home page and the notices combine only the results of several teams in the same cup, such as "our teams I
        // and II"
        WaitForDraw(secondCup);
        var tasks = Game.GetDashboard().Tasks;
        Assert.NotEmpty(tasks);
        Assert.DoesNotContain(tasks, task => task.Title.Contains("teams"));
        PlayToEnd(secondCup);
        var notices = World.Notices.NoticesOf(Ann);
        Assert.NotEmpty(notices);
        Assert.DoesNotContain(notices, notice => notice.Message.Contains("teams"));
    }

    [Fact]
    public void Invitation_page_says_why_a_friend_cannot_enter()
    {
        LeaveQualifiers();
        var cup = Join("Rookie Cup");
        var friend = CreateNeighbours(count: 1)[0];
        MakeFriends(friend);

        ChangeWorld(() => World.Managers.Edit(friend).Reputation = Reputations.PointsOf(5));
        Assert.StartsWith($"{friend.Name} can join you from manager level 6", GetNote());

        ChangeWorld(() =>
        {
            PrepareForTournaments(friend);
            var higherLeague = World.Pyramid.LeaguesOf(4)[0];
            World.LeaguePlaces.Swap(World.Clubs[friend.ClubId], World.LeaguePlaces.ReplaceableClubs(higherLeague)[0]);
        });
        Assert.Equal($"{friend.Name} can't enter the Rookie Cup, but the Masters Cup is open to you all.", GetNote());

        string GetNote() => Game.Send(ApiHelper.GetTournamentInvitees(cup.Id, 0)).MissingFriendsNote;
    }

    [Fact]
    public void Computer_manager_who_invites_somebody_plays_in_the_tournament()
    {
        LeaveQualifiers();
        ChangeWorld(() => World.TournamentInvitations.InviteByComputer(Ann));
        var invitation = Assert.Single(World.Notices.NoticesOf(Ann), IsInvitation);
        Assert.False(invitation.UrgentUntil > 0, "Only a person's invitation may interrupt a match");

        var cup = Join("Rookie Cup");
        Game.Send(ApiHelper.GetTournamentFinals(cup.Id));
        Assert.True(invitation.IsRead);

        // nobody else invites a manager who has already entered
        ChangeWorld(() => World.TournamentInvitations.InviteByComputer(Ann));
        var inviter = Assert.Single(Game.Send(ApiHelper.GetTournamentInviters(cup.Id)).Inviters);

        WaitForDraw(cup);
        Assert.NotNull(World.CupRounds.EntryOf(cup, World.Clubs[inviter.TeamId]));
        Assert.DoesNotContain(World.Notices.NoticesOf(Ann), notice => !notice.IsRead && IsInvitation(notice));
    }

    [Fact]
    public void Tournament_invitation_disappears_after_the_draw()
    {
        LeaveQualifiers();
        ChangeWorld(() => World.TournamentInvitations.InviteByComputer(Ann));
        var card = GetCard("Rookie Cup");
        Assert.EndsWith("has invited you", card.CustomMessage);

        // computer managers don't invite a manager who has been away for long to the next tournament
        ChangeWorld(() => World.Managers.Edit(Ann).SeenAt = 0);
        long draw = World.Cups[card.TournamentId].DrawnAt;
        while (World.Now <= draw)
            TestServer.Advance(Hour);

        Assert.Equal("", GetCard("Rookie Cup").CustomMessage);
    }
}
