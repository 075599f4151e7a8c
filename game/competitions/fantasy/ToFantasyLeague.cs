/*
 * Leads to the fantasy league page, optionally naming a tab.
 */
namespace Vantrel.Game;

[Page("FantasyLeague", "Fantasy league", Icon.Cards)]
public sealed record ToFantasyLeague(string DefaultTab = "") : Way;
