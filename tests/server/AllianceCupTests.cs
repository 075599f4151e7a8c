namespace Vantrel.Server.Tests;

public class AllianceCupTests : ManagerTests
{
    AllianceWorldCupGroupData Group => Game.Ask(ApiHelper.GetAllianceGroupData());

    MatchesData Today => Group.AllianceWorldCupMatchDayData[0];

    SetOrderPageData Lineup => Game.Ask(ApiHelper.AllianceMatchSetOrder(Today.AllianceMatchDayId));

    void Keep(SetOrderPageData page)
    {
        var form = LineupForm.Of(page.MatchOrder, page.SecondBattingMatchOrder);
        form.AllianceMatchDayId = Today.AllianceMatchDayId;
        Assert.Equal("SUCCESS", Game.Ask(ApiHelper.SaveDefaultOrder(form)).Status);
    }

    void Sleep()
    {
        Ground.Clock.Turn(TimeSpan.FromDays(1));
        Ground.Play(TimeSpan.FromMinutes(6));
    }

    Alliance Join()
    {
        var alliance = World.Alliances.Ranking().First(World.Alliances.HasRoom);
        Change(() => World.Alliances.Enter(alliance, Manager));
        return alliance;
    }

    [Fact]
    public void Alliance_cup_is_decided_by_daily_challenges_between_clubs()
    {
        var own = Join();
        Assert.NotEqual("", Game.Ask(ApiHelper.GetAllianceData()).CustomMessage);
        Sleep();
        Assert.Equal(4, Group.GroupAllianceData.Count);
        Assert.Equal((own.Id, "Day 1"), (Today.ParticipantADetails.AllianceId, Today.RoundName));
        Assert.Equal(6, Group.AllianceWorldCupMatchDayData.Count);
        Assert.Equal(World.Clock.Today, World.Clock.DayOf(Group.GroupedSeriesDataList[0].MatchDayStartTime));
        // the groups page of the other cups doesn't show groups of this one
        Assert.Equal("ERROR", Game.Ask(ApiHelper.GetCupGroupData(World.EntriesOfAlliance[own.Id][^1].Id)).Status);

        var task = Game.Dashboard().DashboardCounters.Single(task => task.PrefabPath == PageNames.AllianceMatchDay);
        var call = World.InboxOf[Manager.Id].Single(notice => notice.Page == PageNames.AllianceMatchDay);
        Assert.False(call.IsRead);
        var day = Game.Ask(ApiHelper.GetAlliancePopupData(task.BundleData.IntVals.Single().Value)).AllianceMatchDayDetails;
        Assert.True(call.IsRead);
        Assert.True(day.ParticipantASquadData[0].ShowSetOrder && day.ParticipantASquadData[0].TeamId == Manager.ClubId);
        var other = day.ParticipantBSquadData.Last(club => club.ShowChallenge);
        Assert.Equal(11, Game.Ask(ApiHelper.GetAllianceTeamData(day.AllianceMatchDayId, other.TeamId)).OpponentBattingOrderData.Count);
        int points = day.ParticipantADetails.TotalPoints;
        var played = World.Matches[Game.Ask(ApiHelper.GetChallengeAllianceMatchDay(day.AllianceMatchDayId, other.TeamId)).MatchId];
        Assert.Equal((Manager.ClubId, other.TeamId, MatchStatus.Ended), (played.HomeId, played.AwayId, played.Status));
        Assert.Equal(points + (played.WinnerId == Manager.ClubId ? 1 : 0), Today.ParticipantADetails.TotalPoints);
        Assert.Contains(Game.Ask(ApiHelper.GetAllianceMatchDayMatches(day.AllianceMatchDayId)).Matches, match => match.Id == played.Id);

        // the members who come first can use all extra challenges of the alliance
        Assert.True(Game.Ask(ApiHelper.GetAllianceMatchDayMatches(day.AllianceMatchDayId)).CanChallenge);
        Assert.Equal("Our alliance has 2 extra challenges left today", Next());
        Assert.Equal(PageNames.AllianceMatchDay, CupCards.Meaning(played, Own, World).Page);
        for (int i = 0; i < MatchDays.Extra; i++) Assert.Equal("SUCCESS", Challenge().Status);
        Assert.StartsWith("You have had your challenge", Challenge().Message);
        Assert.False(Game.Ask(ApiHelper.GetAllianceMatchDayMatches(day.AllianceMatchDayId)).CanChallenge);
        Assert.StartsWith("Tomorrow", Next());
        string Next() => CupCards.Meaning(played, Own, World).Next;
        ResponseDataModel Challenge()
        {
            var others = Game.Ask(ApiHelper.GetAlliancePopupData(day.AllianceMatchDayId)).AllianceMatchDayDetails.ParticipantBSquadData;
            return Game.Ask(
                ApiHelper.GetChallengeAllianceMatchDay(day.AllianceMatchDayId, (others.FindLast(club => !club.IsThisAlreadyConquered) ?? others[^1]).TeamId));
        }

        Sleep();
        Assert.Equal("This match day is over.", Challenge().Message);
        Assert.Equal("This match day is over.", Game.Ask(ApiHelper.GetTeamsListForPlayerDonation(day.AllianceMatchDayId)).Message);
        Assert.All(Group.GroupAllianceData, alliance => Assert.Equal((1, 1), (alliance.SeriesPlayed, alliance.Wins + alliance.Loss + alliance.Ties)));
        var before = Group.AllianceWorldCupMatchDayData.Single(one => one.AllianceMatchDayId == day.AllianceMatchDayId);
        Assert.InRange(before.ParticipantBDetails.TotalAttacksUsed + before.ParticipantBDetails.ExtraAttacksUsed, 7, 12);

        Ground.Stop();
        Ground.Start();
        for (int i = 0; i < 4; i++) Sleep();
        var cup = World.CupsOf[(AllianceCup.Kind, 0)].Find(cup => !cup.IsOpen)!;
        Assert.True(cup.IsOver && World.AllianceTable.Find(cup.WinnerId) != null);
        var winner = World.EntriesIn[cup.Id].Single(entry => entry.IsIn);
        Assert.All(winner.Clubs, id => Assert.Contains("alliance_world_cup", World.ClubRecords.Of(World.Clubs[id]).Trophies));
        var last = Game.Ask(ApiHelper.GetAllianceKnockoutData());
        Assert.Equal([1, 2], last.KnockoutMatchDaysList.Select(day => day.SeriesDataList.Count));
        Assert.True(Game.Ask(ApiHelper.GetAllianceData()).TimeLeftToStart > 0);
        Assert.Equal(2, Game.Ask(ApiHelper.AllianceWorldCupOverview()).WorldCupTreeData!.SemiFinals.Count);
    }

    [Fact]
    public void Match_day_task_disappears_when_all_opponents_are_beaten()
    {
        Join();
        Sleep();
        Assert.True(IsAsked());
        int day = Today.AllianceMatchDayId;
        var sides = World.MatchDays.SidesOf(World.MatchDays.Find(day)).OrderByDescending(side => side.Clubs.Contains(Manager.ClubId)).ToList();
        int ally = sides[0].Clubs.First(id => id != Manager.ClubId);
        Change(() => sides[1].Clubs.ForEach(other => World.Matches.Add(new()
        {
            Kind = AllianceCup.Kind, TieId = day, HomeId = ally, AwayId = other, WinnerId = ally, Status = MatchStatus.Ended, StartsAt = World.Now,
        })));
        Assert.False(IsAsked());
        Assert.Equal("All of them are beaten already!", Game.Ask(ApiHelper.GetAlliancePopupData(day)).ChallengeErrorMessage);

        bool IsAsked() => Game.Dashboard().DashboardCounters.Exists(task => task.PrefabPath == PageNames.AllianceMatchDay);
    }

    [Fact]
    public void Finished_match_day_is_decided_in_small_steps_without_blocking_requests()
    {
        Join();
        Sleep();
        int day = Today.AllianceMatchDayId;
        // no manager is online any more, and the world pauses
        Ground.Clock.Turn(TimeSpan.FromMinutes(10));
        lock (World.Gate) while (World.MoveOn(somebodyAsks: false) == TimeSpan.Zero) { }
        Assert.Equal(day, World.Notices.Urgent(Manager)?.PageId);
        Ground.Clock.Turn(TimeSpan.FromDays(1));
        Assert.Null(Game.Ask(ApiHelper.RefreshDashboard()).CurrentUserData.UrgentUniversalNotification.BundleData.IntVals.Find(value => value.Value == day));
        Assert.Equal("Being decided", Today.TimerText);
        // the response says when to request the page again
        Assert.InRange(Today.TimeLeft, 1, 10);
        const int Piece = 2 * (ClubRules.MostMembers + MatchDays.Extra);
        int played = Played();
        for (int second = 0; second < 60; second++)
        {
            int before = Played();
            Ground.Play(TimeSpan.FromSeconds(1));
            Assert.InRange(Played() - before, 0, Piece);
        }
        Assert.NotEqual(day, Today.AllianceMatchDayId);
        Assert.True(Played() > played + Piece);

        int Played() => World.Matches.Count(match => match.Kind == AllianceCup.Kind);
    }

    [Fact]
    public void Former_alliance_member_keeps_a_lineup_but_cannot_challenge_or_lend()
    {
        Join();
        Sleep();
        int day = Today.AllianceMatchDayId;
        Change(() => World.Alliances.Leave(Manager));
        var answer = Game.Ask(ApiHelper.GetAlliancePopupData(day));
        Assert.StartsWith("Only members", answer.ChallengeErrorMessage);
        Assert.DoesNotContain(answer.AllianceMatchDayDetails.ParticipantBSquadData, club => club.ShowChallenge);
        Assert.DoesNotContain(answer.AllianceMatchDayDetails.ParticipantASquadData, club => club.ShowDonate);
        Assert.Contains(answer.AllianceMatchDayDetails.ParticipantASquadData, club => club.TeamId == Manager.ClubId && club.ShowSetOrder);
        Assert.StartsWith("You can only lend players", Game.Ask(ApiHelper.GetTeamsListForPlayerDonation(day)).Message);
    }

    [Fact]
    public void Players_cannot_be_lent_to_a_club_whose_manager_blocked_the_lender()
    {
        Join();
        Sleep();
        var helped = Needy().First();
        Change(() => World.Blocks.Add(World.ManagerOf(helped.TeamId), Manager));
        Assert.DoesNotContain(Needy(), club => club.TeamId == helped.TeamId);

        IEnumerable<ParticipantSquadData> Needy() =>
            Game.Ask(ApiHelper.GetAlliancePopupData(Today.AllianceMatchDayId)).AllianceMatchDayDetails.ParticipantASquadData.Where(club => club.ShowDonate);
    }

    [Fact]
    public void Best_eleven_for_a_match_day_includes_borrowed_players()
    {
        var alliance = Join();
        Sleep();
        var club = Own;
        var entry = World.EntriesOfAlliance[alliance.Id].First(entry => entry.Clubs.Contains(club.Id));
        var buyer = World.Clubs.First(other => !entry.Clubs.Contains(other.Id) && other.PlayerIds.Count > 0);
        Change(() =>
        {
            var sold = Borrow();
            World.Squads.Transfer(sold, World.Clubs[sold.ClubId], buyer);
            // the sold player can't help any more, but another one is borrowed
            Borrow();
        });
        var page = Lineup;
        var borrowed = page.Players.Single(player => player.TeamId != club.Id);
        var best = Game.Ask(ApiHelper.GetDefaultMatchOrderAttributes(-1, page.AvailableLoadFromDefaultOptions[0].Type)).MatchOrder;
        Assert.Contains(best.BattingPositions, place => place.PlayerId == borrowed.Id);
        // the strength that the match day shows includes the borrowed player
        var side = Lineups.Batsmen(best, page.Players);
        var card = Game.Ask(ApiHelper.GetAlliancePopupData(Today.AllianceMatchDayId)).AllianceMatchDayDetails.ParticipantASquadData[0];
        Assert.Equal((club.Id, Rounding.WholeStars(Strength.Of(side).Batting), borrowed.Name), (card.TeamId, card.BattingStars, card.Guest));
        // a newly bought player doesn't replace the borrowed one in the line-up
        var form = LineupForm.Of(best, best);
        form.AllianceMatchDayId = Today.AllianceMatchDayId;
        Game.Ask(ApiHelper.SaveDefaultOrder(form));
        int bought = 0;
        Change(() => bought = new Squads(World).AddYouth(World.Clubs.Change(club), stars: 9, days: 25 * Vantrel.Core.Player.DaysAYear).Id);
        Game.Ask(ApiHelper.IncludePlayer(bought));
        int[] now = [.. Lineup.MatchOrder.BattingOrder];
        Assert.Superset(new HashSet<int> { borrowed.Id, bought }, now.ToHashSet());
        // the notice about the loan leads to the match day
        var news = World.InboxOf[Manager.Id].Last(notice => notice.Message.Contains($"lends you {borrowed.Name}"));
        Assert.Equal((PageNames.AllianceMatchDay, Today.AllianceMatchDayId), (news.Page, news.PageId));

        Cricketer Borrow()
        {
            var lender = entry.Clubs.Select(id => World.Clubs[id]).First(other => other != club && World.Aces.WhyNot(other, entry) == "");
            var player = World.Aces.LendableOf(lender, entry)[0];
            World.Aces.Lend(player, entry, club);
            return player;
        }
    }

    [Fact]
    public void Match_day_lineup_is_kept_separately_from_the_usual_one()
    {
        Join();
        Sleep();
        var page = Lineup;
        page.MatchOrder.CaptainId = page.MatchOrder.BattingPositions[^1].PlayerId;
        Keep(page);
        Assert.Equal(page.MatchOrder.CaptainId, Lineup.MatchOrder.CaptainId);
        Assert.Null(World.Orders.Kept(Own, Orders.Usual));
        Assert.Equal(0, World.Deeds.Today(Manager).Of(Deeds.SetLineup));
    }

    [Fact]
    public void Player_lent_for_a_match_day_returns_to_the_lineup_afterwards()
    {
        var alliance = Join();
        Sleep();
        Keep(Lineup);
        var (club, entry) = (Own, World.EntriesOfAlliance[alliance.Id].First(entry => entry.Clubs.Contains(Own.Id)));
        var lent = World.Aces.LendableOf(club, entry).First(player => Lineup.MatchOrder.BattingOrder.Contains(player.Id));
        Change(() => World.Aces.Lend(lent, entry, World.Aces.ReceiversOf(club, entry).First(to => World.Aces.LendableOf(club, entry, to).Contains(lent))));
        Assert.DoesNotContain(lent.Id, Lineup.MatchOrder.BattingOrder);
        Keep(Lineup);
        Sleep();
        Assert.Contains(lent.Id, Lineup.MatchOrder.BattingOrder);
    }

    [Fact]
    public void Level_knockout_tie_is_reported_as_won_or_lost()
    {
        var own = Join();
        Sleep();
        var entry = World.EntriesOfAlliance[own.Id].Single(entry => World.Cups[entry.CupId].Kind == AllianceCup.Kind);
        var cup = World.Cups[entry.CupId];
        var kind = World.MatchKinds.Of<AllianceCup>().Single();
        var tie = World.TiesIn[(cup.Id, cup.Round)].Single(tie => tie.HomeId == entry.Id || tie.AwayId == entry.Id);
        Change(() =>
        {
            (World.Cups.Change(cup).Round, World.CupTies.Change(tie).HomeWins, tie.AwayWins) = (kind.GroupRounds, 7, 7);
            kind.Decide(cup, tie);
        });
        string news = World.InboxOf[Manager.Id].Select(notice => notice.Message).Single(message => message.Contains("7–7"));
        Assert.StartsWith(tie.WinnerId == entry.Id ? "Won against" : "Lost against", news);
        Assert.EndsWith(CupKind.TieRule, news);
    }
}
