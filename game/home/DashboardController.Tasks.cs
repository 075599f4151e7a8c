namespace Vantrel.Game;

/// <summary>What the manager is asked to do, and what he is paid for it.</summary>
public sealed partial class DashboardController
{
    void wireTasks()
    {
        view.MyTasks.Pressed = () =>
        {
            game.logEventOnServerNewUser("DASHBOARD_QUESTS_CLICKED");
            openQuests();
        };
        foreach (var row in view.MyTasks.Rows)
        {
            row.Pressed = () => game.getUrgentTaskOnClickAction(row.Task);
            row.Collect.Pressed = () => run(() => collect(row));
        }
    }

    void openQuests() => game.gotoDailyQuest(match_id: dashboard_data?.currently_playing_match.id ?? -1);

    /// <summary>The server pays, and the reward flies to the header.</summary>
    async Task collect(TaskRow row)
    {
        var (task, before) = (row.Task, game.current_user_data!);
        // "SET_LINE_UP" is "setlineup" there
        var answer = await request<_ResponseDataModel>(ApiHelper.dailyQuestClaimPoints(task.type.Replace("_", "").ToLowerInvariant()));
        if (answer == null)
        {
            // its day may be over
            showNext();
            return;
        }
        row.Tick();
        var now = game.current_user_data!;
        if (task.cash > 0) game.tweens.collectFinancesReward(row.Collect, before.current_balance, now.current_balance, showNext);
        else game.tweens.collectCreditsReward(row.Collect, before.credits, now.credits, showNext);

        void showNext() => look(at_once: true);
    }
}
