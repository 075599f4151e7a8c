namespace Vantrel.Server;

/// <summary>
/// One of many things that were due has failed. The world is put back to where it was before, this one is given up, and all
/// others have their turn.
/// </summary>
sealed class Mishap(string thing, Exception cause, Action giveUp) : Exception($"{thing} is given up", cause)
{
    public void GiveUp() => giveUp();

    /// <summary>The one that has caused a fault; null: it is another one.</summary>
    public static Mishap? In(Exception fault) => fault as Mishap ?? (fault as AggregateException)?.InnerExceptions.OfType<Mishap>().FirstOrDefault();
}

static class Mishaps
{
    /// <summary>Does with each thing what is due.</summary>
    /// <param name="giveUp">What becomes of one with which that fails.</param>
    public static void Each<T>(this IEnumerable<T> things, Action<T> step, Action<T> giveUp) where T : Entity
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
        catch (Exception fault) when (fault is not (StorageFault or Mishap))
        {
            throw new Mishap($"{thing.GetType().Name} {thing.Id}", fault, () => giveUp(thing));
        }
    }
}

/// <summary>What is done together at one moment of the world. A step that fails is left out this time, and all others are done.</summary>
sealed class Steps(World world, params Action[] steps)
{
    readonly HashSet<Action> left = [];
    long at;

    public void Take(long now)
    {
        if (at != now) left.Clear();
        at = now;
        foreach (var step in steps.Where(step => !left.Contains(step)))
            try
            {
                step();
                world.EndStep();
            }
            catch (Exception fault) when (fault is not (StorageFault or Mishap))
            {
                throw new Mishap("A step", fault, () => left.Add(step));
            }
    }
}
