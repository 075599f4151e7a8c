namespace Vantrel.Core;

/// <summary>Where the manager stands on the five-over ladder, and whom he can play.</summary>
public sealed class F5LadderPageData : _ResponseDataModel
{
    public Team user_team = new();
    public string rules = "";

    /// <summary>What a win brings now; below 1 when a limit stops it.</summary>
    public int finance, mrp;
    public List<Team> opponent_teams_data = [];

    /// <summary>Of a day's wins, so many are rewarded.</summary>
    public int maximum_no_of_reward_winning_matches, no_of_reward_winning_matches_left;
    public int season_finance_limit, season_mrp_limit;
    public int mrp_won_in_current_season, finance_won_in_current_season;
    public int f5_ladder_global_rank;

    /// <summary>What the quest of new managers pays for a win, and for its end.</summary>
    public int cash_reward_per_match, quest_complete_cash_reward;

    /// <summary>Wins in that quest.</summary>
    public int matches_played_count;
    public bool has_quest;
    public bool has_roulette_match;
    public bool has_interrupt_match;

    /// <summary>The personal-coach cards that the next win brings.</summary>
    public int number_of_pcc_reward_card;
    public string pcc_reward_card = "";

    /// <summary>Wins pay with those cards, not with money.</summary>
    public bool pcc_reward_type;

    /// <summary>He has as many cards as he can.</summary>
    public bool show_warning_for_pcc;

    /// <summary>The card of each win of the quest.</summary>
    public List<F5PccData> pcc_cards = [];
    public QuestsF5Data f5_quest_data = new();
    public bool show_contact_detail_popup;
}

/// <summary>What else there is to do in five-over matches.</summary>
public sealed class QuestsF5Data : _ResponseDataModel
{
    public string f5_quest_description = "";
    public string f5_quest_name = "";
    public int f5_current_progress, f5_required_progress;
    public int f5_next_quest_timer = -1;
    public bool f5_show_collect_button;
}

/// <summary>The kind of a personal-coach card.</summary>
public sealed class F5PccData : _ResponseDataModel
{
    public string type = "";
    public string skill_type = "";
}

/// <summary>The opponents that are offered until a moment, so that they are the same when the manager comes back.</summary>
public sealed class F5OpponentTeamsData : _ResponseDataModel
{
    public int team1_id = -1, team2_id = -1, team3_id = -1;
    public int expire_timestamp;
}

/// <summary>The squad, those marked who play the five-over matches.</summary>
public sealed class F5SetOrderData : _ResponseDataModel
{
    public List<Player> players_data = [];
    public bool is_eleven_player_match;
}

/// <summary>What a win brings in each range of the rating.</summary>
public sealed class F5LadderRewardsData : _ResponseDataModel
{
    public int group_1_rp_min, group_2_rp_min, group_3_rp_min, group_4_rp_min, group_5_rp_min, group_6_rp_min;

    /// <summary>The manager's own group, from "ladder_group_1" to "ladder_group_6".</summary>
    public string user_tier_group = "";
    public List<F5LadderRewards> rewards_data = [];
}

public sealed class F5LadderRewards
{
    public string name = "";
    public string group_position = "";

    /// <summary>A range without an upper end has 0 there.</summary>
    public int minimum_ranking_points, maximum_ranking_points;
    public int finance, mrp;
}

/// <summary>The teams of the manager's tier, the first one first.</summary>
public sealed class F5LadderLeaderBoardData : _ResponseDataModel
{
    public List<Team> leader_board_teams = [];

    /// <summary>So many places he has climbed with his last match.</summary>
    public int change_in_rank;
}

public sealed class F5LadderMatches : _ResponseDataModel
{
    public List<Match> previous_matches = [];
}
