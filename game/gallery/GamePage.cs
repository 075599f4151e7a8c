namespace Vantrel.Game;

/// <summary>A canned response to all requests for one API path, used when there is no server.</summary>
public sealed record CannedAnswer(string Path, Func<ApiRequest, ApiResponse> Respond)
{
    /// <exception cref="InvalidCastException">The response isn't of the type that the operation declares.</exception>
    public static implicit operator CannedAnswer((ApiRequest Address, ApiResponse Answer) pair) =>
        pair.Address.ResponseType?.IsInstanceOfType(pair.Answer) != false || IsRefusal(pair.Answer)
            ? new(pair.Address.Path, _ => pair.Answer)
            : throw new InvalidCastException(
                $"{pair.Address} is answered with {pair.Address.ResponseType.Name}, not with {pair.Answer.GetType().Name}."
            );

    static bool IsRefusal(ApiResponse answer) => answer.GetType() == typeof(ApiResponse);
}

/// <summary>A page of the game with its usual frame. Canned responses replace the server.</summary>
public sealed class GamePage : GalleryScreen
{
    /// <summary>The number of frames after which a missing button counts as an error.</summary>
    const int MaxWaitFrames = 90;

    public Route Route => route;

    readonly Route route;
    readonly GameManager game;
    readonly Dictionary<string, CannedAnswer> answers;

    public GamePage(Route route, params CannedAnswer[] answers)
    {
        this.route = route;
        this.answers = answers.ToDictionary(answer => answer.Path);
        game = SampleGame.Create(Answer);
    }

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
        bool opensPopup = IsPopup || game.PlacementOf(route) == PagePlacement.Popup;
        if (opensPopup)
            game.Go(new ToFrame());
        var popup = opensPopup ? game.OpenPopup(route) : null;
        if (!opensPopup)
            game.Go(route);
        var initialRoute = game.Page?.Route;
        game.Run(PressButtons);
        if (PushUpdate != null)
            game.Run(PushRepeatedly);
        game.Run(async () =>
        {
            // returns to the gallery when the manager leaves the page or closes its popup
            while (opensPopup ? popup!.RootView.IsVisible : game.Page?.Route == initialRoute)
                await Screen!.Time.RealSeconds(.1);
            Back();
        });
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
    ApiResponse? AnswerSidePanels(ApiRequest request) =>
        request.Path == ApiHelper.GetChat(0, 0).Path ? SampleChats.GlobalChat
        : request.Path == ApiHelper.RefreshDashboard().Path // only the first response has data, because nothing changes later
            ? new RefreshedDashboardData
            {
                DashboardJson = game.Home.Data == null ? SampleDashboard.MidSeason.EncodeToJson() : "",
            }
        : null;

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
            Pressable? button;
            for (int frames = 0; (button = FindButton(name)) == null; frames++)
            {
                if (frames > MaxWaitFrames)
                    throw new InvalidOperationException($"There's no \"{name}\" button to press");
                await Screen!.Time.NextFrame();
            }
            await Screen!.Time.RealSeconds(.2);
            if (EnteredText != "")
                game.Page!.RootView.FindDeep<TextField>()!.Text = EnteredText;
            button.Press();
        }
    }

    /// <summary>Finds a button by its name or text, in popups first, then on the page.</summary>
    Pressable? FindButton(string name) =>
        new Node?[] { game.PopupLayer, game.Page?.RootView, game }
            .Select(part => part?.FindDeep<Pressable>(button => button.IsVisible && HasNameOrText(button, name)))
            .FirstOrDefault(button => button != null);

    static bool HasNameOrText(Pressable button, string name) =>
        name == button.Name
        || name == (button as Button)?.Text
        || name == (button as ShopItemTile)?.Text
        || name == (button as DropdownItem)?.Text
        || name == (button as Link)?.Text
        || button.FindDeep<Label>(label => label.Text == name) != null;
}
