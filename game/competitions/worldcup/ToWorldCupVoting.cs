/*
 * Addresses the page for voting in the World Cup election, without arguments.
 */
namespace Vantrel.Game;

[Page("WorldCupVotingPage", "World Cup election", Icon.Vote)]
public sealed record ToWorldCupVoting : Way;
