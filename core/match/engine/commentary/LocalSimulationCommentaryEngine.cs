/*
 * Turns the outcome of a ball, an over or an innings into one line of text. The methods for balls
 * choose a table by the batsman's hand, the bowler's style or the way he got out, and the dice
 * pick a line from it, by field segment where the table has segments. The summaries of overs and
 * innings build their text from an InningsState. The dice are the only shared state, so the
 * methods can be called in any order.
 */
namespace Vantrel.Core;

/// <summary>
/// Writes the commentary of the matches that no server tells. All of it is plain text: nothing in it, the names
/// included, is meant as markup. What there is nothing to say about gets an empty text.
/// </summary>
public sealed class LocalSimulationCommentaryEngine(Dice dice)
{
    /// <summary>
    /// A style other than "Spin" or "Seam" selects the empty table, for which Say returns an empty
    /// text.
    /// </summary>
    public string fourEventCommentary(
        MatchBattingRecord batting_record, MatchBowlingRecord bowling_record, int field_segment, bool is_lofty) =>
        Say(field_segment, (IsRightHanded(batting_record), bowling_record.getBowlingStyleShortForm(), is_lofty) switch
        {
            (true, "Spin", false) => FourLines.RightHandSpinGround,
            (true, "Spin", true) => FourLines.RightHandSpinLofted,
            (true, "Seam", false) => FourLines.RightHandSeamGround,
            (true, "Seam", true) => FourLines.RightHandSeamLofted,
            (false, "Spin", false) => FourLines.LeftHandSpinGround,
            (false, "Spin", true) => FourLines.LeftHandSpinLofted,
            (false, "Seam", false) => FourLines.LeftHandSeamGround,
            (false, "Seam", true) => FourLines.LeftHandSeamLofted,
            _ => [],
        });

    public string sixEventCommentary(
        MatchBattingRecord batting_record, MatchBowlingRecord bowling_record, int field_segment) =>
        Say(field_segment, (IsRightHanded(batting_record), bowling_record.getBowlingStyleShortForm()) switch
        {
            (true, "Spin") => SixLines.RightHandSpin,
            (true, "Seam") => SixLines.RightHandSeam,
            (false, "Spin") => SixLines.LeftHandSpin,
            (false, "Seam") => SixLines.LeftHandSeam,
            _ => [],
        });

    /// <summary>
    /// Only a catch in the field depends on the segment; the other dismissals pick from one flat
    /// list. Except for "CAUGHT", any style but "Spin" gets the seam lines.
    /// </summary>
    public string wicketEventCommentary(MatchBowlingRecord bowling_record, int field_segment, string mode_of_dismissal) =>
        (mode_of_dismissal, bowling_record.getBowlingStyleShortForm()) switch
        {
            ("CAUGHT", "Spin") => Say(field_segment, WicketLines.CaughtOffSpin),
            ("CAUGHT", "Seam") => Say(field_segment, WicketLines.CaughtOffSeam),
            ("LBW", "Spin") => dice.Pick(WicketLines.LegBeforeToSpin),
            ("LBW", _) => dice.Pick(WicketLines.LegBeforeToSeam),
            ("BOWLED", "Spin") => dice.Pick(WicketLines.BowledBySpin),
            ("BOWLED", _) => dice.Pick(WicketLines.BowledBySeam),
            ("CAUGHT_BEHIND", "Spin") => dice.Pick(WicketLines.CaughtBehindOffSpin),
            ("CAUGHT_BEHIND", _) => dice.Pick(WicketLines.CaughtBehindOffSeam),
            _ => "",
        };

    /// <summary>
    /// Segments count from 1 and the array from 0, so segment 3 reads segments[2]. Zero, negative
    /// or too large segments give an empty text.
    /// </summary>
    string Say(int field_segment, string[][] segments) =>
        field_segment >= 1 && field_segment <= segments.Length ? dice.Pick(segments[field_segment - 1]) : "";

    /// <summary>
    /// Any other style name, null included, counts as left-handed.
    /// </summary>
    static bool IsRightHanded(MatchBattingRecord record) => record.batting_style_name == "RHB";

    /// <summary>The summary of an over. The innings' last over gets none: its end is told instead.</summary>
    public static string overEndCommentary(
        InningsState innings, int current_over_runs_scored, int wickets_taken_in_current_over)
    {
        // These are the conditions under which inningsEndCommentary returns a text, so the two
        // never both speak for the same state. Change them together.
        if (innings.AreOversBowled || innings.IsTargetReached || innings.IsAllOut) return "";

        int runs = current_over_runs_scored, wickets = wickets_taken_in_current_over;
        string count = wickets switch { 2 => "Two", 3 => "Three", _ => $"{wickets}" };
        // The order matters: exact counts come before the wildcards that would swallow them. With
        // 7 runs and 2 wickets only the last arm fits: "7 Runs and Two wickets off this over".
        return (runs, wickets) switch
        {
            ( < 0, _) or (_, < 0) => "",
            (0, 0) => "Thats a Maiden over!",
            (1, 0) => "Just a single from this over",
            (_, 0) => $"{runs} Runs off this over",
            (0, 1) => "Thats a Wicket Maiden! Sensational stuff!",
            (1, 1) => "One Run and a wicket off this over",
            (_, 1) => $"{runs} Runs and a wicket off this over",
            (0, _) => $"Thats a {count} wicket Maiden! Sensational stuff!",
            (1, _) => $"One Run and {count} wickets off this over",
            _ => $"{runs} Runs and {count} wickets off this over",
        };
    }

    public string inningsEndCommentary(InningsState innings, string batting_team_name, string bowling_team_name)
    {
        bool first = dice.Between(0, 2) == 0;
        int score = innings.current_innings_total_score;

        // This comes first because a target can be reached in the last over. At 152 chasing 151
        // with all overs bowled, the next checks would praise the bowlers for defending it.
        if (innings.IsTargetReached)
            return first
                ? $"{batting_team_name} batsmen have chased down the target and have emerged victorious on the day"
                : $"Outstanding batting display by {batting_team_name} has given them a much deserved victory";
        if (!innings.AreOversBowled && !innings.IsAllOut) return "";
        if (innings.HasTarget)
            return first
                ? $"{bowling_team_name} bowlers stuck to their plan and have defended the target in style"
                : $"Clinical bowling performance by {bowling_team_name} has ensured another victory for the club";
        // A side bowled out in its final over gets this line too, not the all-out ones below.
        if (innings.AreOversBowled)
            return $"{batting_team_name} has managed to  score {score} and it is time for {bowling_team_name} to showcase their batting strength";
        return first
            ? $"Sensational bowling performance by {bowling_team_name} has put them in the driver’s seat. Let’s see what {batting_team_name} bowlers can do."
            : $"Too many loose shots and {batting_team_name} are bundled out for {score}";
    }
}
