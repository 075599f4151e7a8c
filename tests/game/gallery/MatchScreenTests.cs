/*
 * Spins the wheel once and waits up to 20 seconds for 3.4 overs to become 3.5.
 */
namespace Vantrel.Game.Tests;

public class MatchScreenTests
{
    [Fact]
    public void A_spin_of_the_wheel_plays_a_ball_that_counts()
    {
        var play = new Play(new MatchWheelScreen());
        play.See("3.4 overs");
        play.Tap("Spin");
        play.Until(() => play.Says("3.5 overs"), seconds: 20);
    }
}
