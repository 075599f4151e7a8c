namespace Vantrel.Core;

/// <summary>
/// Calculates the effect of coach points on a skill, and their price. Pages show both in advance, and the server
/// charges this price.
/// </summary>
public static class CoachingCalculator
{
    /// <summary>A club can pay for coaching as long as its debt stays below this limit.</summary>
    const long MaxDebt = 5_000_000;

    public static bool CanPay(long balance, long cost) => balance - cost > -MaxDebt;

    /// <summary>The progress towards the next level, from 0 to 1.</summary>
    public static float ProgressOf(SkillProgress skill) =>
        skill.PointsRequired <= 0 ? 1 : Math.Min(1, (float)skill.PointsGained / skill.PointsRequired);

    /// <summary>
    /// Returns the skill with some points added: its new level, and the progress towards the next one.
    /// </summary>
    public static SkillProgress AddPoints(SkillProgress before, int points)
    {
        var after = Copy(before);
        after.CoachPoints += points;

        int levelStart = 0;
        foreach (var level in before.Levels)
        {
            if (after.CoachPoints < level.RequiredCoachPoints)
            {
                after.PointsGained = after.CoachPoints - levelStart;
                after.PointsRequired = level.RequiredCoachPoints - levelStart;
                after.NextLevelName = level.LevelName;
                return after;
            }
            after.CurrentLevelName = level.LevelName;
            levelStart = level.RequiredCoachPoints;
        }

        // the skill has reached its highest level, unless its levels aren't known
        if (before.Levels.Count > 0)
            after.PointsGained = after.PointsRequired;
        return after;
    }

    static SkillProgress Copy(SkillProgress skill) =>
        new()
        {
            SkillKey = skill.SkillKey,
            CanTakeCards = skill.CanTakeCards,
            CoachPoints = skill.CoachPoints,
            CurrentLevelName = skill.CurrentLevelName,
            NextLevelName = skill.NextLevelName,
            PointsGained = skill.PointsGained,
            PointsRequired = skill.PointsRequired,
            CardsUsed = skill.CardsUsed,
            MaxCards = skill.MaxCards,
            DisplaySkillName = skill.DisplaySkillName,
            Levels = skill.Levels,
        };

    /// <summary>
    /// The price of using several cards in turn. Cards are free once the skill has reached the highest level.
    /// </summary>
    /// <param name="cards">The points of each card.</param>
    public static long CalculateCost(SkillProgress before, IEnumerable<int> cards)
    {
        double cost = 0;
        int pointsForHighestLevel = before.Levels.LastOrDefault()?.RequiredCoachPoints ?? 0;
        int currentPoints = before.CoachPoints;
        foreach (int points in cards)
        {
            if (currentPoints < pointsForHighestLevel)
                cost += CalculatePriceOfPoints(before.Levels, currentPoints, currentPoints + points);
            currentPoints += points;
        }
        return (long)Math.Ceiling(cost);
    }

    /// <summary>
    /// The price of the points from <paramref name="low"/> to <paramref name="high"/>. Each level has its own price per
    /// point.
    /// </summary>
    static double CalculatePriceOfPoints(List<CoachingLevel> levels, int low, int high)
    {
        double price = 0;
        for (int i = 0; i < levels.Count; i++)
        {
            int levelStart = levels[i].RequiredCoachPoints;
            int levelEnd = i + 1 < levels.Count ? levels[i + 1].RequiredCoachPoints : int.MaxValue;
            int pointsInLevel = Math.Max(0, Math.Min(high, levelEnd) - Math.Max(low, levelStart));
            price += levels[i].PricePerPoint * (double)pointsInLevel;
        }
        return price;
    }
}
