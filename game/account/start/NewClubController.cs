namespace Vantrel.Game;

/// <param name="CurrentStep">What is shown first: 1 money, 2 players, 3 stadium, 4 training, 5 all of it.</param>
/// <param name="ShowJoinLeagueVessi">A server leads whoever knows his club already to his first league, for which it may want to know him.</param>
/// <param name="HasPlanned">He sees what he has got for his money, and can't spend more of it.</param>
[Page("NewClubPage", "Your new club", Icon.GiftOpen, Place = PagePlace.Whole, OtherNames = ["OnboardingTodoPage"])]
public sealed record ToNewClub(int CurrentStep = 1, bool ShowJoinLeagueVessi = false, bool HasPlanned = false) : Way
{
    protected internal override Way For(GameManager game) => ShowJoinLeagueVessi ? new ToLeagueJoin(JoinsAtOnce: true) : this;
}

/// <summary>Shows a manager what he has got when he has founded his club, and leads him in.</summary>
public sealed class NewClubController : BaseController<NewClubView, ToNewClub>
{
    const string Loading = "Your club is getting ready..";

    protected override void Start()
    {
        Game.Surroundings.GiveWay = true;
        View.EnterButton.Pressed = Enter;
        View.Spun = () => Game.Events.Log("SLOT_MACHINE_BUTTON_CLICKED");
        Run(Present);
    }

    void Enter()
    {
        Game.Account.HasEntered = true;
        Game.Go(new ToLanding());
    }

    void Plan(int capacity)
    {
        var plan = Show(new StartPlanView(Game.Manager.CurrentBalance, capacity));
        plan.InvestButton.Pressed = () => Run(async () =>
        {
            if (await Request(ApiHelper.CarryStartPlan(plan.Seats, plan.Camp)) is not { } answer) return;
            // he has seen it all: the next start leads him in
            Game.Account.HasEntered = true;
            Game.Go(new ToNewClub(CurrentStep: 5, HasPlanned: true));
            Game.Dialogs.ShowToast(answer);
        });
    }

    async Task Present()
    {
        var squad = await Request(ApiHelper.GetPlayerListAfterSorting(0, ""), loading: Loading, quiet: true);
        var ground = await Request(ApiHelper.StadiumPageUrl(), loading: Loading, quiet: true);
        var lineup = await Request(ApiHelper.MatchSetOrder(-1), loading: Loading, quiet: true);
        if (squad == null || ground == null || lineup == null || Game.Manager.IsGuest)
        {
            Enter();
            return;
        }
        View.PlanButton.Active = !Given.HasPlanned;
        View.PlanButton.Pressed = () => Plan(ground.Team.Stadium.Capacity);
        var manager = Game.Manager;
        var club = new NewClub(
            manager.TeamName, manager.ClubLogoUrl, Jersey.Of(manager.JerseyType), (int)manager.CurrentBalance, squad,
            lineup.MatchOrder.BattingPositions.ConvertAll(place => place.PlayerId), ground.Team.Stadium.Capacity);
        await View.Show(club, Given.CurrentStep, Game.Audio.PlayOneShot, Count);
    }

    void Count(int step, string part)
    {
        Game.Events.LogStep(step);
        Game.Events.LogNewUser($"TUTORIAL_{part}_VISITED");
    }
}
