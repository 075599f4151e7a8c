/*
 * Starts a game server in this process and prints how long a scripted manager waits for its
 * answers, then its memory and idle processor time. The order matters: the league rounds come
 * first and move the server's clock on by five hours in all, so the later figures come from a
 * world in which time has passed. MeasureWaits sends one request after another, so they never
 * compete.
 */
using System.Diagnostics;
using Vantrel.Server;

namespace Vantrel.Bench;

/// <summary>
/// Measures how fast the game server responds after a season has been played, and how much processor time it uses while
/// there are no requests.
/// </summary>
static class ResponseTimes
{
    const int Requests = 300;
    const int Rounds = 20;
    static readonly TimeSpan round = TimeSpan.FromMinutes(15);
    static readonly TimeSpan settle = TimeSpan.FromSeconds(3);
    static readonly TimeSpan rest = TimeSpan.FromSeconds(5);

    public static void Run() => Measure().GetAwaiter().GetResult();

    static async Task Measure()
    {
        var folder = Directory.CreateTempSubdirectory("server");
        var clock = new ShiftedClock();
        // Taken before the server exists, so that the difference leaves out what the process
        // already held.
        long memoryBefore = GC.GetTotalMemory(forceFullCollection: true);
        var server = new GameServer(
            new()
            {
                Folder = folder.FullName,
                Seed = 1,
                Clock = clock,
                IdleTimeout = TimeSpan.MaxValue,
            }
        );
        server.Start();
        using var manager = await ScriptedManager.Create(server.Url, 1);

        ConsoleTable.Header("the game server", "median", "slowest");
        await MeasureWaits("a league round, ms", Rounds, () =>
        {
            // Moves the clock on by 15 minutes just before the request, so the wait includes any
            // work that this makes due and that the request has to wait for.
            clock.Shift += round;
            return manager.MeasureRequest(ApiHelper.RefreshDashboard());
        });
        await MeasureWaits("dashboard, ms", Requests, () => manager.MeasureRequest(ApiHelper.RefreshDashboard()));
        await MeasureWaits("ladder, ms", Requests, () => manager.MeasureRequest(ApiHelper.GetLadderPage(-1, -1, -1)));
        long usedMemory = GC.GetTotalMemory(forceFullCollection: true) - memoryBefore;
        ConsoleTable.Row("memory, MB", $"{usedMemory / 1e6:0}");
        ConsoleTable.Row("idle processor, ms per second", $"{MeasureIdleProcessor():0.0}");
        server.Stop();
        folder.Delete(recursive: true);
    }

    static async Task MeasureWaits(string name, int count, Func<Task<double>> measureRequest)
    {
        var waits = new List<double>();
        for (int i = 0; i < count; i++)
            waits.Add(await measureRequest());
        waits.Sort();
        // Sorted, so the middle is the median: index 150 of 300 waits.
        ConsoleTable.Row(name, $"{waits[count / 2]:0.0}", $"{waits[^1]:0.0}");
    }

    static double MeasureIdleProcessor()
    {
        using var process = Process.GetCurrentProcess();
        // Lets work left over from the requests finish before the measurement.
        Thread.Sleep(settle);
        process.Refresh();
        var before = process.TotalProcessorTime;
        Thread.Sleep(rest);
        process.Refresh();
        // Covers the whole process: 50 ms used during the 5 seconds gives 10 ms per second.
        return (process.TotalProcessorTime - before).TotalMilliseconds / rest.TotalSeconds;
    }

    /// <summary>The real clock, moved forward by <see cref="Shift"/>.</summary>
    sealed class ShiftedClock : TimeProvider
    {
        public TimeSpan Shift { get; set; }

        public override DateTimeOffset GetUtcNow() => base.GetUtcNow() + Shift;

        /// <summary>
        /// Must match GetTimestamp, which counts ticks; otherwise elapsed times would be scaled
        /// wrongly.
        /// </summary>
        public override long TimestampFrequency => TimeSpan.TicksPerSecond;

        /// <summary>
        /// Follows the shifted time, so that elapsed times jump forward together with the date.
        /// </summary>
        public override long GetTimestamp() => GetUtcNow().Ticks;
    }
}
