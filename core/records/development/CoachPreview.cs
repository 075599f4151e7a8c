namespace Vantrel.Core;

/// <summary>What coach points make of a skill, and what they cost. Pages show it before, and servers charge by it.</summary>
public static class CoachPreview
{
    /// <summary>A club may owe so much to its coach.</summary>
    const long Credit = 5_000_000;

    public static bool CanPay(long balance, long cost) => balance - cost > -Credit;

    /// <summary>How much of the way to the next level is done, from 0 to 1.</summary>
    public static float PartOf(PlayerSkillLevelData skill) => skill.Denominator <= 0 ? 1 : Math.Min(1, (float)skill.Numerator / skill.Denominator);

    /// <summary>The skill with more points: the level in which they lie, and how far it is to the next.</summary>
    public static PlayerSkillLevelData After(PlayerSkillLevelData before, int points)
    {
        var after = new PlayerSkillLevelData
        {
            SkillName = before.SkillName, IsAllowed = before.IsAllowed, CoachPoints = before.CoachPoints + points, CurrentLevelName = before.CurrentLevelName,
            NextLevelName = before.NextLevelName, Numerator = before.Numerator, Denominator = before.Denominator, PccUsage = before.PccUsage,
            PccLimit = before.PccLimit, DisplaySkillName = before.DisplaySkillName, HigherLevelData = before.HigherLevelData,
        };
        int from = 0;
        foreach (var level in before.HigherLevelData)
        {
            if (after.CoachPoints < level.ReqdCoachPoints)
            {
                (after.Numerator, after.Denominator, after.NextLevelName) = (after.CoachPoints - from, level.ReqdCoachPoints - from, level.LevelName);
                return after;
            }
            (after.CurrentLevelName, from) = (level.LevelName, level.ReqdCoachPoints);
        }
        // the highest of all; a skill of which no levels are known stays as it is
        if (before.HigherLevelData.Count > 0) after.Numerator = after.Denominator;
        return after;
    }

    /// <summary>Cards are paid for one after the other. One for a skill that is as high as it gets by then costs nothing.</summary>
    /// <param name="cards">The points of each.</param>
    public static long Cost(PlayerSkillLevelData before, IEnumerable<int> cards)
    {
        double cost = 0;
        int top = before.HigherLevelData.LastOrDefault()?.ReqdCoachPoints ?? 0, has = before.CoachPoints;
        foreach (int points in cards)
        {
            if (has < top) cost += Cost(before, has, has + points);
            has += points;
        }
        return (long)Math.Ceiling(cost);
    }

    /// <summary>Each point costs what the level asks in which it lies.</summary>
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
