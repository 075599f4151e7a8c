/*
 * Carries what pages show of a team, from its stadium and league to its strength and results, and
 * derives a few texts from it: the banner's colour, the marked-up streak, and the link and
 * sentence for sharing. The derived texts are worked out at each call from the current fields.
 * Only the sharing sentence also writes to the team, as it leaves its worded position in
 * league_position.
 */
namespace Vantrel.Core;

/// <summary>A team wherever one is named or listed.</summary>
public sealed class Team
{
    /// <summary>
    /// The order is the mapping: the entry at index i belongs to banner_{i + 1}, so append new
    /// colours and don't insert or sort.
    /// </summary>
    static readonly string[] banner_colors =
    [
        "#2F95B7", "#3FB164", "#FFCC66", "#D86969", "#44AEB7", "#C2618F", "#8587D8", "#A0A0A0", "#D56D3C", "#C6BD53",
    ];

    public int id;
    public string name = "";

    /// <summary>Run by the game, not by a manager.</summary>
    public bool is_bot;
    public User user = new();
    public Stadium stadium = new();

    /// <summary>Null for a team that plays in none.</summary>
    public League? league;
    public int fan_club_size;
    public int global_rank;
    public string region_name = "";

    /// <summary>The position with its ending, as <see cref="getShareDescription"/> last told it.</summary>
    public string league_position = "";
    public string league_wins = "";
    public int hall_of_fame_player_count;
    public int world_conquest_wins;

    /// <summary>Recent results, a letter a match.</summary>
    public string winning_streak = "";
    public int current_league_position;
    public string banner_class = "";
    public int league_win_percentage;
    public int batting_strength;
    public int bowling_strength;
    public float batting_stars;
    public float bowling_stars;
    public string country_name = "";
    public string club_logo_url = "logo_11";
    public int training_facilities_efficiency_percentage;
    public string type = "";
    public int region_id;
    public long networth = -1;
    public int networth_change;
    public string bot_text = "This is a BOT team, run by a Bureaucratic Government Organization.";
    public int cup_group_points;
    public int wins;
    public int loss;
    public int ties;
    public float run_rate;
    public int matches_played;
    public int ranking_points;
    public float meter_value;
    public string tier_name = "";
    public string group_position = "";

    public string getbannerColor() => getbannerColor(banner_class);

    /// <summary>
    /// Compares the class with banner_1, banner_2 and so on up to the table's length: banner_3
    /// gives the third entry, #FFCC66. An empty or unknown class, such as banner_11, falls through
    /// to grey.
    /// </summary>
    public static string getbannerColor(string banner_class)
    {
        for (int i = 0; i < banner_colors.Length; i++)
            if (banner_class == $"banner_{i + 1}") return banner_colors[i];
        return "#CCCCCC";
    }

    /// <summary>Markup: losses red, wins green.</summary>
    public string getFormattedWinStreak() => string.Concat(winning_streak.Select(result => result switch
    {
        'L' => "<color='#DA1819'>L</color> ",
        'W' => "<color='#25A51A'>W</color> ",
        _ => $"{result} ",
    }));

    /// <summary>
    /// A slash is added here, so website must come without one at its end.
    /// </summary>
    public string getShareUrl(string website) => $"{website}/team/show/{id}";

    public string getShareDescription()
    {
        string ending = current_league_position switch { 1 => "st", 2 => "nd", 3 => "rd", _ => "th" };
        // Stored before the league is checked, so the field changes even for a team without a
        // league, whose sentence doesn't mention the position.
        league_position = current_league_position + ending;
        // The missing league chooses the bot sentence, not is_bot; the same check keeps
        // league.name from being read on null.
        return league == null
            ? $"{name} is a BOT team, run by a Bureaucratic Government Organization."
            : $"{name} is currently on {league_position} position in League {league.name}.";
    }
}
