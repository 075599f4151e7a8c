namespace Vantrel.Server;

/// <summary>Sends new messages at once to everybody who has the chat open.</summary>
sealed partial class Chats : IRooms
{
    string IRooms.Kind => Rooms.Chats;

    void IRooms.Leave(Manager manager, int box)
    {
        if (TakesPart(manager, box)) world.ChatNews.See(manager, box);
    }

    /// <summary>Sends a message to all listeners. If it quotes a manager whom a listener has blocked, that listener doesn't get the quote.</summary>
    void Tell(ChatMessage message)
    {
        int quoted = world.ChatMessages.Find(message.AnsweredId)?.ManagerId ?? 0;
        Tell(withQuote: true);
        if (quoted != 0) Tell(withQuote: false);
        world.Lines.Tell(Rooms.OfTalk(message.Box), () => new(), line => line.ManagerId != message.ManagerId && Hears(line.ManagerId));

        void Tell(bool withQuote) => world.Lines.Tell(Rooms.OfChat(message.Box), () =>
        {
            var told = ChatArea.Write(message, null, world);
            if (!withQuote) (told.ReplyTitle, told.ReplyMessage) = ("", "");
            return new() { ChatboxSubscriberId = message.Mark, MessageId = message.Id, Message = told };
        }, line => Hears(line.ManagerId) && world.Blocks.Has(line.ManagerId, quoted) != withQuote);

        // a listener may have left the league or the alliance since they entered the room
        bool Hears(int managerId) => TakesPart(world.Managers[managerId], message.Box) && !world.Blocks.Has(managerId, message.ManagerId);
    }

    void TellGone(ChatMessage message) => world.Lines.Tell(Rooms.OfChat(message.Box), () => new() { MessageId = message.Id, IsGone = true });
}

/// <summary>
/// The rooms for pages that only show that there is a new message. Unlike those of open chats, leaving them doesn't mark anything as read.
/// </summary>
sealed class Talks(World world) : IRooms
{
    string IRooms.Kind => Rooms.Talks;

    void IRooms.Enter(Manager manager, int box) => world.Chats.Enter(manager, box);
}
