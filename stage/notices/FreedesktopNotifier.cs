using System.Collections.Concurrent;
using Tmds.DBus.Protocol;

namespace Vantrel.Stage;

/// <summary>Shows notices with the notification service that Linux desktops offer on the user's message bus.</summary>
sealed class FreedesktopNotifier : DesktopNotifier
{
    const string Service = "org.freedesktop.Notifications";
    const string ObjectPath = "/org/freedesktop/Notifications";
    const string OpenAction = "default";

    readonly ConcurrentDictionary<uint, Action> shown = [];
    Task<DBusConnection?>? connecting;

    public override void Show(string title, string text, Action pressed) => _ = Send(title, text, pressed);

    public override void Dispose()
    {
        if (connecting is { IsCompletedSuccessfully: true, Result: { } bus })
            bus.Dispose();
    }

    async Task Send(string title, string text, Action pressed)
    {
        try
        {
            if (await (connecting ??= Connect()).ConfigureAwait(false) is not { } bus)
                return;
            shown[
                await bus.CallMethodAsync(CreateMessage(bus, title, text), (answer, _) =>
                        answer.GetBodyReader().ReadUInt32()
                    )
                    .ConfigureAwait(false)
            ] = pressed;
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
        if (signal.HasValue && shown.TryRemove(signal.Value, out var pressed))
            pressed();
    }

    static MessageBuffer CreateMessage(DBusConnection bus, string title, string text)
    {
        using var message = bus.GetMessageWriter();
        message.WriteMethodCallHeader(Service, ObjectPath, Service, "Notify", "susssasa{sv}i");
        message.WriteString("Vantrel");
        message.WriteUInt32(0);
        message.WriteString("");
        message.WriteString(title);
        message.WriteString(text.Replace("&", "&amp;").Replace("<", "&lt;"));
        message.WriteArray(new[] { OpenAction, "Open" });
        message.WriteDictionary(new Dictionary<string, VariantValue>());
        message.WriteInt32(-1);
        return message.CreateMessage();
    }
}
