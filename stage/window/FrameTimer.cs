namespace Vantrel.Stage;

/// <summary>Determines when the next frame is due, and how much time passes in it.</summary>
sealed class FrameTimer(double framesPerSecond, TimeProvider time)
{
    /// <summary>
    /// The maximum number of seconds that can pass in one frame, so that nothing jumps after a stall.
    /// </summary>
    const double MaxStep = .05;

    readonly double interval = 1 / framesPerSecond;
    readonly long start = time.GetTimestamp();
    double last,
        due;

    /// <summary>
    /// How many seconds the screen has fallen behind real time in stalls. The next <see cref="AdvanceIdle"/> makes up
    /// for them.
    /// </summary>
    public double Lag { get; private set; }

    double Now => time.GetElapsedTime(start).TotalSeconds;

    public double UntilFrame => Math.Max(0, due - Now);

    /// <summary>Begins a frame in which things may move, and returns its duration in seconds.</summary>
    public double AdvanceFrame()
    {
        double passed = Advance();
        double step = Math.Min(passed, MaxStep);
        Lag += passed - step;
        return step;
    }

    /// <summary>
    /// Ends a period in which nothing moved, and returns its length in seconds. Time lost in stalls is added here,
    /// where nobody sees the jump.
    /// </summary>
    public double AdvanceIdle()
    {
        double passed = Advance() + Lag;
        Lag = 0;
        return passed;
    }

    double Advance()
    {
        double now = Now;
        double passed = now - last;
        last = now;
        due = (now - due < interval ? due : now) + interval;
        return passed;
    }
}
