namespace Vantrel.Core;

/// <summary>How boldly an experienced captain would have his team play on, as things stand in a five-over match.</summary>
public static class CaptainsAdvice
{
    /// <summary>One of the levels of <see cref="Aggression"/> that his side can choose from.</summary>
    public static int Of(Match match)
    {
        var innings = match.GetCurrentInnings();
        int ballsLeft = match.BallsLeft, wicketsLeft = match.MaxNumberOfWickets - innings.TotalWickets;
        int needed = innings.Number == 2 ? match.FirstInnings.TotalRuns + 1 - innings.TotalRuns : int.MaxValue;
        return innings.IsHomeTeam ? ForBatsmen(match, ballsLeft, wicketsLeft, needed) : ForField(match, ballsLeft, needed);
    }

    /// <summary>As bold as the wickets should last, and no bolder than a chase asks for, with runs to spare for bad luck.</summary>
    static int ForBatsmen(Match match, int ballsLeft, int wicketsLeft, int needed)
    {
        const double Careful = .8, Spare = 1.8;
        double wanted = needed + Spare * Math.Sqrt(ballsLeft);
        int level = Aggression.Defensive;
        while (level < Aggression.UltraAggressive && Average(match, level).Runs * ballsLeft < wanted
            && Average(match, level + 1).Wickets * ballsLeft < Careful * wicketsLeft) level++;
        return level;
    }

    /// <summary>Runs are hard to come by against a careful field. Only when they'll be made all the same, wickets are what is left.</summary>
    static int ForField(Match match, int ballsLeft, int needed) =>
        Average(match, Aggression.Defensive).Runs * ballsLeft < needed ? Aggression.Defensive : Aggression.Aggressive;

    /// <summary>What a ball costs and brings between those who play now.</summary>
    static (double Wickets, double Runs) Average(Match match, int level)
    {
        const double Boundary = 4.6;
        var weights = BallWeights.Of(match.GetStarDifference(), level);
        return (weights.ProbW / 100, (weights.Prob1 + 2 * weights.Prob2 + Boundary * weights.Prob4And6) / 100);
    }
}
