namespace Vantrel.Game;

[Page(PageNames.LeagueJoin, "Join a league", Icon.Trophy, Place = PagePlace.Whole)]
public sealed record ToLeagueJoin : Way;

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
            IsFirstTime("champions_heard"), Game.Audio.PlayOneShot, step => Game.Events.Log("ONBOARDING_ANIMATION_" + step)));
    }

    async Task Join()
    {
        Count("CLICKED_JOIN_LEAGUE");
        var telling = Run(TellWorks);
        bool hasJoined;
        try
        {
            hasJoined = Game.Device.StandIn is { Plays: true } standIn
                ? await Move(standIn)
                : await Request(ApiHelper.MakeUserJoinQualifierLeague()) != null;
        }
        finally
        {
            telling.Stop();
            Game.Dialogs.HideLoadingDialog();
        }
        if (!hasJoined) return;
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
        var address = ApiHelper.OfflineTutorialEndPoint(Game.Account.Device, papers.EncodeToJson());
        var answer = await Page.Screen!.Result(Game.Server.Send(address, asker: standIn.Wanted));
        if (!answer.Ok)
        {
            Game.Dialogs.Tell("Your server isn't answering", "Leagues are played there. Until it is back, just play on: your club takes everything with it.");
            return false;
        }
        if (Game.Server.Read(address, answer) is not { } moved || !Game.Server.Process(moved)) return false;
        standIn.End();
        Game.Account.Remember(moved.AuthToken);
        standIn.PutAway();
        return true;
    }
}
