namespace Vantrel.Game;

/// <summary>Another network with whose accounts managers log in on this server: how they sign in there, and how the server hears of it.</summary>
public abstract class Network(SocialNetwork facts, GameManager game)
{
    const string Goodbye = """
        <!doctype html><meta charset="utf-8"><title>Vantrel</title>
        <body style="background:#0b1638;color:#fff;font:24px sans-serif;text-align:center;padding-top:20vh">
        <h1>Thank you!</h1>You can close this page now and go back to the game.
        """;

    protected readonly GameManager Game = game;

    public SocialNetwork Facts => facts;
    public string Name => facts.Name;
    public abstract Icon Icon { get; }
    public abstract SKColor Color { get; }

    /// <summary>A way in, or to more safety.</summary>
    /// <param name="words">What it does with the network: "Log in with".</param>
    public Button Button(string words) => new($"{words} {Name}", ButtonKind.Secondary) { Icon = Icon, Tint = Color };

    /// <summary>With it the network answers what concerns the manager. It is only known while the game runs.</summary>
    protected string Key { get; private set; } = "";

    protected virtual IdentityProvider Provider => new(facts.Address, facts.ClientId, facts.ClientSecret);

    /// <summary>What the manager is asked to let the game know.</summary>
    protected virtual string Scope => "openid";

    /// <summary>Has the manager sign in with his browser. What comes of it is only good for the server on which he plays.</summary>
    /// <param name="open">Gets the network's page.</param>
    public Task<SignedIn> SignIn(Action<Uri> open, CancellationToken stop) => SignIn(Scope, open, stop);

    protected async Task<SignedIn> SignIn(string scope, Action<Uri> open, CancellationToken stop)
    {
        var signedIn = await Provider.SignIn(scope, Game.Device.ServerMark(), Goodbye, open, stop).ConfigureAwait(false);
        if (signedIn.Fault == null) Key = signedIn.Key;
        return signedIn;
    }

    /// <summary>Somebody else may play next, or the key has run out: the manager signs in anew.</summary>
    public void Forget() => Key = "";

    /// <summary>Opens the network's page on which the manager decides about something.</summary>
    /// <param name="page">Makes its address from the one to which it leads back.</param>
    /// <returns>What it has sent back; null: he didn't want to wait for it.</returns>
    protected async Task<string?> Ask(Func<string, string> page, Action<Uri> open, CancellationToken stop)
    {
        using var back = new WayBack(Provider.Host, Goodbye);
        open(new(page(back.Address)));
        try
        {
            return await back.Arrived(stop).ConfigureAwait(false);
        }
        catch (OperationCanceledException)
        {
            return null;
        }
    }

    /// <summary>Opens the manager's club.</summary>
    public abstract Address<LoginResponseData> LogIn(string token);

    /// <summary>Tells who is about to found a club on this machine.</summary>
    public abstract Address<LoginResponseData> Begin(string token);

    /// <summary>Has the account open the manager's club from now on.</summary>
    public abstract Address<ResponseDataModel> Connect(string token);

    /// <summary>Takes the account from whichever club it opens.</summary>
    public abstract Address<ResponseDataModel> Free(string token);

    /// <summary>Brings a club that was played on this machine to the server.</summary>
    public abstract Address<CompleteTutorialResponse> Bring(string papers, string token);

    /// <summary>Whether it opens the manager's club already.</summary>
    public abstract bool Opens(SettingsData club);

    /// <summary>The answer when the account opens another club.</summary>
    public abstract string Taken { get; }

    /// <summary>The login page, for somebody who has signed in already.</summary>
    public abstract ToLogin ToLogin(string token);

    /// <summary>What he has brought there; empty: nothing.</summary>
    public abstract string TokenIn(ToLogin way);

    /// <summary>How the log calls what happens with it on the login page.</summary>
    public abstract LoginEvents Events { get; }
}

/// <param name="Clicked">It was chosen.</param>
/// <param name="Outcome">How all events begin that tell what came of it.</param>
/// <param name="Chosen">The same as a step of somebody's way into the game; so are the others.</param>
public sealed record LoginEvents(string Clicked, string Outcome, string Chosen, string Done, string Failed);
