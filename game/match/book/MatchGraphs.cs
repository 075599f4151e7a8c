/*
 * Stacks the comparison of both innings: a legend, two graphs that take the whole match, and rows
 * of partnerships for each side that has begun and has any.
 */
namespace Vantrel.Game;

/// <summary>How the runs of a match have come: in all, over by over, and pair by pair.</summary>
sealed class MatchGraphs : Column
{
    /// <summary>
    /// The graphs use these too, but choose by position, while the legend and the partnerships go
    /// by innings number; both ways must give the first innings First.
    /// </summary>
    public static readonly SKColor First = Palette.Cyan, Second = Palette.Orange;

    public MatchGraphs(Match match)
    {
        Gap = Space.Medium;
        if (!match.first_innings.started)
        {
            Add(new EmptyList("There are no runs to compare yet."));
            return;
        }
        // A second innings that hasn't started gets neither a legend nor partnerships.
        var innings = new[] { match.first_innings, match.second_innings }.Where(innings => innings.started).ToArray();
        Add(new Row { Along = .5f, Gap = Space.Large, Children = [.. innings.Select(Legend)] });
        Add(new Heading("Runs in all", "Wickets in red"));
        Add(new WormGraph(match));
        Add(new Heading("Runs an over"));
        Add(new ManhattanGraph(match));
        foreach (var side in innings)
        {
            if (side.partnership.Count == 0) continue;
            Add(new Heading("Partnerships", side.batting_team_name));
            foreach (var pair in side.partnership) Add(new PartnershipRow(pair, side.number == 1 ? First : Second));
        }
    }

    static Row Legend(MatchInning innings) => new()
    {
        Gap = Space.Small,
        Children = [new Symbol(Icon.Circle, innings.number == 1 ? First : Second, 22), new Label(innings.batting_team_name, Letter.Name)],
    };
}
