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
        string answer = await manager.Ask(ApiHelper.InitializeWithoutLeagueJoinUserAndMarkTutorialCompleted(
            new() { DeviceId = manager.identity.DeviceId }, club.EncodeToJson(), shouldUseTutorialN: false, interruptMatchAB: 0));
        manager.identity.AuthToken = Json.CreateFromJson<CompleteTutorialResponse>(answer).AuthToken;
        await manager.Ask(ApiHelper.MakeUserJoinQualifierLeague());
        return manager;
    }

    /// <summary>By GET, or by POST when there is a form.</summary>
    public async Task<string> Ask(Address address)
    {
        string answer = await Answer(address);
        return IsSuccess(answer) ? answer : throw new InvalidOperationException($"{address}: {answer}");
    }

    public async Task<bool> IsRefused(Address address) => !IsSuccess(await Answer(address));

    static bool IsSuccess(string answer) => Json.CreateFromJson<ResponseDataModel>(answer).Status == AnswerStatus.Success;

    async Task<string> Answer(Address address)
    {
        using var request = new HttpRequestMessage(address.Form == null ? HttpMethod.Get : HttpMethod.Post, ApiHelper.GetUrl(address, identity));
        if (address.Form is { } form) request.Content = new FormUrlEncodedContent(form.ToDictionary(field => field.Key, field => field.Value));
        using var response = await http.SendAsync(request);
        return await response.EnsureSuccessStatusCode().Content.ReadAsStringAsync();
    }

    /// <summary>Milliseconds that an answer takes.</summary>
    public async Task<double> Time(Address address)
    {
        var watch = Stopwatch.StartNew();
        await Ask(address);
        return watch.Elapsed.TotalMilliseconds;
    }

    public void Dispose() => http.Dispose();
}
