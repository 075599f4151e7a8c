namespace Vantrel.Game;

/// <summary>What both sides wear from the toss to the summary.</summary>
static class Shirts
{
    /// <summary>The visitors get it when both colours of theirs are too close to the home side's.</summary>
    const int Lent = 4;

    /// <param name="craft">What the side does in this innings: it bats, or it bowls.</param>
    public static Kit Of(Match match, Craft craft) => Of(match, home: match.getCurrentInnings().is_home_team == (craft == Craft.Batting));

    public static Kit Of(Match match, bool home)
    {
        var shirt = Jersey.Of(match.home_team_jersey_type);
        return home ? shirt : Against(shirt, Jersey.Of(match.away_team_jersey_type));
    }

    /// <summary>The visitors' own shirt, or another one that nobody takes for the home side's.</summary>
    public static Kit Against(Kit home, Kit visitors) =>
        !visitors.Resembles(home) ? visitors : !visitors.Turned.Resembles(home) ? visitors.Turned : Jersey.Kits[Lent];
}
