namespace Vantrel.Server;

/// <summary>
/// Thrown when a due task, such as playing a match, has failed. The transaction is rolled back, and the other due tasks
/// run again without the failed one.
/// </summary>
sealed class TaskFailedException(string taskName, Exception cause, Action giveUp)
    : Exception($"{taskName} is skipped", cause)
{
    public void GiveUp() => giveUp();

    /// <summary>
    /// Returns the <see cref="TaskFailedException"/> that an exception is or contains, or null if there is none.
    /// </summary>
    public static TaskFailedException? FindIn(Exception fault) =>
        fault as TaskFailedException
        ?? (fault as AggregateException)?.InnerExceptions.OfType<TaskFailedException>().FirstOrDefault();
}

static class TaskExtensions
{
    /// <summary>
    /// Processes entities that are due, and throws a <see cref="TaskFailedException"/> if one of them fails.
    /// </summary>
    /// <param name="giveUp">Called for an entity that couldn't be processed. Must make sure that the entity is no
    /// longer due.</param>
    public static void ForEachGuarded<T>(this IEnumerable<T> entities, Action<T> process, Action<T> giveUp)
        where T : Entity
    {
        foreach (var entity in entities.ToList())
            entity.Guard(process, giveUp);
    }

    public static void Guard<T>(this T entity, Action<T> process, Action<T> giveUp)
        where T : Entity =>
        entity.Guard(
            () =>
            {
                process(entity);
                return true;
            },
            giveUp
        );

    public static TResult Guard<T, TResult>(this T entity, Func<TResult> process, Action<T> giveUp)
        where T : Entity
    {
        try
        {
            return process();
        }
        catch (Exception fault) when (fault is not (StorageException or TaskFailedException))
        {
            throw new TaskFailedException($"{entity.GetType().Name} {entity.Id}", fault, () => giveUp(entity));
        }
    }
}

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
