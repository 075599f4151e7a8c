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
        var club = new OfflineClub(new MemoryPreferences(), new((ulong)number)).Create(
            $"Ann {number}",
            $"Leeds {number}",
            204,
            4,
            "40",
            "3",
            "Yorkshire"
        );
        string answer = await manager.Send(
            ApiHelper.RegisterNewClub(
                new() { DeviceId = manager.identity.DeviceId },
                club.EncodeToJson(),
                shouldUseTutorialN: false,
                interruptMatchAB: 0
            )
        );
        manager.identity.AuthToken = Json.CreateFromJson<RegistrationResponse>(answer).AuthToken;
        await manager.Send(ApiHelper.JoinQualifierLeague());
        return manager;
    }

    /// <summary>Sends a request, by POST if it has a form, and returns the response.</summary>
    public async Task<string> Send(ApiRequest request)
    {
        string answer = await GetResponseText(request);
        return IsSuccess(answer) ? answer : throw new InvalidOperationException($"{request}: {answer}");
    }

    public async Task<bool> IsRefused(ApiRequest request) => !IsSuccess(await GetResponseText(request));

    static bool IsSuccess(string answer) => Json.CreateFromJson<ApiResponse>(answer).Status == ResponseStatus.Success;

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
