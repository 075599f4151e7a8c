using Vantrel.Stage;

namespace Vantrel.Server.Tests;

/// <summary>A push connection that collects all messages from the server.</summary>
sealed class PushClient : IDisposable
{
    static readonly TimeSpan timeout = TimeSpan.FromSeconds(30);

    readonly Http http = new(TimeSpan.FromSeconds(20));
    readonly List<string> events = [];
    readonly List<string> joinedRooms = [];
    readonly PushConnection connection;
    int openedCount;

    public PushClient(GameClient game)
    {
        connection = new(http, game.ServerUrl, game.Token!)
        {
            EventReceived = (name, news) => AddLocked(events, name + news),
            RoomJoined = room => AddLocked(joinedRooms, room),
            Opened = () => Interlocked.Increment(ref openedCount),
        };
        connection.Open();
        WaitUntil(() => openedCount > 0);
    }

    public bool IsBroken => connection.IsBroken;

    /// <summary>Whether the server has closed the connection for good.</summary>
    public bool IsClosed => connection.IsClosed;

    static void AddLocked(List<string> list, string item)
    {
        lock (list)
            list.Add(item);
    }

    public PushClient JoinRoom<T>(Room<T> room)
        where T : RoomNews, new()
    {
        connection.JoinRoom(room.Name);
        WaitUntil(() => ContainsLocked(joinedRooms, room.Name));
        return this;
    }

    /// <summary>Asks to join a room, and returns whether the server allowed it.</summary>
    public bool TryJoinRoom<T>(Room<T> room)
        where T : RoomNews, new()
    {
        connection.JoinRoom(room.Name);
        // The server answers requests in order, and lets everybody join the open chat. So once that chat has been
        // joined, the request for the room has been answered too.
        connection.JoinRoom(Rooms.OfChat(ChatPage.GlobalChatBoxId).Name);
        WaitUntil(() => ContainsLocked(joinedRooms, Rooms.OfChat(ChatPage.GlobalChatBoxId).Name));
        return ContainsLocked(joinedRooms, room.Name);
    }

    static bool ContainsLocked(List<string> list, string item)
    {
        lock (list)
            return list.Contains(item);
    }

    public void SendEvent(params string[] parts) => connection.SendEvent(parts);

    public List<T> GetEvents<T>(Room<T> room)
        where T : RoomNews, new()
    {
        lock (events)
            return
            [
                .. events
                    .Where(news => news.StartsWith(room.EventName + "{"))
                    .Select(news => Json.CreateFromJson<T>(news[room.EventName.Length..]))
                    .Where(news => news.Room == room.Name),
            ];
    }

    public static void WaitUntil(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(condition, timeout));

    public void Dispose()
    {
        connection.Dispose();
        http.Dispose();
    }
}
