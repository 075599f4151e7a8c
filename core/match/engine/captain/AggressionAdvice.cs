namespace Vantrel.Core;

/// <summary>
/// Recommends an aggression level for the manager's team in a five-over match: the one with the best chance of winning
/// the match or, in the world tour, the most stars. Calculates all possible outcomes to the end of the innings.
/// </summary>
public sealed class AggressionAdvice
{
    /// <summary>
    /// The first-innings score that wins half of all matches. A score that is <see cref="DecisiveRuns"/> higher or
    /// lower almost decides the match.
    /// </summary>
    const int EvenScore = 45;
    const int DecisiveRuns = 30;

    /// <summary>Levels count as equally good if their results differ by less than this fraction.</summary>
    const double Tolerance = .003;

    readonly Match match;
    readonly MatchInnings innings;
    readonly List<StarAim> aims;

    /// <summary>
    /// The levels to choose from, with the preferred one first: neutral when batting, and aggressive when bowling.
    /// </summary>
    readonly int[] levels;

    /// <summary>
    /// The chances of each outcome of the next ball for the batsman who faces it, in the order of <see cref="levels"/>.
    /// </summary>
    readonly BallChances[] nextBall;

    /// <summary>
    /// The chances of each outcome of a later ball, indexed by the number of wickets that have fallen, and then in the
    /// order of <see cref="levels"/>. Since either batsman may face the ball, the chances are based on the average of
    /// their stars.
    /// </summary>
    readonly BallChances[][] laterBalls;

    /// <summary>The number of runs that are still worth scoring. Any more wouldn't change the result.</summary>
    readonly int maxRuns;

    /// <summary>
    /// The results calculated so far, indexed by the aggression level for the rest of the over, the number of balls
    /// left, the number of wickets that have fallen, and the runs scored from now on.
    /// </summary>
    readonly double?[,,,] knownResults;

    int AnyLevel => levels.Length;

    AggressionAdvice(Match match, bool hasExtremes)
    {
        this.match = match;
        innings = match.GetCurrentInnings();
        aims = match.StarAims is { Count: > 0 } open ? open : [new()];
        levels =
            !innings.IsHomeTeam ? [Aggression.Aggressive, Aggression.Neutral, Aggression.Defensive]
            : hasExtremes
                ?
                [
                    Aggression.Neutral,
                    Aggression.Defensive,
                    Aggression.Aggressive,
                    Aggression.UltraDefensive,
                    Aggression.UltraAggressive,
                ]
            : [Aggression.Neutral, Aggression.Defensive, Aggression.Aggressive];
        nextBall = ChancesOf(match.GetStarDifference());
        laterBalls = [.. StarsAhead().Select(ChancesOf)];
        maxRuns = Math.Max(
            0,
            (innings.Number == 2 ? match.FirstInnings.TotalRuns + 1 : EvenScore + DecisiveRuns) - innings.TotalRuns
        );
        knownResults = new double?[levels.Length + 1, match.BallsLeft, match.MaxWickets, maxRuns + 1];
    }

    /// <summary>Returns the recommended level of <see cref="Aggression"/>.</summary>
    /// <param name="hasExtremes">Whether batsmen can choose the two extreme levels.</param>
    public static int For(Match match, bool hasExtremes = true) => new AggressionAdvice(match, hasExtremes).Choose();

    int Choose()
    {
        var all = Enumerable
            .Range(0, levels.Length)
            .Select(level => ExpectedStars(level, level, match.BallsLeft, innings.TotalWickets, 0))
            .ToList();
        var alike = Enumerable
            .Range(0, levels.Length)
            .Where(level => all[level] >= all.Max() * (1 - Tolerance))
            .ToList();
        if (!innings.IsHomeTeam)
            return levels[alike[0]];
        // among equally good levels, prefer the one with the best chance of a boundary, unless it risks more wickets
        return levels[
            alike
                .Where(level => nextBall[level].Wicket <= nextBall[alike[0]].Wicket)
                .MaxBy(level => nextBall[level].Boundary)
        ];
    }

    BallChances[] ChancesOf(double ahead) => Array.ConvertAll(levels, level => BallChances.Of(ahead, level));

    /// <summary>
    /// The average stars of the two batsmen at the crease, minus the bowler's stars, for each number of wickets that
    /// have fallen. Assumes that the best remaining batsman always comes in next.
    /// </summary>
    IEnumerable<double> StarsAhead()
    {
        float striker = match.Striker is { } facing ? match.StarsOf(facing) : 0;
        var batsmen = match
            .BatsmenAtCrease()
            .Concat(match.WaitingBatsmen().OrderByDescending(match.StarsOf))
            .Select(match.StarsOf)
            .ToList();
        for (int wickets = 0; wickets <= match.MaxWickets; wickets++)
        {
            int fallen = Math.Clamp(wickets - innings.TotalWickets, 0, Math.Max(0, batsmen.Count - 2));
            yield return match.GetStarDifference() - striker + batsmen.Skip(fallen).Take(2).Sum() / 2;
        }
    }

    /// <param name="kept">The level that is kept until the end of the over, or <see cref="AnyLevel"/> to choose the
    /// best one for each ball.</param>
    /// <param name="runs">The runs scored between now and this ball.</param>
    double ExpectedStars(int level, int kept, int ballsLeft, int wickets, int runs)
    {
        const double Fours = .7;
        var chance = ballsLeft == match.BallsLeft ? nextBall[level] : laterBalls[wickets][level];
        return (
                chance.Wicket * After(wickets + 1, 0)
                + chance.Dot * After(wickets, 0)
                + chance.Single * After(wickets, 1)
                + chance.Two * After(wickets, 2)
                + chance.Boundary * (Fours * After(wickets, 4) + (1 - Fours) * After(wickets, 6))
            ) / 100;

        double After(int wickets, int made) =>
            BestExpectedStars(
                ballsLeft % 6 == 1 ? AnyLevel : kept,
                ballsLeft - 1,
                wickets,
                Math.Min(runs + made, maxRuns)
            );
    }

    double BestExpectedStars(int kept, int ballsLeft, int wickets, int runs)
    {
        int total = innings.TotalRuns + runs;
        if (
            ballsLeft == 0
            || wickets == match.MaxWickets
            || innings.Number == 2 && total > match.FirstInnings.TotalRuns
        )
            return Worth(wickets, total);
        if (knownResults[kept, ballsLeft, wickets, runs] is { } known)
            return known;
        double best = kept == AnyLevel ? 0 : ExpectedStars(kept, kept, ballsLeft, wickets, runs);
        for (int level = 0; kept == AnyLevel && level < levels.Length; level++)
            best = Math.Max(best, ExpectedStars(level, AnyLevel, ballsLeft, wickets, runs));
        knownResults[kept, ballsLeft, wickets, runs] = best;
        return best;
    }

    /// <summary>
    /// The expected number of stars if the innings ends with this score. In a match that offers no stars, a win counts
    /// as one star.
    /// </summary>
    double Worth(int wickets, int runs)
    {
        bool bats = innings.IsHomeTeam;
        var first = match.FirstInnings;
        double leads =
            innings.Number == 2
                ? runs > first.TotalRuns
                    ? 1
                    : 0
                : Math.Clamp(.5 + (runs - EvenScore) / (2.0 * DecisiveRuns), 0, 1);
        // if the other innings is still to come, assume that it will go as well as possible for the manager
        var (otherWickets, otherRuns) =
            innings.Number == 2 ? (first.TotalWickets, first.TotalRuns) : (bats ? match.MaxWickets : 0, 0);
        return (bats ? leads : 1 - leads)
            * aims.Count(aim =>
                bats ? aim.IsReached(otherWickets, wickets, otherRuns) : aim.IsReached(wickets, otherWickets, runs)
            );
    }
}
