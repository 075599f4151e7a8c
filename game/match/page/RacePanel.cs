/*
 * Fills two containers, a row for crests or legends and a node for the graph, and rebuilds both
 * when the score has moved on. Show compares the innings number, balls and runs with the state it
 * last showed, and returns early if they are equal. Otherwise it destroys the old children and
 * lets one of two methods add new ones.
 */
namespace Vantrel.Game;

/// <summary>Compares the totals of both sides during a match or, before the first ball, their strengths.</summary>
public sealed class RacePanel : Panel
{
    readonly Row sides = new() { Gap = Space.Medium };
    readonly Node graph = new() { Grow = 1 };
    (int InningsNumber, int Balls, int Runs) shownState;

    public RacePanel()
    {
        Padding = new Inset(Space.Medium, Space.Small);
        Children = [sides, graph];
    }

    public void Show(Match match)
    {
        var innings = match.GetCurrentInnings();
        var state = (innings.Number, innings.TotalBalls, innings.TotalRuns);
        // The child count makes the first call build the panel even if the state equals the
        // tuple's default of zeros. Other changes to the match, such as new strengths, don't cause
        // a rebuild on their own.
        bool hasChanged = state != shownState || graph.Children.Count == 0;
        if (!hasChanged)
            return;
        shownState = state;
        sides.DestroyChildren();
        graph.DestroyChildren();
        // The first innings is checked rather than the current one, so the totals stay in view
        // when the second innings has no balls yet.
        if (match.FirstInnings.TotalBalls == 0)
            ShowStrengths(match);
        else
            ShowTotals(match);
    }

    void ShowTotals(Match match)
    {
        sides.Add(new Heading("The race") { Grow = 1 });
        sides.Add(MatchStory.CreateLegend(match, match.FirstInnings));
        if (match.SecondInnings.HasStarted)
            sides.Add(MatchStory.CreateLegend(match, match.SecondInnings));
        graph.Add(new RaceGraph(match, isLive: true));
    }

    void ShowStrengths(Match match)
    {
        var home = match.GetSide(home: true);
        var away = match.GetSide(home: false);
        sides.Add(new ClubCrest(home.Logo, 64));
        sides.Add(new Heading("The sides") { Grow = 1 });
        sides.Add(new ClubCrest(away.Logo, 64));
        graph.Add(
            new Column
            {
                Gap = Space.Medium,
                Justify = .5f,
                Children =
                [
                    CreateComparison(match, "Batting", home.Batting, away.Batting),
                    CreateComparison(match, "Bowling", home.Bowling, away.Bowling),
                ],
            }
        );
    }

    static ComparisonBars CreateComparison(Match match, string name, float homeStrength, float awayStrength)
    {
        var bars = new ComparisonBars(name)
        {
            TextWidth = 64,
            Colors = (MatchShirts.GetGraphColor(match, home: true), MatchShirts.GetGraphColor(match, home: false)),
        };
        bars.Compare(homeStrength, awayStrength);
        return bars;
    }
}
