namespace Vantrel.Game;

[Page("VessiPopup", "Messages", Icon.Email, Place = PagePlace.Above)]
public sealed record ToMessages : Way;

/// <summary>The assistant tells what the manager hasn't read yet, one thing after the other.</summary>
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

    /// <summary>More may have come meanwhile, and he may have turned to another one.</summary>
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

    /// <summary>Whoever wants to see what it is about doesn't wait until it is marked as read, and finds the next one when he comes back.</summary>
    void Follow()
    {
        var message = messages[current];
        Game.Server.Tell(ApiHelper.MarkNotificationAsRead(message.Id));
        Game.Follow(message);
        Run(async () =>
        {
            // a popup lies over this one, which stays where it is
            if (Game.PopupCanvas.Children[^1] == View) await View.UntilHidden();
            messages.Remove(message);
            if (messages.Count > 0) Turn(0);
            else View.Destroy();
        });
    }
}
