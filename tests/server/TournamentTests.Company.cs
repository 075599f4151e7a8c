/*
 * Plays whole tournament stories on a test server, from invitations and entry through the draw to
 * places, prizes and trophies. Each test calls EnterPyramid first and then works on two levels:
 * requests sent through Game act as the club's manager would, while direct edits of World set up
 * the other managers and the passing of time. The edits take effect together in ChangeWorld or are
 * followed by World.Commit before a page is read. Time moves on only through TestServer, so a test
 * has to advance it until the cup closes before it can check anything that depends on the draw.
 */
namespace Vantrel.Server.Tests;

/// <summary>Tests invitations to tournaments.</summary>
public partial class TournamentTests
{
    /// <summary>
    /// Skills are left as they are, so the club may finish anywhere. The test therefore reads the
    /// final place first and derives the expected prize, popup and trophy from it.
    /// </summary>
    [Fact]
    public void Invited_managers_join_a_tournament_and_its_final_place_earns_a_prize()
    {
        EnterPyramid();
        var cup = Join("Rookie Cup");
        var invitees = Game.Send(ApiHelper.GetTournamentInvitees(cup.Id, 0));
        var candidates = invitees.Invitees;
        Assert.NotEmpty(candidates);
        Assert.False(invitees.HasMore, "A league fits on one page");
        // The number -1 stands for the upcoming tournament, as on the button of a club's page. The
        // answers aren't checked here because computer managers may decline.
        foreach (var manager in candidates)
            Game.Send(ApiHelper.InviteToTournament(-1, manager.Id, "from_team_page"));
        // The club's own entry is subtracted, which leaves the guests. At least one must have
        // accepted, and with eight places there can be no more than seven.
        int joinedCount = World.EntriesIn[cup.Id].Count - 1;
        Assert.InRange(joinedCount, 1, Tournaments.ClubCount - 1);
        string headerText = Game.Send(ApiHelper.GetTournament(cup.Id)).EntrantsText;
        // The header must name exactly the guests who have entered, so a manager who declined but
        // was named would break the equality.
        Assert.Equal(joinedCount, candidates.Count(manager => headerText.Contains(manager.UserName)));
        // The first candidate has been invited already, so a second invitation is refused whether
        // that manager accepted or declined.
        Assert.Equal("ERROR", Game.Send(ApiHelper.InviteToTournament(cup.Id, candidates[0].Id, "")).Status);
        var guest = candidates.Find(manager => headerText.Contains(manager.UserName))!;
        Assert.Equal(
            $"{guest.UserName} has already entered.",
            Game.Send(ApiHelper.InviteToTournament(cup.Id, guest.Id, "")).Message
        );

        // Advances by an hour of the world at a time, so that the clock stops soon after the draw
        // and the first match is still ahead for the checks of the lineup page.
        while (cup.IsOpen)
            TestServer.Advance(day / 24);
        Assert.Equal(Tournaments.ClubCount, World.EntriesIn[cup.Id].Count);
        var tree = Game.Send(ApiHelper.GetTournamentFinals(cup.Id));
        // Stage 1 is the time before the draw, so the quarter-finals of eight clubs are stage 2.
        Assert.Equal((2, 2), (tree.TournamentStageNumber, tree.UserStageNumber));
        Assert.True(tree.NextMatch.Involves(Club.Id));
        Assert.Equal(11, Game.Send(ApiHelper.GetTournamentPlayers(cup.Id)).Players.Count);

        // This object is kept because its IsRead is checked again after the cup, and its Id finds
        // the same notice in the answers of the API.
        var draw = World
            .Notices.NoticesOf(Manager)
            .Find(notice => notice.Message.StartsWith("We start the Rookie Cup"))!;
        Assert.Equal(PageNames.Lineup, GetNotice().PageName);
        // The first match begins within half a day of the draw, and from then on the same notice
        // leads to the match instead of the lineup.
        TestServer.Advance(day / 2);
        Assert.Equal(PageNames.Match, GetNotice().PageName);
        PlayToEnd(cup);
        Assert.True(draw.IsRead, "Whom the club would meet first is news after the cup");
        int place = CupRounds.FinalRankOf(cup, World.CupRounds.EntryOf(cup, Club)!);
        // Losers of quarter-finals share place 5 and fall into the last case, so they get 15,000.
        int prize = place switch
        {
            1 => 150_000,
            2 => 75_000,
            3 => 37_500,
            _ => 15_000,
        };
        var list = Game.Send(ApiHelper.GetTournaments());
        Assert.Equal((prize, 500_000), (list.MoneyWonThisSeason, list.SeasonMoneyLimit));
        Assert.Equal(World.Clubs[cup.WinnerId].Name, list.LatestWinners.Single().TeamName);
        Assert.NotEmpty(Game.Send(ApiHelper.GetTournament(cup.Id)).Gains.AchievementGains);
        Assert.Contains(World.Notices.NoticesOf(Manager), notice => notice.Message.Contains("Rookie Cup"));
        // Only the first three places get a popup. With place 5 the expected value is false, and a
        // popup with the prize of 15,000 would fail the test.
        Assert.Equal(
            place <= 3,
            Game.Send(ApiHelper.GetPopups())
                .PopupList.Exists(popup => popup.Type == PopupKind.CupEnd && popup.CupResult.RewardsData.Money == prize)
        );
        Assert.Equal(place == 1, Game.Send(ApiHelper.GetTeamPage(Club.Id)).OtherTrophiesData.Contains("rookie_cup"));
        Assert.Contains(Game.Send(ApiHelper.GetTeamPage(cup.WinnerId)).OtherTrophiesData, code => code == "rookie_cup");

        Notification GetNotice() =>
            Game.Send(ApiHelper.GetNotifications(0)).Notifications.Single(notice => notice.Id == draw.Id);
    }

    /// <summary>
    /// Two managers invite the same one, who enters and may then name a single inviter for the
    /// reward.
    /// </summary>
    [Fact]
    public void Invited_manager_can_reward_one_inviter_once()
    {
        EnterPyramid();
        var own = Manager;
        var cup = Join("Rookie Cup");
        var inviters = World
            .Leagues[Club.LeagueId]
            .Table.Select(standing => World.ManagerOf(standing.ClubId))
            .Where(manager => manager != own)
            .Take(2)
            .ToList();
        // Joining was a way to get the cup. The entry is removed again because a manager who has
        // entered can't be invited, and the reward is offered only after entering.
        World.CupEntries.Remove(World.CupRounds.EntryOf(cup, World.Clubs[own.ClubId])!);
        foreach (var inviter in inviters)
        {
            // Only a person's invitation is urgent, and FindLatestUrgent below relies on that. The
            // inviter also needs the reputation and the Glintcoins to enter the cup before
            // inviting.
            World.Managers.Edit(inviter).IsComputer = false;
            inviter.Glintcoins = 10;
            inviter.Reputation = 1000;
            World.CupRounds.Enter(cup, inviter);
            World.TournamentInvitations.Invite(inviter, own);
        }
        World.Commit();
        Assert.False(Page().CanRewardInviter);
        Assert.Contains("has invited you to join the Rookie Cup", World.Notices.FindLatestUrgent(own)!.Message);
        // Both have invited the manager, and the card names the later one.
        Assert.Equal($"{inviters[1].Name} has invited you", GetCard("Rookie Cup").CustomMessage);

        Game.Send(ApiHelper.EnterTournament(cup.Id));
        Assert.True(Page().CanRewardInviter);
        var listedInviters = Game.Send(ApiHelper.GetTournamentInviters(cup.Id)).Inviters;
        Assert.Equal(inviters.ConvertAll(inviter => inviter.Id), listedInviters.ConvertAll(inviter => inviter.Id));
        Game.Send(ApiHelper.RewardInviter(cup.Id, inviters[1].Id));
        Assert.Equal("ERROR", Game.Send(ApiHelper.RewardInviter(cup.Id, inviters[0].Id)).Status);
        // Both began with 10 Glintcoins and paid 2 to enter. The second inviter got 1 as the
        // reward: 10 - 2 = 8 and 10 - 2 + 1 = 9.
        Assert.Equal([8, 9], inviters.ConvertAll(inviter => inviter.Glintcoins));
        Assert.False(Page().CanRewardInviter);
        foreach (var inviter in inviters)
            World.Managers.Edit(inviter).IsComputer = true;
        World.Commit();

        TournamentOverviewData Page() => Game.Send(ApiHelper.GetTournament(cup.Id));
    }

    /// <summary>
    /// Checks first that an invitation goes away with its host, then that a friend who leaves and
    /// enters again creates no Glintcoins.
    /// </summary>
    [Fact]
    public void Leaving_a_tournament_withdraws_invitations_and_earns_friends_nothing()
    {
        EnterPyramid();
        var own = Manager;
        var cup = Join("Rookie Cup");
        var friend = World
            .Leagues[Club.LeagueId]
            .Table.Select(standing => World.ManagerOf(standing.ClubId))
            .First(manager => manager != own);
        ChangeWorld(() =>
        {
            World.Managers.Edit(friend).IsComputer = false;
            friend.Reputation = 1000;
            friend.Glintcoins = 10;
        });
        Game.Send(ApiHelper.InviteToTournament(cup.Id, friend.Id, ""));
        Assert.Contains(own, World.TournamentInvitations.HostsOf(friend, cup));

        // A club usually plays in one tournament at a time, so entering this cup takes it out of
        // the Rookie Cup. That must remove both the invitation and the friend's notice of it.
        Join("Rising Cup");
        Assert.DoesNotContain(World.Notices.NoticesOf(friend), notice =>
            notice.Message.Contains("has invited you to join")
        );
        Assert.Empty(World.TournamentInvitations.HostsOf(friend, cup));

        Join("Rookie Cup");
        ComeAndThank();
        // The total is taken after the first entry, when the fee has been paid. The sum of both
        // managers is compared, not each balance, because a reward for the host is deducted from
        // the fee that the friend gets back.
        int total = own.Glintcoins + friend.Glintcoins;
        ChangeWorld(() => World.CupRounds.Withdraw(World.CupRounds.EntryOf(cup, World.Clubs[friend.ClubId])!));
        ComeAndThank();
        Assert.Equal(total, own.Glintcoins + friend.Glintcoins);
        ChangeWorld(() => World.Managers.Edit(friend).IsComputer = true);

        void ComeAndThank() =>
            ChangeWorld(() =>
            {
                World.CupRounds.Enter(cup, friend);
                World.TournamentInvitations.Thank(friend, cup, own.Id);
            });
    }

    /// <summary>
    /// One friend is able to enter and opens a second tournament to the club, while the other is
    /// kept out, first by level and then by division.
    /// </summary>
    [Fact]
    public void Tournament_pages_help_friends_enter_the_same_tournament()
    {
        EnterPyramid();
        var own = Manager;
        var club = Club;
        var cup = Join("Rookie Cup");
        var friends = World
            .Leagues[Club.LeagueId]
            .Table.Select(standing => World.ManagerOf(standing.ClubId))
            .Where(manager => manager != own)
            .Take(2)
            .ToList();
        foreach (var friend in friends)
        {
            World.Managers.Edit(friend).IsComputer = false;
            // Both directions are set, so that the two managers follow each other.
            World.Friendships.Follow(own, friend);
            World.Friendships.Follow(friend, own);
        }
        var early = friends[0];
        var late = friends[1];
        // With such skills the club isn't knocked out soon, so it is still busy in the first cup
        // when it turns to the second.
        foreach (var player in World.PlayersOf(club))
            World.Cricketers.Edit(player).ScaleSkills(20);
        early.Reputation = 1000;
        early.Glintcoins = 100;
        World.Commit();
        while (cup.IsOpen)
            TestServer.Advance(day / 24);
        // the club still plays in this cup, and nobody has entered the next one yet
        Assert.Contains("One tournament at a time", Kind.WhyNotEnter(club, World.CupRounds.NextCupOf(Kind)));

        // A friend in the next cup is what lets the club enter a second tournament, so this has to
        // come before EnterTournament.
        ChangeWorld(() => World.CupRounds.Enter(World.CupRounds.NextCupOf(Kind), early));
        Assert.Equal(
            $"{early.Name} is in it",
            Game.Send(ApiHelper.GetTournaments())
                .TournamentCards.Single(card => card.CanRegister && card.TournamentTitle == "Rookie Cup")
                .CustomMessage
        );
        // NextCupOf must still give the cup that the friend has entered, so no time passes between
        // the two entries.
        var next = World.Cups[Game.Send(ApiHelper.EnterTournament(World.CupRounds.NextCupOf(Kind).Id)).TournamentId];
        Assert.Equal([early.ClubId, club.Id], World.EntriesIn[next.Id].ConvertAll(entry => entry.ClubId));

        var tree = Game.Send(ApiHelper.GetTournamentFinals(next.Id));
        // Two of the eight places are taken, which leaves 6.
        Assert.Equal(($"With {early.Name}", "6"), (tree.TournamentDescription, tree.TournamentCard.SlotsLeftText));

        // the other friend can't enter: at first, their manager level is too low, and later, their division is too high
        // for this cup
        Assert.StartsWith($"{late.Name} can join you from manager level 6", Missing());
        // Raising the reputation removes the first obstacle, so that the note can only be about
        // the division.
        ChangeWorld(() =>
        {
            World.Managers.Edit(late).Reputation = 1000;
            var league = World.Pyramid.LeaguesOf(4)[0];
            World.LeaguePlaces.Swap(World.Clubs[late.ClubId], World.LeaguePlaces.ReplaceableClubs(league)[0]);
        });
        Assert.Equal($"{late.Name} can't enter the Rookie Cup, but the Masters Cup is open to you all.", Missing());

        // a manager in two tournaments gets separate news about each. Only the results of several teams in the same cup
        // are combined
        while (next.IsOpen)
            TestServer.Advance(day / 24);
        Assert.DoesNotContain(Game.GetDashboard().Tasks, task => task.Title.Contains("teams"));
        PlayToEnd(next);
        Assert.DoesNotContain(World.Notices.NoticesOf(own), notice => notice.Message.Contains("teams"));
        foreach (var friend in friends)
            World.Managers.Edit(friend).IsComputer = true;
        World.Commit();

        string Missing() => Game.Send(ApiHelper.GetTournamentInvitees(next.Id, 0)).MissingFriendsNote;
    }

    /// <summary>
    /// Follows an invitation by a computer manager until after the draw, when the host must be
    /// among the clubs that play.
    /// </summary>
    [Fact]
    public void Computer_manager_invites_a_free_manager_to_a_tournament()
    {
        EnterPyramid();
        World.TournamentInvitations.InviteByComputer(Manager);
        World.Commit();
        // an invitation from a computer manager isn't urgent: only a person's invitation may interrupt a match
        Assert.Equal(
            0,
            World
                .Notices.NoticesOf(Manager)
                .Single(notice => notice.Message.Contains("has invited you to join the Rookie Cup"))
                .UrgentUntil
        );

        // Entering accepts the invitation. That is why the second call of InviteByComputer below
        // must add no other inviter.
        var cup = Join("Rookie Cup");
        Game.Send(ApiHelper.GetTournamentFinals(cup.Id));
        Assert.True(
            World.Notices.NoticesOf(Manager).Single(notice => notice.Message.Contains("has invited you to join")).IsRead
        );
        World.TournamentInvitations.InviteByComputer(Manager);
        var host = Assert.Single(Game.Send(ApiHelper.GetTournamentInviters(cup.Id)).Inviters);
        while (cup.IsOpen)
            TestServer.Advance(day / 24);
        Assert.NotNull(World.CupRounds.EntryOf(cup, World.Clubs[host.TeamId]));
        Assert.DoesNotContain(World.Notices.NoticesOf(Manager), notice =>
            !notice.IsRead && notice.Message.Contains("has invited you to join")
        );
    }

    [Fact]
    public void Tournament_invitation_disappears_after_the_day_of_the_draw()
    {
        EnterPyramid();
        World.TournamentInvitations.InviteByComputer(Manager);
        World.Commit();
        var card = GetCard("Rookie Cup");
        Assert.EndsWith("has invited you", card.CustomMessage);
        // Makes the manager seem to have been away for long, so that computer managers send no
        // invitation to the next cup, which would fill the message again.
        Manager.SeenAt = 0;
        // Waits for the planned time instead of IsOpen, since nobody has to have entered this cup.
        // The loop ends only once the clock is past DrawnAt.
        for (long draw = World.Cups[card.TournamentId].DrawnAt; World.Now <= draw; )
            TestServer.Advance(day / 24);
        Assert.Equal("", GetCard("Rookie Cup").CustomMessage);
    }
}
