namespace Vantrel.Game;

[Page(PageNames.LeagueJoin, "Join a league", Icon.Trophy, Place = PagePlace.Whole)]
public sealed record ToLeagueJoin(bool JoinsAtOnce = false) : Way
{
    /// <summary>Whoever plays in a league has nothing to look for here.</summary>
    protected internal override Way For(GameManager game) => game.Home.Data is { Team.League: not null } ? new ToHome() : this;
}

/// <summary>
/// Where a club without a league joins one. If this machine has stood in for the wanted server so far, the club moves there first:
/// leagues are played among managers.
/// </summary>
public sealed class LeagueJoinController : BaseController<LeagueJoinView, ToLeagueJoin>
{
    /// <summary>What is got ready in the meantime, and for how many seconds that is told.</summary>
    static readonly (string Work, double Seconds)[] works =
    [
        ("Finding vacant League", .3), ("Building Home Stadium", .5), ("Hiring Cheerleaders", .2), ("Training Facilities Setup", .7),
        ("Generating Fixtures", 1),
        ("Establishing Gym", 0),
    ];

    protected override void Start()
    {
        Count("VISITED_JOIN_LEAGUE_WHEN_LVL_3");
        View.BackButton.Pressed = () => Game.Go(new ToHome());
        View.Join.Pressed = () => Run(Join);
        Run(() => View.Show(
            Game.Manager.ClubLogoUrl,
            "The ultimate goal of every team in Vantrel is to make it to the Vantrel Premier League.\nWe'll begin the journey to the top in the qualifiers.\n\n"
            + "How's that for a challenge?",
            !Given.JoinsAtOnce && IsFirstTime("champions_heard"), Game.Audio.PlayOneShot, step => Game.Events.Log("ONBOARDING_ANIMATION_" + step)));
        if (Given.JoinsAtOnce) Run(Join);
    }

    async Task Join()
    {
        Count("CLICKED_JOIN_LEAGUE");
        if (!(Game.Device.StandIn is { Plays: true } standIn ? await Move(standIn) : await Join(asGuest: false))) return;
        // the first steps end with a league
        Game.Preferences.HasFoundLeague = true;
        Game.Home.Patch(home => home.Team.League = new());
        Count("JOINED_LEAGUE");
        Game.Go(new ToLeague(IsQualifier: true, VisitingLeaguepageForFirstTime: true));
    }

    void Count(string step)
    {
        Game.Events.Log(step);
        Game.Events.Track(step);
    }

    /// <param name="asGuest">He has been asked already who he is.</param>
    async Task<bool> Join(bool asGuest)
    {
        ResponseDataModel? refusal = null;
        if (await WhileTelling(() => Request(ApiHelper.CompleteTutorial(asGuest), refused: answer => refusal = answer)) != null) return true;
        switch (refusal)
        {
            // the page of the league waits for it
            case { Status: AnswerStatus.LeagueNotReady }: return true;
            case CompleteTutorialResponse { Status: AnswerStatus.Guest } guest:
                return await AskWhoHeIs(guest.GuestLoginDenied) is { } isConnected && await Join(asGuest: !isConnected);
            case not null: Game.Dialogs.ShowToast(refusal.GetErrorMessage()); break;
        }
        return false;
    }

    /// <param name="isNeeded">He can't play on as a guest.</param>
    /// <param name="connect">See <see cref="NetworkDesk.OfferToConnect"/>.</param>
    async Task<bool?> AskWhoHeIs(bool isNeeded, Func<Network, Task<bool>>? connect = null)
    {
        Game.Events.TrackStep(6);
        Game.Events.Log(isNeeded ? "LOGIN_DENIED_LEAGUE_JOIN_PAGE_SEEN" : "FB_CONNECT_VESSI_SEEN");
        bool? isConnected = await new NetworkDesk(this).OfferToConnect(
            "Connect an account, and your club stays yours on every machine. Nothing is ever posted in your name.",
            isNeeded ? "" : "Continue as guest", connect);
        if (isConnected is { } known) Game.Events.Log(known ? "CONTINUED_WITH_FB" : "CONTINUED_AS_GUEST");
        return isConnected;
    }

    async Task<T> WhileTelling<T>(Func<Task<T>> work)
    {
        var telling = Run(TellWorks);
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
            await RealSeconds(seconds);
        }
    }

    /// <summary>The club is known to the wanted server before this machine forgets that it has stood in.</summary>
    async Task<bool> Move(IStandIn standIn)
    {
        // its result can only come in here
        if (Game.Matches.FindKept() != null)
        {
            await Game.Matches.OfferKept();
            return false;
        }
        if (standIn.Papers() is not { } papers)
        {
            Game.Dialogs.ShowToast("Your club isn't ready to leave yet. Please try again!");
            return false;
        }
        string club = papers.EncodeToJson();
        var moved = await Move(standIn, ApiHelper.OfflineTutorialEndPoint(Game.Account.Device, club));
        if (moved?.Status == AnswerStatus.Guest && await Game.Networks.Ask(standIn.Wanted)) await AskWhoHeIs(isNeeded: true, MoveWith);
        if (moved == null || !Game.Server.Process(moved)) return false;
        standIn.End();
        Game.Account.Remember(moved.AuthToken);
        standIn.PutAway();
        return true;

        // the club comes there with the account to which it belongs
        async Task<bool> MoveWith(Network network)
        {
            var desk = new NetworkDesk(this);
            if (await desk.SignIn(network) is not { } token) return false;
            do moved = await Move(standIn, network.Bring(club, token));
            while (moved is { Status: not AnswerStatus.Success } && await desk.Settle(network, token, moved, standIn.Wanted));
            // he has heard why it hasn't moved
            if (moved?.Status != AnswerStatus.Success) moved = null;
            return moved != null;
        }
    }

    async Task<CompleteTutorialResponse?> Move(IStandIn standIn, Address<CompleteTutorialResponse> address)
    {
        var answer = await WhileTelling(() => Page.Screen!.Result(Game.Server.Send(address, asker: standIn.Wanted)));
        if (answer.Ok) return Game.Server.Read(address, answer);
        Game.Dialogs.Tell("Your server isn't answering", "Leagues are played there. Until it is back, just play on: your club takes everything with it.");
        return null;
    }
}
