namespace Vantrel.Game;

[Page("MyTasksPage", "To do", Icon.ClipboardCheck, Placement = PagePlacement.Popup)]
public sealed record ToTasks : Route;

/// <summary>Lists all of the manager's tasks from the dashboard document, and the achievements in progress.</summary>
public sealed class TasksController : BaseController<TasksView, ToTasks>
{
    /// <summary>The number of the row about achievements on the manual's page about goals.</summary>
    const int AchievementsRowNumber = 3;

    List<AchievementProgress> achievements = [];

    protected override void OnStart()
    {
        Game.Events.LogForNewManager("DASHBOARD_TASKS_CLICKED");
        WireButtons();
        Game.Home.Changed += Show;
        Show();
        ExplainTasks();
        foreach (var task in Game.Home.Tasks.Where(task => task.IsPrize))
            Game.Events.LogSalesEvent($"TASKS_{task.Type}_AVAILABLE");
        Run(LoadAchievements);
    }

    void WireButtons()
    {
        var first = View.First;
        View.CloseButton.Pressed = Close;
        first.Pressed = () => OpenOrCollect(first.Task, first.GoButton, first.MarkCollected);
        first.GoButton.Pressed = first.Pressed;
        View.ClipButton.Pressed = () => Run(OpenClip);
        Wire(View.RenewButton, new ToShop("TASKS_CORVY", ToShop.Membership));
        Wire(View.FirstStepsButton, new ToFirstSteps());
        Wire(View.AllAchievementsLink, new ToAchievements());
    }

    /// <summary>Opens the sponsor's clip. Afterwards, there may be none left to watch.</summary>
    async Task OpenClip()
    {
        await Game.OpenPopup(new ToFreeGlintcoins(PlaysClip: true)).UntilClosed();
        Show();
    }

    /// <summary>Reloads the achievements, because the manager may have collected one on another page.</summary>
    protected override void OnResumed() => Run(LoadAchievements);

    async Task LoadAchievements()
    {
        if (await Request(ApiHelper.GetActiveAchievements(), quiet: true) is not { } page)
            return;
        achievements = page.ActiveAchievements;
        Show();
    }

    protected override void OnClosed() => Game.Home.Changed -= Show;

    /// <summary>
    /// Explains the list to a newcomer who sees it for the first time, then points at the first task.
    /// </summary>
    void ExplainTasks()
    {
        bool isExplained = Game.Manager.IsNewcomer && Game.Assistant.Advise(HomeLessons.Tasks, PointAtMatch);
        if (!isExplained)
            PointAtMatch();
    }

    /// <summary>
    /// Points a new manager at the first task, if it is a match and the assistant isn't pointing at something else.
    /// </summary>
    void PointAtMatch()
    {
        if (ShowsHints && !Game.Assistant.IsPointing && View.First.Task.Type == TaskKind.FiveOver)
            Game.Assistant.ShowGesture(HomeLessons.PaidMatch, View.First.GoButton);
    }

    void Show()
    {
        View.Show(Game.Home.Tasks, achievements, Game.Manager);
        var home = Game.Home.Data;
        View.ClipButton.Active = home is { CanWatchRewardedVideo: true };
        View.ClipButton.Text = View.ClipButton.Active ? home!.RewardedVideoText : "";
        foreach (var row in View.Rows)
        {
            row.Pressed = () => OpenOrCollect(row.Task, row.CollectButton, row.MarkCollected);
            row.CollectButton.Pressed = row.Pressed;
        }
        foreach (var card in View.AchievementCards)
        {
            Wire(card, new ToReputation());
            Wire(card.Help, new ToGameManualCategory(ManualTopic.Goals, AchievementsRowNumber));
        }
    }

    void OpenOrCollect(DashboardTask task, Node coin, Action paid)
    {
        if (task.IsDone())
            this.CollectReward(task, coin, paid);
        else
            Game.OpenTask(task);
    }
}
