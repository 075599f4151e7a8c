namespace Vantrel.Game;

[Page(PageNames.LeagueJoin, "Join a league", Icon.Trophy, Placement = PagePlacement.FullScreen)]
public sealed record ToLeagueJoin(bool JoinsAtOnce = false) : Route
{
    /// <summary>Redirects to the home page if the club already plays in a league.</summary>
    protected internal override Route Resolve(GameManager game) =>
        game.Home.Data is { Team.League: not null } ? new ToHome() : this;
}

/// <summary>
/// The page on which a club joins its first league. Leagues are played against other managers, so a club that is still
/// on this machine, because its server couldn't be reached, is moved to that server first.
/// </summary>
public sealed class LeagueJoinController : BaseController<LeagueJoinView, ToLeagueJoin>
{
    const string ChampionsSeenKey = "champions_heard";

    ClubMigration Migration => field ??= new(this);

    protected override void OnStart()
    {
        Game.Events.Log("VISITED_JOIN_LEAGUE_WHEN_LVL_3");
        Game.SidePanels.AreHidden = true;
        View.BackButton.Pressed = () =>
        {
            BackRoutes = Game.FrameHistory;
            Game.ReturnToFrame();
        };
        View.JoinButton.Pressed = () => Run(JoinLeague);
        Run(ShowIntroduction);
        if (Args.JoinsAtOnce)
            Run(JoinLeague);
    }

    Task ShowIntroduction()
    {
        const string Message =
            "The ultimate goal of every team in Vantrel is to make it to the Vantrel Premier League.\nWe'll begin the journey to the top in the qualifiers.\n\n"
            + "How's that for a challenge?";
        bool meetsChampions = !Args.JoinsAtOnce && !Game.SeenHints.Has(ChampionsSeenKey);
        return View.Show(Game.Manager.ClubLogoUrl, Message, meetsChampions, Game.Audio.PlayOneShot, RecordStep);
    }

    /// <summary>
    /// Logs a step of the introduction, and remembers that the manager has met the champions, so that they don't
    /// introduce themselves again.
    /// </summary>
    void RecordStep(string step)
    {
        Game.SeenHints.Add(ChampionsSeenKey);
        Game.Events.Log("ONBOARDING_ANIMATION_" + step);
    }

    async Task JoinLeague()
    {
        Game.Events.Log("CLICKED_JOIN_LEAGUE");
        bool hasJoined = Game.Device.FallbackServer is { IsActive: true } fallbackServer
            ? await MoveToServer(fallbackServer)
            : await RequestLeague(asGuest: false);
        if (!hasJoined)
            return;
        Game.Preferences.HasJoinedLeague = true;
        Game.Home.Patch(home => home.Team.League = new());
        Game.Events.Log("JOINED_LEAGUE");
        Game.Go(new ToLeague(IsQualifier: true, HasJustJoined: true));
    }

    /// <summary>
    /// Asks the server for a place in a league. Returns whether the manager can go on to the league page.
    /// </summary>
    /// <param name="asGuest">Whether the manager has chosen to continue without connecting an account.</param>
    async Task<bool> RequestLeague(bool asGuest)
    {
        ApiResponse? refusal = null;
        var answer = await Migration.ShowProgressWhile(() =>
            Request(ApiHelper.JoinFirstLeague(asGuest), refused: response => refusal = response)
        );
        // if the league isn't ready yet, the league page can wait for it
        if (answer != null || refusal?.Status == ResponseStatus.LeagueNotReady)
            return true;
        if (refusal is RegistrationResponse { Status: ResponseStatus.Guest } guestRefusal)
        {
            bool? isConnected = await Migration.OfferToConnectAccount(guestRefusal.IsAccountRequired);
            bool hasCancelled = isConnected == null;
            bool continuesAsGuest = isConnected == false;
            return !hasCancelled && await RequestLeague(asGuest: continuesAsGuest);
        }
        if (refusal != null)
            Game.Dialogs.ShowToast(refusal);
        return false;
    }

    /// <summary>
    /// Moves the club to the server on which the manager wants to play. This machine keeps its copy until the server
    /// has accepted the club.
    /// </summary>
    async Task<bool> MoveToServer(IFallbackServer fallbackServer)
    {
        // an unfinished match can only be continued on this machine, so the manager has to finish it before the club
        // moves
        if (Game.Matches.FindSavedMatch() != null)
        {
            await Game.Matches.OfferToResume();
            return false;
        }
        if (fallbackServer.ExportClub() is not { } exportedClub)
        {
            Game.Dialogs.ShowToast("Your club isn't ready to move yet. Please try again!");
            return false;
        }
        bool hasMoved = await Migration.Move(
            fallbackServer,
            exportedClub,
            unreachableNote: "You can join a league once it's back. Until then, just play on!"
        );
        if (hasMoved)
            fallbackServer.Archive();
        return hasMoved;
    }
}
