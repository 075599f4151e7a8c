namespace Vantrel.Game;

[Page("RewardedTournamentsPage", "Tournaments", Icon.Tournament)]
public sealed record ToRewardedTournaments : Way;
