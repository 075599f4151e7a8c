namespace Vantrel.Game;

/// <summary>Connects a page's chat button to the chat about what the page shows, and counts the messages that the manager hasn't read there.</summary>
/// <param name="showNews">Called with the number of unread messages.</param>
public sealed class ChatLink(BaseController page, Pressable button, Action<int> showNews)
{
    int followedChat, unreadCount;
    bool isChatOpen;

    public ChatLink(BaseController page, IconButton button) : this(page, button, news => button.NewsCount = news) { }

    /// <param name="box">The chat's ID. The button is hidden if it is 0 or less, since there is no chat.</param>
    /// <param name="unread">The number of messages that are unread already.</param>
    /// <param name="chat">Returns the chat page to open.</param>
    public void SetChat(int box, int unread, Func<Route> chat)
    {
        button.Active = box > 0;
        Count(unread);
        button.Pressed = () => page.Run(() => OpenChat(chat()));
        if (!button.Active || followedChat == box) return;
        followedChat = box;
        page.Subscribe(Rooms.OfChatActivity(box), () => Task.CompletedTask, _ => Count(unreadCount + 1));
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
