/*
 * Bats with the wheel that decides each ball, and checks that the outcome matches what the pointer
 * showed and where the manager aimed. The constructor gets through the toss, choosing to bat, and
 * waits for the wheel's panel. Balls counts the first innings, so each test can tell when its ball
 * has been played.
 */
using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class WheelTests
{
    readonly Play play = new(new SampleMatch(roulette: true));

    public WheelTests()
    {
        play.Tap("Heads");
        play.Tap("Bat");
        play.Until(() => Panel != null, 60);
    }

    MatchClient Client => play.Match();
    WheelPanel? Panel => play.Screen.FindDeep<WheelPanel>();
    int Balls => Client.match.first_innings.total_balls;

    [Fact]
    public void It_brings_what_stands_under_the_pointer_where_the_manager_aims()
    {
        var wheel = Client.Wheel!;
        play.Press(Key.Right);
        Assert.Equal(2, wheel.selected_sector);
        var ground = play.Screen.FindDeep<Ground>()!.OnScreen;
        play.Tap(new SKPoint(ground.Left + 120, ground.MidY));
        int aimed = wheel.selected_sector;
        Assert.NotEqual(2, aimed);

        // the first part of every wheel is a six
        play.Until(() => Panel!.Wheel.Spin.Enabled && wheel.pointer_angle % 360 is > 2 and < 20, 60);
        // The pointer keeps turning, so Enter must follow while it is still in the range awaited
        // above. The remainder by 360 makes an angle of 370 count as 10.
        play.Press(Key.Enter);
        play.Until(() => Balls == 1, 20);
        var ball = Client.match.getLastBallEvent()!;
        Assert.Equal((6, aimed), (ball.runs, ball.field_segment));
    }

    [Fact]
    public void It_is_seen_to_turn_on_from_a_wicket_that_may_not_fall()
    {
        var (wheel, face) = (Client.Wheel!, Panel!.Wheel);
        play.Until(() => face.Spin.Enabled);
        (wheel.force_no_wicket, wheel.pointer_angle) = (true, 190);
        play.Press(Key.Enter);
        play.Wait(.4);
        // With wickets ruled out, the pointer set to 190 has to be seen moving on to the part
        // named 0-2, and the ball must then bring no more than two runs.
        Assert.Equal("0-2", face.Pointed.Name);
        play.Until(() => Balls == 1, 20);
        Assert.InRange(Client.match.getLastBallEvent()!.runs, 0, 2);
    }

    [Fact]
    public void It_stops_by_itself_after_a_last_call()
    {
        play.Wait(19);
        // No countdown shows after 19 seconds, but one does after 22. The ball then follows
        // without any key.
        Assert.Null(Panel!.FindDeep<CountdownImageController>(countdown => countdown.Shown));
        play.Wait(3);
        Assert.NotNull(Panel!.FindDeep<CountdownImageController>(countdown => countdown.Shown));
        play.Until(() => Balls == 1, 20);
    }

    [Fact]
    public void Left_alone_the_batsmen_play_from_the_next_ball_on()
    {
        play.Tap("Auto");
        play.Until(() => Panel!.Wheel.Spin.Enabled);
        // Auto doesn't take over the ball at hand, which still has to be spun. The later ones come
        // without a panel.
        play.Tap(Panel!.Wheel.Spin);
        play.Until(() => Balls > 2, 40);
        Assert.Null(Panel);
    }
}
