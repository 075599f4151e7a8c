namespace Vantrel.Trials;

/// <summary>One of the games that the manager has open. It has no window, and is played by its <see cref="Hand"/>.</summary>
sealed class Seat
{
    /// <summary>The seconds until a page has reacted to what was done there.</summary>
    const float Settled = .6f;

    /// <summary>The seconds until a page has opened.</summary>
    public const float Opening = 2 * Settled;

    const float Frame = 1 / 20f;

    /// <summary>The seconds without input after which the game is told that the manager is still there.</summary>
    const double Watching = 600;

    readonly Evening evening;
    readonly List<string> trail = [];

    public Seat(Evening evening, string token, MemoryPreferences? remembered)
    {
        this.evening = evening;
        Preferences = new(remembered) { AuthToken = token };
        // gym sessions are reported by the game in which they were given: if two games reported them, they would count twice
        foreach (string told in (string[])["new", "sent"]) Preferences.DeleteKey($"gym_sessions_{evening.Manager.Id}_{told}");
        foreach (string told in (string[])["ftue_step_number", "first_steps_told", "ftue_completed", "is_old_user"]) Preferences.SetInt(told, 1);
        Identity = new()
        {
            GameServer = "http://127.0.0.1:1", AnalyticsServer = "http://127.0.0.1:1", GeolocationService = "", DeviceId = "device", DeviceType = "trial",
            AuthToken = token,
        };
        Line = new(null!) { ManagerId = evening.Manager.Id, Session = Session.HashOf(token) };
        Game = new(new Device
        {
            Dice = new(7), Clock = evening.Clock, Preferences = Preferences, Http = new(TimeSpan.FromSeconds(1)), Identity = Identity,
            Answer = address => evening.Answer(this, address), OpenLink = _ => Task.FromResult(true), PictureFolder = evening.Folder,
        });
        Screen = new() { IsCalm = true, Margin = evening.Kind.IsWide ? 664 : 0 };
        Screen.Failed += fault => evening.Findings.Tell("ERROR", $"{fault.GetType().Name}: {fault.Message}{fault.StackTrace}", Trail);
        Hand = new(this);
    }

    public GameManager Game { get; }
    public Screen Screen { get; }
    public Hand Hand { get; }
    public MemoryPreferences Preferences { get; }
    public ApiIdentity Identity { get; }

    /// <summary>The connection on which the server sends events.</summary>
    public OpenLine Line { get; }

    /// <summary>The paths of the requests that the game has sent, and the refusals of the server.</summary>
    public List<string> Asked { get; } = [];
    public List<string> Refused { get; } = [];

    /// <summary>Called for each response.</summary>
    public Action<ResponseDataModel>? Heard { get; set; }

    /// <summary>What has been done in this game since it went to a page.</summary>
    public string Trail => string.Join(" > ", trail);

    public void Note(string what) => trail.Add(what);

    /// <summary>Starts the game, and waits until the manager is signed in.</summary>
    public void Begin()
    {
        Screen.Guarded(() => Screen.Add(Game));
        Live(.1f);
        Screen.Guarded(() => Game.Go(new ToLanding()));
        for (int i = 0; i < 40 && Game.Frame == null; i++) Live(.3f);
        if (Game.Frame == null) throw new InvalidOperationException($"The game doesn't begin: {Game.Page?.Route} {string.Join("; ", Refused)}");
        Game.Server.Listen(Rooms.OfManager(evening.Manager.Id), news => Game.Server.Update(news.CurrentUserData));
        if (!evening.Kind.IsClassic || Game.Display.IsClassic) return;
        Game.Display.IsClassic = true;
        Screen.Guarded(() => Game.FrameAnew(new ToHome()));
        Live(Settled);
    }

    /// <summary>Lets time pass on this screen only.</summary>
    public void Live(float seconds, float step = Frame)
    {
        for (float passed = 0; passed < seconds - step / 2; passed += step)
        {
            SpinWait.SpinUntil(() => !Screen.AwaitsOthers, TimeSpan.FromSeconds(1));
            // a manager who only watches is still there
            if (Screen.Time.Real - Screen.UsedAt > Watching) Screen.Use();
            Screen.Step(step);
            // closes explanations, which would be in the way
            foreach (var lesson in Game.PopupCanvas.Children.Where(popup => popup is Spotlight or AdvicePopup).ToList()) Screen.Guarded(lesson.Destroy);
        }
    }

    public void Settle() => Live(Settled);

    /// <summary>The part of the screen that takes all presses: the popup in front, or else the page.</summary>
    public Node Top => Popup ?? Game.Page?.Page ?? (Node)Game;

    /// <summary>The popup in front, or null if none is open.</summary>
    public Node? Popup => Screen.All().LastOrDefault(node => node is { Modal: true, Untouchable: false, Shown: true });

    /// <summary>Closes everything that is open, even if something is lost by that, and opens a page.</summary>
    public void Go(Route route)
    {
        CloseAll();
        trail.Clear();
        Note($"{route}");
        if (Game.Page is { } page) page.Farewell = null;
        Screen.Guarded(() => Game.Go(route));
        Settle();
        Settle();
    }

    public void Escape()
    {
        Screen.Focus.Press(new(Key.Escape));
        Settle();
    }

    /// <summary>Closes all popups, without saving anything.</summary>
    public void CloseAll()
    {
        for (int i = 0; i < 8 && Popup is { } top; i++)
        {
            if (top is Question) Screen.Guarded(top.All().OfType<Button>().OrderBy(answer => answer.Kind == ButtonKind.Primary).First().Press);
            else if (i < 6) Screen.Focus.Press(new(Key.Escape));
            else Screen.Guarded(top.Destroy);
            Settle();
        }
    }
}
