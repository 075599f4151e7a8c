namespace Vantrel.Core;

public sealed class DashboardSliderData : _DataModel
{
    public BannerImageData banner_image_data = new();
    public Match match_data = new();
}

public sealed class DashboardLeagueRankData : _DataModel
{
    public string title = "", status_text = "";
}

public sealed class DashboardWorldTourData : _DataModel
{
    public string label = "", description = "";
}

public sealed class DashboardTournamentRowData : _DataModel
{
    public int tournament_id;
    public string title = "";
    public string status_text = "";
    public bool show_join_button;
    public string slots_left = "";
    public int time_left_for_next_match;
    public string error_message = "";
}

public sealed class DashboardAchievementData : _DataModel
{
    public int id;
    public string title = "";
    public string level_image_url = "";
    public string type_image_url = "";
    public string description = "";
    public int current_value;
    public int max_value;
    public string locked_text = "";
}

/// <summary>Something that the manager should do.</summary>
public sealed class DashboardUrgentTask : _DataModel
{
    public string title = "";
    public string type = "";
    public int time_left;
    public float fill_percentage;

    /// <summary>"GREEN" for a task of later, "ORANGE" for one without a countdown.</summary>
    public string fill_type = "";
    public string description = "";
    public string prefeb_path = "";
    public string chat_box_string = "";
    public bool should_throb;

    // what it pays, when above 0: reputation, and below Glintcoins and club money
    public int mrp;
    public string icon_path = "";
    public string prefab_path = "";
    public bool load_in_parent_panel;
    public BundleData bundle_data = new();
    public int credits = -1;
    public int cash = -1;

    /// <summary>The entry of the left menu that gets a red dot.</summary>
    public string red_dot_element_label = "";
    public string browser_link = "";
}

/// <summary>An element of the new manager's dashboard to point at, once.</summary>
public sealed class ArrowPointerTasks : _DataModel
{
    public string type = "";

    /// <summary>The preference that knows how far it is: 0 to come, 1 shown, 2 done.</summary>
    public string player_pref_stored_key = "";
    public string path_for_the_clickable_ui_element = "";
    public string arrow_direction = "";
    public bool hide_element;
}

/// <summary>A way to play a match at once; with an error message it can't be taken now.</summary>
public sealed class PlayNowClickOption : _DataModel
{
    public string type = "", error_message = "";
}

/// <summary>A cup that the dashboard advertises.</summary>
public sealed class QuestLiveOpsData : _ResponseDataModel
{
    public bool show_icon;
    public string icon_url = "";
    public string icon_identifier = "";
    public string image_url = "";
    public string image_identifier = "";
    public int glintcoins_needed;
    public string go_button_text = "";

    /// <summary>"browser": the icon opens <see cref="path"/>.</summary>
    public string redirection = "";
    public string path = "";
    public string status_text = "";
    public string reg_close = "";
    public string registered_text = "";
    public bool can_register;
    public bool can_view_tournament;
}
