namespace Vantrel.Game;

/// <summary>Starts a chat with another manager, or blocks them, from any page that shows them.</summary>
public abstract partial class BaseController
{
    protected async Task OpenChatWith(int teamId)
    {
        if (await Request(ApiHelper.GetPrivateChatId(teamId)) is { } chat) Game.Go(new ToChats(chat.ChatBoxId));
    }

    protected Task<bool> ConfirmBlocking(string name) => Game.Dialogs.Confirm(
        $"Block {name}?",
        "- You won't see their forum posts or chat messages.\n- You won't be notified when they tag you.\n- Neither of you can follow the other.",
        "Confirm", "Cancel", loses: true);
}
