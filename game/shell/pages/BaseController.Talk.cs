/*
 * Turns a team's ID into a chat page by way of a server request, and puts the question before a
 * block without blocking anybody itself.
 */
namespace Vantrel.Game;

/// <summary>Starts chats with other managers, and asks for confirmation before blocking them.</summary>
public abstract partial class BaseController
{
    protected async Task OpenChatWith(int teamId)
    {
        // Without an answer there is no chat ID to open, so the manager stays on the current page.
        if (await Request(ApiHelper.GetPrivateChatId(teamId)) is { } chat)
            Game.Go(new ToChats(chat.ChatBoxId));
    }

    /// <summary>
    /// The caller has to await the result and block only if it's true.
    /// </summary>
    protected Task<bool> ConfirmBlocking(string name) =>
        Game.Dialogs.Confirm(
            "Block manager",
            "Are you sure you want to block this manager?\n- Their forum posts and messages in the chat will be hidden.\n- Further, you will receive no "
                + "notifications when you are tagged by this manager.\n- Neither of you can follow the other.\n- They can still read what you write for "
                + $"everybody.\n\nBlock {name}?",
            "Confirm",
            "Cancel",
            loses: true
        );
}
