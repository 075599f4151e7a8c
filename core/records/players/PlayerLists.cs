namespace Vantrel.Core;

/// <summary>A club's squad.</summary>
public sealed class PlayerListPage : _ResponseDataModel
{
    public List<Player> players = [];

    /// <summary>The ways to sort the squad: their labels, and what is sent back for each.</summary>
    public List<string> sort_options_names = [], sort_options_values = [];
    public string order = "";
    public Team team = new();
    public int best_player_id;
    public int wicketkeeper_id;
    public bool can_use_form_refresh_as_a_trail_corvy_feature;
}

/// <summary>The batting or bowling figures of a whole squad in one season.</summary>
public sealed class PlayerStatisticsData : _ResponseDataModel
{
    public Team team = new();
    public List<PlayerStats> player_stats = [];
    public List<Season> seasons = [];
    public int season_id;
}

public sealed class PlayerStats
{
    public string name = "";
    public int id, matches, innings, no, runs;
    public string avg = "", strike_rate = "";
    public int balls_faced;
    public string highest_score = "";
    public int hundred, fifty, four, six;
    public string overs = "";
    public int maidens, wickets;
    public string best_bowling_wickets = "", best_bowling_runs = "";
    public int total, batting_stars, bowling_stars;
    public string econ = "", team_name = "";

    public string getDisplayName() => Player.Abbreviate(Player.WithoutNotes(name));
}

/// <summary>One of the statistics that can be chosen on a player's profile.</summary>
public sealed class PlayerStatisticsOption : _DataModel
{
    public int action_id;
    public string action_item_type = "";
    public string label = "";

    public override string toString() => label;
}
