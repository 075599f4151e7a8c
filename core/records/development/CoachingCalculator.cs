namespace Vantrel.Core;

/// <summary>Calculates the effect of coach points on a skill, and their price. Pages show both in advance, and the server charges this price.</summary>
public static class CoachingCalculator
{
    /// <summary>A club can pay for coaching as long as its debt stays below this.</summary>
    const long MaxDebt = 5_000_000;

    public static bool CanPay(long balance, long cost) => balance - cost > -MaxDebt;

    /// <summary>The progress towards the next level, from 0 to 1.</summary>
    public static float ProgressOf(PlayerSkillLevelData skill) => skill.Denominator <= 0 ? 1 : Math.Min(1, (float)skill.Numerator / skill.Denominator);

    /// <summary>Returns the skill with some points added: its new level, and the progress towards the next one.</summary>
    public static PlayerSkillLevelData AddPoints(PlayerSkillLevelData before, int points)
    {
        var after = new PlayerSkillLevelData
        {
            SkillName = before.SkillName, IsAllowed = before.IsAllowed, CoachPoints = before.CoachPoints + points, CurrentLevelName = before.CurrentLevelName,
            NextLevelName = before.NextLevelName, Numerator = before.Numerator, Denominator = before.Denominator, PccUsage = before.PccUsage,
            PccLimit = before.PccLimit, DisplaySkillName = before.DisplaySkillName, HigherLevelData = before.HigherLevelData,
        };
        int levelStart = 0;
        foreach (var level in before.HigherLevelData)
        {
            if (after.CoachPoints < level.ReqdCoachPoints)
            {
                (after.Numerator, after.Denominator, after.NextLevelName) =
                    (after.CoachPoints - levelStart, level.ReqdCoachPoints - levelStart, level.LevelName);
                return after;
            }
            (after.CurrentLevelName, levelStart) = (level.LevelName, level.ReqdCoachPoints);
        }
        // the highest level has been reached; a skill without known levels stays unchanged
        if (before.HigherLevelData.Count > 0) after.Numerator = after.Denominator;
        return after;
    }

    /// <summary>The price of using several cards in turn. Cards are free once the skill has reached the highest level.</summary>
    /// <param name="cards">The points of each card.</param>
    public static long Cost(PlayerSkillLevelData before, IEnumerable<int> cards)
    {
        double cost = 0;
        int top = before.HigherLevelData.LastOrDefault()?.ReqdCoachPoints ?? 0, currentPoints = before.CoachPoints;
        foreach (int points in cards)
        {
            if (currentPoints < top) cost += Cost(before, currentPoints, currentPoints + points);
            currentPoints += points;
        }
        return (long)Math.Ceiling(cost);
    }

    /// <summary>The price of the points from <paramref name="low"/> to <paramref name="high"/>, which depends on the level of each point.</summary>
    static double Cost(PlayerSkillLevelData before, int low, int high)
    {
        double cost = 0;
        for (int i = 0; i < before.HigherLevelData.Count; i++)
        {
            var level = before.HigherLevelData[i];
            int end = i + 1 < before.HigherLevelData.Count ? before.HigherLevelData[i + 1].ReqdCoachPoints : int.MaxValue;
            cost += level.PerCoachPointIncreaseFinanceToBeDeducted * (double)Math.Max(0, Math.Min(high, end) - Math.Max(low, level.ReqdCoachPoints));
        }
        return cost;
    }
}
