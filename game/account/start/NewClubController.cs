using System.Text.Json.Serialization;

namespace Vantrel.Game;

/// <param name="FirstScene">The first scene to show: 1 money, 2 players, 3 stadium, 4 training, 5 summary.</param>
/// <param name="SkipsPresentation">Whether to skip the presentation and join a league. Set by the server if the manager
/// already knows the club.</param>
/// <param name="HasPlanned">Whether the manager has already invested the founding money. This can be done only
/// once.</param>
[Page(
    "NewClubPage",
    "Your new club",
    Icon.GiftOpen,
    Placement = PagePlacement.FullScreen,
    OtherNames = ["OnboardingTodoPage"]
)]
public sealed record ToNewClub(
    [property: JsonPropertyName("current_step")] int FirstScene = 1,
    [property: JsonPropertyName("show_join_league_vessi")] bool SkipsPresentation = false,
    bool HasPlanned = false
) : Route
{
    protected internal override Route Resolve(GameManager game) =>
        SkipsPresentation ? new ToLeagueJoin(JoinsAtOnce: true) : this;
}

/// <summary>Presents a newly founded club to its manager. The last scene leads to the home page.</summary>
public sealed class NewClubController : BaseController<NewClubView, ToNewClub>
{
    const string LoadingMessage = "Your club is getting ready...";

    /// <summary>Requests the club's usual line-up instead of the one for a match.</summary>
    const int NoMatch = -1;

    protected override void OnStart()
    {
        Game.SidePanels.AreHidden = true;
        View.EnterButton.Pressed = EnterClub;
        View.LeverPulled = () => Game.Events.Log("SLOT_MACHINE_BUTTON_CLICKED");
        Run(PresentClub);
    }

    void EnterClub()
    {
        Game.Account.HasEnteredClub = true;
        Game.Go(new ToLanding());
    }

    void OpenPlans(int capacity)
    {
        var plan = Show(new StartPlanView(Game.Manager.Money, capacity));
        plan.InvestButton.Pressed = () => Run(() => Invest(plan.SeatsLevel, plan.CampLevel));
    }

    async Task Invest(int seatsLevel, int campLevel)
    {
        var answer = await Request(ApiHelper.SubmitStartPlan(seatsLevel, campLevel));
        if (answer == null)
            return;
        // the manager has seen the presentation, so it is skipped the next time the game starts
        Game.Account.HasEnteredClub = true;
        Game.Go(new ToNewClub(FirstScene: NewClubView.SummaryScene, HasPlanned: true));
        Game.Dialogs.ShowToast(answer);
    }

    async Task PresentClub()
    {
        var club = await LoadClub();
        if (club == null)
        {
            EnterClub();
            return;
        }
        View.PlanButton.Active = !Args.HasPlanned;
        View.PlanButton.Pressed = () => OpenPlans(club.Seats);
        await View.Show(club, Args.FirstScene, Game.Audio.PlayOneShot, LogScene);
    }

    /// <summary>Loads the club that is presented. Returns null if that isn't possible.</summary>
    async Task<NewClub?> LoadClub()
    {
        var squad = await Request(ApiHelper.GetSortedPlayerList(0, ""), loading: LoadingMessage, quiet: true);
        var ground = await Request(ApiHelper.GetStadiumPage(), loading: LoadingMessage, quiet: true);
        var lineup = await Request(ApiHelper.GetLineup(NoMatch), loading: LoadingMessage, quiet: true);
        var manager = Game.Manager;
        if (squad == null || ground == null || lineup == null || manager.IsGuest)
            return null;
        return new(
            manager.TeamName,
            manager.ClubLogoUrl,
            Shirts.Of(manager.ShirtType),
            (int)manager.Money,
            squad,
            Eleven: lineup.BatFirstOrder.BattingPositions.ConvertAll(position => position.PlayerId),
            Seats: ground.Team.Stadium.Capacity
        );
    }

    void LogScene(int step, string part)
    {
        Game.Events.LogStep(step);
        Game.Events.LogForNewManager($"TUTORIAL_{part}_VISITED");
    }
}
