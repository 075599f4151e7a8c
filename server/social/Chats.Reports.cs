namespace Vantrel.Server;

/// <summary>Handles chat messages that managers have reported.</summary>
sealed partial class Chats : IPublicPlace
{
    public void Report(Manager reader, ChatMessage message)
    {
        world.PublicTexts.Report(reader, world.ChatMessages.Edit(message));
        if (world.PublicTexts.IsHidden(message))
            SendRemoval(message);
    }

    IEnumerable<PublicText> IPublicPlace.Texts => world.ChatMessages;

    string IPublicPlace.Number(PublicText text) => $"{text.Id}";

    string IPublicPlace.NameOf(PublicText text) =>
        ((ChatMessage)text).Box is var box && box == ChatPage.GlobalChatBoxId ? "in the global chat"
        : ConversationOf(box) is { } conversation
            ? $"to {world.Managers[conversation.OtherIdOf(world.Managers[text.ManagerId])].Name}"
        : "in a chat";

    void IPublicPlace.Remove(PublicText text)
    {
        SendRemoval((ChatMessage)text);
        world.ChatMessages.Remove((ChatMessage)text);
    }

    void IPublicPlace.Keep(PublicText text)
    {
        bool wasHidden = world.PublicTexts.IsHidden(text);
        world.ChatMessages.Edit((ChatMessage)text).IsKept = true;
        if (wasHidden)
            SendMessage((ChatMessage)text);
    }
}
