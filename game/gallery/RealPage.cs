namespace Vantrel.Game;

/// <summary>What a server would answer to one operation, whatever its parameters are.</summary>
public sealed record CannedAnswer(string Path, Func<Address, ResponseDataModel> Give)
{
    public static implicit operator CannedAnswer((Address Address, ResponseDataModel Answer) pair) => new(pair.Address.Path, _ => pair.Answer);
}

/// <summary>A page of the game itself, in its frame, with canned answers in place of a server.</summary>
public sealed class RealPage : KeyScreen
{
    readonly Way way;
    readonly GameManager game;

    public RealPage(Way way, params CannedAnswer[] answers)
    {
        this.way = way;
        game = SampleGame.New(answers.ToDictionary(answer => answer.Path, answer => answer.Give));
    }

    public CurrentUserData Manager { get; init; } = SampleGame.Manager;

    /// <summary>What the game would have kept on this machine.</summary>
    public IReadOnlyDictionary<string, string> Preferences { init { foreach (var (key, text) in value) game.Preferences.SetString(key, text); } }

    /// <summary>The page itself, for tests that look closer.</summary>
    public GameManager Game => game;

    protected override Node Build() => game;

    protected override void OnStart()
    {
        base.OnStart();
        game.CurrentUserData = Manager;
        if (Ways.PageOf(way).Place == PagePlace.Above) game.Go(new ToFrame());
        game.Go(way);
        game.Run(async () =>
        {
            // whoever goes on to home or closes the popup is through with it
            while (game.Page?.Way == way || way is ToHome || game.PopupCanvas.Children.OfType<Popup>().Any()) await Screen!.Time.RealSeconds(.1);
            Back();
        });
    }
}
