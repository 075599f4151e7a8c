namespace Vantrel.Core.Tests;

public class BallChancesTests
{
    const int Wicket = BallOutcome.Wicket;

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
    [InlineData(0, -1, 10, 28, 28, 14, 20)]
    public void Star_difference_and_aggression_shift_the_outcome_weights(
        double stars,
        double aggression,
        double wicket,
        double zero,
        double one,
        double two,
        double boundary
    )
    {
        var weights = BallChances.Of(stars, aggression);
        double[] actual = [weights.Wicket, weights.Dot, weights.Single, weights.Two, weights.Boundary];
        Assert.Equal([wicket, zero, one, two, boundary], actual.Select(weight => Math.Round(weight, 6)));
    }

    // of the 100 possible first draws, the lowest 10 are a wicket, the next 28 no run, 28 one run, 14 two runs, and the
    // last 20 a boundary
    [Theory]
    [InlineData(Wicket, -1, 9)]
    [InlineData(0, -1, 10)]
    [InlineData(0, -1, 37)]
    [InlineData(1, -1, 38)]
    [InlineData(1, -1, 65)]
    [InlineData(2, -1, 66)]
    [InlineData(2, -1, 80)]
    [InlineData(4, -1, 81, 69)]
    [InlineData(6, -1, 81, 70)]
    [InlineData(0, Wicket, 9, 49)]
    [InlineData(Wicket, Wicket, 9, 50)]
    [InlineData(4, 6, 99, 69)]
    [InlineData(0, 6, 99, 70, 19)]
    [InlineData(1, 6, 99, 70, 39)]
    [InlineData(2, 6, 99, 70, 59)]
    [InlineData(6, 6, 99, 70, 60)]
    public void Outcome_follows_from_the_draws_and_the_previous_ball(int outcome, int previous, params int[] draws)
    {
        var dice = new LoadedDice(draws);
        Assert.Equal(outcome, BallChances.Of(0, Aggression.Neutral).DrawOutcome(dice, previous));
        Assert.True(dice.AreUsedUp);
    }
}
