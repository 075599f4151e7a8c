/*
 * Checks that a guest who once kept the turnstile busy for long still gets in soon when others
 * crowd it, on a clock that only simulated work moves, so real time doesn't count.
 */
namespace Vantrel.Server.Tests;

public class TurnstileTests
{
    /// <summary>A clock that advances only by <see cref="Work"/>.</summary>
    sealed class WorkingTime : TimeProvider
    {
        long now;
        public override long GetTimestamp() => now;
        public override long TimestampFrequency => 1_000_000;
        /// <summary>
        /// There are 1,000,000 ticks a second, so a millisecond is 1000 of them: Work(2) adds 2000.
        /// </summary>
        public void Work(int milliseconds) => now += 1000 * milliseconds;
    }

    [Fact]
    public async Task One_long_request_delays_the_guests_next_request_only_briefly()
    {
        var clock = new WorkingTime();
        var (turnstile, honest) = (new Turnstile(clock), new Guest());
        await turnstile.Pass(honest, () => Work(200));
        // one guest is inside while the others queue
        var inside = new TaskCompletionSource();
        using ManualResetEventSlim opened = new();
        var first = Task.Run(() => turnstile.Pass(new(), () =>
        {
            inside.SetResult();
            opened.Wait();
            return 0;
        }));
        await inside.Task;
        int done = 0, before = -1;
        var waiting = turnstile.Pass(honest, () => before = done);
        // ToArray starts all three loops now, so they queue up before the gate opens.
        var greedy = Enumerable.Range(0, 3).Select(_ => new Guest()).Select(async guest =>
        {
            for (int i = 0; i < 20; i++) await turnstile.Pass(guest, () => done += Work(2));
        }).ToArray();
        opened.Set();
        await Task.WhenAll([first, waiting, .. greedy]);
        // Of the 60 greedy requests, at most six (12 ms) may go first. A -1 would mean that the
        // request never ran.
        Assert.InRange(before, 0, 6);

        int Work(int milliseconds)
        {
            clock.Work(milliseconds);
            return 1;
        }
    }
}
