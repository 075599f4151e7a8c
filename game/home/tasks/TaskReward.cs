namespace Vantrel.Game;

static class TaskReward
{
    /// <summary>The server pays for a task that is done, and the reward flies to the header.</summary>
    /// <param name="coin">From here it flies.</param>
    /// <param name="paid">Called when it does.</param>
    public static void Collect(this BaseController page, DashboardUrgentTask task, Node coin, Action paid) => page.Run(async () =>
    {
        var before = page.Game.Manager;
        // "SET_LINE_UP" is "setlineup" there
        var answer = await page.Request(ApiHelper.DailyQuestClaimPoints(task.Type.Replace("_", "").ToLowerInvariant()));
        if (answer == null)
        {
            // its day may be over
            page.Game.Home.Outdate();
            return;
        }
        paid();
        var now = page.Game.Manager;
        if (task.Cash > 0) page.Game.Earnings.CollectMoney(coin, before.CurrentBalance, now.CurrentBalance, page.Game.Home.Outdate);
        else page.Game.Earnings.CollectGlintcoins(coin, before.Credits, now.Credits, page.Game.Home.Outdate);
    });
}
