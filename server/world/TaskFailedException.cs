namespace Vantrel.Server;

/// <summary>
/// Thrown when a due task, such as playing a match, has failed. The transaction is rolled back, and the other due tasks
/// run again without the failed one.
/// </summary>
sealed class TaskFailedException(string thing, Exception cause, Action giveUp) : Exception($"{thing} is skipped", cause)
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
    public static void ForEachGuarded<T>(this IEnumerable<T> things, Action<T> step, Action<T> giveUp)
        where T : Entity
    {
        foreach (var thing in things.ToList())
            thing.Guard(
                () =>
                {
                    step(thing);
                    return true;
                },
                giveUp
            );
    }

    public static TResult Guard<T, TResult>(this T thing, Func<TResult> step, Action<T> giveUp)
        where T : Entity
    {
        try
        {
            return step();
        }
        catch (Exception fault) when (fault is not (StorageException or TaskFailedException))
        {
            throw new TaskFailedException($"{thing.GetType().Name} {thing.Id}", fault, () => giveUp(thing));
        }
    }
}

/// <summary>
/// Runs actions that are due at the same time. If one fails, it is skipped this time, and the others run again.
/// </summary>
sealed class StepRunner(World world, params Action[] steps)
{
    readonly HashSet<Action> left = [];
    long at;

    public void Run(long now)
    {
        if (at != now)
            left.Clear();
        at = now;
        foreach (var step in steps.Where(step => !left.Contains(step)))
            try
            {
                step();
                world.EndStep();
            }
            catch (Exception fault) when (fault is not (StorageException or TaskFailedException))
            {
                throw new TaskFailedException("A step", fault, () => left.Add(step));
            }
    }
}
