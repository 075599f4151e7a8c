namespace Vantrel.Game;

/// <summary>The race of the two sides while it is on: what each had after as many balls.</summary>
public sealed class RacePanel : Panel
{
    readonly Row sides = new() { Gap = Space.Medium };
    readonly Node graph = new() { Grow = 1 };
    (int Inning, int Balls, int Runs) seen;

    public RacePanel()
    {
        Padding = new Inset(Space.Medium, Space.Small);
        Children = [sides, graph];
    }

    /// <summary>Before the first ball there is nothing to compare.</summary>
    public void Show(Match match)
    {
        Active = match.FirstInnings.TotalBalls > 0;
        var innings = match.GetCurrentInnings();
        var now = (innings.Number, innings.TotalBalls, innings.TotalRuns);
        if (now == seen && graph.Children.Count > 0) return;
        seen = now;
        sides.DestroyChildren();
        sides.Add(new Heading("The race") { Grow = 1 });
        sides.Add(MatchStory.Side(match, match.FirstInnings));
        if (match.SecondInnings.Started) sides.Add(MatchStory.Side(match, match.SecondInnings));
        graph.DestroyChildren();
        graph.Add(new RaceGraph(match) { IsLive = true });
    }
}
