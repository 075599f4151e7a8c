namespace Vantrel.Game;

/// <summary>A page of the game with its usual frame. Canned responses replace the server.</summary>
public sealed class GamePage : GalleryScreen
{
    /// <summary>The number of frames after which a missing button counts as an error.</summary>
    const int MaxWaitFrames = 90;

    readonly GameManager game;
    readonly Dictionary<string, CannedAnswer> answers;

    public GamePage(Route route, params CannedAnswer[] answers)
    {
        Route = route;
        this.answers = answers.ToDictionary(answer => answer.Path);
        game = SampleGame.Create(Answer);
    }

    public Route Route { get; }

    /// <summary>The first request for which there is no canned answer. Null if all have been answered.</summary>
    public ApiRequest? UnansweredRequest { get; private set; }

    public CurrentUserData Manager { get; set; } = SampleGame.Manager;

    /// <summary>Whether to open the page as a popup, even if it could also be an ordinary page.</summary>
    public bool IsPopup { get; init; }

    /// <summary>Turns the classic pages on or off.</summary>
    public bool IsClassic
    {
        set => game.Display.IsClassic = value;
    }

    /// <summary>The preference keys of hints that the manager has already seen.</summary>
    public string[] SeenHints
    {
        init
        {
            foreach (string key in value)
                game.Preferences.SetInt(key, 1);
        }
    }

    /// <summary>Called every second, to simulate updates that a server would push.</summary>
    public Action<GameManager>? PushUpdate { get; init; }

    /// <summary>
    /// The text to enter into the page's first text field. Entered again before each of the <see cref="Presses"/>.
    /// </summary>
    public string EnteredText { get; init; } = "";

    /// <summary>
    /// The names or texts of buttons to press, one after the other. Each is pressed as soon as it appears.
    /// </summary>
    public string[] Presses { get; init; } = [];

    /// <summary>The game that shows the page, for tests that need more than what is visible.</summary>
    public GameManager Game => game;

    protected override Node Build() => game;

    protected override void OnStart()
    {
        base.OnStart();
        game.Manager = Manager;
        var isOpen = OpenRoute();
        game.Run(PressButtons);
        if (PushUpdate != null)
            game.Run(PushRepeatedly);
        game.Run(async () =>
        {
            // returns to the gallery when the manager leaves the page or closes its popup
            while (isOpen())
                await Screen!.Time.RealSeconds(.1);
            Back();
        });
    }

    /// <summary>
    /// Opens the page, or its popup above an empty page, and returns a function that tells whether it's still open.
    /// </summary>
    Func<bool> OpenRoute()
    {
        if (IsPopup || game.PlacementOf(Route) == PagePlacement.Popup)
        {
            game.Go(new ToFrame());
            var popup = game.OpenPopup(Route);
            return () => popup.RootView.IsVisible;
        }
        game.Go(Route);
        var initialRoute = game.Page?.Route;
        return () => game.Page?.Route == initialRoute;
    }

    ApiResponse Answer(ApiRequest request)
    {
        if (answers.TryGetValue(request.Path, out var answer))
            return answer.Respond(request);
        // the responses to these requests aren't used
        if (request.Host != ApiHost.Game || request.Path == ApiHelper.MarkTutorialSeen("").Path)
            return new();
        if (AnswerSidePanels(request) is { } response)
            return response;
        UnansweredRequest ??= request;
        return new() { Status = "NO_ANSWER", Message = $"There's no canned answer for {request}" };
    }

    /// <summary>
    /// Answers the requests of the panels that a wide window shows beside every page. Returns null for other requests.
    /// </summary>
    ApiResponse? AnswerSidePanels(ApiRequest request)
    {
        if (request.Path == ApiHelper.GetChat(0, 0).Path)
            return SampleChats.GlobalChat;
        if (request.Path != ApiHelper.RefreshDashboard().Path)
            return null;
        // only the first response has data, because nothing changes later
        bool isFirst = game.Home.Data == null;
        return new RefreshedDashboardData { DashboardJson = isFirst ? SampleDashboard.MidSeason.EncodeToJson() : "" };
    }

    async Task PushRepeatedly()
    {
        while (true)
        {
            await Screen!.Time.RealSeconds(1);
            PushUpdate!(game);
        }
    }

    async Task PressButtons()
    {
        foreach (string name in Presses)
        {
            var button = await WaitForButton(name);
            await Screen!.Time.RealSeconds(.2);
            if (EnteredText != "")
                game.Page!.RootView.FindDeep<TextField>()!.Text = EnteredText;
            button.Press();
        }
    }

    /// <exception cref="InvalidOperationException">The button hasn't appeared in time.</exception>
    async Task<Pressable> WaitForButton(string name)
    {
        for (int frame = 0; frame <= MaxWaitFrames; frame++)
        {
            if (FindButton(name) is { } button)
                return button;
            await Screen!.Time.NextFrame();
        }
        throw new InvalidOperationException($"There's no \"{name}\" button to press");
    }

    /// <summary>Finds a button by its name or text, in popups first, then on the page.</summary>
    Pressable? FindButton(string name) =>
        FindButtonIn(game.PopupLayer, name) ?? FindButtonIn(game.Page?.RootView, name) ?? FindButtonIn(game, name);

    static Pressable? FindButtonIn(Node? part, string name) =>
        part?.FindDeep<Pressable>(button => button.IsVisible && HasNameOrText(button, name));

    static bool HasNameOrText(Pressable button, string name)
    {
        string? text = button switch
        {
            Button labelled => labelled.Text,
            ShopItemTile tile => tile.Text,
            DropdownItem item => item.Text,
            Link link => link.Text,
            _ => null,
        };
        return name == button.Name || name == text || button.FindDeep<Label>(label => label.Text == name) != null;
    }
}
