/*
 * Addresses the training lab page; Id is 0 if omitted.
 */
namespace Vantrel.Game;

[Page("AdvancedTrainingLabPage", "Training lab", Icon.Flask)]
public sealed record ToTrainingLab(int Id = 0) : Way;
