namespace Vantrel.Core;

/// <summary>A player's career figures, as texts that the server has formatted.</summary>
public sealed class PlayerStatistics
{
    public string matches = "", batting_innings = "", bowling_innings = "", man_of_match = "", catches = "",
        stumpings = "", duck = "", runs_scored = "", not_out = "", balls_faced = "", average = "", strike_rate = "",
        batting_best = "", hundred = "", fifty = "", four = "", six = "", wickets = "", overs_bowled = "",
        runs_conceded = "", best_bowling = "", bowling_avg = "", economy = "", bowling_sr = "", four_wickets = "",
        five_wickets = "", balls_bowled = "";
}

/// <summary>A skill of a player that has reached a new level.</summary>
public sealed class PlayerLevelLog : _DataModel
{
    public int player_id;
    public string player_name = "";
    public string skill_type = "";
    public string skill_level_name = "";
    public int to_level;
    public string created_at = "";
    public string mrp_increase = "";
    public int skill_increase;
    public int matches_count;

    public static string getSecondarySkillColor(string skill_level_name) =>
        Player.getSecondarySkillColor(skill_level_name);
}

/// <summary>What a player's traits add at one place of the batting order or in one over.</summary>
public sealed class EliteBoostData : _DataModel
{
    public bool has_boost;
    public string reason = "";
    public string boost_percentage = "";
}

/// <summary>The four values of the profile's diagram.</summary>
public sealed class PlayerDiagramStats : _DataModel
{
    public int left_top, left_bottom, right_bottom, right_top;
}

/// <summary>A player's ranks on the line-up page.</summary>
public sealed class RankData : _ResponseDataModel
{
    public int id;
    public string bowling_rank = "";
    public string batting_rank = "";
    public bool is_trained;
}

/// <summary>The squad with which a new team starts.</summary>
public sealed class PlayersList : _DataModel
{
    public List<Player> players = [];
}
