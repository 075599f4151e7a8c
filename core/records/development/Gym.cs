namespace Vantrel.Core;

/// <summary>The gym, where sessions raise the fitness of players.</summary>
public sealed class GymPageData : _ResponseDataModel
{
    public List<Player> players = [];
    public GymSlotData gym_slots_data = new();

    /// <summary>The points that a session adds, by the player's level of fitness from 0 on.</summary>
    public List<int> fitness_increase_unit_value_list = [];
    public int selected_player_id;
    public long current_finance;
    public long total_cost_deduced;
    public PreparationBarData preparation_bar_data = new();
    public string opponent_team_name = "";

    /// <summary>In percent.</summary>
    public int odds_of_winning_before_the_action, odds_of_winning;
    public bool show_prep_bar_popup;
    public bool is_first_qualifier_match;
    public bool is_f5_pool_locked;

    /// <summary>Nobody gets fitter than this.</summary>
    public int max_fitness_value_allowed;
    public bool show_coming_soon;
}

/// <summary>Each session takes a slot, and slots fill up with time, which is told in seconds.</summary>
public sealed class GymSlotData
{
    public int slots_balance;
    public int time_left_to_saturation;
    public int total_slots;
    public int per_slot_money_cost;
    public int per_slot_time_unit;
}
