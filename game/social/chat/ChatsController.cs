using System.Text.Json.Serialization;

namespace Vantrel.Game;

/// <param name="ChatBoxId">The ID of a chat to open immediately; -1 for none.</param>
[Page("ChatsPage", "Chats", Icon.Forum, Placement = PagePlacement.Popup)]
public sealed record ToChats([property: JsonPropertyName("req_chat_box_id")] int ChatBoxId = -1) : Route;

public sealed class ChatsController : BaseController<ChatsView, ToChats>
{
    /// <summary>The ID that stands for no chat.</summary>
    const int NoChat = -1;

    /// <summary>The chat to open as soon as the list has been loaded.</summary>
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

    void Refresh() => Load(View, ApiHelper.GetConversationList(requestedChatId), Show);

    void Show(ChatListPage chats)
    {
        View.Show(chats, OpenConversation, chat => Run(() => LeaveChat(chat)));
        bool isInQualifier = chats.QualifierLeagueChatBoxId != NoChat;
        int leagueChatId = isInQualifier ? chats.QualifierLeagueChatBoxId : chats.LeagueChatBoxId;
        WireRoom(View.League, leagueChatId, "League chat", "Join a league to talk to the others there!");
        string whyNoAllianceChat = Game.LockedUntilLevel(Feature.Alliance) is { } level
            ? FeatureDescriptions.UnlockedAt(level)
            : "Join an alliance to talk to the others there!";
        WireRoom(View.Alliance, chats.AllianceChatBoxId, "Alliance chat", whyNoAllianceChat);
        if (chats.Chats.Find(chat => chat.Id == requestedChatId) is { } requestedChat)
            OpenConversation(requestedChat);
        requestedChatId = NoChat;
    }

    /// <param name="whyNot">The reason to show if the manager can't use this chat room yet.</param>
    void WireRoom(RoomTile room, int chatId, string title, string whyNot)
    {
        bool exists = chatId != NoChat;
        room.SetEnabled(exists, whyNot);
        room.Pressed = () => OpenChat(chatId, title);
        if (exists && chatId == requestedChatId)
            room.Press();
    }

    /// <summary>
    /// Opens a conversation. If the conversation is about a live match, opens the match's page instead, unless the
    /// manager is playing a match, which they shouldn't have to leave.
    /// </summary>
    void OpenConversation(ChatSummary chat)
    {
        bool isPlayingMatch = Game.Frame == null && Game.Page?.Route is not ToWatch;
        if (chat.LiveMatchId == 0 || isPlayingMatch)
        {
            OpenChat(chat.Id, ConversationRow.TitleOf(chat));
            return;
        }
        if (chat.Id == requestedChatId)
            Close();
        Game.Go(new ToLiveMatch(chat.LiveMatchId, Talks: true));
    }

    /// <summary>Opens a chat, and reloads the list afterwards, because the chat's messages have been read.</summary>
    void OpenChat(int chatId, string title) =>
        Run(async () =>
        {
            // a manager who was sent straight to this chat doesn't return to the list, except from the global chat if
            // other chats have unread messages
            bool hasNewsElsewhere = chatId == ChatPage.GlobalChatBoxId && Game.Manager.UnreadChatCount != 0;
            bool skipsList = chatId == requestedChatId && !hasNewsElsewhere;
            var chat = (ChatController)Game.OpenPopup(new ToChat(chatId, title));
            await chat.UntilClosed();
            if (chat.ClosesAllChats ?? skipsList)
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
