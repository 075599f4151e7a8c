/*
 * Sends requests to the server at Server over HTTP and turns the JSON answers into typed objects.
 * Server has to be set before the first request. SignUp stores the token it receives, and later
 * requests carry it, so one client acts for one manager at a time.
 */
namespace Vantrel.Server.Tests;

/// <summary>Asks a server as the game does.</summary>
sealed class GameClient
{
    static readonly HttpClient http = new(new SocketsHttpHandler { UseProxy = false });

    public string Server = "";
    public string? Token;

    /// <summary>By GET, or by POST when there is a form.</summary>
    public T Ask<T>(Address address, params (string Key, string Value)[] form) where T : _ResponseDataModel, new()
    {
        string url = ApiHelper.getUrl(address, new()
        {
            GameServer = Server, AnalyticsServer = Server, GeolocationService = "", DeviceType = "TEST", DeviceId = "device", AuthToken = Token,
        });
        using var request = new HttpRequestMessage(form.Length == 0 ? HttpMethod.Get : HttpMethod.Post, url);
        // ToDictionary throws if two fields share a key.
        if (form.Length > 0) request.Content = new FormUrlEncodedContent(form.ToDictionary());
        // An HTTP error status throws here, so a refusal reaches the caller only if it comes with
        // a success status and tells its reason in the body.
        using var response = http.Send(request).EnsureSuccessStatusCode();
        using var text = new StreamReader(response.Content.ReadAsStream());
        return Json.createFromJSON<T>(text.ReadToEnd());
    }

    public _ResponseDataModel Ask(Address address, params (string Key, string Value)[] form) => Ask<_ResponseDataModel>(address, form);

    public static UserOfflineData Found(string manager, string team, ulong seed = 1) =>
        new OffLineDataHelper(new MemoryPreferences(), new Dice(seed)).initialiseUserOfflineData(manager, team, 204, 4, "40", "3", "Yorkshire");

    /// <summary>Hands a new club over, and keeps the token.</summary>
    public CompleteTutorialResponse SignUp(UserOfflineData? record = null)
    {
        record ??= Found("Ann Lee", "Leeds Lions");
        var answer = Ask<CompleteTutorialResponse>(ApiHelper.initializeWithoutLeagueJoinUserAndMarkTutorialCompleted(),
            ("device_id", "device"), ("encrypted_user_offline_data", record.encodeToJSON()));
        // A refused sign-up leaves the earlier token in place, so the client stays whoever it was.
        if (answer.status == "SUCCESS") Token = answer.auth_token;
        return answer;
    }

    public _ResponseDataModel Set(string field, string value) => Ask(ApiHelper.userEditProfileUpdate(), (field, value));

    /// <summary>
    /// The dashboard arrives as JSON text inside a JSON answer, so it is parsed twice: first the
    /// answer, then the text in its field.
    /// </summary>
    public DashboardData Dashboard() =>
        Json.createFromJSON<DashboardData>(Ask<RefreshedDashboardData>(ApiHelper.refreshDashboard()).dashboard_data_json_format);
}
