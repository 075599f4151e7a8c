namespace Vantrel.Core;

/// <summary>The manager's and his team's facts on the settings page.</summary>
public sealed class UserFields
{
    public string firstname = "";
    public string lastname = "";
    public string email = "";
    public string gender = "";
    public string college = "";
    public string city = "";
    public int country_id;
    public List<string> achievements_list = [];
    public string current_achievement_title = "";
    public string username = "";
    public string team_name = "";
}

/// <summary>The switches of the settings page, 0 or 1.</summary>
public sealed class UserPreferences
{
    public int allow_facebook_id_request, allow_whatsapp_id_request, be_invisible, hide_fb_image, mail_subscription,
        show_brand_sponsorship, unsubscribe_ads_preference;
}

/// <summary>The two steps of the question how the manager likes the game.</summary>
public sealed class RatingDialogData
{
    public string popup_1_title = "";
    public string popup_1_message = "";
    public string popup_1_positive_button_label = "";
    public string popup_1_negative_button_label = "";
    public string popup_2_title = "";
    public string popup_2_message = "";
    public string popup_2_image_url = "";
    public string popup_2_positive_button_label = "";
    public string popup_2_negative_button_label = "";
}

/// <summary>Where a network address is, as the public look-up service tells it.</summary>
public sealed class GeoPluginData : _ResponseDataModel
{
    public string geoplugin_request = "";
    public int geoplugin_status;
    public string geoplugin_delay = "";
    public string geoplugin_credit = "";
    public string geoplugin_city = "";
    public string geoplugin_region = "";
    public string geoplugin_regionCode = "";
    public string geoplugin_regionName = "";
    public string geoplugin_countryName = "";
    public string geoplugin_inEU = "";
    public bool geoplugin_euVATrate;
    public string geoplugin_continentCode = "";
    public string geoplugin_continentName = "";
}
