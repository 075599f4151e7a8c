using System.Diagnostics;

namespace Vantrel.Bench;

/// <summary>A manager with a new club, who asks a server as the game does, over a connection of his own.</summary>
sealed class ScriptedManager : IDisposable
{
    readonly HttpClient http = new(new SocketsHttpHandler { UseProxy = false }) { Timeout = TimeSpan.FromMinutes(2) };
    readonly ApiIdentity identity;

    ScriptedManager(string server, int number) => identity = new()
    {
        GameServer = server, AnalyticsServer = server, GeolocationService = "", DeviceType = "bench", DeviceId = $"bench {number}",
    };

    public static async Task<ScriptedManager> Found(string server, int number)
    {
        var manager = new ScriptedManager(server, number);
        var club = new OfflineDataHelper(new MemoryPreferences(), new((ulong)number)).InitializeUserOfflineData(
            $"Ann {number}", $"Leeds {number}", 204, 4, "40", "3", "Yorkshire");
        string answer = await manager.Ask(ApiHelper.InitializeWithoutLeagueJoinUserAndMarkTutorialCompleted(),
            ("device_id", manager.identity.DeviceId), ("encrypted_user_offline_data", club.EncodeToJson()));
        manager.identity.AuthToken = Json.CreateFromJson<CompleteTutorialResponse>(answer).AuthToken;
        await manager.Ask(ApiHelper.MakeUserJoinQualifierLeague());
        return manager;
    }

    /// <summary>By GET, or by POST when there is a form.</summary>
    public async Task<string> Ask(Address address, params (string Key, string Value)[] form)
    {
        string answer = await Answer(address, form);
        return IsSuccess(answer) ? answer : throw new InvalidOperationException($"{address}: {answer}");
    }

    public async Task<bool> IsRefused(Address address, params (string Key, string Value)[] form) => !IsSuccess(await Answer(address, form));

    static bool IsSuccess(string answer) => Json.CreateFromJson<ResponseDataModel>(answer).Status == "SUCCESS";

    async Task<string> Answer(Address address, (string Key, string Value)[] form)
    {
        using var request = new HttpRequestMessage(form.Length == 0 ? HttpMethod.Get : HttpMethod.Post, ApiHelper.GetUrl(address, identity));
        if (form.Length > 0) request.Content = new FormUrlEncodedContent(form.ToDictionary());
        using var response = await http.SendAsync(request);
        return await response.EnsureSuccessStatusCode().Content.ReadAsStringAsync();
    }

    /// <summary>Milliseconds that an answer takes.</summary>
    public async Task<double> Time(Address address, params (string Key, string Value)[] form)
    {
        var watch = Stopwatch.StartNew();
        await Ask(address, form);
        return watch.Elapsed.TotalMilliseconds;
    }

    public void Dispose() => http.Dispose();
}
