using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class MatchShirtsTests
{
    /// <summary>If the shirts of two opponents are the same or look alike, the visitors wear another one.</summary>
    [Fact]
    public void Shirts_of_any_two_opponents_can_be_told_apart()
    {
        var lookalikes =
            from home in Shirts.All
            from visitors in Shirts.All
            where visitors.DistinctFrom(home).Resembles(home)
            select (home, visitors);

        Assert.Empty(lookalikes);
    }

    /// <summary>
    /// The graph has a line for each team, in the colour of its shirt. If both wear the same, or look alike, the visitors'
    /// line gets another colour.
    /// </summary>
    [Fact]
    public void Graph_lines_of_any_two_opponents_can_be_told_apart()
    {
        var shirts = Enumerable.Range(0, Shirts.All.Length).ToList();
        var lookalikes =
            from homeShirt in shirts
            from awayShirt in shirts
            where HaveSimilarLines(homeShirt, awayShirt)
            select (homeShirt, awayShirt);

        Assert.NotEmpty(shirts);
        Assert.Empty(lookalikes);
    }

    static bool HaveSimilarLines(int homeShirt, int awayShirt)
    {
        var match = new Match { HomeTeamShirtType = $"{homeShirt}", AwayTeamShirtType = $"{awayShirt}" };
        return CreateLine(home: true).Resembles(CreateLine(home: false));

        // a line is compared like a shirt of a single colour
        Shirt CreateLine(bool home) => new(ShirtPattern.Plain, MatchShirts.GetGraphColor(match, home), default);
    }

    [Fact]
    public void The_managers_club_keeps_its_shirt_away_from_home_too()
    {
        const int Shirt = 4;
        var match = new Match
        {
            HomeTeamShirtType = $"{Shirt}",
            AwayTeamShirtType = $"{Shirt}",
            AwayTeamKeepsShirt = true,
        };

        Assert.Equal(Shirts.Of(Shirt), MatchShirts.GetShirt(match, home: false));
        Assert.NotEqual(Shirts.Of(Shirt), MatchShirts.GetShirt(match, home: true));
    }
}
