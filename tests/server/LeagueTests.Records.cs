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
        PlayRounds(5);

        AssertRanking(ApiHelper.GetMostRuns, player => player.Runs);
        AssertRanking(ApiHelper.GetBestBattingAverages, player => ParseNumber(player.Average));
        AssertRanking(ApiHelper.GetHighestScores, player => ParseNumber(player.HighestScore.TrimEnd('*')));
        AssertRanking(ApiHelper.GetMostWickets, player => player.Wickets);
        // the fewer runs a bowler concedes, the better
        AssertRanking(ApiHelper.GetBestBowlingAverages, player => -ParseNumber(player.Average));
        AssertRanking(ApiHelper.GetBestEconomyRates, player => -ParseNumber(player.Economy));
        AssertRanking(ApiHelper.GetBestBowlingFigures, player =>
            (ParseNumber(player.BestBowlingWickets), -ParseNumber(player.BestBowlingRuns))
        );

        void AssertRanking<T>(
            Func<int, int, ApiRequest<LeagueTopPerformersData>> createRequest,
            Func<PlayerFiguresRow, T> getFigure
        )
        {
            var players = Game.Send(createRequest(Club.LeagueId, 1)).Players;
            Assert.Equal(20, players.Count);
            Assert.Equal(players.Select(getFigure).OrderDescending(), players.Select(getFigure));
        }

        static double ParseNumber(string text) => double.Parse(text, System.Globalization.CultureInfo.InvariantCulture);
    }

    /// <summary>An average or economy rate of zero is the best possible one, not a missing figure.</summary>
    [Fact]
    public void Bowlers_who_have_conceded_no_runs_lead_the_rankings_by_average_and_economy()
    {
        var runner = World.Cricketers[Club.PlayerIds[0]];
        var leader = World.Cricketers[Club.PlayerIds[1]];
        ChangeWorld(() =>
        {
            BowlOver(runner, runsConceded: 1);
            BowlOver(leader, runsConceded: 0);
        });

        foreach (var createRequest in new[] { ApiHelper.GetBestBowlingAverages, ApiHelper.GetBestEconomyRates })
        {
            var ranking = Game.Send(createRequest(Club.LeagueId, 0)).Players;
            Assert.Equal([leader.Id, runner.Id], ranking.Select(player => player.PlayerId));
        }

        void BowlOver(Cricketer player, int runsConceded) =>
            World.Cricketers.Edit(player).Season = new()
            {
                Matches = 1,
                Spells = 1,
                BallsBowled = 6,
                Wickets = 1,
                RunsConceded = runsConceded,
            };
    }

    /// <summary>Plays five rounds, and returns the club that leads the table, with its matches.</summary>
    (Club Club, List<ClubMatch> Matches) PlayFiveRounds()
    {
        var league = LeaveQualifiers();
        PlayRounds(5);
        var club = World.Clubs[league.Table[0].ClubId];
        var matches = World
            .MatchesIn[league.Id]
            .FindAll(match => match.Has(club.Id) && match.Status == MatchStatus.Ended);
        return (club, matches);
    }

    /// <summary>
    /// Ends the season, replaces all players of a club, and merges the statistics of past seasons, as the server does
    /// after some years.
    /// </summary>
    void EndEra(Club club)
    {
        var squad = World.PlayersOf(club);
        World.Seasons.Run();
        foreach (var player in squad)
            World.Squads.Replace(World.Clubs.Edit(club), player, 5);
        World.Statistics.MergeBefore(season: 9);
        World.Commit();
    }

    [Fact]
    public void Club_records_agree_with_the_figures_of_its_players_and_matches()
    {
        const int RecordsPerList = 5;
        var (club, matches) = PlayFiveRounds();
        var squad = World.PlayersOf(club);

        var records = GetRecords(club, ofAllTime: true);

        Assert.Equal(squad.Max(player => player.Season.Runs), records.MostRuns[0].Total);
        Assert.Equal(
            squad.Select(player => player.Season.Wickets).OrderDescending().Take(RecordsPerList),
            records.MostWickets.Select(record => record.Total)
        );
        Assert.Equal(
            matches.Select(match => match.ScoreOf(club.Id).Runs).OrderDescending().Take(RecordsPerList),
            records.HighestScores.Select(record => record.Total)
        );
        int clearWins = matches.Count(match => match.WinnerId == club.Id && !IsDecidedByLastBall(match));
        Assert.Equal(clearWins, records.TopRunMarginWins.Count + records.TopBallMarginWins.Count);

        // in the first season, the club has no older records
        var recordsOfSeason = GetRecords(club, ofAllTime: false);
        Assert.Equal(recordsOfSeason.EncodeToJson(), records.EncodeToJson());

        // a successful chase that takes all 120 balls has none to spare, so it isn't among the biggest wins
        bool IsDecidedByLastBall(ClubMatch match) =>
            match.Result.Contains("wicket") && match.ScoreOf(club.Id).Balls == 120;
    }

    [Fact]
    public void Club_records_survive_the_end_of_the_season_and_departed_players()
    {
        var (club, _) = PlayFiveRounds();
        var squadIds = club.PlayerIds.ToList();
        var records = GetRecords(club, ofAllTime: true);
        List<TeamRecord> recordsOfPlayers =
        [
            .. records.MostMatches,
            .. records.MostPlayerOfTheMatchAwards,
            .. records.MostRuns,
            .. records.MostWickets,
            .. records.FastestFifties,
            .. records.FastestHundreds,
        ];
        Assert.All(recordsOfPlayers, record => Assert.Contains(record.PlayerId, squadIds));

        EndEra(club);

        // the records are the same, except that they no longer lead to the pages of players, who have left
        recordsOfPlayers.ForEach(record => record.PlayerId = 0);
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
        int homeMatches = history.Seasons.Sum(season => season.HomeWins + season.HomeTies + season.HomeLosses);
        int awayMatches = history.Seasons.Sum(season => season.AwayWins + season.AwayTies + season.AwayLosses);
        Assert.Equal(matches.Count, homeMatches + awayMatches);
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
        const int Runs = 80;
        CloseSeasonWithRuns(World.Cricketers[Club.PlayerIds[0]], Runs);

        LeaveQualifiers();

        var record = Assert.Single(GetRecords(Club, ofAllTime: false).MostRuns);
        Assert.Equal(Runs, record.Total);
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
        const int Prize = 1_000_000;
        long moneyBefore = Club.Money;

        ChangeWorld(() =>
        {
            World.Bank.Pay(Club, Prize, MoneyKind.Others, "Won at the races");
            World.Bank.Pay(Club, -Prize, MoneyKind.Others, "Lost at the races");
        });

        var records = Game.Send(ApiHelper.GetRecordsHistory(Club.Id)).TeamRecords;
        Assert.Equal(moneyBefore + Prize, records.HighestAccountBalance);
    }
}
