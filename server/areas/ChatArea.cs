/*
 * Serves the chat pages: opening a box, reading on in it, and posting. Each request enters the
 * manager into the box through world.Chats.Enter before anything is read or written. Opening and
 * reading on share Read, which cuts one page out of the box's messages, while Write answers with
 * what the sender hasn't got yet. Show turns each stored message into the form the game displays.
 */
namespace Vantrel.Server;

/// <summary>What managers read and write in chats.</summary>
sealed class ChatArea : Area
{
    const int MessagesOfAPage = 30;

    public ChatArea(World world) : base(world)
    {
        On<int, int>(ApiHelper.getSpecificChatBox, Open);
        On(ApiHelper.getGlobalChatBox, manager => Open(manager, GlobalChatResponse.global_chat_box_id, offset: 0));
        On<int, int, int>(ApiHelper.getChatBoxMessages, ReadOn);
        On(ApiHelper.submitChatboxMessage, Write);
    }

    GlobalChatResponse Open(Manager manager, int box, int offset)
    {
        // The highest possible id as the limit lets every message through, so the page counts from
        // the latest one.
        var (messages, has_more) = Read(manager, box, offset, int.MaxValue);
        return new() { chat_box_id = box, messages = messages, has_more_messages = has_more };
    }

    /// <param name="newest">The message from which the offset counts; -1 for the latest.</param>
    ChatBoxMessagesResponse ReadOn(Manager manager, int box, int offset, int newest)
    {
        var (messages, has_more) = Read(manager, box, offset, newest == -1 ? int.MaxValue : newest);
        return new() { messages = messages, has_more_messages = has_more };
    }

    (List<LeagueMessage> Messages, bool HasMore) Read(Manager manager, int box, int offset, int newest)
    {
        world.Chats.Enter(manager, box);
        // Takes all that is left after the offset, not just a page, so that its count tells
        // whether more follows: 31 left give 30 messages and true, exactly 30 give false.
        var messages = world.Chats.Of(box).Where(message => message.id <= newest).Skip(offset).ToList();
        return (messages.Take(MessagesOfAPage).Select(message => Show(message, manager)).ToList(), messages.Count > MessagesOfAPage);
    }

    SubmitNewChatMessageResponse Write(Manager manager)
    {
        int box = call.Form.Number("ChatBoxMessage[chat_box_id]"), known = call.Form.Number("ChatBoxMessage[starting_message_id]");
        string text = call.Form["ChatBoxMessage[content]"];
        world.Chats.Enter(manager, box);
        // Refused before anything is stored, though the manager has entered the box by then.
        if (AppHelper.checkIfAbusiveText(text)) throw new Refusal("You cannot use abusive language in chat");
        world.Chats.Write(box, manager, text);
        // Relies on the box listing its newest message first: with 9, 8, 7 and a known id of 7 it
        // stops at 7 and returns 9 and 8, the manager's own message among them.
        return new() { messages = [.. world.Chats.Of(box).TakeWhile(message => message.id > known).Select(message => Show(message, manager))] };
    }

    /// <summary>
    /// A ManagerId of 0 has no manager or club to look up, so the sender is then just a name.
    /// </summary>
    LeagueMessage Show(ChatMessage message, Manager reader) => new()
    {
        id = message.id,
        sender = message.ManagerId == 0 ? new() { user_name = "Vantrel" }
            : TeamCards.Create(world.Clubs[world.Managers[message.ManagerId].ClubId], world).user,
        message = message.Text,
        created_at = (int)message.At,
        creation_time_string = WorldClock.Ago(world.Clock.Unix - message.At),
        show_message_right = message.ManagerId == reader.id,
    };
}
