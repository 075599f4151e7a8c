/*
 * Plain data for a league's star side and its results, where each player derives a name suffix and
 * star value from his own fields.
 */
namespace Vantrel.Core;

/// <summary>The best players of a league.</summary>
public sealed class AllStarTeam
{
    public int id = -1;
    public List<AllStarPlayer> all_star_players = [];
    public int won_matches_count;
    public int tied_matches_count;
    public int lost_matches_count;
}

public sealed class AllStarPlayer
{
    public int player_id;
    public string player_name = "";
    public int player_team_id;
    public string player_team_name = "";
    public int ability;
    public bool is_captain;
    public bool is_wicket_keeper;
    public string player_type = "";

    /// <summary>
    /// Each mark brings its own leading space, so a captain who keeps wicket gets " (c) (wk)".
    /// </summary>
    public string suffixName() => (is_captain ? " (c)" : "") + (is_wicket_keeper ? " (wk)" : "");

    /// <summary>
    /// The float divisor keeps fractions: ability 500 gives 2.5, unrounded and uncapped.
    /// </summary>
    public float stars() => ability / 200f;
}
