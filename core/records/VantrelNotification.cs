/*
 * Holds one server message as a flat set of fields for many kinds of event, without logic of its
 * own. prefab_path and bundle_data describe the page to open. A field that isn't filled keeps its
 * initial value, so a reader can't tell a missing number from a 0 or a missing text from an empty
 * one.
 */
namespace Vantrel.Core;

/// <summary>A message of the server, with the page that it leads to.</summary>
public sealed class VantrelNotification : _DataModel
{
    /// <summary>
    /// The only text here that doesn't start empty.
    /// </summary>
    public string item_type = "Notification";
    public string fan_id_id = "";
    public int id;
    public string type = "";
    public string actionable_button_label = "";
    public string prefab_path = "";
    /// <summary>
    /// Starts as an object instead of null, so it can be read when no arguments were sent.
    /// </summary>
    public BundleData bundle_data = new();
    public string asset_bundle_name = "";
    public string ucm_title = "";
    public string message = "";
    public int action_id;
    /// <summary>
    /// Both times are 32-bit and hold at most 2147483647.
    /// </summary>
    public int created_at;
    public int updated_at;
    public string creation_time_string = "";
    public string image_link = "";
    public int intent_id;
    public bool read;
    public string intent_type = "";
    public string player_name = "";
    public int amount;
    public string asking_user_name = "";
    public string asking_team_name = "";
    public string league_name = "";
    public string manager_level_name = "";
    public int donation_points;
    public string training_type = "";
    public int training_count;
    public string relation = "";
    public string challenger_team_name = "";
    public string match_type = "";
    public string pitch_type = "";
    public string bounty_type = "";
    public int bounty;
    public string suggested_time = "";
    public string heading = "";
    public string photo_url = "";
    public string team_name = "";
    public bool expired;
    public bool has_won;
    public int batting_level;
    public int bowling_level;
    public string user_achievement_image_link = "";
    public string user_achievement_title = "";
    public string main_button_label = "";
    public int credits;
    public string new_main_button_label = "";
    public int max_trainable_players_count;
    public string browser_link = "";
}
