namespace Vantrel.Server;

/// <summary>Ranks the players of a league by their statistics.</summary>
static class TopPlayers
{
    const int MaxShown = 20;

    /// <summary>
    /// To be ranked by an average, a player must have batted or bowled in at least this share of the matches that the
    /// busiest player has played.
    /// </summary>
    const float EnoughMatches = .4f;

    public static List<Performance> ByRuns(IEnumerable<Performance> all) =>
        Order(all, played => played.Runs, played => -played.BallsFaced);

    public static List<Performance> ByHighestScore(IEnumerable<Performance> all) =>
        Order(all, played => played.Best, played => played.Runs);

    public static List<Performance> ByBattingAverage(IEnumerable<Performance> all) =>
        Order(
            Regular(all, played => played.Innings),
            played => (double)played.Runs / Math.Max(1, played.Outs),
            played => played.Runs
        );

    public static List<Performance> ByWickets(IEnumerable<Performance> all) =>
        Order(all, played => played.Wickets, played => -played.RunsConceded);

    // divides by the runs, here and in ByEconomy, so that bowlers who have conceded none come first
    public static List<Performance> ByBowlingAverage(IEnumerable<Performance> all) =>
        Order(
            Regular(all, played => played.Spells).Where(one => one.Figures.Wickets > 0),
            played => (double)played.Wickets / played.RunsConceded,
            played => played.Wickets
        );

    public static List<Performance> ByBestSpell(IEnumerable<Performance> all) =>
        Order(all.Where(one => one.Figures.Spells > 0), played => played.BestWickets, played => -played.RunsOfBest);

    public static List<Performance> ByEconomy(IEnumerable<Performance> all) =>
        Order(
            Regular(all, played => played.Spells),
            played => (double)played.BallsBowled / played.RunsConceded,
            played => played.BallsBowled
        );

    static List<Performance> Order(
        IEnumerable<Performance> all,
        Func<Figures, double> by,
        Func<Figures, double> then
    ) =>
        [
            .. all.Where(one => by(one.Figures) != 0)
                .OrderByDescending(one => by(one.Figures))
                .ThenByDescending(one => then(one.Figures))
                .Take(MaxShown),
        ];

    /// <summary>Leaves out players who have batted or bowled too rarely to be ranked by an average.</summary>
    static IEnumerable<Performance> Regular(IEnumerable<Performance> all, Func<Figures, int> times)
    {
        var played = all.ToList();
        double least = Math.Max(1, EnoughMatches * played.Select(one => one.Figures.Matches).DefaultIfEmpty().Max());
        return played.Where(one => times(one.Figures) >= least);
    }
}
