namespace Vantrel.Server.Tests;

/// <summary>
/// Tests the lock that lets one request at a time change the world. If many are waiting, it prefers clients whose
/// earlier requests took little time.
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

    /// <summary>
    /// One client has sent a slow request. Its next one competes with many short requests of busy clients, and still
    /// gets its turn after a few of them.
    /// </summary>
    [Fact]
    public async Task One_long_request_delays_the_clients_next_request_only_briefly()
    {
        const int BusyClients = 3;
        const int RequestsOfEach = 20;
        var clock = new WorkClock();
        var fairLock = new FairLock(clock);
        var clientWithSlowRequest = new LockClient();
        await fairLock.Run(clientWithSlowRequest, () => Work(milliseconds: 200));

        // somebody else holds the lock until all requests below are waiting for it
        var hasLock = new TaskCompletionSource();
        using ManualResetEventSlim allAreWaiting = new();
        var holder = Task.Run(() => fairLock.Run(new(), () =>
            {
                hasLock.SetResult();
                allAreWaiting.Wait();
                return 0;
            }));
        await hasLock.Task;
        int completedRequests = 0;
        int completedBefore = -1;
        var nextRequest = fairLock.Run(clientWithSlowRequest, () => completedBefore = completedRequests);
        var busyClients = Enumerable.Range(0, BusyClients).Select(_ => SendManyRequests(new())).ToArray();
        allAreWaiting.Set();
        await Task.WhenAll([holder, nextRequest, .. busyClients]);

        Assert.Equal(BusyClients * RequestsOfEach, completedRequests);
        Assert.InRange(completedBefore, 0, 6);

        async Task SendManyRequests(LockClient client)
        {
            for (int i = 0; i < RequestsOfEach; i++)
                await fairLock.Run(client, () => completedRequests += Work(milliseconds: 2));
        }

        // returns the number of requests that this work has completed
        int Work(int milliseconds)
        {
            clock.Work(milliseconds);
            return 1;
        }
    }
}
