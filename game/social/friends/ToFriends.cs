/*
 * Carries the optional parameters for opening the friends page, all with defaults.
 */
namespace Vantrel.Game;

[Page("SocialPage", "Friends", Icon.AccountGroup)]
public sealed record ToFriends(string Referral = "", bool IsFbOrGooglePlusConnected = false, int TabSwitchNumber = -1) : Way;
