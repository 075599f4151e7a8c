/*
 * Checks pages for members by asking the API as a client would and comparing the answers with the
 * world's own data or with other pages. The constructor makes the manager a member before each
 * test, because xUnit creates a new instance for every one. Tests then either play for a while or
 * write records straight into the world inside Change, and send requests through Game. Steps
 * within a test build on each other: later assertions rely on matches being forgotten, seasons
 * moved on or membership ended earlier in the same test.
 */
namespace Vantrel.Server.Tests;

/// <summary>Tests the rankings, the archive and the press office, which only members can use.</summary>
public sealed class MembersRoomsTests : ManagerTests
{
    /// <summary>
    /// Passed to the API to leave a filter open. In the table of rankings below, it also marks
    /// those whose total isn't compared with another page.
    /// </summary>
    const int All = -1;

    public MembersRoomsTests() => Join(Manager);

    /// <summary>
    /// MemberUntil is a time in seconds on the world's clock, so this lasts about eleven and a half
    /// days from now. Only the given manager joins; one created by SignUp stays without membership.
    /// </summary>
    void Join(Manager manager) => Change(() => World.Managers.Change(manager).MemberUntil = World.Clock.Unix + 1_000_000);

    [Fact]
    public void Rankings_agree_with_the_figures_on_other_pages()
    {
        Ground.Play(TimeSpan.FromHours(1.5));
        var page = Game.Ask(ApiHelper.TeamPageUrl(Own.Id)).Team;
        // Pairs each ranking with the club's figure from its team page or from the world. Stars
        // are rounded to a whole number first, so 7.6 would be compared as 8.
        foreach (var (key, own) in new[]
        {
            ("top_batting_lineup", int.Parse($"{page.BattingStars:0}")), ("top_bowling_lineup", int.Parse($"{page.BowlingStars:0}")),
            ("top_stadium", page.Stadium.Capacity),
            ("top_fan_club", page.FanClubSize),
            ("top_tsi", World.SquadOf(Own).Sum(player => player.SkillIndex)), ("top_salary", (int)World.Bank.SalariesOf(Own)), ("top_keeper", All),
            ("top_fielding_side", All),
        })
        {
            var ranking = Game.Ask(ApiHelper.GetNearestStats(key)).Results;
            Assert.Equal((50, Own.Id), (ranking.Leaderboard.Count, ranking.UserData!.Team.Id));
            // Only the totals are compared, so clubs with equal totals may come in either order.
            Assert.Equal(ranking.Leaderboard.Select(club => club.Total).OrderDescending(), ranking.Leaderboard.Select(club => club.Total));
            // the ranking shows the clubs closest to the manager's, and the oldest ones are far from a new one
            Assert.DoesNotContain(ranking.Leaderboard, club => club.Team.Id == 1);
            if (own != All) Assert.Equal(own, ranking.UserData.Total);
            Assert.NotEmpty(Game.Ask(ApiHelper.GetLeagueRankingStats(All, key)).DivisionStats);
        }
        foreach (string craft in new[] { "Batsman", "Bowlers", "Seamer", "Spinner" })
        {
            // Ages are in days, with 70 to a year, so the limits are 1400 and 1680.
            var best = Game.Ask(ApiHelper.GetPlayerRankingStats(All, All, 20 * 70, 24 * 70, craft)).Players;
            Assert.NotEmpty(best);
            // The upper limit includes the whole year: a player aged 24 years and 69 days, which
            // is 1749 days, still belongs to the result.
            Assert.All(best, one => Assert.InRange(one.Player.Age, 20 * 70, 25 * 70 - 1));
        }

        var wins = Game.Ask(ApiHelper.GetUserStats(All, All, "match_win")).UserStats;
        Assert.Equal(Wins(wins[0].Team.Id), wins[0].TotalPoints);
        // Single also fails if the manager's club is missing from the list or appears twice.
        Assert.Equal(Wins(Own.Id), wins.Single(one => one.Team.Id == Own.Id).TotalPoints);
        foreach (string key in new[] { "player_level_pop", "invitee_level_up", "transfer", "CONTINUOUS_LOGIN_15_DAYS", "forum_like", "facebook_friends" })
            Assert.Contains(Game.Ask(ApiHelper.GetUserStats(All, All, key)).UserStats, one => one.Team.Id == Own.Id);

        // Adds up home and away wins over all seasons on the club's records page, a separate
        // request from the ranking that it checks.
        int Wins(int clubId) => Game.Ask(ApiHelper.GetTeamRecords(clubId)).ManagerRecordDetails.Sum(season => season.HomeWins + season.AwayWins);
    }

    [Fact]
    public void Every_ranking_filter_option_has_results()
    {
        var options = Game.Ask(ApiHelper.GetStatisticsDropdownOptions());
        // An option's ID differs from the numeral in its name, so requests must pass the ID.
        Assert.Equal(("Division I", 2), (options.Divisions[0].Value, options.Divisions[0].Id));
        foreach (var division in options.Divisions)
        {
            Assert.NotEmpty(Game.Ask(ApiHelper.GetLeagueRankingStats(division.Id, "top_tsi")).DivisionStats);
            Assert.NotEmpty(Game.Ask(ApiHelper.GetTeamRankingStats("top_tsi", division.Id, All, All, All)).TeamStats.Leaderboard);
        }
        Assert.All(options.Regions, region =>
            Assert.NotEmpty(Game.Ask(ApiHelper.GetTeamRankingStats("top_tsi", All, All, All, region.Id)).TeamStats.Leaderboard));
        // 1 selects managers who have no level yet
        int RankAmong(int level) => Game.Ask(ApiHelper.GetTeamRankingStats("top_tsi", All, level, All, All)).TeamStats.UserRank;
        // Here -1 is an answer, not a filter: the club has no rank among managers of that level.
        // The test's manager is therefore found under 2 and not under 1.
        Assert.Equal((-1, true), (RankAmong(1), RankAmong(2) > 0));
        Assert.All(options.PitchTypes, pitch => Assert.NotEmpty(Game.Ask(ApiHelper.GetPlayerRankingStats(All, pitch.Id, All, All, "Batsman")).Players));
    }

    /// <summary>The statistics remain when the individual sales are deleted.</summary>
    [Fact]
    public void Transfer_statistics_balance_purchases_and_sales_of_clubs()
    {
        Change(() =>
        {
            var (seller, player) = (World.Clubs[1], World.Cricketers[World.Clubs[1].PlayerIds[0]]);
            // The price is above 2,147,483,647, so the test fails if an amount or a difference is
            // cut to 32 bits on the way.
            World.TransferHistory.Enter(player, seller.Id, to: 2, price: 3_000_000_000);
            World.TransferHistory.Enter(player, from: 2, to: 0, price: 5);
            for (int i = 0; i < 700; i++) World.TransferHistory.Enter(World.Cricketers[World.Clubs[3].PlayerIds[0]], from: 3, to: 0, price: 1);
            World.TransferHistory.PassDay();
            Assert.Equal(3_000_000_000, World.SalesOfPlayer[player.Id].Single(sale => sale.ToClubId != 0).Amount);
        });
        var sales = Game.Ask(ApiHelper.GetTransferStats(All, "difference_desc")).TransferStats;
        // Sales to 0 don't count. Otherwise club 2 would stand at -2,999,999,995 after its sale
        // for 5, and club 3 would be listed for its 700 sales.
        Assert.Equal([(1, 1, 3_000_000_000), (2, 2, -3_000_000_000)], sales.Select(one => (one.Rank, one.Team.Id, one.Difference)));
        Assert.Equal(2, Game.Ask(ApiHelper.GetTransferStats(All, "players_bought_desc")).TransferStats[0].Team.Id);
        // Only the calendar moves on. Two seasons later, the same sales no longer appear in the
        // statistics.
        Change(() => World.Calendars.Change(World.Calendar).Season += 2);
        Assert.Empty(Game.Ask(ApiHelper.GetTransferStats(All, "difference_desc")).TransferStats);
    }

    [Fact]
    public void Club_history_has_one_entry_per_season()
    {
        var club = World.Clubs[World.Pyramid.Of(1)[0].Table[0].ClubId];
        Change(() =>
        {
            var book = World.ClubBooks.Change(World.ClubRecords.Of(club));
            // Season 1 gets two entries, which the page must join into one text in the order they
            // were added. The divisions run 9, 8, 2, 1, and each entry followed by a lower number
            // reads as promoted.
            book.Seasons.AddRange([new() { Season = 1, Division = 9, Place = 1 }, new() { Season = 1, Division = 8, Place = 2 }]);
            book.Seasons.AddRange([new() { Season = 2, Division = 2, Place = 3, CupPlace = 1 }, new() { Season = 3, Division = 1, Place = 4, CupPlace = 2 }]);
            // Season 3 is added two times, to show that repeated wins of a cup are merged into
            // "twice".
            foreach (int season in new[] { 1, 3, 3 }) book.Cups.Add(new() { Season = season, Place = 1, Cup = "Legends Cup" });
        });
        Assert.Equal(
            [
                ("Season 3", "4th in the Vantrel Premier, 2nd in its cup. Won the Legends Cup twice"),
                ("Season 2", "3rd in Division II, won its cup, promoted"),
                ("Season 1", "1st in the qualifiers, promoted. 2nd in Division VIII, promoted. Won the Legends Cup"),
            ],
            Game.Ask(ApiHelper.TeamClubHistory(club.Id)).ClubHistory.Select(entry => (entry.SecondData, entry.FirstData)));
    }

    [Fact]
    public void Player_archive_keeps_performances_after_matches_are_deleted()
    {
        Ground.Play(TimeSpan.FromHours(1));
        // Taking the player with the most runs gives the sums below something to compare.
        var player = World.Cricketers[Own.PlayerIds.MaxBy(id => World.Cricketers[id].Season.Runs)];
        int runs = player.Season.Runs, season = World.Calendar.Season;
        var matches = Game.Ask(ApiHelper.GetPerformanceHistory(player.Id, All));
        Assert.Equal((season, runs), (matches.SeasonId, matches.LeaguePerformances.Sum(match => match.RunsScored)));
        Assert.All(matches.LeaguePerformances, match => Assert.True(match.Match.Id > 0 && match.Match.IsOf(Own.Id)));
        var league = World.Leagues[Own.LeagueId];
        // Closes the player's statistics before the league's season goes up. The request without a
        // season must still return the closed one.
        Change(() =>
        {
            World.Statistics.Close(player, league);
            World.Leagues.Change(league).Season++;
        });
        Assert.Equal(season, Game.Ask(ApiHelper.GetPerformanceHistory(player.Id, All)).SeasonId);

        // Forgets the club matches up to and including this season. The performances keep their
        // runs, but their match ID becomes 0 because there is no match left to open.
        Change(() => World.ClubMatches.ForgetBefore(season + 1));
        var kept = Game.Ask(ApiHelper.GetPerformanceHistory(player.Id, season)).LeaguePerformances;
        Assert.Equal(runs, kept.Sum(match => match.RunsScored));
        Assert.All(kept, match => Assert.Equal(0, match.Match.Id));
        // The archived performances come from the match book, so they disappear once it forgets
        // the season too.
        Change(() => World.MatchBook.ForgetBefore(season + 1));
        Assert.Empty(Game.Ask(ApiHelper.GetPerformanceHistory(player.Id, season)).LeaguePerformances);
    }

    [Fact]
    public void Followers_can_read_press_releases_until_they_are_removed()
    {
        int own = Own.Id;
        // This manager follows the club but hasn't joined, so he may read releases and not write
        // them.
        var other = SignUp();
        other.Ask(ApiHelper.FollowRequest(own));
        Assert.Equal(AnswerStatus.Error, other.Ask(ApiHelper.NewPressRelease("No", "member")).Status);
        Assert.Equal(AnswerStatus.Error, Game.Ask(ApiHelper.NewPressRelease(" ", "Blank")).Status);
        Assert.Equal(AnswerStatus.Error, Game.Ask(ApiHelper.NewPressRelease("Long", new string('x', 2001))).Status);
        foreach (string title in new[] { "One", "Two", "Three" })
            Assert.Equal(AnswerStatus.Success, Game.Ask(ApiHelper.NewPressRelease(title, "Some news")).Status);
        // Three releases have been accepted, so a fourth is refused. The blank and the overlong
        // one before them didn't use up any of that number.
        Assert.Equal(AnswerStatus.Error, Game.Ask(ApiHelper.NewPressRelease("Four", "Too much")).Status);
        Assert.Equal(["Three", "Two", "One"], other.Ask(ApiHelper.PressReleaseActivity(own)).PressReleasesList.Select(release => release.Title));

        // The last notice belongs to "Three", the newest release, and its PageId is the ID by
        // which the release is read, reported and removed.
        var notice = World.Inbox.Last(notice => notice.Page == PageNames.PressRelease);
        var read = other.Ask(ApiHelper.GetPressReleaseData(notice.PageId));
        Assert.Equal(("Three", "Leeds Lions"), (read.PressRelease!.Title, read.Team.Name));
        // Authors can't report their own release, but a reader can.
        Assert.Equal(AnswerStatus.Error, Game.Ask(ApiHelper.ReportPressRelease(notice.PageId)).Status);
        other.Ask(ApiHelper.ReportPressRelease(notice.PageId));
        // The order takes the release's ID with a P in front, such as P12 for release 12.
        Change(() => Assert.Equal("Done.", World.PublicTexts.Orders.Single(order => order.Name == "remove").Do($"P{notice.PageId}")));
        Assert.Equal(AnswerStatus.Error, other.Ask(ApiHelper.GetPressReleaseData(notice.PageId)).Status);
        // Removing a release must also remove its notices, or followers would be led to a page
        // that only answers with an error.
        Assert.DoesNotContain(World.Inbox, one => one.Page == PageNames.PressRelease && one.PageId == notice.PageId);
    }

    [Fact]
    public void Only_members_can_choose_their_players_shirts()
    {
        // Even a member can't pick the shirts of computer clubs.
        Assert.Equal(AnswerStatus.Error, Game.Ask(ApiHelper.SaveJerseyType(ComputerClubs.Jerseys)).Status);
        Game.Ask(ApiHelper.SaveJerseyType(9));
        // The choice must show both in the marketing department and on the players themselves.
        Assert.Equal((9, 9), (Game.Ask(ApiHelper.MarketingDepartmentActivity()).JerseyType, Game.Ask(ApiHelper.PlayerListPageUrl(0)).Players[0].JerseyType));
        // Zero lies before the world's current time, so the membership has ended and the same
        // kinds of request are now refused.
        Change(() => World.Managers.Change(Manager).MemberUntil = 0);
        Assert.Equal(AnswerStatus.Error, Game.Ask(ApiHelper.SaveJerseyType(3)).Status);
        Assert.Equal(AnswerStatus.Error, Game.Ask(ApiHelper.GetNearestStats("top_tsi")).Status);
    }
}
