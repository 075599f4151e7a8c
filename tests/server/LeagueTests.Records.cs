namespace Vantrel.Server.Tests;

/// <summary>Tests the statistics and records of players and clubs.</summary>
public sealed partial class LeagueTests
{
    TeamRecords GetRecords(Club club, bool ofAllTime) =>
        Game.Send(ApiHelper.GetClubRecords(club.Id, recordType: "", limit: 5, ofAllTime)).TeamRecords;

    const int CurrentSeason = 0;

    /// <summary>A bowler's average is the number of runs that he has conceded for each wicket.</summary>
    [Fact]
    public void Bowler_who_has_conceded_no_runs_has_the_best_average()
    {
        int secondId = Club.PlayerIds[0];
        int leaderId = Club.PlayerIds[1];
        TakeWicketInOver(secondId, runsConceded: 1);
        TakeWicketInOver(leaderId, runsConceded: 0);

        var ranking = Game.Send(ApiHelper.GetBestBowlingAverages(Club.LeagueId, CurrentSeason)).Players;

        Assert.Equal([leaderId, secondId], ranking.Select(player => player.PlayerId));
    }

    /// <summary>A bowler's economy rate is the number of runs that he has conceded in each over.</summary>
    [Fact]
    public void Bowler_who_has_conceded_no_runs_has_the_best_economy_rate()
    {
        int secondId = Club.PlayerIds[0];
        int leaderId = Club.PlayerIds[1];
        TakeWicketInOver(secondId, runsConceded: 1);
        TakeWicketInOver(leaderId, runsConceded: 0);

        var ranking = Game.Send(ApiHelper.GetBestEconomyRates(Club.LeagueId, CurrentSeason)).Players;

        Assert.Equal([leaderId, secondId], ranking.Select(player => player.PlayerId));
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

    [Fact]
    public void Club_has_no_records_of_the_season_before_its_first_match()
    {
        JoinLowestDivision();
        PlayRounds(1);
        Assert.True(HasRecordsOfSeason());

        BeginNextSeason();

        Assert.False(HasRecordsOfSeason());
    }

    bool HasRecordsOfSeason()
    {
        string noRecords = new TeamRecords().EncodeToJson();
        return GetRecords(Club, ofAllTime: false).EncodeToJson() != noRecords;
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
    public void Renamed_player_holds_his_records_under_the_new_name()
    {
        var player = World.Cricketers[Club.PlayerIds[0]];
        ScoreRunsAndCloseLeague(player, 80);

        ChangeWorld(() => World.Cricketers.Edit(player).Name = "Ray Bligh");

        var record = Assert.Single(GetRecords(Club, ofAllTime: true).MostRuns);
        Assert.Equal("Ray Bligh", record.PlayerName);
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
