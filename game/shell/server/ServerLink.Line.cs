namespace Vantrel.Game;

/// <summary>The line on which the server speaks by itself. There is one, in whatever rooms pages listen.</summary>
public sealed partial class ServerLink
{
    /// <summary>Seconds in which he does nothing, after which the manager isn't there any more; and until the server hears that he still is.</summary>
    const int LongestRest = 1800, BetweenSigns = 60;

    /// <summary>Seconds after which it is looked whether the machine has slept meanwhile, and how long that has to be to matter.</summary>
    const int BetweenGlances = 15, ShortestSleep = 60;

    readonly List<Ear> ears = [];
    PushLine? line;
    (string Server, string Token) lineTo;
    IDisposable? own, calls;
    Routine? presence;

    /// <summary>Whether the manager is at his machine. While he is away the world rests, so that he misses nothing.</summary>
    public bool IsHere => game.Screen is { } screen && screen.Time.Real - screen.UsedAt < LongestRest;

    /// <summary>The line is broken: nothing is told until it is open again.</summary>
    public bool IsSilent => line is { IsBroken: true };

    /// <summary>Listens in a room until what is returned is disposed of.</summary>
    /// <param name="told">Gets each news.</param>
    /// <param name="entered">
    /// Called when the room has been entered, and anew after each break: what was told before has to be asked for. While there is no line it is called
    /// at once.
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

    /// <summary>The rooms in which it listens.</summary>
    internal IEnumerable<string> ListensIn => ears.Select(ear => ear.Room).Distinct();

    /// <summary>Something has been told: by the server or, in tests, in its place.</summary>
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

    /// <summary>Opens the line of whoever is signed in. Who has been away for long has none: it opens again when he comes back.</summary>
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

    /// <summary>A forgotten window doesn't keep the world going.</summary>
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

    /// <summary>While the machine sleeps, real days go by, and so do servers elsewhere: whoever shows something looks anew.</summary>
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

    /// <summary>Something may have happened of which the server hasn't told: whoever shows something asks for all that there is.</summary>
    internal void LookAnew()
    {
        foreach (var ear in ears.ToList()) ear.Enter(ear.IsIn);
    }

    /// <summary>What is the same in all news.</summary>
    sealed class AnyNews : RoomNews;

    /// <summary>Somebody who listens in a room.</summary>
    sealed class Ear(ServerLink link, string room, string news, Action<string> hear, Action? entered) : IDisposable
    {
        public string Room => room;
        public string News => news;

        /// <summary>Nothing that is told there is missing.</summary>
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
