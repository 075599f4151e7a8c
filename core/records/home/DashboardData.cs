namespace Vantrel.Core;

/// <summary>All that the dashboard shows. The server sends it as a text, which the game keeps as it is.</summary>
public sealed class DashboardData : _ResponseDataModel
{
    public bool show_tournament_icon;
    public bool show_world_cup_icon;
    public bool has_joined_vpl;

    /// <summary>The next or the running league match of the manager's team; its id is -1 when there is none.</summary>
    public Match currently_playing_match = new();
    public PreparationBarData preparation_bar_data = new();
    public LeagueRankings league_rankings = new();
    public NotificationPage notifications_data = new();
    public PendingRequestsData challenges_data = new();
    public Team team = new();
    public List<DashboardUrgentTask> dashboard_counters = [];
    public bool show_social_tab;
    public int dashboard_my_task_counter = -1;
    public int time_left_for_next_league_match = -1;
    public bool can_show_vessi_checklist;
    public bool show_new_world_cup;
    public string world_cup_url = "";
    public bool can_show_joined_league_in_middle_popup;
    public int daily_reward_timer;
    public bool show_corporate_cup_icon;
    public string corporate_cup_icon_url = "";
    public string corporate_cup_icon_identifier = "";
    public bool show_quest_indicator;
    public bool show_alliance_cup_icon = true;
    public int f5_current_user_rank;
    public bool show_one_month_old_message;
    public bool show_ignore_button;
    public bool team_ignored_by_user;
    public bool redirect_playnow;
    public bool show_app_rate_dialog;
    public bool force_show_app_rate_dialog;
    public bool show_change_region_button;
    public bool is_facebook_connected;
    public int transfers_count;
    public int my_task_counter;
    public int newsfeed_counter;
    public bool is_google_plus_connected;
    public bool is_eligible_for_booster_pack;
    public int time_left_to_buy_booster_pack;
    public string offer_icon_image_name = "";
    public string popup_content_image_name = "";
    public string booster_pack_product_id = "";
    public bool show_rewarded_video;
    public bool show_leader_board;
    public string reward_text = "";
    public int gym_slots_left;
    public int total_gym_slots;
    public bool show_world_tour_page;

    /// <summary>1 once the manager has played on the five-over ladder.</summary>
    public int first_played_ladder_f5;
    public bool show_arrow_on_my_task;
    public List<ApplicableOffer> eligible_offers = [];
    public string vpl_cta_button_text = "PLAY";
    public int vpl_popup_image_identifier;
    public string watch_video_credits_disabled_reason = "";
    public bool is_watch_video_credits_allowed;
    public int next_watch_video_credits_allowed_at;
    public int watch_video_credits;
    public bool show_vpl_button = true;
    public DashboardUpgradeButton player_upgrade_button_data = new();

    // the daily goal of five-over matches; times are seconds
    public int total_f5_matches_won_today;
    public int f5_daily_win_timer_reset_in;
    public int f5_daily_win_limit;
    public bool f5_daily_win_timer_should_show;

    /// <summary>"pcc" for a coach card, anything else for club money.</summary>
    public string f5_daily_win_reward_type = "FINANCE";

    // the team's strengths, and how full their circles are, from 0 to 1
    public float batting_stars;
    public float bowling_stars;
    public float batting_strength_percentage;
    public float bowling_strength_percentage;
    public float networth_percentage;
    public string promotion_pending_text = "";
    public int promotion_pending_time_left = -1;
    public RatingDialogData rating_dialog_data = new();
    public int next_match_time_left;
    public bool animate_invite_button;
    public List<PlayNowClickOption> play_now_click_option_data = [];
    public List<DashboardSliderData> banner_list_data = [];
    public DashboardWorldTourData dashboard_world_tour_data = new();
    public DashboardLeagueRankData league_rank_data = new();
    public List<DashboardTournamentRowData> tournaments_section_data = [];
    public string update_announcement = "";
    public DashboardAchievementData dashboard_achievement_data = new();
    public bool can_purchase_four_credits_starter_pack;
    public bool animate_shop_button;
    public bool show_auction_icon;
    public int world_tour_country_id = -1;
    public bool show_metro_ui_dashboard;
    public bool show_update_app_indication;
    public bool show_global_chat_bar;
    public bool can_schedule_daily_powerup_expiry_notification;
    public bool use_purchase_flow = true;
    public PrevousMatchResult previous_match_result = new();
    public List<ArrowPointerTasks> arrow_pointer_tasks_in_order = [];
    public bool show_review_request;
    public bool use_web_payments_for_offers;

    /// <summary>The kinds of network on which the offer popup opens by itself; "All" for any.</summary>
    public List<string> auto_trigger_offer_popup_for_networks = [];
    public QuestLiveOpsData challenger_cup_live_ops = new();
}

public sealed class RefreshedDashboardData : _ResponseDataModel
{
    /// <summary>A whole <see cref="DashboardData"/>.</summary>
    public string dashboard_data_json_format = "";
}

/// <summary>The places that the team holds, what they are measured by, and how both have changed.</summary>
public sealed class LeagueRankings
{
    public int mrp_rank, mrp_value, mrp_difference;
    public int networth_rank, networth_value, networth_difference;
    public int skill_index_rank, skill_index_value, skill_index_change;
    public int batting_stars_rank, batting_stars_change, batting_stars_value;
    public int bowling_stars_rank, bowling_stars_change, bowling_stars_value;

    /// <summary>Above 0 the team has moved up in the table of its league.</summary>
    public int user_league_rank, user_league_rank_difference;
    public int match_number = -1;
}

/// <summary>The way to make the team better that is best for it now.</summary>
public sealed class DashboardUpgradeButton : _DataModel
{
    /// <summary>"GYM", "TRAINING", "PCC", "EA", "NONE", or another one that leads to <see cref="prefab_path"/>.</summary>
    public string type = "";
    public string prefab_path = "";
}
