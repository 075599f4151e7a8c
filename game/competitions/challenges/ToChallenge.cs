/*
 * Route to the challenge popup, which needs a team and a challenge type; the rest has defaults.
 */
namespace Vantrel.Game;

[Page("ChallengeMatchModalBg", "Challenge", Icon.SwordCross, Place = PagePlace.Above)]
public sealed record ToChallenge(
    int TeamId, string ChallengeType, string Referral = "", int LineupMatchId = -1, string AwayTeamLogoUrl = "logo_38",
    string AwayTeamName = "", bool WillAchievementsGetCount = false, int BlitzMatchCreditsMultiplier = 1) : Way;
