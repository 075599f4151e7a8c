using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Vantrel.Stage.Tests;

/// <summary>
/// An HTTP server on the loopback address that responds as a test wants, and records the requested URLs.
/// </summary>
sealed class TestHttpServer : IDisposable
{
    readonly HttpListener listener = new();

    public string Address { get; }
    public List<string> RequestedUrls { get; } = [];

    public TestHttpServer(Func<HttpListenerRequest, string, HttpListenerResponse, Task> answer)
    {
        Address = $"http://127.0.0.1:{FindFreePort()}/";
        listener.Prefixes.Add(Address);
        listener.Start();
        _ = Serve(answer);
    }

    const int PortsPerProcess = 1000;

    static int lastPort = 10_000;

    /// <summary>
    /// Reserves a range of <see cref="PortsPerProcess"/> ports for this process by listening on the first one. Other
    /// test processes then leave the whole range alone, even while this process has no server running.
    /// </summary>
    static readonly TcpListener reservation = ReservePorts();

    static TcpListener ReservePorts()
    {
        while (true)
        {
            var first = new TcpListener(IPAddress.Loopback, lastPort);
            try
            {
                first.Start();
                return first;
            }
            catch (SocketException)
            {
                lastPort += PortsPerProcess;
            }
        }
    }

    /// <summary>
    /// Returns a port that stays free until it is used: systems don't assign ports in this range automatically.
    /// </summary>
    public static int FindFreePort()
    {
        while (true)
        {
            int port = Interlocked.Increment(ref lastPort);
            using var probe = new TcpListener(IPAddress.Loopback, port);
            try
            {
                probe.Start();
                return port;
            }
            catch (SocketException) { }
        }
    }

    public void Dispose() => listener.Abort();

    async Task Serve(Func<HttpListenerRequest, string, HttpListenerResponse, Task> answer)
    {
        while (listener.IsListening)
        {
            HttpListenerContext context;
            try
            {
                context = await listener.GetContextAsync();
            }
            catch (Exception) when (!listener.IsListening)
            {
                return;
            }
            RequestedUrls.Add(context.Request.RawUrl!);
            try
            {
                var body = await new StreamReader(context.Request.InputStream, Encoding.UTF8).ReadToEndAsync();
                await answer(context.Request, body, context.Response);
                context.Response.Close();
            }
            catch (Exception e) when (e is HttpListenerException or IOException or ObjectDisposedException)
            {
                // the client has disconnected, but others may still connect
            }
        }
    }
}
