namespace Vantrel.Trials;

/// <summary>One of the manager's games, without a window, and what he does there.</summary>
sealed class Seat
{
    /// <summary>Seconds until a page has taken in what was done there.</summary>
    const float Settled = .6f;

    /// <summary>Those until a page stands.</summary>
    public const float Opening = 2 * Settled;

    const float Frame = 1 / 20f;

    /// <summary>Seconds for which he does nothing at a time.</summary>
    const double Watching = 600;

    readonly Evening evening;
    readonly List<string> trail = [];

    public Seat(Evening evening, string token, MemoryPreferences? remembered)
    {
        this.evening = evening;
        Preferences = new(remembered) { AuthToken = token };
        // gym sessions are told by the game in which they were given: told by two, they would count twice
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

    /// <summary>On which the server speaks by itself.</summary>
    public OpenLine Line { get; }

    /// <summary>What the game has asked the server, and what that has refused.</summary>
    public List<string> Asked { get; } = [];
    public List<string> Refused { get; } = [];

    /// <summary>Gets each answer.</summary>
    public Action<ResponseDataModel>? Heard { get; set; }

    /// <summary>What he has done here, since he went to a page.</summary>
    public string Trail => string.Join(" > ", trail);

    public void Note(string what) => trail.Add(what);

    /// <summary>He comes in.</summary>
    public void Begin()
    {
        Screen.Guarded(() => Screen.Add(Game));
        Live(.1f);
        Screen.Guarded(() => Game.Go(new ToLanding()));
        for (int i = 0; i < 40 && Game.Frame == null; i++) Live(.3f);
        if (Game.Frame == null) throw new InvalidOperationException($"The game doesn't begin: {Game.Page?.Way} {string.Join("; ", Refused)}");
        Game.Server.Listen(Rooms.OfManager(evening.Manager.Id), news => Game.Server.Update(news.CurrentUserData));
        if (!evening.Kind.IsClassic || Game.Display.IsClassic) return;
        Game.Display.IsClassic = true;
        Screen.Guarded(() => Game.FrameAnew(new ToHome()));
        Live(Settled);
    }

    /// <summary>Time goes by on this screen alone.</summary>
    public void Live(float seconds, float step = Frame)
    {
        for (float passed = 0; passed < seconds - step / 2; passed += step)
        {
            SpinWait.SpinUntil(() => !Screen.AwaitsOthers, TimeSpan.FromSeconds(1));
            // whoever only watches is still there
            if (Screen.Time.Real - Screen.UsedAt > Watching) Screen.Use();
            Screen.Step(step);
            // what is only explained is in nobody's way
            foreach (var lesson in Game.PopupCanvas.Children.Where(popup => popup is Spotlight or AdvicePopup).ToList()) Screen.Guarded(lesson.Destroy);
        }
    }

    public void Settle() => Live(Settled);

    /// <summary>What takes all presses.</summary>
    public Node Top => Popup ?? Game.Page?.Page ?? (Node)Game;

    /// <summary>The topmost of those that lie over the page.</summary>
    public Node? Popup => Screen.All().LastOrDefault(node => node is { Modal: true, Untouchable: false, Shown: true });

    /// <summary>Leaves all that is open, whatever is lost by that, and goes there.</summary>
    public void Go(Way way)
    {
        CloseAll();
        trail.Clear();
        Note($"{way}");
        if (Game.Page is { } page) page.Farewell = null;
        Screen.Guarded(() => Game.Go(way));
        Settle();
        Settle();
    }

    public void Escape()
    {
        Screen.Focus.Press(new(Key.Escape));
        Settle();
    }

    /// <summary>Closes all that lies over the page, and loses what isn't saved there.</summary>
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
