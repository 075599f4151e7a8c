/*
 * Checks the cricket figures that AppHelper returns as text, first with ordinary numbers, then
 * where a division by zero threatens.
 */
namespace Vantrel.Core.Tests;

public class StatisticsTests
{
    [Fact]
    public void Rates()
    {
        Assert.Equal("3.2", AppHelper.oversFromBalls(20));
        Assert.Equal("135.14", AppHelper.calculateStrikeRate(50, 37));
        Assert.Equal("150", AppHelper.calculateStrikeRate(3, 2));
        Assert.Equal("7.5", AppHelper.calculateBowlerStrikeRate(15, 2));
        // Balls come first here, then runs: 14 * 6 / 10 = 8.4. The strike rate takes runs first.
        Assert.Equal("8.4", AppHelper.calculateEconomy(10, 14));
        Assert.Equal("8.40", AppHelper.formatEconomyString(10, 14));
        Assert.Equal("135.14", AppHelper.formatStrikeRate(50, 37));
        Assert.Equal("9.00", AppHelper.calculateCurrentRunRate(3, 2));
        // Winning takes one run more than 100, so 10 runs are needed from 12 balls: 10 * 6 / 12 =
        // 5.
        Assert.Equal("5.00", AppHelper.calculateRequriredRunRate(100, 120, 91, 108));
        Assert.Equal("0.00", AppHelper.calculateRequriredRunRate(100, 120, 101, 108));
    }

    [Fact]
    public void Rates_without_a_ball()
    {
        Assert.Equal("0", AppHelper.calculateStrikeRate(4, 0));
        Assert.Equal("-", AppHelper.calculateBowlerStrikeRate(12, 0));
        Assert.Equal("0", AppHelper.calculateEconomy(0, 5));
        Assert.Equal("0", AppHelper.formatEconomyString(0, 5));
        Assert.Equal("0.00", AppHelper.formatStrikeRate(0, 0));
        Assert.Equal("0.00", AppHelper.calculateCurrentRunRate(5, 0));
        // Runs are still needed but no balls remain, hence a dash instead of a number.
        Assert.Equal("-", AppHelper.calculateRequriredRunRate(100, 120, 91, 120));
    }
}
