/*
 * Produces the outcome of one ball per call, for five-over matches in runScoredPerball and for
 * 20-over matches in runScoredPerBallForArena. Both start from a weighted draw, which later steps
 * may replace when the user is meant to win or a script is running. Those steps compare the run
 * rate so far with the rate still needed for a target, and raise or lower the runs accordingly.
 * The order matters, as each step works on the result of the one before. The five-over target is
 * the only state kept between calls, so the same instance has to serve both innings.
 */
namespace Vantrel.Core;

/// <summary>
/// Decides the balls of the matches that are played on the device: it draws each from <see cref="BallWeights"/>, and
/// steers the first matches of a new manager towards a close win. An engine serves one match.
/// </summary>
public sealed class LocalSimulationMatchEngine(Dice dice)
{
    static readonly int[] userTargets = [55, 59, 61, 62], opponentTargets = [24, 26, 28, 30];

    /// <summary>
    /// Stays -1 until a target is drawn; after that the value is kept for the second innings too.
    /// </summary>
    int first_innings_target = -1;

    public static string f5MatchTypeNameForEngine(bool has_completed_tutorial, int count_of_completed_f5_matches_by_user) =>
        (has_completed_tutorial, count_of_completed_f5_matches_by_user) switch
        {
            (false, _) => EngineMode.Tutorial,
            (_, 0) => EngineMode.FirstWorldTourMatch,
            (_, 1) => EngineMode.SecondWorldTourMatch,
            _ => EngineMode.Local,
        };

    /// <summary>The chances of a boundary and of a wicket in percent, as the aggression panel shows them.</summary>
    public static (double six_and_four_prob, double wicket_prob) getWicketAndBoundaryProbability(
        double star_difference, double aggression_value)
    {
        // The clamp affects only the figures returned here: an ultra-defensive batsman between
        // equal sides has a wicket share of 0 but is shown 2.
        var weights = BallWeights.Of(star_difference, aggression_value);
        return (Math.Clamp(weights.prob_4_and_6, 2, 50), Math.Clamp(weights.prob_w, 2, 50));
    }

    /// <summary>Decides a ball of a five-over match.</summary>
    public int runScoredPerball(in BallSituation ball)
    {
        const int balls = 30;
        if (ball.make_user_win && first_innings_target == -1) generateTagret(ball.is_user_bowling, ball.is_first_innings);

        double aggression = ball.is_user_bowling ? ball.bowling_aggression : ball.current_strike_aggression_value;
        int outcome = BallWeights.Of(ball.star_difference, aggression)
            .getRunsScoredOnCurrentBall(dice, ball.run_scored_on_previous_ball);

        // For the user's first 12 balls in this mode, a wicket becomes a single.
        if (outcome == BallOutcome.Wicket && !ball.is_user_bowling && ball.total_ball_number < 12
            && ball.match_type == EngineMode.FirstWorldTourMatch) outcome = 1;
        if (ball.make_user_win && ball.total_ball_number is >= 7 and < balls) outcome = Steer(outcome, ball);
        // The script discards the draw and the steering, but the two steps below still apply to
        // its value.
        if (ball.run_f5_automated_runs_script) outcome = ScriptedInnings.FiveOvers[ball.total_ball_number];
        // Runs after Steer and so overrules it. With the user batting, a wicket never gets past
        // this step.
        if (ball.make_user_win) outcome = ball.is_user_bowling ? KeepOpponentInReach(outcome, ball) : KeepWicket(outcome);
        return ball.PreventTie(outcome, balls);
    }

    /// <summary>Decides a ball of the 20-over match that a new manager plays first.</summary>
    public int runScoredPerBallForArena(in BallSituation ball)
    {
        const int balls = 120;
        if (ball.run_f5_automated_runs_script) return ScriptedInnings.TwentyOvers[ball.total_ball_number];

        // Positive values favour the batting side. A match the user should win ignores the stars,
        // while otherwise the opponent's batsmen get 3.1 extra, which lifts equal sides from band
        // 0 to band 1.
        double advantage = (ball.make_user_win, ball.is_user_bowling) switch
        {
            (true, true) => -4,
            (true, false) => 4,
            (false, true) => ball.star_difference + 3.1,
            (false, false) => ball.star_difference,
        };
        int band = advantage switch { > 10 => 2, > 3 => 1, > -3 => 0, > -9 => -1, _ => -2 };
        int outcome = BallWeights.Of(band, Aggression.Defensive)
            .getRunsScoredOnCurrentBall(dice, ball.run_scored_on_previous_ball);

        if (ball.first_innings_expected_score != -1 && ball.is_user_bowling && ball.make_user_win
            && ball.total_ball_number != balls)
        {
            // With no wicket down the draw would have to equal -1, so the first wicket is never
            // turned into a single here.
            if (outcome == BallOutcome.Wicket
                && dice.Between(0, ball.current_inning_wickets + 2) == ball.current_inning_wickets - 1) outcome = 1;
            outcome = HoldBack(outcome, RunRates(outcome, ball, ball.first_innings_expected_score, balls));
        }
        return ball.PreventTie(outcome, balls);
    }

    /// <summary>Draws the score that both innings are led towards.</summary>
    void generateTagret(bool is_user_bowling, bool is_first_innings)
    {
        if (is_first_innings) first_innings_target = dice.Pick(is_user_bowling ? opponentTargets : userTargets);
    }

    /// <summary>
    /// Past the bowling case, the farther the user's side lags behind the required rate, the higher
    /// the degree of the buff. A buff replaces the draw instead of adding to it, so a six can turn
    /// into a four.
    /// </summary>
    int Steer(int outcome, in BallSituation ball)
    {
        var (current, required) = RunRates(outcome, ball, first_innings_target, balls: 30);
        if (ball.is_user_bowling) return HoldBack(outcome, (current, required));

        if (outcome != BallOutcome.Wicket)
            return current < 0.55 * required ? buffRuns(3)
                : current < 0.9 * required ? buffRuns(2)
                : current < 1.3 * required ? buffRuns(1)
                : outcome;

        int wickets = ball.current_inning_wickets;
        // A wicket is reconsidered with four down at any time, or with three or more down up to
        // ball number 21. It then becomes at least a single.
        if (wickets != 4 && (wickets < 3 || ball.total_ball_number > 21)) return outcome;
        return current < 0.65 * required ? buffRuns(3)
            : current < required ? buffRuns(2)
            : current < 1.3 * required ? buffRuns(1)
            : 1;
    }

    /// <summary>
    /// A wicket is replaced as well when the rate is too high. Once the target is reached the
    /// required rate is 0, so any runs on the board lead to the strongest nerf.
    /// </summary>
    int HoldBack(int outcome, (double current, double required) rate) =>
        rate.current > 1.5 * rate.required ? nerfRuns(3)
        : rate.current > 1.3 * rate.required ? nerfRuns(2)
        : rate.current > rate.required ? nerfRuns(1)
        : outcome;

    /// <summary>Runs an over, so far and still to come, once the ball with this outcome has been bowled.</summary>
    static (double current, double required) RunRates(int outcome, in BallSituation ball, int target, int balls)
    {
        // total_ball_number counts the balls before this one. With a target of 60, 20 runs after
        // 12 balls and a dot now, the rates are 120 / 13 = 9.2 and 240 / 17 = 14.1, so Steer picks
        // degree 2, a four.
        int runs = ball.current_innings_total_score + (outcome == BallOutcome.Wicket ? 0 : outcome);
        int bowled = ball.total_ball_number + 1, left = balls - bowled, needed = target - runs;
        return (6.0 * runs / bowled, needed > 0 && left > 0 ? 6.0 * needed / left : 0);
    }

    int nerfRuns(int degree_nerf) => degree_nerf switch { 1 => 2, 2 => 1, _ => dice.Between(0, 2) };

    int buffRuns(int degree_buff) => degree_buff switch { 1 => dice.Between(0, 4) < 3 ? 2 : 4, 2 => 4, _ => 6 };

    int KeepOpponentInReach(int outcome, in BallSituation ball)
    {
        // Avoids dividing by zero on the first ball. The rate leaves out the present outcome: 8
        // runs from 8 balls is 6.0, below 7.2, so the ball becomes a four even if a wicket was
        // drawn.
        if (ball.total_ball_number == 0) return outcome;
        double rate = 6.0 * ball.current_innings_total_score / ball.total_ball_number;
        return rate > 9.6 ? dice.Between(0, 2) : rate < 7.2 ? 4 : outcome;
    }

    static int KeepWicket(int outcome) => outcome == BallOutcome.Wicket ? 2 : outcome;
}
