namespace Vantrel.Server;

/// <summary>
/// An asynchronous lock that divides its time evenly among connections, so that a busy one doesn't hold up the others.
/// The next connection to enter is the one that has recently held the lock for the least time.
/// </summary>
sealed class FairLock(TimeProvider clock)
{
    /// <summary>
    /// The maximum by which a connection's share can exceed <see cref="latestShare"/>, in clock ticks: half a
    /// millisecond. Without this limit, a connection that has made a slow request would have to wait until hundreds of
    /// others had held the lock for as long.
    /// </summary>
    readonly long maxExcess = clock.TimestampFrequency / 2000;

    readonly Lock gate = new();
    readonly PriorityQueue<TaskCompletionSource, (long Share, long Number)> waiting = new();
    bool isTaken;

    /// <summary>The <see cref="LockClient.Share"/> of the connection that last acquired the lock.</summary>
    long latestShare;

    /// <summary>
    /// The number of the next connection that has to wait. Among connections with equal shares, the lowest number
    /// enters first.
    /// </summary>
    long nextNumber;

    public async Task<T> Run<T>(LockClient client, Func<T> work)
    {
        await Enter(client);
        long startTime = clock.GetTimestamp();
        try
        {
            return work();
        }
        finally
        {
            Leave(client, clock.GetTimestamp() - startTime);
        }
    }

    Task Enter(LockClient client)
    {
        lock (gate)
        {
            // being idle mustn't let a connection overtake all others, so its share is at least that of the connection
            // that last acquired the lock
            client.Share = Math.Clamp(client.Share, latestShare, latestShare + maxExcess);
            if (!isTaken)
            {
                isTaken = true;
                latestShare = client.Share;
                return Task.CompletedTask;
            }
            var turn = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
            waiting.Enqueue(turn, (client.Share, nextNumber++));
            return turn.Task;
        }
    }

    void Leave(LockClient client, long timeHeld)
    {
        lock (gate)
        {
            client.Share += timeHeld;
            isTaken = waiting.TryDequeue(out var nextTurn, out var place);
            if (nextTurn == null)
                return;
            latestShare = place.Share;
            nextTurn.SetResult();
        }
    }
}

/// <summary>A connection that uses the <see cref="FairLock"/>.</summary>
sealed class LockClient
{
    /// <summary>How long the connection has recently held the lock, in clock ticks.</summary>
    public long Share;
}
