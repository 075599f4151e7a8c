namespace Vantrel.Game;

/// <summary>What the manager is asked to do, and what he is paid for it.</summary>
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

    /// <summary>Shows a new manager once where his first reward waits.</summary>
    void PointAtTasks(DashboardData data)
    {
        if (tasksPointedAt || !data.ShowArrowOnMyTask || Given.IsFromFtue || Game.Attention != Attention.None) return;
        tasksPointedAt = true;
        if (View.MyTasks.Rows.FirstOrDefault(row => row.Active && row.Task.IsDone()) is { } row) Game.Assistant.PointAt(row.Collect, Direction.Down);
    }
}
