using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class MatchShirtsTests
{
    [Fact]
    public void Shirts_of_any_two_opponents_can_be_told_apart()
    {
        var alike =
            from home in Shirts.All
            from visitors in Shirts.All
            where visitors.DistinctFrom(home).Resembles(home)
            select (home, visitors);
        Assert.Empty(alike);
    }

    [Fact]
    public void Graph_lines_of_any_two_opponents_can_be_told_apart()
    {
        var alike =
            from home in Shirts.All.Index()
            from visitors in Shirts.All.Index()
            let match = new Match { HomeTeamShirtType = $"{home.Index}", AwayTeamShirtType = $"{visitors.Index}" }
            where Line(match, home: true).Resembles(Line(match, home: false))
            select (home.Index, visitors.Index);
        Assert.Empty(alike);

        static Shirt Line(Match match, bool home) =>
            new(ShirtPattern.Plain, MatchShirts.GetGraphColor(match, home), default);
    }

    [Fact]
    public void The_managers_club_keeps_its_shirt_away_from_home_too()
    {
        var match = new Match
        {
            HomeTeamShirtType = "4",
            AwayTeamShirtType = "4",
            AwayTeamKeepsShirt = true,
        };
        Assert.Equal(Shirts.Of(4), MatchShirts.GetShirt(match, home: false));
        Assert.NotEqual(Shirts.Of(4), MatchShirts.GetShirt(match, home: true));
    }
}
