/*
 * Carries what is known once a match is over, from the match and its team summaries to rewards,
 * achievements and the reasons for a loss. It has no logic: the classes are plain public fields
 * that other code fills and reads. A MatchSummeryData holds its LossReasonDataRow entries in
 * match_analysis_data, while InningsData travels separately, inside MatchSummaryInnings. No field
 * starts as null, so one that nothing has filled can still be read.
 */
namespace Vantrel.Core;

/// <summary>All that a finished match has brought.</summary>
public sealed class MatchSummeryData : _ResponseDataModel
{
    public Match match = new();
    public PreparationBarData preparation_bar_data = new();
    public int ball_event_time;

    /// <summary>One for each team.</summary>
    public List<MatchSummary> match_summary = [];
    /// <summary>
    /// Match and objective rewards are kept apart, each as finance and mrp. Nothing here adds them
    /// up, so a total has to be formed by the reader.
    /// </summary>
    public int f5_match_rewards_finance;
    public int f5_match_rewards_mrp;
    public int f5_match_objective_rewards_finance;
    public int f5_match_objective_rewards_mrp;
    public int f5_points_won;
    public bool is_qualifier_f5_pool_match;
    public bool show_f5_pool_rewards;
    public bool is_f5_pool_match;
    public TournamentMatchData tournament_match_data = new();
    public bool experience_yet_to_be_recieved;
    public bool is_captain_mode_f5_pool_match;
    public bool can_show_performance_for_f5_captain_mode_match;
    public bool can_play_revenge_match;
    public List<PlayerLevelLog> players_experience_log_data = [];
    public List<UserMatchStats> match_achievements_data = [];
    public bool achievements_yet_to_be_updated;
    public bool show_preparation_level_data;
    public string match_preparation_status = "";
    public string match_preparation_description = "";
    public bool is_world_tour_match;
    public int stars_won;
    public int world_tour_country_id;
    public bool should_redirect_to_countries_page;
    public int credits_won;
    /// <summary>
    /// Both tier ids start at -1, so a tier that was never set can't be mistaken for id 0.
    /// </summary>
    public int challenger_team_old_tier_id = -1;
    public int challenger_team_new_tier_id = -1;
    public string animation_image_path = "";
    public string group_name = "";
    public string group_level = "";
    public bool joined_league_successfully;
    /// <summary>
    /// Also starts at -1, which keeps "not set" apart from a real 0.
    /// </summary>
    public int off_on_glintcoin = -1;
    public string revenge_match_discount_message = "";
    public int time_left_to_redeem_chest;
    public int time_left_to_make_another_revenge_match_challenge;
    public bool can_redeem_chest;
    public bool has_redeemed_chest_already;
    public bool is_this_match_eligible_for_chest_reward;
    public int chest_id;
    public bool is_match_winner;
    public bool show_warning_for_inventory_limit_reached;

    /// <summary>The price of a revenge match.</summary>
    public int glintcoins_for_revenge = -1;
    public string revenge_message = "";
    public bool show_offline_summary;
    public bool is_vpl_match;
    public int count_of_f5_matches_won;
    public bool show_pcc_page_button;
    public bool show_vessi_tutorial;
    public bool show_collect_quest_button;
    public PersonalCoachCardDetailsData pcc_reward_data = new();
    public List<LossReasonDataRow> match_analysis_data = [];
}

/// <summary>A reason for a loss, with the page that helps against it.</summary>
public sealed class LossReasonDataRow : _ResponseDataModel
{
    public string prefab_path = "";
    public string button_text = "";
    public string text_message = "";
}

public sealed class InningsData : _ResponseDataModel
{
    /// <summary>
    /// Both innings exist from the start, so a null check can't tell whether the second was played.
    /// </summary>
    public MatchInning first_innings = new(), second_innings = new();
}
