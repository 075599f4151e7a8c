/*
 * Addresses the gym page, which depends on a feature, without arguments.
 */
namespace Vantrel.Game;

[Page("GymPage", "Gym", Icon.Dumbbell, Feature = Feature.Gym)]
[InMenu(MenuPart.Upgrade, 2, "GYM_BUTTON_CLICKED")]
public sealed record ToGym : Way;
