/*
 * Runs a game server inside the benchmark's own process and prints its response times, memory and
 * idle processor use. Run founds one club over HTTP, then sends requests as its manager, each
 * after the previous answer has been read. The server gets a clock that Run turns on by hand. The
 * rounds come first, so the later figures describe the world that they leave behind.
 */
using System.Diagnostics;
using Vantrel.Server;

namespace Vantrel.Bench;

/// <summary>How fast the game server answers when a season has been played, and what it costs while nobody asks.</summary>
static class ServerAnswers
{
    const int Asked = 300, Rounds = 20;
    static readonly TimeSpan round = TimeSpan.FromMinutes(15), settle = TimeSpan.FromSeconds(3), rest = TimeSpan.FromSeconds(5);

    public static void Run()
    {
        var folder = Directory.CreateTempSubdirectory("server");
        var clock = new TurnedClock();
        // Taken before the server exists, so that the difference includes what it keeps, along
        // with what the client in this process keeps.
        long before = GC.GetTotalMemory(forceFullCollection: true);
        var server = new GameServer(new() { Folder = folder.FullName, Seed = 1, Clock = clock, WaitsForManagers = false });
        server.Start();
        using var manager = new Founder(server.Url);

        Table.Head("the game server", "median", "slowest");
        // Each round turns the clock on by 15 minutes, 5 hours in all, and times the first request
        // after the jump.
        Measure("a round of the leagues, ms", Rounds, () =>
        {
            clock.Turned += round;
            manager.Ask(ApiHelper.refreshDashboard());
        });
        Measure("dashboard, ms", Asked, () => manager.Ask(ApiHelper.refreshDashboard()));
        Measure("ladder, ms", Asked, () => manager.Ask(ApiHelper.getF5LadderOpponentTeams(-1, -1, -1)));
        Table.Row("memory, MB", $"{(GC.GetTotalMemory(forceFullCollection: true) - before) / 1e6:0}");
        Table.Row("processor at rest, ms a second", $"{AtRest():0.0}");
        server.Stop();
        folder.Delete(recursive: true);
    }

    static void Measure(string name, int times, Action action)
    {
        // Sorted from fastest to slowest: of 300 times, index 150 is the median. There must be at
        // least one.
        double[] measured = [.. Enumerable.Range(0, times).Select(_ => Time(action)).Order()];
        Table.Row(name, $"{measured[times / 2]:0.0}", $"{measured[^1]:0.0}");
    }

    static double Time(Action action)
    {
        var watch = Stopwatch.StartNew();
        action();
        return watch.Elapsed.TotalMilliseconds;
    }

    /// <summary>
    /// Process caches what it has read, so each reading needs a Refresh. 25 ms of processor time in
    /// 5 seconds of rest give 5.0.
    /// </summary>
    static double AtRest()
    {
        using var process = Process.GetCurrentProcess();
        Thread.Sleep(settle);
        process.Refresh();
        var before = process.TotalProcessorTime;
        Thread.Sleep(rest);
        process.Refresh();
        return (process.TotalProcessorTime - before).TotalMilliseconds / rest.TotalSeconds;
    }

    /// <summary>Goes as the real one does, but for the time by which it is turned on.</summary>
    sealed class TurnedClock : TimeProvider
    {
        public TimeSpan Turned { get; set; }

        /// <summary>
        /// Timers and timestamps keep their real speed, because only the date is overridden.
        /// </summary>
        public override DateTimeOffset GetUtcNow() => base.GetUtcNow() + Turned;
    }

    /// <summary>A manager with a new club.</summary>
    sealed class Founder : IDisposable
    {
        readonly HttpClient http = new(new SocketsHttpHandler { UseProxy = false });
        readonly ApiIdentity identity;

        public Founder(string server)
        {
            identity = new() { GameServer = server, AnalyticsServer = server, GeolocationService = "", DeviceType = "bench", DeviceId = "bench" };
            var club = new OffLineDataHelper(new MemoryPreferences(), new(1)).initialiseUserOfflineData("Ann Lee", "Leeds Lions", 204, 4, "40", "3", "Yorkshire");
            string answer = Ask(ApiHelper.initializeWithoutLeagueJoinUserAndMarkTutorialCompleted(),
                new FormUrlEncodedContent([new("device_id", "bench"), new("encrypted_user_offline_data", club.encodeToJSON())]));
            // The request above went out without a token; later ones carry this one through
            // identity.
            identity.AuthToken = Json.createFromJSON<CompleteTutorialResponse>(answer).auth_token;
        }

        /// <summary>
        /// Sends a POST if there is a form, or else a GET, and throws unless the status is a
        /// success.
        /// </summary>
        public string Ask(Address address, HttpContent? form = null)
        {
            using var request = new HttpRequestMessage(form == null ? HttpMethod.Get : HttpMethod.Post, ApiHelper.getUrl(address, identity)) { Content = form };
            using var response = http.Send(request).EnsureSuccessStatusCode();
            return new StreamReader(response.Content.ReadAsStream()).ReadToEnd();
        }

        public void Dispose() => http.Dispose();
    }
}
