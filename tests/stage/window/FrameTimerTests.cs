namespace Vantrel.Stage.Tests;

public class FrameTimerTests
{
    [Fact]
    public void Stall_causes_no_long_frame_and_its_time_is_made_up_for()
    {
        var clock = new Clock();
        var timer = new FrameTimer(60, clock);
        double passed = 0;
        foreach (double seconds in (double[])[.016, .017, 3, .016])
        {
            clock.Now += seconds;
            double step = timer.AdvanceFrame();
            Assert.InRange(step, .015, .06);
            passed += step;
        }
        clock.Now += 1;
        Assert.Equal(clock.Now, passed + timer.AdvanceIdle(), 1e-3);
    }

    sealed class Clock : TimeProvider
    {
        public double Now;
        public override long TimestampFrequency => 1_000_000;

        public override long GetTimestamp() => (long)(Now * TimestampFrequency);
    }
}
