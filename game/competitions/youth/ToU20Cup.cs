/*
 * Addresses the U20 Cup page, which depends on a feature and has a menu entry.
 */
namespace Vantrel.Game;

[Page("U20Page", "U20 Cup", Icon.Sprout, Feature = Feature.U20Cup)]
[InMenu(MenuPart.Compete, 2, "COMPETITION_U20_CLICKED")]
public sealed record ToU20Cup : Way;
