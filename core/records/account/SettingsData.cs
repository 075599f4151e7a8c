/*
 * Gathers what the settings page needs: the manager's current facts and switches, flags for what
 * he may change, and the countries and regions to choose from. ChangeRegionPopupData is a separate
 * answer about moving the team.
 */
namespace Vantrel.Core;

/// <summary>The settings page: what the manager may change, and how it stands.</summary>
public sealed class SettingsData : _ResponseDataModel
{
    public bool faceboook_connected;
    public bool has_google_authentication;
    public bool can_change_region;
    public bool team_name_change_allowed;
    public bool is_logout_allowed;
    /// <summary>
    /// Starts as true, so an answer without this field leads to the previous password being asked
    /// for.
    /// </summary>
    public bool ask_previous_password = true;
    public string app_update_message = "";
    public List<PushNotificationSetting> push_notification_settings = [];
    public List<Region> regions = [];
    public List<Country> countries = [];
    public UserFields user_fields = new();
    /// <summary>
    /// Has the same type as user_fields, so username and team_name exist in both objects and it
    /// matters which one is read.
    /// </summary>
    public UserFields team_fields = new();
    public UserPreferences user_preference_fields = new();
    public RatingDialogData rating_dialog_data = new();
    public bool show_rate_us_button = true;
    public bool show_achievements_titles;
    public List<Country> team_region_change_countries_list = [];
    public bool can_change_user_name;
    public string current_team_region_name = "";
    /// <summary>
    /// Both IDs start at -1, which keeps an unfilled team apart from an ID of 0.
    /// </summary>
    public int team_country_id = -1;
    public int team_region_id = -1;
    public bool dont_show_one_time_change_dialog;
}

public sealed class PushNotificationSetting
{
    public string type = "";
    public bool is_muted;
    public bool is_stopped;
}

/// <summary>
/// Derives from _ResponseDataModel, so it carries a status and errors like a whole answer. It isn't
/// a _DataModel, so its toString is a method of its own and not an override.
/// </summary>
public sealed class Region : _ResponseDataModel
{
    public int id;
    public int country_id;
    public string name = "";
    public string club_motto = "";
    public string club_logo_url = "";
    public List<User> assistants = [];

    public string toString() => name;
}

/// <summary>The countries to which the manager's team may still move.</summary>
public sealed class ChangeRegionPopupData : _ResponseDataModel
{
    public bool is_region_switch_allowed;
    public List<Country> countries_data = [];
    public string deadline = "";
}
