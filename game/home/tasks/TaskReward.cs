namespace Vantrel.Game;

static class TaskReward
{
    /// <summary>Collects the reward for a finished task, and shows it flying to the header.</summary>
    /// <param name="coin">The node from which the reward flies.</param>
    /// <param name="paid">Called when the server has granted the reward, before the animation.</param>
    public static void CollectReward(this BaseController page, DashboardTask task, Node coin, Action paid) =>
        page.Run(async () =>
        {
            var before = page.Game.Manager;
            // this request needs the type in lower case and without underscores: "setlineup" for "SET_LINE_UP"
            var answer = await page.Request(ApiHelper.CollectGoalPoints(task.Type.Replace("_", "").ToLowerInvariant()));
            if (answer == null)
            {
                // reloads the tasks, because this one may have expired at the end of the day
                page.Game.Home.Invalidate();
                return;
            }
            paid();
            var after = page.Game.Manager;
            if (task.Money > 0)
                page.Game.Rewards.AnimateMoney(coin, before.Money, after.Money, page.Game.Home.Invalidate);
            else
                page.Game.Rewards.AnimateGlintcoins(
                    coin,
                    before.Glintcoins,
                    after.Glintcoins,
                    page.Game.Home.Invalidate
                );
        });
}
