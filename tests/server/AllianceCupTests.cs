namespace Vantrel.Server.Tests;

/// <summary>
/// Tests the alliance cup. On each match day, the clubs of one alliance challenge those of another, and every win earns
/// the alliance a point.
/// </summary>
public class AllianceCupTests : ManagerTests
{
    AllianceCupGroupData Group => Game.Send(ApiHelper.GetAllianceCupGroup());

    AllianceMatchDay Today => Group.MatchDays[0];

    LineupPage Lineup => Game.Send(ApiHelper.GetAllianceMatchLineup(Today.Id));

    void SaveLineup(MatchOrder battingFirst, MatchOrder bowlingFirst)
    {
        var form = LineupForm.Of(battingFirst, bowlingFirst);
        form.AllianceMatchDayId = Today.Id;
        Game.ExpectSuccess(ApiHelper.SaveDefaultLineup(form));
    }

    void StartNextDay()
    {
        TestServer.Clock.Advance(TimeSpan.FromDays(1));
        TestServer.Advance(TimeSpan.FromMinutes(6));
    }

    Alliance JoinAlliance()
    {
        var alliance = World.Alliances.RankAlliances().First(World.Alliances.HasRoom);
        ChangeWorld(() => World.Alliances.AddMember(alliance, Manager));
        return alliance;
    }

    /// <summary>Joins an alliance, and advances to the first match day of the cup.</summary>
    Alliance StartCup()
    {
        var alliance = JoinAlliance();
        StartNextDay();
        return alliance;
    }

    /// <summary>The clubs that play for the alliance in the cup.</summary>
    CupEntry EntryOf(Alliance alliance) =>
        World.EntriesOfAlliance[alliance.Id].First(entry => entry.ClubIds.Contains(OwnClub.Id));

    AllianceMatchDayPage GetMatchDayPage(int day) => Game.Send(ApiHelper.GetAllianceMatchDay(day));

    /// <summary>Challenges a club of the other alliance, if possible one that nobody has beaten yet.</summary>
    CupChallengeResponse ChallengeOpponent(int day)
    {
        var opponents = GetMatchDayPage(day).MatchDay.AllianceBClubs;
        var opponent = opponents.FindLast(club => !club.IsBeaten) ?? opponents[^1];
        return Game.Send(ApiHelper.ChallengeCupOpponent(day, opponent.TeamId));
    }

    [Fact]
    public void Alliance_cup_begins_with_groups_of_four_alliances()
    {
        var own = JoinAlliance();
        Assert.NotEqual("", Game.Send(ApiHelper.GetAllianceCup()).GroupMessage);

        StartNextDay();

        var group = Group;
        Assert.Equal(4, group.GroupAllianceData.Count);
        // each alliance in the group meets each of the others once
        Assert.Equal(6, group.MatchDays.Count);
        Assert.Equal("Day 1", Today.RoundName);
        Assert.Equal(own.Id, Today.AllianceADetails.AllianceId);
        Assert.Equal(World.Clock.Today, World.Clock.DayOf(group.FixtureDays[0].MatchDayStartTime));
        // the page that shows the groups of other cups can't show those of the alliance cup
        Game.ExpectRefusal(ApiHelper.GetCupGroupData(World.EntriesOfAlliance[own.Id][^1].Id));
    }

    [Fact]
    public void Home_page_and_inbox_lead_the_manager_to_the_match_day()
    {
        StartCup();
        var task = Game.GetDashboard().Tasks.Single(task => task.PageName == PageNames.AllianceMatchDay);
        var notice = World.InboxOf[Manager.Id].Single(notice => notice.Page == PageNames.AllianceMatchDay);
        Assert.False(notice.IsRead);

        var matchDay = GetMatchDayPage(task.PageArguments.IntValues.Single().Value).MatchDay;

        Assert.True(notice.IsRead);
        var firstClub = matchDay.AllianceAClubs[0];
        Assert.Equal(Manager.ClubId, firstClub.TeamId);
        Assert.True(firstClub.CanSetLineup);
    }

    [Fact]
    public void Challenge_is_played_at_once_and_a_win_earns_the_alliance_a_point()
    {
        StartCup();
        var day = GetMatchDayPage(Today.Id).MatchDay;
        int pointsBefore = day.AllianceADetails.TotalPoints;
        int opponent = day.AllianceBClubs.Last(club => club.CanChallenge).TeamId;
        var opponentLineup = Game.Send(ApiHelper.GetAllianceOpponentLineup(day.Id, opponent));
        Assert.Equal(11, opponentLineup.BattingOrder.Count);

        var response = Game.Send(ApiHelper.ChallengeCupOpponent(day.Id, opponent));

        var match = World.Matches[response.MatchId];
        Assert.Equal(MatchStatus.Ended, match.Status);
        Assert.Equal(Manager.ClubId, match.HomeId);
        Assert.Equal(opponent, match.AwayId);
        int pointsWon = match.WinnerId == Manager.ClubId ? 1 : 0;
        Assert.Equal(pointsBefore + pointsWon, Today.AllianceADetails.TotalPoints);
        var matchesOfDay = Game.Send(ApiHelper.GetAllianceMatchDayMatches(day.Id)).Matches;
        Assert.Contains(matchesOfDay, other => other.Id == match.Id);
    }

    /// <summary>Each club has one challenge a day. The alliance has some extra ones, which any member may use.</summary>
    [Fact]
    public void Manager_can_use_the_extra_challenges_of_the_alliance()
    {
        StartCup();
        int day = Today.Id;
        var firstMatch = World.Matches[ChallengeOpponent(day).MatchId];
        Assert.True(CanChallenge());
        Assert.Equal("Our alliance has 2 extra challenges left today", DescribeConsequences().NextText);
        Assert.Equal(PageNames.AllianceMatchDay, DescribeConsequences().PageName);

        for (int i = 0; i < AllianceMatchDays.ExtraChallenges; i++)
            Assert.Equal(ResponseStatus.Success, ChallengeOpponent(day).Status);

        Assert.False(CanChallenge());
        Assert.StartsWith("You've used your challenge", ChallengeOpponent(day).Message);
        Assert.StartsWith("We'll know tomorrow", DescribeConsequences().NextText);

        bool CanChallenge() => Game.Send(ApiHelper.GetAllianceMatchDayMatches(day)).CanChallenge;
        MatchConsequences DescribeConsequences() => CupCards.DescribeConsequences(firstMatch, OwnClub, World);
    }

    [Fact]
    public void Match_day_is_decided_when_the_next_day_begins()
    {
        StartCup();
        int firstDay = Today.Id;

        StartNextDay();

        const string IsOver = "This match day is over.";
        Assert.Equal(IsOver, ChallengeOpponent(firstDay).Message);
        Assert.Equal(IsOver, Game.Send(ApiHelper.GetClubsToLendTo(firstDay)).Message);
        Assert.All(Group.GroupAllianceData, alliance =>
        {
            Assert.Equal(1, alliance.SeriesPlayed);
            Assert.Equal(1, alliance.Wins + alliance.Losses + alliance.Ties);
        });
        // the computer managers of the other alliance have used their challenges: 7 to 10 members, and 2 extra ones
        var opponents = Group.MatchDays.Single(day => day.Id == firstDay).AllianceBDetails;
        Assert.InRange(opponents.UsedChallengeCount + opponents.UsedExtraChallengeCount, 7, 12);
    }

    [Fact]
    public void Alliance_cup_is_won_after_six_days_despite_a_server_restart()
    {
        const int Days = 6;
        StartCup();
        for (int day = 2; day <= Days; day++)
        {
            if (day == 3)
            {
                TestServer.Stop();
                TestServer.Start();
            }
            StartNextDay();
        }

        var cup = World.CupsOf[(AllianceCup.Kind, 0)].Find(cup => !cup.IsOpen)!;
        Assert.True(cup.IsOver);
        Assert.NotNull(World.AllianceTable.Find(cup.WinnerId));
        var winner = World.EntriesIn[cup.Id].Single(entry => entry.IsStillIn);
        Assert.NotEmpty(winner.ClubIds);
        Assert.All(winner.ClubIds, id =>
            Assert.Contains("alliance_world_cup", World.ClubRecords.GetOrCreateBook(World.Clubs[id]).Trophies)
        );
        var knockouts = Game.Send(ApiHelper.GetAllianceCupKnockouts());
        Assert.Equal([1, 2], knockouts.FixtureDays.Select(day => day.Fixtures.Count));
        Assert.Equal(2, Game.Send(ApiHelper.GetAllianceCupOverview()).Tree!.SemiFinals.Count);
        Assert.True(Game.Send(ApiHelper.GetAllianceCup()).TimeLeftToStart > 0);
    }

    [Fact]
    public void Match_day_task_disappears_when_all_opponents_are_beaten()
    {
        StartCup();
        Assert.True(HasTask());
        int day = Today.Id;
        var sides = World.AllianceMatchDays.SidesOf(World.AllianceMatchDays.Find(day)).ToList();
        var ownSide = sides.Single(side => side.ClubIds.Contains(Manager.ClubId));
        var otherSide = sides.Single(side => side != ownSide);
        int ally = ownSide.ClubIds.First(id => id != Manager.ClubId);

        ChangeWorld(() =>
        {
            foreach (int opponent in otherSide.ClubIds)
                World.Matches.Add(
                    new()
                    {
                        Kind = AllianceCup.Kind,
                        TieId = day,
                        HomeId = ally,
                        AwayId = opponent,
                        WinnerId = ally,
                        Status = MatchStatus.Ended,
                        StartsAt = World.Now,
                    }
                );
        });

        Assert.False(HasTask());
        Assert.Equal("They've all been beaten already!", GetMatchDayPage(day).WhyNotChallenge);

        bool HasTask() => Game.GetDashboard().Tasks.Exists(task => task.PageName == PageNames.AllianceMatchDay);
    }

    [Fact]
    public void Finished_match_day_is_decided_in_small_steps_without_blocking_requests()
    {
        // the most matches that may be played in one second
        const int MaxStep = 2 * (ClubRules.MaxAllianceMembers + AllianceMatchDays.ExtraChallenges);
        StartCup();
        int day = Today.Id;
        // no manager is online any more, so the world pauses
        TestServer.Clock.Advance(TimeSpan.FromMinutes(10));
        lock (World.Gate)
            while (World.RunDueTasks(isRequested: false) == TimeSpan.Zero) { }
        Assert.Equal(day, World.Notices.FindLatestUrgent(Manager)?.PageId);

        TestServer.Clock.Advance(TimeSpan.FromDays(1));

        var urgentNotice = Game.Send(ApiHelper.RefreshDashboard()).CurrentUserData.UrgentNotification;
        Assert.DoesNotContain(urgentNotice.PageArguments.IntValues, value => value.Value == day);
        Assert.Equal("Being decided", Today.TimerText);
        // the response says when to request the page again
        Assert.InRange(Today.TimeLeft, 1, 10);

        int countBefore = CountMatches();
        for (int second = 0; second < 60; second++)
        {
            int count = CountMatches();
            TestServer.Advance(TimeSpan.FromSeconds(1));
            Assert.InRange(CountMatches() - count, 0, MaxStep);
        }
        Assert.NotEqual(day, Today.Id);
        Assert.True(CountMatches() > countBefore + MaxStep);

        int CountMatches() => World.Matches.Count(match => match.Kind == AllianceCup.Kind);
    }

    [Fact]
    public void Former_alliance_member_keeps_a_lineup_but_cannot_challenge_or_lend()
    {
        StartCup();
        int day = Today.Id;

        ChangeWorld(() => World.Alliances.Leave(Manager));

        var page = GetMatchDayPage(day);
        Assert.StartsWith("Only members", page.WhyNotChallenge);
        Assert.DoesNotContain(page.MatchDay.AllianceBClubs, club => club.CanChallenge);
        Assert.DoesNotContain(page.MatchDay.AllianceAClubs, club => club.CanLendTo);
        var ownClub = page.MatchDay.AllianceAClubs.Single(club => club.TeamId == Manager.ClubId);
        Assert.True(ownClub.CanSetLineup);
        Assert.StartsWith("You can only lend players", Game.Send(ApiHelper.GetClubsToLendTo(day)).Message);
    }

    [Fact]
    public void Players_cannot_be_lent_to_a_club_whose_manager_blocked_the_lender()
    {
        StartCup();
        int borrower = GetPossibleBorrowers().First();

        ChangeWorld(() => World.Blocks.Add(World.ManagerOf(borrower), Manager));

        Assert.DoesNotContain(borrower, GetPossibleBorrowers());

        IEnumerable<int> GetPossibleBorrowers() =>
            GetMatchDayPage(Today.Id).MatchDay.AllianceAClubs.Where(club => club.CanLendTo).Select(club => club.TeamId);
    }

    /// <summary>Another club of the alliance lends the manager's club a player for the match day.</summary>
    Cricketer BorrowPlayer(CupEntry entry)
    {
        var lender = entry
            .ClubIds.Select(id => World.Clubs[id])
            .First(other => other != OwnClub && World.GuestPlayers.WhyNotLend(other, entry) == "");
        var player = World.GuestPlayers.LendableOf(lender, entry)[0];
        ChangeWorld(() => World.GuestPlayers.Lend(player, entry, OwnClub));
        return player;
    }

    [Fact]
    public void Best_eleven_and_strength_for_a_match_day_include_the_borrowed_player()
    {
        var entry = EntryOf(StartCup());

        var borrowed = BorrowPlayer(entry);

        var page = Lineup;
        var best = Game.Send(ApiHelper.GetDefaultLineup(-1, page.LoadableLineupTypes[0].Type)).BatFirstOrder;
        Assert.Contains(best.BattingPositions, place => place.PlayerId == borrowed.Id);
        var eleven = AutoLineup.ChooseBatsmen(best, page.Players);
        var ownClub = GetMatchDayPage(Today.Id).MatchDay.AllianceAClubs[0];
        Assert.Equal(OwnClub.Id, ownClub.TeamId);
        Assert.Equal(borrowed.Name, ownClub.GuestPlayerName);
        Assert.Equal(Rounding.ToWholeStars(Strength.Of(eleven).Batting), ownClub.BattingStars);
        // the notice about the loan leads to the match day
        var notice = World.InboxOf[Manager.Id].Last(one => one.Message.Contains($"has lent you {borrowed.Name}"));
        Assert.Equal(PageNames.AllianceMatchDay, notice.Page);
        Assert.Equal(Today.Id, notice.PageId);
    }

    [Fact]
    public void Club_can_borrow_another_player_if_the_first_one_is_sold()
    {
        var entry = EntryOf(StartCup());
        var buyer = World.Clubs.First(club => !entry.ClubIds.Contains(club.Id) && club.PlayerIds.Count > 0);
        var sold = BorrowPlayer(entry);
        ChangeWorld(() => World.Squads.Transfer(sold, World.Clubs[sold.ClubId], buyer));

        var next = BorrowPlayer(entry);

        var borrowed = Lineup.Players.Single(player => player.TeamId != OwnClub.Id);
        Assert.Equal(next.Id, borrowed.Id);
    }

    [Fact]
    public void Newly_bought_player_does_not_replace_the_borrowed_one_in_the_lineup()
    {
        var borrowed = BorrowPlayer(EntryOf(StartCup()));
        var page = Lineup;
        var best = Game.Send(ApiHelper.GetDefaultLineup(-1, page.LoadableLineupTypes[0].Type)).BatFirstOrder;
        SaveLineup(best, best);

        Cricketer bought = null!;
        ChangeWorld(() =>
            bought = World.Squads.AddYouth(World.Clubs.Edit(OwnClub), stars: 9, days: 25 * Core.Player.DaysAYear)
        );
        Game.Send(ApiHelper.AddPlayerToLineups(bought.Id));

        var order = Lineup.BatFirstOrder.BattingOrder;
        Assert.Contains(bought.Id, order);
        Assert.Contains(borrowed.Id, order);
    }

    [Fact]
    public void Match_day_lineup_is_kept_separately_from_the_usual_one()
    {
        StartCup();
        var page = Lineup;
        int captain = page.BatFirstOrder.BattingPositions[^1].PlayerId;
        page.BatFirstOrder.CaptainId = captain;

        SaveLineup(page.BatFirstOrder, page.BowlFirstOrder);

        Assert.Equal(captain, Lineup.BatFirstOrder.CaptainId);
        Assert.Null(World.Lineups.Find(OwnClub, Lineups.Usual));
        Assert.Equal(0, World.Actions.Today(Manager).CountOf(Actions.SetLineup));
    }

    [Fact]
    public void Player_lent_for_a_match_day_returns_to_the_lineup_afterwards()
    {
        var entry = EntryOf(StartCup());
        var page = Lineup;
        SaveLineup(page.BatFirstOrder, page.BowlFirstOrder);
        var lent = World
            .GuestPlayers.LendableOf(OwnClub, entry)
            .First(player => page.BatFirstOrder.BattingOrder.Contains(player.Id));
        var borrower = World
            .GuestPlayers.ReceiversOf(OwnClub, entry)
            .First(club => World.GuestPlayers.LendableOf(OwnClub, entry, club).Contains(lent));

        ChangeWorld(() => World.GuestPlayers.Lend(lent, entry, borrower));

        page = Lineup;
        Assert.DoesNotContain(lent.Id, page.BatFirstOrder.BattingOrder);
        SaveLineup(page.BatFirstOrder, page.BowlFirstOrder);

        StartNextDay();

        Assert.Contains(lent.Id, Lineup.BatFirstOrder.BattingOrder);
    }

    [Fact]
    public void Knockout_tie_that_ends_level_is_reported_as_won_or_lost()
    {
        const int Wins = 7;
        var own = StartCup();
        var entry = World.EntriesOfAlliance[own.Id].Single(entry => World.Cups[entry.CupId].Kind == AllianceCup.Kind);
        var cup = World.Cups[entry.CupId];
        var kind = World.MatchKinds.Of<AllianceCup>().Single();
        var tie = World.TiesIn[(cup.Id, cup.Round)].Single(tie => tie.HomeId == entry.Id || tie.AwayId == entry.Id);

        ChangeWorld(() =>
        {
            // the first round after those of the groups is a knockout round
            World.Cups.Edit(cup).Round = kind.GroupRounds;
            World.CupTies.Edit(tie).HomeWins = Wins;
            tie.AwayWins = Wins;
            kind.OnTieCompleted(cup, tie);
        });

        var news = World.InboxOf[Manager.Id].Select(notice => notice.Message);
        string result = news.Single(message => message.Contains($"{Wins}–{Wins}"));
        Assert.StartsWith(tie.WinnerId == entry.Id ? "Won against" : "Lost to", result);
        Assert.EndsWith(CupKind.TieRule, result);
    }
}
