namespace Vantrel.Core.Tests;

public class CoachingCalculatorTests
{
    /// <summary>
    /// A player reaches the four levels at 0, 100, 250 and 450 coach points. Each further point costs 10 at the first
    /// level, 20 at the second, 30 at the third and 40 at the last.
    /// </summary>
    static readonly List<CoachingLevel> levels =
    [
        new() { RequiredCoachPoints = 0, PricePerPoint = 10 },
        new() { RequiredCoachPoints = 100, PricePerPoint = 20 },
        new() { RequiredCoachPoints = 250, PricePerPoint = 30 },
        new() { RequiredCoachPoints = 450, PricePerPoint = 40 },
    ];

    [Theory]
    [InlineData(40, new[] { 50 }, 50 * 10)]
    [InlineData(40, new[] { 50, 50 }, 60 * 10 + 40 * 20)]
    [InlineData(440, new[] { 50 }, 10 * 30 + 40 * 40)]
    // the first card reaches the last level, so the second is free
    [InlineData(440, new[] { 50, 50 }, 10 * 30 + 40 * 40)]
    [InlineData(450, new[] { 50 }, 0)]
    public void Coach_cards_are_charged_per_point_up_to_the_highest_level(
        int pointsBefore,
        int[] pointsOfCards,
        long expectedCost
    )
    {
        var skill = new SkillProgress { CoachPoints = pointsBefore, Levels = levels };

        long cost = CoachingCalculator.CalculateCost(skill, pointsOfCards);

        Assert.Equal(expectedCost, cost);
    }

    /// <summary>
    /// The server lists the points that each level needs. Without that list, the progress can't be calculated.
    /// </summary>
    [Fact]
    public void A_skill_without_known_levels_is_unchanged_in_the_preview()
    {
        var before = new SkillProgress
        {
            PointsGained = 40,
            PointsRequired = 100,
            CoachPoints = 40,
            Levels = [],
        };

        var after = CoachingCalculator.AddPoints(before, 50);

        Assert.Equal(before.PointsGained, after.PointsGained);
        Assert.Equal(before.PointsRequired, after.PointsRequired);
    }
}
