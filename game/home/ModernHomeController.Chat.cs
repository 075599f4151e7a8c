namespace Vantrel.Game;

/// <summary>Shows the global chat's messages at the bottom of the home page.</summary>
public sealed partial class ModernHomeController
{
    /// <summary>The minimum and maximum number of seconds for which a pair of messages is shown.</summary>
    const int MinMessageSeconds = 5;
    const int MaxMessageSeconds = 10;
    const int MaxWaitingMessages = 30;
    const int VisibleMessageCount = 2;

    /// <summary>The messages that haven't been shown yet, oldest first.</summary>
    readonly List<ChatEntry> waitingMessages = [];

    /// <summary>
    /// The visible messages, newest first. A single new message isn't shown until a second one has arrived.
    /// </summary>
    readonly List<ChatEntry> shownMessages = [];
    Signal messageArrived = new();
    int newestMessageId;

    /// <summary>
    /// The ID of the newest message when the chat was last loaded. Any newer messages have been pushed by the server
    /// since then.
    /// </summary>
    int newestLoadedId;

    void SubscribeToChat()
    {
        Subscribe(Rooms.OfChat(ChatPage.GlobalChatBoxId), LoadChat, news =>
        {
            if (news.IsGone)
                RemoveMessages(message => message.Id == news.MessageId);
            else
            {
                // skips the backlog of loaded messages, except for the last one, so that the new message appears soon
                SkipTo(newestLoadedId);
                EnqueueMessages([news.Message]);
            }
        });
        Run(ShowWaitingMessages);
    }

    async Task OpenChat()
    {
        await Game.OpenPopup(new ToChats(ChatPage.GlobalChatBoxId)).UntilClosed();
        UpdateChatMark();
        // the manager has just read the chat, so only the last two messages are shown
        if (waitingMessages.Count > VisibleMessageCount)
            SkipTo(waitingMessages[^VisibleMessageCount].Id);
    }

    /// <summary>
    /// Discards the waiting messages that are older than the given one. If there are any, the next two messages replace
    /// both visible ones, so that no message appears beside a much older one.
    /// </summary>
    void SkipTo(int id)
    {
        int skippedCount = waitingMessages.RemoveAll(message => message.Id < id);
        if (skippedCount > 0)
            shownMessages.Clear();
    }

    /// <summary>Marks the chat bar if there are unread private messages for the manager.</summary>
    void UpdateChatMark() => View.ChatBar.HasNews = Game.Manager.UnreadChatCount > 0;

    protected override void OnResumed()
    {
        base.OnResumed();
        Run(LoadChat);
    }

    void RemoveMessages(Predicate<ChatEntry> isGone)
    {
        waitingMessages.RemoveAll(isGone);
        shownMessages.RemoveAll(isGone);
        View.ChatBar.Remove(isGone);
    }

    /// <summary>
    /// Requests the latest messages. Removes messages that have been deleted, and those of managers who have been
    /// blocked.
    /// </summary>
    async Task LoadChat()
    {
        if (await Request(ApiHelper.GetChat(ChatPage.GlobalChatBoxId, 0), quiet: true) is not { } chat)
            return;
        RemoveMissingMessages(chat);
        // an empty chat bar may mean that only a newly pushed message is waiting: start over, so that the older, loaded
        // messages come first
        if (View.ChatBar.IsEmpty)
        {
            waitingMessages.Clear();
            shownMessages.Clear();
            newestMessageId = 0;
        }
        // the messages are listed from newest to oldest. Begin with the last one that the manager has read, because the
        // next one is shown together with it
        int lastReadIndex = chat.Messages.FindIndex(message => message.Id == Game.Home.LastReadMessageId);
        EnqueueMessages(lastReadIndex < 0 ? chat.Messages : chat.Messages[..(lastReadIndex + 1)]);
        newestLoadedId = newestMessageId;
    }

    /// <summary>
    /// Removes the messages that are no longer in the chat. Those that are older than the loaded part of the chat stay.
    /// </summary>
    void RemoveMissingMessages(ChatPage chat)
    {
        int oldestLoadedId = chat.HasMoreMessages ? chat.Messages[^1].Id : 0;
        RemoveMessages(message =>
            message.Id >= oldestLoadedId && !chat.Messages.Exists(loaded => loaded.Id == message.Id)
        );
    }

    void EnqueueMessages(List<ChatEntry> messages)
    {
        var newMessages = messages
            .Where(message => message.Id > newestMessageId)
            .OrderBy(message => message.Id)
            .ToList();
        if (newMessages.Count == 0)
            return;
        newestMessageId = newMessages[^1].Id;
        waitingMessages.AddRange(newMessages);
        int surplus = Math.Max(0, waitingMessages.Count - MaxWaitingMessages);
        waitingMessages.RemoveRange(0, surplus);
        messageArrived.Set();
    }

    /// <summary>Shows the waiting messages one after another, each together with the one before it.</summary>
    async Task ShowWaitingMessages()
    {
        while (true)
        {
            await messageArrived.Wait();
            while (waitingMessages.Count > 0)
            {
                shownMessages.Insert(0, waitingMessages[0]);
                waitingMessages.RemoveAt(0);
                bool isAlone = shownMessages.Count < VisibleMessageCount;
                if (isAlone)
                    continue;
                shownMessages.RemoveRange(VisibleMessageCount, shownMessages.Count - VisibleMessageCount);
                var newest = shownMessages[0];
                var previous = shownMessages[1];
                View.ChatBar.AnimateIn();
                View.ChatBar.ShowNext(newest, previous);
                // the newest message only counts as read when the next one has arrived
                Game.Home.LastReadMessageId = previous.Id;
                await RealSeconds(Game.Device.Dice.Next(MinMessageSeconds, MaxMessageSeconds + 1));
            }
            messageArrived = new();
        }
    }
}
