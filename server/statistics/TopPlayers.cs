namespace Vantrel.Server;

/// <summary>Ranks the players of a league by their statistics.</summary>
static class TopPlayers
{
    const int MaxShown = 20;

    // what a player needs to be ranked by an average, for each match that the busiest player has played. Otherwise a
    // tail-ender who is hardly ever out, or a bowler with a few lucky overs, could come first
    const int MinRunsPerMatch = 15;
    const int MinBallsPerMatch = 2 * Match.BallsPerOver;

    public static List<Performance> RankByRuns(IEnumerable<Performance> all) =>
        Rank(all, figures => figures.Runs, figures => -figures.BallsFaced);

    public static List<Performance> RankByHighestScore(IEnumerable<Performance> all) =>
        Rank(all, figures => figures.Best, figures => (figures.IsBestNotOut, figures.Runs));

    public static List<Performance> RankByBattingAverage(IEnumerable<Performance> all) =>
        Rank(
            WithEnough(all, figures => figures.Runs, MinRunsPerMatch),
            figures => (double)figures.Runs / Math.Max(1, figures.Outs),
            figures => figures.Runs
        );

    public static List<Performance> RankByWickets(IEnumerable<Performance> all) =>
        Rank(all, figures => figures.Wickets, figures => -figures.RunsConceded);

    // divides by the runs, here and in RankByEconomy, so that bowlers who have conceded none come first
    public static List<Performance> RankByBowlingAverage(IEnumerable<Performance> all) =>
        Rank(
            WithEnough(all, figures => figures.BallsBowled, MinBallsPerMatch)
                .Where(performance => performance.Figures.Wickets > 0),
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
            WithEnough(all, figures => figures.BallsBowled, MinBallsPerMatch),
            figures => (double)figures.BallsBowled / figures.RunsConceded,
            figures => figures.BallsBowled
        );

    /// <summary>The players with the highest values, best first. Those with a value of 0 are left out.</summary>
    /// <param name="tieBreaker">Decides between equal values. The higher one comes first.</param>
    static List<Performance> Rank(
        IEnumerable<Performance> all,
        Func<Figures, double> value,
        Func<Figures, IComparable> tieBreaker
    ) =>
        [
            .. all.Where(performance => value(performance.Figures) != 0)
                .OrderByDescending(performance => value(performance.Figures))
                .ThenByDescending(performance => tieBreaker(performance.Figures))
                .Take(MaxShown),
        ];

    /// <summary>Leaves out players who have scored or bowled too little to be ranked by an average.</summary>
    static IEnumerable<Performance> WithEnough(
        IEnumerable<Performance> all,
        Func<Figures, int> totalOf,
        int minPerMatch
    )
    {
        var performances = all.ToList();
        int mostMatches = performances.Select(performance => performance.Figures.Matches).DefaultIfEmpty().Max();
        return performances.Where(performance => totalOf(performance.Figures) >= minPerMatch * mostMatches);
    }
}
