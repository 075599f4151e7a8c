namespace Vantrel.Game;

/// <summary>What both sides wear on the ground.</summary>
static class Shirts
{
    /// <summary>The fielders get it when the other side has the same shirt as theirs.</summary>
    const int Lent = 6;

    /// <param name="craft">What a side does in this innings: it bats, or it bowls.</param>
    public static Kit Of(Match match, Craft craft)
    {
        var (batting, bowling) = (match.home_team_jersey_type, match.away_team_jersey_type);
        if (!match.getCurrentInnings().is_home_team) (batting, bowling) = (bowling, batting);
        return craft == Craft.Batting ? Jersey.Of(batting) : batting == bowling ? Jersey.Kits[Lent] : Jersey.Of(bowling);
    }
}
