/*
 * Lists a manager's notices page by page and marks them as read. The dashboard calls PageOf as
 * well, which is why it is static and gets the world passed in. Requests about pending requests
 * and the Facebook connection are answered with blank objects.
 */
namespace Vantrel.Server;

/// <summary>What managers are told, and what they are asked.</summary>
sealed class InboxArea : Area
{
    const int RowsOfAPage = 15;

    public InboxArea(World world) : base(world)
    {
        On<int>(ApiHelper.NotificationUrl, (manager, offset) => PageOf(manager, world, offset));
        On<int>(ApiHelper.markNotificationAsRead, MarkRead);
        On<int>(ApiHelper.markPushNotificationSeen, MarkRead);
        On(ApiHelper.pendingRequestsPageUrl, manager => new PendingRequestsData());
        On(ApiHelper.checkIfFacebookConnected, manager => new FacebookConnectedResponse());
    }

    public static NotificationPage PageOf(Manager manager, World world, int offset)
    {
        var notices = world.Notices.Of(manager);
        // With 16 notices the page at offset 0 has more to follow, as 16 exceeds 15; the page at
        // offset 15 holds the last one and has not.
        return new()
        {
            notifications = notices.Skip(offset).Take(RowsOfAPage).Select(notice => Write(notice, world)).ToList(),
            has_more_notifications = notices.Count > offset + RowsOfAPage,
        };
    }

    /// <summary>
    /// A PageId of 0 means that the notice's page needs no id, so no value is sent along.
    /// </summary>
    static VantrelNotification Write(Notice notice, World world) => new()
    {
        id = notice.id,
        message = notice.Message,
        read = notice.IsRead,
        prefab_path = notice.Page,
        bundle_data = new() { int_vals = notice.PageId == 0 ? [] : [IntKeyValPair.create("id", notice.PageId)] },
        created_at = world.Clock.UnixOf(notice.At),
        creation_time_string = WorldClock.Ago(world.Clock.Unix - world.Clock.UnixOf(notice.At)),
    };

    _ResponseDataModel MarkRead(Manager manager, int id)
    {
        // The notice is looked up among the manager's own, and an id that isn't there is passed
        // over without an error. The flag is set on what Inbox.Change returns, not on the notice
        // found.
        if (world.Notices.Of(manager).Find(notice => notice.id == id) is { } notice) world.Inbox.Change(notice).IsRead = true;
        return new();
    }
}
