namespace Vantrel.Server.Tests;

/// <summary>Tests the net run rate in league tables, which decides between clubs with equal points.</summary>
public class StandingTests
{
    const int OwnId = 1;

    /// <summary>
    /// A club that has scored 120 runs off 60 balls, and conceded 100 in all 20 overs. A side that is all out counts as
    /// having batted all its overs.
    /// </summary>
    [Theory]
    [InlineData(9, 12 - 5)]
    [InlineData(10, 6 - 5)]
    public void Net_run_rate_counts_all_overs_of_a_side_that_is_all_out(int wickets, double runRate)
    {
        var standing = new Standing { ClubId = OwnId, RoundClubId = OwnId };
        var own = new MatchInnings
        {
            TotalRuns = 120,
            TotalBalls = 60,
            TotalWickets = wickets,
        };
        var other = new MatchInnings { TotalRuns = 100, TotalBalls = 120 };

        standing.Add(own, other, winnerTeamId: OwnId);

        Assert.Equal(runRate, standing.RunRate);
    }

    [Fact]
    public void Clubs_with_equal_points_are_ordered_by_their_net_run_rate()
    {
        var last = new Standing
        {
            Points = 2,
            Runs = 900,
            Balls = 600,
        };
        var second = new Standing
        {
            Points = 4,
            Runs = 600,
            Balls = 600,
        };
        var first = new Standing
        {
            Points = 4,
            Runs = 700,
            Balls = 600,
        };

        Assert.Equal([first, second, last], Standing.InOrder([last, second, first], standing => standing));
    }
}
