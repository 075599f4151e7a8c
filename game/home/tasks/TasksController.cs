namespace Vantrel.Game;

[Page("MyTasksPage", "To do", Icon.ClipboardCheck, Place = PagePlace.Above)]
public sealed record ToTasks : Route;

/// <summary>Lists all of the manager's tasks, as the home page knows them, and the achievements in progress.</summary>
public sealed class TasksController : BaseController<TasksView, ToTasks>
{
    const int AboutAchievements = 3;

    List<UserMatchStats> achievements = [];

    protected override void Start()
    {
        Game.Events.LogNewUser("DASHBOARD_TASKS_CLICKED");
        View.CloseButton.Pressed = Close;
        View.First.Pressed = View.First.Go.Pressed = () => Do(View.First.Task, View.First.Go, View.First.Tick);
        Wire(View.Renew, new ToShop("TASKS_CORVY", ToShop.Membership));
        View.Clip.Pressed = () => Run(async () =>
        {
            await Game.Open(new ToFreeGlintcoins(PlaysClip: true)).Left();
            Show();
        });
        Wire(View.FirstSteps, new ToFirstSteps());
        Wire(View.AllGoals, new ToAchievements());
        Game.Home.Changed += Show;
        Show();
        if (!Game.Manager.IsNewcomer || !Game.Assistant.Advise(HomeLessons.Tasks, PointAtMatch)) PointAtMatch();
        foreach (var task in Game.Home.Tasks.Where(task => task.IsPrize)) Game.Events.LogPurchase($"TASKS_{task.Type}_AVAILABLE");
        Run(LookAtAchievements);
    }

    /// <summary>Requests the achievements again, because the manager may have collected one on another page.</summary>
    protected override void ShownAgain() => Run(LookAtAchievements);

    async Task LookAtAchievements()
    {
        if (await Request(ApiHelper.GetActiveAchievements(), quiet: true) is not { } page) return;
        achievements = page.UserAchievements;
        Show();
    }

    protected override void Ended() => Game.Home.Changed -= Show;

    /// <summary>Points a new manager at the first task, if it is a match and the assistant isn't pointing at something else.</summary>
    void PointAtMatch()
    {
        if (IsLearning && !Game.Assistant.IsPointing && View.First.Task.Type == TaskKind.FiveOver) Game.Assistant.Point(HomeLessons.PaidMatch, View.First.Go);
    }

    void Show()
    {
        View.Show(Game.Home.Tasks, achievements, Game.Manager);
        (View.Clip.Active, View.Clip.Text) = Game.Home.Data is { ShowRewardedVideo: true } home ? (true, home.RewardText) : (false, "");
        foreach (var row in View.Rows) row.Pressed = row.Collect.Pressed = () => Do(row.Task, row.Collect, row.Tick);
        foreach (var goal in View.Goals)
        {
            Wire(goal, new ToReputation());
            Wire(goal.Help, new ToGameManualCategory(ManualPart.Goals, AboutAchievements));
        }
    }

    void Do(DashboardUrgentTask task, Node coin, Action paid)
    {
        if (task.IsDone()) this.Collect(task, coin, paid);
        else Game.TakeUp(task);
    }
}
