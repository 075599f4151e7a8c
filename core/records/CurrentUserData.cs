namespace Vantrel.Core;

/// <summary>The signed-in manager's summary, which rides on every answer.</summary>
public sealed class CurrentUserData : _DataModel
{
    /// <summary>-1: the answer carries no summary.</summary>
    public int user_id = -1;
    public string user_name = "";
    public int team_id;
    public string team_name = "";
    public float credits;
    public int reputation_points;
    public int percentage_for_next_mrp_level;
    public int points_for_next_mrp_level;
    public int manager_level;
    public int notification_counter = -1;
    public int chat_box_counter;
    public string invitation_link = "";
    public bool is_corvalant;
    public bool show_ads;
    public bool has_completed_tutorial;
    public int current_tutorial_step = -1;
    public VantrelNotification urgent_universal_notification = new();
    public string club_logo_url = "";
    public bool league_qualification_pending;
    public int achievements_counter;
    public string currency_string = "";
    public long current_balance;
    public float average_bowling_stars = -1;
    public int days_left_for_corv_expiry = -1;
    public int networth;
    public int match_tracker_count;
    public int total_pending_requests;
    public int checklist_counter = -1;
    public int sub_tutorial_type;
    public int universal_popups_counter = -1;
    public int tournament_match_level;
    public bool show_training_in_tutorial;
    public bool has_new_design_match_page;
    public bool show_rate_us_popup;
    public bool show_brand_sponsorship;
    public string rate_us_popup_header = "";
    public bool can_purchase_four_credits_starter_pack;
    public int powerups_left;

    /// <summary>The built-in sprite of the club's logo; null when the logo is an image address.</summary>
    public string? loadLogoFromResources() =>
        club_logo_url.StartsWith("logo_") ? "Sprites/TeamLogos/" + club_logo_url.Replace("logo_", "") : null;

    /// <summary>The file name under which the club's logo is cached.</summary>
    public string getLocalStoredLogoUrl() => $"team_logo_{team_id}.png";
}
