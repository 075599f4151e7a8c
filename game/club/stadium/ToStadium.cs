/*
 * Describes the stadium page and its menu entry, without adding arguments.
 */
namespace Vantrel.Game;

[Page("StadiumPage", "Stadium", Icon.Stadium, Feature = Feature.Stadium)]
[InMenu(MenuPart.Club, 2, "TEAM_STADIUM_CLICKED")]
public sealed record ToStadium : Way;
