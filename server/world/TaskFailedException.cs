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

    /// <summary>Like <see cref="ForEachGuarded"/>, for a single entity.</summary>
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
