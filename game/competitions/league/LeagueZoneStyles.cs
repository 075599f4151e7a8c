/*
 * Gives each zone of the league table a label, icon and colour; a zone without its own case gets
 * an empty name and a muted dash.
 */
namespace Vantrel.Game;

static class LeagueZoneStyles
{
    public static (string Name, Icon Icon, SKColor Color) GetStyle(this LeagueZone zone) =>
        zone switch
        {
            LeagueZone.Promotion => ("Up", Icon.ChevronDoubleUp, Palette.Lime),
            LeagueZone.Playoffs => ("Playoffs", Icon.Trophy, Palette.Cyan),
            LeagueZone.Relegation => ("Down", Icon.ChevronDoubleDown, Palette.Red),
            _ => ("", Icon.Minus, Palette.Muted),
        };
}
