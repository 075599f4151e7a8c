/*
 * Names the form fields in the pattern "Group[field]", with the groups User, Team, UserData and
 * UserPreference. The texts are what the server receives, so they must match its names, while the
 * constants can be renamed freely.
 */
namespace Vantrel.Core;

/// <summary>
/// The form fields for changing a manager's profile, club and preferences, one at a time. Switches are sent as "1" and
/// "0".
/// </summary>
public static class ProfileField
{
    public const string FirstName = "User[firstname]";
    public const string LastName = "User[lastname]";
    public const string Email = "User[email]";
    public const string UserName = "User[username]";
    public const string TeamName = "Team[name]";
    public const string College = "UserData[college]";
    public const string City = "UserData[city]";
    public const string Gender = "UserData[gender]";
    public const string CountryId = "UserData[country_id]";
    /// <summary>
    /// This switch and the next belong to the User group, unlike the other switches, which are in
    /// UserPreference.
    /// </summary>
    public const string MailSubscription = "User[mail_subscription]";
    public const string UnsubscribeAdsPreference = "User[unsubscribe_ads_preference]";
    public const string AllowFacebookIdRequest = "UserPreference[allow_facebook_id_request]";
    public const string AllowWhatsappIdRequest = "UserPreference[allow_whatsapp_id_request]";
    /// <summary>
    /// A "1" hides the manager, so a switch labelled "show" would have to be inverted.
    /// </summary>
    public const string HideOnlineStatus = "UserPreference[be_invisible]";
    public const string HidePicture = "UserPreference[hide_fb_image]";
    public const string ShowBrandSponsorship = "UserPreference[show_brand_sponsorship]";
}
