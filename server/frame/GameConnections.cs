using System.Text;
using System.Text.Json;
using Microsoft.AspNetCore.Http;

namespace Vantrel.Server;

/// <summary>
/// The connections on which the server sends events to running games, and the rooms that these games have joined. The
/// events of an action are sent once the action is stored, and discarded if it fails.
/// </summary>
sealed class GameConnections(World world)
{
    public const string Path = "/socket.io/";

    /// <summary>
    /// The maximum number of connections per manager, and of rooms per connection. A game stays in the rooms of all
    /// pages to which the manager can go back, and some pages use the rooms of a dozen matches.
    /// </summary>
    const int MaxPerManager = 3;
    const int MaxRooms = 100;

    readonly Dictionary<string, HashSet<GameConnection>> connectionsByRoom = [];

    /// <summary>The signed-in connections by manager ID, oldest first.</summary>
    readonly Dictionary<int, List<GameConnection>> connectionsByManager = [];
    readonly List<(string Room, byte[] Packet, Func<GameConnection, bool> Hears)> queuedEvents = [];

    Dictionary<string, IRooms> Kinds => field ??= world.ComponentsOf<IRooms>().ToDictionary(rooms => rooms.Kind);

    /// <summary>
    /// Whether any game is in the room. Call this and all members below, except <see cref="Serve"/>, with
    /// <see cref="World.Gate"/> held.
    /// </summary>
    public bool HasListeners<T>(Room<T> room)
        where T : RoomNews, new() => connectionsByRoom.ContainsKey(room.Name);

    public bool IsListening<T>(Manager manager, Room<T> room)
        where T : RoomNews, new() =>
        connectionsByRoom.GetValueOrDefault(room.Name, []).Any(connection => connection.ManagerId == manager.Id);

    /// <summary>
    /// Queues an event for all games in a room. <paramref name="news"/> creates the event, and is only called if the
    /// room isn't empty. If it fails, there is no event, but the action that it would have reported still counts.
    /// </summary>
    /// <param name="hears">Selects the connections that get the event; null for all.</param>
    public void Publish<T>(Room<T> room, Func<T> news, Func<GameConnection, bool>? hears = null)
        where T : RoomNews, new()
    {
        if (!HasListeners(room))
            return;
        try
        {
            var message = news();
            message.Room = room.Name;
            string packet = $"{GameConnection.Event}[\"{room.EventName}\",{message.EncodeToJson(brief: true)}]";
            queuedEvents.Add((room.Name, Encoding.UTF8.GetBytes(packet), hears ?? (_ => true)));
        }
        catch (Exception fault)
        {
            world.Options.Log($"There is no event for {room.Name}: {fault}");
        }
    }

    public void SendQueued()
    {
        foreach (var (room, packet, hears) in queuedEvents)
        foreach (var connection in connectionsByRoom.GetValueOrDefault(room, []).Where(hears))
            connection.Send(packet);
        queuedEvents.Clear();
    }

    public void DiscardQueued() => queuedEvents.Clear();

    /// <summary>Closes all connections at once, without sending what is still queued.</summary>
    public void Close()
    {
        foreach (var connection in connectionsByManager.Values.SelectMany(connections => connections))
            connection.End();
    }

    /// <summary>
    /// Closes those of the manager's connections whose session has ended, and all of them if the manager has been
    /// banned.
    /// </summary>
    public void CloseEndedSessions(Manager manager)
    {
        foreach (var connection in connectionsByManager.GetValueOrDefault(manager.Id, []))
        {
            bool hasSession = manager.Sessions.Exists(session => session.Hash == connection.Session);
            if (!hasSession || manager.ExpelledFor != "")
                connection.End();
        }
    }

    /// <param name="inTurn">Runs an action with <see cref="World.Gate"/> held, when it is this client's turn.</param>
    public async Task Serve(HttpContext context, Func<Action, Task> inTurn)
    {
        using var connection = await GameConnection.Accept(context);
        if (connection == null)
            return;
        try
        {
            await connection.ExchangePackets(packet =>
                packet == GameConnection.Pong ? Task.CompletedTask : inTurn(() => Receive(connection, packet))
            );
        }
        finally
        {
            await inTurn(() => Remove(connection));
        }
    }

    void Remove(GameConnection connection)
    {
        foreach (string room in connection.Rooms)
            Leave(connection, room);
        if (!connectionsByManager.TryGetValue(connection.ManagerId, out var connections))
            return;
        bool wasListed = connections.Remove(connection);
        if (!wasListed || connections.Count > 0)
            return;
        connectionsByManager.Remove(connection.ManagerId);
        world.ManagerUpdates.UpdatePresence(world.Managers[connection.ManagerId], hasClosedGame: true);
        world.Commit();
    }

    /// <exception cref="InvalidDataException">The packet isn't one that the game sends.</exception>
    void Receive(GameConnection connection, string packet)
    {
        if (packet.StartsWith(GameConnection.SignIn) && !connection.IsSignedIn)
            SignIn(connection, packet[GameConnection.SignIn.Length..]);
        else if (packet.StartsWith(GameConnection.Event) && connection.IsSignedIn)
            Answer(connection, packet[GameConnection.Event.Length..]);
        else
            throw new InvalidDataException();
    }

    /// <param name="message">The request as a JSON array. If the game expects an answer, a number precedes it.</param>
    void Answer(GameConnection connection, string message)
    {
        int requestStart = message.IndexOf('[');
        if (requestStart < 0)
            throw new InvalidDataException();
        string number = message[..requestStart];
        if (!number.All(char.IsAsciiDigit))
            throw new InvalidDataException();
        string[] request = JsonSerializer.Deserialize<string[]>(message.AsSpan(requestStart)) ?? [];
        bool hasSucceeded = TryExecute(connection, request);
        if (number != "")
            connection.Send($"{GameConnection.Acknowledgement}{number}[{(hasSucceeded ? "true" : "false")}]");
    }

    void SignIn(GameConnection connection, string credentials)
    {
        if (world.ManagerAccess.ClosedReason != null)
        {
            // unlike CloseForGood, this lets the game reconnect. It keeps trying until the server is open
            connection.End();
            return;
        }
        var fields = JsonSerializer.Deserialize<Dictionary<string, string>>(credentials);
        string token = fields?.GetValueOrDefault("token") ?? "";
        if (Session.Find(world.Managers, token) is not { ExpelledFor: "" } manager)
        {
            connection.Send(GameConnection.SignInError + "{\"message\":\"NOT_LOGGED_IN\"}");
            connection.CloseForGood();
            return;
        }
        connection.ManagerId = manager.Id;
        connection.Session = Session.HashOf(token);
        Add(connection);
        connection.Send($"{GameConnection.SignIn}{{\"sid\":\"{connection.Number}\"}}");
    }

    void Add(GameConnection connection)
    {
        if (!connectionsByManager.TryGetValue(connection.ManagerId, out var connections))
        {
            connections = [];
            connectionsByManager.Add(connection.ManagerId, connections);
        }
        connections.Add(connection);
        // close the oldest connection, which may be dead. If it isn't, the game on that device reconnects when the
        // manager returns to it
        if (connections.Count > MaxPerManager)
            connections[^(MaxPerManager + 1)].CloseForGood();
    }

    /// <returns>Whether the request succeeded.</returns>
    bool TryExecute(GameConnection connection, string[] request)
    {
        try
        {
            if (!Execute(connection, request))
                return false;
            world.Commit();
            return true;
        }
        catch (Exception fault)
        {
            world.Rollback();
            if (fault is not Refusal)
                world.Options.Log($"{string.Join(' ', request)} failed: {fault}");
            return false;
        }
    }

    /// <exception cref="Refusal">The manager may not enter the room.</exception>
    public bool Execute(GameConnection connection, string[] request)
    {
        var manager = world.Managers[connection.ManagerId];
        switch (request)
        {
            case ["joinRoom", var room]:
                return TryJoinRoom(connection, manager, room);
            case ["leaveRoom", var room]:
                return TryLeaveRoom(connection, manager, room);
            case ["here"]:
                world.RunDueTasks(isRequested: true);
                world.ManagerUpdates.UpdatePresence(manager);
                return true;
            default:
                return false;
        }
    }

    bool TryJoinRoom(GameConnection connection, Manager manager, string room)
    {
        if (connection.Rooms.Count >= MaxRooms || FindRoom(room) is not var (rooms, id))
            return false;
        rooms.Enter(manager, id);
        Enter(connection, room);
        return true;
    }

    bool TryLeaveRoom(GameConnection connection, Manager manager, string room)
    {
        if (FindRoom(room) is not var (rooms, id))
            return false;
        bool wasInRoom = connection.Rooms.Remove(room);
        if (!wasInRoom)
            return false;
        Leave(connection, room);
        rooms.Leave(manager, id);
        return true;
    }

    /// <param name="room">The room's name, such as "chatbox:7".</param>
    /// <returns>The kind of the room, and its ID. Null if there is no such room.</returns>
    (IRooms Kind, int Id)? FindRoom(string? room)
    {
        if (room?.Split(':') is not [var kindName, var number])
            return null;
        if (!Kinds.TryGetValue(kindName, out var kind) || !int.TryParse(number, out int id))
            return null;
        // only one spelling of the number is the room's name: "07" isn't
        return $"{id}" == number ? (kind, id) : null;
    }

    void Enter(GameConnection connection, string room)
    {
        connection.Rooms.Add(room);
        if (!connectionsByRoom.TryGetValue(room, out var listeners))
        {
            listeners = [];
            connectionsByRoom.Add(room, listeners);
        }
        listeners.Add(connection);
    }

    void Leave(GameConnection connection, string room)
    {
        if (!connectionsByRoom.TryGetValue(room, out var listeners))
            return;
        listeners.Remove(connection);
        if (listeners.Count == 0)
            connectionsByRoom.Remove(room);
    }
}

/// <summary>
/// Decides who may enter the rooms of one kind, such as the chats. All implementations are found by reflection.
/// </summary>
interface IRooms
{
    /// <summary>The part of the rooms' names before the colon, such as "chatbox".</summary>
    string Kind { get; }

    /// <exception cref="Refusal">The manager may not enter the room.</exception>
    void Enter(Manager manager, int id);

    /// <summary>
    /// Called when a manager's game leaves the room, after it has received all events. Not called if its connection
    /// drops.
    /// </summary>
    void Leave(Manager manager, int id) { }
}

sealed partial class World
{
    public GameConnections Connections => field ??= Component<GameConnections>();
}
