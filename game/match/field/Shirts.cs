namespace Vantrel.Game;

/// <summary>What both sides wear on the ground.</summary>
static class Shirts
{
    /// <summary>The fielders get it when both colours of theirs are too close to the other side's.</summary>
    const int Lent = 4;

    /// <param name="craft">What a side does in this innings: it bats, or it bowls.</param>
    public static Kit Of(Match match, Craft craft)
    {
        var (batting, bowling) = (Jersey.Of(match.home_team_jersey_type), Jersey.Of(match.away_team_jersey_type));
        if (!match.getCurrentInnings().is_home_team) (batting, bowling) = (bowling, batting);
        return craft == Craft.Batting ? batting : Against(batting, bowling);
    }

    /// <summary>The fielders' own shirt, or another one that nobody takes for the batsmen's.</summary>
    public static Kit Against(Kit batting, Kit bowling) =>
        !bowling.Resembles(batting) ? bowling : !bowling.Turned.Resembles(batting) ? bowling.Turned : Jersey.Kits[Lent];
}
