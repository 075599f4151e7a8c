using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class MatchShirtsTests
{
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

    [Fact]
    public void Graph_lines_of_any_two_opponents_can_be_told_apart()
    {
        var lookalikes = new List<(int HomeShirt, int AwayShirt)>();
        for (int homeShirt = 0; homeShirt < Shirts.All.Length; homeShirt++)
        for (int awayShirt = 0; awayShirt < Shirts.All.Length; awayShirt++)
        {
            var match = new Match { HomeTeamShirtType = $"{homeShirt}", AwayTeamShirtType = $"{awayShirt}" };
            if (CreateLine(match, home: true).Resembles(CreateLine(match, home: false)))
                lookalikes.Add((homeShirt, awayShirt));
        }

        Assert.Empty(lookalikes);

        // a line is compared like a shirt of a single colour
        static Shirt CreateLine(Match match, bool home) =>
            new(ShirtPattern.Plain, MatchShirts.GetGraphColor(match, home), default);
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
