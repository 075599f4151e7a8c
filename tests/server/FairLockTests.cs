namespace Vantrel.Server.Tests;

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
        var clock = new WorkClock();
        var fairLock = new FairLock(clock);
        var honest = new LockClient();
        await fairLock.Run(honest, () => Work(200));
        // this request holds the lock until all requests below are waiting for it
        var inside = new TaskCompletionSource();
        using ManualResetEventSlim opened = new();
        var first = Task.Run(() => fairLock.Run(new(), () =>
            {
                inside.SetResult();
                opened.Wait();
                return 0;
            }));
        await inside.Task;
        int done = 0;
        int before = -1;
        var waiting = fairLock.Run(honest, () => before = done);
        var greedy = Enumerable
            .Range(0, 3)
            .Select(_ => new LockClient())
            .Select(async client =>
            {
                for (int i = 0; i < 20; i++)
                    await fairLock.Run(client, () => done += Work(2));
            })
            .ToArray();
        opened.Set();
        await Task.WhenAll([first, waiting, .. greedy]);
        Assert.InRange(before, 0, 6);

        int Work(int milliseconds)
        {
            clock.Work(milliseconds);
            return 1;
        }
    }
}
