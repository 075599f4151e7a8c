/*
 * Runs each ordered pair of kits, a kit against itself included, through the clash rules and
 * collects the pairs that still look alike, so a failure lists them.
 */
using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class MatchKitsTests
{
    [Fact]
    public void Shirts_of_any_two_opponents_can_be_told_apart()
    {
        var alike = from home in Jersey.Kits from visitors in Jersey.Kits
                    where visitors.DistinctFrom(home).Resembles(home)
                    select (home, visitors);
        Assert.Empty(alike);
    }

    [Fact]
    public void Graph_lines_of_any_two_opponents_can_be_told_apart()
    {
        // The index in Jersey.Kits serves as the jersey type, written as text.
        var alike = from home in Jersey.Kits.Index() from visitors in Jersey.Kits.Index()
                    let match = new Match { HomeTeamJerseyType = $"{home.Index}", AwayTeamJerseyType = $"{visitors.Index}" }
                    where Line(match, home: true).Resembles(Line(match, home: false))
                    select (home.Index, visitors.Index);
        Assert.Empty(alike);

        // Pattern and last argument are the same for both sides, so only the graph colours can
        // make the two kits differ.
        static Kit Line(Match match, bool home) => new(JerseyPattern.Plain, MatchKits.GraphColorOf(match, home), default);
    }

    [Fact]
    public void The_managers_club_keeps_its_shirt_away_from_home_too()
    {
        // Both clubs wear type 4, so one must change; the flag makes it the home side.
        var match = new Match { HomeTeamJerseyType = "4", AwayTeamJerseyType = "4", AwayTeamKeepsShirt = true };
        Assert.Equal(Jersey.Of(4), MatchKits.Of(match, home: false));
        Assert.NotEqual(Jersey.Of(4), MatchKits.Of(match, home: true));
    }
}
