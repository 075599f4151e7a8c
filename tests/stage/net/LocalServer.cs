using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Vantrel.Stage.Tests;

/// <summary>Answers requests on this machine as a test wants, and keeps what it was asked.</summary>
sealed class LocalServer : IDisposable
{
    readonly HttpListener listener = new();

    public string Address { get; }
    public List<string> Asked { get; } = [];

    public LocalServer(Func<HttpListenerRequest, string, HttpListenerResponse, Task> answer)
    {
        Address = $"http://127.0.0.1:{FreePort()}/";
        listener.Prefixes.Add(Address);
        listener.Start();
        _ = Serve(answer);
    }

    public static int FreePort()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }

    public void Dispose() => listener.Abort();

    async Task Serve(Func<HttpListenerRequest, string, HttpListenerResponse, Task> answer)
    {
        while (listener.IsListening)
        {
            HttpListenerContext context;
            try { context = await listener.GetContextAsync(); }
            catch (Exception) when (!listener.IsListening) { return; }
            Asked.Add(context.Request.RawUrl!);
            var body = await new StreamReader(context.Request.InputStream, Encoding.UTF8).ReadToEndAsync();
            await answer(context.Request, body, context.Response);
            context.Response.Close();
        }
    }
}
