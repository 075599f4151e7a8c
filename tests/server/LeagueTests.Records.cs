namespace Vantrel.Server.Tests;

/// <summary>Tests the statistics and records of players and clubs.</summary>
public sealed partial class LeagueTests
{
    TeamRecords GetRecords(Club club, bool ofAllTime) =>
        Game.Send(ApiHelper.GetClubRecords(club.Id, recordType: "", limit: 5, ofAllTime)).TeamRecords;

    /// <summary>
    /// Both figures tell how many runs a bowler has conceded, for each wicket or each over. So zero is the best possible
    /// figure, not a missing one.
    /// </summary>
    [Fact]
    public void Bowlers_who_have_conceded_no_runs_lead_the_rankings_by_average_and_economy()
    {
        const int CurrentSeason = 0;
        int secondId = Club.PlayerIds[0];
        int leaderId = Club.PlayerIds[1];
        TakeWicketInOver(secondId, runsConceded: 1);
        TakeWicketInOver(leaderId, runsConceded: 0);

        var byAverage = Game.Send(ApiHelper.GetBestBowlingAverages(Club.LeagueId, CurrentSeason)).Players;
        var byEconomy = Game.Send(ApiHelper.GetBestEconomyRates(Club.LeagueId, CurrentSeason)).Players;

        Assert.Equal([leaderId, secondId], byAverage.Select(player => player.PlayerId));
        Assert.Equal([leaderId, secondId], byEconomy.Select(player => player.PlayerId));
    }

    /// <summary>Lets a player bowl a single over in this season, in which he takes a wicket.</summary>
    void TakeWicketInOver(int playerId, int runsConceded) =>
        ChangeWorld(() =>
            World.Cricketers.Edit(World.Cricketers[playerId]).Season = new()
            {
                Matches = 1,
                Spells = 1,
                BallsBowled = 6,
                Wickets = 1,
                RunsConceded = runsConceded,
            }
        );

    /// <summary>Plays five rounds, and returns the club that leads the table, with its matches.</summary>
    (Club Club, List<ClubMatch> Matches) PlayFiveRounds()
    {
        var league = JoinLowestDivision();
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
    void EndSeasonAndReplaceAllPlayers(Club club)
    {
        var squad = World.PlayersOf(club);
        World.Seasons.Run();
        foreach (var player in squad)
            World.Squads.Replace(World.Clubs.Edit(club), player, 5);
        World.Statistics.MergeBefore(season: 9);
        World.Commit();
    }

    [Fact]
    public void Club_records_survive_the_end_of_the_season_and_departed_players()
    {
        var (club, _) = PlayFiveRounds();
        var records = GetRecords(club, ofAllTime: true);

        EndSeasonAndReplaceAllPlayers(club);

        // the records are the same, except that they no longer lead to the pages of players, who have left
        ListRecordsOfPlayers(records).ForEach(record => record.PlayerId = 0);
        Assert.Equal(records.EncodeToJson(), GetRecords(club, ofAllTime: true).EncodeToJson());
    }

    [Fact]
    public void Club_has_no_records_of_the_season_before_its_first_match()
    {
        string noRecords = new TeamRecords().EncodeToJson();
        // the leagues of newcomers don't follow the seasons
        JoinLowestDivision();
        PlayRounds(1);
        Assert.NotEqual(noRecords, GetRecords(Club, ofAllTime: false).EncodeToJson());

        BeginNextSeason();

        Assert.Equal(noRecords, GetRecords(Club, ofAllTime: false).EncodeToJson());
    }

    void BeginNextSeason() => ChangeWorld(World.Seasons.Run);

    internal static List<TeamRecord> ListRecordsOfPlayers(TeamRecords records) =>
        [
            .. records.MostMatches,
            .. records.MostPlayerOfTheMatchAwards,
            .. records.MostRuns,
            .. records.MostWickets,
            .. records.FastestFifties,
            .. records.FastestHundreds,
        ];

    [Fact]
    public void Records_history_includes_all_matches_of_earlier_seasons()
    {
        var (club, matches) = PlayFiveRounds();

        EndSeasonAndReplaceAllPlayers(club);

        var history = Game.Send(ApiHelper.GetRecordsHistory(club.Id));
        int homeMatches = history.Seasons.Sum(season => season.HomeWins + season.HomeTies + season.HomeLosses);
        int awayMatches = history.Seasons.Sum(season => season.AwayWins + season.AwayTies + season.AwayLosses);
        Assert.Equal(matches.Count, homeMatches + awayMatches);
    }

    [Fact]
    public void Records_history_includes_captains_and_attendances_of_earlier_seasons()
    {
        var (club, matches) = PlayFiveRounds();

        EndSeasonAndReplaceAllPlayers(club);

        var records = Game.Send(ApiHelper.GetRecordsHistory(club.Id)).TeamRecords;
        // the club had one captain in each match
        Assert.Equal(matches.Count, records.MostMatchesAsCaptain.Sum(record => record.Total));
        int topAttendance = matches.Where(match => match.HomeId == club.Id).Max(match => match.Tickets);
        Assert.Equal(topAttendance, records.TopAttendances[0].Total);
    }

    [Fact]
    public void Renamed_player_holds_his_records_under_the_new_name()
    {
        var player = World.Cricketers[Club.PlayerIds[0]];
        ScoreRunsAndCloseLeague(player, 80);

        ChangeWorld(() => World.Cricketers.Edit(player).Name = "Ray Bright");

        var record = Assert.Single(GetRecords(Club, ofAllTime: true).MostRuns);
        Assert.Equal("Ray Bright", record.PlayerName);
    }

    /// <summary>
    /// The leagues of newcomers are so short that a club can be promoted to its next league in the same season.
    /// </summary>
    [Fact]
    public void Promotion_within_a_season_keeps_the_clubs_records_of_that_season()
    {
        const int Runs = 80;
        ScoreRunsAndCloseLeague(World.Cricketers[Club.PlayerIds[0]], Runs);

        JoinLowestDivision();

        var record = Assert.Single(GetRecords(Club, ofAllTime: false).MostRuns);
        Assert.Equal(Runs, record.Total);
    }

    /// <summary>Lets a player of the club score runs in its league, whose statistics are then closed.</summary>
    void ScoreRunsAndCloseLeague(Cricketer player, int runs)
    {
        var league = World.Leagues[Club.LeagueId];
        ChangeWorld(() =>
        {
            World.Statistics.AddMatch(player.Id, player.Name, Club.Id, league, new() { Matches = 1, Runs = runs });
            World.Statistics.StoreSeason(league);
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
