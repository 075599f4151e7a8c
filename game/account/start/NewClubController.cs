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
        plan.InvestButton.Pressed = () =>
            Run(async () =>
            {
                if (await Request(ApiHelper.SubmitStartPlan(plan.SeatsLevel, plan.CampLevel)) is not { } answer)
                    return;
                // the manager has seen the presentation, so it is skipped the next time the game starts
                Game.Account.HasEnteredClub = true;
                Game.Go(new ToNewClub(FirstScene: 5, HasPlanned: true));
                Game.Dialogs.ShowToast(answer);
            });
    }

    async Task PresentClub()
    {
        var squad = await Request(ApiHelper.GetSortedPlayerList(0, ""), loading: LoadingMessage, quiet: true);
        var ground = await Request(ApiHelper.GetStadiumPage(), loading: LoadingMessage, quiet: true);
        var lineup = await Request(ApiHelper.GetLineup(-1), loading: LoadingMessage, quiet: true);
        if (squad == null || ground == null || lineup == null || Game.Manager.IsGuest)
        {
            EnterClub();
            return;
        }
        View.PlanButton.Active = !Args.HasPlanned;
        View.PlanButton.Pressed = () => OpenPlans(ground.Team.Stadium.Capacity);
        var manager = Game.Manager;
        var club = new NewClub(
            manager.TeamName,
            manager.ClubLogoUrl,
            Shirts.Of(manager.ShirtType),
            (int)manager.Money,
            squad,
            lineup.BatFirstOrder.BattingPositions.ConvertAll(place => place.PlayerId),
            ground.Team.Stadium.Capacity
        );
        await View.Show(club, Args.FirstScene, Game.Audio.PlayOneShot, LogScene);
    }

    void LogScene(int step, string part)
    {
        Game.Events.LogStep(step);
        Game.Events.LogForNewManager($"TUTORIAL_{part}_VISITED");
    }
}
