/*
 * Tests the engine that decides the outcome of a ball from a BallSituation. For single balls, Play
 * loads the dice with draws that lead to a known outcome and shows whether the engine keeps it or
 * changes it to suit the match. For whole innings, PlayInnings feeds each outcome back into the
 * situation, as the engine relies on its caller for score, wickets and previous ball. Tests with
 * real dice fix the seeds, so their results can be repeated.
 */
namespace Vantrel.Core.Tests;

public class LocalSimulationMatchEngineTests
{
    const int Wicket = BallOutcome.Wicket;

    // draws that bring each outcome with equal stars
    static readonly Dictionary<int, int[]> drawsFor = new()
    {
        [0] = [30], [1] = [50], [2] = [70], [4] = [99, 1], [6] = [99, 99], [Wicket] = [1],
    };

    /// <summary>
    /// Returns what the engine makes of the drawn outcome. The furtherDraws are those it needs when
    /// it draws again, and the test fails if any draw is left over.
    /// </summary>
    static int Play(int drawn, BallSituation ball, params int[] furtherDraws)
    {
        var dice = new LoadedDice([.. drawsFor[drawn], .. furtherDraws]);
        ball.max_no_of_wickets_allowed = 5;
        int outcome = new LocalSimulationMatchEngine(dice).runScoredPerball(ball);
        Assert.True(dice.AreUsedUp);
        return outcome;
    }

    /// <summary>
    /// An unfinished tutorial decides the mode whatever the number of matches. After it, 0 and 1
    /// matches have modes of their own, and 2 gives the local one.
    /// </summary>
    [Theory]
    [InlineData(false, 0, EngineMode.Tutorial)]
    [InlineData(false, 7, EngineMode.Tutorial)]
    [InlineData(true, 0, EngineMode.FirstWorldTourMatch)]
    [InlineData(true, 1, EngineMode.SecondWorldTourMatch)]
    [InlineData(true, 2, EngineMode.Local)]
    public void The_mode_follows_the_managers_progress(bool has_completed_tutorial, int matches, string mode) =>
        Assert.Equal(mode, LocalSimulationMatchEngine.f5MatchTypeNameForEngine(has_completed_tutorial, matches));

    /// <summary>
    /// The pair holds the boundary chance first and the wicket chance second: more stars raise the
    /// first and lower the second. Neither falls below 2 in these cases, even with a large
    /// difference in stars.
    /// </summary>
    [Fact]
    public void The_aggression_panel_never_shows_certainty()
    {
        Assert.Equal((20, 10), LocalSimulationMatchEngine.getWicketAndBoundaryProbability(0, Aggression.Neutral));
        Assert.Equal((35, 2), LocalSimulationMatchEngine.getWicketAndBoundaryProbability(10, Aggression.Neutral));
        Assert.Equal((2, 50), LocalSimulationMatchEngine.getWicketAndBoundaryProbability(-18, Aggression.UltraAggressive));
    }

    /// <summary>
    /// The target is the first side's total, so 40 is level and 41 wins. On ball 29, the last of
    /// 30, a single from 39 becomes a six. With the scores already level, a two becomes the single
    /// that is enough, and a wicket becomes a single if it would be the fifth; as the fourth it
    /// stands. Reaching 40 on ball 12 is allowed, because more balls follow.
    /// </summary>
    [Theory]
    [InlineData(29, 39, 0, 1, 6)]      // would be level after the last ball: the chase is won
    [InlineData(29, 34, 0, 6, 4)]      // or lost
    [InlineData(29, 40, 0, 0, 6)]
    [InlineData(29, 40, 0, Wicket, 1)]
    [InlineData(29, 33, 0, Wicket, Wicket)]
    [InlineData(12, 40, 0, 2, 1)]
    [InlineData(12, 40, 3, Wicket, Wicket)]
    [InlineData(12, 40, 4, Wicket, 1)]
    [InlineData(12, 38, 0, 2, 2)]
    public void A_chase_of_40_never_ends_level(int ball, int score, int wickets, int drawn, int outcome) =>
        Assert.Equal(outcome, Play(drawn, new()
        {
            total_ball_number = ball, current_innings_total_score = score, current_inning_wickets = wickets,
            target_for_second_innings = 40,
        }));

    /// <summary>
    /// Balls count from 0, so 11 is the last ball of the second over, where a wicket turns into a
    /// single. From ball 12 the wicket stands, and when the user bowls it stands from the first
    /// ball.
    /// </summary>
    [Fact]
    public void The_users_first_batsmen_survive_two_overs()
    {
        var ball = new BallSituation { match_type = EngineMode.FirstWorldTourMatch, total_ball_number = 11 };
        Assert.Equal(1, Play(Wicket, ball));
        ball.total_ball_number = 12;
        Assert.Equal(Wicket, Play(Wicket, ball));
        Assert.Equal(Wicket, Play(Wicket, new() { match_type = EngineMode.FirstWorldTourMatch, is_user_bowling = true }));
    }

    /// <summary>
    /// The rate comes from the balls already bowled: 3 runs off 5 balls are 3.6 an over. At that
    /// rate a wicket becomes a four, to keep the opponent in the game. At 8.4 it stands, and at
    /// 10.8 a six is cut to a single with the help of one more draw.
    /// </summary>
    [Theory]
    [InlineData(5, 3, Wicket, 4)]      // 3.6 an over
    [InlineData(5, 7, Wicket, Wicket)] // 8.4
    [InlineData(5, 9, 6, 1, 1)]        // 10.8
    public void A_user_who_must_win_keeps_the_opponent_within_reach(int ball, int score, int drawn, int outcome, params int[] draws) =>
        Assert.Equal(outcome, Play(drawn, new()
        {
            make_user_win = true, is_user_bowling = true, total_ball_number = ball, current_innings_total_score = score,
        }, draws));

    [Fact]
    public void A_user_who_must_win_scores_more_than_he_concedes_and_never_gets_out()
    {
        for (ulong seed = 0; seed < 200; seed++)
        {
            var engine = new LocalSimulationMatchEngine(new Dice(seed));
            var (own, lost) = PlayInnings(engine, new() { make_user_win = true, is_first_innings = true });
            // The user's own total is the target here, and the opponent must stay below it; a
            // level score would fail the test.
            var (conceded, _) = PlayInnings(engine, new() { make_user_win = true, is_user_bowling = true, target_for_second_innings = own });
            Assert.Equal(0, lost);
            Assert.True(conceded < own, $"{own} against {conceded} with seed {seed}");
        }
    }

    /// <summary>
    /// Compares sums over the same number of balls, so they need no division. The wide margins,
    /// such as 1.3 times the boundaries, check the direction and rough size of each effect, not
    /// exact chances.
    /// </summary>
    [Fact]
    public void Stars_and_aggression_change_what_an_innings_brings()
    {
        var even = Average(0, Aggression.Neutral);
        var better = Average(4, Aggression.Neutral);
        var bolder = Average(0, Aggression.UltraAggressive);
        var timid = Average(0, Aggression.Defensive);

        Assert.True(better.runs > 1.1 * even.runs && better.wickets < 0.6 * even.wickets);
        Assert.True(bolder.boundaries > 1.3 * even.boundaries && bolder.wickets > 1.3 * even.wickets);
        Assert.True(timid.boundaries < 0.7 * even.boundaries && timid.wickets < 0.7 * even.wickets);

        static (double runs, double wickets, double boundaries) Average(double stars, double aggression)
        {
            // Each call starts with the same seed. The situation is new for each ball except for
            // the previous outcome, which is -1 before the first, so neither score nor wickets
            // influence the result.
            var engine = new LocalSimulationMatchEngine(new Dice(7));
            var outcomes = new int[20_000];
            for (int i = 0; i < outcomes.Length; i++)
                outcomes[i] = engine.runScoredPerball(new()
                {
                    run_scored_on_previous_ball = i > 0 ? outcomes[i - 1] : -1,
                    star_difference = stars, current_strike_aggression_value = aggression,
                });
            // Wicket is a number above the possible runs, so it has to be filtered out before the
            // sum.
            return (outcomes.Where(runs => runs < Wicket).Sum(), outcomes.Count(runs => runs == Wicket), outcomes.Count(runs => runs is 4 or 6));
        }
    }

    [Fact]
    public void Scripted_innings_are_the_same_whatever_the_dice_say()
    {
        // The totals are exact because the script, not the dice, supplies the outcomes. The first
        // call uses the default of five overs and the second asks for 20.
        var engine = new LocalSimulationMatchEngine(new Dice(3));
        Assert.Equal((48, 2), PlayInnings(engine, new() { run_f5_automated_runs_script = true }));
        Assert.Equal((217, 1), PlayInnings(engine, new() { run_f5_automated_runs_script = true }, overs: 20));
    }

    [Fact]
    public void The_opponents_20_overs_are_led_towards_the_expected_score()
    {
        foreach (int score in (int[])[60, 100])
        {
            var innings = new BallSituation
            {
                is_user_bowling = true, make_user_win = true, first_innings_expected_score = score, max_no_of_wickets_allowed = 10,
            };
            // A single innings may stray, so the average of 100 seeds is tested: 48 to 72 for an
            // expected 60, and 80 to 120 for 100.
            var totals = Enumerable.Range(0, 100).Select(seed => PlayInnings(new(new Dice((ulong)seed)), innings, overs: 20).runs);
            Assert.InRange(totals.Average(), 0.8 * score, 1.2 * score);
        }
    }

    /// <summary>
    /// Plays from the ball number in the situation to the end of the overs and returns the runs and
    /// wickets. Five overs go through runScoredPerball, any other number through
    /// runScoredPerBallForArena.
    /// </summary>
    static (int runs, int wickets) PlayInnings(LocalSimulationMatchEngine engine, BallSituation ball, int overs = 5)
    {
        // A limit of 0 means that the caller set none, and five wickets are then allowed.
        if (ball.max_no_of_wickets_allowed == 0) ball.max_no_of_wickets_allowed = 5;
        for (; ball.total_ball_number < overs * 6; ball.total_ball_number++)
        {
            int outcome = overs == 5 ? engine.runScoredPerball(ball) : engine.runScoredPerBallForArena(ball);
            // A wicket is counted and not added, or its number would end up in the score.
            if (outcome == Wicket) ball.current_inning_wickets++;
            else ball.current_innings_total_score += outcome;
            // The engine looks at the previous outcome when it decides the next ball, so this has
            // to be set before the loop goes on.
            ball.run_scored_on_previous_ball = outcome;
            if (ball.current_inning_wickets == ball.max_no_of_wickets_allowed) break;
            // A target of 0 means that there is no chase. Otherwise the innings stops once the
            // target is passed, not when it is merely reached.
            if (ball.target_for_second_innings > 0 && ball.current_innings_total_score > ball.target_for_second_innings) break;
        }
        return (ball.current_innings_total_score, ball.current_inning_wickets);
    }
}
