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
    /// <param name="chat">Returns the chat page to open.</param>
    public void SetChat(int chatId, int unread, Func<Route> chat)
    {
        button.Active = chatId > 0;
        Count(unread);
        button.Pressed = () => page.Run(() => OpenChat(chat()));
        if (!button.Active || followedChat == chatId)
            return;
        followedChat = chatId;
        page.Subscribe(Rooms.OfChatActivity(chatId), () => Task.CompletedTask, _ => Count(unreadCount + 1));
    }

    void Count(int unread) => showNews(unreadCount = isChatOpen ? 0 : unread);

    async Task OpenChat(Route chat)
    {
        isChatOpen = true;
        Count(0);
        await page.Game.OpenPopup(chat).UntilClosed();
        isChatOpen = false;
    }
}
