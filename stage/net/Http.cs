using System.Net;

namespace Vantrel.Stage;

/// <summary>A file that goes along with a form, in the form's field of that name.</summary>
public sealed record FormFile(string Field, string FileName, byte[] Bytes);

/// <summary>
/// Requests to servers. None throws: whatever goes wrong is told by the <see cref="HttpAnswer"/>. Addresses carry
/// the user's token in their query, so they are never logged, shown or put into an error.
/// </summary>
public sealed class Http : IDisposable
{
    const int LargestAnswer = 64 << 20;

    readonly HttpClient client;

    public Http(TimeSpan timeOut) => client = new(new SocketsHttpHandler
    {
        AutomaticDecompression = DecompressionMethods.All,
        PooledConnectionLifetime = TimeSpan.FromMinutes(10),
        Proxy = new ProxyToOthers(),
        UseCookies = false,
    })
    {
        Timeout = timeOut,
        MaxResponseContentBufferSize = LargestAnswer,
    };

    public Task<HttpAnswer> Get(string address, CancellationToken stop = default) => Send(HttpMethod.Get, address, null, stop);

    public Task<HttpAnswer> Post(string address, IEnumerable<KeyValuePair<string, string>> form, FormFile? file = null, CancellationToken stop = default)
    {
        if (file == null) return Send(HttpMethod.Post, address, new FormUrlEncodedContent(form), stop);
        var content = new MultipartFormDataContent();
        foreach (var (name, value) in form) content.Add(new StringContent(value), Quoted(name));
        content.Add(new ByteArrayContent(file.Bytes), Quoted(file.Field), Quoted(file.FileName));
        return Send(HttpMethod.Post, address, content, stop);
    }

    public void Dispose() => client.Dispose();

    // as browsers do it
    static string Quoted(string name) => $"\"{name.Replace("\"", "%22").Replace("\r", "%0D").Replace("\n", "%0A")}\"";

    async Task<HttpAnswer> Send(HttpMethod method, string address, HttpContent? content, CancellationToken stop)
    {
        try
        {
            using var request = new HttpRequestMessage(method, address) { Content = content };
            using var response = await client.SendAsync(request, stop).ConfigureAwait(false);
            var bytes = await response.Content.ReadAsByteArrayAsync(stop).ConfigureAwait(false);
            return new(response.IsSuccessStatusCode ? HttpFault.None : HttpFault.Refused, (int)response.StatusCode, bytes);
        }
        catch (OperationCanceledException)
        {
            return new(stop.IsCancellationRequested ? HttpFault.Cancelled : HttpFault.TimedOut, 0, []);
        }
        catch (Exception e) when (e is HttpRequestException or FormatException or InvalidOperationException or NotSupportedException)
        {
            return new(HttpFault.NoConnection, 0, []);
        }
    }

    /// <summary>The system's proxy for all but this machine, whose own servers a proxy can't reach.</summary>
    sealed class ProxyToOthers : IWebProxy
    {
        public ICredentials? Credentials
        {
            get => HttpClient.DefaultProxy.Credentials;
            set => HttpClient.DefaultProxy.Credentials = value;
        }

        public Uri? GetProxy(Uri destination) => HttpClient.DefaultProxy.GetProxy(destination);
        public bool IsBypassed(Uri host) => host.IsLoopback || HttpClient.DefaultProxy.IsBypassed(host);
    }
}
