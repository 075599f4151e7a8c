namespace Vantrel.Server;

/// <summary>Sends new messages at once to everybody who has the chat open.</summary>
sealed partial class Chats : IRooms
{
    string IRooms.Kind => Rooms.Chats;

    void IRooms.Enter(Manager manager, int box) => EnsureTakesPart(manager, box);

    void IRooms.Leave(Manager manager, int box)
    {
        if (TakesPart(manager, box))
            world.ChatNews.MarkRead(manager, box);
    }

    /// <summary>
    /// Sends a message to all listeners. If it quotes a manager whom a listener has blocked, that listener doesn't get
    /// the quote.
    /// </summary>
    void SendMessage(ChatMessage message)
    {
        int quotedManagerId = world.ChatMessages.Find(message.AnsweredId)?.ManagerId ?? 0;
        world.Connections.Publish(
            Rooms.OfChat(message.Box),
            () => CreateNews(message),
            connection => CanHear(connection.ManagerId) && !HasBlockedQuoted(connection.ManagerId)
        );
        if (quotedManagerId != 0)
            world.Connections.Publish(
                Rooms.OfChat(message.Box),
                () => CreateNewsWithoutQuote(message),
                connection => CanHear(connection.ManagerId) && HasBlockedQuoted(connection.ManagerId)
            );
        world.Connections.Publish(
            Rooms.OfChatActivity(message.Box),
            () => new(),
            connection => connection.ManagerId != message.ManagerId && CanHear(connection.ManagerId)
        );

        // a listener may have left the league or the alliance since they entered the room
        bool CanHear(int managerId) =>
            TakesPart(world.Managers[managerId], message.Box) && !world.Blocks.HasBlocked(managerId, message.ManagerId);

        bool HasBlockedQuoted(int managerId) => world.Blocks.HasBlocked(managerId, quotedManagerId);
    }

    ChatMessageNews CreateNews(ChatMessage message) =>
        new()
        {
            ClientMessageId = message.Mark,
            MessageId = message.Id,
            Message = ChatEndpoints.CreateCard(message, reader: null, world),
        };

    ChatMessageNews CreateNewsWithoutQuote(ChatMessage message)
    {
        var news = CreateNews(message);
        news.Message.QuotedSender = "";
        news.Message.QuotedMessage = "";
        return news;
    }

    void SendRemoval(ChatMessage message) =>
        world.Connections.Publish(Rooms.OfChat(message.Box), () => new() { MessageId = message.Id, IsGone = true });
}

/// <summary>
/// The rooms for pages that only show that there is a new message. Leaving such a room marks nothing as read, unlike
/// leaving an open chat.
/// </summary>
sealed class ChatNoticeRooms(World world) : IRooms
{
    string IRooms.Kind => Rooms.ChatActivity;

    void IRooms.Enter(Manager manager, int box) => world.Chats.EnsureTakesPart(manager, box);
}
