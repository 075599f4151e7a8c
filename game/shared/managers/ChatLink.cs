namespace Vantrel.Game;

/// <summary>
/// Makes a page's chat button open the chat that belongs to the page, and keeps count of the chat's unread messages.
/// </summary>
/// <param name="showNews">Called with the number of unread messages.</param>
public sealed class ChatLink(BaseController page, Pressable button, Action<int> showNews)
{
    int followedChat,
        unreadCount;
    bool isChatOpen;

    public ChatLink(BaseController page, IconButton button)
        : this(page, button, news => button.NewsCount = news) { }

    /// <param name="chatId">The chat's ID. If 0 or less, there is no chat, and the button is hidden.</param>
    /// <param name="unread">The current number of unread messages.</param>
    /// <param name="getChatPage">Returns the chat page to open.</param>
    public void SetChat(int chatId, int unread, Func<Route> getChatPage)
    {
        bool hasChat = chatId > 0;
        button.Active = hasChat;
        ShowUnread(unread);
        button.Pressed = () => page.Run(() => OpenChat(getChatPage()));
        if (!hasChat || followedChat == chatId)
            return;
        followedChat = chatId;
        page.Subscribe(Rooms.OfChatActivity(chatId), () => Task.CompletedTask, _ => ShowUnread(unreadCount + 1));
    }

    void ShowUnread(int count)
    {
        // everything is read at once while the chat is open
        unreadCount = isChatOpen ? 0 : count;
        showNews(unreadCount);
    }

    async Task OpenChat(Route chatPage)
    {
        isChatOpen = true;
        ShowUnread(0);
        await page.Game.OpenPopup(chatPage).UntilClosed();
        isChatOpen = false;
    }
}
