namespace Vantrel.Server;

/// <summary>Sends new messages at once to everybody who has the chat open.</summary>
sealed partial class Chats : IRooms
{
    string IRooms.Kind => Rooms.Chats;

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
        int quoted = world.ChatMessages.Find(message.AnsweredId)?.ManagerId ?? 0;
        Publish(withQuote: true);
        if (quoted != 0)
            Publish(withQuote: false);
        world.Connections.Publish(
            Rooms.OfChatActivity(message.Box),
            () => new(),
            connection => connection.ManagerId != message.ManagerId && Hears(connection.ManagerId)
        );

        void Publish(bool withQuote) =>
            world.Connections.Publish(
                Rooms.OfChat(message.Box),
                () =>
                {
                    var card = ChatEndpoints.CreateCard(message, null, world);
                    if (!withQuote)
                    {
                        card.QuotedSender = "";
                        card.QuotedMessage = "";
                    }
                    return new()
                    {
                        ClientMessageId = message.Mark,
                        MessageId = message.Id,
                        Message = card,
                    };
                },
                connection =>
                    Hears(connection.ManagerId) && world.Blocks.HasBlocked(connection.ManagerId, quoted) != withQuote
            );

        // a listener may have left the league or the alliance since they entered the room
        bool Hears(int managerId) =>
            TakesPart(world.Managers[managerId], message.Box) && !world.Blocks.HasBlocked(managerId, message.ManagerId);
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

    void IRooms.Enter(Manager manager, int box) => world.Chats.Enter(manager, box);
}
