namespace Vantrel.Core.Tests;

public class SkillPointsTests
{
    [Theory]
    [InlineData(17, 100)]
    [InlineData(20, 100)]
    [InlineData(25.2f, 60)]
    [InlineData(32, 8)]
    [InlineData(40, 5)]
    public void Younger_players_gain_more_skill_points(float age, int gain) =>
        Assert.Equal(gain, SkillPoints.CalculateGain(points: 0, age, effort: 100));

    /// <summary>
    /// The gain shrinks with the square of the points that a player can still gain: halfway to the maximum, it is a
    /// quarter of a beginner's.
    /// </summary>
    [Fact]
    public void Weaker_players_gain_more_skill_points()
    {
        const int Age = 17;
        const int Effort = 100; // the points that a young beginner gains

        int gainOfBeginner = SkillPoints.CalculateGain(points: 0, Age, Effort);
        int gainHalfway = SkillPoints.CalculateGain(SkillPoints.Max / 2, Age, Effort);
        int gainAtMaximum = SkillPoints.CalculateGain(SkillPoints.Max, Age, effort: 1e6f);

        Assert.Equal(Effort, gainOfBeginner);
        Assert.Equal(Effort / 4f, gainHalfway, tolerance: 1);
        Assert.Equal(0, gainAtMaximum);
    }

    [Fact]
    public void Players_past_their_best_lose_more_skill_points_each_year()
    {
        float lossAt30 = SkillPoints.CalculateYearlyLoss(30);
        float lossAt32 = SkillPoints.CalculateYearlyLoss(32);
        float lossAt36 = SkillPoints.CalculateYearlyLoss(36);

        Assert.Equal(0, lossAt30);
        Assert.True(lossAt32 > 0);
        Assert.True(lossAt36 > 2 * lossAt32);
    }
}
