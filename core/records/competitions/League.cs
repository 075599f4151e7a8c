using System.Globalization;

namespace Vantrel.Core;

public sealed class Season : _DataModel
{
    public int id;
    public string name = "";

    public override string toString() => name;
}

public sealed class League
{
    const int premier_league_id = 1;

    public int id;
    public int division_id;
    public string name = "";

    /// <summary>-1 for a league without one.</summary>
    public int chat_box_id = -1;

    /// <summary>The table, best team first.</summary>
    public List<LeagueStatus> league_statuses = [];
    public List<LeagueMessage> league_messages = [];
    public bool has_more_messages;
    public int starting_league_message_id;
    public AllStarTeam all_star_team = new();

    public string displayName() => id == premier_league_id ? "Vantrel Premier" : $"League {name}";
}

/// <summary>A team's row in a league table.</summary>
public sealed class LeagueStatus
{
    const int longest_team_name = 25;

    public int league_id;
    public int position;
    public int team_id;
    public string team_name = "";
    public int points;
    public float run_rate;
    public int matches_played;
    public int wins;
    public int losses;
    public int ties;
    public bool is_bot;
    public bool can_user_switch_league;
    public string club_logo_url = "";
    public string user_profile_pic = "";
    public string username = "";
    public string last_five_matches = "";
    public bool is_online;

    /// <summary>Above 0 the team has moved down, below 0 up.</summary>
    public int position_diff;
    public int manager_level;
    public bool is_corvalant;
    public bool show_in_green;

    /// <summary>The icon of the change.</summary>
    public string getPosition() => position_diff switch { > 0 => "down_icon", < 0 => "up_icon", _ => "" };

    public string lastMatches() => last_five_matches == "" ? "-" : last_five_matches;

    public string getUsername() => username == "" ? "Bot" : username;

    /// <summary>A name that is too long is told by its first word and the next one's initial.</summary>
    public string getTruncatedTeamName()
    {
        if (team_name.Length <= longest_team_name) return team_name;
        if (team_name.Split(' ') is not [var first, var second, ..]) return team_name;
        return second.Length > longest_team_name
            ? AppHelper.Cut(first, longest_team_name) + ".."
            : $"{first} {StringInfo.GetNextTextElement(second)}";
    }
}
