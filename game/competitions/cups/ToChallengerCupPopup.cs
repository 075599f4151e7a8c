/*
 * Route to the Challenger cup popup, which carries the cup's data along.
 */
namespace Vantrel.Game;

[Page("ChallengerCupPopup", "Challenger cup", Icon.TrophyVariant, Place = PagePlace.Above)]
public sealed record ToChallengerCupPopup(QuestLiveOpsData Cup) : Way;
