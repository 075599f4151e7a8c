namespace Vantrel.Server.Tests;

/// <summary>Tests the rankings, the archive and the press office, which only members can use.</summary>
public sealed class MemberFeaturesTests : ManagerTests
{
    const int All = -1;

    public MemberFeaturesTests() => MakeMember(Manager);

    void MakeMember(Manager manager) =>
        ChangeWorld(() => World.Managers.Edit(manager).MemberUntil = World.Clock.Unix + 1_000_000);

    [Fact]
    public void Rankings_agree_with_the_figures_on_other_pages()
    {
        TestServer.Advance(TimeSpan.FromHours(1.5));
        var page = Game.Send(ApiHelper.GetTeamPage(OwnClub.Id)).Team;
        foreach (
            var (key, own) in new[]
            {
                ("top_batting_lineup", int.Parse($"{page.BattingStars:0}")),
                ("top_bowling_lineup", int.Parse($"{page.BowlingStars:0}")),
                ("top_stadium", page.Stadium.Capacity),
                ("top_fan_club", page.FanClubSize),
                ("top_tsi", World.SquadOf(OwnClub).Sum(player => player.SkillIndex)),
                ("top_salary", (int)World.Bank.SalariesOf(OwnClub)),
                ("top_keeper", All),
                ("top_fielding_side", All),
            }
        )
        {
            var ranking = Game.Send(ApiHelper.GetNearestStats(key)).Ranking;
            Assert.Equal((50, OwnClub.Id), (ranking.Leaders.Count, ranking.OwnClub!.Team.Id));
            Assert.Equal(
                ranking.Leaders.Select(club => club.Total).OrderDescending(),
                ranking.Leaders.Select(club => club.Total)
            );
            // the ranking only shows 50 clubs close to the manager's. Club 1 isn't one of them, because it is the
            // oldest, and the manager's is new
            Assert.DoesNotContain(ranking.Leaders, club => club.Team.Id == 1);
            if (own != All)
                Assert.Equal(own, ranking.OwnClub.Total);
            Assert.NotEmpty(Game.Send(ApiHelper.GetLeagueRankingStats(All, key)).Leagues);
        }
        foreach (string discipline in new[] { "Batsman", "Bowlers", "Seamer", "Spinner" })
        {
            var best = Game.Send(ApiHelper.GetPlayerRankingStats(All, All, 20 * 70, 24 * 70, discipline)).Players;
            Assert.NotEmpty(best);
            Assert.All(best, one => Assert.InRange(one.Player.Age, 20 * 70, 25 * 70 - 1));
        }

        var wins = Game.Send(ApiHelper.GetManagerRankingStats(All, All, "match_win")).Managers;
        Assert.Equal(Wins(wins[0].Team.Id), wins[0].TotalPoints);
        Assert.Equal(Wins(OwnClub.Id), wins.Single(one => one.Team.Id == OwnClub.Id).TotalPoints);
        foreach (
            string key in new[]
            {
                "player_level_pop",
                "invitee_level_up",
                "transfer",
                "CONTINUOUS_LOGIN_15_DAYS",
                "forum_like",
                "facebook_friends",
            }
        )
            Assert.Contains(Game.Send(ApiHelper.GetManagerRankingStats(All, All, key)).Managers, one =>
                one.Team.Id == OwnClub.Id
            );

        int Wins(int clubId) =>
            Game.Send(ApiHelper.GetRecordsHistory(clubId)).Seasons.Sum(season => season.HomeWins + season.AwayWins);
    }

    [Fact]
    public void Every_ranking_filter_option_has_results()
    {
        var options = Game.Send(ApiHelper.GetStatisticsDropdownOptions());
        Assert.Equal(("Division I", 2), (options.Divisions[0].Name, options.Divisions[0].Id));
        foreach (var division in options.Divisions)
        {
            Assert.NotEmpty(Game.Send(ApiHelper.GetLeagueRankingStats(division.Id, "top_tsi")).Leagues);
            Assert.NotEmpty(
                Game.Send(ApiHelper.GetTeamRankingStats("top_tsi", division.Id, All, All, All)).Ranking.Leaders
            );
        }
        Assert.All(options.Regions, region =>
            Assert.NotEmpty(
                Game.Send(ApiHelper.GetTeamRankingStats("top_tsi", All, All, All, region.Id)).Ranking.Leaders
            )
        );
        // filters by manager level, where 1 stands for managers who have no level yet
        int RankAmong(int level) =>
            Game.Send(ApiHelper.GetTeamRankingStats("top_tsi", All, level, All, All)).Ranking.UserRank;
        Assert.Equal((-1, true), (RankAmong(1), RankAmong(2) > 0));
        Assert.All(options.PitchTypes, pitch =>
            Assert.NotEmpty(Game.Send(ApiHelper.GetPlayerRankingStats(All, pitch.Id, All, All, "Batsman")).Players)
        );
    }

    /// <summary>The statistics remain when the individual sales are deleted.</summary>
    [Fact]
    public void Transfer_statistics_balance_purchases_and_sales_of_clubs()
    {
        ChangeWorld(() =>
        {
            var seller = World.Clubs[1];
            var player = World.Cricketers[World.Clubs[1].PlayerIds[0]];
            World.TransferHistory.RecordSale(player, seller.Id, to: 2, price: 3_000_000_000);
            World.TransferHistory.RecordSale(player, from: 2, to: 0, price: 5);
            for (int i = 0; i < 700; i++)
                World.TransferHistory.RecordSale(
                    World.Cricketers[World.Clubs[3].PlayerIds[0]],
                    from: 3,
                    to: 0,
                    price: 1
                );
            World.TransferHistory.PassDay();
            Assert.Equal(3_000_000_000, World.SalesOfPlayer[player.Id].Single(sale => sale.ToClubId != 0).Amount);
        });
        var sales = Game.Send(ApiHelper.GetTransferStats(All, "difference_desc")).TransferStats;
        Assert.Equal(
            [(1, 1, 3_000_000_000), (2, 2, -3_000_000_000)],
            sales.Select(one => (one.Rank, one.Team.Id, one.Difference))
        );
        Assert.Equal(2, Game.Send(ApiHelper.GetTransferStats(All, "players_bought_desc")).TransferStats[0].Team.Id);
        ChangeWorld(() => World.Calendars.Edit(World.Calendar).Season += 2);
        Assert.Empty(Game.Send(ApiHelper.GetTransferStats(All, "difference_desc")).TransferStats);
    }

    [Fact]
    public void Club_history_has_one_entry_per_season()
    {
        var club = World.Clubs[World.Pyramid.Of(1)[0].Table[0].ClubId];
        ChangeWorld(() =>
        {
            var book = World.ClubBooks.Edit(World.ClubRecords.Of(club));
            book.Seasons.AddRange([
                new()
                {
                    Season = 1,
                    Division = 9,
                    Place = 1,
                },
                new()
                {
                    Season = 1,
                    Division = 8,
                    Place = 2,
                },
            ]);
            book.Seasons.AddRange([
                new()
                {
                    Season = 2,
                    Division = 2,
                    Place = 3,
                    CupPlace = 1,
                },
                new()
                {
                    Season = 3,
                    Division = 1,
                    Place = 4,
                    CupPlace = 2,
                },
            ]);
            foreach (int season in new[] { 1, 3, 3 })
                book.Cups.Add(
                    new()
                    {
                        Season = season,
                        Place = 1,
                        Cup = "Legends Cup",
                    }
                );
        });
        Assert.Equal(
            [
                ("Season 3", "4th in the Vantrel Premier, 2nd in its cup. Won the Legends Cup twice"),
                ("Season 2", "3rd in Division II, won its cup, promoted"),
                ("Season 1", "1st in the qualifiers, promoted. 2nd in Division VIII, promoted. Won the Legends Cup"),
            ],
            Game.Send(ApiHelper.GetClubHistory(club.Id)).Events.Select(entry => (entry.DateText, entry.Description))
        );
    }

    [Fact]
    public void Player_archive_keeps_performances_after_matches_are_deleted()
    {
        TestServer.Advance(TimeSpan.FromHours(1));
        var player = World.Cricketers[OwnClub.PlayerIds.MaxBy(id => World.Cricketers[id].Season.Runs)];
        int runs = player.Season.Runs;
        int season = World.Calendar.Season;
        var matches = Game.Send(ApiHelper.GetPerformanceHistory(player.Id, All));
        Assert.Equal((season, runs), (matches.SeasonId, matches.LeaguePerformances.Sum(match => match.RunsScored)));
        Assert.All(matches.LeaguePerformances, match =>
            Assert.True(match.Match.Id > 0 && match.Match.Involves(OwnClub.Id))
        );
        var league = World.Leagues[OwnClub.LeagueId];
        ChangeWorld(() =>
        {
            World.Statistics.Close(player, league);
            World.Leagues.Edit(league).Season++;
        });
        Assert.Equal(season, Game.Send(ApiHelper.GetPerformanceHistory(player.Id, All)).SeasonId);

        ChangeWorld(() => World.ClubMatches.RemoveBefore(season + 1));
        var kept = Game.Send(ApiHelper.GetPerformanceHistory(player.Id, season)).LeaguePerformances;
        Assert.Equal(runs, kept.Sum(match => match.RunsScored));
        Assert.All(kept, match => Assert.Equal(0, match.Match.Id));
        ChangeWorld(() => World.MatchPerformances.RemoveBefore(season + 1));
        Assert.Empty(Game.Send(ApiHelper.GetPerformanceHistory(player.Id, season)).LeaguePerformances);
    }

    [Fact]
    public void Followers_can_read_press_releases_until_they_are_removed()
    {
        int own = OwnClub.Id;
        var other = SignUp();
        other.Send(ApiHelper.FollowTeam(own));
        Assert.Equal(ResponseStatus.Error, other.Send(ApiHelper.CreatePressRelease("No", "member")).Status);
        Assert.Equal(ResponseStatus.Error, Game.Send(ApiHelper.CreatePressRelease(" ", "Blank")).Status);
        Assert.Equal(
            ResponseStatus.Error,
            Game.Send(ApiHelper.CreatePressRelease("Long", new string('x', 2001))).Status
        );
        foreach (string title in new[] { "One", "Two", "Three" })
            Assert.Equal(ResponseStatus.Success, Game.Send(ApiHelper.CreatePressRelease(title, "Some news")).Status);
        Assert.Equal(ResponseStatus.Error, Game.Send(ApiHelper.CreatePressRelease("Four", "Too much")).Status);
        Assert.Equal(
            ["Three", "Two", "One"],
            other.Send(ApiHelper.GetPressReleases(own)).PressReleasesList.Select(release => release.Title)
        );

        var notice = World.Inbox.Last(notice => notice.Page == PageNames.PressRelease);
        var read = other.Send(ApiHelper.GetPressRelease(notice.PageId));
        Assert.Equal(("Three", "Leeds Lions"), (read.PressRelease!.Title, read.Team.Name));
        Assert.Equal(ResponseStatus.Error, Game.Send(ApiHelper.ReportPressRelease(notice.PageId)).Status);
        other.Send(ApiHelper.ReportPressRelease(notice.PageId));
        ChangeWorld(() =>
            Assert.Equal(
                "Done.",
                World.PublicTexts.Commands.Single(command => command.Name == "remove").Execute($"P{notice.PageId}")
            )
        );
        Assert.Equal(ResponseStatus.Error, other.Send(ApiHelper.GetPressRelease(notice.PageId)).Status);
        Assert.DoesNotContain(World.Inbox, one => one.Page == PageNames.PressRelease && one.PageId == notice.PageId);
    }

    [Fact]
    public void Only_members_can_choose_their_players_shirts()
    {
        Assert.Equal(ResponseStatus.Error, Game.Send(ApiHelper.SaveShirtType(ComputerClubs.ShirtCount)).Status);
        Game.Send(ApiHelper.SaveShirtType(9));
        Assert.Equal(
            (9, 9),
            (Game.Send(ApiHelper.GetClubDesign()).ShirtType, Game.Send(ApiHelper.GetPlayerList(0)).Players[0].ShirtType)
        );
        ChangeWorld(() => World.Managers.Edit(Manager).MemberUntil = 0);
        Assert.Equal(ResponseStatus.Error, Game.Send(ApiHelper.SaveShirtType(3)).Status);
        Assert.Equal(ResponseStatus.Error, Game.Send(ApiHelper.GetNearestStats("top_tsi")).Status);
    }
}
