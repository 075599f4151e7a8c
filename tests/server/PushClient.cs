using Vantrel.Stage;

namespace Vantrel.Server.Tests;

/// <summary>The push connection of a manager's game, which collects all messages that the server sends over it.</summary>
sealed class PushClient : IDisposable
{
    static readonly TimeSpan timeout = TimeSpan.FromSeconds(30);

    readonly Http http = new(TimeSpan.FromSeconds(20));
    readonly List<string> events = [], joinedRooms = [];
    readonly PushConnection connection;
    int openedCount;

    public PushClient(GameClient game)
    {
        connection = new(http, game.ServerUrl, game.Token!)
        {
            EventReceived = (name, news) => AddLocked(events, name + news), RoomJoined = room => AddLocked(joinedRooms, room), Opened = () =>
                Interlocked.Increment(ref openedCount),
        };
        connection.Open();
        WaitUntil(() => openedCount > 0);
    }

    public bool IsBroken => connection.IsBroken;

    /// <summary>Whether the server has closed the connection for good.</summary>
    public bool IsClosed => connection.IsClosed;

    static void AddLocked(List<string> list, string what)
    {
        lock (list) list.Add(what);
    }

    public PushClient JoinRoom<T>(Room<T> room) where T : RoomNews, new()
    {
        connection.JoinRoom(room.Name);
        WaitUntil(() => ContainsLocked(joinedRooms, room.Name));
        return this;
    }

    /// <summary>Tries to enter a room, and returns whether the server has allowed it.</summary>
    public bool TryJoinRoom<T>(Room<T> room) where T : RoomNews, new()
    {
        connection.JoinRoom(room.Name);
        // the server answers in order, and everybody may enter the open chat: after that answer, the first one can't be missing any more
        connection.JoinRoom(Rooms.OfChat(GlobalChatResponse.GlobalChatBoxId).Name);
        WaitUntil(() => ContainsLocked(joinedRooms, Rooms.OfChat(GlobalChatResponse.GlobalChatBoxId).Name));
        return ContainsLocked(joinedRooms, room.Name);
    }

    static bool ContainsLocked(List<string> list, string what)
    {
        lock (list) return list.Contains(what);
    }

    public void SendEvent(params string[] what) => connection.SendEvent(what);

    public List<T> GetEvents<T>(Room<T> room) where T : RoomNews, new()
    {
        lock (events)
            return [.. events.Where(news => news.StartsWith(room.EventName + "{")).Select(news => Json.CreateFromJson<T>(news[room.EventName.Length..]))
                .Where(news => news.Room == room.Name)];
    }

    public static void WaitUntil(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(condition, timeout));

    public void Dispose()
    {
        connection.Dispose();
        http.Dispose();
    }
}
