namespace Vantrel.Core;

/// <summary>What a pitch gives, in percent; 100 is neutral.</summary>
public sealed class PitchDetailsData
{
    public int seam = 100;
    public int spin = 100;
    public int batting = 100;
}

public sealed class OverData
{
    public int bowler_id;

    /// <summary>Counted from 1.</summary>
    public int over_no;
    public int runs;
    public int wickets;
}

public sealed class Partnership
{
    public int wicket_number;
    public PartnershipPlayer player_1 = new();
    public PartnershipPlayer player_2 = new();
    public int total_runs;
    public int total_balls;
}

/// <summary>A team's line-up of best figures after a match.</summary>
public sealed class MatchSummary
{
    public Match match = new();
    public string team_name = "";
    public int wickets;
    public int total;
    public string overs = "";
    public int team_id;
    public List<MatchTeamSummaryPlayer> batsmen = [];
    public List<MatchTeamSummaryPlayer> bowlers = [];
}

/// <summary>A player's figures in one match.</summary>
public sealed class MatchPerformance
{
    public Match match = new();
    public string mode_of_dismissal = "";
    public int runs_scored;
    public int copy_out;
    public int balls_faced;
    public int balls_bowled;
    public int runs_conceded;
    public int wickets;
    public int bat_power;
    public int ball_power;
    public string overs_bowled = "";
}

public sealed class EndLocalSimulationMatchResponse : _ResponseDataModel;

/// <summary>What a match of the world tour starts from.</summary>
public sealed class F5FirstInningsData
{
    /// <summary>The opponent's place on the route.</summary>
    public int world_tour_team_number;
    public bool is_user_batting_in_second_innings;
    public int total_runs;
    public int total_wickets;
    public int total_balls_bowled;
    public bool has_seen_current_match_vessi;
}
