namespace Vantrel.Stage.Tests;

public class FrameTimerTests
{
    [Fact]
    public void Stall_causes_no_long_frame_and_its_time_is_made_up_for()
    {
        const double Stall = 3;
        var clock = new Clock();
        var timer = new FrameTimer(framesPerSecond: 60, clock);
        double passed = 0;

        foreach (double seconds in (double[])[.016, .017, Stall, .016])
        {
            clock.Now += seconds;
            double step = timer.AdvanceFrame();
            Assert.InRange(step, .015, .06);
            passed += step;
        }
        // now nothing moves for a second, so nobody sees the time jump
        clock.Now += 1;
        passed += timer.AdvanceIdle();

        Assert.Equal(clock.Now, passed, tolerance: 1e-3);
    }

    sealed class Clock : TimeProvider
    {
        public double Now;
        public override long TimestampFrequency => 1_000_000;

        public override long GetTimestamp() => (long)(Now * TimestampFrequency);
    }
}
