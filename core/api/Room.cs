namespace Vantrel.Core;

/// <summary>Where a server tells something by itself, and what it tells there.</summary>
/// <param name="kind">The rooms of a kind have numbers.</param>
/// <param name="news">By which name it is told.</param>
public sealed class Room<TNews>(string kind, int id, string news) where TNews : RoomNews, new()
{
    public string Name { get; } = $"{kind}:{id}";
    public string News => news;
}

/// <summary>Something that is told in a room. It says in which one, for a game listens in many over one line.</summary>
public abstract class RoomNews
{
    public string Room = "";
}

/// <summary>The rooms that there are. The server says who may listen.</summary>
public static class Rooms
{
    public const string Chats = "chatbox", Managers = "manager";

    public static Room<NewMessage> OfChat(int box) => new(Chats, box, "new_message");

    /// <summary>Each manager's own: nobody else is let in.</summary>
    public static Room<SummaryNews> OfManager(int id) => new(Managers, id, "summary");
}
