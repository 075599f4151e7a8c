/*
 * Carries the facts about a manager and his club that other managers can see, and derives a title
 * and a colour from his level. Both come from AppHelper, except that a high level can bring its
 * own title.
 */
namespace Vantrel.Core;

/// <summary>A manager as lists, rankings, chat and team pages show him.</summary>
public sealed class User : _DataModel
{
    public int id;
    public int team_id;
    public string team_name = "";
    public string user_name = "";
    public string premium_user_name = "";
    public string display_name = "";
    public int manager_level;
    public string manager_level_name = "";
    public string established_date = "";
    public int joined_at;
    /// <summary>
    /// Starts as the name of a logo rather than an address.
    /// </summary>
    public string club_logo_url = "logo_11";
    public string club_motto = "";
    public string location = "";
    public int batting_difficulty_level = 5;
    public int bowling_difficulty_level = 5;
    public int difficulty_level;
    public bool is_online;
    public bool is_corvalant;
    public bool can_be_challenged_for_friendly;
    public string cannot_challenge_for_friendly_reason = "";
    public string division = "";
    public string profile_picture_url = "";
    public int batting_stars;
    public int bowling_stars;
    public bool will_achievements_get_count;
    public int facebook_friends_count;
    public int alliance_id;
    public string alliance_name = "";
    public string alliance_role = "";
    public bool is_assistant_coach;
    public bool is_pro;
    public int global_rank;
    public long team_networth;

    /// <summary>
    /// Lists show user_name, not display_name or premium_user_name.
    /// </summary>
    public override string toString() => user_name;

    /// <summary>
    /// Level 6 with the name "Legend" gives "Legend". Level 5, or level 6 with an empty name, gives
    /// AppHelper's name for the level followed by " Manager".
    /// </summary>
    public string getManagerLevelString() => manager_level > 5 && manager_level_name != ""
        ? manager_level_name
        : $"{AppHelper.getManagerLevelName(manager_level)} Manager";

    public string getManagerLevelColor() => AppHelper.getManagerLevelColor(manager_level);
}
