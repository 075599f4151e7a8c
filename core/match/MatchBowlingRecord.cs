using System.Globalization;
using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>A bowler's line on the scorecard of an innings, and his strength at the moment.</summary>
public sealed class MatchBowlingRecord
{
    public int player_id;

    /// <summary>The over he bowls or bowled last, counted from 1.</summary>
    public int bowling_position = -1;
    public int overs_bowled;
    public string player_name = "";
    public int balls_bowled;
    public int runs_conceded;
    public int runs_conceded_in_first_over;
    public int wides;
    public int wickets;
    public int dots;

    /// <summary>Stars for the current ball.</summary>
    public float ball_power = -1;
    public bool currently_bowling;
    public int fitness_level;
    public int form_level;
    public int experience_level;
    public string bowling_style_name = "";

    /// <summary>"Seam" or "Spin".</summary>
    public string bowler_type = "";
    public string bowling_style_full_name = "";
    public float bowling_main_stars;
    public float bowling_variation_stars;
    public string form_skill = "";
    public string fitness_skill = "";
    public string experience_skill = "";

    // boosts are percentages
    public int form_boost;
    public int fitness_boost;
    public int experience_boost;
    public int bowling_pitch_boost;
    public string player_full_name = "";
    public int fours_conceded;
    public int sixes_conceded;

    /// <summary>0 to 4, 2 is neutral.</summary>
    public float aggression_level = -1;
    public List<int> overs_list = [];

    /// <summary>The cell of the pitch at which each ball of the over is aimed.</summary>
    public List<int> selected_pitch_positions_list = [];

    /// <summary>The sectors that the batsmen aimed at, newest last.</summary>
    public List<int> batsman_selected_sectors_list = [];
    [JsonIgnore] public Dictionary<int, int> player_id_and_fielding_position_mapping = [];

    public string getFirstName() => player_name[..Math.Max(0, player_name.IndexOf(' '))];

    public string getLastName() => Player.getLastName(player_name);

    public string getBowlingStyleShortForm() => BowlingStyle.Kind(bowling_style_full_name);

    public string getBowlingStyleUniqueShortForm() => BowlingStyle.Code(bowling_style_full_name);

    public void setCurrentlyBowling(bool currently_bowling) => this.currently_bowling = currently_bowling;

    public void handleWideBallEvent(MatchEvent match_event)
    {
        runs_conceded += match_event.wides;
        wides += match_event.wides;
        ball_power = match_event.ball_power;
    }

    public void handleBallEvent(MatchEvent match_event)
    {
        int runs = match_event.RunsOffTheBat();
        bool is_out = match_event.IsDismissal();
        balls_bowled++;
        runs_conceded += runs;
        if (runs == 4) fours_conceded++;
        if (runs == 6) sixes_conceded++;
        if (is_out) wickets++;
        if (is_out || runs == 0 && match_event.runs >= 0) dots++;
        ball_power = match_event.ball_power;
        if (balls_bowled <= 6) runs_conceded_in_first_over = runs_conceded;
    }

    /// <summary>The line in the form in which the result of a match is reported.</summary>
    public string encodeToJSON() => string.Create(CultureInfo.InvariantCulture,
        $$"""
        {"player_id":{{player_id}},"runs_given":{{runs_conceded}},"wickets_taken":{{wickets}},"balls_bowled":{{balls_bowled}},"dot_balls_bowled":{{dots}},"fours_conceded":{{fours_conceded}},"sixes_conceded":{{sixes_conceded}},"aggression_level":{{aggression_level}},"runs_conceded_in_first_over":{{runs_conceded_in_first_over}}}
        """);
}
