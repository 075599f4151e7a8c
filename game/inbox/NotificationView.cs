/*
 * Shows the manager's notifications as a scrolling list, with a button for older ones beneath it
 * and a loading mark laid over both. The controller sets the button handlers and calls Show for
 * each page of data, and Show fills one NotificationRow per notification. A row turns one
 * notification into a picture, a message and a time, and passes presses back through the callback
 * given to Show.
 */
namespace Vantrel.Game;

public sealed class NotificationView : PopupView
{
    public readonly IconButton Close = new(Icon.Close);
    public readonly LoadingMark Loader = new() { Anchor = new(.5f, .4f), Active = false };
    public readonly Button LoadMoreButton = new("Show older ones", ButtonKind.Secondary) { Small = true, Active = false };

    readonly Rows<NotificationRow> notifications = new() { Gap = Space.Small, Empty = new EmptyList("Nothing new, manager. I'll tell you when something happens!") };

    protected override Node Build() => new Sheet("News", Close, new Node
    {
        Grow = 1,
        Children = [new Scroll { Child = new Column { Gap = Space.Medium, Children = [notifications, new Row { Along = .5f, Children = [LoadMoreButton] }] } }, Loader],
    });

    /// <param name="follow">Gets the notification that the manager presses.</param>
    public void Show(NotificationPage page, Action<VantrelNotification> follow, bool keepPlace)
    {
        // The page holds the whole list, as the controller appends older notifications to it
        // before calling again with keepPlace true.
        notifications.Show(page.notifications, (row, notification) =>
        {
            row.Show(notification);
            row.Pressed = () => follow(notification);
        }, keepPlace);
        // Stays inactive while remembered notifications are shown, because the controller clears
        // this flag until the fresh page arrives.
        LoadMoreButton.Active = page.has_more_notifications;
    }
}

/// <summary>Something that the manager has been told. What he hasn't read yet is marked.</summary>
public sealed class NotificationRow : Touchable
{
    readonly Picture picture = new("", 60) { Otherwise = "LevelUp/forum" };
    readonly Label message = new("", Letter.SmallName), time = new("", Letter.Note);

    public NotificationRow() => Add(new Panel
    {
        Tone = Tone.Well,
        Corner = Space.SmallCorner,
        Height = 96,
        Along = .5f,
        Padding = new Inset(Space.Medium, 0),
        Children = [new Row { Gap = Space.Medium, Children = [picture, new Column { Grow = 1, Gap = Space.Tiny, Children = [message, time] }] }],
    });

    public void Show(VantrelNotification notification)
    {
        // The notification's own image wins; without one, the prefab path decides. A path
        // containing "Match", with that capital, gives the matches picture, and any other path,
        // even an empty one, gives the league picture.
        picture.Source = notification.image_link != "" ? notification.image_link : notification.prefab_path.Contains("Match") ? "LevelUp/matches" : "LevelUp/league";
        (message.Text, time.Text) = (notification.message, notification.creation_time_string);
        (HasNews, message.Alpha) = (!notification.read, notification.read ? .7f : 1);
    }
}
