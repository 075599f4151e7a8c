/*
 * Leads to the achievements page and declares no arguments of its own.
 */
namespace Vantrel.Game;

[Page("AchievementsPage", "Achievements", Icon.Medal)]
public sealed record ToAchievements : Way;
