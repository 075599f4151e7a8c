namespace Vantrel.Trials;

/// <summary>
/// One of the games that the manager has open. It has no window, and is played by its <see cref="Input"/>.
/// </summary>
sealed class Seat
{
    /// <summary>How long a page takes to react to an action.</summary>
    const float ReactionSeconds = .6f;

    public const float OpeningSeconds = 2 * ReactionSeconds;

    const float FrameSeconds = 1 / 20f;

    /// <summary>
    /// After this many seconds without input, the trial tells the game that the manager is still there.
    /// </summary>
    const double MaxIdleSeconds = 600;

    readonly TrialSession session;
    readonly List<string> steps = [];

    public Seat(TrialSession session, string token, MemoryPreferences? remembered)
    {
        this.session = session;
        Preferences = new(remembered) { AuthToken = token };
        // doesn't take over another game's unreported gym sessions, because they would count twice
        foreach (string key in (string[])["new", "sent"])
            Preferences.DeleteKey($"gym_sessions_{session.Manager.Id}_{key}");
        foreach (string key in (string[])["ftue_step_number", "first_steps_told", "ftue_completed", "is_old_user"])
            Preferences.SetInt(key, 1);
        Identity = new()
        {
            GameServer = "http://127.0.0.1:1",
            AnalyticsServer = "http://127.0.0.1:1",
            GeolocationService = "",
            DeviceId = "device",
            DeviceType = "trial",
            AuthToken = token,
        };
        Connection = new(null!) { ManagerId = session.Manager.Id, Session = Session.HashOf(token) };
        Game = new(
            new Device
            {
                Dice = new(7),
                Clock = session.Clock,
                Preferences = Preferences,
                Http = new(TimeSpan.FromSeconds(1)),
                Identity = Identity,
                FakeServer = request => session.HandleRequest(this, request),
                OpenLink = _ => Task.FromResult(true),
                PictureFolder = session.Folder,
            }
        );
        Screen = new() { ReducesMotion = true, SideMargin = session.Scenario.IsWide ? 664 : 0 };
        Screen.Failed += fault =>
            session.Findings.Report("ERROR", $"{fault.GetType().Name}: {fault.Message}{fault.StackTrace}", Steps);
        Input = new(this);
    }

    public GameManager Game { get; }
    public Screen Screen { get; }
    public SimulatedInput Input { get; }
    public MemoryPreferences Preferences { get; }
    public ApiIdentity Identity { get; }

    /// <summary>The connection on which the server sends events.</summary>
    public GameConnection Connection { get; }

    /// <summary>The paths of the requests that the game has sent.</summary>
    public List<string> RequestedPaths { get; } = [];

    /// <summary>The messages with which the server has refused requests.</summary>
    public List<string> Refusals { get; } = [];

    public Action<ApiResponse>? ResponseReceived { get; set; }

    /// <summary>The steps taken in this game since the last call to <see cref="Go"/>.</summary>
    public string Steps => string.Join(" > ", steps);

    public void AddStep(string what) => steps.Add(what);

    /// <summary>Starts the game, and waits until the manager is signed in.</summary>
    public void Start()
    {
        Screen.RunGuarded(() => Screen.Add(Game));
        Advance(.1f);
        Screen.RunGuarded(() => Game.Go(new ToLanding()));
        for (int i = 0; i < 40 && Game.Frame == null; i++)
            Advance(.3f);
        if (Game.Frame == null)
            throw new InvalidOperationException(
                $"The game doesn't start: {Game.Page?.Route} {string.Join("; ", Refusals)}"
            );
        Game.Server.Subscribe(Rooms.OfManager(session.Manager.Id), news =>
            Game.Server.UpdateManager(news.CurrentUserData)
        );
        if (!session.Scenario.IsClassic || Game.Display.IsClassic)
            return;
        Game.Display.IsClassic = true;
        Screen.RunGuarded(() => Game.RecreateFrame(new ToHome()));
        Advance(ReactionSeconds);
    }

    /// <summary>Lets time pass on this screen only.</summary>
    public void Advance(float seconds, float step = FrameSeconds)
    {
        for (float passed = 0; passed < seconds - step / 2; passed += step)
        {
            SpinWait.SpinUntil(() => !Screen.HasPendingTasks, TimeSpan.FromSeconds(1));
            // tells the game now and then that the manager is still there, even if they only watch
            if (Screen.Time.Real - Screen.LastInputAt > MaxIdleSeconds)
                Screen.RecordInput();
            Screen.Step(step);
            // closes explanations, which would cover the page
            foreach (var lesson in Game.PopupLayer.Children.Where(popup => popup is Spotlight or AdvicePopup).ToList())
                Screen.RunGuarded(lesson.Destroy);
        }
    }

    /// <summary>How long to wait after each action.</summary>
    public float SecondsAfterAction { get; set; } = ReactionSeconds;

    public void WaitForReaction() => Advance(SecondsAfterAction);

    /// <summary>
    /// The part of the screen that receives all input: the popup in front, or the page if there is none.
    /// </summary>
    public Node ActivePart => Popup ?? Game.Page?.RootView ?? (Node)Game;

    /// <summary>The popup in front, or null if none is open.</summary>
    public Node? Popup =>
        Screen
            .DescendantsAndSelf()
            .LastOrDefault(node => node is { Modal: true, IgnoresInput: false, IsVisible: true });

    /// <summary>Closes everything that is open, even if unsaved changes are lost, and opens a page.</summary>
    public void Go(Route route)
    {
        CloseAll();
        steps.Clear();
        AddStep($"{route}");
        if (Game.Page is { } page)
            page.LeaveConfirmation = null;
        Screen.RunGuarded(() => Game.Go(route));
        WaitForReaction();
        WaitForReaction();
    }

    public void PressEscape()
    {
        Screen.Focus.Press(new(Key.Escape));
        WaitForReaction();
    }

    /// <summary>Closes all popups, without saving anything.</summary>
    public void CloseAll()
    {
        const int MaxEscapes = 6;
        const int MaxAttempts = 8;
        for (int i = 0; i < MaxAttempts && Popup is { } popup; i++)
        {
            if (popup is QuestionPopup)
                Screen.RunGuarded(FindHarmlessAnswer(popup).Press);
            else if (i < MaxEscapes)
                Screen.Focus.Press(new(Key.Escape));
            else
                Screen.RunGuarded(popup.Destroy);
            WaitForReaction();
        }
    }

    /// <summary>Returns the first answer that isn't the main one, if there is any.</summary>
    static Button FindHarmlessAnswer(Node question) =>
        question.DescendantsAndSelf().OfType<Button>().OrderBy(answer => answer.Kind == ButtonKind.Primary).First();
}
