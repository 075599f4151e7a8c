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
        Run(() =>
            View.Show(
                Game.Manager.ClubLogoUrl,
                "The ultimate goal of every team in Vantrel is to make it to the Vantrel Premier League.\nWe'll begin the journey to the top in the qualifiers.\n\n"
                    + "How's that for a challenge?",
                !Args.JoinsAtOnce && !Game.SeenHints.Has(ChampionsSeenKey),
                Game.Audio.PlayOneShot,
                RecordStep
            )
        );
        if (Args.JoinsAtOnce)
            Run(JoinLeague);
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
        if (
            !(
                Game.Device.FallbackServer is { IsActive: true } fallbackServer
                    ? await MoveToServer(fallbackServer)
                    : await JoinLeague(asGuest: false)
            )
        )
            return;
        Game.Preferences.HasJoinedLeague = true;
        Game.Home.Patch(home => home.Team.League = new());
        Game.Events.Log("JOINED_LEAGUE");
        Game.Go(new ToLeague(IsQualifier: true, HasJustJoined: true));
    }

    /// <param name="asGuest">Whether the manager has chosen to continue without connecting an account.</param>
    async Task<bool> JoinLeague(bool asGuest)
    {
        ApiResponse? refusal = null;
        if (
            await Migration.ShowProgressWhile(() =>
                Request(ApiHelper.JoinFirstLeague(asGuest), refused: answer => refusal = answer)
            ) != null
        )
            return true;
        switch (refusal)
        {
            // the league isn't ready yet, but the league page can wait for it
            case { Status: ResponseStatus.LeagueNotReady }:
                return true;
            case RegistrationResponse { Status: ResponseStatus.Guest } guest:
                return await Migration.OfferToConnectAccount(guest.IsAccountRequired) is { } isConnected
                    && await JoinLeague(asGuest: !isConnected);
            case not null:
                Game.Dialogs.ShowToast(refusal);
                break;
        }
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
        if (
            !await Migration.Move(
                fallbackServer,
                exportedClub,
                "You can join a league once it's back. Until then, just play on: you'll keep everything you achieve."
            )
        )
            return false;
        fallbackServer.Archive();
        return true;
    }
}
