/*
 * Keeps one batsman's figures up to date as the events of an innings are applied to it.
 * setAsPlaying brings him in, handleBallEvent adds each ball he faces, and handleRunoutEvent
 * closes the record when he is run out. MatchInning finds the men at the crease by
 * currently_batting and is_on_strike, so both flags must follow the play. encodeToJSON writes the
 * totals for the match result.
 */
namespace Vantrel.Core;

/// <summary>A batsman's line on the scorecard of an innings, and his strength at the moment.</summary>
public sealed class MatchBattingRecord
{
    public int player_id;

    /// <summary>Counted from 1.</summary>
    public int batting_position;
    public string player_name = "";
    public string mode_of_dismissal = "";
    public int runs_scored;
    public int balls_faced;
    public int fours;
    public int sixes;

    /// <summary>Stars for the current ball.</summary>
    public float bat_power = -1;
    public bool currently_batting;
    public bool yet_to_bat = true;
    public int form_level;
    public int fitness_level;
    public int experience_level;
    public string batting_style_name = "";
    public string batting_style_full_name = "";
    public int stars;
    public float batting_vs_seam_stars;
    public float batting_vs_spin_stars;
    public string form_skill = "";
    public string fitness_skill = "";
    public string experience_skill = "";

    // boosts are percentages
    public int form_boost;
    public int fitness_boost;
    public int experience_boost;
    public int batting_pitch_boost;
    public string player_full_name = "";
    public bool is_on_strike;

    /// <summary>0 to 4, 2 is neutral.</summary>
    public float aggression_level = -1;

    /// <summary>By field segment, which counts from 1.</summary>
    public List<int> runs_scored_per_field_segment = [0, 0, 0, 0, 0, 0];
    public int elixer_boost;

    public string displayName(int inning_captain_id, int inning_wicket_keeper_id) =>
        player_name
        + (player_id == inning_captain_id ? " (c)" : "")
        + (player_id == inning_wicket_keeper_id ? " (wk)" : "");

    /// <summary>
    /// Takes what precedes the first space. Without a space IndexOf gives -1, which Max turns into
    /// 0, so the result is empty.
    /// </summary>
    public string getFirstName() => player_name[..Math.Max(0, player_name.IndexOf(' '))];

    public string getLastName() => Player.getLastName(player_name);

    /// <summary>
    /// A style without "left" in it, an empty one included, counts as right-handed.
    /// </summary>
    public string getBattingStyleShortForm() =>
        batting_style_full_name.Contains("left", StringComparison.OrdinalIgnoreCase) ? "LHB" : "RHB";

    public void setAsPlaying()
    {
        currently_batting = true;
        yet_to_bat = false;
    }

    public void handleBallEvent(MatchEvent match_event)
    {
        // Runs of 4 with 4 byes give him 0 and no four; a negative value, meaning no runs, also
        // gives 0.
        int runs = match_event.RunsOffTheBat();
        balls_faced++;
        runs_scored += runs;
        if (runs == 4) fours++;
        if (runs == 6) sixes++;
        bat_power = match_event.bat_power;

        bool is_out = match_event.IsDismissal();
        // Must come before DismissalText, which reads currently_batting to choose between "not
        // out" and an empty text.
        if (is_out) currently_batting = is_on_strike = false;
        // A run out can concern the other batsman, so its text is left to handleRunoutEvent.
        if (!match_event.IsRunOut()) mode_of_dismissal = DismissalText(match_event, is_out);
    }

    public void handleRunoutEvent(MatchEvent match_event)
    {
        currently_batting = false;
        mode_of_dismissal = match_event.mode_of_dismissal;
    }

    /// <summary>
    /// A mode such as "CAUGHT" on a ball without a dismissal fails its guard and reaches the last
    /// arm, which returns it unchanged.
    /// </summary>
    string DismissalText(MatchEvent ball, bool is_out) => ball.mode_of_dismissal switch
    {
        "CAUGHT" when is_out => $"c {ball.catcher_name} b {ball.bowler_name}",
        "CAUGHT_BEHIND" when is_out => $"c(wk) {ball.catcher_name} b {ball.bowler_name}",
        "LBW" when is_out => $"lbw {ball.bowler_name}",
        "BOWLED" when is_out => $"b {ball.bowler_name}",
        "" => currently_batting ? "not out" : "",
        var text => text,
    };

    /// <summary>The line in the form in which the result of a match is reported.</summary>
    public string encodeToJSON() =>
        $$"""
        {"player_id":{{player_id}},"runs_scored":{{runs_scored}},"balls_faced":{{balls_faced}},"fours_hit":{{fours}},"sixes_hit":{{sixes}},"batting_status":{{(currently_batting ? 1 : 2)}}}
        """;
}
