namespace Vantrel.Core.Tests;

public class CoachingCalculatorTests
{
    /// <summary>
    /// A player reaches the four levels at 0, 100, 250 and 450 coach points. Each further point costs 10 at the first
    /// level, 20 at the second, 30 at the third and 40 at the last.
    /// </summary>
    [Theory]
    [InlineData(40, new[] { 50 }, 500), InlineData(40, new[] { 50, 50 }, 1400)]
    [InlineData(440, new[] { 50 }, 1900), InlineData(440, new[] { 50, 50 }, 1900), InlineData(450, new[] { 50 }, 0)]
    public void Coach_cards_are_charged_per_point_up_to_the_highest_level(int has, int[] cards, long cost)
    {
        var skill = new SkillProgress
        {
            CoachPoints = has,
            Levels =
            [
                .. new[] { 0, 100, 250, 450 }.Select(
                    (from, i) => new CoachingLevel { RequiredCoachPoints = from, PricePerPoint = 10 * (i + 1) }
                ),
            ],
        };
        Assert.Equal(cost, CoachingCalculator.Cost(skill, cards));
    }

    [Fact]
    public void A_skill_without_known_levels_is_unchanged_in_the_preview()
    {
        var after = CoachingCalculator.AddPoints(
            new()
            {
                PointsGained = 40,
                PointsRequired = 100,
                CoachPoints = 40,
            },
            50
        );
        Assert.Equal((40, 100), (after.PointsGained, after.PointsRequired));
    }
}
