namespace Vantrel.Game;

/// <summary>The manager's tasks on the home page, and their rewards.</summary>
public sealed partial class ModernHomeController
{
    bool hasPointedAtTasks;

    void WireTasks()
    {
        View.MyTasks.Pressed = () =>
        {
            Game.Events.LogForNewManager("DASHBOARD_QUESTS_CLICKED");
            OpenDailyGoals();
        };
        View.MyTasks.AllTasks.Pressed = () => Game.Go(new ToTasks());
        foreach (var row in View.MyTasks.Rows)
        {
            row.Pressed = () => OpenOrCollect(row);
            row.CollectButton.Pressed = () => OpenOrCollect(row);
        }
    }

    /// <summary>Collects the reward for a finished task, or leads to where it can be done.</summary>
    void OpenOrCollect(TaskRow row)
    {
        if (row.Task.IsDone())
            CollectReward(row.Task, row.CollectButton, row.MarkCollected);
        else
            Game.OpenTask(row.Task);
    }

    /// <summary>Points at the first reward that a new manager can collect, but only once.</summary>
    void PointAtTasks(DashboardData data)
    {
        bool isWanted = data.ShowArrowOnMyTask && !hasPointedAtTasks;
        bool canInterrupt = Game.Attention == Attention.None && !Args.IsFromTutorial;
        if (!isWanted || !canInterrupt)
            return;
        hasPointedAtTasks = true;
        var rowWithReward = View.MyTasks.Rows.FirstOrDefault(row => row.Active && row.Task.IsDone());
        if (rowWithReward != null)
            Game.Assistant.PointAt(rowWithReward.CollectButton, Direction.Down);
    }
}
