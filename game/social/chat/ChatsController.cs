using System.Text.Json.Serialization;

namespace Vantrel.Game;

/// <param name="ChatBoxId">The ID of a chat to open immediately; -1 for none.</param>
[Page("ChatsPage", "Chats", Icon.Forum, Placement = PagePlacement.Popup)]
public sealed record ToChats([property: JsonPropertyName("req_chat_box_id")] int ChatBoxId = -1) : Route;

public sealed class ChatsController : BaseController<ChatsView, ToChats>
{
    int requestedChatId;

    protected override void OnStart()
    {
        requestedChatId = Args.ChatBoxId;
        View.CloseButton.Pressed = Close;
        View.Global.Pressed = () => OpenChat(ChatPage.GlobalChatBoxId, "Global chat");
        if (requestedChatId == ChatPage.GlobalChatBoxId)
            View.Global.Press();
        Subscribe(Rooms.OfManager(Game.Manager.UserId), Refresh);
    }

    /// <summary>
    /// Marks the data of the home page as outdated, because it includes the number of unread messages.
    /// </summary>
    protected override void OnClosed() => Game.Home.Invalidate();

    void Refresh() => Load(View, ApiHelper.GetConversationList(requestedChatId), chats =>
        {
            int league = chats.QualifierLeagueChatBoxId != -1 ? chats.QualifierLeagueChatBoxId : chats.LeagueChatBoxId;
            View.Show(chats, OpenConversation, chat => Run(() => LeaveChat(chat)));
            WireRoom(View.League, league, "League chat", "Join a league to talk to the others there!");
            WireRoom(
                View.Alliance,
                chats.AllianceChatBoxId,
                "Alliance chat",
                Game.LockedUntilLevel(Feature.Alliance) is { } level
                    ? FeatureDescriptions.UnlockedAt(level)
                    : "Join an alliance to talk to the others there!"
            );
            if (chats.Chats.Find(chat => chat.Id == requestedChatId) is { } asked)
                OpenConversation(asked);
            requestedChatId = -1;
        });

    /// <param name="whyNot">The reason to show if the manager can't use this chat room yet.</param>
    void WireRoom(RoomTile room, int box, string title, string whyNot)
    {
        room.SetEnabled(box != -1, whyNot);
        room.Pressed = () => OpenChat(box, title);
        if (box != -1 && box == requestedChatId)
            room.Press();
    }

    /// <summary>
    /// Opens a conversation. If the conversation is about a live match, opens the match's page instead, unless the
    /// manager is playing a match, which they shouldn't have to leave.
    /// </summary>
    void OpenConversation(ChatSummary chat)
    {
        if (chat.LiveMatchId == 0 || Game.Frame == null && Game.Page?.Route is not ToWatch)
        {
            OpenChat(chat.Id, ConversationRow.TitleOf(chat));
            return;
        }
        if (chat.Id == requestedChatId)
            Close();
        Game.Go(new ToLiveMatch(chat.LiveMatchId, Talks: true));
    }

    /// <summary>Opens a chat, and reloads the list afterwards, because the chat's messages have been read.</summary>
    void OpenChat(int box, string title) =>
        Run(async () =>
        {
            // a manager who was sent straight to this chat doesn't return to the list, except from the global chat if
            // other chats have unread messages
            bool isAsked =
                box == requestedChatId && (box != ChatPage.GlobalChatBoxId || Game.Manager.UnreadChatCount == 0);
            var chat = (ChatController)Game.OpenPopup(new ToChat(box, title));
            await chat.UntilClosed();
            if (chat.ClosesAllChats ?? isAsked)
                Close();
            else
                Refresh();
        });

    async Task LeaveChat(ChatSummary chat)
    {
        if (await Request(ApiHelper.ToggleChatSubscription(chat.Id), loading: "Unfollowing..") is not { } answer)
            return;
        Game.Dialogs.ShowToast(answer);
        Refresh();
    }
}
