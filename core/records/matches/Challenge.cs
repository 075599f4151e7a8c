/*
 * Carries the data of matches that managers arrange between themselves, one at a time or as a
 * series, without computing or checking any of it. PendingRequestsData keeps received and sent
 * challenges in separate lists, but series in a single one.
 */
namespace Vantrel.Core;

/// <summary>A match that one manager has asked another for.</summary>
public sealed class Challenge
{
    public int id;
    public string match_type = "";

    /// <summary>May hold line breaks as "&lt;br /&gt;".</summary>
    public string venue_string = "";
    public string bounty_string = "";
    public string message = "";
    public int match_scheduled_at;

    /// <summary>Glintcoins at stake.</summary>
    public int bet_credits;
    public bool take_loan_player;
    public bool enough_shot_balance;
    public Team challenger_team = new();
    public Team challenged_team = new();
    public string challenged_team_name = "";
    /// <summary>
    /// Starts at -1 where the other ids start at 0. It is stored apart from challenged_team, and
    /// nothing here keeps the two in step.
    /// </summary>
    public int challenged_team_id = -1;
    public string credits_message = "";
    public bool is_captain_mode;
    public bool can_get_achievement;
    public bool is_blitz_mode;
    public bool show_asap;
    public int bounty;
    public string pitch_type = "";
    public bool can_see_withdraw_button;
    public float challenged_team_batting_stars;
    public float challenger_team_batting_stars;
    public float challenged_team_bowling_stars;
    public float challenger_team_bowling_stars;
    public string challenger_team_club_logo = "";
    public string challenged_team_club_logo = "";
}

/// <summary>Several matches between the same two teams.</summary>
public sealed class BilateralSeries : _ResponseDataModel
{
    public int id;
    public string name = "";
    /// <summary>
    /// Both sides have an IdValuePair, but only the challenger also has a whole Team, in
    /// challenger_team_model.
    /// </summary>
    public IdValuePair challenger_team = new();
    public IdValuePair challenged_team = new();
    public Team challenger_team_model = new();
    public int bounty;
    public bool status_in_process;
    public List<Match> matches = [];
    /// <summary>
    /// The wins and ties are stored, not counted from matches, so changing that list leaves them as
    /// they were.
    /// </summary>
    public int challenger_wins;
    public int challenged_wins;
    public int ties;
    public int chat_box_id;
}

/// <summary>The match that has come about.</summary>
public sealed class ChallengeRequestData : _ResponseDataModel
{
    /// <summary>
    /// Stays 0 until a value is set.
    /// </summary>
    public int match_id;
}
