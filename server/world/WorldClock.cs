namespace Vantrel.Server;

/// <summary>
/// The world's time, in seconds since the world was made, and how it follows the real one. It stands still while an
/// action runs.
/// </summary>
sealed class WorldClock(TimeProvider clock, double pace, bool waits_for_managers)
{
    public const int Hour = 3600, Day = 24 * Hour;

    /// <summary>How long the world goes on after somebody has asked for something.</summary>
    static readonly TimeSpan patience = TimeSpan.FromMinutes(10);

    DateTimeOffset real = clock.GetUtcNow(), awake_until;
    double exact;

    public long Now { get; internal set; }

    /// <summary>The real Unix time.</summary>
    public long Unix => real.ToUnixTimeSeconds();

    /// <summary>The day of the real calendar.</summary>
    public int Today => (int)(Unix / Day);

    /// <summary>Real seconds until the next day begins.</summary>
    public int SecondsToTomorrow => Day - (int)(Unix % Day);

    /// <summary>Continues where the world was left. One that doesn't wait has gone on since.</summary>
    internal void Continue(long now, long stored_at)
    {
        Now = now;
        exact = now + (waits_for_managers ? 0 : Math.Max(0, Unix - stored_at) * pace);
    }

    /// <summary>What time it has become. <see cref="Now"/> follows when all that is due has happened.</summary>
    internal long Read()
    {
        var before = real;
        real = clock.GetUtcNow();
        var end = waits_for_managers && awake_until < real ? awake_until : real;
        if (end > before) exact += (end - before).TotalSeconds * pace;
        return (long)exact;
    }

    /// <summary>Somebody is there, so the world goes on.</summary>
    internal void Wake() => awake_until = real + patience;

    internal bool IsAsleep => waits_for_managers && awake_until <= real;

    /// <summary>Real seconds until a moment of the world; 0 when it is over.</summary>
    public int SecondsTo(long moment) => (int)Math.Ceiling(Math.Max(0, moment - Now) / pace);

    /// <summary>A moment of the world as real Unix time.</summary>
    public int UnixOf(long moment) => (int)(Unix + (long)((moment - Now) / pace));

    /// <summary>How long ago something was, in words.</summary>
    public static string Ago(long seconds)
    {
        const int minute = 60, hour = 60 * minute, day = 24 * hour;
        if (seconds < minute) return "Just now";
        return (seconds < hour ? Quantity.Of(seconds / minute, "minute")
            : seconds < day ? Quantity.Of(seconds / hour, "hour")
            : Quantity.Of(seconds / day, "day")) + " ago";
    }
}
