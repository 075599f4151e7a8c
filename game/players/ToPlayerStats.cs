namespace Vantrel.Game;

/// <summary>The figures of the manager's own players.</summary>
[Page("PlayerStatsPage", "Player stats", Icon.ChartBar, Feature = Feature.PlayerStats)]
[InMenu(MenuPart.Club, 5)]
public sealed record ToPlayerStats : Way
{
    protected internal override Way For(GameManager game)
    {
        game.Preferences.SetInt("show_new_label_for_Player_Stats", 0);
        return new ToPlayers(RedirectToTabNumber: 1);
    }
}
