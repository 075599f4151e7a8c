namespace Vantrel.Server.Tests;

/// <summary>A server with a world of its own, and a game that talks to it over the loopback address.</summary>
sealed class Playground : IDisposable
{
    static readonly HttpClient http = new(new SocketsHttpHandler { UseProxy = false });

    readonly string folder = Directory.CreateTempSubdirectory("server").FullName;

    public readonly HandClock Clock = new();
    public readonly List<string> Reports = [];
    public GameServer Server = null!;
    public string? Token;

    public Playground() => Start();

    public void Start()
    {
        Server = new(new() { Folder = folder, Seed = 7, Clock = Clock, Log = Reports.Add });
        Server.Start();
    }

    public void Restart()
    {
        Server.Stop();
        Start();
    }

    /// <summary>Asks as the game does: by GET, or by POST when there is a form.</summary>
    public T Ask<T>(Address address, params (string Key, string Value)[] form) where T : _ResponseDataModel, new()
    {
        string url = ApiHelper.getUrl(address, new()
        {
            GameServer = Server.Url, AnalyticsServer = Server.Url, GeolocationService = "", DeviceType = "TEST", DeviceId = "device", AuthToken = Token,
        });
        using var request = new HttpRequestMessage(form.Length == 0 ? HttpMethod.Get : HttpMethod.Post, url);
        if (form.Length > 0) request.Content = new FormUrlEncodedContent(form.ToDictionary());
        using var response = http.Send(request).EnsureSuccessStatusCode();
        using var text = new StreamReader(response.Content.ReadAsStream());
        return Json.createFromJSON<T>(text.ReadToEnd());
    }

    public _ResponseDataModel Ask(Address address, params (string Key, string Value)[] form) => Ask<_ResponseDataModel>(address, form);

    public void Dispose()
    {
        Assert.Empty(Server.World.Unsaved());
        Server.Stop();
        Directory.Delete(folder, recursive: true);
    }
}
