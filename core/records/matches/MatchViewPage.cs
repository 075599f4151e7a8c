namespace Vantrel.Core;

/// <summary>A match with all that its page, or the scene in which it is played, wants to know beside it.</summary>
public sealed class MatchViewPage : _ResponseDataModel
{
    public Match match = new();

    /// <summary>Between two looks for events of a match that the server plays, in hundredths of a second.</summary>
    public int ball_event_time;
    public bool show_end_match_button;

    /// <summary>-1: the manager hasn't bookmarked the match.</summary>
    public int bookmark_id;
    public bool can_play_revenge_match;
    public bool captain_mode_f5_pool_match_end_triggered;
    public List<IdValuePair> wc_matches_dropdown_list = [];
    public bool can_show_cheer_button;
    public int home_team_cheer_counter, away_team_cheer_counter;

    // over 1-4, 5-8, 9-12, 13-16 and 17-20: an Aggression, 5 when it is left to the players, -1 when it isn't set
    public int aggression_order_group_1, aggression_order_group_2, aggression_order_group_3, aggression_order_group_4,
        aggression_order_group_5;
    public int bat_second_aggression_order_group_1 = -1, bat_second_aggression_order_group_2 = -1,
        bat_second_aggression_order_group_3 = -1, bat_second_aggression_order_group_4 = -1, bat_second_aggression_order_group_5 = -1;

    /// <summary>How fast the roulette wheel's pointer turns; 0 leaves it as it is.</summary>
    public float roulette_speed_type_a, roulette_speed_type_b;
    public List<Player> home_team_bowling_order_data = [], away_team_bowling_order_data = [];
    public string home_team_toss_preference = "", away_team_toss_preference = "";
    public int home_team_match_boost, away_team_match_boost;
    public int count_of_completed_f5_pool_matches;
    public bool stop_pause_play_button;
    public bool start_2x_for_tutorial_type_Q;
    public string quest_type = "none";

    /// <summary>Runs that make a partnership count for the quest.</summary>
    public int points_to_complete;
    public int finances_to_be_given, mrp_to_be_given;
}

/// <summary>The cards of a match that the server plays.</summary>
public sealed class MatchSummaryInnings : _ResponseDataModel
{
    public InningsData innings_data = new();
}
