namespace Vantrel.Game;

/// <summary>The response to one operation, whatever its parameters are, in place of a server's.</summary>
public sealed record CannedAnswer(string Path, Func<Address, ResponseDataModel> Give)
{
    /// <exception cref="InvalidCastException">The response isn't of the type that the operation declares.</exception>
    public static implicit operator CannedAnswer((Address Address, ResponseDataModel Answer) pair) =>
        pair.Address.Answer?.IsInstanceOfType(pair.Answer) != false || IsRefusal(pair.Answer) ? new(pair.Address.Path, _ => pair.Answer)
            : throw new InvalidCastException($"{pair.Address} is answered with {pair.Address.Answer.Name}, not with {pair.Answer.GetType().Name}.");

    static bool IsRefusal(ResponseDataModel answer) => answer.GetType() == typeof(ResponseDataModel);
}

/// <summary>A page of the game itself, in its frame, with canned answers in place of a server.</summary>
public sealed class RealPage : KeyScreen
{
    /// <summary>The number of frames after which a missing button counts as an error.</summary>
    const int Patience = 600;

    /// <summary>The way that opens the page.</summary>
    public Route Way => way;

    readonly Route way;
    readonly GameManager game;
    readonly Dictionary<string, CannedAnswer> answers;

    public RealPage(Route route, params CannedAnswer[] answers)
    {
        this.way = route;
        this.answers = answers.ToDictionary(answer => answer.Path);
        game = SampleGame.New(Answer);
    }

    /// <summary>The first request for which there is no canned answer. Null if all have been answered.</summary>
    public Address? Unanswered { get; private set; }

    public CurrentUserData Manager { get; set; } = SampleGame.Manager;

    /// <summary>Whether the page is opened as a popup, even if it could also be an ordinary page.</summary>
    public bool Above { get; init; }

    /// <summary>Whether the classic pages are turned on.</summary>
    public bool IsClassic { set => game.Display.IsClassic = value; }

    /// <summary>The preference keys of what the manager has been told before.</summary>
    public string[] Seen { init { foreach (string key in value) game.Preferences.SetInt(key, 1); } }

    /// <summary>Called every second, to simulate what a server would push.</summary>
    public Action<GameManager>? Tells { get; init; }

    /// <summary>The text to enter into the page's first field, before each button of <see cref="Presses"/> is pressed.</summary>
    public string Words { get; init; } = "";

    /// <summary>The names or texts of buttons to press one after the other, each as soon as it appears.</summary>
    public string[] Presses { get; init; } = [];

    /// <summary>The game that shows the page, for tests that need more than what is visible.</summary>
    public GameManager Game => game;

    protected override Node Build() => game;

    protected override void OnStart()
    {
        base.OnStart();
        game.Manager = Manager;
        bool isAbove = Above || game.PlaceOf(way) == PagePlace.Above;
        if (isAbove) game.Go(new ToFrame());
        var popup = isAbove ? game.Open(way) : null;
        if (!isAbove) game.Go(way);
        var here = game.Page?.Route;
        game.Run(Press);
        if (Tells != null) game.Run(Tell);
        game.Run(async () =>
        {
            // the gallery page ends when the page is left or its popup is closed
            while (isAbove ? popup!.Page.Shown : game.Page?.Route == here) await Screen!.Time.RealSeconds(.1);
            Back();
        });
    }

    ResponseDataModel Answer(Address address)
    {
        if (answers.TryGetValue(address.Path, out var answer)) return answer.Give(address);
        // the responses to these requests aren't used
        if (address.Host != ApiHost.Game || address.Path == ApiHelper.MarkUnityMiniTutorialSeen("").Path) return new();
        if (Beside(address) is { } beside) return beside;
        Unanswered ??= address;
        return new() { Status = "NO_ANSWER", Message = $"Nothing answers {address}" };
    }

    /// <summary>Answers the requests for what a wide window shows beside every page. Null if the request is another one.</summary>
    ResponseDataModel? Beside(Address address) =>
        address.Path == ApiHelper.GetSpecificChatBox(0, 0).Path ? SampleTalk.Everybody
        : address.Path == ApiHelper.RefreshDashboard().Path // which has nothing new to tell when it is asked again
            ? new RefreshedDashboardData { DashboardDataJsonFormat = game.Home.Data == null ? SampleDashboard.Busy.EncodeToJson() : "" }
        : null;

    async Task Tell()
    {
        while (true)
        {
            await Screen!.Time.RealSeconds(1);
            Tells!(game);
        }
    }

    async Task Press()
    {
        foreach (string name in Presses)
        {
            Pressable? button;
            for (int frames = 0; (button = ButtonCalled(name)) == null; frames++)
            {
                if (frames > Patience) throw new InvalidOperationException($"\"{name}\" can't be pressed: it isn't there");
                await Screen!.Time.NextFrame();
            }
            await Screen!.Time.RealSeconds(.2);
            if (Words != "") game.Page!.Page.FindDeep<Field>()!.Text = Words;
            button.Press();
        }
    }

    /// <summary>Finds a button by its name or text, in popups first, then on the page.</summary>
    Pressable? ButtonCalled(string name) => new Node?[] { game.PopupCanvas, game.Page?.Page, game }
        .Select(part => part?.FindDeep<Pressable>(one => one.Shown && Says(one, name))).FirstOrDefault(button => button != null);

    static bool Says(Pressable button, string name) => name ==
        button.Name || name == (button as Button)?.Text || name == (button as WareTile)?.Text || name == (button as Option)?.Text
        || name == (button as Link)?.Text
        || button.FindDeep<Label>(label => label.Text == name) != null;
}
