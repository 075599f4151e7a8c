/*
 * Checks the texts for cricket's rates, mostly with two decimals, and above all what is shown when
 * no ball was bowled or none is left, where a plain division would fail.
 */
namespace Vantrel.Core.Tests;

/// <summary>
/// Tests how rates are shown. An over has six balls, and "3.2" overs are three overs and two balls.
/// </summary>
public class FormatCricketTests
{
    [Fact]
    public void Overs_are_shown_as_full_overs_and_further_balls()
    {
        const int Balls = 3 * 6 + 2;
        Assert.Equal("3.2", Format.Overs(Balls));
    }

    /// <summary>
    /// 14 runs from 10 balls are 14 * 6 / 10 = 8.40 per over. Without a ball, the text is "0" with
    /// no decimals, unlike the other rates.
    /// </summary>
    [Theory]
    [InlineData(10, 14, "8.40")]
    [InlineData(0, 5, "0")]
    public void Economy_is_the_runs_that_a_bowler_concedes_per_over(int balls, int runs, string economy) =>
        Assert.Equal(economy, Format.Economy(balls, runs));

    /// <summary>
    /// 50 * 100 / 37 is 135.135..., which is rounded up.
    /// </summary>
    [Theory]
    [InlineData(50, 37, "135.14")]
    [InlineData(0, 0, "0.00")]
    public void Strike_rate_is_the_runs_that_a_batsman_scores_per_100_balls(int runs, int balls, string strikeRate) =>
        Assert.Equal(strikeRate, Format.StrikeRate(runs, balls));

    [Theory]
    [InlineData(3, 2, "9.00")]
    [InlineData(5, 0, "0.00")]
    public void Run_rate_is_the_runs_that_a_side_scores_per_over(int runs, int balls, string runRate) =>
        Assert.Equal(runRate, Format.RunRate(runs, balls));

    /// <summary>
    /// Drawing level isn't enough, so the target is 101: a side with 91 needs 10 runs from 12
    /// balls, and one with 101 needs none.
    /// </summary>
    [Theory]
    [InlineData(91, 108, "5.00")] // 10 runs are missing, and two overs are left
    [InlineData(101, 108, "0.00")]
    [InlineData(91, 120, "-")] // no ball is left
    public void Required_run_rate_is_what_a_side_needs_per_over_to_pass_the_others_score(
        int runs,
        int balls,
        string requiredRunRate
    )
    {
        const int RunsOfOtherSide = 100;
        const int BallsInInnings = 20 * 6;
        Assert.Equal(requiredRunRate, Format.RequiredRunRate(RunsOfOtherSide, BallsInInnings, runs, balls));
    }

    /// <summary>
    /// 1.125 lies halfway and becomes 1.12, not 1.13. The negative sign is the longer minus, not a
    /// hyphen, and it is dropped if the rate rounds to zero.
    /// </summary>
    [Theory]
    [InlineData(1.125, "+1.12")]
    [InlineData(.5, "+0.50")]
    [InlineData(-.333, "−0.33")]
    [InlineData(-.001, "0.00")]
    public void Net_run_rate_has_a_sign_unless_it_is_0(double rate, string text) =>
        Assert.Equal(text, Format.NetRunRate(rate));
}
