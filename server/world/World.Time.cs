namespace Vantrel.Server;

/// <summary>
/// This part of the class lets time pass: it runs everything that becomes due, and sets aside what fails.
/// </summary>
sealed partial class World
{
    /// <summary>
    /// The maximum number of tasks that run in one call. After a long absence the world catches up in steps, so that no
    /// request has to wait for all of it.
    /// </summary>
    const int MaxRunsPerCall = 200;

    /// <summary>The time until a failed task is tried again, in seconds on the world's clock.</summary>
    const int RetryDelay = WorldClock.Day;

    /// <summary>
    /// The time until the world tries again after its changes couldn't be stored, for example because the disk was
    /// full. Trying more often would waste a lot of work, because each attempt may play a whole day of matches.
    /// </summary>
    static readonly TimeSpan storageRetryDelay = TimeSpan.FromSeconds(10);

    /// <summary>
    /// The number of <see cref="Awakening"/>s that are kept. Times before the earliest of them can't be converted to
    /// real time exactly.
    /// </summary>
    const int MaxAwakenings = 100;

    readonly List<IScheduled> scheduledTasks;

    /// <summary>The tasks that have failed, and when each is tried again.</summary>
    readonly Dictionary<IScheduled, long> retryTimes = [];

    /// <summary>The next task. It is cached for as long as the number of commits stays the same.</summary>
    (long Commits, IScheduled Happening, long Due) next = (-1, null!, 0);

    /// <summary>The timestamp of the last failure to store the world, or null if there hasn't been any.</summary>
    long? stuckAt;

    bool IsStuck => stuckAt is { } then && Options.Clock.GetElapsedTime(then) < storageRetryDelay;

    /// <summary>Runs everything that has become due, and returns the time until the next call.</summary>
    public TimeSpan RunDueTasks(bool isRequested)
    {
        long until = Clock.Read();
        bool wakes = isRequested && Clock.WasPaused;
        if (isRequested)
            until = Clock.Wake();
        try
        {
            if (wakes)
                NoteAwakening(until);
            ActiveDays.Update(isRequested);
            var (_, task, due) = Next;
            for (int i = 0; due <= until && !IsStuck; i++)
            {
                if (i == MaxRunsPerCall)
                {
                    Commit();
                    return TimeSpan.Zero;
                }
                Clock.Now = Math.Max(Clock.Now, due);
                RunScheduled(task);
                next = (-1, task, 0);
                // the results of tasks that are due at the same time are stored in a single commit
                (_, task, due) = Next;
                if (due <= Clock.Now)
                    continue;
                Commit();
                next = (database.Commits, task, due);
            }
        }
        catch (StorageException fault)
        {
            Rollback();
            stuckAt = Options.Clock.GetTimestamp();
            Options.Log($"The world's time can't advance: {fault.Message}");
        }
        Clock.Now = until;
        SendMatchEvents();
        return TimeSpan.FromSeconds(
            Math.Clamp(Clock.SecondsTo(Next.Due), 1, Broadcasts.HasListeners ? 1 : MaxStoreInterval)
        );
    }

    void NoteAwakening(long moment)
    {
        Awakenings.Add(new() { At = moment, RealAt = Clock.Unix });
        if (Awakenings.Count > MaxAwakenings)
            Awakenings.Remove(Awakenings.First());
    }

    /// <summary>Sends the latest events of matches to the managers who are watching them.</summary>
    void SendMatchEvents()
    {
        try
        {
            Broadcasts.SendEvents();
            Commit();
        }
        catch (Exception fault)
        {
            Rollback();
            Options.Log($"Couldn't send the events of a match: {fault}");
        }
    }

    /// <summary>Runs a task. If it fails, it is set aside, so that everything else continues.</summary>
    void RunScheduled(IScheduled task)
    {
        try
        {
            try
            {
                task.Run();
            }
            catch (Exception fault) when (TaskFailedException.FindIn(fault) is { } failure)
            {
                Rollback();
                Options.Log($"{failure}");
                failure.GiveUp();
                Commit();
            }
        }
        catch (Exception fault) when (fault is not StorageException)
        {
            Rollback();
            Options.Log($"{task.GetType().Name} has been postponed by one game day: {fault}");
            retryTimes[task] = Clock.Now + RetryDelay;
        }
    }

    (long Commits, IScheduled Happening, long Due) Next =>
        next.Commits == database.Commits && !database.HasChanged
            ? next
            : next = scheduledTasks
                .Select(task => (database.Commits, task, Due: Math.Max(task.Due, retryTimes.GetValueOrDefault(task))))
                .MinBy(one => one.Due);
}
