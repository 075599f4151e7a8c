namespace Vantrel.Core;

/// <summary>The form fields for changing a manager's profile, club and preferences, one at a time. Switches are sent as "1" and "0".</summary>
public static class ProfileField
{
    public const string
        FirstName = "User[firstname]", LastName = "User[lastname]", Email = "User[email]", UserName = "User[username]", TeamName = "Team[name]",
        College = "UserData[college]", City = "UserData[city]", Gender = "UserData[gender]", CountryId = "UserData[country_id]",
        MailSubscription = "User[mail_subscription]", UnsubscribeAdsPreference = "User[unsubscribe_ads_preference]",
        AllowFacebookIdRequest = "UserPreference[allow_facebook_id_request]", AllowWhatsappIdRequest = "UserPreference[allow_whatsapp_id_request]",
        HideOnlineStatus = "UserPreference[be_invisible]", HidePicture = "UserPreference[hide_fb_image]",
        ShowBrandSponsorship = "UserPreference[show_brand_sponsorship]";
}
