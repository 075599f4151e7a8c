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
    double lastFrameAt,
        nextFrameAt;

    /// <summary>
    /// How many seconds the screen has fallen behind real time in stalls. The next <see cref="AdvanceIdle"/> makes up
    /// for them.
    /// </summary>
    public double Lag { get; private set; }

    double Now => time.GetElapsedTime(start).TotalSeconds;

    public double SecondsUntilFrame => Math.Max(0, nextFrameAt - Now);

    /// <summary>Begins a frame in which things may move, and returns its duration in seconds.</summary>
    public double AdvanceFrame()
    {
        double elapsed = Advance();
        double step = Math.Min(elapsed, MaxStep);
        Lag += elapsed - step;
        return step;
    }

    /// <summary>
    /// Ends a period in which nothing moved, and returns its length in seconds. Time lost in stalls is added here,
    /// where nobody sees the jump.
    /// </summary>
    public double AdvanceIdle()
    {
        double elapsed = Advance() + Lag;
        Lag = 0;
        return elapsed;
    }

    /// <summary>Begins a frame, and returns the number of seconds since the last one.</summary>
    double Advance()
    {
        double now = Now;
        double elapsed = now - lastFrameAt;
        lastFrameAt = now;
        // the frames keep their rhythm unless one of them was missed
        bool hasMissedFrame = now - nextFrameAt >= interval;
        nextFrameAt = (hasMissedFrame ? now : nextFrameAt) + interval;
        return elapsed;
    }
}
