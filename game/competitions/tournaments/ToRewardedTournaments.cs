/*
 * Leads to the rewarded tournaments; TournamentEndNews passes the finished tournament's ID.
 */
namespace Vantrel.Game;

[Page("RewardedTournamentsPage", "Tournaments", Icon.Tournament)]
public sealed record ToRewardedTournaments(int Id = 0) : Way;
