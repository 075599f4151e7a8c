namespace Vantrel.Game;

/// <summary>The push connection, over which the server sends messages without being asked. All pages share it, whichever rooms they listen in.</summary>
public sealed partial class ServerLink
{
    /// <summary>
    /// The seconds without input after which the manager counts as away, and the seconds between the messages that report their presence.
    /// </summary>
    const int LongestRest = 1800, BetweenSigns = 60;

    /// <summary>The seconds between two checks whether the machine has been asleep, and the shortest sleep, in seconds, that matters.</summary>
    const int BetweenGlances = 15, ShortestSleep = 60;

    readonly List<Ear> ears = [];
    PushLine? line;
    (string Server, string Token) lineTo;
    IDisposable? own, calls;
    Routine? presence;

    /// <summary>Whether the manager is at the machine. While everybody is away the server pauses its world, so that they miss nothing.</summary>
    public bool IsHere => game.Screen is { } screen && screen.Time.Real - screen.UsedAt < LongestRest;

    /// <summary>Whether the push connection is broken, so that no messages arrive until it is open again.</summary>
    public bool IsSilent => line is { IsBroken: true };

    /// <summary>Listens to the messages in a room until the returned object is disposed.</summary>
    /// <param name="told">Called for each message.</param>
    /// <param name="entered">
    /// Called when the room has been entered, and again after each reconnect: messages sent before that are missing, so the current state has to be
    /// requested. Called at once while there is no connection.
    /// </param>
    internal IDisposable Listen<T>(Room<T> room, Action<T> told, Action? entered = null) where T : RoomNews, new()
    {
        var ear = new Ear(this, room.Name, room.News, json =>
        {
            if (Json.TryFromJson<T>(json) is { } news) told(news);
        }, entered);
        bool isIn = ears.Exists(other => other.Room == room.Name && other.IsIn);
        ears.Add(ear);
        line?.Enter(room.Name);
        if (isIn || line is null or { IsBroken: true }) ear.Enter(isIn);
        return ear;
    }

    /// <summary>The names of the rooms in which pages listen.</summary>
    internal IEnumerable<string> ListensIn => ears.Select(ear => ear.Room).Distinct();

    /// <summary>Passes a message to the listeners in a room as if the server had sent it. For tests and samples.</summary>
    public void Hear<T>(Room<T> room, T news) where T : RoomNews, new()
    {
        news.Room = room.Name;
        Hear(room.News, news.EncodeToJson(brief: true));
    }

    internal void Hear(string name, string json)
    {
        if (Json.TryFromJson<AnyNews>(json) is not { } news) return;
        foreach (var ear in ears.FindAll(ear => ear.Room == news.Room && ear.News == name)) ear.Hear(json);
    }

    void Enter(string room)
    {
        foreach (var ear in ears.FindAll(ear => ear.Room == room)) ear.Enter(isIn: true);
    }

    /// <summary>Opens the connection for the signed-in manager, unless they are away. It is then opened when they come back.</summary>
    void Connect()
    {
        if (game.Device.Answer != null || !IsHere || game.Device.Identity is not { AuthToken: { } token, GameServer: var server }) return;
        if (lineTo == (server, token) && line is not { IsOver: true }) return;
        HangUp();
        lineTo = (server, token);
        var screen = game.Screen!;
        PushLine opened = null!;
        opened = line = new(game.Device.Http, server, token)
        {
            Heard = (name, json) => Post(() => Hear(name, json)), Entered = room => Post(() => Enter(room)), Opened = () => Post(() => opened.Say("here")),
        };
        own?.Dispose();
        calls?.Dispose();
        own = Listen(Rooms.OfManager(game.Manager.UserId), news => Update(news.CurrentUserData));
        calls = Listen(Rooms.CallsOf(game.Manager.UserId), news => UrgentNews.Call(news.Notification));
        foreach (var ear in ears) line.Enter(ear.Room);
        line.Open();
        presence ??= game.Run(ShowPresence);

        void Post(Action act) => screen.Post(() =>
        {
            if (opened == line) act();
        });
    }

    internal void HangUp()
    {
        line?.Dispose();
        (line, lineTo) = (null, default);
        foreach (var ear in ears) ear.IsIn = false;
    }

    /// <summary>
    /// Reports the manager's presence to the server, and disconnects while they are away, so that a forgotten window doesn't keep the world going.
    /// </summary>
    async Task ShowPresence()
    {
        game.Run(NoticeSleep);
        while (true)
        {
            await game.Screen!.Time.RealSeconds(BetweenSigns);
            if (IsHere) line?.Say("here");
            else
            {
                HangUp();
                while (!IsHere) await game.Screen!.Time.RealSeconds(1);
                Connect();
                game.Frame?.LookAgain();
            }
        }
    }

    /// <summary>Refreshes everything shown after the machine has been asleep, because real time and other servers have gone on meanwhile.</summary>
    async Task NoticeSleep()
    {
        while (true)
        {
            var before = game.Clock.GetUtcNow();
            await game.Screen!.Time.RealSeconds(BetweenGlances);
            if ((game.Clock.GetUtcNow() - before).TotalSeconds < BetweenGlances + ShortestSleep) continue;
            LookAnew();
            game.Frame?.LookAgain();
        }
    }

    /// <summary>Makes all listeners request the current state, because something may have happened without a message from the server.</summary>
    internal void LookAnew()
    {
        foreach (var ear in ears.ToList()) ear.Enter(ear.IsIn);
    }

    /// <summary>The part that all messages have in common, parsed to find out which room they belong to.</summary>
    sealed class AnyNews : RoomNews;

    /// <summary>A listener in a room.</summary>
    sealed class Ear(ServerLink link, string room, string news, Action<string> hear, Action? entered) : IDisposable
    {
        public string Room => room;
        public string News => news;

        /// <summary>Whether the room has been entered, so that no message is missing from now on.</summary>
        public bool IsIn { get; set; }

        public void Hear(string json) => hear(json);

        public void Enter(bool isIn)
        {
            IsIn = isIn;
            entered?.Invoke();
        }

        public void Dispose()
        {
            link.ears.Remove(this);
            if (!link.ears.Exists(ear => ear.Room == room)) link.line?.Leave(room);
        }
    }
}
