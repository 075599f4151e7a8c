/*
 * Leads to the social sign-up page and carries no data.
 */
namespace Vantrel.Game;

[Page("SocialSignupPage", "Join in", Icon.AccountPlus, Place = PagePlace.Whole)]
public sealed record ToSocialSignup : Way;
