/*
 * Addresses the training page, listed in the menu's upgrade part.
 */
namespace Vantrel.Game;

[Page("TrainingPage", "Training", Icon.Whistle, Feature = Feature.Training)]
[InMenu(MenuPart.Upgrade, 1, "PLAYERS_TRAINING_CLICKED")]
public sealed record ToTraining : Way;
