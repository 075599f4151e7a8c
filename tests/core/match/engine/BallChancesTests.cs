namespace Vantrel.Core.Tests;

public class BallChancesTests
{
    const int Wicket = BallOutcome.Wicket;

    /// <summary>The chances are percentages. A batsman with more stars than the bowler has better ones.</summary>
    [Theory]
    [InlineData(0, Aggression.Neutral, 10, 28, 28, 14, 20)]
    [InlineData(4, Aggression.Neutral, 4, 27.2, 27.2, 13.6, 28)]
    [InlineData(-4, Aggression.Neutral, 16, 28.8, 28.8, 14.4, 12)]
    [InlineData(8, Aggression.Neutral, 0, 27.2, 27.2, 13.6, 32)]
    [InlineData(-10, Aggression.Neutral, 30, 28, 28, 14, 0)]
    [InlineData(0, Aggression.UltraDefensive, 0, 50, 50, 0, 0)]
    [InlineData(0, Aggression.Defensive, 6, 33.6, 33.6, 16.8, 10)]
    [InlineData(0, Aggression.Aggressive, 12.4, 25.6, 25.6, 12.8, 23.6)]
    [InlineData(0, Aggression.UltraAggressive, 16, 22.24, 22.24, 11.12, 28.4)]
    [InlineData(0, Aggression.NotSet, 10, 28, 28, 14, 20)]
    public void Star_difference_and_aggression_shift_the_chances_of_each_outcome(
        double starDifference,
        double aggression,
        double wicket,
        double noRun,
        double single,
        double two,
        double boundary
    )
    {
        var chances = BallChances.Of(starDifference, aggression);

        const int Digits = 6;
        Assert.Equal(wicket, chances.Wicket, Digits);
        Assert.Equal(noRun, chances.Dot, Digits);
        Assert.Equal(single, chances.Single, Digits);
        Assert.Equal(two, chances.Two, Digits);
        Assert.Equal(boundary, chances.Boundary, Digits);
    }

    const int NoPreviousBall = -1;

    // a first draw below 10 is a wicket, below 38 no run, below 66 one run, up to 80 two runs, and above that a
    // boundary. Wickets and sixes are rarer right after another one, so further draws decide about them
    [Theory]
    [InlineData(Wicket, NoPreviousBall, 9)]
    [InlineData(0, NoPreviousBall, 10)]
    [InlineData(0, NoPreviousBall, 37)]
    [InlineData(1, NoPreviousBall, 38)]
    [InlineData(1, NoPreviousBall, 65)]
    [InlineData(2, NoPreviousBall, 66)]
    [InlineData(2, NoPreviousBall, 80)]
    [InlineData(4, NoPreviousBall, 81, 69)]
    [InlineData(6, NoPreviousBall, 81, 70)]
    [InlineData(0, Wicket, 9, 49)]
    [InlineData(Wicket, Wicket, 9, 50)]
    [InlineData(4, 6, 99, 69)]
    [InlineData(0, 6, 99, 70, 19)]
    [InlineData(1, 6, 99, 70, 39)]
    [InlineData(2, 6, 99, 70, 59)]
    [InlineData(6, 6, 99, 70, 60)]
    public void Outcome_follows_from_the_draws_and_the_previous_ball(
        int expectedOutcome,
        int previousOutcome,
        params int[] draws
    )
    {
        var chances = BallChances.Of(0, Aggression.Neutral);
        var dice = new LoadedDice(draws);

        int outcome = chances.DrawOutcome(dice, previousOutcome);

        Assert.Equal(expectedOutcome, outcome);
        Assert.True(dice.AreUsedUp);
    }
}
