using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Vantrel.Stage;

/// <summary>An address on this machine to which a web page sends somebody back when he is through there.</summary>
public sealed class WayBack : IDisposable
{
    readonly HttpListener listener = new();
    readonly byte[] page;

    /// <param name="host">What this machine is called in the address: some pages are particular about it.</param>
    /// <param name="page">What he reads in his browser then, in HTML.</param>
    public WayBack(string host, string page)
    {
        this.page = Encoding.UTF8.GetBytes(page);
        Address = $"http://{host}:{FreePort()}/";
        listener.Prefixes.Add(Address);
        listener.Start();
    }

    public string Address { get; }

    /// <summary>Brings what the page has sent along, as a query.</summary>
    public async Task<string> Arrived(CancellationToken stop)
    {
        while (true)
        {
            var visit = await listener.GetContextAsync().WaitAsync(stop).ConfigureAwait(false);
            var address = visit.Request.Url!;
            // browsers ask for a picture of the page too
            bool isIt = address is { AbsolutePath: "/", Query: not "" };
            visit.Response.StatusCode = (int)(isIt ? HttpStatusCode.OK : HttpStatusCode.NotFound);
            visit.Response.ContentType = "text/html; charset=utf-8";
            visit.Response.Close(isIt ? page : [], willBlock: true);
            if (isIt) return address.Query;
        }
    }

    public void Dispose() => listener.Close();

    static int FreePort()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }
}
