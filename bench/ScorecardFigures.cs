/*
 * Prints tables that set fixed real figures beside those of the given matches: first innings,
 * chases, balls and batsmen. Print selects the innings for each table, and the methods below it
 * reduce them to averages, percentiles or shares, which PrintFigure and PrintShare write as rows.
 * The list must hold at least one match, because averages and percentiles of an empty list throw.
 */
namespace Vantrel.Bench;

/// <summary>
/// Prints figures from the scorecards of simulated matches between equal sides. The real ones beside them are from 781
/// matches of a T20 league.
/// </summary>
static class ScorecardFigures
{
    const int AllOut = 10;
    /// <summary>
    /// Twenty overs of six balls, which the five phases cover exactly.
    /// </summary>
    const int BallsPerInnings = 120;

    /// <summary>An innings is divided into five phases of four overs.</summary>
    const int OversPerPhase = 4;
    const int BallsPerPhase = OversPerPhase * Match.BallsPerOver;

    /// <summary>The first and the last place of each group of batsmen, and their real figures.</summary>
    static readonly (int First, int Last, double Average, double StrikeRate)[] batsmen =
    [
        (1, 2, 31, 129),
        (3, 4, 29, 128),
        (5, 7, 23, 130),
        (8, 8, 13, 122),
        (9, 11, 8, 86),
    ];

    public static void Print(List<Match> matches)
    {
        PrintFirstInnings(matches.ConvertAll(match => match.FirstInnings));
        Console.WriteLine();
        PrintChases(matches);
        Console.WriteLine();
        List<MatchInnings> innings = [.. matches.SelectMany(match => match.BothInnings)];
        PrintBalls(innings);
        Console.WriteLine();
        PrintBatsmen(innings);
    }

    static void PrintFirstInnings(List<MatchInnings> innings)
    {
        ConsoleTable.Header("first innings", "real", "game");
        PrintFigure("runs", 163, innings.Average(innings => innings.TotalRuns));
        // Sorted, so that an index is a percentile: of 1,000 totals, 50 marks the lowest 5% and
        // 950 the highest.
        List<int> totals = [.. innings.Select(innings => innings.TotalRuns).Order()];
        PrintFigure("runs of the lowest 5%", 114, totals[totals.Count / 20]);
        PrintFigure("runs of the highest 5%", 209, totals[totals.Count * 19 / 20]);
        PrintShare("all out", 7, innings, IsAllOut);
        PrintShare("at most two wickets lost", 3, innings, innings => innings.TotalWickets <= 2);
        PrintPhases(innings, runsPerOver: [7.1, 7.5, 7.5, 8.4, 10.4], ballsPerWicket: [27, 27, 26, 20, 11]);
    }

    static void PrintChases(List<Match> matches)
    {
        ConsoleTable.Header("second innings", "real", "game");
        PrintShare("targets reached", 54, matches, IsTargetReached);
        // Only successful chases count here, so the next share is a part of them and not of all
        // matches.
        var successful = matches.FindAll(IsTargetReached).ConvertAll(match => match.SecondInnings);
        PrintShare("of these, in the last over", 39, successful, IsInLastOver);
        // Ties are in neither list, so the successful and the failed chases may add up to fewer
        // than all matches.
        var failed = matches.FindAll(IsChaseLost).ConvertAll(match => match.SecondInnings);
        PrintShare("failed chases: all out", 24, failed, IsAllOut);
        PrintShare("at most three wickets lost", 1, failed, innings => innings.TotalWickets <= 3);
        var chases = matches.ConvertAll(match => match.SecondInnings);
        PrintPhases(chases, runsPerOver: [7.5, 7.6, 7.5, 8.3, 9.6], ballsPerWicket: [25, 26, 24, 19, 11]);
    }

    static bool IsAllOut(MatchInnings innings) => innings.TotalWickets == AllOut;

    /// <summary>
    /// More than 114 balls: an innings that ends on ball 115 has just entered its last over.
    /// </summary>
    static bool IsInLastOver(MatchInnings innings) => innings.TotalBalls > BallsPerInnings - Match.BallsPerOver;

    /// <summary>
    /// The chasing side needs one run more than the first innings; equal totals are a tie.
    /// </summary>
    static bool IsTargetReached(Match match) => match.SecondInnings.TotalRuns > match.FirstInnings.TotalRuns;

    static bool IsChaseLost(Match match) => match.SecondInnings.TotalRuns < match.FirstInnings.TotalRuns;

    /// <summary>Prints how fast runs are scored and wickets fall in each phase.</summary>
    static void PrintPhases(List<MatchInnings> innings, double[] runsPerOver, double[] ballsPerWicket)
    {
        for (int phase = 0; phase < runsPerOver.Length; phase++)
        {
            // Overs count from 1: phase 0 is overs 1 to 4, and phase 4 is overs 17 to 20.
            int firstOver = phase * OversPerPhase + 1;
            int lastOver = firstOver + OversPerPhase - 1;
            var overs = innings
                .SelectMany(innings => innings.Overs)
                .Where(over => over.Number >= firstOver && over.Number <= lastOver)
                .ToList();
            // Counts the balls that each innings really had in this phase, since many end early.
            // An innings of 70 balls adds 24 to each of the first two phases, 70 - 48 = 22 to the
            // third, and 0 to the fourth, where 70 - 72 is negative.
            double balls = innings.Sum(innings =>
                Math.Clamp(innings.TotalBalls - phase * BallsPerPhase, 0, BallsPerPhase)
            );
            string name = $"overs {firstOver} to {lastOver}";
            PrintFigure(
                $"{name}: runs an over",
                runsPerOver[phase],
                Match.BallsPerOver * overs.Sum(over => over.Runs) / balls
            );
            // As the balls are a double, a phase without wickets prints infinity instead of
            // throwing.
            PrintFigure($"{name}: balls a wicket", ballsPerWicket[phase], balls / overs.Sum(over => over.Wickets));
        }
    }

    static void PrintBalls(List<MatchInnings> innings)
    {
        ConsoleTable.Header("of 100 balls", "real", "game");
        var batsmen = innings.SelectMany(innings => innings.BattingScoreCard).ToList();
        var bowlers = innings.SelectMany(innings => innings.BowlingScoreCard).ToList();
        // A double, so that the percentages below keep their fraction: 30 fours in 240 balls are
        // 12.5, not 12.
        double balls = innings.Sum(innings => innings.TotalBalls);
        int wickets = innings.Sum(innings => innings.TotalWickets);
        // bowlers' dots include wickets
        PrintFigure("dots", 34, 100 * (bowlers.Sum(bowler => bowler.Dots) - wickets) / balls);
        PrintFigure("fours", 12, 100 * batsmen.Sum(batsman => batsman.Fours) / balls);
        PrintFigure("sixes", 5, 100 * batsmen.Sum(batsman => batsman.Sixes) / balls);
    }

    static void PrintBatsmen(List<MatchInnings> innings)
    {
        ConsoleTable.Header("batsmen", "real", "game");
        foreach (var (first, last, average, strikeRate) in batsmen)
        {
            // A group with a single place, such as number 8, gets a name of its own instead of
            // "numbers 8 to 8".
            string places = first == last ? $"number {first}" : $"numbers {first} to {last}";
            PrintFigure($"{places}: runs a wicket", average, LeagueBalance.GetBattingAverage(innings, first, last));
            PrintFigure($"{places}: for 100 balls", strikeRate, LeagueBalance.GetStrikeRate(innings, first, last));
        }
    }

    /// <summary>
    /// The real figure is printed as it was entered, the simulated one with one decimal.
    /// </summary>
    static void PrintFigure(string name, double real, double game) => ConsoleTable.Row(name, $"{real}", $"{game:0.0}");

    /// <summary>
    /// The share is of the list passed in: 7 of 200 give 3.5 %. An empty list, such as no failed
    /// chases, gives "not a number" rather than an exception, because 100.0 makes it a
    /// floating-point division.
    /// </summary>
    static void PrintShare<T>(string name, int realPercent, List<T> all, Predicate<T> condition) =>
        ConsoleTable.Row(name, $"{realPercent} %", $"{100.0 * all.FindAll(condition).Count / all.Count:0.0} %");
}
