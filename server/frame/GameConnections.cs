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
    /// room isn't empty.
    /// </summary>
    /// <param name="hears">Selects the connections that get the event; null for all.</param>
    public void Publish<T>(Room<T> room, Func<T> news, Func<GameConnection, bool>? hears = null)
        where T : RoomNews, new()
    {
        if (!HasListeners(room))
            return;
        var message = news();
        message.Room = room.Name;
        queuedEvents.Add(
            (
                room.Name,
                Encoding.UTF8.GetBytes($"42[\"{room.EventName}\",{message.EncodeToJson(brief: true)}]"),
                hears ?? (_ => true)
            )
        );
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
        foreach (var connection in connectionsByManager.Values.SelectMany(some => some))
            connection.End();
    }

    /// <summary>
    /// Closes those of the manager's connections whose session has ended, and all of them if the manager has been
    /// banned.
    /// </summary>
    public void CloseEndedSessions(Manager manager)
    {
        foreach (var connection in connectionsByManager.GetValueOrDefault(manager.Id, []))
            if (manager.ExpelledFor != "" || !manager.Sessions.Exists(session => session.Hash == connection.Session))
                connection.End();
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
            await inTurn(() =>
            {
                foreach (string room in connection.Rooms)
                    Leave(connection, room);
                if (
                    !connectionsByManager.TryGetValue(connection.ManagerId, out var list)
                    || !list.Remove(connection)
                    || list.Count > 0
                )
                    return;
                connectionsByManager.Remove(connection.ManagerId);
                world.ManagerUpdates.UpdatePresence(world.Managers[connection.ManagerId], hasClosedGame: true);
                world.Commit();
            });
        }
    }

    /// <exception cref="InvalidDataException">The packet isn't one that the game sends.</exception>
    void Receive(GameConnection connection, string packet)
    {
        if (packet.StartsWith("40") && connection.ManagerId == 0)
            SignIn(connection, packet[2..]);
        else if (
            packet.StartsWith("42")
            && connection.ManagerId != 0
            && packet.IndexOf('[') is > 0 and var begin
            && packet[2..begin] is var number
            && number.All(char.IsAsciiDigit)
        )
        {
            bool isDone = TryExecute(connection, JsonSerializer.Deserialize<string[]>(packet.AsSpan(begin)) ?? []);
            if (number != "")
                connection.Send($"43{number}[{(isDone ? "true" : "false")}]");
        }
        else
            throw new InvalidDataException();
    }

    void SignIn(GameConnection connection, string credentials)
    {
        if (world.ManagerAccess.ClosedReason != null)
        {
            // unlike CloseForGood, this lets the game reconnect. It keeps trying until the server is open
            connection.End();
            return;
        }
        string token = JsonSerializer.Deserialize<Dictionary<string, string>>(credentials)?.GetValueOrDefault("token")
            ?? "";
        if (Session.Find(world.Managers, token) is not { ExpelledFor: "" } manager)
        {
            connection.Send("44{\"message\":\"NOT_LOGGED_IN\"}");
            connection.CloseForGood();
            return;
        }
        connection.ManagerId = manager.Id;
        connection.Session = Session.HashOf(token);
        if (!connectionsByManager.TryGetValue(manager.Id, out var list))
            connectionsByManager.Add(manager.Id, list = []);
        list.Add(connection);
        // close the oldest connection, which may be dead. If it isn't, the game on that device reconnects when the
        // manager returns to it
        if (list.Count > MaxPerManager)
            list[^(MaxPerManager + 1)].CloseForGood();
        connection.Send($"40{{\"sid\":\"{connection.Number}\"}}");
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
            case ["joinRoom", var room] when connection.Rooms.Count < MaxRooms && HandlerOf(room) is var (rooms, id):
                rooms.Enter(manager, id);
                Enter(connection, room);
                return true;
            case ["leaveRoom", var room] when HandlerOf(room) is var (rooms, id) && connection.Rooms.Remove(room):
                Leave(connection, room);
                rooms.Leave(manager, id);
                return true;
            case ["here"]:
                world.RunDueTasks(isRequested: true);
                world.ManagerUpdates.UpdatePresence(manager);
                return true;
            default:
                return false;
        }
    }

    /// <param name="room">The room's name, such as "chatbox:7".</param>
    (IRooms, int Id)? HandlerOf(string? room) =>
        room?.Split(':') is [var kind, var number]
        && Kinds.TryGetValue(kind, out var rooms)
        && int.TryParse(number, out int id)
        && $"{id}" == number
            ? (rooms, id)
            : null;

    void Enter(GameConnection connection, string room)
    {
        connection.Rooms.Add(room);
        if (!connectionsByRoom.TryGetValue(room, out var listeners))
            connectionsByRoom.Add(room, listeners = []);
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
