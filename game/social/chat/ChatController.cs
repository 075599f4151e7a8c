using System.Text.Json.Serialization;

namespace Vantrel.Game;

/// <param name="Words">The text to put into the message field for the manager.</param>
[Page("ChatContainer", "Chat", Icon.Chat, Placement = PagePlacement.Popup, OtherNames = ["chat_redirect"])]
public sealed record ToChat(
    [property: JsonPropertyName("chat_box_id")] int Id,
    string Title = "Chat",
    [property: JsonPropertyName("chat_box_string")] string Words = ""
) : Route
{
    /// <summary>
    /// The height of the part of the page that stays visible above the chat, such as the match that it is about.
    /// </summary>
    public float VisibleHeightAbove { get; init; }
}

/// <summary>Shows a chat. New messages appear automatically while it is open.</summary>
public sealed class ChatController : BaseController<ChatView, ToChat>
{
    ChatMessageList Messages => field ??= new(View, ShowManagerMenu);

    /// <summary>
    /// The text that is being sent, and an ID by which the server recognises a second attempt if its response to the
    /// first was lost.
    /// </summary>
    (string Text, string Id) sentMessage;

    /// <summary>
    /// The ID of the message to which the manager had started to reply when they last left the chat; empty if there is
    /// none.
    /// </summary>
    string draftReplyId = "";

    /// <summary>
    /// True if the manager has closed all chats, false if they have returned to the list of chats, null if they have
    /// used the back key.
    /// </summary>
    public bool? ClosesAllChats { get; private set; }

    protected override void OnStart()
    {
        View.Title = Args.Title;
        View.MessageField.Text = Args.Words;
        View.VisibleHeightAbove = Args.VisibleHeightAbove;
        PersistDraft(View.MessageField, $"chat_{Args.Id}");
        // if the draft is a reply, also keep to which message
        draftReplyId = PersistDraft(
            () => View.MessageField.Text.Trim() == "" ? "" : $"{View.RepliedMessage?.Id}",
            $"chat_{Args.Id}_to"
        );
        View.BackButton.Pressed = () => CloseChat(all: false);
        View.CloseButton.Pressed = () => CloseChat(all: true);
        View.RefreshButton.Pressed = () =>
        {
            Refresh();
            View.ScrollToNewest();
        };
        View.OlderButton.Pressed = () => Run(LoadOlder);
        View.SendButton.Pressed = () => Run(SendMessage);
        Run(SubscribeWhileVisible);
    }

    void CloseChat(bool all)
    {
        ClosesAllChats = all;
        Close();
    }

    /// <summary>
    /// Follows the chat while it is visible. While another page covers it, the manager is notified of new messages as
    /// usual.
    /// </summary>
    async Task SubscribeWhileVisible()
    {
        while (true)
        {
            var listening = Subscribe(Rooms.OfChat(Args.Id), Refresh, news => Run(() => OnMessageReceived(news)));
            await View.UntilHidden();
            listening.Stop();
            await View.UntilShown();
        }
    }

    void Refresh()
    {
        int newestKnownId = Messages.NewestId;
        Load(View, ApiHelper.GetChat(Args.Id, 0), data =>
        {
            if (data.RoomName != "")
                Game.Frame?.SetOverviewChat(Args.Id);
            bool isComplete = Messages.MergeLatest(data.Messages, data.HasMoreMessages, newestKnownId);
            foreach (var message in data.Messages.OrderBy(message => message.Id))
                Run(() => ShowMessage(message));
            View.RepliedMessage ??= data.Messages.Find(message => $"{message.Id}" == draftReplyId);
            draftReplyId = "";
            View.IsEmpty = data.Messages.Count == 0;
            // unread messages in other chats: the button leads to the list that shows them
            View.BackButton.NewsCount = Game.Manager.UnreadChatCount;
            View.WhyClosed = data.WhyClosed;
            // the button stays hidden if all older messages have been loaded and are still shown
            View.OlderButton.Active = data.HasMoreMessages && (View.OlderButton.Active || !isComplete);
        });
    }

    /// <summary>
    /// Shows a message. In the chat of a live match, the message waits until the manager has seen the ball that it may
    /// refer to.
    /// </summary>
    async Task ShowMessage(ChatEntry message)
    {
        if (!message.IsOwn && Game.Page is ILiveMatch match)
            await match.UntilSeen(message.SeenEventCount, Math.Max(0, message.SecondsAgo));
        // check this before adding the message, because any new message moves the newest one down, even a late one that
        // is inserted above others
        bool wasAtNewest = View.IsAtNewest;
        Messages.Add([message]);
        if (wasAtNewest)
            View.ScrollToNewest();
    }

    /// <summary>
    /// Shows a message that the server has just sent. All listeners get the same data, so whether the message is the
    /// manager's own is decided here.
    /// </summary>
    async Task OnMessageReceived(ChatMessageNews news)
    {
        if (news.IsGone)
            Messages.RemoveDeleted(news.MessageId);
        if (news.IsGone || news.Message.Id == 0)
            return;
        bool isOwn = news.Message.Sender.Id == Game.Manager.UserId;
        news.Message.IsOwn = isOwn;
        news.Message.CanReportAbuse = !isOwn && news.Message.Sender.Id > 0;
        await ShowMessage(news.Message);
    }

    void ShowManagerMenu(ChatEntry message)
    {
        var menu = Show(new ManagerMenuView(message));
        Wire(menu.ClubButton, new ToTeam(message.Sender.TeamId, "chat_box"));
        menu.SharedButton.WireLink(message.Message);
        menu.ReportLink.Pressed = () => Run(() => ReportMessage(message, menu));
        menu.BlockLink.Pressed = () => Run(() => BlockManager(message.Sender, menu));
        WireChallenge(menu.ChallengeButton, "Challenge");
        WireChallenge(menu.FriendlyButton, "Friendly");
        WireChallenge(menu.InstantButton, "Instant");

        void WireChallenge(Button button, string kind)
        {
            string referral = $"challenge_from_chat_box_{kind.ToLowerInvariant()}";
            Wire(button, new ToChallenge(message.Sender.TeamId, kind, referral));
        }
    }

    async Task ReportMessage(ChatEntry message, ManagerMenuView menu)
    {
        if (await Request(ApiHelper.ReportChatMessage(message.Id)) is not { } answer)
            return;
        Messages.MarkReported(message);
        menu.ClosePopup();
        Game.Dialogs.ShowToast(answer);
    }

    /// <summary>Blocks a manager, and removes all their messages.</summary>
    async Task BlockManager(User sender, ManagerMenuView menu)
    {
        bool isConfirmed = await ConfirmBlocking(sender.UserName);
        if (!isConfirmed)
            return;
        var answer = await Request(ApiHelper.BlockTeam(sender.TeamId), loading: "Blocking manager...");
        if (answer == null)
            return;
        menu.ClosePopup();
        Game.Dialogs.ShowToast($"{sender.UserName} has been added to your block list.");
        Messages.Remove(message => message.Sender.TeamId == sender.TeamId);
        // reload the chat, so that earlier messages from others fill the gaps, and a private chat with the blocked
        // manager closes
        Refresh();
    }

    async Task LoadOlder()
    {
        if (await Request(ApiHelper.GetMoreChatMessages(Args.Id, 0, Messages.OldestId - 1)) is not { } answer)
            return;
        View.AddAbove(() =>
        {
            Messages.Add(answer.Messages);
            View.OlderButton.Active = answer.HasMoreMessages;
        });
    }

    /// <summary>Returns the tag that marks a message as a reply: "@{{{17:ChatBoxMessage}}}".</summary>
    static string GetReplyTag(ChatEntry repliedMessage)
    {
        string kind = ChatMessage.IsNews(repliedMessage) ? "LeagueActivity" : "ChatBoxMessage";
        return "@{{{" + $"{repliedMessage.Id}:{kind}" + "}}}";
    }

    async Task SendMessage()
    {
        // the manager can go on writing while the message is being sent
        View.Screen!.Focus.Set(View.MessageField);
        string text = View.MessageField.Text.Trim();
        if (text == "")
            return;
        string replyTag = View.RepliedMessage is { } repliedMessage ? GetReplyTag(repliedMessage) : "";
        var request = ApiHelper.SendChatMessage(
            Args.Id,
            text,
            Messages.NewestId,
            replyTag,
            GetMessageId(text + replyTag),
            seenEvents: (Game.Page as ILiveMatch)?.SeenEventCount ?? 0
        );
        if (await Request(request) is not { } answer)
            return;
        View.RemoveSentText(text);
        View.RepliedMessage = null;
        // the next message gets an ID of its own, even if its text is the same
        sentMessage = default;
        // messages from others arrive separately, see SubscribeWhileVisible
        Messages.Add(answer.Messages.Where(message => message.IsOwn));
    }

    /// <summary>Returns a new ID for a message, or the same one as before for a second attempt to send it.</summary>
    string GetMessageId(string text)
    {
        bool isSecondAttempt = sentMessage.Text == text;
        if (!isSecondAttempt)
            sentMessage = (text, ApiHelper.CreateMessageId(Args.Id, Game.Clock.GetUtcNow()));
        return sentMessage.Id;
    }
}
