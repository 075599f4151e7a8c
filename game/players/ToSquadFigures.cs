/*
 * Redirects to tab 1 of the squad page, after marking the player statistics as no longer new.
 */
namespace Vantrel.Game;

/// <summary>The statistics of the manager's own players.</summary>
[Page("PlayerStatsPage", "Player stats", Icon.ChartBar, Feature = Feature.PlayerStats)]
[InMenu(MenuSection.Club, 5)]
public sealed record ToSquadFigures : Route
{
    protected internal override Route Resolve(GameManager game)
    {
        game.Preferences.ArePlayerStatsNew = false;
        return new ToSquad(TabNumber: 1);
    }
}
