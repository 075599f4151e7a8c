/*
 * Addresses the page with the World Cup election's winner, without arguments.
 */
namespace Vantrel.Game;

[Page("WorldCupElectionWinnerPage", "World Cup election", Icon.Vote)]
public sealed record ToWorldCupElectionWinner : Way;
