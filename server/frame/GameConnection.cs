using System.Buffers;
using System.Net.WebSockets;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Threading.Channels;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;

namespace Vantrel.Server;

/// <summary>
/// The connection to one running game, on which the server can send events at any time: Socket.IO over a WebSocket.
/// </summary>
sealed class GameConnection(WebSocket socket) : IDisposable
{
    // each packet begins with its type in Engine.IO, and a message also with its type in Socket.IO
    const string Open = "0";
    const string Ping = "2";
    public const string Pong = "3";
    public const string SignIn = "40";
    const string Disconnect = "41";
    public const string Event = "42";
    public const string Acknowledgement = "43";
    public const string SignInError = "44";

    /// <summary>The fixed text that the WebSocket handshake appends to the client's key before hashing it.</summary>
    const string Salt = "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";
    const int HandshakeKeyLength = 24;
    const int MaxPacketLength = 16 << 10;
    const int MaxQueuedPackets = 256;

    static readonly TimeSpan pingInterval = TimeSpan.FromSeconds(25);
    static readonly TimeSpan pingTimeout = TimeSpan.FromSeconds(20);
    static readonly TimeSpan signInTimeout = TimeSpan.FromSeconds(10);
    static long lastNumber;

    readonly Channel<byte[]> outgoing = Channel.CreateBounded<byte[]>(
        new BoundedChannelOptions(MaxQueuedPackets) { SingleReader = true }
    );
    readonly CancellationTokenSource end = new();

    public readonly long Number = Interlocked.Increment(ref lastNumber);

    /// <summary>The names of the rooms that the game has joined.</summary>
    public readonly HashSet<string> Rooms = [];

    /// <summary>The ID of the manager who is playing, or 0 until the game has signed in.</summary>
    public int ManagerId;

    public bool IsSignedIn => ManagerId != 0;

    /// <summary>The <see cref="Server.Session.Hash"/> of the manager's session.</summary>
    public string Session = "";

    public ChannelReader<byte[]> Outgoing => outgoing.Reader;

    /// <summary>Completes the handshake of a WebSocket request. Refuses any other request, and returns null.</summary>
    public static async Task<GameConnection?> Accept(HttpContext context)
    {
        var upgrade = context.Features.Get<IHttpUpgradeFeature>();
        if (
            upgrade is not { IsUpgradableRequest: true }
            || context.Request.Headers.SecWebSocketKey is not [{ Length: HandshakeKeyLength } key]
        )
        {
            context.Response.StatusCode = StatusCodes.Status400BadRequest;
            return null;
        }
        var headers = context.Response.Headers;
        headers.Connection = "Upgrade";
        headers.Upgrade = "websocket";
        headers.SecWebSocketAccept = Convert.ToBase64String(SHA1.HashData(Encoding.ASCII.GetBytes(key + Salt)));

        var stream = await upgrade.UpgradeAsync();
        var options = new WebSocketCreationOptions { IsServer = true, KeepAliveInterval = TimeSpan.Zero };
        return new(WebSocket.CreateFromStream(stream, options));
    }

    public void Send(string packet) => Send(Encoding.UTF8.GetBytes(packet));

    /// <summary>
    /// Queues a packet for the game. If too many are already waiting, the connection is closed: the game then
    /// reconnects and asks for what it has missed.
    /// </summary>
    public void Send(byte[] packet)
    {
        if (!outgoing.Writer.TryWrite(packet))
            End();
    }

    public void End() => _ = end.CancelAsync();

    /// <summary>Disconnects the game in such a way that it doesn't reconnect automatically.</summary>
    public void CloseForGood()
    {
        Send(Disconnect);
        outgoing.Writer.TryComplete();
    }

    /// <summary>Sends and receives packets until either side closes the connection.</summary>
    /// <param name="onPacket">Called with each packet from the game. The connection is closed if this callback can't
    /// parse the packet.</param>
    public async Task ExchangePackets(Func<string, Task> onPacket)
    {
        // the first packet tells the game the connection's ID, the interval of the pings, and how long packets may be
        Send(
            $"{Open}{{\"sid\":\"{Number}\",\"upgrades\":[],\"pingInterval\":{pingInterval.TotalMilliseconds},"
                + $"\"pingTimeout\":{pingTimeout.TotalMilliseconds},\"maxPayload\":{MaxPacketLength}}}"
        );
        var sending = SendPackets();
        await using var pings = new Timer(_ => Send(Ping), null, pingInterval, pingInterval);
        try
        {
            await ReceivePackets(onPacket);
        }
        catch (Exception fault)
            when (fault
                    is WebSocketException
                        or IOException
                        or OperationCanceledException
                        or InvalidDataException
                        or JsonException
            ) { }
        finally
        {
            outgoing.Writer.TryComplete();
            await end.CancelAsync();
            await sending;
        }
    }

    async Task ReceivePackets(Func<string, Task> onPacket)
    {
        var received = new ArrayBufferWriter<byte>();
        while (received.WrittenCount <= MaxPacketLength)
        {
            using var timeout = CancellationTokenSource.CreateLinkedTokenSource(end.Token);
            timeout.CancelAfter(IsSignedIn ? pingInterval + pingTimeout : signInTimeout);
            var part = await socket.ReceiveAsync(received.GetMemory(256), timeout.Token);
            if (part.MessageType == WebSocketMessageType.Close)
                return;
            received.Advance(part.Count);
            if (!part.EndOfMessage)
                continue;
            await onPacket(Encoding.UTF8.GetString(received.WrittenSpan));
            received.ResetWrittenCount();
        }
    }

    async Task SendPackets()
    {
        try
        {
            await foreach (byte[] packet in Outgoing.ReadAllAsync(end.Token))
                await socket.SendAsync(packet, WebSocketMessageType.Text, endOfMessage: true, end.Token);
        }
        catch (Exception fault) when (fault is WebSocketException or IOException or OperationCanceledException) { }
        End();
    }

    public void Dispose()
    {
        socket.Dispose();
        end.Dispose();
    }
}
