/*
 * Route without arguments to the Challenger cup page, tied to its feature.
 */
namespace Vantrel.Game;

[Page("ChallengerCupPage", "Challenger cup", Icon.TrophyVariant, Feature = Feature.ChallengerCup)]
public sealed record ToChallengerCup : Way;
