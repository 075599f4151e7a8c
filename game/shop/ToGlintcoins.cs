namespace Vantrel.Game;

[Page("CreditsPage", "Glintcoins", Icon.HandCoin)]
public sealed record ToGlintcoins(string Referral) : Way;
