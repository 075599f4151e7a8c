/*
 * Connects chat messages to the handling of reported public texts. A report goes to
 * world.PublicTexts, while a message is described, removed or kept through IPublicPlace, and open
 * chats are told when it disappears or returns.
 */
namespace Vantrel.Server;

/// <summary>Handles chat messages that managers have reported.</summary>
sealed partial class Chats : IPublicPlace
{
    public void Report(Manager reader, ChatMessage message)
    {
        world.PublicTexts.Report(reader, world.ChatMessages.Edit(message));
        // Checked only after the report, which may be what hides the message.
        if (world.PublicTexts.IsHidden(message))
            SendRemoval(message);
    }

    IEnumerable<PublicText> IPublicPlace.Texts => world.ChatMessages;

    string IPublicPlace.Number(PublicText text) => $"{text.Id}";

    string IPublicPlace.NameOf(PublicText text)
    {
        int box = ((ChatMessage)text).Box;
        if (box == ChatPage.GlobalChatBoxId)
            return "in the global chat";
        if (ConversationOf(box) is not { } conversation)
            return "in a chat";
        var writer = world.Managers[text.ManagerId];
        var reader = world.Managers[conversation.OtherIdOf(writer)];
        return $"to {reader.Name}";
    }

    void IPublicPlace.Remove(PublicText text)
    {
        SendRemoval((ChatMessage)text);
        world.ChatMessages.Remove((ChatMessage)text);
    }

    void IPublicPlace.Keep(PublicText text)
    {
        // Read before the edit, so that it tells what listeners saw until now: only a message that
        // was hidden is sent to them again.
        bool wasHidden = world.PublicTexts.IsHidden(text);
        world.ChatMessages.Edit((ChatMessage)text).IsKept = true;
        if (wasHidden)
            SendMessage((ChatMessage)text);
    }
}
