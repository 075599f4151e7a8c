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

    public static List<Performance> RankByRuns(IEnumerable<Performance> all) =>
        Rank(all, figures => figures.Runs, figures => -figures.BallsFaced);

    public static List<Performance> RankByHighestScore(IEnumerable<Performance> all) =>
        Rank(all, figures => figures.Best, figures => figures.Runs);

    public static List<Performance> RankByBattingAverage(IEnumerable<Performance> all) =>
        Rank(
            WithEnoughMatches(all, figures => figures.Innings),
            figures => (double)figures.Runs / Math.Max(1, figures.Outs),
            figures => figures.Runs
        );

    public static List<Performance> RankByWickets(IEnumerable<Performance> all) =>
        Rank(all, figures => figures.Wickets, figures => -figures.RunsConceded);

    // divides by the runs, here and in RankByEconomy, so that bowlers who have conceded none come first
    public static List<Performance> RankByBowlingAverage(IEnumerable<Performance> all) =>
        Rank(
            WithEnoughMatches(all, figures => figures.Spells).Where(performance => performance.Figures.Wickets > 0),
            figures => (double)figures.Wickets / figures.RunsConceded,
            figures => figures.Wickets
        );

    public static List<Performance> RankByBestSpell(IEnumerable<Performance> all) =>
        Rank(
            all.Where(performance => performance.Figures.Spells > 0),
            figures => figures.BestWickets,
            figures => -figures.RunsOfBest
        );

    public static List<Performance> RankByEconomy(IEnumerable<Performance> all) =>
        Rank(
            WithEnoughMatches(all, figures => figures.Spells),
            figures => (double)figures.BallsBowled / figures.RunsConceded,
            figures => figures.BallsBowled
        );

    /// <summary>The players with the highest values, best first. Those with a value of 0 are left out.</summary>
    /// <param name="tieBreaker">Decides between equal values. The higher one comes first.</param>
    static List<Performance> Rank(
        IEnumerable<Performance> all,
        Func<Figures, double> value,
        Func<Figures, double> tieBreaker
    ) =>
        [
            .. all.Where(performance => value(performance.Figures) != 0)
                .OrderByDescending(performance => value(performance.Figures))
                .ThenByDescending(performance => tieBreaker(performance.Figures))
                .Take(MaxShown),
        ];

    /// <summary>Leaves out players who have batted or bowled too rarely to be ranked by an average.</summary>
    static IEnumerable<Performance> WithEnoughMatches(IEnumerable<Performance> all, Func<Figures, int> countOf)
    {
        var performances = all.ToList();
        int mostMatches = performances.Select(performance => performance.Figures.Matches).DefaultIfEmpty().Max();
        double minCount = Math.Max(1, EnoughMatches * mostMatches);
        return performances.Where(performance => countOf(performance.Figures) >= minCount);
    }
}
