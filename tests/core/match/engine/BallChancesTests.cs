namespace Vantrel.Core.Tests;

public class BallChancesTests
{
    const int Wicket = BallOutcome.Wicket;

    /// <summary>The chances are percentages. A batsman with more stars than the bowler has better ones.</summary>
    [Theory]
    [InlineData(0, 10, 28, 28, 14, 20)]
    [InlineData(4, 4, 27.2, 27.2, 13.6, 28)]
    [InlineData(-4, 16, 28.8, 28.8, 14.4, 12)]
    [InlineData(8, 0, 27.2, 27.2, 13.6, 32)]
    [InlineData(-10, 30, 28, 28, 14, 0)]
    public void Star_difference_shifts_the_chances_of_each_outcome(
        double starDifference,
        double wicket,
        double noRun,
        double single,
        double two,
        double boundary
    )
    {
        var chances = BallChances.Of(starDifference, Aggression.Neutral);
        AssertChances(chances, wicket, noRun, single, two, boundary);
    }

    /// <summary>
    /// The chances are percentages. Aggressive batsmen hit more boundaries, but also get out more often.
    /// </summary>
    [Theory]
    [InlineData(Aggression.UltraDefensive, 0, 50, 50, 0, 0)]
    [InlineData(Aggression.Defensive, 6, 33.6, 33.6, 16.8, 10)]
    [InlineData(Aggression.Neutral, 10, 28, 28, 14, 20)]
    [InlineData(Aggression.Aggressive, 12.4, 25.6, 25.6, 12.8, 23.6)]
    [InlineData(Aggression.UltraAggressive, 16, 22.24, 22.24, 11.12, 28.4)]
    [InlineData(Aggression.NotSet, 10, 28, 28, 14, 20)]
    public void Aggression_shifts_the_chances_of_each_outcome(
        double aggression,
        double wicket,
        double noRun,
        double single,
        double two,
        double boundary
    )
    {
        var chances = BallChances.Of(starDifference: 0, aggression);
        AssertChances(chances, wicket, noRun, single, two, boundary);
    }

    static void AssertChances(
        BallChances chances,
        double wicket,
        double noRun,
        double single,
        double two,
        double boundary
    )
    {
        const int Digits = 6;
        Assert.Equal(wicket, chances.Wicket, Digits);
        Assert.Equal(noRun, chances.Dot, Digits);
        Assert.Equal(single, chances.Single, Digits);
        Assert.Equal(two, chances.Two, Digits);
        Assert.Equal(boundary, chances.Boundary, Digits);
    }

    /// <summary>
    /// With equal stars, the chance of a wicket is 10%, so it takes a draw below 10. No run takes a draw below 38, and
    /// so on. A second draw decides whether a boundary is a four or a six.
    /// </summary>
    [Theory]
    [InlineData(Wicket, 9)]
    [InlineData(0, 10)]
    [InlineData(0, 37)]
    [InlineData(1, 38)]
    [InlineData(1, 65)]
    [InlineData(2, 66)]
    [InlineData(2, 80)]
    [InlineData(4, 81, 69)]
    [InlineData(6, 81, 70)]
    public void Draw_decides_the_outcome_of_a_ball(int expectedOutcome, params int[] draws)
    {
        const int NoPreviousBall = -1;
        AssertOutcome(expectedOutcome, NoPreviousBall, draws);
    }

    /// <summary>After a wicket or a six, a further draw decides whether the next one counts.</summary>
    [Theory]
    [InlineData(Wicket, 0, 9, 49)]
    [InlineData(Wicket, Wicket, 9, 50)]
    [InlineData(6, 4, 99, 69)]
    [InlineData(6, 0, 99, 70, 19)]
    [InlineData(6, 1, 99, 70, 39)]
    [InlineData(6, 2, 99, 70, 59)]
    [InlineData(6, 6, 99, 70, 60)]
    public void Second_wicket_or_six_in_a_row_is_rarer(int previousOutcome, int expectedOutcome, params int[] draws) =>
        AssertOutcome(expectedOutcome, previousOutcome, draws);

    static void AssertOutcome(int expectedOutcome, int previousOutcome, int[] draws)
    {
        var chances = BallChances.Of(starDifference: 0, Aggression.Neutral);
        var dice = new LoadedDice(draws);

        int outcome = chances.DrawOutcome(dice, previousOutcome);

        Assert.Equal(expectedOutcome, outcome);
        Assert.True(dice.AreUsedUp);
    }
}
