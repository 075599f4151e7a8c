namespace Vantrel.Server;

/// <summary>
/// An asynchronous lock that divides its time evenly among connections: the next one in is the one that has used the least time lately. So a busy
/// connection doesn't hold up the others.
/// </summary>
sealed class FairLock(TimeProvider clock)
{
    /// <summary>
    /// The most by which a connection can fall behind the others, in clock ticks: half a millisecond. With hundreds of connections, one that has had a
    /// long request would otherwise wait too long for its next turn.
    /// </summary>
    readonly long maxBehind = clock.TimestampFrequency / 2000;

    readonly Lock gate = new();
    readonly PriorityQueue<TaskCompletionSource, (long Share, long Number)> waiting = new();
    bool isTaken;

    /// <summary>The share of the connection that was let in last, and the number of those that have had to wait, which keeps them in order.</summary>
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
