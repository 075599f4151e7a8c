namespace Vantrel.Core.Tests;

public class SideStrengthTests
{
    [Fact]
    public void Bowling_skill_of_batsmen_adds_nothing_to_the_sides_strength()
    {
        Assert.Equal((55, 50), SideStrength.Of(Side(bowlingOfBatsmen: 0)));
        Assert.Equal((55, 50), SideStrength.Of(Side(bowlingOfBatsmen: 7)));

        static IEnumerable<Player> Side(float bowlingOfBatsmen) =>
            Enumerable
                .Range(0, 11)
                .Select(place => new Player { BattingStars = 5, BowlingStars = place < 6 ? bowlingOfBatsmen : 8 });
    }
}
