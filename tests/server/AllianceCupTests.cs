namespace Vantrel.Server.Tests;

public class AllianceCupTests : ManagerTests
{
    AllianceCupGroupData Group => Game.Send(ApiHelper.GetAllianceCupGroup());

    AllianceMatchDay Today => Group.MatchDays[0];

    LineupPage Lineup => Game.Send(ApiHelper.GetAllianceMatchLineup(Today.Id));

    void SaveLineup(LineupPage page)
    {
        var form = LineupForm.Of(page.BatFirstOrder, page.BowlFirstOrder);
        form.AllianceMatchDayId = Today.Id;
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.SaveDefaultLineup(form)).Status);
    }

    void StartNextDay()
    {
        TestServer.Clock.Advance(TimeSpan.FromDays(1));
        TestServer.Advance(TimeSpan.FromMinutes(6));
    }

    Alliance JoinAlliance()
    {
        var alliance = World.Alliances.Ranking().First(World.Alliances.HasRoom);
        ChangeWorld(() => World.Alliances.AddMember(alliance, Manager));
        return alliance;
    }

    [Fact]
    public void Alliance_Cup_is_decided_by_daily_challenges_between_clubs()
    {
        var own = JoinAlliance();
        Assert.NotEqual("", Game.Send(ApiHelper.GetAllianceCup()).GroupMessage);
        StartNextDay();
        Assert.Equal(4, Group.GroupAllianceData.Count);
        Assert.Equal((own.Id, "Day 1"), (Today.AllianceADetails.AllianceId, Today.RoundName));
        Assert.Equal(6, Group.MatchDays.Count);
        Assert.Equal(World.Clock.Today, World.Clock.DayOf(Group.FixtureDays[0].MatchDayStartTime));
        // the page that shows the groups of other cups can't show those of the alliance cup
        Assert.Equal("ERROR", Game.Send(ApiHelper.GetCupGroupData(World.EntriesOfAlliance[own.Id][^1].Id)).Status);

        var task = Game.GetDashboard().Tasks.Single(task => task.PageName == PageNames.AllianceMatchDay);
        var dayNotice = World.InboxOf[Manager.Id].Single(notice => notice.Page == PageNames.AllianceMatchDay);
        Assert.False(dayNotice.IsRead);
        var day = Game.Send(ApiHelper.GetAllianceMatchDay(task.PageArguments.IntValues.Single().Value)).MatchDay;
        Assert.True(dayNotice.IsRead);
        Assert.True(day.AllianceAClubs[0].CanSetLineup && day.AllianceAClubs[0].TeamId == Manager.ClubId);
        var other = day.AllianceBClubs.Last(club => club.CanChallenge);
        Assert.Equal(11, Game.Send(ApiHelper.GetAllianceOpponentLineup(day.Id, other.TeamId)).BattingOrder.Count);
        int points = day.AllianceADetails.TotalPoints;
        var played = World.Matches[Game.Send(ApiHelper.ChallengeCupOpponent(day.Id, other.TeamId)).MatchId];
        Assert.Equal((Manager.ClubId, other.TeamId, MatchStatus.Ended), (played.HomeId, played.AwayId, played.Status));
        Assert.Equal(points + (played.WinnerId == Manager.ClubId ? 1 : 0), Today.AllianceADetails.TotalPoints);
        Assert.Contains(Game.Send(ApiHelper.GetAllianceMatchDayMatches(day.Id)).Matches, match =>
            match.Id == played.Id
        );

        // the manager can play again, because the alliance has some extra challenges, which any member may use
        Assert.True(Game.Send(ApiHelper.GetAllianceMatchDayMatches(day.Id)).CanChallenge);
        Assert.Equal("Our alliance has 2 extra challenges left today", Next());
        Assert.Equal(PageNames.AllianceMatchDay, CupCards.DescribeConsequences(played, OwnClub, World).PageName);
        for (int i = 0; i < AllianceMatchDays.ExtraChallenges; i++)
            Assert.Equal("SUCCESS", Challenge().Status);
        Assert.StartsWith("You've used your challenge", Challenge().Message);
        Assert.False(Game.Send(ApiHelper.GetAllianceMatchDayMatches(day.Id)).CanChallenge);
        Assert.StartsWith("We'll know tomorrow", Next());
        string Next() => CupCards.DescribeConsequences(played, OwnClub, World).NextText;
        ApiResponse Challenge()
        {
            var others = Game.Send(ApiHelper.GetAllianceMatchDay(day.Id)).MatchDay.AllianceBClubs;
            return Game.Send(
                ApiHelper.ChallengeCupOpponent(day.Id, (others.FindLast(club => !club.IsBeaten) ?? others[^1]).TeamId)
            );
        }

        StartNextDay();
        Assert.Equal("This match day is over.", Challenge().Message);
        Assert.Equal("This match day is over.", Game.Send(ApiHelper.GetClubsToLendTo(day.Id)).Message);
        Assert.All(Group.GroupAllianceData, alliance =>
            Assert.Equal((1, 1), (alliance.SeriesPlayed, alliance.Wins + alliance.Losses + alliance.Ties))
        );
        var before = Group.MatchDays.Single(one => one.Id == day.Id);
        Assert.InRange(
            before.AllianceBDetails.UsedChallengeCount + before.AllianceBDetails.UsedExtraChallengeCount,
            7,
            12
        );

        TestServer.Stop();
        TestServer.Start();
        for (int i = 0; i < 4; i++)
            StartNextDay();
        var cup = World.CupsOf[(AllianceCup.Kind, 0)].Find(cup => !cup.IsOpen)!;
        Assert.True(cup.IsOver && World.AllianceTable.Find(cup.WinnerId) != null);
        var winner = World.EntriesIn[cup.Id].Single(entry => entry.IsStillIn);
        Assert.All(winner.ClubIds, id =>
            Assert.Contains("alliance_world_cup", World.ClubRecords.Of(World.Clubs[id]).Trophies)
        );
        var last = Game.Send(ApiHelper.GetAllianceCupKnockouts());
        Assert.Equal([1, 2], last.FixtureDays.Select(day => day.Fixtures.Count));
        Assert.True(Game.Send(ApiHelper.GetAllianceCup()).TimeLeftToStart > 0);
        Assert.Equal(2, Game.Send(ApiHelper.GetAllianceCupOverview()).Tree!.SemiFinals.Count);
    }

    [Fact]
    public void Match_day_task_disappears_when_all_opponents_are_beaten()
    {
        JoinAlliance();
        StartNextDay();
        Assert.True(IsAsked());
        int day = Today.Id;
        var sides = World
            .AllianceMatchDays.SidesOf(World.AllianceMatchDays.Find(day))
            .OrderByDescending(side => side.ClubIds.Contains(Manager.ClubId))
            .ToList();
        int ally = sides[0].ClubIds.First(id => id != Manager.ClubId);
        ChangeWorld(() =>
            sides[1]
                .ClubIds.ForEach(other =>
                    World.Matches.Add(
                        new()
                        {
                            Kind = AllianceCup.Kind,
                            TieId = day,
                            HomeId = ally,
                            AwayId = other,
                            WinnerId = ally,
                            Status = MatchStatus.Ended,
                            StartsAt = World.Now,
                        }
                    )
                )
        );
        Assert.False(IsAsked());
        Assert.Equal("They've all been beaten already!", Game.Send(ApiHelper.GetAllianceMatchDay(day)).WhyNotChallenge);

        bool IsAsked() => Game.GetDashboard().Tasks.Exists(task => task.PageName == PageNames.AllianceMatchDay);
    }

    [Fact]
    public void Finished_match_day_is_decided_in_small_steps_without_blocking_requests()
    {
        JoinAlliance();
        StartNextDay();
        int day = Today.Id;
        // no manager is online any more, so the world pauses
        TestServer.Clock.Advance(TimeSpan.FromMinutes(10));
        lock (World.Gate)
            while (World.RunDueTasks(isRequested: false) == TimeSpan.Zero) { }
        Assert.Equal(day, World.Notices.Urgent(Manager)?.PageId);
        TestServer.Clock.Advance(TimeSpan.FromDays(1));
        Assert.Null(
            Game.Send(ApiHelper.RefreshDashboard())
                .CurrentUserData.UrgentNotification.PageArguments.IntValues.Find(value => value.Value == day)
        );
        Assert.Equal("Being decided", Today.TimerText);
        // the response says when to request the page again
        Assert.InRange(Today.TimeLeft, 1, 10);
        const int Piece = 2 * (ClubRules.MaxAllianceMembers + AllianceMatchDays.ExtraChallenges);
        int played = Played();
        for (int second = 0; second < 60; second++)
        {
            int before = Played();
            TestServer.Advance(TimeSpan.FromSeconds(1));
            Assert.InRange(Played() - before, 0, Piece);
        }
        Assert.NotEqual(day, Today.Id);
        Assert.True(Played() > played + Piece);

        int Played() => World.Matches.Count(match => match.Kind == AllianceCup.Kind);
    }

    [Fact]
    public void Former_alliance_member_keeps_a_lineup_but_cannot_challenge_or_lend()
    {
        JoinAlliance();
        StartNextDay();
        int day = Today.Id;
        ChangeWorld(() => World.Alliances.Leave(Manager));
        var answer = Game.Send(ApiHelper.GetAllianceMatchDay(day));
        Assert.StartsWith("Only members", answer.WhyNotChallenge);
        Assert.DoesNotContain(answer.MatchDay.AllianceBClubs, club => club.CanChallenge);
        Assert.DoesNotContain(answer.MatchDay.AllianceAClubs, club => club.CanLendTo);
        Assert.Contains(answer.MatchDay.AllianceAClubs, club => club.TeamId == Manager.ClubId && club.CanSetLineup);
        Assert.StartsWith("You can only lend players", Game.Send(ApiHelper.GetClubsToLendTo(day)).Message);
    }

    [Fact]
    public void Players_cannot_be_lent_to_a_club_whose_manager_blocked_the_lender()
    {
        JoinAlliance();
        StartNextDay();
        var helped = Needy().First();
        ChangeWorld(() => World.Blocks.Add(World.ManagerOf(helped.TeamId), Manager));
        Assert.DoesNotContain(Needy(), club => club.TeamId == helped.TeamId);

        IEnumerable<MatchDayClub> Needy() =>
            Game.Send(ApiHelper.GetAllianceMatchDay(Today.Id)).MatchDay.AllianceAClubs.Where(club => club.CanLendTo);
    }

    [Fact]
    public void Best_eleven_for_a_match_day_includes_borrowed_players()
    {
        var alliance = JoinAlliance();
        StartNextDay();
        var club = OwnClub;
        var entry = World.EntriesOfAlliance[alliance.Id].First(entry => entry.ClubIds.Contains(club.Id));
        var buyer = World.Clubs.First(other => !entry.ClubIds.Contains(other.Id) && other.PlayerIds.Count > 0);
        ChangeWorld(() =>
        {
            var sold = Borrow();
            World.Squads.Transfer(sold, World.Clubs[sold.ClubId], buyer);
            // a borrowed player who is sold can't help any more, so the club borrows another
            Borrow();
        });
        var page = Lineup;
        var borrowed = page.Players.Single(player => player.TeamId != club.Id);
        var best = Game.Send(ApiHelper.GetDefaultLineup(-1, page.LoadableLineupTypes[0].Type)).BatFirstOrder;
        Assert.Contains(best.BattingPositions, place => place.PlayerId == borrowed.Id);
        // the strength that the match day shows includes the borrowed player
        var side = AutoLineup.Batsmen(best, page.Players);
        var card = Game.Send(ApiHelper.GetAllianceMatchDay(Today.Id)).MatchDay.AllianceAClubs[0];
        Assert.Equal(
            (club.Id, Rounding.WholeStars(Strength.Of(side).Batting), borrowed.Name),
            (card.TeamId, card.BattingStars, card.GuestPlayerName)
        );
        // a newly bought player doesn't replace the borrowed one in the line-up
        var form = LineupForm.Of(best, best);
        form.AllianceMatchDayId = Today.Id;
        Game.Send(ApiHelper.SaveDefaultLineup(form));
        int bought = 0;
        ChangeWorld(() =>
            bought = new Squads(World)
                .AddYouth(World.Clubs.Edit(club), stars: 9, days: 25 * Vantrel.Core.Player.DaysAYear)
                .Id
        );
        Game.Send(ApiHelper.AddPlayerToLineups(bought));
        int[] order = [.. Lineup.BatFirstOrder.BattingOrder];
        Assert.Superset(new HashSet<int> { borrowed.Id, bought }, order.ToHashSet());
        // the notice about the loan leads to the match day
        var news = World.InboxOf[Manager.Id].Last(notice => notice.Message.Contains($"has lent you {borrowed.Name}"));
        Assert.Equal((PageNames.AllianceMatchDay, Today.Id), (news.Page, news.PageId));

        Cricketer Borrow()
        {
            var lender = entry
                .ClubIds.Select(id => World.Clubs[id])
                .First(other => other != club && World.GuestPlayers.WhyNotLend(other, entry) == "");
            var player = World.GuestPlayers.LendableOf(lender, entry)[0];
            World.GuestPlayers.Lend(player, entry, club);
            return player;
        }
    }

    [Fact]
    public void Match_day_lineup_is_kept_separately_from_the_usual_one()
    {
        JoinAlliance();
        StartNextDay();
        var page = Lineup;
        page.BatFirstOrder.CaptainId = page.BatFirstOrder.BattingPositions[^1].PlayerId;
        SaveLineup(page);
        Assert.Equal(page.BatFirstOrder.CaptainId, Lineup.BatFirstOrder.CaptainId);
        Assert.Null(World.Lineups.Find(OwnClub, Lineups.Usual));
        Assert.Equal(0, World.Actions.Today(Manager).CountOf(Actions.SetLineup));
    }

    [Fact]
    public void Player_lent_for_a_match_day_returns_to_the_lineup_afterwards()
    {
        var alliance = JoinAlliance();
        StartNextDay();
        SaveLineup(Lineup);
        var club = OwnClub;
        var entry = World.EntriesOfAlliance[alliance.Id].First(entry => entry.ClubIds.Contains(OwnClub.Id));
        var lent = World
            .GuestPlayers.LendableOf(club, entry)
            .First(player => Lineup.BatFirstOrder.BattingOrder.Contains(player.Id));
        ChangeWorld(() =>
            World.GuestPlayers.Lend(
                lent,
                entry,
                World
                    .GuestPlayers.ReceiversOf(club, entry)
                    .First(to => World.GuestPlayers.LendableOf(club, entry, to).Contains(lent))
            )
        );
        Assert.DoesNotContain(lent.Id, Lineup.BatFirstOrder.BattingOrder);
        SaveLineup(Lineup);
        StartNextDay();
        Assert.Contains(lent.Id, Lineup.BatFirstOrder.BattingOrder);
    }

    [Fact]
    public void Knockout_tie_that_ends_level_is_reported_as_won_or_lost()
    {
        var own = JoinAlliance();
        StartNextDay();
        var entry = World.EntriesOfAlliance[own.Id].Single(entry => World.Cups[entry.CupId].Kind == AllianceCup.Kind);
        var cup = World.Cups[entry.CupId];
        var kind = World.MatchKinds.Of<AllianceCup>().Single();
        var tie = World.TiesIn[(cup.Id, cup.Round)].Single(tie => tie.HomeId == entry.Id || tie.AwayId == entry.Id);
        ChangeWorld(() =>
        {
            World.Cups.Edit(cup).Round = kind.GroupRounds;
            World.CupTies.Edit(tie).HomeWins = 7;
            tie.AwayWins = 7;
            kind.OnTieCompleted(cup, tie);
        });
        string news = World
            .InboxOf[Manager.Id]
            .Select(notice => notice.Message)
            .Single(message => message.Contains("7–7"));
        Assert.StartsWith(tie.WinnerId == entry.Id ? "Won against" : "Lost to", news);
        Assert.EndsWith(CupKind.TieRule, news);
    }
}
