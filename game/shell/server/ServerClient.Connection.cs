namespace Vantrel.Game;

/// <summary>
/// Manages the push connection, over which the server sends messages without being asked. All pages share one
/// connection.
/// </summary>
public sealed partial class ServerClient
{
    /// <summary>
    /// In seconds: how long the manager has to be inactive to count as away, and how often their presence is reported.
    /// </summary>
    const int AwayAfterSeconds = 1800;
    const int PresenceInterval = 60;

    /// <summary>The event that reports the manager's presence to the server.</summary>
    const string PresenceEvent = "here";

    /// <summary>
    /// The interval at which to check whether the machine has been asleep, and the shortest sleep that matters, both in
    /// seconds.
    /// </summary>
    const int SleepCheckInterval = 15;
    const int MinSleepSeconds = 60;

    readonly List<Subscription> subscriptions = [];
    PushConnection? connection;
    (string Server, string Token) connectedTo;
    IDisposable? ownUpdates;
    IDisposable? urgentCalls;
    Routine? presence;

    /// <summary>
    /// Whether the manager is at the machine. While everybody is away, the server pauses its world, so that they miss
    /// nothing.
    /// </summary>
    public bool IsManagerPresent =>
        game.Screen is { } screen && screen.Time.Real - screen.LastInputAt < AwayAfterSeconds;

    /// <summary>Whether the push connection is broken, so that no messages arrive until it is open again.</summary>
    public bool IsDisconnected => connection is { IsBroken: true };

    /// <summary>Listens to the messages in a room until the returned object is disposed.</summary>
    /// <param name="received">Called for each message.</param>
    /// <param name="entered">Called when the room has been entered, and again after each reconnect. Earlier messages
    /// are lost, so the current state has to be requested. Called immediately if there is no connection.</param>
    internal IDisposable Subscribe<T>(Room<T> room, Action<T> received, Action? entered = null)
        where T : RoomNews, new()
    {
        var subscription = new Subscription(this, room.Name, room.EventName, ReceiveJson, entered);
        // once a room has been entered, the server doesn't confirm it again for further listeners
        bool hasJoined = subscriptions.Exists(other => other.Room == room.Name && other.HasJoined);
        bool isOffline = connection is null or { IsBroken: true };
        subscriptions.Add(subscription);
        connection?.JoinRoom(room.Name);
        if (hasJoined || isOffline)
            subscription.OnJoined(hasJoined);
        return subscription;

        void ReceiveJson(string json)
        {
            if (Json.TryFromJson<T>(json) is { } news)
                received(news);
        }
    }

    /// <summary>The names of the rooms that pages are listening to.</summary>
    internal IEnumerable<string> SubscribedRooms => subscriptions.Select(subscription => subscription.Room).Distinct();

    /// <summary>
    /// Passes a message to the listeners in a room as if the server had sent it. For tests and samples.
    /// </summary>
    public void Receive<T>(Room<T> room, T news)
        where T : RoomNews, new()
    {
        news.Room = room.Name;
        Receive(room.EventName, news.EncodeToJson(brief: true));
    }

    internal void Receive(string name, string json)
    {
        if (Json.TryFromJson<AnyMessage>(json) is not { } news)
            return;
        var receivers = subscriptions.FindAll(subscription =>
            subscription.Room == news.Room && subscription.MessageName == name
        );
        foreach (var subscription in receivers)
            subscription.Receive(json);
    }

    void OnRoomJoined(string room)
    {
        foreach (var subscription in subscriptions.FindAll(subscription => subscription.Room == room))
            subscription.OnJoined(hasJoined: true);
    }

    /// <summary>
    /// Opens the connection for the signed-in manager, unless they are away. It is then opened when they come back.
    /// </summary>
    void Connect()
    {
        if (game.Device.FakeServer != null || !IsManagerPresent)
            return;
        if (game.Device.Identity is not { AuthToken: { } token, GameServer: var server })
            return;
        bool isConnected = connection is { IsClosed: false } && connectedTo == (server, token);
        if (isConnected)
            return;
        Disconnect();
        connectedTo = (server, token);
        connection = CreateConnection(server, token);
        SubscribeToOwnRooms();
        foreach (var subscription in subscriptions)
            connection.JoinRoom(subscription.Room);
        connection.Open();
        presence ??= game.Run(ReportPresence);
    }

    PushConnection CreateConnection(string server, string token)
    {
        var screen = game.Screen!;
        PushConnection created = null!;
        created = new(game.Device.Http, server, token)
        {
            EventReceived = (name, json) => Post(() => Receive(name, json)),
            RoomJoined = room => Post(() => OnRoomJoined(room)),
            Opened = () => Post(() => created.SendEvent(PresenceEvent)),
        };
        return created;

        // runs the callback on the game's thread, unless another connection has replaced this one in the meantime
        void Post(Action callback) =>
            screen.Post(() =>
            {
                if (created == connection)
                    callback();
            });
    }

    void SubscribeToOwnRooms()
    {
        int managerId = game.Manager.UserId;
        ownUpdates?.Dispose();
        urgentCalls?.Dispose();
        ownUpdates = Subscribe(Rooms.OfManager(managerId), news => UpdateManager(news.CurrentUserData));
        urgentCalls = Subscribe(Rooms.AlertsOf(managerId), news => UrgentNews.NotifyOnDesktop(news.Notification));
    }

    internal void Disconnect()
    {
        connection?.Dispose();
        connection = null;
        connectedTo = default;
        foreach (var subscription in subscriptions)
            subscription.HasJoined = false;
    }

    /// <summary>
    /// Reports the manager's presence to the server, and disconnects while they are away, so that a forgotten window
    /// doesn't keep the world running.
    /// </summary>
    async Task ReportPresence()
    {
        game.Run(DetectSleep);
        while (true)
        {
            await game.Screen!.Time.RealSeconds(PresenceInterval);
            if (IsManagerPresent)
            {
                connection?.SendEvent(PresenceEvent);
                continue;
            }
            Disconnect();
            while (!IsManagerPresent)
                await game.Screen!.Time.RealSeconds(1);
            Connect();
            game.Frame?.RefreshPage();
        }
    }

    /// <summary>
    /// Refreshes the open pages when the machine wakes up, because remote servers have kept running while it was
    /// asleep.
    /// </summary>
    async Task DetectSleep()
    {
        while (true)
        {
            var before = game.Clock.GetUtcNow();
            await game.Screen!.Time.RealSeconds(SleepCheckInterval);
            var elapsed = game.Clock.GetUtcNow() - before;
            bool wasAsleep = elapsed.TotalSeconds >= SleepCheckInterval + MinSleepSeconds;
            if (wasAsleep)
            {
                RefreshSubscribers();
                game.Frame?.RefreshPage();
            }
        }
    }

    /// <summary>
    /// Makes all listeners request the current state, because something may have happened without a message from the
    /// server.
    /// </summary>
    internal void RefreshSubscribers()
    {
        foreach (var subscription in subscriptions.ToList())
            subscription.OnJoined(subscription.HasJoined);
    }

    /// <summary>
    /// The fields that all messages share. They are parsed first, to find out to which room a message belongs.
    /// </summary>
    sealed class AnyMessage : RoomNews;

    /// <summary>A listener in a room.</summary>
    sealed class Subscription(
        ServerClient client,
        string room,
        string messageName,
        Action<string> received,
        Action? entered
    ) : IDisposable
    {
        public string Room => room;
        public string MessageName => messageName;

        /// <summary>Whether the room has been entered, so that no message will be missed from now on.</summary>
        public bool HasJoined { get; set; }

        public void Receive(string json) => received(json);

        public void OnJoined(bool hasJoined)
        {
            HasJoined = hasJoined;
            entered?.Invoke();
        }

        public void Dispose()
        {
            client.subscriptions.Remove(this);
            if (!client.subscriptions.Exists(subscription => subscription.Room == room))
                client.connection?.LeaveRoom(room);
        }
    }
}
