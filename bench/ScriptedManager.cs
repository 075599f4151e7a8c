using System.Diagnostics;

namespace Vantrel.Bench;

/// <summary>
/// A simulated manager with a new club, who sends requests to a server as the game does, over a connection of their
/// own.
/// </summary>
sealed class ScriptedManager : IDisposable
{
    readonly HttpClient http = new(
        new SocketsHttpHandler
        {
            UseProxy = false,
            SslOptions = { RemoteCertificateValidationCallback = (_, _, _, _) => true },
        }
    )
    {
        Timeout = TimeSpan.FromMinutes(2),
    };
    readonly ApiIdentity identity;

    ScriptedManager(string server, int number) =>
        identity = new()
        {
            GameServer = server,
            AnalyticsServer = server,
            GeolocationService = "",
            DeviceType = "bench",
            DeviceId = $"bench {number}",
        };

    public static async Task<ScriptedManager> Create(string server, int number)
    {
        var manager = new ScriptedManager(server, number);
        var club = SimulatedManager.FoundClub($"Ann {number}", $"Leeds {number}", new((ulong)number));
        var registration = ApiHelper.RegisterNewClub(
            new() { DeviceId = manager.identity.DeviceId },
            club.EncodeToJson(),
            shouldUseTutorialN: false,
            interruptMatchAB: 0
        );
        string response = await manager.Send(registration);
        manager.identity.AuthToken = Json.CreateFromJson<RegistrationResponse>(response).AuthToken;
        await manager.Send(ApiHelper.JoinQualifierLeague());
        return manager;
    }

    /// <summary>Creates a manager for each of the numbers, some of them at the same time.</summary>
    public static async Task<List<ScriptedManager>> CreateMany(string server, IEnumerable<int> numbers)
    {
        const int ParallelSignups = 16;
        var managers = new List<ScriptedManager>();
        foreach (int[] chunk in numbers.Chunk(ParallelSignups))
            managers.AddRange(await Task.WhenAll(chunk.Select(number => Create(server, number))));
        return managers;
    }

    /// <summary>Sends a request, by POST if it has a form, and returns the response.</summary>
    public async Task<string> Send(ApiRequest request)
    {
        string response = await GetResponseText(request);
        return IsSuccess(response) ? response : throw new InvalidOperationException($"{request}: {response}");
    }

    public async Task<bool> IsRefused(ApiRequest request) => !IsSuccess(await GetResponseText(request));

    static bool IsSuccess(string response) =>
        Json.CreateFromJson<ApiResponse>(response).Status == ResponseStatus.Success;

    async Task<string> GetResponseText(ApiRequest request)
    {
        using var httpRequest = new HttpRequestMessage(
            request.Form == null ? HttpMethod.Get : HttpMethod.Post,
            ApiHelper.GetUrl(request, identity)
        );
        if (request.Form is { } form)
            httpRequest.Content = new FormUrlEncodedContent(
                form.ToDictionary(field => field.Key, field => field.Value)
            );
        using var response = await http.SendAsync(httpRequest);
        return await response.EnsureSuccessStatusCode().Content.ReadAsStringAsync();
    }

    /// <summary>Opens a push connection to the server, and joins a room.</summary>
    /// <param name="eventReceived">Called for each event, with its name and its JSON.</param>
    public PushConnection Subscribe<T>(Http http, Room<T> room, Action joined, Action<string, string> eventReceived)
        where T : RoomNews, new()
    {
        var connection = new PushConnection(http, identity.GameServer, identity.AuthToken!)
        {
            EventReceived = eventReceived,
            RoomJoined = _ => joined(),
            Opened = () => { },
        };
        connection.JoinRoom(room.Name);
        connection.Open();
        return connection;
    }

    /// <summary>Returns the time until the response, in milliseconds.</summary>
    public async Task<double> MeasureRequest(ApiRequest request)
    {
        var watch = Stopwatch.StartNew();
        await Send(request);
        return watch.Elapsed.TotalMilliseconds;
    }

    public void Dispose() => http.Dispose();
}
