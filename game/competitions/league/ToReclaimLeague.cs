/*
 * Leads to the popup for reclaiming a league place, without arguments.
 */
namespace Vantrel.Game;

[Page("ReclaimLeaguePage", "Your place in the league", Icon.Trophy, Place = PagePlace.Above)]
public sealed record ToReclaimLeague : Way;
