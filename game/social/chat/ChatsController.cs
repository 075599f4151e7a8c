namespace Vantrel.Game;

/// <summary>All conversations of the manager.</summary>
/// <param name="ReqChatBoxId">The one to be opened at once; -1: none.</param>
[Page("ChatsPage", "Chats", Icon.Forum, Place = PagePlace.Above)]
public sealed record ToChats(int ReqChatBoxId = -1) : Way;

public sealed class ChatsController : BaseController<ChatsView, ToChats>
{
    int wanted;

    protected override void Start()
    {
        wanted = Given.ReqChatBoxId;
        View.CloseButton.Pressed = Close;
        View.Everybody.Pressed = () => Read(GlobalChatResponse.GlobalChatBoxId, "Global chat");
        if (wanted == GlobalChatResponse.GlobalChatBoxId) View.Everybody.Press();
        Follow(Rooms.OfManager(Game.Manager.UserId), Look);
    }

    /// <summary>Home tells of what he hasn't read.</summary>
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

    /// <param name="whyNot">Why the room is still dark.</param>
    void Lead(ChatRoom room, int box, string title, string whyNot)
    {
        room.Offer(box != -1, whyNot);
        room.Pressed = () => Read(box, title);
        if (box != -1 && box == wanted) room.Press();
    }

    /// <summary>Whoever talks about a match that is on is found there. Nobody is taken away from a match that he plays.</summary>
    void Open(ConversationChatBox chat)
    {
        if (chat.LiveMatchId == 0 || Game.Frame == null && Game.Page?.Way is not ToWatch)
        {
            Read(chat.Id, ConversationRow.TitleOf(chat));
            return;
        }
        if (chat.Id == wanted) Close();
        Game.Go(new ToLiveMatch(chat.LiveMatchId, Talks: true));
    }

    /// <summary>What has been read is no news any more.</summary>
    void Read(int box, string title) => Run(async () =>
    {
        // who has come for this one doesn't go back to the others; but whoever has looked at what all write finds there what was written to him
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
