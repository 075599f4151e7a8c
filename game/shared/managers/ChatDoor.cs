namespace Vantrel.Game;

/// <summary>The way from a page to what is said about it. Its button counts what others have said there since the manager has looked.</summary>
public sealed class ChatDoor(BaseController page, IconButton button)
{
    int followed;
    bool isInside;

    /// <param name="box">0 or less: nobody can talk here.</param>
    /// <param name="unread">What waits there already.</param>
    /// <param name="chat">Leads in.</param>
    public void Show(int box, int unread, Func<Way> chat)
    {
        button.Active = box > 0;
        if (!isInside) button.News = unread;
        button.Pressed = () => page.Run(() => Enter(chat()));
        if (!button.Active || followed == box) return;
        followed = box;
        page.Follow(Rooms.OfTalk(box), () => Task.CompletedTask, _ => button.News += isInside ? 0 : 1);
    }

    async Task Enter(Way chat)
    {
        (isInside, button.News) = (true, 0);
        await page.Game.Open(chat).Left();
        isInside = false;
    }
}
