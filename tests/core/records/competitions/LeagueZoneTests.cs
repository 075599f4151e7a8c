namespace Vantrel.Core.Tests;

/// <summary>
/// Tests a league of ten clubs, who play 18 matches each and get two points for a win. At the end of the season, the
/// first club is promoted, the next three play for another promotion, and the last four are relegated.
/// </summary>
public class LeagueZoneTests
{
    const int MatchesInSeason = 18;

    static List<LeagueStanding> CreateTable(int matchesPlayed)
    {
        int[] points = [26, 22, 20, 20, 18, 16, 16, 13, 12, 7];
        return
        [
            .. points.Select(
                (clubPoints, i) =>
                    new LeagueStanding
                    {
                        Position = i + 1,
                        Points = clubPoints,
                        MatchesPlayed = matchesPlayed,
                        IsInPlayoffPlace = i < 4,
                    }
            ),
        ];
    }

    static string DescribeOutlook(LeagueStanding club, List<LeagueStanding> table) =>
        LeagueZones.DescribeOutlook(club, table, LeagueZones.OfDivision(5));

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
    [InlineData(MatchesInSeason, 3, "We made the playoffs")]
    [InlineData(MatchesInSeason, 6, "Staying up")]
    public void League_outlook_says_what_a_club_can_still_reach_or_lose(int matchesPlayed, int position, string outlook)
    {
        var table = CreateTable(matchesPlayed);
        var club = table[position - 1];
        Assert.Equal(outlook, DescribeOutlook(club, table));
    }

    [Fact]
    public void League_outlook_of_the_playoff_winner_is_the_cup()
    {
        var table = CreateTable(MatchesInSeason);
        var winner = table[2];
        winner.HasWonPlayoffs = true;
        Assert.Equal("The cup is ours!", DescribeOutlook(winner, table));
    }
}
