namespace Vantrel.Game;

/// <summary>The way from a page to what is said about it, which counts what others have said there since the manager has looked.</summary>
/// <param name="showNews">Gets their number.</param>
public sealed class ChatDoor(BaseController page, Pressable button, Action<int> showNews)
{
    int followed, news;
    bool isInside;

    public ChatDoor(BaseController page, IconButton button) : this(page, button, news => button.News = news) { }

    /// <param name="box">0 or less: nobody can talk here.</param>
    /// <param name="unread">What waits there already.</param>
    /// <param name="chat">Leads in.</param>
    public void Show(int box, int unread, Func<Way> chat)
    {
        button.Active = box > 0;
        Count(unread);
        button.Pressed = () => page.Run(() => Enter(chat()));
        if (!button.Active || followed == box) return;
        followed = box;
        page.Follow(Rooms.OfTalk(box), () => Task.CompletedTask, _ => Count(news + 1));
    }

    void Count(int unread) => showNews(news = isInside ? 0 : unread);

    async Task Enter(Way chat)
    {
        isInside = true;
        Count(0);
        await page.Game.Open(chat).Left();
        isInside = false;
    }
}
