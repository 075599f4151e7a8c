namespace Vantrel.Server.Tests;

public class TurnstileTests
{
    [Fact]
    public async Task Who_has_had_one_long_thing_done_does_not_wait_behind_everybody_for_as_long()
    {
        var (turnstile, honest, passed) = (new Turnstile(), new Guest(), 0);
        await turnstile.Pass(honest, () => Work(200));
        using ManualResetEventSlim taken = new(), opened = new();
        var first = Task.Run(() => turnstile.Pass(new(), () =>
        {
            taken.Set();
            return opened.Wait(10_000);
        }));
        taken.Wait(10_000);

        var waiting = turnstile.Pass(honest, () => passed);
        var greedy = Enumerable.Range(0, 3).Select(_ => new Guest()).Select(guest => Task.Run(async () =>
        {
            while (!waiting.IsCompleted) await turnstile.Pass(guest, () => passed += Work(2));
        })).ToArray();
        await Task.Delay(20);
        opened.Set();
        Assert.InRange(await waiting, 0, 6);
        await Task.WhenAll([first, .. greedy]);

        static int Work(int milliseconds)
        {
            Thread.Sleep(milliseconds);
            return 1;
        }
    }
}
