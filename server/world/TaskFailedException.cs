namespace Vantrel.Server;

/// <summary>
/// Thrown when one of many tasks that are due has failed, such as a match to be played. The transaction is then rolled back, this task is given up,
/// and the others run again.
/// </summary>
sealed class TaskFailedException(string thing, Exception cause, Action giveUp) : Exception($"{thing} is given up", cause)
{
    public void GiveUp() => giveUp();

    /// <summary>Returns the mishap that has caused an exception, or null if the exception has another cause.</summary>
    public static TaskFailedException? FindIn(Exception fault) => fault as TaskFailedException
        ?? (fault as AggregateException)?.InnerExceptions.OfType<TaskFailedException>().FirstOrDefault();
}

static class TaskExtensions
{
    /// <summary>Processes each of the entities that are due.</summary>
    /// <param name="giveUp">Called for an entity that couldn't be processed. Must see to it that the entity isn't due any more.</param>
    public static void ForEachGuarded<T>(this IEnumerable<T> things, Action<T> step, Action<T> giveUp) where T : Entity
    {
        foreach (var thing in things.ToList())
            thing.Guard(() =>
            {
                step(thing);
                return true;
            }, giveUp);
    }

    public static TResult Guard<T, TResult>(this T thing, Func<TResult> step, Action<T> giveUp) where T : Entity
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

/// <summary>Runs actions that are due at the same time. If one fails, it is skipped this time, and the others run again.</summary>
sealed class Steps(World world, params Action[] steps)
{
    readonly HashSet<Action> left = [];
    long at;

    public void Run(long now)
    {
        if (at != now) left.Clear();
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
