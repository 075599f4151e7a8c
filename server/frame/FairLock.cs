namespace Vantrel.Server;

/// <summary>
/// An asynchronous lock that divides its time evenly among connections, so that a busy one doesn't hold up the others.
/// The next connection to enter is the one that has recently held the lock for the least time.
/// </summary>
sealed class FairLock(TimeProvider clock)
{
    /// <summary>
    /// The maximum by which a connection's time can exceed <see cref="latestTime"/>, in clock ticks: half a millisecond.
    /// Without this limit, a connection that has made a slow request would have to wait until hundreds of others had
    /// held the lock for as long.
    /// </summary>
    readonly long maxExcess = clock.TimestampFrequency / 2000;

    readonly Lock gate = new();
    readonly PriorityQueue<TaskCompletionSource, (long TimeHeld, long Number)> waiting = new();
    bool isTaken;

    /// <summary>The <see cref="LockClient.TimeHeld"/> of the connection that last acquired the lock.</summary>
    long latestTime;

    /// <summary>
    /// The number of the next connection that has to wait. Among connections that have held the lock for equally long,
    /// the lowest number enters first.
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

    /// <summary>Completes when the connection has the lock.</summary>
    Task Enter(LockClient client)
    {
        lock (gate)
        {
            // being idle mustn't let a connection overtake all others, so its time is raised to that of the connection
            // that last acquired the lock. The upper limit keeps a single slow request from making it wait for hundreds
            // of others
            client.TimeHeld = Math.Clamp(client.TimeHeld, latestTime, latestTime + maxExcess);
            if (!isTaken)
            {
                isTaken = true;
                latestTime = client.TimeHeld;
                return Task.CompletedTask;
            }
            var turn = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
            waiting.Enqueue(turn, (client.TimeHeld, nextNumber++));
            return turn.Task;
        }
    }

    /// <summary>Passes the lock on to the next connection that waits for it.</summary>
    void Leave(LockClient client, long timeHeld)
    {
        lock (gate)
        {
            client.TimeHeld += timeHeld;
            isTaken = waiting.TryDequeue(out var nextTurn, out var place);
            if (nextTurn == null)
                return;
            latestTime = place.TimeHeld;
            nextTurn.SetResult();
        }
    }
}

/// <summary>A connection that uses the <see cref="FairLock"/>.</summary>
sealed class LockClient
{
    /// <summary>
    /// How long the connection has held the lock, in clock ticks. Adjusted when it waits for the lock, so that only
    /// recent use counts.
    /// </summary>
    public long TimeHeld;
}
