/*
 * Puts the T20 challenge page in the menu, whose event name doubles as default referral.
 */
namespace Vantrel.Game;

[Page("PlayNowOpponentSelectionPage", "T20 challenge", Icon.SwordCross, Feature = Feature.T20Challenge)]
[InMenu(MenuPart.Compete, 1, "PLAYNOW_1v1_CLICKED")]
public sealed record ToPlayNowPool(string Referral = "PLAYNOW_1v1_CLICKED") : Way;
