namespace Vantrel.Server.Tests;

/// <summary>
/// Tests the lock that lets one request at a time change the world. If many are waiting, it prefers clients whose earlier
/// requests took little time.
/// </summary>
public class FairLockTests
{
    /// <summary>Simulates time: the clock only advances when <see cref="Work"/> is called.</summary>
    sealed class WorkClock : TimeProvider
    {
        long now;

        public override long GetTimestamp() => now;

        public override long TimestampFrequency => 1_000_000;

        public void Work(int milliseconds) => now += 1000 * milliseconds;
    }

    [Fact]
    public async Task One_long_request_delays_the_clients_next_request_only_briefly()
    {
        const int GreedyClients = 3;
        const int RequestsOfEach = 20;
        var clock = new WorkClock();
        var fairLock = new FairLock(clock);
        var honest = new LockClient();
        await fairLock.Run(honest, () => Work(200));

        // this request holds the lock until all requests below are waiting for it
        var hasLock = new TaskCompletionSource();
        using ManualResetEventSlim allAreWaiting = new();
        var first = Task.Run(() => fairLock.Run(new(), () =>
            {
                hasLock.SetResult();
                allAreWaiting.Wait();
                return 0;
            }));
        await hasLock.Task;
        int greedyRequestsDone = 0;
        int doneBeforeHonest = -1;
        var next = fairLock.Run(honest, () => doneBeforeHonest = greedyRequestsDone);
        var greedy = Enumerable.Range(0, GreedyClients).Select(_ => SendManyRequests(new())).ToArray();
        allAreWaiting.Set();
        await Task.WhenAll([first, next, .. greedy]);

        Assert.Equal(GreedyClients * RequestsOfEach, greedyRequestsDone);
        Assert.InRange(doneBeforeHonest, 0, 6);

        async Task SendManyRequests(LockClient client)
        {
            for (int i = 0; i < RequestsOfEach; i++)
                await fairLock.Run(client, () => greedyRequestsDone += Work(2));
        }

        // returns the number of requests that this work has completed
        int Work(int milliseconds)
        {
            clock.Work(milliseconds);
            return 1;
        }
    }
}
