namespace Vantrel.Game;

static class LeagueZoneStyles
{
    public static (string Name, Icon Icon, SKColor Color) Style(this LeagueZone zone) => zone switch
    {
        LeagueZone.GoesUp => ("Up", Icon.ChevronDoubleUp, Palette.Lime),
        LeagueZone.PlaysOff => ("Playoffs", Icon.Trophy, Palette.Cyan),
        LeagueZone.GoesDown => ("Down", Icon.ChevronDoubleDown, Palette.Red),
        _ => ("", Icon.Minus, Palette.Muted),
    };
}
