using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Vantrel.Stage;

/// <summary>
/// A local address to which a web page, such as one for signing in, redirects the browser when the user has finished
/// there.
/// </summary>
public sealed class RedirectListener : IDisposable
{
    readonly HttpListener listener = new();
    readonly byte[] page;

    /// <param name="host">The host name for this machine in the redirect address. Some sign-in pages accept only a
    /// certain one.</param>
    /// <param name="page">The HTML page that the browser shows after the redirect.</param>
    public RedirectListener(string host, string page)
    {
        this.page = Encoding.UTF8.GetBytes(page);
        Address = $"http://{host}:{FindFreePort()}/";
        listener.Prefixes.Add(Address);
        listener.Start();
    }

    public string Address { get; }

    /// <summary>Waits for the redirect, and returns the query that the web page has added to the address.</summary>
    public async Task<string> WaitForRedirect(CancellationToken stop)
    {
        while (true)
        {
            var context = await listener.GetContextAsync().WaitAsync(stop).ConfigureAwait(false);
            var address = context.Request.Url!;
            // ignores other requests, because browsers also ask for the page's icon
            bool isRedirect = address is { AbsolutePath: "/", Query: not "" };
            context.Response.StatusCode = (int)(isRedirect ? HttpStatusCode.OK : HttpStatusCode.NotFound);
            context.Response.ContentType = "text/html; charset=utf-8";
            context.Response.Close(isRedirect ? page : [], willBlock: true);
            if (isRedirect)
                return address.Query;
        }
    }

    public void Dispose() => listener.Close();

    static int FindFreePort()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }
}
