/*
 * Leads to the power-ups page and declares no arguments of its own.
 */
namespace Vantrel.Game;

[Page("GachaPowerupPage", "Power-ups", Icon.Flash)]
public sealed record ToPowerUps : Way;
