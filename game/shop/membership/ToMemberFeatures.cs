namespace Vantrel.Game;

[Page("CorvalantFeaturePage", "Corvalant", Icon.Crown)]
public sealed record ToMemberFeatures(int ScrollArea, string Referral) : Way;
