namespace Vantrel.Core;

/// <summary>A player's matches of one season.</summary>
public sealed class MatchPerofrmanceData : _ResponseDataModel
{
    public int season_id;
    public List<Season> seasons = [];
    public List<Player> player = [];
    public List<MatchPerformance> league_performances = [];
    public List<MatchPerformance> other_performances = [];
}

public sealed class MatchStartedResponse : _ResponseDataModel
{
    public bool has_match_started;
    public bool has_match_ended;
}

/// <summary>The opponent found for an F5 pool match.</summary>
public sealed class OpponentTeamData : _ResponseDataModel
{
    public string opponent_country_name = "";
    public string opponent_profile_picture_url = "";
    public string opponent_team_name = "";
    public string opponent_user_name = "";
    public string opponent_club_logo_url = "";
    public string f5_conditions_string = "";
    public int time_left_to_set_order;
    public int own_team_batting_stars;
    public int own_team_bowling_stars;
    public int opponent_team_batting_stars;
    public int opponent_team_bowling_stars;
    public int finance_to_be_received;
    public int mrp_to_be_received;
}

/// <summary>The opponent of an F5 match that is being created.</summary>
public sealed class OpponentTeamCaptainMode
{
    public string opponent_country_name = "";
    public string opponent_profile_picture_url = "";
    public string opponent_team_name = "";
    public string opponent_user_name = "";
    public string opponent_club_logo_url = "";
    public string f5_conditions_string = "";
    public int time_left_to_set_order;
    public int own_team_batting_stars;
    public int own_team_bowling_stars;
    public int opponent_team_batting_stars;
    public int opponent_team_bowling_stars;
    public int finance_to_be_received;
    public int mrp_to_be_received;
}

/// <summary>The next match of a training reminder.</summary>
public sealed class MiniMatchData : _ResponseDataModel
{
    public int id;
    public int start_time;
}

public sealed class PrevousMatchResult
{
    public int previous_match_id;
    public string previous_match_result_message = "";
    public string button_text = "";
}

/// <summary>The rewards of a match have been booked.</summary>
public sealed class CollectRewardsResponse : _ResponseDataModel
{
    /// <summary>The manager may go on to the next match.</summary>
    public bool can_user_access_f5_pool;
    public bool can_send_event_tracking;
}
