using System.Text;
using System.Text.Json;
using Microsoft.AspNetCore.Http;

namespace Vantrel.Server;

/// <summary>
/// The connections on which the server sends events to running games, and the rooms that these have joined. Events of an action are sent when
/// the action has been stored, and discarded when it has failed.
/// </summary>
sealed class OpenLines(World world)
{
    public const string Path = "/socket.io/";

    /// <summary>
    /// The limits of connections per manager and of rooms per connection. Pages to which the manager can go back stay in their rooms, some of them in
    /// those of a dozen matches.
    /// </summary>
    const int MostOfAManager = 3, MostRooms = 100;

    readonly Dictionary<string, HashSet<OpenLine>> rooms = [];

    /// <summary>The signed-in connections by manager ID, the oldest first.</summary>
    readonly Dictionary<int, List<OpenLine>> lines = [];
    readonly List<(string Room, byte[] Packet, Func<OpenLine, bool> Hears)> told = [];

    Dictionary<string, IRooms> Kinds => field ??= world.PartsOf<IRooms>().ToDictionary(rooms => rooms.Kind);

    /// <summary>Whether any game is in the room. Called with <see cref="World.Gate"/> held, like all members below except <see cref="Serve"/>.</summary>
    public bool Listen<T>(Room<T> room) where T : RoomNews, new() => rooms.ContainsKey(room.Name);

    public bool Listens<T>(Manager manager, Room<T> room) where T : RoomNews, new() =>
        rooms.GetValueOrDefault(room.Name, []).Any(line => line.ManagerId == manager.Id);

    /// <summary>Queues an event for all games in a room. <paramref name="news"/> is only called if there are any.</summary>
    /// <param name="hears">Selects the connections that get the event; null for all.</param>
    public void Tell<T>(Room<T> room, Func<T> news, Func<OpenLine, bool>? hears = null) where T : RoomNews, new()
    {
        if (!Listen(room)) return;
        var what = news();
        what.Room = room.Name;
        told.Add((room.Name, Encoding.UTF8.GetBytes($"42[\"{room.News}\",{what.EncodeToJson(brief: true)}]"), hears ?? (_ => true)));
    }

    public void LetOut()
    {
        foreach (var (room, packet, hears) in told)
            foreach (var line in rooms.GetValueOrDefault(room, []).Where(hears)) line.Say(packet);
        told.Clear();
    }

    public void Forget() => told.Clear();

    /// <summary>Closes all connections at once, without sending what is still queued.</summary>
    public void Close()
    {
        foreach (var line in lines.Values.SelectMany(some => some)) line.End();
    }

    /// <summary>Closes those of the manager's connections whose session has ended, and all of them if the manager has been banned.</summary>
    public void EndSessionsOf(Manager manager)
    {
        foreach (var line in lines.GetValueOrDefault(manager.Id, []))
            if (manager.ExpelledFor != "" || !manager.Sessions.Exists(session => session.Hash == line.Session)) line.End();
    }

    /// <param name="inTurn">Runs an action with <see cref="World.Gate"/> held, when it is this client's turn.</param>
    public async Task Serve(HttpContext context, Func<Action, Task> inTurn)
    {
        using var line = await OpenLine.Accept(context);
        if (line == null) return;
        try
        {
            await line.Talk(packet => packet == OpenLine.Pong ? Task.CompletedTask : inTurn(() => Hear(line, packet)));
        }
        finally
        {
            await inTurn(() =>
            {
                foreach (string room in line.Rooms) Leave(line, room);
                if (!lines.TryGetValue(line.ManagerId, out var some) || !some.Remove(line) || some.Count > 0) return;
                lines.Remove(line.ManagerId);
                world.OwnRooms.See(world.Managers[line.ManagerId], leaves: true);
                world.Commit();
            });
        }
    }

    /// <exception cref="InvalidDataException">The game sends no such packet.</exception>
    void Hear(OpenLine line, string packet)
    {
        if (packet.StartsWith("40") && line.ManagerId == 0) SignIn(line, packet[2..]);
        else if (packet.StartsWith("42") && line.ManagerId != 0 && packet.IndexOf('[') is > 0 and var begin && packet[2..begin] is var number
            && number.All(char.IsAsciiDigit))
        {
            bool isDone = Do(line, JsonSerializer.Deserialize<string[]>(packet.AsSpan(begin)) ?? []);
            if (number != "") line.Say($"43{number}[{(isDone ? "true" : "false")}]");
        }
        else throw new InvalidDataException();
    }

    void SignIn(OpenLine line, string proof)
    {
        if (world.Entrance.ClosedFor != null)
        {
            // the game tries again until the server is open
            line.End();
            return;
        }
        string token = JsonSerializer.Deserialize<Dictionary<string, string>>(proof)?.GetValueOrDefault("token") ?? "";
        if (Session.Find(world.Managers, token) is not { ExpelledFor: "" } manager)
        {
            line.Say("44{\"message\":\"NOT_LOGGED_IN\"}");
            line.Dismiss();
            return;
        }
        (line.ManagerId, line.Session) = (manager.Id, Session.HashOf(token));
        if (!lines.TryGetValue(manager.Id, out var some)) lines.Add(manager.Id, some = []);
        some.Add(line);
        // the oldest connection may have broken unnoticed; if it hasn't, its game reconnects when it is used again
        if (some.Count > MostOfAManager) some[^(MostOfAManager + 1)].Dismiss();
        line.Say($"40{{\"sid\":\"{line.Number}\"}}");
    }

    /// <returns>Whether the request has succeeded.</returns>
    bool Do(OpenLine line, string[] wish)
    {
        try
        {
            if (!Grant(line, wish)) return false;
            world.Commit();
            return true;
        }
        catch (Exception fault)
        {
            world.Undo();
            if (fault is not Refusal) world.Options.Log($"{string.Join(' ', wish)} has failed: {fault}");
            return false;
        }
    }

    /// <exception cref="Refusal">The manager may not enter the room.</exception>
    public bool Grant(OpenLine line, string[] wish)
    {
        var manager = world.Managers[line.ManagerId];
        switch (wish)
        {
            case ["joinRoom", var room] when line.Rooms.Count < MostRooms && KeeperOf(room) is var (rooms, id):
                rooms.Enter(manager, id);
                Enter(line, room);
                return true;
            case ["leaveRoom", var room] when KeeperOf(room) is var (rooms, id) && line.Rooms.Remove(room):
                Leave(line, room);
                rooms.Leave(manager, id);
                return true;
            case ["here"]:
                world.MoveOn(somebodyAsks: true);
                world.OwnRooms.See(manager);
                return true;
            default: return false;
        }
    }

    /// <param name="room">The room's name, such as "chatbox:7".</param>
    (IRooms, int Id)? KeeperOf(string? room) =>
        room?.Split(':') is [var kind, var number] && Kinds.TryGetValue(kind, out var rooms) && int.TryParse(number, out int id) && $"{id}" == number
            ? (rooms, id) : null;

    void Enter(OpenLine line, string room)
    {
        line.Rooms.Add(room);
        if (!rooms.TryGetValue(room, out var listeners)) rooms.Add(room, listeners = []);
        listeners.Add(line);
    }

    void Leave(OpenLine line, string room)
    {
        if (!rooms.TryGetValue(room, out var listeners)) return;
        listeners.Remove(line);
        if (listeners.Count == 0) rooms.Remove(room);
    }
}

/// <summary>Decides who may enter the rooms of one kind, such as the chats. All implementations are found by reflection.</summary>
interface IRooms
{
    /// <summary>The part of the rooms' names before the colon, such as "chatbox".</summary>
    string Kind { get; }

    /// <exception cref="Refusal">The manager may not enter the room.</exception>
    void Enter(Manager manager, int id);

    /// <summary>Called when the manager's game leaves the room, having got all events until now. Not called when its connection breaks.</summary>
    void Leave(Manager manager, int id) { }
}

sealed partial class World
{
    public OpenLines Lines => field ??= Part<OpenLines>();
}
