/*
 * Checks how FrameTimer turns real time into frame lengths, using a clock that moves only when a
 * test sets it.
 */
namespace Vantrel.Stage.Tests;

public class FrameTimerTests
{
    readonly Clock clock = new();
    readonly FrameTimer timer;

    public FrameTimerTests() => timer = new(framesPerSecond: 60, clock);

    [Fact]
    public void Frame_lasts_as_long_as_real_time_has_passed()
    {
        clock.Now += .017;
        Assert.Equal(.017, timer.AdvanceFrame(), tolerance: 1e-3);
    }

    /// <summary>After a stall, nothing on the screen should jump.</summary>
    [Fact]
    public void Frames_after_a_stall_are_short()
    {
        clock.Now += 3;
        // The 3 seconds are cut to a short frame, and the next frame doesn't make up for them.
        Assert.InRange(timer.AdvanceFrame(), .015, .06);

        clock.Now += .017;
        Assert.Equal(.017, timer.AdvanceFrame(), tolerance: 1e-3);
    }

    /// <summary>While nothing moves, nobody sees a jump in time.</summary>
    [Fact]
    public void Time_lost_in_a_stall_is_made_up_for_while_nothing_moves()
    {
        clock.Now += 3;
        double stalledFrame = timer.AdvanceFrame();

        clock.Now += 1;
        double idleTime = timer.AdvanceIdle();

        // The idle call returns its own second plus what the stalled frame left out, so no time is
        // lost.
        Assert.Equal(3 + 1, stalledFrame + idleTime, tolerance: 1e-3);
    }

    sealed class Clock : TimeProvider
    {
        public double Now;
        public override long TimestampFrequency => 1_000_000;

        /// <summary>
        /// Counts whole microseconds, far finer than the tolerance of a millisecond.
        /// </summary>
        public override long GetTimestamp() => (long)(Now * TimestampFrequency);
    }
}
