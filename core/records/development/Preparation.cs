namespace Vantrel.Core;

/// <summary>How well the team is prepared for its next league match.</summary>
public sealed class PreparationBarData
{
    public List<PreparationToolTipsData> tool_tip_list = [];

    /// <summary>From 0 to 1, prepared from 0.95 on; -1 for no bar.</summary>
    public float preparation_bar_fill_percentage = -1;
    public string preparation_text = "";
    public string color_code = "";
    public string preparation_text_color = "";
    public int corresponding_match_id;
    public string f5_wins_string = "3 F5 Wins";
    public int match_number;
    public int credits_to_be_given_after_completion = 1;
    public int time_left_for_corresponding_match;
    public bool stop_giving_credit_for_preparation_bar_completion;
    public bool show_match_boost;
    public bool has_joined_five_days_ago;
    public bool training_done = true;
}

/// <summary>One task of the preparation and the page where it is done.</summary>
public sealed class PreparationToolTipsData
{
    public string name = "";

    /// <summary>1 when done.</summary>
    public int value;
    public string type = "";
    public string prefab_path = "";
    public BundleData bundle_data = new();
    public string asset_bundle_name = "";
    public string browser_link = "";
}
