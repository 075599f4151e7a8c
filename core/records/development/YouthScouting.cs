namespace Vantrel.Core;

/// <summary>The scout's settings, prices and waiting recruits.</summary>
public sealed class YouthScoutData : _ResponseDataModel
{
    public bool can_select_region_and_prefrences;
    public List<YouthScoutPlayer> waiting_recruited_players = [];
    public List<Country> youth_scout_countries_and_corresponding_regions_data = [];

    /// <summary>Its first region is the chosen one; id -1 for no choice yet.</summary>
    public Country selected_youth_preference_country_and_region_details = new();
    public int youth_preference_country_id;
    public int youth_preference_region_id;
    public string youth_preference_batting_style_value = "";
    public string youth_preference_bowling_style_value = "";
    public List<LabelValue> youth_preference_batting_style_options = [];
    public List<LabelValue> youth_preference_bowling_style_options = [];
    public int scout_fees;
    public int credits_required_for_recruit_cool_down_bypass;
    public bool show_corvalant_icons;
    public string text_when_no_jersey = "";
}

/// <summary>A recruit who may be signed.</summary>
public sealed class YouthScoutPlayer
{
    public int id;
    public Player player = new();
    public string assistant_manager_advise = "";
    public string assistant_manager_name = "";
    public int signing_bonus;
}

/// <summary>The jersey scouting page. Levels are 1 common, 2 rare, 3 epic.</summary>
public sealed class ScoutPageData : _ResponseDataModel
{
    public YouthScoutData youth_scout_data = new();
    public List<JerseyData> jerseys_data = [];
    public List<ScoutPlayersData> scout_players_data = [];
    public bool track_all_users = true;
}

/// <summary>The jerseys of one rarity that the manager holds.</summary>
public sealed class JerseyData : _ResponseDataModel
{
    public string jersey_name = "";
    public int jersey_level;
    public int jerseys_count;
    public bool show_lock;
    public string lock_jersey_text = "";
    public int jerseys_points;
    public int jerseys_max_points;
}

/// <summary>One level of the scout.</summary>
public sealed class ScoutPlayersData : _ResponseDataModel
{
    public string scout_level_name = "";
    public int level;
    public int scout_points;
    public int max_scout_points;
    public int stars;
    public int max_stars;
    public bool can_scout;
    public string age_to_be_displayed = "";
    public float fill_percentage;
    public List<int> points_to_be_shown_over_stars_as_tooltip = [];
    public string reason_for_unable_to_scout = "";
}
