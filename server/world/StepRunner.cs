namespace Vantrel.Server;

/// <summary>
/// Runs the steps of a task that can do without each of them. If one fails, it is skipped this time, and the others run
/// again.
/// </summary>
sealed class StepRunner(World world)
{
    readonly HashSet<object> failedSteps = [];
    long lastRun;

    /// <param name="key">An equal object identifies the step when it runs again. Steps that may all fail should share
    /// their key: the task runs again for each key that has failed.</param>
    public void Run(object key, Action step)
    {
        if (lastRun != world.Now)
            failedSteps.Clear();
        lastRun = world.Now;
        if (failedSteps.Contains(key))
            return;
        try
        {
            step();
        }
        catch (Exception fault) when (fault is not (StorageException or TaskFailedException))
        {
            throw new TaskFailedException("A step", fault, () => failedSteps.Add(key));
        }
    }

    /// <param name="steps">The same actions each time.</param>
    public void RunAll(IEnumerable<Action> steps)
    {
        foreach (var step in steps)
        {
            Run(step, step);
            world.EndStep();
        }
    }
}

sealed partial class World
{
    public StepRunner Steps => field ??= Component<StepRunner>();
}
