namespace Vantrel.Stage.Tests;

public class FrameTimerTests
{
    /// <summary>
    /// After a stall, animations don't jump. The missing time passes later, while nothing moves, so nobody sees it.
    /// </summary>
    [Fact]
    public void Stall_causes_no_long_frame_and_its_time_is_made_up_for()
    {
        const double Stall = 3;
        var clock = new Clock();
        var timer = new FrameTimer(framesPerSecond: 60, clock);
        double passedTime = 0;

        foreach (double secondsSinceLastFrame in (double[])[.016, .017, Stall, .016])
        {
            clock.Now += secondsSinceLastFrame;
            double step = timer.AdvanceFrame();
            Assert.InRange(step, .015, .06);
            passedTime += step;
        }
        Assert.True(passedTime < Stall);

        // for a second, nothing moves, so this step may be as long as necessary to catch up with the clock
        clock.Now += 1;
        passedTime += timer.AdvanceIdle();

        Assert.Equal(clock.Now, passedTime, tolerance: 1e-3);
    }

    sealed class Clock : TimeProvider
    {
        public double Now;
        public override long TimestampFrequency => 1_000_000;

        public override long GetTimestamp() => (long)(Now * TimestampFrequency);
    }
}
