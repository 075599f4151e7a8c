namespace Vantrel.Game;

/// <summary>What the manager has been told. The rows that are known are seen at once, and newer ones as soon as they are there.</summary>
[Template("NotificationPage")]
public sealed class NotificationController : BaseController<NotificationView>
{
    NotificationPage notification_page_data = new();

    protected override void start()
    {
        view.Close.Pressed = close;
        view.LoadMoreButton.Pressed = () => run(loadMoreNotificationLogs);
        game.logEventOnServerNewUser("NOTIFICATION_TAB_SWITCH_NOTIFICATION");
        var known = game.dashboard_data?.notifications_data;
        if (known != null)
        {
            // older ones go on from the newest, which are still on their way
            known.has_more_notifications = false;
            renderNotifications(known);
        }
        run(() => getNotificationsDataAndRender(is_first: known == null));
    }

    async Task getNotificationsDataAndRender(bool is_first)
    {
        var page = await request<NotificationPage>(ApiHelper.NotificationUrl(0), loader: is_first ? view.Loader : null, quiet: !is_first);
        if (page == null) return;
        game.patchDashboard(document => document.notifications_data = page);
        renderNotifications(page);
    }

    async Task loadMoreNotificationLogs()
    {
        var held = notification_page_data.notifications;
        if (await request<MoreNotificationData>(ApiHelper.NotificationUrl(held.Count)) is not { } more) return;
        notification_page_data.has_more_notifications = more.has_more_notifications;
        held.AddRange(more.notifications);
        renderTableRows(keepPlace: true);
    }

    void renderNotifications(NotificationPage page)
    {
        notification_page_data = page;
        renderTableRows(keepPlace: false);
    }

    void renderTableRows(bool keepPlace) =>
        view.Show(notification_page_data, notification => run(() => follow(notification)), keepPlace);

    /// <summary>The bell counts it no longer, and its page opens.</summary>
    async Task follow(VantrelNotification notification)
    {
        if (!notification.read) await request<_ResponseDataModel>(ApiHelper.markNotificationAsRead(notification.id), quiet: true);
        close();
        if (notification.browser_link != "") game.openLink(notification.browser_link);
        else if (notification.prefab_path != "") game.loadPanelFromAssetBundle(notification.prefab_path, notification.bundle_data);
    }
}
