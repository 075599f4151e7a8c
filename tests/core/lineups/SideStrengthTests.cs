namespace Vantrel.Core.Tests;

public class SideStrengthTests
{
    /// <summary>Only the five best bowlers count towards the bowling strength, each with a weight of 1.25.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(7)]
    public void Bowling_skill_of_batsmen_adds_nothing_to_the_sides_strength(float bowlingStarsOfBatsmen)
    {
        var batsmen = Enumerable
            .Range(0, 6)
            .Select(_ => new Player { BattingStars = 5, BowlingStars = bowlingStarsOfBatsmen });
        var bowlers = Enumerable.Range(0, 5).Select(_ => new Player { BattingStars = 5, BowlingStars = 8 });

        var (batting, bowling) = SideStrength.Of(batsmen.Concat(bowlers));

        Assert.Equal(11 * 5, batting);
        Assert.Equal(5 * 8 * 1.25f, bowling);
    }
}
