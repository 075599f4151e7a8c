/*
 * Tests RouletteWheel on its own, then as the part of LocalCaptModeServer that decides balls. The
 * wheel divides the circle into ranges of whole degrees, each with a result, and StopRot turns the
 * place of the pointer into an outcome, asking the dice for the runs where there is no boundary or
 * wicket. In the match tests, the server and the test hold the same wheel object, so moving its
 * pointer sets what the next ball gives.
 */
namespace Vantrel.Core.Tests;

public class RouletteTests
{
    /// <summary>
    /// Yields eighteen wheels, three field settings times six sectors, each built only when the
    /// loop asks for it, and all sharing one dice.
    /// </summary>
    static IEnumerable<RouletteWheel> Wheels(bool first_match, Dice dice) =>
        from field in Enumerable.Range(1, 3)
        from sector in Enumerable.Range(1, 6)
        select new RouletteWheel(dice) { field_setting_type = field, selected_sector = sector, is_first_match = first_match };

    /// <summary>
    /// Both ends of a range belong to it, hence the + 1: from 0 to 29 makes 30 degrees.
    /// </summary>
    static int Degrees(RouletteWheel wheel, int result) =>
        wheel.Ranges.Where(range => range.result == result).Sum(range => range.end_angle - range.start_angle + 1);

    [Fact]
    public void Every_wheel_is_whole_and_a_new_managers_has_few_wickets()
    {
        foreach (bool first_match in new[] { false, true })
            foreach (var wheel in Wheels(first_match, new Dice(1)))
            {
                // Comparing sequences demands that the ranges come in ascending order and cover 0
                // to 359 without a gap or an overlap.
                Assert.Equal(Enumerable.Range(0, 360),
                    wheel.Ranges.SelectMany(range => Enumerable.Range(range.start_angle, range.end_angle - range.start_angle + 1)));
                Assert.Equal(30, Degrees(wheel, 6));
                Assert.InRange(Degrees(wheel, BallOutcome.Wicket), first_match ? 32 : 110, first_match ? 32 : 141);
            }
    }

    /// <summary>
    /// Whole turns in either direction must not matter: 360 + 102 is 462 and counts as 102, and
    /// -360 + 347.5 is -12.5 and counts as 347.5.
    /// </summary>
    [Theory]
    [InlineData(29.9f, 6)]
    [InlineData(42, BallOutcome.Wicket)]
    [InlineData(135.9f, 4)]
    [InlineData(360 + 102, 4)]
    [InlineData(-360 + 347.5f, BallOutcome.Wicket)]
    public void The_pointers_place_decides(float pointer_angle, int outcome)
    {
        var wheel = new RouletteWheel(new Dice(1)) { pointer_angle = pointer_angle };
        Assert.Equal(outcome, wheel.StopRot());
    }

    [Fact]
    public void A_wicket_that_may_not_fall_moves_the_pointer_on()
    {
        var wheel = new RouletteWheel(new Dice(1)) { pointer_angle = 50, force_no_wicket = true };
        // StopRot also changes the wheel here: the pointer starts at 50 and must come to rest
        // between 70 and 75.
        Assert.InRange(wheel.StopRot(), 0, 2);
        Assert.InRange(wheel.pointer_angle, 70, 75);
    }

    /// <summary>
    /// The draws sit on both sides of each limit. Normally up to 40 gives no run, up to 80 one, and
    /// more gives two. With make_user_win the order is reversed: up to 60 gives two, up to 85 one,
    /// and more none.
    /// </summary>
    [Theory]
    [InlineData(40, false, 0)]
    [InlineData(41, false, 1)]
    [InlineData(80, false, 1)]
    [InlineData(81, false, 2)]
    [InlineData(60, true, 2)]
    [InlineData(61, true, 1)]
    [InlineData(85, true, 1)]
    [InlineData(86, true, 0)]
    public void Without_a_boundary_the_dice_give_the_runs(int draw, bool make_user_win, int runs)
    {
        var wheel = new RouletteWheel(new LoadedDice(draw)) { pointer_angle = 359.9f, make_user_win = make_user_win };
        Assert.Equal(runs, wheel.StopRot());
    }

    sealed class LoadedDice(int draw) : Dice(0)
    {
        /// <summary>
        /// Ignores the bounds, so the wheel gets exactly the draw that the test names.
        /// </summary>
        public override int Between(int low, int high) => draw;
    }

    [Theory]
    [InlineData(9, 2, 23)]
    [InlineData(5, 5, 35)]
    [InlineData(2, 9, 39.97f)]
    public void The_stronger_the_bowler_the_faster_the_pointer(float bat_power, float ball_power, float speed) =>
        Assert.Equal(speed, new RouletteWheel(new Dice(1)).getSpeedValue(bat_power, ball_power), 0.01f);

    [Fact]
    public void Whole_matches_add_up_and_level_scores_are_a_tie()
    {
        var ends = new HashSet<string>();
        for (ulong seed = 0; seed < 400; seed++)
        {
            var match = MatchFixture.Create(101, 102, 101, 102, 103);
            var dice = new Dice(seed);
            var wheel = new RouletteWheel(dice);
            var server = LocalCaptModeServer.setup(match, 5, CaptainFixture.Context(seed), wheel);
            server.Play(_ =>
            {
                wheel.pointer_angle = 360 * dice.Part();
                wheel.is_auto_mode_enabled = dice.Chance(0.1f);
                return null;
            });
            ends.Add(Scorecards.Check(match));
            Assert.DoesNotContain(match.events, ball => ball.runs == BallOutcome.Roulette);
        }
        // The set keeps distinct ends only, so the 400 seeds must between them produce all three.
        Assert.Equal(3, ends.Count);
    }

    [Fact]
    public void A_ball_waits_for_the_wheel_and_is_decided_once()
    {
        var match = MatchFixture.Create(101, 102, 101, 102, 103);
        match.is_offline_match = true;
        var wheel = new RouletteWheel(new Dice(1)) { pointer_angle = 100, selected_sector = 4 };
        // Uses the first degree of the fifth range, which must be a four for the assertions below
        // to hold.
        wheel.pointer_angle = wheel.Ranges[4].start_angle;
        var server = LocalCaptModeServer.setup(match, 5, CaptainFixture.Context(1), wheel);

        MatchEvent? ball = null;
        while (ball == null)
        {
            var match_event = server.TakeEvent()!;
            if (match_event.event_type == "runs") ball = match_event;
            server.addInput(LocalCaptModeServerInput.createWithoutData(match_event));
            server.processInputs();
        }
        // The loop has already answered the ball, yet no event may follow until the wheel has
        // stopped.
        Assert.Null(server.TakeEvent());

        server.StopRot(ball);
        // The second stop must change nothing, and the innings counts the ball only on Enter.
        // Scored twice, the total would be 8 instead of 4.
        server.StopRot(ball);
        Assert.Equal(0, match.first_innings.total_balls);
        server.Enter(ball);
        Assert.Equal((4, 4, 4, 1), (ball.runs, ball.total, ball.field_segment, match.first_innings.total_balls));
        Assert.StartsWith("FOUR!", ball.commentary);
    }
}
