/*
 * Rebuilds a match from reported player figures, and refuses it by throwing a Refusal at the first
 * rule that is broken. Enter takes the match through its two innings in order, and EnterInnings
 * fills whichever is current, so the calls can't be swapped. Totals are summed here, and at the
 * end the result worked out from them must equal the reported one. The match is changed along the
 * way, so after a refusal it may be partly filled.
 */
namespace Vantrel.Server;

/// <summary>
/// Puts a match that was played in a manager's game together again, from the figures of the players that the game reports.
/// The score is what these add up to. What can't happen in five overs is refused.
/// </summary>
static class ReportedMatch
{
    const int Over = 6, OversOfABowler = 2, MostRuns = 6;

    /// <param name="match">The match as it was handed out.</param>
    public static void Enter(Match match, CaptainModeResult result, ReportedFigures figures)
    {
        match.initializeLocalsimulationMatch(new() { Dice = new(0), Clock = TimeProvider.System });
        match.playing_xi_ids = match.home_team_players.ConvertAll(player => player.id);
        match.initializeFirstInnings(result.first_batting_team == match.home_team_id);
        EnterInnings(match, figures);
        match.endFirstInningsAndStartSecondInnings();
        EnterInnings(match, figures);
        match.storeWinnerIdAndResultMessage();

        // Two fields can't be worked out from the figures. They are copied from the report, or the
        // comparison below would fail over them.
        var counted = new MatchReport(match).Result(result.quest_type);
        (counted.quest_points_earned, counted.is_navigating_between_pages) = (result.quest_points_earned, result.is_navigating_between_pages);
        Demand(counted.encodeToJSON() == result.encodeToJSON(), "the score isn't what the players have made");
    }

    static void EnterInnings(Match match, ReportedFigures figures)
    {
        var innings = match.getCurrentInnings();
        // The batsmen of one side belong with the bowlers of the other.
        var (batting, bowling) = innings.is_home_team ? (figures.home_batting, figures.away_bowling) : (figures.away_batting, figures.home_bowling);
        foreach (var line in batting) EnterBatsman(innings, line);
        foreach (var line in bowling) EnterBowler(innings, line);

        innings.total_runs = batting.Sum(line => line.runs_scored);
        innings.total_balls = batting.Sum(line => line.balls_faced);
        // Whoever has batted and isn't batting any more is out: six who came in, with two still
        // there, make four wickets.
        innings.total_wickets = innings.batting_score_card.Count(record => record is { yet_to_bat: false, currently_batting: false });
        Demand(
            bowling.Sum(line => line.runs_given) == innings.total_runs
                && bowling.Sum(line => line.balls_bowled) == innings.total_balls
                && bowling.Sum(line => line.wickets_taken) == innings.total_wickets,
            "batsmen and bowlers tell different stories");
        // Only the last over can be cut short, so at most one bowler has an unfinished one: 22
        // balls may be 6, 6, 6 and 4.
        Demand(
            innings.total_balls <= match.total_overs * Over && innings.total_wickets <= match.max_number_of_wickets
                && bowling.Count(line => line.balls_bowled % Over != 0) <= 1,
            "five overs don't go like this");
        Demand(match.checkWhetherInningsEnded(), "it isn't over yet");
        // The most is a six hit with the scores level: after 40 in the first innings, 46 is
        // possible and 47 isn't.
        Demand(innings.number == 1 || innings.total_runs <= match.first_innings.total_runs + MostRuns, "a chase ends with the winning run");
    }

    static void EnterBatsman(MatchInning innings, BattingPosition line)
    {
        // Entering a line clears yet_to_bat, so a second line for the same player finds no record
        // and is refused.
        var record = innings.batting_score_card.Find(record => record.player_id == line.player_id && record.yet_to_bat);
        Demand(record != null && CanBe(line.runs_scored, line.balls_faced, line.fours_hit, line.sixes_hit), "somebody can't have batted like this");
        (record.yet_to_bat, record.currently_batting) = (false, line.batting_status == 1);
        (record.runs_scored, record.balls_faced, record.fours, record.sixes) = (line.runs_scored, line.balls_faced, line.fours_hit, line.sixes_hit);
    }

    static void EnterBowler(MatchInning innings, BowlingPosition line)
    {
        // Balls must be above 0, so an entered bowler no longer matches and can't be entered
        // twice.
        var record = innings.bowling_score_card.Find(record => record.player_id == line.player_id && record.balls_bowled == 0);
        Demand(
            record != null && line.balls_bowled is > 0 and <= OversOfABowler * Over && line.wickets_taken >= 0
                && CanBe(line.runs_given, line.balls_bowled - line.wickets_taken, line.fours_conceded, line.sixes_conceded),
            "somebody can't have bowled like this");
        (record.balls_bowled, record.runs_conceded, record.wickets) = (line.balls_bowled, line.runs_given, line.wickets_taken);
    }

    /// <summary>But for fours and sixes, a ball brings three runs at most.</summary>
    static bool CanBe(int runs, int balls, int fours, int sixes)
    {
        // For 20 runs off 8 balls with two fours and a six, 5 other balls must bring 6 runs,
        // within their limit of 15. A bowler's wicket balls are taken off beforehand, as they
        // bring no runs.
        int others = balls - fours - sixes, run = runs - 4 * fours - 6 * sixes;
        return fours >= 0 && sixes >= 0 && others >= 0 && run >= 0 && run <= 3 * others;
    }

    /// <summary>
    /// The attribute tells the compiler that a false condition doesn't return, so callers may use a
    /// record after demanding that it isn't null.
    /// </summary>
    static void Demand([System.Diagnostics.CodeAnalysis.DoesNotReturnIf(false)] bool holds, string otherwise)
    {
        if (!holds) throw new Refusal($"This result can't be counted: {otherwise}.");
    }
}
