/*
 * Leads to the page keyed CreditsLogPopup, without arguments of its own.
 */
namespace Vantrel.Game;

[Page("CreditsLogPopup", "Glintcoins", Icon.HandCoin, Place = PagePlace.Above)]
public sealed record ToGlintcoinLog : Way;
