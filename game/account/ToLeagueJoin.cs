/*
 * Leads to the league join page and carries no data.
 */
namespace Vantrel.Game;

[Page("DummyLeagueJoinPage", "Join a league", Icon.Trophy, Place = PagePlace.Whole)]
public sealed record ToLeagueJoin : Way;
