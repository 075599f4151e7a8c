namespace Vantrel.Game;

static class TaskReward
{
    /// <summary>Collects the reward for a finished task, and shows it flying to the header.</summary>
    /// <param name="coin">The node from which the reward flies.</param>
    /// <param name="paid">Called when the server has granted the reward, before the animation.</param>
    public static void CollectReward(this BaseController page, DashboardTask task, Node coin, Action paid) =>
        page.Run(async () =>
        {
            var game = page.Game;
            var managerBefore = game.Manager;
            // this request needs the type in lower case and without underscores: "setlineup" for "SET_LINE_UP"
            string goalType = task.Type.Replace("_", "").ToLowerInvariant();
            var answer = await page.Request(ApiHelper.CollectGoalPoints(goalType));
            if (answer == null)
            {
                // reloads the tasks, because this one may have expired at the end of the day
                game.Home.Invalidate();
                return;
            }
            paid();
            var (before, after) = (managerBefore, game.Manager);
            if (task.Money > 0)
                game.Rewards.AnimateMoney(coin, before.Money, after.Money, game.Home.Invalidate);
            else
                game.Rewards.AnimateGlintcoins(coin, before.Glintcoins, after.Glintcoins, game.Home.Invalidate);
        });
}
