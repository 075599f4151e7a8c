namespace Vantrel.Game;

/// <summary>Starts a chat with another manager, or blocks them, from any page that shows them.</summary>
public abstract partial class BaseController
{
    protected async Task TalkTo(int teamId)
    {
        if (await Request(ApiHelper.CheckAndReturnUserUserChatId(teamId)) is { } chat) Game.Go(new ToChats(chat.ChatBoxId));
    }

    protected Task<bool> ConfirmsBlock(string name) => Game.Dialogs.Confirms(
        "Block User",
        "Are you sure you want to Block this user?\n- Their forum posts and messages in the chat will be hidden.\n- Further, no notifications will be "
            + $"received when tagged by this user.\n- Neither of you can follow the other.\n\nBlock {name}?",
        "Confirm", "Cancel", loses: true);
}
