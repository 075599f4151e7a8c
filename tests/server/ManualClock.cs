namespace Vantrel.Server.Tests;

/// <summary>A clock that advances only when a test turns it. The server updates its world on the next request.</summary>
sealed class ManualClock : TimeProvider
{
    // from 2038 on, seconds since 1970 need more than an int
    static readonly DateTimeOffset start = new(2041, 1, 1, 12, 0, 0, TimeSpan.Zero);

    // also read by the server's threads, without a lock: a TimeSpan is small enough to be read atomically
    TimeSpan elapsed, systemTimeShift;

    public override DateTimeOffset GetUtcNow() => start + elapsed + systemTimeShift;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override long GetTimestamp() => elapsed.Ticks;

    public override TimeZoneInfo LocalTimeZone => TimeZone;

    /// <summary>The clock's time zone.</summary>
    public TimeZoneInfo TimeZone { get; set; } = TimeZoneInfo.Utc;

    public void Advance(TimeSpan time) => elapsed += time;

    /// <summary>
    /// Changes the date and time, but not the elapsed time, as when the machine has slept or its clock was set. A negative time sets the clock back.
    /// </summary>
    public void ShiftSystemTime(TimeSpan time) => systemTimeShift += time;

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period) => new StoppedTimer();

    sealed class StoppedTimer : ITimer
    {
        public bool Change(TimeSpan dueTime, TimeSpan period) => true;
        public void Dispose() { }
        public ValueTask DisposeAsync() => ValueTask.CompletedTask;
    }
}
