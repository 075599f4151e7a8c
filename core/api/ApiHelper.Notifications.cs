/*
 * Builds the addresses for listing and marking notifications, reporting local notifications,
 * logging events, and reading app updates and announcements. A local notification is referred to
 * by a type and a reference that the caller supplies, and nothing is remembered here between
 * scheduling and later calls.
 */
namespace Vantrel.Core;

public static partial class ApiHelper
{
    public static Address NotificationUrl(int offset) => new("/notification/index", ("offset", offset));
    public static Address markNotificationAsRead(int id) => new("/notification/markAsRead", ("id", id));
    public static Address markPushNotificationSeen(int id) => new("/notification/markPushNotificationSeen", ("id", id));

    public static Address markLocalPnsCancelled() => new("/localPn/cancel");
    public static Address markLocalPnClicked(string notification_type, string notification_ref) =>
        new("/localPn/markClicked", ("notification_type", notification_type), ("notification_ref", notification_ref));
    public static Address rescheduleLocalPn(string notification_type, string notification_ref, long delayMs) =>
        new("/localPn/reschedule", ("notification_type", notification_type), ("notification_ref", notification_ref), ("delayMs", delayMs));
    /// <summary>
    /// The type is keyed type here but notification_type in rescheduleLocalPn, and the delay comes
    /// before the reference in this signature, so arguments can't be copied from one call to the
    /// other.
    /// </summary>
    public static Address scheduleLocalPn(string type, long delayMs, string notification_ref) =>
        new("/localPn/schedule", ("type", type), ("delayMs", delayMs), ("notification_ref", notification_ref));

    /// <summary>
    /// Goes to the Analytics host, set in the initializer. The device and user are attached through
    /// Parameter, so the caller gives only the event type.
    /// </summary>
    public static Address logEventOnServer(string type) =>
        new("/log", ("event_type", type), Parameter.DeviceId, Parameter.UserId) { Host = ApiHost.Analytics };

    public static Address GetAppUpdates() => new("/appUpdate/getAppUpdates");

    public static Address getAnnouncementList(int offset) => new("/announcement/index", ("offset", offset));
}
