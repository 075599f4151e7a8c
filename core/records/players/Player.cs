namespace Vantrel.Core;

/// <summary>One cricket player, as every page, the server and the match know him.</summary>
public sealed partial class Player : _DataModel
{
    public int id;
    public int team_id;

    /// <summary>First and last name, separated by a blank; may end with a note in parentheses.</summary>
    public string name = "";

    /// <summary>In days; a game year has 70.</summary>
    public int age;
    public string country = "";
    public string region = "";
    public string type = "";
    public string batting_style = "";
    public string bowling_style = "";
    public string experience = "";
    public string form = "";
    public string fitness = "";
    public int skill_index;
    public int season_wickets = -1;
    public int season_runs = -1;
    public string season_economy = "-";
    public float season_average;
    public string season_batting_rank = "-";
    public string season_bowling_rank = "-";
    public int skill_index_change;
    public int salary;
    public bool is_trained;
    public int jersey_number;

    /// <summary>What form and fitness add to the stars, in percent.</summary>
    public float form_boost, fitness_boost;
    public int jersey_type;

    /// <summary>Begins with the digit of his role: 1 batsman, 2 bowler, 3 all-rounder, 4 wicket keeper.</summary>
    public string classification_image_name = "";
    public string training_message = "";
    public string current_auction_status = "";
    public bool sellable_or_fireable;
    public bool is_currently_in_elite_academy;
    public bool is_man_of_match;
    public bool team_is_premium;
    public string banner_class = "banner_1";
    public List<SkillCharacteristics> player_characteristics = [];
    public List<int> overs = [];
    public bool is_eligible_to_unlock_characteristic;
    public float average_bowling_stars;
    public PlayerSkills player_skills = new();
    public PlayerSubSkills player_sub_skills = new();
    public PlayerSkillsIncreaseData player_skill_increase = new();
    public int recommended_price;
    public float stars = 20;
    public float batting_stars = 20;
    public float bowling_stars = 20;
    public float wicket_keeping_stars = 20;
    public float fielding_stars;
    public float fitness_percentage;
    public int no_of_weeks_to_train;
    public string target_skill_level_name = "";
    public string team_name = "";
    public int division_all_star_avg_power;
    public int batting_seam_skill_percentage;
    public int bowling_main_skill_percentage;

    /// <summary>As the server sent them, or as the operation of the same name last found them.</summary>
    public string display_name = "", short_batting_style = "", short_bowling_style = "";
    public int experience_value = -1;
    public int form_value = -1;

    /// <summary>The gym's fitness points, 1000 a level. For the level itself ask <see cref="getFitnessValue"/>.</summary>
    public int fitness_value = -1;
    public int training_percentage;
    public int cool_off_time_left;
    public float batting_vs_seam_stars;
    public float batting_vs_spin_stars;
    public int form_boost_percentage;
    public int fitness_bat_boost_percentage;
    public int fitness_bowl_boost_percentage;
    public string training_uneligible_reason = "";
    public bool show_in_uneligible_list;
    public bool is_loan_player;
    public bool is_selected;
    public int pcc_cards_count;
    public bool is_bought_from_fake_auction;
    public int gym_slots_given;
    public bool marked_as_top_tsi;
    public int country_id;
    public int region_id;
    public int category_number;
    public bool got_offline_training;
    public int fake_auction_player_type;

    /// <summary>Colours of his own; empty when those of the jersey's design hold.</summary>
    public string jersey_color = "", jersey_type_color = "";
}
