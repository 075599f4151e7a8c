namespace Vantrel.Game;

/// <summary>Leads to the list of the manager's chats.</summary>
/// <param name="ReqChatBoxId">The ID of a chat to open at once; -1 for none.</param>
[Page("ChatsPage", "Chats", Icon.Forum, Place = PagePlace.Above)]
public sealed record ToChats(int ReqChatBoxId = -1) : Route;

public sealed class ChatsController : BaseController<ChatsView, ToChats>
{
    int wanted;

    protected override void Start()
    {
        wanted = Args.ReqChatBoxId;
        View.CloseButton.Pressed = Close;
        View.Everybody.Pressed = () => Read(GlobalChatResponse.GlobalChatBoxId, "Global chat");
        if (wanted == GlobalChatResponse.GlobalChatBoxId) View.Everybody.Press();
        Follow(Rooms.OfManager(Game.Manager.UserId), Look);
    }

    /// <summary>Marks the data of the home page as outdated, as it includes the number of unread messages.</summary>
    protected override void Ended() => Game.Home.Outdate();

    void Look() => Load(View, ApiHelper.GetConversationList(wanted), chats =>
    {
        int league = chats.QualifierLeagueChatBoxId != -1 ? chats.QualifierLeagueChatBoxId : chats.LeagueChatBoxId;
        View.Show(chats, Open, chat => Run(() => Leave(chat)));
        Lead(View.League, league, "League chat", "Join a league, and you can talk to the others there!");
        Lead(View.Alliance, chats.AllianceChatBoxId, "Alliance chat", Game.OpensAt(Feature.Alliance) is { } level
            ? FeatureWords.UnlockedAt(level) : "Join an alliance, and you can talk to the others there!");
        if (chats.ChatBoxDataList.Find(chat => chat.Id == wanted) is { } asked) Open(asked);
        wanted = -1;
    });

    /// <param name="whyNot">The reason to show if the manager doesn't have this room yet.</param>
    void Lead(ChatRoom room, int box, string title, string whyNot)
    {
        room.Offer(box != -1, whyNot);
        room.Pressed = () => Read(box, title);
        if (box != -1 && box == wanted) room.Press();
    }

    /// <summary>
    /// Opens a conversation. One about a live match opens on the page of that match, unless the manager is playing a match, which they shouldn't have to
    /// leave.
    /// </summary>
    void Open(ConversationChatBox chat)
    {
        if (chat.LiveMatchId == 0 || Game.Frame == null && Game.Page?.Route is not ToWatch)
        {
            Read(chat.Id, ConversationRow.TitleOf(chat));
            return;
        }
        if (chat.Id == wanted) Close();
        Game.Go(new ToLiveMatch(chat.LiveMatchId, Talks: true));
    }

    /// <summary>Opens a chat, and reloads the list afterwards, as the chat's messages have been read.</summary>
    void Read(int box, string title) => Run(async () =>
    {
        // a manager who has come for this chat isn't led back to the list, except from the global chat if other chats have unread messages
        bool isAsked = box == wanted && (box != GlobalChatResponse.GlobalChatBoxId || Game.Manager.ChatBoxCounter == 0);
        var chat = (ChatController)Game.Open(new ToChat(box, title));
        await chat.Left();
        if (chat.LeavesAll ?? isAsked) Close();
        else Look();
    });

    async Task Leave(ConversationChatBox chat)
    {
        if (await Request(ApiHelper.ChatSubscriptionChange(chat.Id), loading: "Unfollowing..") is not { } answer) return;
        Game.Dialogs.ShowToast(answer);
        Look();
    }
}
