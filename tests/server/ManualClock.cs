namespace Vantrel.Server.Tests;

/// <summary>
/// A clock that advances only when a test tells it to. The server updates its world on the next request.
/// </summary>
sealed class ManualClock : TimeProvider
{
    // in 2041, seconds since 1970 no longer fit into an int
    static readonly DateTimeOffset start = new(2041, 1, 1, 12, 0, 0, TimeSpan.Zero);

    // the server's threads read these without a lock, which is safe because a TimeSpan is read atomically
    TimeSpan elapsed,
        systemTimeShift;

    public override DateTimeOffset GetUtcNow() => start + elapsed + systemTimeShift;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override long GetTimestamp() => elapsed.Ticks;

    public override TimeZoneInfo LocalTimeZone => TimeZone;

    public TimeZoneInfo TimeZone { get; set; } = TimeZoneInfo.Utc;

    public void Advance(TimeSpan time) => elapsed += time;

    /// <summary>
    /// Changes the date and time but not the elapsed time, as if the machine had slept or its clock had been set. A
    /// negative time sets the clock back.
    /// </summary>
    public void ShiftSystemTime(TimeSpan time) => systemTimeShift += time;

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period) =>
        new StoppedTimer();

    sealed class StoppedTimer : ITimer
    {
        public bool Change(TimeSpan dueTime, TimeSpan period) => true;

        public void Dispose() { }

        public ValueTask DisposeAsync() => ValueTask.CompletedTask;
    }
}
