/*
 * Leads to the page of current matches; without parameters, its instances compare equal.
 */
namespace Vantrel.Game;

[Page("MatchTrackerPage", "Matches on now", Icon.Broadcast, Place = PagePlace.Above)]
public sealed record ToMatchTrackers : Way;
