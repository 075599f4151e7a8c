using Vantrel.Stage;

namespace Vantrel.Server.Tests;

/// <summary>The push connection of a manager's game, which collects all messages that the server sends over it.</summary>
sealed class Listener : IDisposable
{
    static readonly TimeSpan patience = TimeSpan.FromSeconds(30);

    readonly Http http = new(TimeSpan.FromSeconds(20));
    readonly List<string> heard = [], entered = [];
    readonly PushLine line;
    int opened;

    public Listener(GameClient game)
    {
        line = new(http, game.Server, game.Token!)
        {
            Heard = (name, news) => Keep(heard, name + news), Entered = room => Keep(entered, room), Opened = () => Interlocked.Increment(ref opened),
        };
        line.Open();
        Wait(() => opened > 0);
    }

    public bool IsBroken => line.IsBroken;

    /// <summary>Whether the server has closed the connection for good.</summary>
    public bool IsOver => line.IsOver;

    static void Keep(List<string> list, string what)
    {
        lock (list) list.Add(what);
    }

    public Listener Enter<T>(Room<T> room) where T : RoomNews, new()
    {
        line.Enter(room.Name);
        Wait(() => Has(entered, room.Name));
        return this;
    }

    /// <summary>Tries to enter a room, and returns whether the server has allowed it.</summary>
    public bool IsLetInto<T>(Room<T> room) where T : RoomNews, new()
    {
        line.Enter(room.Name);
        // the server answers in order, and everybody may enter the open chat: after that answer, the first one can't be missing any more
        line.Enter(Rooms.OfChat(GlobalChatResponse.GlobalChatBoxId).Name);
        Wait(() => Has(entered, Rooms.OfChat(GlobalChatResponse.GlobalChatBoxId).Name));
        return Has(entered, room.Name);
    }

    static bool Has(List<string> list, string what)
    {
        lock (list) return list.Contains(what);
    }

    public void Say(params string[] what) => line.Say(what);

    public List<T> Heard<T>(Room<T> room) where T : RoomNews, new()
    {
        lock (heard)
            return [.. heard.Where(news => news.StartsWith(room.News + "{")).Select(news => Json.CreateFromJson<T>(news[room.News.Length..]))
                .Where(news => news.Room == room.Name)];
    }

    public static void Wait(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(condition, patience));

    public void Dispose()
    {
        line.Dispose();
        http.Dispose();
    }
}
