namespace Vantrel.Core.Tests;

public class SkillPointsTests
{
    [Fact]
    public void The_young_and_the_weak_learn_most()
    {
        Assert.Equal(100, SkillPoints.Gain(0, 17, 100));
        Assert.Equal([100, 60, 8, 5], new float[] { 20, 25.2f, 32, 40 }.Select(years => SkillPoints.Gain(0, years, 100)));
        Assert.InRange(SkillPoints.Gain(SkillPoints.Most / 2, 17, 100), 24, 26);
        Assert.Equal(0, SkillPoints.Gain(SkillPoints.Most, 17, 1e6f));
    }

    [Fact]
    public void Who_is_past_his_best_loses_more_every_year()
    {
        Assert.Equal(0, SkillPoints.Loss(30));
        Assert.True(SkillPoints.Loss(32) > 0 && SkillPoints.Loss(36) > 2 * SkillPoints.Loss(32));
    }
}
