namespace Vantrel.Game;

/// <summary>Takes a club into a league on its server, or moves it from this machine to the server on which the manager wants to play.</summary>
sealed class ClubRoad(BaseController page)
{
    /// <summary>The texts that are shown while the manager waits, and the seconds for which each is shown.</summary>
    static readonly (string Work, double Seconds)[] works =
    [
        ("Finding vacant League", .3), ("Building Home Stadium", .5), ("Hiring Cheerleaders", .2), ("Training Facilities Setup", .7),
        ("Generating Fixtures", 1),
        ("Establishing Gym", 0),
    ];

    GameManager Game => page.Game;

    public async Task<T> WhileTelling<T>(Func<Task<T>> work)
    {
        var telling = page.Run(TellWorks);
        try
        {
            return await work();
        }
        finally
        {
            telling.Stop();
            Game.Dialogs.HideLoadingDialog();
        }
    }

    async Task TellWorks()
    {
        foreach (var (work, seconds) in works)
        {
            Game.Dialogs.ShowLoadingDialog(work);
            await Game.Screen!.Time.RealSeconds(seconds);
        }
    }

    /// <param name="isNeeded">Whether the server doesn't accept guests.</param>
    /// <param name="connect">See <see cref="NetworkDesk.OfferToConnect"/>.</param>
    public async Task<bool?> AskWhoHeIs(bool isNeeded, Func<Network, Task<bool>>? connect = null)
    {
        Game.Events.LogStep(6);
        Game.Events.Log(isNeeded ? "LOGIN_DENIED_LEAGUE_JOIN_PAGE_SEEN" : "FB_CONNECT_VESSI_SEEN");
        string meaning = isNeeded ? "Your server wants to know who plays in its leagues. Connect an account, and your club can join."
            : "Connect an account, and your club stays yours on every machine.";
        bool? isConnected = await new NetworkDesk(page).OfferToConnect(
            meaning + " Nothing is ever posted in your name.", isNeeded ? "" : "Continue as guest", connect);
        if (isConnected is { } known) Game.Events.Log(known ? "CONTINUED_WITH_FB" : "CONTINUED_AS_GUEST");
        return isConnected;
    }

    /// <summary>Moves a club to the server on which the manager wants to play. The game uses that server from then on.</summary>
    /// <param name="unreachable">What the manager can do until that server answers, as text.</param>
    /// <returns>Whether the club has been moved. If not, the manager has been told why.</returns>
    public async Task<bool> Move(IStandIn standIn, UserOfflineData papers, string unreachable)
    {
        string club = papers.EncodeToJson();
        var moved = await Send(ApiHelper.OfflineTutorialEndPoint(Game.Account.Device, club));
        if (moved?.Status == AnswerStatus.Guest)
        {
            if (await WhileTelling(() => Game.Networks.Ask(standIn.Wanted))) await AskWhoHeIs(isNeeded: true, MoveWith);
            else TellUnreachable();
        }
        if (moved == null || !Game.Server.Process(moved)) return false;
        standIn.End();
        Game.Account.Remember(moved.AuthToken);
        return true;

        // moves the club together with the account that it belongs to
        async Task<bool> MoveWith(Network network)
        {
            var desk = new NetworkDesk(page);
            if (await desk.SignIn(network) is not { } token) return false;
            do moved = await Send(network.Bring(club, token));
            while (moved is { Status: not AnswerStatus.Success } && await desk.Settle(network, token, moved, standIn.Wanted));
            // the manager has already been told why the club hasn't moved
            if (moved?.Status != AnswerStatus.Success) moved = null;
            return moved != null;
        }

        async Task<CompleteTutorialResponse?> Send(Address<CompleteTutorialResponse> address)
        {
            var answer = await WhileTelling(() => page.Page.Screen!.Result(Game.Server.Send(address, asker: standIn.Wanted)));
            if (answer.Ok) return Game.Server.Read(address, answer);
            TellUnreachable();
            return null;
        }

        void TellUnreachable() => Game.Dialogs.Tell("Your server isn't answering", $"{standIn.Trouble} {unreachable}");
    }
}
