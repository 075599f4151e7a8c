/*
 * Leads to the forced league join page and carries no data.
 */
namespace Vantrel.Game;

[Page("OnboardingFakeLeaguePage", "Join a league", Icon.Trophy, Place = PagePlace.Whole)]
public sealed record ToForcedLeagueJoin : Way;
