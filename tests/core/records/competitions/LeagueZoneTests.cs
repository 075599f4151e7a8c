namespace Vantrel.Core.Tests;

public class LeagueZoneTests
{
    [Theory]
    [InlineData(2, 6, "All to play for")]
    [InlineData(3, 6, "Just above relegation")]
    [InlineData(9, 2, "4 points off promotion")]
    [InlineData(9, 8, "3 points off safety")]
    [InlineData(17, 1, "Going up!")]
    [InlineData(17, 4, "2 points ahead of 5th")]
    [InlineData(17, 5, "2 points off the playoffs")]
    [InlineData(17, 7, "Level with 6th")]
    [InlineData(17, 10, "Going down")]
    [InlineData(18, 3, "We made the playoffs")]
    [InlineData(18, 6, "Staying up")]
    public void League_outlook_says_what_a_club_can_still_reach_or_lose(int played, int place, string outlook)
    {
        var table = new[] { 26, 22, 20, 20, 18, 16, 16, 13, 12, 7 }
            .Select(
                (points, i) =>
                    new LeagueStanding
                    {
                        Position = i + 1,
                        Points = points,
                        MatchesPlayed = played,
                        IsInPlayoffPlace = i < 4,
                    }
            )
            .ToList();
        Assert.Equal(outlook, LeagueZones.DescribeOutlook(table[place - 1], table, LeagueZones.OfDivision(5)));
        table[place - 1].HasWonPlayoffs = played == 18;
        Assert.Equal(
            played == 18 ? "The cup is ours!" : outlook,
            LeagueZones.DescribeOutlook(table[place - 1], table, LeagueZones.OfDivision(5))
        );
    }
}
