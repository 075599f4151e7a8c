using System.Diagnostics;

namespace Vantrel.Bench;

/// <summary>
/// Measures how long a manager waits for pages while 200 other clients send requests without a pause, some of them
/// guessing passwords.
/// </summary>
static class GreedyClients
{
    const int Greedy = 200;
    const int Pages = 40;

    public static void Run() => Measure().GetAwaiter().GetResult();

    static async Task Measure()
    {
        using var server = new ServerProcess();
        using var honest = await ScriptedManager.Create(server.Url, 0);
        var greedyClients = await ScriptedManager.CreateMany(server.Url, Enumerable.Range(1, Greedy));

        ConsoleTable.Header("other clients", "median, ms", "slowest, ms", "requests/s");
        await MeasureWaits(honest, "none", [], RequestPage);
        await MeasureWaits(honest, $"{Greedy}, requesting pages", greedyClients, RequestPage);
        await MeasureWaits(honest, $"{Greedy}, guessing passwords", greedyClients, GuessPassword);
        foreach (var client in greedyClients)
            client.Dispose();

        static Task RequestPage(ScriptedManager client, int number) => client.Send(ApiHelper.RefreshDashboard());

        static Task GuessPassword(ScriptedManager client, int number) =>
            client.IsRefused(ApiHelper.LogIn(new(), $"ann{number}@example.org", "guess"));
    }

    /// <summary>Prints how long the honest manager waits while all others repeat a request without a pause.</summary>
    static async Task MeasureWaits(
        ScriptedManager honest,
        string name,
        List<ScriptedManager> others,
        Func<ScriptedManager, int, Task> sendRequest
    )
    {
        using var stop = new CancellationTokenSource();
        int responseCount = 0;
        var watch = Stopwatch.StartNew();
        var repeatedRequests = others
            .Select((client, number) => Task.Run(() => RepeatRequest(client, number)))
            .ToArray();
        var waits = new List<double>();
        for (int i = 0; i < Pages; i++)
        {
            await Task.Delay(100);
            waits.Add(await honest.MeasureRequest(ApiHelper.RefreshDashboard()));
        }
        double responsesPerSecond = responseCount / watch.Elapsed.TotalSeconds;
        stop.Cancel();
        await Task.WhenAll(repeatedRequests);
        waits.Sort();
        ConsoleTable.Row(name, $"{waits[Pages / 2]:0.0}", $"{waits[^1]:0.0}", $"{responsesPerSecond:0}");

        async Task RepeatRequest(ScriptedManager client, int number)
        {
            while (!stop.IsCancellationRequested)
            {
                await sendRequest(client, number);
                Interlocked.Increment(ref responseCount);
            }
        }
    }
}
