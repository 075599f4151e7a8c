namespace Vantrel.Server;

/// <summary>
/// An asynchronous lock that divides its time evenly among connections, so that a busy one doesn't hold up the others. The next connection to enter
/// is the one that has held the lock for the least time lately.
/// </summary>
sealed class FairLock(TimeProvider clock)
{
    /// <summary>
    /// How far a long request can set its connection back in the queue, in clock ticks: half a millisecond. Without a limit, the connection would
    /// wait too long for its next turn if there are hundreds of others.
    /// </summary>
    readonly long maxBehind = clock.TimestampFrequency / 2000;

    readonly Lock gate = new();
    readonly PriorityQueue<TaskCompletionSource, (long Share, long Number)> waiting = new();
    bool isTaken;

    /// <summary>The share of the connection that entered last, and a counter that keeps waiting connections with equal shares in order.</summary>
    long latest, number;

    public async Task<T> Run<T>(LockClient client, Func<T> work)
    {
        await Enter(client);
        long begun = clock.GetTimestamp();
        try
        {
            return work();
        }
        finally
        {
            Leave(client, clock.GetTimestamp() - begun);
        }
    }

    Task Enter(LockClient client)
    {
        lock (gate)
        {
            // an idle connection doesn't save up time for later
            client.Share = Math.Clamp(client.Share, latest, latest + maxBehind);
            if (!isTaken)
            {
                (isTaken, latest) = (true, client.Share);
                return Task.CompletedTask;
            }
            var turn = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
            waiting.Enqueue(turn, (client.Share, number++));
            return turn.Task;
        }
    }

    void Leave(LockClient client, long time)
    {
        lock (gate)
        {
            client.Share += time;
            isTaken = waiting.TryDequeue(out var next, out var place);
            if (next == null) return;
            latest = place.Share;
            next.SetResult();
        }
    }
}

/// <summary>A connection, and the time for which it has held the <see cref="FairLock"/>.</summary>
sealed class LockClient
{
    public long Share;
}
