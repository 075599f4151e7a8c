namespace Vantrel.Game;

[Page("VessiPopup", "Messages", Icon.Email, Place = PagePlace.Above)]
public sealed record ToMessages : Route;

/// <summary>Shows the assistant's unread messages, one at a time.</summary>
public sealed class MessagesController : BaseController<MessagesView, ToMessages>
{
    List<VantrelNotification> messages = [];
    int current;

    protected override void Start()
    {
        View.CloseButton.Pressed = Close;
        View.Previous.Pressed = () => Turn(-1);
        View.Next.Pressed = () => Turn(1);
        View.Understood.Pressed = () => Run(GoOn);
        View.Follow.Pressed = Follow;
        View.CanChat = Game.OpensAt(Feature.Chat) == null;
        Wire(View.Chats, new ToChats());
        Follow(Rooms.OfManager(Game.Manager.UserId), () =>
        {
            if (messages.Count == 0) Look();
        });
    }

    void Look() => Load(View, ApiHelper.GetUserPopups(), data =>
    {
        (messages, current) = (data.PopupNotifications, 0);
        View.Show(messages, current);
    });

    void Turn(int by)
    {
        current = Math.Clamp(current + by, 0, messages.Count - 1);
        View.Show(messages, current);
    }

    /// <summary>
    /// Marks the current message as read and goes on to the next. While the request is under way, the manager may turn to another message. After
    /// the last message, asks the server for new ones.
    /// </summary>
    async Task GoOn()
    {
        var read = messages[current];
        if (await Request(ApiHelper.MarkNotificationAsRead(read.Id)) == null) return;
        if (messages.IndexOf(read) < current) current--;
        messages.Remove(read);
        if (messages.Count > 0)
        {
            Turn(0);
            return;
        }
        View.Show(messages, current);
        Look();
    }

    /// <summary>
    /// Opens the page that the message is about, without waiting until the message has been marked as read. The next message is shown when the
    /// manager comes back.
    /// </summary>
    void Follow()
    {
        var message = messages[current];
        Game.Server.Tell(ApiHelper.MarkNotificationAsRead(message.Id));
        Game.Follow(message);
        Run(async () =>
        {
            // if a popup has opened above this one, this one isn't hidden
            if (Game.PopupCanvas.Children[^1] == View) await View.UntilHidden();
            messages.Remove(message);
            if (messages.Count > 0) Turn(0);
            else View.Destroy();
        });
    }
}
