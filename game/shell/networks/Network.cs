namespace Vantrel.Game;

/// <summary>
/// An external network whose accounts can be used to log in to this server. Subclasses define how the manager signs in
/// to the network, and which requests pass the result to the server.
/// </summary>
public abstract class Network(SocialNetwork settings, GameManager game)
{
    const string ClosingPage = """
        <!doctype html><meta charset="utf-8"><title>Vantrel</title>
        <body style="background:#0b1638;color:#fff;font:24px sans-serif;text-align:center;padding-top:20vh">
        <h1>Thank you!</h1>You can close this page now and go back to the game.
        """;

    protected readonly GameManager Game = game;

    public SocialNetwork Settings => settings;
    public string Name => settings.Name;
    public abstract Icon Icon { get; }
    public abstract SKColor Color { get; }

    /// <summary>Creates a button for logging in with the network, or for connecting the club to it.</summary>
    /// <param name="action">The start of the button's text, such as "Log in with".</param>
    public Button CreateButton(string action) =>
        new($"{action} {Name}", ButtonKind.Secondary) { Icon = Icon, Tint = Color };

    /// <summary>
    /// The access token for the network's data about the manager. It isn't stored, so it is empty when the game starts.
    /// </summary>
    protected string AccessToken { get; private set; } = "";

    protected virtual IdentityProvider Provider => new(settings.Address, settings.ClientId, settings.ClientSecret);

    /// <summary>The permissions that the manager is asked for.</summary>
    protected virtual string Scope => "openid";

    /// <summary>
    /// Asks the manager to sign in with their browser. The resulting token is only valid for the server that they play
    /// on.
    /// </summary>
    /// <param name="openPage">Called with the address of the network's page.</param>
    public Task<SignInResult> SignIn(Action<Uri> openPage, CancellationToken stop) => SignIn(Scope, openPage, stop);

    protected async Task<SignInResult> SignIn(string scope, Action<Uri> openPage, CancellationToken stop)
    {
        var result = await Provider
            .SignIn(scope, Game.Device.CertificateHash(), ClosingPage, openPage, stop)
            .ConfigureAwait(false);
        if (result.Error == null)
            AccessToken = result.AccessToken;
        return result;
    }

    /// <summary>
    /// Deletes the access token, because it has expired or another manager may play next. The next manager has to sign
    /// in again.
    /// </summary>
    public void ClearAccessToken() => AccessToken = "";

    /// <summary>Opens a page of the network in the browser, and waits for the manager's decision.</summary>
    /// <param name="getPage">Returns the page's address, given the address to which it redirects afterwards.</param>
    /// <returns>The query string of the redirect. Null if <paramref name="stop"/> was cancelled first.</returns>
    protected async Task<string?> AskInBrowser(
        Func<string, string> getPage,
        Action<Uri> openPage,
        CancellationToken stop
    )
    {
        using var listener = new RedirectListener(Provider.RedirectHost, ClosingPage);
        string page = getPage(listener.Address);
        openPage(new(page));
        try
        {
            return await listener.WaitForRedirect(stop).ConfigureAwait(false);
        }
        catch (OperationCanceledException)
        {
            return null;
        }
    }

    /// <summary>The request that logs the manager in to their club.</summary>
    public abstract ApiRequest<LoginResponseData> LogIn(string token);

    /// <summary>
    /// Like <see cref="LogIn"/>, but if the account has no club yet, the server connects it to the next club that is
    /// founded on this machine.
    /// </summary>
    public abstract ApiRequest<LoginResponseData> LogInOrReserve(string token);

    /// <summary>The request that connects the account to the manager's club.</summary>
    public abstract ApiRequest<ApiResponse> Connect(string token);

    /// <summary>
    /// The request that disconnects the account from its club, even if that isn't the club that the manager is playing.
    /// </summary>
    public abstract ApiRequest<ApiResponse> Disconnect(string token);

    /// <summary>The request that moves a club from this machine to the server.</summary>
    public abstract ApiRequest<RegistrationResponse> MoveClub(string exportedClub, string token);

    public abstract bool IsConnectedTo(SettingsData club);

    /// <summary>The status of the server's response if the account is connected to another club.</summary>
    public abstract string TakenStatus { get; }

    /// <summary>The route to the login page for a manager who has already signed in to the network.</summary>
    public abstract ToLogin LoginRoute(string token);

    /// <summary>The network's token in a route to the login page. Empty if there is none.</summary>
    public abstract string TokenOf(ToLogin route);

    /// <summary>The names of the events that the login page logs for this network.</summary>
    public abstract LoginEvents Events { get; }
}

/// <param name="Clicked">Logged when the manager chooses the network.</param>
/// <param name="OutcomePrefix">The prefix of all events about the outcome.</param>
/// <param name="Chosen">Also logged when the manager chooses the network. Together with <paramref name="Done"/> and
/// <paramref name="Failed"/>, this event tracks a new manager's first steps.</param>
public sealed record LoginEvents(string Clicked, string OutcomePrefix, string Chosen, string Done, string Failed);
