using System.Collections.Concurrent;
using System.Diagnostics;

namespace Vantrel.Bench;

/// <summary>
/// Measures how long managers wait for responses when many play on one server, and each sends a request every few
/// seconds.
/// </summary>
static class ServerLoad
{
    const int RequestInterval = 3;
    const int ParallelSignups = 16;
    static readonly int[] sizes = [250, 1000, 2000];
    static readonly TimeSpan measured = TimeSpan.FromSeconds(30);

    /// <summary>
    /// How many times faster than real time the world's clock runs. A day passes during each measurement, so that all
    /// leagues play a round.
    /// </summary>
    static readonly double pace = TimeSpan.FromDays(1) / measured;

    /// <summary>The requests that managers send. The most frequent ones are listed twice.</summary>
    static readonly Func<ScriptedManager, Task<double>>[] requests =
    [
        one => one.MeasureRequest(ApiHelper.RefreshDashboard()),
        one => one.MeasureRequest(ApiHelper.RefreshDashboard()),
        one => one.MeasureRequest(ApiHelper.LogEventOnServer("CLICK")),
        one => one.MeasureRequest(ApiHelper.LogEventOnServer("CLICK")),
        one => one.MeasureRequest(ApiHelper.GetLadderPage(-1, -1, -1)),
        one => one.MeasureRequest(ApiHelper.GetLadderLeaderboard(0)),
        one => one.MeasureRequest(ApiHelper.GetTeamMatches(0)),
        one => one.MeasureRequest(ApiHelper.GetSortedPlayerList(0, "")),
        one => one.MeasureRequest(ApiHelper.GetQualifierLeaguePage(0)),
        one => one.MeasureRequest(ApiHelper.GetMatchTracker()),
        one => one.MeasureRequest(ApiHelper.GetFinancesPage()),
        one => one.MeasureRequest(ApiHelper.GetNotifications(0)),
        one => one.MeasureRequest(ApiHelper.GetChat(ChatPage.GlobalChatBoxId, 0)),
        one =>
            one.MeasureRequest(ApiHelper.SendChatMessage(ChatPage.GlobalChatBoxId, "Good luck, everybody!", 0, "", "")),
        one => one.MeasureRequest(ApiHelper.UpdateProfileField(ProfileField.City, "Leeds")),
    ];

    public static void Run() => Measure().GetAwaiter().GetResult();

    static async Task Measure()
    {
        using var server = new ServerProcess(pace);
        var managers = new List<ScriptedManager>();
        ConsoleTable.Header("managers at once", "requests/s", "median, ms", "99%, ms", "slowest, ms", "processor, %");
        foreach (int size in sizes)
        {
            var joining = Enumerable.Range(managers.Count, size - managers.Count).Chunk(ParallelSignups);
            foreach (var some in joining)
                managers.AddRange(
                    await Task.WhenAll(some.Select(number => ScriptedManager.Create(server.Url, number)))
                );

            var waits = new ConcurrentBag<double>();
            var watch = Stopwatch.StartNew();
            var before = server.ProcessorTime;
            await Task.WhenAll(managers.Select((manager, i) => Play(manager, new((ulong)i), waits)));
            double[] all = [.. waits.Order()];
            ConsoleTable.Row(
                $"{size:N0}",
                $"{all.Length / watch.Elapsed.TotalSeconds:0}",
                $"{all[all.Length / 2]:0.0}",
                $"{all[all.Length * 99 / 100]:0.0}",
                $"{all[^1]:0.0}",
                $"{100 * (server.ProcessorTime - before) / watch.Elapsed:0}"
            );
        }
        foreach (var manager in managers)
            manager.Dispose();
        await MeasureListeners();
    }

    /// <summary>
    /// Measures how much memory and processor time the server needs for managers who have a chat open, and how soon
    /// they get a message.
    /// </summary>
    static async Task MeasureListeners()
    {
        const int Size = 500;
        const int Messages = 40;
        const int BetweenMessages = 250;

        // every new manager is greeted in the chat, which everybody receives: wait for the last greeting before
        // measuring
        var welcome = TimeSpan.FromSeconds(40);
        var rest = TimeSpan.FromSeconds(20);
        using var server = new ServerProcess(encrypts: true);
        using var http = new Http(TimeSpan.FromSeconds(20), (_, _, _, _) => true);
        var managers = new List<ScriptedManager>();
        foreach (var some in Enumerable.Range(0, Size).Chunk(ParallelSignups))
            managers.AddRange(await Task.WhenAll(some.Select(number => ScriptedManager.Create(server.Url, number))));
        long memory = server.MemoryBytes;
        var waits = new ConcurrentBag<double>();
        long sentAt = 0L;
        int joined = 0;
        var everybody = Rooms.OfChat(ChatPage.GlobalChatBoxId);
        var connections = managers.ConvertAll(manager =>
            manager.Subscribe(
                http,
                everybody,
                () => Interlocked.Increment(ref joined),
                (name, news) =>
                {
                    if (news.Contains("\"message\":\"Number"))
                        waits.Add(Stopwatch.GetElapsedTime(Volatile.Read(ref sentAt)).TotalMilliseconds);
                }
            )
        );
        while (Volatile.Read(ref joined) < Size)
            await Task.Delay(100);
        await Task.Delay(welcome);
        memory = server.MemoryBytes - memory;
        var before = server.ProcessorTime;
        var watch = Stopwatch.StartNew();
        await Task.Delay(rest);
        double atRest = (server.ProcessorTime - before).TotalMilliseconds / watch.Elapsed.TotalSeconds;

        before = server.ProcessorTime;
        for (int i = 0; i < Messages; i++)
        {
            Volatile.Write(ref sentAt, Stopwatch.GetTimestamp());
            await managers[i]
                .Send(ApiHelper.SendChatMessage(ChatPage.GlobalChatBoxId, $"Number {i}", int.MaxValue, "", ""));
            await Task.Delay(BetweenMessages);
        }
        double[] all = [.. waits.Order()];
        ConsoleTable.Header("listeners", "heard, %", "median, ms", "99%, ms", "slowest, ms");
        ConsoleTable.Row(
            $"{Size}",
            $"{100 * all.Length / Size / Messages}",
            $"{all[all.Length / 2]:0}",
            $"{all[all.Length * 99 / 100]:0}",
            $"{all[^1]:0}"
        );
        ConsoleTable.Row(
            "processor per message, ms",
            $"{(server.ProcessorTime - before).TotalMilliseconds / Messages:0}"
        );
        ConsoleTable.Row("idle processor, ms per second", $"{atRest:0.0}");
        ConsoleTable.Row("memory per listener, KB", $"{memory / Size / 1000}");
        foreach (var connection in connections)
            connection.Dispose();
        foreach (var manager in managers)
            manager.Dispose();
    }

    static async Task Play(ScriptedManager manager, Dice dice, ConcurrentBag<double> waits)
    {
        var watch = Stopwatch.StartNew();
        while (watch.Elapsed < measured)
        {
            await Task.Delay(TimeSpan.FromSeconds(2 * RequestInterval * dice.NextSingle()));
            waits.Add(await dice.Pick(requests)(manager));
        }
    }
}
