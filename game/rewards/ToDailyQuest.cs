/*
 * Leads to the goals page; MatchId is -1 unless the caller sets it.
 */
namespace Vantrel.Game;

[Page("DailyQuestPage", "Goals", Icon.Target, Place = PagePlace.Above)]
public sealed record ToDailyQuest(int MatchId = -1, bool IsFromFtue = false) : Way;
