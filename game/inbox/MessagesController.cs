namespace Vantrel.Game;

[Page("VessiPopup", "Messages", Icon.Email, Placement = PagePlacement.Popup)]
public sealed record ToMessages : Route;

/// <summary>Shows the assistant's unread messages, one at a time.</summary>
public sealed class MessagesController : BaseController<MessagesView, ToMessages>
{
    List<Notification> messages = [];
    int currentIndex;

    protected override void OnStart()
    {
        View.CloseButton.Pressed = Close;
        View.PreviousButton.Pressed = () => ShowMessage(currentIndex - 1);
        View.NextButton.Pressed = () => ShowMessage(currentIndex + 1);
        View.UnderstoodButton.Pressed = () => Run(MarkReadAndContinue);
        View.OpenPageButton.Pressed = OpenLinkedPage;
        View.CanChat = Game.LockedUntilLevel(Feature.Chat) == null;
        Wire(View.ChatsButton, new ToChats());
        Subscribe(Rooms.OfManager(Game.Manager.UserId), () =>
        {
            if (messages.Count == 0)
                Refresh();
        });
    }

    void Refresh() => Load(View, ApiHelper.GetAssistantMessages(), data =>
        {
            messages = data.Messages;
            currentIndex = 0;
            View.Show(messages, currentIndex);
        });

    /// <summary>Shows the message with the given index, or the nearest one if there is none.</summary>
    void ShowMessage(int index)
    {
        currentIndex = Math.Clamp(index, 0, messages.Count - 1);
        View.Show(messages, currentIndex);
    }

    /// <summary>
    /// Marks the current message as read and shows the next one. After the last message, asks the server for new ones.
    /// </summary>
    async Task MarkReadAndContinue()
    {
        var message = messages[currentIndex];
        if (await Request(ApiHelper.MarkNotificationAsRead(message.Id)) == null)
            return;
        // removing this message lowers the index of all later ones, and the manager may have moved on to one of them
        // during the request
        if (messages.IndexOf(message) < currentIndex)
            currentIndex--;
        messages.Remove(message);
        if (messages.Count > 0)
        {
            ShowMessage(currentIndex);
            return;
        }
        View.Show(messages, currentIndex);
        Refresh();
    }

    /// <summary>
    /// Opens the page that the message is about. The next message appears when the manager comes back.
    /// </summary>
    void OpenLinkedPage()
    {
        var message = messages[currentIndex];
        Game.Server.SendAndForget(ApiHelper.MarkNotificationAsRead(message.Id));
        Game.OpenNotification(message);
        Run(async () =>
        {
            // doesn't wait if the link has opened another popup, because a popup doesn't hide the one below it
            if (Game.PopupLayer.Children[^1] == View)
                await View.UntilHidden();
            messages.Remove(message);
            if (messages.Count > 0)
                ShowMessage(currentIndex);
            else
                View.Destroy();
        });
    }
}
