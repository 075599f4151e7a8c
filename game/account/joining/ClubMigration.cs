namespace Vantrel.Game;

/// <summary>
/// Helps a club join a league: moves it from this machine to the manager's server if necessary, and offers to connect
/// an account.
/// </summary>
sealed class ClubMigration(BaseController page)
{
    /// <summary>The messages that are shown while the manager waits, each with its duration in seconds.</summary>
    static readonly (string Text, double Seconds)[] progressTexts =
    [
        ("Finding a vacant league", .3),
        ("Building your home stadium", .5),
        ("Hiring cheerleaders", .2),
        ("Setting up training facilities", .7),
        ("Generating fixtures", 1),
        ("Establishing a gym", 0),
    ];

    GameManager Game => page.Game;

    public async Task<T> ShowProgressWhile<T>(Func<Task<T>> work)
    {
        var progress = page.Run(ShowProgressTexts);
        try
        {
            return await work();
        }
        finally
        {
            progress.Stop();
            Game.Dialogs.HideLoadingDialog();
        }
    }

    async Task ShowProgressTexts()
    {
        foreach (var (text, seconds) in progressTexts)
        {
            Game.Dialogs.ShowLoadingDialog(text);
            await Game.Screen!.Time.RealSeconds(seconds);
        }
    }

    /// <param name="isNeeded">Whether the manager has to connect an account, because the server doesn't accept
    /// guests.</param>
    /// <param name="connect">See <see cref="NetworkHandler.OfferToConnect"/>.</param>
    public async Task<bool?> OfferToConnectAccount(bool isNeeded, Func<Network, Task<bool>>? connect = null)
    {
        Game.Events.LogStep(6);
        Game.Events.Log(isNeeded ? "LOGIN_DENIED_LEAGUE_JOIN_PAGE_SEEN" : "FB_CONNECT_VESSI_SEEN");
        string meaning = isNeeded
            ? "You need an account to play in this server's leagues. Connect one, and your club can join."
            : "Connect an account, and you can manage your club from any machine.";
        bool? isConnected = await new NetworkHandler(page).OfferToConnect(
            meaning + " Nothing is ever posted in your name.",
            isNeeded ? "" : "Continue as guest",
            connect
        );
        if (isConnected != null)
            Game.Events.Log(isConnected == true ? "CONTINUED_WITH_FB" : "CONTINUED_AS_GUEST");
        return isConnected;
    }

    /// <summary>
    /// Moves a club to the server on which the manager wants to play. After that, the game uses that server.
    /// </summary>
    /// <param name="unreachableNote">What to tell the manager about the club if the server can't be reached.</param>
    /// <returns>Whether the club has been moved. If not, the manager has been told why.</returns>
    public Task<bool> Move(IFallbackServer fallbackServer, OfflineClubData exportedClub, string unreachableNote) =>
        new ClubMove(this, page, fallbackServer, exportedClub.EncodeToJson(), unreachableNote).Run();
}

/// <summary>An attempt to move a club from this machine to the server on which the manager wants to play.</summary>
/// <param name="club">The exported club, as JSON.</param>
sealed class ClubMove(
    ClubMigration migration,
    BaseController page,
    IFallbackServer fallbackServer,
    string club,
    string unreachableNote
)
{
    /// <summary>
    /// The server's latest answer. Null if the manager has already been told why the club hasn't moved.
    /// </summary>
    RegistrationResponse? registration;

    GameManager Game => page.Game;

    /// <summary>See <see cref="ClubMigration.Move"/>.</summary>
    public async Task<bool> Run()
    {
        registration = await Send(ApiHelper.RegisterPlayedClub(Game.Account.DeviceForm, club));
        if (registration?.Status == ResponseStatus.Guest)
            await OfferAccount();
        if (registration == null)
            return false;
        bool isAccepted = Game.Server.HandleResponse(registration);
        if (!isAccepted)
            return false;
        fallbackServer.Deactivate();
        Game.Account.SignIn(registration.AuthToken);
        return true;
    }

    /// <summary>Offers to move the club together with an account, because the server doesn't accept guests.</summary>
    async Task OfferAccount()
    {
        bool areNetworksKnown = await migration.ShowProgressWhile(() =>
            Game.Networks.Load(fallbackServer.WantedIdentity)
        );
        if (areNetworksKnown)
            await migration.OfferToConnectAccount(isNeeded: true, MoveWithAccount);
        else
            ShowUnreachable();
    }

    /// <summary>
    /// Lets the manager sign in to the network, and moves the club together with that account. Returns whether this
    /// succeeded.
    /// </summary>
    async Task<bool> MoveWithAccount(Network network)
    {
        var handler = new NetworkHandler(page);
        string? token = await handler.SignIn(network);
        if (token == null)
            return false;
        registration = await Send(network.MoveClub(club, token));
        while (registration is { Status: not ResponseStatus.Success } refusal)
        {
            bool canTryAgain = await handler.ResolveConflict(network, token, refusal, fallbackServer.WantedIdentity);
            registration = canTryAgain ? await Send(network.MoveClub(club, token)) : null;
        }
        return registration != null;
    }

    /// <summary>Sends a request to the server. Returns null, after telling the manager, if it can't be reached.</summary>
    async Task<RegistrationResponse?> Send(ApiRequest<RegistrationResponse> request)
    {
        var answer = await migration.ShowProgressWhile(() =>
            page.RootView.Screen!.WaitFor(Game.Server.Send(request, asker: fallbackServer.WantedIdentity))
        );
        if (answer.IsSuccess)
            return Game.Server.Parse(request, answer);
        ShowUnreachable();
        return null;
    }

    void ShowUnreachable() =>
        Game.Dialogs.ShowMessage(
            "Your server isn't answering",
            $"{fallbackServer.UnreachableReason} {unreachableNote}"
        );
}
