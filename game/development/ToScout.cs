/*
 * Addresses the youth scout page, listed in the menu's club part.
 */
namespace Vantrel.Game;

[Page("ScoutPage", "Youth scout", Icon.Binoculars, Feature = Feature.YouthScout)]
[InMenu(MenuPart.Club, 6, "PLAYERS_SCOUT_CLICKED")]
public sealed record ToScout : Way;
