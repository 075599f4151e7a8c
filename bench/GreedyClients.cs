using System.Diagnostics;

namespace Vantrel.Bench;

/// <summary>
/// Measures how long a manager waits for pages while 200 other clients send requests without a pause, some of them
/// guessing passwords.
/// </summary>
static class GreedyClients
{
    const int Greedy = 200;
    const int ParallelSignups = 16;
    const int Pages = 40;

    public static void Run() => Measure().GetAwaiter().GetResult();

    static async Task Measure()
    {
        using var server = new ServerProcess();
        using var honest = await ScriptedManager.Create(server.Url, 0);
        var greedy = new List<ScriptedManager>();
        foreach (var some in Enumerable.Range(1, Greedy).Chunk(ParallelSignups))
            greedy.AddRange(await Task.WhenAll(some.Select(number => ScriptedManager.Create(server.Url, number))));

        ConsoleTable.Header("other clients", "median, ms", "slowest, ms", "requests/s");
        await Measure("none", []);
        await Measure(
            $"{Greedy}, requesting pages",
            greedy.Select<ScriptedManager, Func<Task>>(one => () => one.Send(ApiHelper.RefreshDashboard()))
        );
        await Measure(
            $"{Greedy}, guessing passwords",
            greedy.Select<ScriptedManager, Func<Task>>(
                (one, i) => () => one.IsRefused(ApiHelper.LogIn(new(), $"ann{i}@example.org", "guess"))
            )
        );
        foreach (var one in greedy)
            one.Dispose();

        async Task Measure(string name, IEnumerable<Func<Task>> requests)
        {
            using var stop = new CancellationTokenSource();
            int answers = 0;
            var watch = Stopwatch.StartNew();
            var others = requests
                .Select(request =>
                    Task.Run(async () =>
                    {
                        for (; !stop.IsCancellationRequested; Interlocked.Increment(ref answers))
                            await request();
                    })
                )
                .ToArray();
            var waits = new List<double>();
            for (int i = 0; i < Pages; i++)
            {
                await Task.Delay(100);
                waits.Add(await honest.MeasureRequest(ApiHelper.RefreshDashboard()));
            }
            double speed = answers / watch.Elapsed.TotalSeconds;
            stop.Cancel();
            await Task.WhenAll(others);
            waits.Sort();
            ConsoleTable.Row(name, $"{waits[Pages / 2]:0.0}", $"{waits[^1]:0.0}", $"{speed:0}");
        }
    }
}
