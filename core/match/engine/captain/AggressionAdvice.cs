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

    const double FoursAmongBoundaries = .7;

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

    /// <summary>Stands for the index of a level if each ball can be played at another one.</summary>
    int AnyLevel => levels.Length;

    AggressionAdvice(Match match, bool hasExtremes)
    {
        this.match = match;
        innings = match.GetCurrentInnings();
        // in a match that offers no stars, a win counts as one star
        aims = match.StarAims.Count > 0 ? match.StarAims : [new()];
        levels = innings.IsHomeTeam ? GetBattingLevels(hasExtremes) : GetBowlingLevels();
        nextBall = GetChances(match.GetStarDifference());
        laterBalls = [.. GetLaterLeads().Select(GetChances)];
        // the score that wins the match or, in the first innings, makes a win almost certain
        int decisiveScore = innings.Number == 2 ? match.FirstInnings.TotalRuns + 1 : EvenScore + DecisiveRuns;
        maxRuns = Math.Max(0, decisiveScore - innings.TotalRuns);
        knownResults = new double?[levels.Length + 1, match.BallsLeft, match.MaxWickets, maxRuns + 1];
    }

    static int[] GetBattingLevels(bool hasExtremes)
    {
        int[] levels = [Aggression.Neutral, Aggression.Defensive, Aggression.Aggressive];
        return hasExtremes ? [.. levels, Aggression.UltraDefensive, Aggression.UltraAggressive] : levels;
    }

    static int[] GetBowlingLevels() => [Aggression.Aggressive, Aggression.Neutral, Aggression.Defensive];

    /// <summary>Returns the recommended level of <see cref="Aggression"/>.</summary>
    /// <param name="hasExtremes">Whether batsmen can choose the two extreme levels.</param>
    public static int For(Match match, bool hasExtremes = true) => new AggressionAdvice(match, hasExtremes).Choose();

    /// <summary>
    /// Chooses the level that promises the most stars for the match if it is kept until the end of the over.
    /// </summary>
    int Choose()
    {
        var results = new double[levels.Length];
        for (int level = 0; level < levels.Length; level++)
            results[level] = GetExpectedStars(level, keptLevel: level, match.BallsLeft, innings.TotalWickets, runs: 0);

        double worstGoodResult = results.Max() * (1 - Tolerance);
        var goodLevels = Enumerable.Range(0, levels.Length).Where(level => results[level] >= worstGoodResult).ToList();
        int preferred = goodLevels[0];
        bool isManagerBowling = !innings.IsHomeTeam;
        if (isManagerBowling)
            return levels[preferred];

        // among equally good levels, batsmen choose the one with the best chance of a boundary, unless it risks more
        // wickets
        var safeLevels = goodLevels.Where(level => nextBall[level].Wicket <= nextBall[preferred].Wicket);
        return levels[safeLevels.MaxBy(level => nextBall[level].Boundary)];
    }

    BallChances[] GetChances(double lead) => Array.ConvertAll(levels, level => BallChances.Of(lead, level));

    /// <summary>
    /// The average stars of the two batsmen at the crease, minus the bowler's stars, for each number of wickets that
    /// have fallen. Assumes that the best remaining batsman always comes in next.
    /// </summary>
    IEnumerable<double> GetLaterLeads()
    {
        float strikerStars = match.Striker is { } striker ? match.StarsOf(striker) : 0;
        var batsmen = match.BatsmenAtCrease().Concat(match.FindWaitingBatsmen().OrderByDescending(match.StarsOf));
        var stars = batsmen.Select(match.StarsOf).ToList();
        int maxFallen = Math.Max(0, stars.Count - 2);
        for (int wickets = 0; wickets <= match.MaxWickets; wickets++)
        {
            int fallen = Math.Clamp(wickets - innings.TotalWickets, 0, maxFallen);
            float averageStars = stars.Skip(fallen).Take(2).Sum() / 2;
            // the difference is the striker's stars minus the bowler's: put the average in the striker's place
            yield return match.GetStarDifference() - strikerStars + averageStars;
        }
    }

    /// <summary>
    /// The number of stars that the manager can expect from the match if the next ball is played at this level.
    /// </summary>
    /// <param name="keptLevel">The level that is kept until the end of the over, or <see cref="AnyLevel"/> to choose
    /// the best one for each ball.</param>
    /// <param name="runs">The runs scored between now and this ball.</param>
    double GetExpectedStars(int level, int keptLevel, int ballsLeft, int wickets, int runs)
    {
        // only the next ball's batsman is known; later balls may be faced by either
        var chances = ballsLeft == match.BallsLeft ? nextBall[level] : laterBalls[wickets][level];
        double afterFour = GetExpectedStarsAfter(wickets, 4);
        double afterSix = GetExpectedStarsAfter(wickets, 6);
        double afterBoundary = FoursAmongBoundaries * afterFour + (1 - FoursAmongBoundaries) * afterSix;
        return (
                chances.Wicket * GetExpectedStarsAfter(wickets + 1, 0)
                + chances.Dot * GetExpectedStarsAfter(wickets, 0)
                + chances.Single * GetExpectedStarsAfter(wickets, 1)
                + chances.Two * GetExpectedStarsAfter(wickets, 2)
                + chances.Boundary * afterBoundary
            ) / 100;

        double GetExpectedStarsAfter(int wicketsAfter, int runsOffBall)
        {
            // a new level can be chosen for the next over
            bool isLastOfOver = ballsLeft % Match.BallsPerOver == 1;
            int runsAfter = Math.Min(runs + runsOffBall, maxRuns);
            return GetBestExpectedStars(isLastOfOver ? AnyLevel : keptLevel, ballsLeft - 1, wicketsAfter, runsAfter);
        }
    }

    /// <summary>
    /// The number of stars that the manager can expect from the match if the levels are chosen as well as possible from
    /// now on.
    /// </summary>
    /// <param name="keptLevel">The level that is kept until the end of the over, or <see cref="AnyLevel"/> if it can be
    /// changed with each ball.</param>
    double GetBestExpectedStars(int keptLevel, int ballsLeft, int wickets, int runs)
    {
        int total = innings.TotalRuns + runs;
        bool isTargetReached = innings.Number == 2 && total > match.FirstInnings.TotalRuns;
        if (ballsLeft == 0 || wickets == match.MaxWickets || isTargetReached)
            return GetExpectedStarsAtEnd(wickets, total);
        if (knownResults[keptLevel, ballsLeft, wickets, runs] is { } known)
            return known;

        double best = 0;
        if (keptLevel != AnyLevel)
            best = GetExpectedStars(keptLevel, keptLevel, ballsLeft, wickets, runs);
        else
            for (int level = 0; level < levels.Length; level++)
                best = Math.Max(best, GetExpectedStars(level, AnyLevel, ballsLeft, wickets, runs));
        knownResults[keptLevel, ballsLeft, wickets, runs] = best;
        return best;
    }

    /// <summary>The expected number of stars if the innings ends with this score.</summary>
    double GetExpectedStarsAtEnd(int wickets, int runs)
    {
        double battingSideWins = GetBattingSidesChance(runs);
        double managerWins = innings.IsHomeTeam ? battingSideWins : 1 - battingSideWins;
        return managerWins * CountReachedAims(wickets, runs);
    }

    /// <summary>The chance that the batting side wins the match if it ends its innings with this score.</summary>
    double GetBattingSidesChance(int runs)
    {
        if (innings.Number == 2)
            return runs > match.FirstInnings.TotalRuns ? 1 : 0;
        return Math.Clamp(.5 + (runs - EvenScore) / (2.0 * DecisiveRuns), 0, 1);
    }

    /// <summary>Counts the stars that the manager wins if the innings ends with this score.</summary>
    int CountReachedAims(int wickets, int runs)
    {
        bool isManagerBatting = innings.IsHomeTeam;
        bool isLastInnings = innings.Number == 2;
        var first = match.FirstInnings;
        // if the other innings is still to come, assume that it will go as well as possible for the manager
        if (isManagerBatting)
        {
            int wicketsTaken = isLastInnings ? first.TotalWickets : match.MaxWickets;
            int runsConceded = isLastInnings ? first.TotalRuns : 0;
            return aims.Count(aim => aim.IsReached(wicketsTaken, wicketsLost: wickets, runsConceded));
        }
        int wicketsLost = isLastInnings ? first.TotalWickets : 0;
        return aims.Count(aim => aim.IsReached(wicketsTaken: wickets, wicketsLost, runsConceded: runs));
    }
}
