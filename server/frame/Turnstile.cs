namespace Vantrel.Server;

/// <summary>
/// Lets in one at a time, while the others wait without holding a thread. All share the time evenly: whoever has had more
/// of it lately lets the others go first, so nobody waits behind all that the greedy want.
/// </summary>
sealed class Turnstile(TimeProvider clock)
{
    /// <summary>Who has had something long done is behind the others by no more than this: hundreds may be here.</summary>
    readonly long mostBehind = clock.TimestampFrequency / 2000;

    readonly Lock gate = new();
    readonly PriorityQueue<TaskCompletionSource, (long Share, long Number)> waiting = new();
    bool isTaken;

    /// <summary>The share of whoever was let in last, and how many have had to wait.</summary>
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
            // nobody saves up time while he is away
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

/// <summary>A connection, and how much time it has had.</summary>
sealed class Guest
{
    public long Share;
}
