namespace Vantrel.Core;

/// <summary>What the engine has to know of a match to decide its next ball.</summary>
public struct BallSituation()
{
    public int run_scored_on_previous_ball = -1;

    /// <summary>Balls already bowled in the innings.</summary>
    public int total_ball_number;

    public bool is_user_bowling;

    /// <summary>Strength of the batsman on strike less that of the bowler.</summary>
    public double star_difference;

    public int current_innings_total_score;
    public int current_inning_wickets;
    public int max_no_of_wickets_allowed;

    /// <summary>The score of the side that batted first; 0 or less in the first innings.</summary>
    public int target_for_second_innings;

    public double current_strike_aggression_value = Aggression.Neutral;
    public double bowling_aggression = Aggression.Neutral;

    public bool is_first_innings;

    /// <summary>One of <see cref="EngineMode"/>; the 20-over match has none.</summary>
    public string match_type = EngineMode.Local;

    public bool make_user_win;
    public bool run_f5_automated_runs_script;

    /// <summary>The score that the first innings of the 20-over match is led towards; -1 leaves it alone.</summary>
    public int first_innings_expected_score = -1;

    /// <summary>A chase on the device is won or lost: where the ball would end it level, it brings something else.</summary>
    /// <param name="balls">Balls of a whole innings.</param>
    public readonly int PreventTie(int outcome, int balls)
    {
        int runs_to_level = target_for_second_innings - current_innings_total_score;
        if (target_for_second_innings <= 0) return outcome;

        bool last = total_ball_number == balls - 1;
        if (last && outcome == runs_to_level && outcome != BallOutcome.Wicket) return outcome == 6 ? 4 : 6;
        if (runs_to_level != 0) return outcome;

        bool last_wicket = current_inning_wickets == max_no_of_wickets_allowed - 1;
        return outcome == 2 || outcome == BallOutcome.Wicket && (last || last_wicket) ? 1 : outcome;
    }
}
