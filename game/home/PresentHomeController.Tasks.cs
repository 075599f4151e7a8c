namespace Vantrel.Game;

/// <summary>The manager's tasks on the home page, and their rewards.</summary>
public sealed partial class PresentHomeController
{
    bool tasksPointedAt;

    void WireTasks()
    {
        View.MyTasks.Pressed = () =>
        {
            Game.Events.LogNewUser("DASHBOARD_QUESTS_CLICKED");
            OpenQuests();
        };
        View.MyTasks.AllTasks.Pressed = () => Game.Go(new ToTasks());
        foreach (var row in View.MyTasks.Rows)
        {
            row.Pressed = row.Collect.Pressed = () =>
            {
                if (row.Task.IsDone()) Collect(row.Task, row.Collect, row.Tick);
                else Game.TakeUp(row.Task);
            };
        }
    }

    /// <summary>Points once at the first reward that a new manager can collect.</summary>
    void PointAtTasks(DashboardData data)
    {
        if (tasksPointedAt || !data.ShowArrowOnMyTask || Args.IsFromFtue || Game.Attention != Attention.None) return;
        tasksPointedAt = true;
        if (View.MyTasks.Rows.FirstOrDefault(row => row.Active && row.Task.IsDone()) is { } row) Game.Assistant.PointAt(row.Collect, Direction.Down);
    }
}
