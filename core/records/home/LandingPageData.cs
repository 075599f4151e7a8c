namespace Vantrel.Core;

/// <summary>What the game needs to know at its start.</summary>
public sealed class LandingPageData : _ResponseDataModel
{
    /// <summary>Preferences to store.</summary>
    public List<KeyValuePair> settings = [];

    /// <summary>A page to open in place of the dashboard, with its arguments.</summary>
    public string prefab_path = "";
    public BundleData bundle_data = new();
    public bool load_in_page_layout;

    /// <summary>Set by the game when the request has failed.</summary>
    public string error = "";
    public string booster_popup_image = "";
    public string generic_universal_popup_image_path = "";
    public string generic_universal_popup_image_name = "";
    public BundleData override_player_prefs = new();

    /// <summary>A whole <see cref="DashboardData"/>.</summary>
    public string dashboard_data_json_format = "";

    /// <summary>A whole <see cref="NetworthComponentsData"/>.</summary>
    public string networth_components_data_json_format = "";
    public bool unlock_bottom_menu_tournament;
    public bool show_challenger_cup;
    public int user_createtime;
    public TrainingReminderData training_reminder_data = new();
    public bool has_signup;
    public bool show_fake_auth_page;
}

/// <summary>League matches for which the team can still be trained; an id of -1 for none.</summary>
public sealed class TrainingReminderData : _ResponseDataModel
{
    public int id = -1;
    public bool is_qualifier_league_type;
    public List<MiniMatchData> mini_match_data = [];
}

public sealed class NetworthComponentsData : _ResponseDataModel
{
    public NetWorthComponents components_values = new();
}

/// <summary>What the manager's club is worth, part by part.</summary>
public sealed class NetWorthComponents : _DataModel
{
    public long current_networth;
    public long change_in_networth;
    public long players_value;
    public long finances_value;
    public int stadium_value;
    public int fan_club_size_value;
    public int manager_level_value;
}
