namespace Vantrel.Game;

/// <summary>What a server would answer to one operation, whatever its parameters are.</summary>
public sealed record CannedAnswer(string Path, Func<Address, ResponseDataModel> Give)
{
    /// <exception cref="InvalidCastException">No server answers the operation with such a record.</exception>
    public static implicit operator CannedAnswer((Address Address, ResponseDataModel Answer) pair) =>
        pair.Address.Answer?.IsInstanceOfType(pair.Answer) != false || IsRefusal(pair.Answer) ? new(pair.Address.Path, _ => pair.Answer)
            : throw new InvalidCastException($"{pair.Address} is answered with {pair.Address.Answer.Name}, not with {pair.Answer.GetType().Name}.");

    static bool IsRefusal(ResponseDataModel answer) => answer.GetType() == typeof(ResponseDataModel);
}

/// <summary>A page of the game itself, in its frame, with canned answers in place of a server.</summary>
public sealed class RealPage : KeyScreen
{
    /// <summary>Frames after which a button isn't waited for any more.</summary>
    const int Patience = 600;

    /// <summary>Where it leads.</summary>
    public Way Way => way;

    readonly Way way;
    readonly GameManager game;
    readonly Dictionary<string, CannedAnswer> answers;

    public RealPage(Way way, params CannedAnswer[] answers)
    {
        this.way = way;
        this.answers = answers.ToDictionary(answer => answer.Path);
        game = SampleGame.New(Answer);
    }

    /// <summary>What the game has asked for and nobody has thought of.</summary>
    public Address? Unanswered { get; private set; }

    public CurrentUserData Manager { get; set; } = SampleGame.Manager;

    /// <summary>It is shown above the pages, even if it can be one of them.</summary>
    public bool Above { get; init; }

    /// <summary>In the look of the earlier generation.</summary>
    public bool IsClassic { set => game.Display.IsClassic = value; }

    /// <summary>What the manager has been told before, by the names of the preferences.</summary>
    public string[] Seen { init { foreach (string key in value) game.Preferences.SetInt(key, 1); } }

    /// <summary>Called each second: what a server would tell by itself.</summary>
    public Action<GameManager>? Tells { get; init; }

    /// <summary>What is written into the page's first field.</summary>
    public string Words { get; init; } = "";

    /// <summary>What is pressed one after the other, as soon as it is there: names or words of buttons.</summary>
    public string[] Presses { get; init; } = [];

    /// <summary>The page itself, for tests that look closer.</summary>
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
        var here = game.Page?.Way;
        game.Run(Press);
        if (Tells != null) game.Run(Tell);
        game.Run(async () =>
        {
            // whoever leaves it, or closes the popup, is through with it
            while (isAbove ? popup!.Page.Shown : game.Page?.Way == here) await Screen!.Time.RealSeconds(.1);
            Back();
        });
    }

    ResponseDataModel Answer(Address address)
    {
        if (answers.TryGetValue(address.Path, out var answer)) return answer.Give(address);
        // nobody waits for what is said to these
        if (address.Host != ApiHost.Game || address.Path == ApiHelper.MarkUnityMiniTutorialSeen("").Path) return new();
        if (Beside(address) is { } beside) return beside;
        Unanswered ??= address;
        return new() { Status = "NO_ANSWER", Message = $"Nothing answers {address}" };
    }

    /// <summary>What a wide window shows on the right of any page.</summary>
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

    /// <summary>In what lies on top first.</summary>
    Pressable? ButtonCalled(string name) => new Node?[] { game.PopupCanvas, game.Page?.Page, game }
        .Select(part => part?.FindDeep<Pressable>(one => one.Shown && Says(one, name))).FirstOrDefault(button => button != null);

    static bool Says(Pressable button, string name) => name ==
        button.Name || name == (button as Button)?.Text || name == (button as WareTile)?.Text || name == (button as Option)?.Text
        || name == (button as Link)?.Text
        || button.FindDeep<Label>(label => label.Text == name) != null;
}
