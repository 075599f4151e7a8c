namespace Vantrel.Server;

/// <summary>Each chat is a room: whoever has it open hears at once what is said.</summary>
sealed partial class Chats : IRooms
{
    string IRooms.Kind => Rooms.Chats;

    void IRooms.Leave(Manager manager, int box)
    {
        if (TakesPart(manager, box)) world.ChatNews.See(manager, box);
    }

    /// <summary>Whoever listens hears it at once. Those who have blocked somebody don't hear what he has said before either.</summary>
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

        // he may have left the league or the alliance since he has entered the room
        bool Hears(int managerId) => TakesPart(world.Managers[managerId], message.Box) && !world.Blocks.Has(managerId, message.ManagerId);
    }

    void TellGone(ChatMessage message) => world.Lines.Tell(Rooms.OfChat(message.Box), () => new() { MessageId = message.Id, IsGone = true });
}

/// <summary>The rooms of those who see that something is said, and haven't read it when they leave.</summary>
sealed class Talks(World world) : IRooms
{
    string IRooms.Kind => Rooms.Talks;

    void IRooms.Enter(Manager manager, int box) => world.Chats.Enter(manager, box);
}
