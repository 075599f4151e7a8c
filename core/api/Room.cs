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

/// <summary>Only that there is news.</summary>
public sealed class AuctionNews : RoomNews;

/// <inheritdoc cref="AuctionNews"/>
public sealed class ForumNews : RoomNews;

/// <inheritdoc cref="AuctionNews"/>
public sealed class TalkNews : RoomNews;

/// <inheritdoc cref="AuctionNews"/>
public sealed class PlayNowNews : RoomNews;

/// <inheritdoc cref="AuctionNews"/>
public sealed class SquadNews : RoomNews;

/// <summary>Something that can't wait until the manager looks: somebody awaits his answer, or he has to be quick.</summary>
public sealed class CallNews : RoomNews
{
    public VantrelNotification Notification = new();
}

/// <summary>The rooms that there are. The server says who may listen.</summary>
public static class Rooms
{
    public const string Chats = "chatbox", Talks = "talk", Managers = "manager", Matches = "match", Auctions = "auction", Posts = "post", PlayNow = "play_now";

    public static Room<NewMessage> OfChat(int box) => new(Chats, box, "new_message");

    /// <summary>For whoever only wants to know that others say something in a chat. He hasn't read it.</summary>
    public static Room<TalkNews> OfTalk(int box) => new(Talks, box, "said");

    /// <summary>What happens in a match of which the server tells ball by ball.</summary>
    public static Room<MatchNews> OfMatch(int id) => new(Matches, id, "match_events");

    /// <summary>Somebody has bid for a player, or his auction is over. What it means for a manager, he has to ask.</summary>
    public static Room<AuctionNews> OfAuction(int playerId) => new(Auctions, playerId, "changed");

    /// <summary>Somebody has answered to a post of the forum, or changed something there.</summary>
    public static Room<ForumNews> OfPost(int id) => new(Posts, id, "changed");

    /// <summary>Somebody has written a new post. There is one such room.</summary>
    public static Room<ForumNews> OfForum() => new(Posts, 0, "changed");

    /// <summary>Somebody would like to play now, doesn't want to any more, or says something else. There is one such room.</summary>
    public static Room<PlayNowNews> OfPlayNow() => new(PlayNow, 0, "changed");

    /// <summary>Each manager's own: nobody else is let in.</summary>
    public static Room<SummaryNews> OfManager(int id) => new(Managers, id, "summary");

    /// <summary>The same room, told when somebody comes to his club or leaves it, also for the academy.</summary>
    public static Room<SquadNews> SquadOf(int managerId) => new(Managers, managerId, "squad");

    /// <summary>The same room, and what he is to hear of wherever he is.</summary>
    public static Room<CallNews> CallsOf(int managerId) => new(Managers, managerId, "call");
}
