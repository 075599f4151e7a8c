namespace Vantrel.Core.Tests;

public class SkillPointsTests
{
    [Fact]
    public void Younger_and_weaker_players_gain_more_skill_points()
    {
        Assert.Equal(100, SkillPoints.Gain(0, 17, 100));
        Assert.Equal(
            [100, 60, 8, 5],
            new float[] { 20, 25.2f, 32, 40 }.Select(years => SkillPoints.Gain(0, years, 100))
        );
        Assert.InRange(SkillPoints.Gain(SkillPoints.Max / 2, 17, 100), 24, 26);
        Assert.Equal(0, SkillPoints.Gain(SkillPoints.Max, 17, 1e6f));
    }

    [Fact]
    public void Players_past_their_best_lose_more_skill_points_each_year()
    {
        Assert.Equal(0, SkillPoints.YearlyLoss(30));
        Assert.True(SkillPoints.YearlyLoss(32) > 0 && SkillPoints.YearlyLoss(36) > 2 * SkillPoints.YearlyLoss(32));
    }
}
