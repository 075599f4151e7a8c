namespace Vantrel.Game;

/// <summary>Connects a page's chat button to the chat about what the page shows, and counts the messages that the manager hasn't read there.</summary>
/// <param name="showNews">Called with the number of unread messages.</param>
public sealed class ChatDoor(BaseController page, Pressable button, Action<int> showNews)
{
    int followed, news;
    bool isInside;

    public ChatDoor(BaseController page, IconButton button) : this(page, button, news => button.News = news) { }

    /// <param name="box">The chat's ID. The button is hidden if it is 0 or less, since there is no chat.</param>
    /// <param name="unread">The number of messages that are unread already.</param>
    /// <param name="chat">Returns the chat page to open.</param>
    public void Show(int box, int unread, Func<Route> chat)
    {
        button.Active = box > 0;
        Count(unread);
        button.Pressed = () => page.Run(() => Enter(chat()));
        if (!button.Active || followed == box) return;
        followed = box;
        page.Follow(Rooms.OfTalk(box), () => Task.CompletedTask, _ => Count(news + 1));
    }

    void Count(int unread) => showNews(news = isInside ? 0 : unread);

    async Task Enter(Route chat)
    {
        isInside = true;
        Count(0);
        await page.Game.Open(chat).Left();
        isInside = false;
    }
}
