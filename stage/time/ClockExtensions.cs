namespace Vantrel.Stage;

/// <summary>Extension methods that create the waits for a <see cref="Routine"/>.</summary>
public static class ClockExtensions
{
    public static Wait NextFrame(this Clock clock) => Add(clock, seconds: null, inRealTime: false);

    /// <summary>Waits for some seconds of game time, which don't pass while the game is paused.</summary>
    public static Wait Seconds(this Clock clock, double seconds) => Add(clock, seconds, inRealTime: false);

    public static Wait RealSeconds(this Clock clock, double seconds) => Add(clock, seconds, inRealTime: true);

    static Wait Add(Clock clock, double? seconds, bool inRealTime)
    {
        var wait = new Wait();
        clock.Add(wait, seconds, inRealTime);
        return wait;
    }

    /// <summary>
    /// Waits for work on another thread. If the routine is stopped while it waits, the result is dropped.
    /// </summary>
    public static async Task<T> WaitFor<T>(this Screen screen, Task<T> work)
    {
        if (!work.IsCompleted)
        {
            var wait = new Wait();
            screen.PostAfter(work, wait.Complete);
            await wait;
        }
        return await work;
    }

    /// <param name="every">Seconds between checks. If 0, the condition is checked in every frame, which keeps the
    /// screen from idling.</param>
    public static async Task Until(this Clock clock, Func<bool> condition, double every = 0)
    {
        while (!condition())
            await (every > 0 ? clock.RealSeconds(every) : clock.NextFrame());
    }
}
