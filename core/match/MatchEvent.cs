using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>One step of a match: a ball, a marker such as the end of an over, or a question to the manager.</summary>
public sealed class MatchEvent
{
    public long id;
    public string event_type = "";
    public int inning;
    public int over = -1;
    public int ball = -1;

    /// <summary>Runs of the ball; -1 and -99 mean that the event has none, -2 that the roulette wheel decides.</summary>
    public int runs = -1;
    public int bowler_id;
    public int batsman_id;
    public string commentary = "";
    public string mode_of_dismissal = "";

    /// <summary>Only with a "partnership" event.</summary>
    public Partnership? partnership;

    /// <summary>Runs of the innings after the event.</summary>
    public int total;
    public int wickets;
    public float ball_power;
    public float bat_power;
    public int wides;
    public int runs_saved;
    public int misfield_runs;

    /// <summary>-99 means none.</summary>
    public int byes;
    public int dropped_catch;
    public int run_out_fielder_id;
    public int runout_batsman_id;
    public double over_ball;
    public int onb_batsman_index;
    public string runs_string = "";
    public string bowler_name = "";
    public string batsman_name = "";
    public string catcher_name = "";

    /// <summary>Null for a ball on which no trait worked.</summary>
    public MatchEventCharacteristicsData? player_characteristics;

    /// <summary>Null for a ball on which no team boost worked.</summary>
    public TeamBoost? team_boost;
    public int left_right_effect;
    public int field_segment;
    public bool is_lofty;
    public int bounces_count;
    public float shot_power;
    public float trajectory_time;
    public int time_allocated;

    /// <summary>The choice that holds when the manager makes none.</summary>
    public Bundle default_choice_data { get => field ??= new(); set; }

    /// <summary>A ball that counts; a wide doesn't.</summary>
    public bool IsBall() => event_type is "runs" or "out";

    /// <summary>Anything that has been bowled, a wide too.</summary>
    public bool IsDelivery() => IsBall() || event_type == "wide";

    internal bool IsRunOut() => run_out_fielder_id != 0;

    /// <summary>The batsman himself is out, not run out.</summary>
    internal bool IsDismissal() => event_type == "out" && !IsRunOut();

    internal int RunsOffTheBat() => runs < 0 ? 0 : runs - Math.Max(0, byes);

    /// <summary>The text to show. The summary of an over arrives as a table, whose markup goes.</summary>
    public string getCommentaryText()
    {
        if (event_type == "post_over")
            commentary = commentary
                .Replace("""<table cellspacing="0" border="0"><tr><td>""", "")
                .Replace("</td></tr></table>", "")
                .Replace("</tr><tr>", "<br />")
                .Replace("</td><td>", " ");
        else if (commentary == "") return " ";
        return commentary.Replace("&#039;", "'");
    }

    /// <summary>The event's symbol among the balls of the over, or null for one that has none.</summary>
    public string? getSummaryRepresentation() => event_type switch
    {
        "inning_break" => "xxx",
        "post_over" => "#",
        "out" => "W",
        "wide" => "wd",
        "runs" => runs == -99 ? "0" : $"{runs}",
        _ => null,
    };

    public string getBackgroundColor() =>
        runout_batsman_id != 0 ? MatchColors.Loud : MatchColors.Background(event_type, runs);

    public string getTextColor() => MatchColors.Text(getBackgroundColor());

    public string getBallTextColor() =>
        runs_saved > 0 ? MatchColors.RunsSaved
        : misfield_runs > 0 || wides > 0 || byes > 0 ? MatchColors.Extras
        : dropped_catch >= 1 ? MatchColors.DroppedCatch
        : "";
}

/// <summary>The traits that worked on a ball.</summary>
public sealed class MatchEventCharacteristicsData
{
    public List<SkillSubDescription> batting = [];
    public List<SkillSubDescription> bowling = [];
}
