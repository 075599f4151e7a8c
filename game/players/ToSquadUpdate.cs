/*
 * Declares the route to the squad update, which takes no arguments.
 */
namespace Vantrel.Game;

[Page("SquadUpdatePage", "Squad update", Icon.AccountMultiple, Feature = Feature.SquadUpdate)]
[InMenu(MenuPart.Club, 3, "SQUAD_UPDATE_CLICKED")]
public sealed record ToSquadUpdate : Way;
