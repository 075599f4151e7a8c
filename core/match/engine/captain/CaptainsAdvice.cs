namespace Vantrel.Core;

/// <summary>
/// Recommends how boldly the manager's team should play on in a five-over match. All outcomes are calculated to the end of the innings, in
/// order to find the level with the best chance to win, and to win the stars that a match of the world tour still offers.
/// </summary>
public sealed class CaptainsAdvice
{
    /// <summary>
    /// The score with which the side that bats first wins every other match, and the runs above or below it that nearly decide the match.
    /// </summary>
    const int Even = 45, Sure = 30;

    /// <summary>Levels are equally good if their results differ by less than this part.</summary>
    const double Alike = .003;

    readonly Match match;
    readonly MatchInning innings;
    readonly List<StarAim> aims;

    /// <summary>The levels to choose from. Of equally good ones, the first is taken: batsmen play as usual then, and the field goes for wickets.</summary>
    readonly int[] levels;

    /// <summary>The chances of the next ball at each level, for the batsman who faces it.</summary>
    readonly BallWeights[] next;

    /// <summary>The chances of later balls, by the number of wickets that have fallen and by level, for the average of the two batsmen.</summary>
    readonly BallWeights[][] chances;

    /// <summary>The number of further runs from which on more of them make no difference.</summary>
    readonly int most;

    /// <summary>The results that have been calculated so far, by the level that is kept, the balls left, the wickets and the further runs.</summary>
    readonly double?[,,,] hopes;

    int Free => levels.Length;

    CaptainsAdvice(Match match, bool hasExtremes)
    {
        (this.match, innings) = (match, match.GetCurrentInnings());
        aims = match.StarAims is { Count: > 0 } open ? open : [new()];
        levels = !innings.IsHomeTeam ? [Aggression.Aggressive, Aggression.Neutral, Aggression.Defensive]
            : hasExtremes ? [Aggression.Neutral, Aggression.Defensive, Aggression.Aggressive, Aggression.UltraDefensive, Aggression.UltraAggressive]
            : [Aggression.Neutral, Aggression.Defensive, Aggression.Aggressive];
        next = ChancesOf(match.GetStarDifference());
        chances = [.. StarsAhead().Select(ChancesOf)];
        most = Math.Max(0, (innings.Number == 2 ? match.FirstInnings.TotalRuns + 1 : Even + Sure) - innings.TotalRuns);
        hopes = new double?[levels.Length + 1, match.BallsLeft, match.MaxNumberOfWickets, most + 1];
    }

    /// <summary>Returns the recommended level of <see cref="Aggression"/>.</summary>
    /// <param name="hasExtremes">Whether batsmen can choose the two extreme levels.</param>
    public static int Of(Match match, bool hasExtremes = true) => new CaptainsAdvice(match, hasExtremes).Choose();

    int Choose()
    {
        var all = Enumerable.Range(0, levels.Length).Select(level => Hope(level, level, match.BallsLeft, innings.TotalWickets, 0)).ToList();
        var alike = Enumerable.Range(0, levels.Length).Where(level => all[level] >= all.Max() * (1 - Alike)).ToList();
        if (!innings.IsHomeTeam) return levels[alike[0]];
        // boundaries that cost no more wickets are welcome, even if nothing depends on them any more
        return levels[alike.Where(level => next[level].ProbW <= next[alike[0]].ProbW).MaxBy(level => next[level].Prob4And6)];
    }

    BallWeights[] ChancesOf(double ahead) => Array.ConvertAll(levels, level => BallWeights.Of(ahead, level));

    /// <summary>The batsmen's lead in stars, by the number of wickets that have fallen. The best of the remaining batsmen go in first.</summary>
    IEnumerable<double> StarsAhead()
    {
        float striker = match.Striker is { } facing ? match.StarsOf(facing) : 0;
        var batsmen = match.BatsmenAtCrease().Concat(match.WaitingBatsmen().OrderByDescending(match.StarsOf)).Select(match.StarsOf).ToList();
        for (int wickets = 0; wickets <= match.MaxNumberOfWickets; wickets++)
        {
            int fallen = Math.Clamp(wickets - innings.TotalWickets, 0, Math.Max(0, batsmen.Count - 2));
            yield return match.GetStarDifference() - striker + batsmen.Skip(fallen).Take(2).Sum() / 2;
        }
    }

    /// <param name="held">The level that is kept until the end of the over, or <see cref="Free"/> to choose the best one for each ball.</param>
    /// <param name="runs">The runs that have been made from now until then.</param>
    double Hope(int level, int held, int ballsLeft, int wickets, int runs)
    {
        const double Fours = .7;
        var chance = ballsLeft == match.BallsLeft ? next[level] : chances[wickets][level];
        return (chance.ProbW * After(wickets + 1, 0) + chance.Prob0 * After(wickets, 0) + chance.Prob1 * After(wickets, 1) + chance.Prob2 * After(wickets, 2)
            + chance.Prob4And6 * (Fours * After(wickets, 4) + (1 - Fours) * After(wickets, 6))) / 100;

        double After(int wickets, int made) => Best(ballsLeft % 6 == 1 ? Free : held, ballsLeft - 1, wickets, Math.Min(runs + made, most));
    }

    double Best(int held, int ballsLeft, int wickets, int runs)
    {
        int total = innings.TotalRuns + runs;
        if (ballsLeft == 0 || wickets == match.MaxNumberOfWickets || innings.Number == 2 && total > match.FirstInnings.TotalRuns) return Worth(wickets, total);
        if (hopes[held, ballsLeft, wickets, runs] is { } known) return known;
        double best = held == Free ? 0 : Hope(held, held, ballsLeft, wickets, runs);
        for (int level = 0; held == Free && level < levels.Length; level++) best = Math.Max(best, Hope(level, Free, ballsLeft, wickets, runs));
        hopes[held, ballsLeft, wickets, runs] = best;
        return best;
    }

    /// <summary>The stars to be expected after an innings that ends with this score. If there are none to win, the win counts as one.</summary>
    double Worth(int wickets, int runs)
    {
        var (bats, first) = (innings.IsHomeTeam, match.FirstInnings);
        double leads = innings.Number == 2 ? runs > first.TotalRuns ? 1 : 0 : Math.Clamp(.5 + (runs - Even) / (2.0 * Sure), 0, 1);
        // an innings that is still to come is assumed to go as well as possible
        var (otherWickets, otherRuns) = innings.Number == 2 ? (first.TotalWickets, first.TotalRuns) : (bats ? match.MaxNumberOfWickets : 0, 0);
        return (bats ? leads : 1 - leads)
            * aims.Count(aim => bats ? aim.IsReached(otherWickets, wickets, otherRuns) : aim.IsReached(wickets, otherWickets, runs));
    }
}
