namespace Vantrel.Core;

/// <summary>
/// How boldly an experienced captain would have his team play on, as things stand in a five-over match. He thinks every ball
/// through to the end of the innings, and wants to win, with all the stars that a match of the world tour still has for him.
/// </summary>
public sealed class CaptainsAdvice
{
    /// <summary>Runs that are as often enough for a side that has batted first as not, and so many more or less that hardly leave a doubt.</summary>
    const int Even = 45, Sure = 30;

    /// <summary>What changes his hopes less than by this part is the same to him.</summary>
    const double Alike = .003;

    readonly Match match;
    readonly MatchInning innings;
    readonly List<StarAim> aims;

    /// <summary>Of two that are as good he takes the first: his batsmen play as usual then, and his field goes for wickets.</summary>
    readonly int[] levels;

    /// <summary>What the next ball brings at each level, to the one who faces it.</summary>
    readonly BallWeights[] next;

    /// <summary>What later ones bring at each level, by the wickets that have fallen: two share them.</summary>
    readonly BallWeights[][] chances;

    /// <summary>Runs that are still to be made until more change nothing.</summary>
    readonly int most;

    /// <summary>What he can hope for, by the level that is held, balls that are left, wickets and runs, as far as he has thought of it.</summary>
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

    /// <summary>One of the levels of <see cref="Aggression"/> that his side can choose from.</summary>
    /// <param name="hasExtremes">His batsmen can choose the two extremes as well.</param>
    public static int Of(Match match, bool hasExtremes = true) => new CaptainsAdvice(match, hasExtremes).Choose();

    int Choose()
    {
        var all = Enumerable.Range(0, levels.Length).Select(level => Hope(level, level, match.BallsLeft, innings.TotalWickets, 0)).ToList();
        var alike = Enumerable.Range(0, levels.Length).Where(level => all[level] >= all.Max() * (1 - Alike)).ToList();
        if (!innings.IsHomeTeam) return levels[alike[0]];
        // also when nothing hangs on them any more, runs that cost nothing are welcome
        return levels[alike.Where(level => next[level].ProbW <= next[alike[0]].ProbW).MaxBy(level => next[level].Prob4And6)];
    }

    BallWeights[] ChancesOf(double ahead) => Array.ConvertAll(levels, level => BallWeights.Of(ahead, level));

    /// <summary>By the wickets that have fallen: the best of those who can still bat go in first.</summary>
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

    /// <param name="held">The level at which they play to the end of the over; <see cref="Free"/>: the best for each ball.</param>
    /// <param name="runs">That will have been made from now on.</param>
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

    /// <summary>The stars that he can hope for after an innings that has ended like this.</summary>
    double Worth(int wickets, int runs)
    {
        var (bats, first) = (innings.IsHomeTeam, match.FirstInnings);
        double leads = innings.Number == 2 ? runs > first.TotalRuns ? 1 : 0 : Math.Clamp(.5 + (runs - Even) / (2.0 * Sure), 0, 1);
        // what the other innings will bring is open, or has been seen
        var (otherWickets, otherRuns) = innings.Number == 2 ? (first.TotalWickets, first.TotalRuns) : (bats ? match.MaxNumberOfWickets : 0, 0);
        return (bats ? leads : 1 - leads)
            * aims.Count(aim => bats ? aim.IsReached(otherWickets, wickets, otherRuns) : aim.IsReached(wickets, otherWickets, runs));
    }
}
