/*
 * Sends the manager on to tab 1 of the player list, after marking the player statistics as no
 * longer new.
 */
namespace Vantrel.Game;

/// <summary>The statistics of the manager's own players.</summary>
[Page("PlayerStatsPage", "Player stats", Icon.ChartBar, Feature = Feature.PlayerStats)]
[InMenu(MenuPart.Club, 5)]
public sealed record ToPlayerStats : Route
{
    protected internal override Route For(GameManager game)
    {
        game.Preferences.ArePlayerStatsNew = false;
        return new ToPlayers(RedirectToTabNumber: 1);
    }
}
