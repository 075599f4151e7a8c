/*
 * Runs a small HTTP server for tests. The constructor picks a port, starts listening and leaves
 * Serve running in the background, which handles one request at a time: it notes the URL, reads
 * the body, lets the test's function answer and closes the response. Dispose ends the loop.
 */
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

    /// <summary>
    /// Process 1234 starts from 20,000 + 34 * 100 = 23,400, so processes running side by side
    /// mostly try different ports.
    /// </summary>
    static int last_port = 20_000 + Environment.ProcessId % 100 * 100;

    /// <summary>One that stays free while it isn't used: systems give none of these to whoever doesn't mind which.</summary>
    public static int FreePort()
    {
        while (true)
        {
            int port = Interlocked.Increment(ref last_port);
            // Disposed on return, which releases the port for the caller.
            using var probe = new TcpListener(IPAddress.Loopback, port);
            try
            {
                probe.Start();
                return port;
            }
            catch (SocketException)
            {
            }
        }
    }

    public void Dispose() => listener.Abort();

    async Task Serve(Func<HttpListenerRequest, string, HttpListenerResponse, Task> answer)
    {
        while (listener.IsListening)
        {
            HttpListenerContext context;
            // Abort ends the pending wait with an exception, which is expected once the listener
            // has stopped.
            try { context = await listener.GetContextAsync(); }
            catch (Exception) when (!listener.IsListening) { return; }
            Asked.Add(context.Request.RawUrl!);
            var body = await new StreamReader(context.Request.InputStream, Encoding.UTF8).ReadToEndAsync();
            await answer(context.Request, body, context.Response);
            context.Response.Close();
        }
    }
}
