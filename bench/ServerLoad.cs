/*
 * Measures two kinds of load on servers that run in processes of their own, so that the processor
 * time and memory read from them exclude the simulated managers. Measure lets a growing crowd send
 * random requests: each manager runs Play, and all of them put their waits into one bag.
 * MeasureListeners then starts another server, where managers only listen to the chat while a few
 * of them write. There, the sender stores the time in sentAt, and OnEvent compares it with each
 * arrival.
 */
using System.Collections.Concurrent;
using System.Diagnostics;

namespace Vantrel.Bench;

/// <summary>
/// Measures how long managers wait for responses when many play on one server, and each sends a request every few
/// seconds.
/// </summary>
static class ServerLoad
{
    /// <summary>
    /// The mean pause in seconds: Play draws pauses between 0 and twice this value. At 3, 2000
    /// managers send at most about 667 requests a second, and fewer when they have to wait for
    /// answers.
    /// </summary>
    const int RequestInterval = 3;
    /// <summary>
    /// Must not decrease, because managers are only ever added: a smaller size would give
    /// Enumerable.Range a negative count, and it would throw.
    /// </summary>
    static readonly int[] sizes = [250, 1000, 2000];
    static readonly TimeSpan measured = TimeSpan.FromSeconds(30);

    /// <summary>
    /// How many times faster than real time the world's clock runs. A day passes during each measurement, so that all
    /// leagues play a round.
    /// </summary>
    static readonly double pace = TimeSpan.FromDays(1) / measured;

    /// <summary>The requests that managers send. The most frequent ones are listed twice.</summary>
    static readonly ApiRequest[] requests =
    [
        ApiHelper.RefreshDashboard(),
        ApiHelper.RefreshDashboard(),
        ApiHelper.LogEventOnServer("CLICK"),
        ApiHelper.LogEventOnServer("CLICK"),
        ApiHelper.GetLadderPage(-1, -1, -1),
        ApiHelper.GetLadderLeaderboard(0),
        ApiHelper.GetTeamMatches(0),
        ApiHelper.GetSortedPlayerList(0, ""),
        ApiHelper.GetQualifierLeaguePage(0),
        ApiHelper.GetMatchTracker(),
        ApiHelper.GetFinancesPage(),
        ApiHelper.GetNotifications(0),
        ApiHelper.GetChat(ChatPage.GlobalChatBoxId, 0),
        ApiHelper.SendChatMessage(ChatPage.GlobalChatBoxId, "Good luck, everybody!", 0, "", ""),
        ApiHelper.UpdateProfileField(ProfileField.City, "Leeds"),
    ];

    public static void Run() => Measure().GetAwaiter().GetResult();

    static async Task Measure()
    {
        using var server = new ServerProcess(pace);
        var managers = new List<ScriptedManager>();
        ConsoleTable.Header("managers at once", "requests/s", "median, ms", "99%, ms", "slowest, ms", "processor, %");
        foreach (int size in sizes)
        {
            // Continues the numbering of the managers who already play: going from 250 to 1000
            // adds the 750 numbers from 250 to 999. They are created before the watch starts, so
            // founding clubs isn't measured.
            var newNumbers = Enumerable.Range(managers.Count, size - managers.Count);
            managers.AddRange(await ScriptedManager.CreateMany(server.Url, newNumbers));
            var measuredWaits = new ConcurrentBag<double>();
            var watch = Stopwatch.StartNew();
            var processorTimeBefore = server.ProcessorTime;
            // Ends when the slowest manager has finished, which can be later than the 30 seconds.
            // The rates below therefore divide by the elapsed time.
            await Task.WhenAll(managers.Select((manager, i) => Play(manager, new((ulong)i), measuredWaits)));
            double[] waits = [.. measuredWaits.Order()];
            // Of 1000 sorted waits, index 500 is the median and index 990 the 99th percentile.
            // Processor use is relative to one core: 45 seconds of processor time in 30 seconds
            // show as 150%.
            ConsoleTable.Row(
                $"{size:N0}",
                $"{waits.Length / watch.Elapsed.TotalSeconds:0}",
                $"{waits[waits.Length / 2]:0.0}",
                $"{waits[waits.Length * 99 / 100]:0.0}",
                $"{waits[^1]:0.0}",
                $"{100 * (server.ProcessorTime - processorTimeBefore) / watch.Elapsed:0}"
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
        const int ListenerCount = 500;
        const int MessageCount = 40;
        const int MillisecondsBetweenMessages = 250;

        // every new manager is greeted in the chat, which everybody receives: wait for the last greeting before
        // measuring
        var welcome = TimeSpan.FromSeconds(40);
        var rest = TimeSpan.FromSeconds(20);
        using var server = new ServerProcess(encrypts: true);
        using var http = new Http(TimeSpan.FromSeconds(20), (_, _, _, _) => true);
        var managers = await ScriptedManager.CreateMany(server.Url, Enumerable.Range(0, ListenerCount));

        // Read when the managers exist but don't listen yet, so that only growth from here on is
        // divided among the listeners.
        long memoryBefore = server.MemoryBytes;
        var measuredWaits = new ConcurrentBag<double>();
        // Shared with callbacks that can run on other threads, hence the Volatile and Interlocked
        // calls on this and joinedCount.
        long sentAt = 0;
        int joinedCount = 0;
        var chat = Rooms.OfChat(ChatPage.GlobalChatBoxId);
        var connections = managers.ConvertAll(manager =>
            manager.Subscribe(http, chat, () => Interlocked.Increment(ref joinedCount), OnEvent)
        );
        // Messages sent before everybody has joined would lower the share that is heard.
        while (Volatile.Read(ref joinedCount) < ListenerCount)
            await Task.Delay(100);
        await Task.Delay(welcome);
        long usedMemory = server.MemoryBytes - memoryBefore;

        var processorTimeBefore = server.ProcessorTime;
        var watch = Stopwatch.StartNew();
        await Task.Delay(rest);
        var idleProcessorTime = server.ProcessorTime - processorTimeBefore;
        // 100 ms of processor time in 20 seconds give 5.0.
        double idleMillisecondsPerSecond = idleProcessorTime.TotalMilliseconds / watch.Elapsed.TotalSeconds;

        processorTimeBefore = server.ProcessorTime;
        for (int i = 0; i < MessageCount; i++)
        {
            // Set before sending, so that a wait includes the sender's own request.
            Volatile.Write(ref sentAt, Stopwatch.GetTimestamp());
            await managers[i]
                .Send(ApiHelper.SendChatMessage(ChatPage.GlobalChatBoxId, $"Number {i}", int.MaxValue, "", ""));
            // Gives the message time to reach the listeners before the next one overwrites sentAt.
            await Task.Delay(MillisecondsBetweenMessages);
        }
        double[] waits = [.. measuredWaits.Order()];
        ConsoleTable.Header("listeners", "heard, %", "median, ms", "99%, ms", "slowest, ms");
        // 500 listeners and 40 messages make 20,000 expected arrivals. The division drops
        // fractions, so 19,950 arrivals show as 99, not 100.
        ConsoleTable.Row(
            $"{ListenerCount}",
            $"{100 * waits.Length / ListenerCount / MessageCount}",
            $"{waits[waits.Length / 2]:0}",
            $"{waits[waits.Length * 99 / 100]:0}",
            $"{waits[^1]:0}"
        );
        var messageProcessorTime = server.ProcessorTime - processorTimeBefore;
        ConsoleTable.Row("processor per message, ms", $"{messageProcessorTime.TotalMilliseconds / MessageCount:0}");
        ConsoleTable.Row("idle processor, ms per second", $"{idleMillisecondsPerSecond:0.0}");
        ConsoleTable.Row("memory per listener, KB", $"{usedMemory / ListenerCount / 1000}");
        foreach (var connection in connections)
            connection.Dispose();
        foreach (var manager in managers)
            manager.Dispose();

        // Runs once for each event that a listener receives. Greetings are skipped by their text,
        // so the filter must match the start of the messages sent above.
        void OnEvent(string name, string news)
        {
            bool isMeasuredMessage = news.Contains("\"message\":\"Number");
            if (isMeasuredMessage)
                measuredWaits.Add(Stopwatch.GetElapsedTime(Volatile.Read(ref sentAt)).TotalMilliseconds);
        }
    }

    static async Task Play(ScriptedManager manager, Dice dice, ConcurrentBag<double> waits)
    {
        var watch = Stopwatch.StartNew();
        while (watch.Elapsed < measured)
        {
            // Pausing first spreads out the managers, who would otherwise all start with a request
            // at the same moment.
            await Task.Delay(TimeSpan.FromSeconds(2 * RequestInterval * dice.NextSingle()));
            waits.Add(await manager.MeasureRequest(dice.Pick(requests)));
        }
    }
}
