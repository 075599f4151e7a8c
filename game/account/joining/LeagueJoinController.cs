namespace Vantrel.Game;

[Page(PageNames.LeagueJoin, "Join a league", Icon.Trophy, Place = PagePlace.Whole)]
public sealed record ToLeagueJoin(bool JoinsAtOnce = false) : Route
{
    /// <summary>Leads home if the club already plays in a league.</summary>
    protected internal override Route For(GameManager game) => game.Home.Data is { Team.League: not null } ? new ToHome() : this;
}

/// <summary>
/// The page on which a club joins its first league. If this machine has replaced a server that couldn't be reached, the club moves to that server
/// first, because leagues are played with other managers.
/// </summary>
public sealed class LeagueJoinController : BaseController<LeagueJoinView, ToLeagueJoin>
{
    const string Champions = "champions_heard";

    ClubRoad Road => field ??= new(this);

    protected override void Start()
    {
        Game.Events.Log("VISITED_JOIN_LEAGUE_WHEN_LVL_3");
        Game.Surroundings.GiveWay = true;
        View.BackButton.Pressed = () =>
        {
            WaysBack = Game.CameThrough;
            Game.GoBackToPages();
        };
        View.Join.Pressed = () => Run(Join);
        Run(() => View.Show(
            Game.Manager.ClubLogoUrl,
            "The ultimate goal of every team in Vantrel is to make it to the Vantrel Premier League.\nWe'll begin the journey to the top in the qualifiers.\n\n"
            + "How's that for a challenge?",
            !Args.JoinsAtOnce && !Game.Told.Has(Champions), Game.Audio.PlayOneShot, Listen));
        if (Args.JoinsAtOnce) Run(Join);
    }

    /// <summary>Remembers that the manager has seen the champions. If the manager leaves before they speak, they will speak the next time.</summary>
    void Listen(string step)
    {
        Game.Told.Add(Champions);
        Game.Events.Log("ONBOARDING_ANIMATION_" + step);
    }

    async Task Join()
    {
        Game.Events.Log("CLICKED_JOIN_LEAGUE");
        if (!(Game.Device.StandIn is { Plays: true } standIn ? await Move(standIn) : await Join(asGuest: false))) return;
        // joining a league completes a new manager's first steps
        Game.Preferences.HasFoundLeague = true;
        Game.Home.Patch(home => home.Team.League = new());
        Game.Events.Log("JOINED_LEAGUE");
        Game.Go(new ToLeague(IsQualifier: true, VisitingLeaguepageForFirstTime: true));
    }

    /// <param name="asGuest">Whether the manager has chosen to continue without connecting an account.</param>
    async Task<bool> Join(bool asGuest)
    {
        ResponseDataModel? refusal = null;
        if (await Road.WhileTelling(() => Request(ApiHelper.CompleteTutorial(asGuest), refused: answer => refusal = answer)) != null) return true;
        switch (refusal)
        {
            // the league page waits until the league is ready
            case { Status: AnswerStatus.LeagueNotReady }: return true;
            case CompleteTutorialResponse { Status: AnswerStatus.Guest } guest:
                return await Road.AskWhoHeIs(guest.GuestLoginDenied) is { } isConnected && await Join(asGuest: !isConnected);
            case not null: Game.Dialogs.ShowToast(refusal); break;
        }
        return false;
    }

    /// <summary>Moves the club to its server. This machine only discards its own copy when the server has the club.</summary>
    async Task<bool> Move(IStandIn standIn)
    {
        // an unfinished match can only be finished on this machine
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
        if (!await Road.Move(standIn, papers, "Leagues are played there. Until it is back, just play on: your club takes everything with it.")) return false;
        standIn.PutAway();
        return true;
    }
}
