/*
 * Checks the rankings and records that the server reports for players and clubs. The tests first
 * write figures, matches or payments straight into the world through ChangeWorld, then request the
 * result through Game as a player's client would, and compare it. Rankings are fed by SetFigures,
 * which replaces a player's season figures, while club records come from matches that are added to
 * a league's statistics or really played. Both ways act on the test's own club, whose league can
 * change during a test, so helpers look it up when they are called.
 */
namespace Vantrel.Server.Tests;

/// <summary>Tests the statistics and records of players and clubs.</summary>
public sealed partial class LeagueTests
{
    TeamRecords GetRecords(Club club, bool ofAllTime) =>
        Game.Send(ApiHelper.GetClubRecords(club.Id, recordType: "", limit: 5, ofAllTime)).TeamRecords;

    /// <summary>
    /// Passed as the season of a ranking, this selects the figures that SetFigures writes to a
    /// player's Season.
    /// </summary>
    const int CurrentSeason = 0;

    /// <summary>A bowler's average is the number of runs that he has conceded for each wicket.</summary>
    [Fact]
    public void Bowler_who_has_conceded_no_runs_has_the_best_average()
    {
        // The expected leader is second in the squad, so a ranking that merely kept the squad's
        // order would fail.
        int secondId = Club.PlayerIds[0];
        int leaderId = Club.PlayerIds[1];
        TakeWicketInTwoOvers(secondId, runsConceded: 1);
        // With one wicket each, the averages are 1 / 1 = 1 and 0 / 1 = 0. The zero has to count as
        // the best value, not as a missing one.
        TakeWicketInTwoOvers(leaderId, runsConceded: 0);

        var ranking = Game.Send(ApiHelper.GetBestBowlingAverages(Club.LeagueId, CurrentSeason)).Players;

        Assert.Equal([leaderId, secondId], ranking.Select(player => player.PlayerId));
    }

    /// <summary>A bowler's economy rate is the number of runs that he has conceded in each over.</summary>
    [Fact]
    public void Bowler_who_has_conceded_no_runs_has_the_best_economy_rate()
    {
        int secondId = Club.PlayerIds[0];
        int leaderId = Club.PlayerIds[1];
        TakeWicketInTwoOvers(secondId, runsConceded: 1);
        // Over two overs, the rates are 1 / 2 = 0.5 and 0 / 2 = 0, and the lower one leads.
        TakeWicketInTwoOvers(leaderId, runsConceded: 0);

        var ranking = Game.Send(ApiHelper.GetBestEconomyRates(Club.LeagueId, CurrentSeason)).Players;

        Assert.Equal([leaderId, secondId], ranking.Select(player => player.PlayerId));
    }

    /// <summary>Lets a player bowl two overs in this season, in which he takes a wicket.</summary>
    void TakeWicketInTwoOvers(int playerId, int runsConceded) =>
        SetFigures(
            playerId,
            new()
            {
                Matches = 1,
                Spells = 1,
                BallsBowled = 12,
                Wickets = 1,
                RunsConceded = runsConceded,
            }
        );

    /// <summary>Sets a player's statistics for this season.</summary>
    void SetFigures(int playerId, Figures figures) =>
        ChangeWorld(() => World.Cricketers.Edit(World.Cricketers[playerId]).Season = figures);

    [Fact]
    public void Tail_ender_who_is_hardly_ever_out_is_not_ranked_by_his_batting_average()
    {
        int openerId = Club.PlayerIds[0];
        int tailEnderId = Club.PlayerIds[1];
        SetFigures(openerId, CreateBatting(runs: 300, outs: 9));
        // His average of 55 / 1 = 55 would beat the opener's 300 / 9 = 33.3, so he is missing from
        // the ranking only if a single dismissal is too few to qualify.
        SetFigures(tailEnderId, CreateBatting(runs: 55, outs: 1));

        var ranking = Game.Send(ApiHelper.GetBestBattingAverages(Club.LeagueId, CurrentSeason)).Players;

        Assert.Equal([openerId], ranking.Select(player => player.PlayerId));

        static Figures CreateBatting(int runs, int outs) =>
            new()
            {
                Matches = 10,
                Innings = 10,
                Runs = runs,
                Outs = outs,
            };
    }

    [Fact]
    public void Part_time_bowler_is_not_ranked_by_his_economy_rate()
    {
        int bowlerId = Club.PlayerIds[0];
        int partTimerId = Club.PlayerIds[1];
        SetFigures(bowlerId, CreateBowling(overs: 40, runsConceded: 300));
        // His 30 / 10 = 3 runs an over would beat the other bowler's 300 / 40 = 7.5. He bowls one
        // over a match instead of four, which must keep him out altogether, not just lower down.
        SetFigures(partTimerId, CreateBowling(overs: 10, runsConceded: 30));

        var ranking = Game.Send(ApiHelper.GetBestEconomyRates(Club.LeagueId, CurrentSeason)).Players;

        Assert.Equal([bowlerId], ranking.Select(player => player.PlayerId));

        static Figures CreateBowling(int overs, int runsConceded) =>
            new()
            {
                Matches = 10,
                Spells = 10,
                BallsBowled = overs * Match.BallsPerOver,
                RunsConceded = runsConceded,
            };
    }

    [Fact]
    public void Not_out_score_ranks_above_the_same_score_by_a_batsman_who_was_out()
    {
        int dismissedId = Club.PlayerIds[0];
        int notOutId = Club.PlayerIds[1];
        // The dismissed batsman comes first in the squad and has more runs in total, so neither
        // can be what puts the not-out score on top.
        SetFigures(dismissedId, CreateScore(isNotOut: false, totalRuns: 400));
        SetFigures(notOutId, CreateScore(isNotOut: true, totalRuns: 116));

        var ranking = Game.Send(ApiHelper.GetHighestScores(Club.LeagueId, CurrentSeason)).Players;

        // The asterisk marks a not-out score, so the texts alone reveal the order of the two
        // players.
        Assert.Equal(["116*", "116"], ranking.Select(player => player.HighestScore));

        static Figures CreateScore(bool isNotOut, int totalRuns) =>
            new()
            {
                Matches = 4,
                Best = 116,
                IsBestNotOut = isNotOut,
                Runs = totalRuns,
            };
    }

    [Fact]
    public void Club_has_no_records_of_the_season_before_its_first_match()
    {
        JoinLowestDivision();
        PlayRounds(1);
        // Without this check, the test would also pass if the club never had any records of a
        // season.
        Assert.True(HasRecordsOfSeason());

        BeginNextSeason();

        Assert.False(HasRecordsOfSeason());
    }

    bool HasRecordsOfSeason()
    {
        // Comparing the encoded text covers each encoded field, so a record of any kind makes the
        // two differ.
        string noRecords = new TeamRecords().EncodeToJson();
        return GetRecords(Club, ofAllTime: false).EncodeToJson() != noRecords;
    }

    void BeginNextSeason() => ChangeWorld(World.Seasons.Run);

    /// <summary>
    /// Joins the lists in a fixed order without removing duplicates: a player with records of
    /// several kinds appears once for each.
    /// </summary>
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

        // The record was stored under the old name, which AddMatch received, so the new name must
        // reach records that already exist.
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

        // This changes the club's LeagueId, so the runs now belong to a league that the club has
        // left, though in the same season.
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
            // The match must be added before the season is stored, or its runs would come too late
            // for the closing.
            World.Statistics.AddMatch(player.Id, player.Name, Club.Id, league, new() { Matches = 1, Runs = runs });
            World.Statistics.StoreSeason(league);
        });
    }

    [Fact]
    public void Highest_balance_record_includes_money_that_was_spent_at_once()
    {
        const int Prize = 1_000_000;
        long moneyBefore = Club.Money;

        // Both payments happen in one change, after which the balance is back at moneyBefore. The
        // peak exists only between them, so a record taken from the final balance would miss it.
        ChangeWorld(() =>
        {
            World.Bank.Pay(Club, Prize, MoneyKind.Others, "Won at the races");
            World.Bank.Pay(Club, -Prize, MoneyKind.Others, "Lost at the races");
        });

        var records = Game.Send(ApiHelper.GetRecordsHistory(Club.Id)).TeamRecords;
        Assert.Equal(moneyBefore + Prize, records.HighestAccountBalance);
    }
}
