/*
 * Checks how many tasks the panel leaves to its "more" button.
 */
using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class MyTasksPanelTests
{
    /// <summary>The panel has room for three tasks.</summary>
    [Fact]
    public void Result_of_the_last_match_takes_the_place_of_a_task()
    {
        var panel = new MyTasksPanel();
        var home = new DashboardData { Tasks = [.. Enumerable.Range(1, 5).Select(_ => new DashboardTask())] };
        panel.Show(home);
        Assert.Equal("2 more", panel.AllTasks.Text);

        // The result uses one of three rows, so two of five tasks fit and three are left over.
        home.PreviousMatchResult = new() { PreviousMatchId = 7 };
        panel.Show(home);

        Assert.Equal("3 more", panel.AllTasks.Text);
    }
}
