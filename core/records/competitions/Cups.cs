namespace Vantrel.Core;

/// <summary>A team's row in the group table of an event cup.</summary>
public sealed class GroupData : _ResponseDataModel
{
    public string club_logo_url = "";
    public bool is_bot;
    public bool is_online;
    public int losses;
    public int position;
    public int matches_played;
    public int points;
    public float run_rate;
    public int team_id;
    public int wins;
    public string team_name = "";
    public int ties;
    public string username = "";
    public string user_profile_pic = "";
}

public sealed class HomeStars : _ResponseDataModel
{
    public int batting_stars, bowling_stars;
}

public sealed class AwayStars : _ResponseDataModel
{
    public int batting_stars, bowling_stars;
}

/// <summary>A team that is registered for an event cup.</summary>
public sealed class TicketsDetails : _ResponseDataModel
{
    public int ticket_id;
    public string team_name = "";
}

/// <summary>The rounds of a knockout and, place by place, their times.</summary>
public sealed class RoundsData : _ResponseDataModel
{
    public List<string> rounds = [], timings = [];
}

/// <summary>What a match means in its tournament; -1 for a reward that it doesn't give.</summary>
public sealed class TournamentMatchData
{
    public string tournament_match_type = "";
    public int tournament_match_finance_reward = -1;
    public int tournament_match_mrp_reward = -1;
    public bool has_collected_tournament_rewards;
}

/// <summary>The cup for players under 20.</summary>
public sealed class YouthCup
{
    public string name = "";
    public int id;
    public string registration_ends_at = "";
    public string player_deadline_at = "";
    public int slots_left;
    public CupStage stage = new();
    public int previous_stage_id;
}

public sealed class CupStage
{
    public int id;
    public int number;
    public bool is_group;
    public string name = "";

    public string getHeading() => name != "KNOCKOUT" ? AppHelper.firstCharToUpper(name)
        : number is >= 2 and <= 6 ? $"Round of {1024 >> number - 1}"
        : "Round of 16";
}

/// <summary>The registration for the youth cup.</summary>
public sealed class RegistrationData : _ResponseDataModel
{
    public YouthCup youth_cup = new();
    public bool previously_registered;
    public List<int> eligible_player_ids = [];
    public List<Player> eligible_players = [];
    public List<Player> selected_players = [];
}
