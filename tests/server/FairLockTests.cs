namespace Vantrel.Server.Tests;

/// <summary>
/// Tests the lock that lets one request at a time change the world. If many are waiting, it prefers clients whose earlier
/// requests took little time.
/// </summary>
public class FairLockTests
{
    readonly WorkClock clock = new();
    readonly FairLock fairLock;

    /// <summary>The clients whose requests have been completed, in this order.</summary>
    readonly List<string> completed = [];

    public FairLockTests() => fairLock = new(clock);

    /// <summary>Simulates time: the clock only advances when <see cref="Work"/> is called.</summary>
    sealed class WorkClock : TimeProvider
    {
        long now;

        public override long GetTimestamp() => now;

        public override long TimestampFrequency => 1_000_000;

        public void Work(int milliseconds) => now += 1000 * milliseconds;
    }

    /// <summary>Sends some short requests of a client, each as soon as the one before it has been completed.</summary>
    async Task SendShortRequests(string name, int count, LockClient? client = null)
    {
        client ??= new();
        for (int i = 0; i < count; i++)
            await fairLock.Run(client, () => Complete(name, milliseconds: 2));
    }

    async Task<LockClient> SendSlowRequest(string name)
    {
        var client = new LockClient();
        await fairLock.Run(client, () => Complete(name, milliseconds: 200));
        return client;
    }

    /// <returns>The number of requests that have been completed.</returns>
    int Complete(string name, int milliseconds)
    {
        clock.Work(milliseconds);
        completed.Add(name);
        return completed.Count;
    }

    /// <summary>
    /// Sends requests while another client has the lock, so that all of them have to wait for it. Ends when they have
    /// been completed.
    /// </summary>
    async Task SendWhileLocked(Func<Task> sendRequests)
    {
        var otherClient = new LockClient();
        var requests = await fairLock.Run(otherClient, sendRequests);
        await requests;
    }

    /// <summary>A client whose last request was slow lets every other client go first, but only once.</summary>
    [Fact]
    public async Task Client_with_a_slow_request_waits_for_one_request_of_each_other_client()
    {
        var slowClient = await SendSlowRequest("Slow Sam");
        completed.Clear();

        await SendWhileLocked(() =>
            Task.WhenAll(
                SendShortRequests("Slow Sam", count: 1, slowClient),
                SendShortRequests("Ann", count: 3),
                SendShortRequests("Bob", count: 1)
            )
        );

        Assert.Equal(["Ann", "Bob", "Slow Sam", "Ann", "Ann"], completed);
    }
}
