/*
 * Sends notices to the D-Bus notification service and runs a notice's action when the service
 * signals a click. The first notice opens the session bus connection and starts watching for
 * clicks; later ones share that connection through one stored task. The ID that the service
 * answers with links a notice to its action until the click takes it out.
 */
using System.Collections.Concurrent;
using Tmds.DBus.Protocol;

namespace Vantrel.Stage;

/// <summary>Shows notices with the notification service that Linux desktops offer on the user's message bus.</summary>
sealed class FreedesktopNotifier : DesktopNotifier
{
    const string Service = "org.freedesktop.Notifications";
    const string ObjectPath = "/org/freedesktop/Notifications";
    const string OpenAction = "default";

    /// <summary>The actions of the notices that have been shown, by the notices' IDs.</summary>
    readonly ConcurrentDictionary<uint, Action> pressedActions = [];
    /// <summary>
    /// Null before the first notice and after a D-Bus failure, so that the next notice connects
    /// anew. Without a session bus address the task's result is null and is kept, so later notices
    /// return at once.
    /// </summary>
    Task<DBusConnection?>? connecting;

    public override void Show(string title, string text, Action pressed) => _ = Send(title, text, pressed);

    public override void Dispose()
    {
        if (connecting is { IsCompletedSuccessfully: true, Result: { } bus })
            bus.Dispose();
    }

    /// <summary>
    /// Show discards this task: its caller neither waits for the desktop nor hears of a D-Bus
    /// failure.
    /// </summary>
    async Task Send(string title, string text, Action pressed)
    {
        try
        {
            connecting ??= Connect();
            var bus = await connecting.ConfigureAwait(false);
            if (bus == null)
                return;
            var message = CreateMessage(bus, title, text);
            uint noticeId = await bus.CallMethodAsync(message, (answer, _) => answer.GetBodyReader().ReadUInt32())
                .ConfigureAwait(false);
            pressedActions[noticeId] = pressed;
        }
        catch (DBusExceptionBase)
        {
            // the desktop has no notification service, or no longer has one
            connecting = null;
        }
    }

    async Task<DBusConnection?> Connect()
    {
        if (DBusAddress.Session is not { } address)
            return null;
        var bus = new DBusConnection(address);
        await bus.ConnectAsync().ConfigureAwait(false);
        // Subscribes before the connection is handed out, so clicks are already watched when the
        // first notice is sent. The handler isn't tied to the caller's context and can run beside
        // Send, hence the concurrent dictionary.
        await bus.WatchSignalAsync<uint>(
                Service,
                ObjectPath,
                Service,
                "ActionInvoked",
                (signal, _) => signal.GetBodyReader().ReadUInt32(),
                OnActionInvoked,
                ObserverFlags.None,
                emitOnCapturedContext: false
            )
            .ConfigureAwait(false);
        return bus;
    }

    void OnActionInvoked(Notification<uint> signal)
    {
        // The signal also reports other programs' notices; their IDs aren't found here and are
        // ignored. Removing the entry lets an action run only once.
        if (signal.HasValue && pressedActions.TryRemove(signal.Value, out var pressed))
            pressed();
    }

    static MessageBuffer CreateMessage(DBusConnection bus, string title, string text)
    {
        const uint NoReplacedNotice = 0;
        const string NoIcon = "";
        const int DefaultDuration = -1;
        using var message = bus.GetMessageWriter();
        // The writes below must keep the order and types of this signature.
        message.WriteMethodCallHeader(Service, ObjectPath, Service, "Notify", "susssasa{sv}i");
        message.WriteString("Vantrel");
        message.WriteUInt32(NoReplacedNotice);
        message.WriteString(NoIcon);
        message.WriteString(title);
        // The ampersand goes first, or the one in the escaped "<" would be escaped again.
        message.WriteString(text.Replace("&", "&amp;").Replace("<", "&lt;"));
        // Actions are pairs of key and label.
        message.WriteArray(new[] { OpenAction, "Open" });
        message.WriteDictionary(new Dictionary<string, VariantValue>());
        message.WriteInt32(DefaultDuration);
        return message.CreateMessage();
    }
}
