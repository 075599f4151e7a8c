using System.Net.WebSockets;
using System.Text;
using System.Text.Json;
using System.Threading.Channels;

namespace Vantrel.Stage;

/// <summary>
/// A connection over which a server can send events at any time: Socket.IO over a web socket. When the connection
/// breaks, it is reopened and all rooms are joined again. The callbacks run on background threads.
/// </summary>
/// <param name="server">The server's address, without a trailing slash.</param>
/// <param name="token">Authenticates the user. It is sent over the open connection, so that no address contains
/// it.</param>
public sealed class PushConnection(Http http, string server, string token) : IDisposable
{
    /// <summary>
    /// The shortest and the longest delay before reconnecting, in seconds. The delay doubles with each attempt.
    /// </summary>
    const double MinRetrySeconds = .5;
    const double MaxRetrySeconds = 8;

    const int MaxPacketBytes = 1 << 20;

    /// <summary>
    /// After this much silence, the connection counts as broken, since a working server sends something more often.
    /// </summary>
    static readonly TimeSpan silenceTimeout = TimeSpan.FromSeconds(45);

    readonly CancellationTokenSource stopping = new();
    readonly HashSet<string> rooms = [];
    readonly Dictionary<string, string> pendingJoins = [];

    /// <summary>The packets to be sent; null while the connection is broken.</summary>
    Channel<string>? outgoing;
    int lastRequestId;

    /// <summary>Called with the name of an event and its data in JSON.</summary>
    public required Action<string, string> EventReceived { get; init; }

    /// <summary>
    /// Called with the name of a room that has been joined, also after reconnecting. From then on, no event of the room
    /// is missed.
    /// </summary>
    public required Action<string> RoomJoined { get; init; }

    /// <summary>Called when the connection has been opened or reopened.</summary>
    public required Action Opened { get; init; }

    /// <summary>The address of the web socket; null if the token would cross a network unencrypted.</summary>
    Uri? Address =>
        Uri.TryCreate($"{server}/socket.io/?EIO=4&transport=websocket", UriKind.Absolute, out var address)
        && (address.Scheme == Uri.UriSchemeHttps || address.IsLoopback)
            ? new UriBuilder(address)
            {
                Scheme = address.Scheme == Uri.UriSchemeHttps ? Uri.UriSchemeWss : Uri.UriSchemeWs,
            }.Uri
            : null;

    /// <summary>Whether the server can't be reached at the moment. The connection is being retried.</summary>
    public bool IsBroken
    {
        get => Volatile.Read(ref field);
        private set => Volatile.Write(ref field, value);
    }

    /// <summary>Whether the server has closed the connection for good. If so, it isn't reopened.</summary>
    public bool IsClosed
    {
        get => Volatile.Read(ref field);
        private set => Volatile.Write(ref field, value);
    }

    public void Open()
    {
        if (Address is { } address)
            Task.Run(() => KeepConnected(address));
    }

    public void JoinRoom(string room)
    {
        lock (rooms)
            if (rooms.Add(room))
                RequestJoin(room);
    }

    public void LeaveRoom(string room)
    {
        lock (rooms)
            if (rooms.Remove(room))
                SendEvent("leaveRoom", room);
    }

    /// <summary>Sends an event and its arguments, if the connection is open.</summary>
    public void SendEvent(params string[] eventAndArguments)
    {
        lock (rooms)
            outgoing?.Writer.TryWrite($"42{JsonSerializer.Serialize(eventAndArguments)}");
    }

    /// <summary>Asks to join a room. The server acknowledges the request when the room has been joined.</summary>
    void RequestJoin(string room)
    {
        if (outgoing == null)
            return;
        pendingJoins[$"{++lastRequestId}"] = room;
        outgoing.Writer.TryWrite($"42{lastRequestId}{JsonSerializer.Serialize(new[] { "joinRoom", room })}");
    }

    async Task KeepConnected(Uri address)
    {
        for (
            double wait = MinRetrySeconds;
            !stopping.IsCancellationRequested;
            wait = Math.Min(MaxRetrySeconds, 2 * wait)
        )
        {
            try
            {
                using var socket = new ClientWebSocket();
                socket.Options.KeepAliveInterval = TimeSpan.Zero;
                await http.Connect(socket, address, stopping.Token);
                await HandlePackets(socket, () => wait = MinRetrySeconds / 2);
                if (IsClosed)
                    return;
            }
            catch (Exception fault)
                when (fault
                        is WebSocketException
                            or IOException
                            or OperationCanceledException
                            or JsonException
                            or InvalidOperationException
                ) { }
            IsBroken = true;
            // a random pause, so that the games that have lost the server don't all reconnect at the same moment
            var pause = TimeSpan.FromSeconds(wait * (.5 + Random.Shared.NextDouble() / 2));
            await Task.Delay(pause, stopping.Token).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        }
    }

    async Task HandlePackets(ClientWebSocket socket, Action opened)
    {
        var packets = Channel.CreateUnbounded<string>(new() { SingleReader = true });
        using var broken = CancellationTokenSource.CreateLinkedTokenSource(stopping.Token);
        var sending = SendPackets(socket, packets.Reader, broken.Token);
        try
        {
            while (!IsClosed && await ReceivePacket(socket, broken.Token) is { } packet)
                switch (packet)
                {
                    case "2":
                        packets.Writer.TryWrite("3");
                        break;
                    case ['0', ..]:
                        packets.Writer.TryWrite($"40{JsonSerializer.Serialize(new { token })}");
                        break;
                    case ['4', '1' or '4', ..]:
                        IsClosed = true;
                        break;
                    case ['4', '0', ..]:
                        opened();
                        StartSending(packets);
                        Opened();
                        break;
                    case ['4', '3', .. var answer]:
                        OnAcknowledged(answer);
                        break;
                    case ['4', '2', .. var json]:
                        using (var message = JsonDocument.Parse(json))
                            if (
                                message.RootElement is { ValueKind: JsonValueKind.Array } all
                                && all.GetArrayLength() == 2
                            )
                                EventReceived(all[0].ToString(), all[1].GetRawText());
                        break;
                }
        }
        finally
        {
            lock (rooms)
                outgoing = null;
            broken.Cancel();
            await sending;
        }
    }

    void StartSending(Channel<string> packets)
    {
        lock (rooms)
        {
            outgoing = packets;
            IsBroken = false;
            pendingJoins.Clear();
            foreach (string room in rooms)
                RequestJoin(room);
        }
    }

    /// <summary>Handles an acknowledgement such as "7[true]", which is for request 7.</summary>
    void OnAcknowledged(string answer)
    {
        string? room;
        lock (rooms)
            if (!pendingJoins.Remove(answer.Split('[')[0], out room) || !rooms.Contains(room))
                return;
        if (answer.EndsWith("[true]"))
            RoomJoined(room);
    }

    /// <summary>Receives a packet; null if the server has closed the connection.</summary>
    static async Task<string?> ReceivePacket(ClientWebSocket socket, CancellationToken broken)
    {
        using var silence = CancellationTokenSource.CreateLinkedTokenSource(broken);
        silence.CancelAfter(silenceTimeout);
        using var packet = new MemoryStream();
        byte[] bytes = new byte[4096];
        while (true)
        {
            var part = await socket.ReceiveAsync(bytes.AsMemory(), silence.Token);
            if (part.MessageType == WebSocketMessageType.Close)
                return null;
            packet.Write(bytes, 0, part.Count);
            if (packet.Length > MaxPacketBytes)
                throw new IOException("The server says more than anybody can listen to");
            if (part.EndOfMessage)
                return Encoding.UTF8.GetString(packet.GetBuffer(), 0, (int)packet.Length);
        }
    }

    static async Task SendPackets(ClientWebSocket socket, ChannelReader<string> packets, CancellationToken broken)
    {
        try
        {
            await foreach (string packet in packets.ReadAllAsync(broken))
                await socket.SendAsync(
                    Encoding.UTF8.GetBytes(packet),
                    WebSocketMessageType.Text,
                    endOfMessage: true,
                    broken
                );
        }
        // the loop that receives packets handles the broken connection
        catch (Exception fault)
            when (fault is WebSocketException or IOException or OperationCanceledException or InvalidOperationException)
        { }
    }

    public void Dispose() => stopping.Cancel();
}
