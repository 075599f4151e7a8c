namespace Vantrel.Server;

/// <summary>
/// An asynchronous lock that divides its time evenly among connections: the next one in is the one that has used the least time lately. So a busy
/// connection doesn't hold up the others.
/// </summary>
sealed class Turnstile(TimeProvider clock)
{
    /// <summary>
    /// The most by which a connection can fall behind the others, in clock ticks: half a millisecond. With hundreds of connections, one that has had a
    /// long request would otherwise wait too long for its next turn.
    /// </summary>
    readonly long mostBehind = clock.TimestampFrequency / 2000;

    readonly Lock gate = new();
    readonly PriorityQueue<TaskCompletionSource, (long Share, long Number)> waiting = new();
    bool isTaken;

    /// <summary>The share of the connection that was let in last, and the number of those that have had to wait, which keeps them in order.</summary>
    long latest, number;

    public async Task<T> Pass<T>(Guest guest, Func<T> work)
    {
        await Enter(guest);
        long begun = clock.GetTimestamp();
        try
        {
            return work();
        }
        finally
        {
            Leave(guest, clock.GetTimestamp() - begun);
        }
    }

    Task Enter(Guest guest)
    {
        lock (gate)
        {
            // an idle connection doesn't save up time for later
            guest.Share = Math.Clamp(guest.Share, latest, latest + mostBehind);
            if (!isTaken)
            {
                (isTaken, latest) = (true, guest.Share);
                return Task.CompletedTask;
            }
            var turn = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
            waiting.Enqueue(turn, (guest.Share, number++));
            return turn.Task;
        }
    }

    void Leave(Guest guest, long time)
    {
        lock (gate)
        {
            guest.Share += time;
            isTaken = waiting.TryDequeue(out var next, out var place);
            if (next == null) return;
            latest = place.Share;
            next.SetResult();
        }
    }
}

/// <summary>A connection, and the time for which it has held the <see cref="Turnstile"/>.</summary>
sealed class Guest
{
    public long Share;
}
