using System.Diagnostics;

namespace Vantrel.Bench;

/// <summary>A simulated manager with a new club, who sends requests to a server as the game does, over a separate connection.</summary>
sealed class ScriptedManager : IDisposable
{
    readonly HttpClient http = new(new SocketsHttpHandler { UseProxy = false, SslOptions = { RemoteCertificateValidationCallback = (_, _, _, _) => true } })
    {
        Timeout = TimeSpan.FromMinutes(2),
    };
    readonly ApiIdentity identity;

    ScriptedManager(string server, int number) => identity = new()
    {
        GameServer = server, AnalyticsServer = server, GeolocationService = "", DeviceType = "bench", DeviceId = $"bench {number}",
    };

    public static async Task<ScriptedManager> Found(string server, int number)
    {
        var manager = new ScriptedManager(server, number);
        var club = new FoundedClub(new MemoryPreferences(), new((ulong)number)).Found(
            $"Ann {number}", $"Leeds {number}", 204, 4, "40", "3", "Yorkshire");
        string answer = await manager.Ask(ApiHelper.InitializeWithoutLeagueJoinUserAndMarkTutorialCompleted(
            new() { DeviceId = manager.identity.DeviceId }, club.EncodeToJson(), shouldUseTutorialN: false, interruptMatchAB: 0));
        manager.identity.AuthToken = Json.CreateFromJson<CompleteTutorialResponse>(answer).AuthToken;
        await manager.Ask(ApiHelper.MakeUserJoinQualifierLeague());
        return manager;
    }

    /// <summary>Sends a request, by POST if the address has a form, and returns the response.</summary>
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

    /// <summary>Opens a push connection to the server, and joins a room.</summary>
    /// <param name="heard">Called for each event, with its name and its JSON.</param>
    public PushLine Listen<T>(Http http, Room<T> room, Action entered, Action<string, string> heard) where T : RoomNews, new()
    {
        var line = new PushLine(http, identity.GameServer, identity.AuthToken!) { Heard = heard, Entered = _ => entered(), Opened = () => { } };
        line.Enter(room.Name);
        line.Open();
        return line;
    }

    /// <summary>Returns the time until the response, in milliseconds.</summary>
    public async Task<double> Time(Address address)
    {
        var watch = Stopwatch.StartNew();
        await Ask(address);
        return watch.Elapsed.TotalMilliseconds;
    }

    public void Dispose() => http.Dispose();
}
