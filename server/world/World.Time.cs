namespace Vantrel.Server;

/// <summary>
/// This part of the class lets time pass: it runs everything that becomes due, and sets aside what fails.
/// </summary>
sealed partial class World
{
    /// <summary>
    /// The maximum number of tasks that run in one call. After an interruption, such as a full disk, the world
    /// catches up in steps, so that no request has to wait for all of it.
    /// </summary>
    const int MaxRunsPerCall = 200;

    /// <summary>The time until a failed task is tried again, in seconds on the world's clock.</summary>
    const int RetryDelay = WorldClock.Day;

    /// <summary>
    /// The time until the world tries again after it couldn't advance, usually because the disk was full. Trying more
    /// often would waste a lot of work, because each attempt may play a whole day of matches.
    /// </summary>
    static readonly TimeSpan stopDuration = TimeSpan.FromSeconds(10);

    /// <summary>
    /// The number of <see cref="Awakening"/>s that are kept. Times before the earliest of them can't be converted to
    /// real time exactly.
    /// </summary>
    const int MaxAwakenings = 100;

    readonly List<IScheduled> scheduledTasks;

    /// <summary>The tasks that have failed, and when each is tried again.</summary>
    readonly Dictionary<IScheduled, long> retryTimes = [];

    /// <summary>When a part of a task last failed, on the world's clock. Null if that hasn't happened.</summary>
    long? failedAt;

    /// <summary>The next task, as <see cref="FindNextTask"/> last found it.</summary>
    (IScheduled Task, long Due) nextTask;

    /// <summary>
    /// The number of commits when <see cref="nextTask"/> was found. The next task must be found again when this number
    /// has changed, or if it is null.
    /// </summary>
    long? commitsAtNextTask;

    /// <summary>The timestamp of the last failure to advance, or null if there hasn't been any.</summary>
    long? stoppedAt;

    bool IsStopped => stoppedAt is { } timestamp && Options.Clock.GetElapsedTime(timestamp) < stopDuration;

    /// <summary>Runs everything that has become due, and returns the time until the next call.</summary>
    public TimeSpan RunDueTasks(bool isRequested)
    {
        long until = Clock.Read();
        bool isAwakening = isRequested && Clock.WasPaused;
        // a request ends the pause, or puts off the next one
        if (isRequested)
            until = Clock.Wake();
        try
        {
            if (isAwakening)
                RecordAwakening(until);
            ActiveDays.Update(isRequested);
            bool isDone = RunTasks(until);
            if (!isDone)
                return TimeSpan.Zero;
        }
        catch (Exception fault)
        {
            Rollback();
            stoppedAt = Options.Clock.GetTimestamp();
            string reason = fault is StorageException ? fault.Message : $"{fault}";
            Options.Log($"The world's time can't advance: {reason}");
        }
        Clock.Now = until;
        SendMatchEvents();

        int secondsToNextTask = Clock.SecondsTo(FindNextTask().Due);
        int longestWait = Broadcasts.HasListeners ? 1 : MaxStoreInterval;
        return TimeSpan.FromSeconds(Math.Clamp(secondsToNextTask, 1, longestWait));
    }

    /// <summary>
    /// Runs the tasks that are due until a time. Returns false if there are too many for one call.
    /// </summary>
    bool RunTasks(long until)
    {
        var (task, due) = FindNextTask();
        for (int runs = 0; due <= until && !IsStopped; runs++)
        {
            if (runs == MaxRunsPerCall)
            {
                Commit();
                return false;
            }
            Clock.Now = Math.Max(Clock.Now, due);
            RunScheduled(task);
            ForgetNextTask();
            (task, due) = FindNextTask();
            // the results of tasks that are due at the same time are stored in a single commit, unless one has failed
            if (due > Clock.Now || failedAt == Clock.Now)
                CommitBeforeNextTask();
        }
        return true;
    }

    /// <summary>
    /// Commits the changes that were already there when the next task was found, so that it needn't be found again.
    /// </summary>
    void CommitBeforeNextTask()
    {
        Commit();
        commitsAtNextTask = database.Commits;
    }

    void ForgetNextTask() => commitsAtNextTask = null;

    /// <summary>Records that a pause has ended, so that the world's time can be converted to real time.</summary>
    void RecordAwakening(long moment)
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

    /// <summary>Runs a task. If it fails, it is tried again a day later, and everything else continues.</summary>
    void RunScheduled(IScheduled task)
    {
        try
        {
            RunOrGiveUpPart(task.Run);
        }
        catch (Exception fault) when (fault is not StorageException)
        {
            Rollback();
            Postpone(task, fault);
        }
    }

    void Postpone(IScheduled task, Exception fault)
    {
        Options.Log($"{task.GetType().Name} has been postponed by one game day: {fault}");
        retryTimes[task] = Clock.Now + RetryDelay;
    }

    /// <summary>
    /// Runs a task. If a single part of it fails, such as one of several matches, this part is given up. The task is
    /// then still due, and soon runs again without it.
    /// </summary>
    void RunOrGiveUpPart(Action run)
    {
        bool hasEarlierChanges = database.HasChanged;
        try
        {
            run();
        }
        catch (Exception fault) when (TaskFailedException.FindIn(fault) is { } failure)
        {
            Rollback();
            failedAt = Clock.Now;
            // other tasks have been undone, too. They may have created what has failed, so they first run again, and are
            // stored separately
            if (hasEarlierChanges)
                return;
            Options.Log($"{failure}");
            // giving up can fail in part, too
            RunOrGiveUpPart(failure.GiveUp);
            Commit();
        }
    }

    (IScheduled Task, long Due) FindNextTask()
    {
        if (commitsAtNextTask == database.Commits && !database.HasChanged)
            return nextTask;
        nextTask = scheduledTasks.Select(task => (task, Due: DueOf(task))).MinBy(candidate => candidate.Due);
        commitsAtNextTask = database.Commits;
        return nextTask;
    }

    /// <summary>When a task runs next. It doesn't run while it can't say when it is due.</summary>
    long DueOf(IScheduled task)
    {
        long retryTime = retryTimes.GetValueOrDefault(task);
        try
        {
            return Math.Max(task.Due, retryTime);
        }
        catch (Exception fault)
        {
            bool isNew = retryTime <= Clock.Now;
            if (isNew)
                Postpone(task, fault);
            return long.MaxValue;
        }
    }
}
