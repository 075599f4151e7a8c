namespace Vantrel.Core;

/// <summary>A channel on which the server sends messages of one type to all games that are subscribed to it.</summary>
/// <param name="kind">The kind of room: one of the constants in <see cref="Rooms"/>.</param>
/// <param name="news">The name of the event that carries the messages.</param>
public sealed class Room<TNews>(string kind, int id, string news)
    where TNews : RoomNews, new()
{
    public string Name { get; } = $"{kind}:{id}";
    public string EventName => news;
}

/// <summary>
/// A message that the server sends to a room. It names the room, because a game listens to many rooms over one
/// connection.
/// </summary>
public abstract class RoomNews
{
    public string Room = "";
}

/// <summary>
/// Tells a page that its data has changed. The message doesn't contain the new data, so the page must reload it.
/// </summary>
public sealed class AuctionPageNews : RoomNews;

/// <inheritdoc cref="AuctionPageNews"/>
public sealed class ForumNews : RoomNews;

/// <inheritdoc cref="AuctionPageNews"/>
public sealed class ChatActivityNews : RoomNews;

/// <inheritdoc cref="AuctionPageNews"/>
public sealed class PlayNowNews : RoomNews;

/// <inheritdoc cref="AuctionPageNews"/>
public sealed class SquadNews : RoomNews;

/// <summary>
/// A notification that can't wait until the manager opens their inbox, because somebody needs an answer or time is
/// short.
/// </summary>
public sealed class AlertNews : RoomNews
{
    public Notification Notification = new();
}

/// <summary>Creates the rooms. The server decides who may listen to each.</summary>
public static class Rooms
{
    public const string Chats = "chatbox";
    public const string ChatActivity = "talk";
    public const string Managers = "manager";
    public const string Matches = "match";
    public const string Auctions = "auction";
    public const string Posts = "post";
    public const string PlayNow = "play_now";

    public static Room<ChatMessageNews> OfChat(int box) => new(Chats, box, "new_message");

    /// <summary>
    /// New messages from others in a chat. Listening to this room doesn't mark messages as read; listening to
    /// <see cref="OfChat"/> does.
    /// </summary>
    public static Room<ChatActivityNews> OfChatActivity(int box) => new(ChatActivity, box, "said");

    /// <summary>The events of a live match, ball by ball.</summary>
    public static Room<MatchNews> OfMatch(int id) => new(Matches, id, "match_events");

    /// <summary>New bids in a player's auction, and the end of the auction.</summary>
    public static Room<AuctionPageNews> OfAuction(int playerId) => new(Auctions, playerId, "changed");

    /// <summary>New comments on a forum post, and changes to the post.</summary>
    public static Room<ForumNews> OfPost(int id) => new(Posts, id, "changed");

    /// <summary>New posts in the forum.</summary>
    public static Room<ForumNews> OfForum() => new(Posts, 0, "changed");

    /// <summary>Changes to the list of managers who want to play now.</summary>
    public static Room<PlayNowNews> OfPlayNow() => new(PlayNow, 0, "changed");

    /// <summary>Changes to a manager's own data. Only that manager may listen.</summary>
    public static Room<ManagerNews> OfManager(int id) => new(Managers, id, "summary");

    /// <summary>
    /// Changes to the players of a manager's club: transfers, loans, and stays at the academy. Uses the room of
    /// <see cref="OfManager"/>.
    /// </summary>
    public static Room<SquadNews> SquadOf(int managerId) => new(Managers, managerId, "squad");

    /// <summary>Urgent notifications for a manager. Uses the room of <see cref="OfManager"/>.</summary>
    public static Room<AlertNews> AlertsOf(int managerId) => new(Managers, managerId, "call");
}
