namespace Vantrel.Core;

/// <summary>A batsman's or bowler's row in a team's match summary.</summary>
public sealed class MatchTeamSummaryPlayer
{
    public int player_id;
    public string player_name = "";
    public int runs_scored;
    public int wickets;
    public int runs_conceded;
    public int bat_power;
    public int ball_power;
    public int balls_faced;
    public bool is_not_out;

    /// <summary>"A. Mehra". What is short already, or a single word, stays as it is.</summary>
    public string getShortName() =>
        player_name.Split(' ', StringSplitOptions.RemoveEmptyEntries) is [var first, var second, ..] && !player_name[1..].StartsWith('.')
            ? $"{char.ToUpperInvariant(first[0])}. {second}" : player_name;
}

/// <summary>One batsman's share of a partnership.</summary>
public sealed class PartnershipPlayer
{
    public int player_id;
    public string player_name = "";
    public int balls;
    public int runs;
    public int four;
    public int six;
}

/// <summary>A batsman of the scripted first match.</summary>
public sealed class BatsmanData
{
    public int batting_stars;
    public string batsman_type = "";
    public string batsman_name = "";
}
