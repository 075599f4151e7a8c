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
            entity.Guard(
                () =>
                {
                    process(entity);
                    return true;
                },
                giveUp
            );
    }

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
/// Runs actions that are due at the same time. If one fails, it is skipped this time, and the others run again.
/// </summary>
sealed class StepRunner(World world, params Action[] steps)
{
    readonly HashSet<Action> failedSteps = [];
    long lastRun;

    public void Run(long now)
    {
        if (lastRun != now)
            failedSteps.Clear();
        lastRun = now;
        foreach (var step in steps.Where(step => !failedSteps.Contains(step)))
            try
            {
                step();
                world.EndStep();
            }
            catch (Exception fault) when (fault is not (StorageException or TaskFailedException))
            {
                throw new TaskFailedException("A step", fault, () => failedSteps.Add(step));
            }
    }
}
