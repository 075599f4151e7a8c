namespace Vantrel.Server.Tests;

/// <summary>Tests the statistics and records of players and clubs.</summary>
public sealed partial class LeagueTests
{
    [Fact]
    public void League_statistics_rank_the_best_players_by_each_figure()
    {
        LeaveQualifiers();
        AdvanceMinutes(15 * 6);
        var kinds = new (
            Func<int, int, ApiRequest<LeagueTopPerformersData>> Address,
            Func<PlayerFiguresRow, double> By
        )[]
        {
            (ApiHelper.GetMostRuns, one => one.Runs),
            (ApiHelper.GetBestBattingAverages, one => Number(one.Average)),
            (ApiHelper.GetHighestScores, one => Number(one.HighestScore.TrimEnd('*'))),
            (ApiHelper.GetMostWickets, one => one.Wickets),
            (ApiHelper.GetBestBowlingAverages, one => -Number(one.Average)),
            (ApiHelper.GetBestBowlingFigures, one =>
                1000 * Number(one.BestBowlingWickets) - Number(one.BestBowlingRuns)
            ),
            (ApiHelper.GetBestEconomyRates, one => -Number(one.Economy)),
        };
        foreach (var (request, by) in kinds)
        {
            var players = Game.Send(request(Club.LeagueId, 1)).Players;
            Assert.Equal(20, players.Count);
            Assert.Equal(players.Select(by).OrderDescending(), players.Select(by));
        }

        static double Number(string text) => double.Parse(text, System.Globalization.CultureInfo.InvariantCulture);
    }

    [Fact]
    public void Bowlers_who_have_conceded_no_runs_lead_the_rankings_by_average_and_economy()
    {
        int[] bowlers = [Club.PlayerIds[1], Club.PlayerIds[0]];
        ChangeWorld(() =>
        {
            for (int i = 0; i < bowlers.Length; i++)
                World.Cricketers.Edit(World.Cricketers[bowlers[i]]).Season = new()
                {
                    Matches = 1,
                    Spells = 1,
                    BallsBowled = 6,
                    Wickets = 1,
                    RunsConceded = i,
                };
        });
        foreach (var request in new[] { ApiHelper.GetBestBowlingAverages, ApiHelper.GetBestEconomyRates })
            Assert.Equal(bowlers, Game.Send(request(Club.LeagueId, 0)).Players.Select(player => player.PlayerId));
    }

    [Fact]
    public void Club_records_survive_the_end_of_the_season_and_departed_players()
    {
        var league = LeaveQualifiers();
        AdvanceMinutes(15 * 6);
        var club = World.Clubs[league.Table[0].ClubId];
        var ended = World
            .Matches.Where(match =>
                match.Has(club.Id) && match.LeagueId == league.Id && match.Status == MatchStatus.Ended
            )
            .ToList();
        var squad = World.PlayersOf(club);
        var records = Records(true);
        var season = Records(false);
        Assert.Equal(season.EncodeToJson(), records.EncodeToJson());
        Assert.Equal(squad.Max(player => player.Season.Runs), records.MostRuns[0].Total);
        Assert.Equal(
            squad.Select(player => player.Season.Wickets).OrderDescending().Take(5),
            records.MostWickets.Select(record => record.Total)
        );
        Assert.Equal(
            ended.Select(match => (match.HomeId == club.Id ? match.Home : match.Away).Runs).OrderDescending().Take(5),
            records.HighestScores.Select(record => record.Total)
        );
        // a win by wickets off the very last ball has no balls to spare, so it isn't among the biggest wins
        Assert.Equal(
            ended.Count(match =>
                match.WinnerId == club.Id && !(match.Result.Contains("wicket") && match.ScoreOf(club.Id).Balls == 120)
            ),
            records.TopRunMarginWins.Count + records.TopBallMarginWins.Count
        );

        World.Seasons.Run();
        var renamed = World.Cricketers.Edit(World.Cricketers[records.MostRuns[0].PlayerId]);
        renamed.Name = "Ray Bright";
        Assert.Equal("Ray Bright", Records(true).MostRuns[0].PlayerName);
        renamed.Name = records.MostRuns[0].PlayerName!;
        foreach (var player in squad)
            World.Squads.Replace(World.Clubs.Edit(club), player, 5);
        World.Statistics.MergeBefore(9);
        // the players no longer exist, so the records that they held have lost their player ID
        List<TeamRecord>[] held =
        [
            records.MostMatches,
            records.MostPlayerOfTheMatchAwards,
            records.MostRuns,
            records.MostWickets,
            records.FastestFifties,
            records.FastestHundreds,
        ];
        foreach (var record in held.SelectMany(best => best))
        {
            Assert.Contains(squad, player => player.Id == record.PlayerId);
            record.PlayerId = 0;
        }
        Assert.Equal(records.EncodeToJson(), Records(true).EncodeToJson());
        Assert.Equal(new TeamRecords().EncodeToJson(), Records(false).EncodeToJson());
        var history = Game.Send(ApiHelper.GetRecordsHistory(club.Id));
        Assert.Equal(
            ended.Count,
            history.Seasons.Sum(of =>
                of.HomeWins + of.HomeTies + of.HomeLosses + of.AwayWins + of.AwayTies + of.AwayLosses
            )
        );
        Assert.Equal(
            ended.Where(match => match.HomeId == club.Id).Max(match => match.Tickets),
            history.TeamRecords.TopAttendances[0].Total
        );
        Assert.Equal(ended.Count, history.TeamRecords.MostMatchesAsCaptain.Sum(record => record.Total));

        TeamRecords Records(bool ofAllTime) =>
            Game.Send(ApiHelper.GetClubRecords(club.Id, "", 5, ofAllTime)).TeamRecords;
    }

    [Fact]
    public void Promotion_within_a_season_keeps_the_clubs_records_of_that_season()
    {
        var league = World.Leagues[Club.LeagueId];
        var player = World.Cricketers[Club.PlayerIds[0]];
        ChangeWorld(() =>
        {
            World.Statistics.AddMatch(player.Id, player.Name, Club.Id, league, new() { Matches = 1, Runs = 80 });
            World.Statistics.Close(league);
        });
        LeaveQualifiers();
        Assert.Equal(
            [80],
            Game.Send(ApiHelper.GetClubRecords(Club.Id, "", 5, false))
                .TeamRecords.MostRuns.Select(record => record.Total)
        );
    }

    [Fact]
    public void Highest_balance_record_includes_money_that_was_spent_at_once()
    {
        long before = Club.Money;
        ChangeWorld(() =>
        {
            foreach (int amount in new[] { 1_000_000, -900_000 })
                World.Bank.Pay(Club, amount, MoneyKind.Others, "A day at the races");
        });
        Assert.Equal(
            before + 1_000_000,
            Game.Send(ApiHelper.GetRecordsHistory(Club.Id)).TeamRecords.HighestAccountBalance
        );
    }
}
