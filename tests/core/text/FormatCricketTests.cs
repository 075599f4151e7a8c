namespace Vantrel.Core.Tests;

public class FormatCricketTests
{
    [Fact]
    public void Overs_run_rates_and_strike_rates_are_formatted_as_in_cricket()
    {
        Assert.Equal("3.2", Format.Overs(20));
        Assert.Equal("8.40", Format.Economy(10, 14));
        Assert.Equal("135.14", Format.StrikeRate(50, 37));
        Assert.Equal("9.00", Format.RunRate(3, 2));
        Assert.Equal("5.00", Format.RequiredRunRate(100, 120, 91, 108));
        Assert.Equal("0.00", Format.RequiredRunRate(100, 120, 101, 108));
        Assert.Equal(["+1.12", "+0.50", "−0.33", "0.00"], new[] { 1.125, .5, -.333, -.001 }.Select(Format.NetRunRate));
    }

    [Fact]
    public void Rates_are_0_or_a_dash_when_no_ball_counts()
    {
        Assert.Equal("0", Format.Economy(0, 5));
        Assert.Equal("0.00", Format.StrikeRate(0, 0));
        Assert.Equal("0.00", Format.RunRate(5, 0));
        Assert.Equal("-", Format.RequiredRunRate(100, 120, 91, 120));
    }
}
