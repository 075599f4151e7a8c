namespace Vantrel.Server.Tests;

/// <summary>Tests the statistics and records of players and clubs.</summary>
public sealed partial class LeagueTests
{
    TeamRecords GetRecords(Club club, bool ofAllTime) =>
        Game.Send(ApiHelper.GetClubRecords(club.Id, "", 5, ofAllTime)).TeamRecords;

    [Fact]
    public void League_statistics_rank_the_best_players_by_each_figure()
    {
        LeaveQualifiers();
        AdvanceMinutes(15 * 6);
        var rankings = new (
            Func<int, int, ApiRequest<LeagueTopPerformersData>> Request,
            Func<PlayerFiguresRow, double> Figure
        )[]
        {
            (ApiHelper.GetMostRuns, player => player.Runs),
            (ApiHelper.GetBestBattingAverages, player => ParseNumber(player.Average)),
            (ApiHelper.GetHighestScores, player => ParseNumber(player.HighestScore.TrimEnd('*'))),
            (ApiHelper.GetMostWickets, player => player.Wickets),
            // the fewer runs a bowler concedes, the better
            (ApiHelper.GetBestBowlingAverages, player => -ParseNumber(player.Average)),
            (ApiHelper.GetBestBowlingFigures, player =>
                1000 * ParseNumber(player.BestBowlingWickets) - ParseNumber(player.BestBowlingRuns)
            ),
            (ApiHelper.GetBestEconomyRates, player => -ParseNumber(player.Economy)),
        };
        foreach (var (request, figure) in rankings)
        {
            var players = Game.Send(request(Club.LeagueId, 1)).Players;
            Assert.Equal(20, players.Count);
            Assert.Equal(players.Select(figure).OrderDescending(), players.Select(figure));
        }

        static double ParseNumber(string text) => double.Parse(text, System.Globalization.CultureInfo.InvariantCulture);
    }

    [Fact]
    public void Bowlers_who_have_conceded_no_runs_lead_the_rankings_by_average_and_economy()
    {
        int bestId = Club.PlayerIds[1];
        int secondId = Club.PlayerIds[0];
        ChangeWorld(() =>
        {
            foreach (var (id, runsConceded) in new[] { (bestId, 0), (secondId, 1) })
                World.Cricketers.Edit(World.Cricketers[id]).Season = new()
                {
                    Matches = 1,
                    Spells = 1,
                    BallsBowled = 6,
                    Wickets = 1,
                    RunsConceded = runsConceded,
                };
        });
        foreach (var request in new[] { ApiHelper.GetBestBowlingAverages, ApiHelper.GetBestEconomyRates })
        {
            var players = Game.Send(request(Club.LeagueId, 0)).Players;
            Assert.Equal([bestId, secondId], players.Select(player => player.PlayerId));
        }
    }

    /// <summary>Plays five rounds, and returns the club that leads the table, with its matches.</summary>
    (Club Club, List<ClubMatch> Matches) PlayFiveRounds()
    {
        var league = LeaveQualifiers();
        AdvanceMinutes(15 * 6);
        var club = World.Clubs[league.Table[0].ClubId];
        var matches = World
            .MatchesIn[league.Id]
            .FindAll(match => match.Has(club.Id) && match.Status == MatchStatus.Ended);
        return (club, matches);
    }

    /// <summary>Ends the season, and replaces all players of a club.</summary>
    void EndEra(Club club)
    {
        var squad = World.PlayersOf(club);
        World.Seasons.Run();
        foreach (var player in squad)
            World.Squads.Replace(World.Clubs.Edit(club), player, 5);
        World.Statistics.MergeBefore(9);
        World.Commit();
    }

    [Fact]
    public void Club_records_agree_with_the_figures_of_its_players_and_matches()
    {
        var (club, matches) = PlayFiveRounds();
        var squad = World.PlayersOf(club);

        var records = GetRecords(club, ofAllTime: true);

        Assert.Equal(GetRecords(club, ofAllTime: false).EncodeToJson(), records.EncodeToJson());
        Assert.Equal(squad.Max(player => player.Season.Runs), records.MostRuns[0].Total);
        Assert.Equal(
            squad.Select(player => player.Season.Wickets).OrderDescending().Take(5),
            records.MostWickets.Select(record => record.Total)
        );
        Assert.Equal(
            matches.Select(match => match.ScoreOf(club.Id).Runs).OrderDescending().Take(5),
            records.HighestScores.Select(record => record.Total)
        );
        // a win by wickets off the very last ball has no balls to spare, so it isn't among the biggest wins
        int clearWins = matches.Count(match =>
            match.WinnerId == club.Id && !(match.Result.Contains("wicket") && match.ScoreOf(club.Id).Balls == 120)
        );
        Assert.Equal(clearWins, records.TopRunMarginWins.Count + records.TopBallMarginWins.Count);
    }

    [Fact]
    public void Club_records_survive_the_end_of_the_season_and_departed_players()
    {
        var (club, _) = PlayFiveRounds();
        var squadIds = club.PlayerIds.ToList();
        var records = GetRecords(club, ofAllTime: true);

        EndEra(club);

        // the players no longer exist, so the records that they held have lost their player ID
        List<TeamRecord>[] recordsOfPlayers =
        [
            records.MostMatches,
            records.MostPlayerOfTheMatchAwards,
            records.MostRuns,
            records.MostWickets,
            records.FastestFifties,
            records.FastestHundreds,
        ];
        foreach (var record in recordsOfPlayers.SelectMany(list => list))
        {
            Assert.Contains(record.PlayerId, squadIds);
            record.PlayerId = 0;
        }
        Assert.Equal(records.EncodeToJson(), GetRecords(club, ofAllTime: true).EncodeToJson());
        // the new season has no records yet
        Assert.Equal(new TeamRecords().EncodeToJson(), GetRecords(club, ofAllTime: false).EncodeToJson());
    }

    [Fact]
    public void Records_history_includes_all_matches_of_earlier_seasons()
    {
        var (club, matches) = PlayFiveRounds();

        EndEra(club);

        var history = Game.Send(ApiHelper.GetRecordsHistory(club.Id));
        int results = history.Seasons.Sum(season =>
            season.HomeWins
            + season.HomeTies
            + season.HomeLosses
            + season.AwayWins
            + season.AwayTies
            + season.AwayLosses
        );
        Assert.Equal(matches.Count, results);
        Assert.Equal(matches.Count, history.TeamRecords.MostMatchesAsCaptain.Sum(record => record.Total));
        int topAttendance = matches.Where(match => match.HomeId == club.Id).Max(match => match.Tickets);
        Assert.Equal(topAttendance, history.TeamRecords.TopAttendances[0].Total);
    }

    [Fact]
    public void Renamed_player_holds_his_records_under_the_new_name()
    {
        var player = World.Cricketers[Club.PlayerIds[0]];
        CloseSeasonWithRuns(player, 80);

        ChangeWorld(() => World.Cricketers.Edit(player).Name = "Ray Bright");

        var record = Assert.Single(GetRecords(Club, ofAllTime: true).MostRuns);
        Assert.Equal("Ray Bright", record.PlayerName);
    }

    [Fact]
    public void Promotion_within_a_season_keeps_the_clubs_records_of_that_season()
    {
        CloseSeasonWithRuns(World.Cricketers[Club.PlayerIds[0]], 80);

        LeaveQualifiers();

        var record = Assert.Single(GetRecords(Club, ofAllTime: false).MostRuns);
        Assert.Equal(80, record.Total);
    }

    /// <summary>Lets a player of the club score runs in its league, whose statistics are then closed.</summary>
    void CloseSeasonWithRuns(Cricketer player, int runs)
    {
        var league = World.Leagues[Club.LeagueId];
        ChangeWorld(() =>
        {
            World.Statistics.AddMatch(player.Id, player.Name, Club.Id, league, new() { Matches = 1, Runs = runs });
            World.Statistics.Close(league);
        });
    }

    [Fact]
    public void Highest_balance_record_includes_money_that_was_spent_at_once()
    {
        long moneyBefore = Club.Money;
        ChangeWorld(() =>
        {
            World.Bank.Pay(Club, 1_000_000, MoneyKind.Others, "A day at the races");
            World.Bank.Pay(Club, -900_000, MoneyKind.Others, "A day at the races");
        });

        var records = Game.Send(ApiHelper.GetRecordsHistory(Club.Id)).TeamRecords;
        Assert.Equal(moneyBefore + 1_000_000, records.HighestAccountBalance);
    }
}
