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
    /// The first character of a packet is its type. The second character of a message packet is the type of the
    /// message.
    /// </summary>
    const char OpenPacket = '0';
    const char PingPacket = '2';
    const char PongPacket = '3';
    const char MessagePacket = '4';
    const char ConnectMessage = '0';
    const char DisconnectMessage = '1';
    const char EventMessage = '2';
    const char AcknowledgementMessage = '3';
    const char ErrorMessage = '4';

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
    Uri? Address
    {
        get
        {
            string text = $"{server}/socket.io/?EIO=4&transport=websocket";
            if (!Uri.TryCreate(text, UriKind.Absolute, out var address))
                return null;
            bool isEncrypted = address.Scheme == Uri.UriSchemeHttps;
            if (!isEncrypted && !address.IsLoopback)
                return null;
            return new UriBuilder(address) { Scheme = isEncrypted ? Uri.UriSchemeWss : Uri.UriSchemeWs }.Uri;
        }
    }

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
            outgoing?.Writer.TryWrite(CreateEventPacket(requestId: "", eventAndArguments));
    }

    static string CreateEventPacket(string requestId, string[] eventAndArguments) =>
        $"{MessagePacket}{EventMessage}{requestId}{JsonSerializer.Serialize(eventAndArguments)}";

    /// <summary>Asks to join a room. The server acknowledges the request when the room has been joined.</summary>
    void RequestJoin(string room)
    {
        if (outgoing == null)
            return;
        lastRequestId++;
        string requestId = $"{lastRequestId}";
        pendingJoins[requestId] = room;
        outgoing.Writer.TryWrite(CreateEventPacket(requestId, ["joinRoom", room]));
    }

    async Task KeepConnected(Uri address)
    {
        double retrySeconds = MinRetrySeconds;
        while (!stopping.IsCancellationRequested)
        {
            // the delay is doubled below, so that the first one after a working connection is the shortest
            await RunConnection(address, resetRetryDelay: () => retrySeconds = MinRetrySeconds / 2);
            if (IsClosed)
                return;

            IsBroken = true;
            http.AbandonConnections();
            // a random pause, so that the games that have lost the server don't all reconnect at the same moment
            var pause = TimeSpan.FromSeconds(retrySeconds * (.5 + Random.Shared.NextDouble() / 2));
            await Task.Delay(pause, stopping.Token).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
            retrySeconds = Math.Min(MaxRetrySeconds, 2 * retrySeconds);
        }
    }

    /// <summary>Connects to the server, and handles packets until the connection ends or breaks.</summary>
    async Task RunConnection(Uri address, Action resetRetryDelay)
    {
        try
        {
            using var socket = new ClientWebSocket();
            socket.Options.KeepAliveInterval = TimeSpan.Zero;
            await http.Connect(socket, address, stopping.Token);
            await HandlePackets(socket, resetRetryDelay);
        }
        catch (Exception fault)
            when (fault
                    is WebSocketException
                        or IOException
                        or OperationCanceledException
                        or JsonException
                        or InvalidOperationException
            )
        {
            // the caller connects again
        }
    }

    /// <summary>Sends and receives packets until the connection ends.</summary>
    async Task HandlePackets(ClientWebSocket socket, Action resetRetryDelay)
    {
        var answers = Channel.CreateUnbounded<string>(new() { SingleReader = true });
        using var broken = CancellationTokenSource.CreateLinkedTokenSource(stopping.Token);
        var sending = SendPackets(socket, answers.Reader, broken.Token);

        try
        {
            while (!IsClosed)
            {
                string? packet = await ReceivePacket(socket, broken.Token);
                if (packet == null)
                    return;
                HandlePacket(packet, answers, resetRetryDelay);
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

    void HandlePacket(string packet, Channel<string> answers, Action resetRetryDelay)
    {
        switch (packet)
        {
            case [PingPacket]:
                answers.Writer.TryWrite($"{PongPacket}");
                break;
            case [OpenPacket, ..]:
                string credentials = JsonSerializer.Serialize(new { token });
                answers.Writer.TryWrite($"{MessagePacket}{ConnectMessage}{credentials}");
                break;
            case [MessagePacket, DisconnectMessage or ErrorMessage, ..]:
                IsClosed = true;
                break;
            case [MessagePacket, ConnectMessage, ..]:
                resetRetryDelay();
                StartSending(answers);
                Opened();
                break;
            case [MessagePacket, AcknowledgementMessage, .. var answer]:
                OnAcknowledged(answer);
                break;
            case [MessagePacket, EventMessage, .. var json]:
                OnEvent(json);
                break;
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
        string requestId = answer.Split('[')[0];
        string? room;
        lock (rooms)
            if (!pendingJoins.Remove(requestId, out room) || !rooms.Contains(room))
                return;
        if (answer.EndsWith("[true]"))
            RoomJoined(room);
    }

    /// <summary>Handles an event, which is an array with its name and its data.</summary>
    void OnEvent(string json)
    {
        using var message = JsonDocument.Parse(json);
        var nameAndData = message.RootElement;
        if (nameAndData.ValueKind == JsonValueKind.Array && nameAndData.GetArrayLength() == 2)
            EventReceived(nameAndData[0].ToString(), nameAndData[1].GetRawText());
    }

    /// <summary>Receives a packet; null if the server has closed the connection.</summary>
    static async Task<string?> ReceivePacket(ClientWebSocket socket, CancellationToken broken)
    {
        using var silence = CancellationTokenSource.CreateLinkedTokenSource(broken);
        silence.CancelAfter(silenceTimeout);
        using var packet = new MemoryStream();
        byte[] buffer = new byte[4096];
        while (true)
        {
            var part = await socket.ReceiveAsync(buffer.AsMemory(), silence.Token);
            if (part.MessageType == WebSocketMessageType.Close)
                return null;
            packet.Write(buffer, 0, part.Count);
            if (packet.Length > MaxPacketBytes)
                throw new IOException("The server has sent a packet that is too long");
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
