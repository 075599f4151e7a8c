namespace Vantrel.Game;

/// <param name="MessageToBeDisplayed">What the assistant says when the page opens; empty for nothing.</param>
[Page("CorvalantFeaturePage", "Corvalant", Icon.Crown)]
public sealed record ToMemberFeatures(int ScrollArea = 0, string Referral = "", string MessageToBeDisplayed = "") : Route;
