namespace Vantrel.Game;

[Page("DailyReward", "Your week", Icon.CalendarStar, Placement = PagePlacement.Popup)]
public sealed record ToDailyReward : Route;

/// <summary>Opens the week's rewards at the manager's request. Members can still double today's reward here.</summary>
public sealed class DailyRewardController : NewsControllerBase<ToDailyReward>
{
    protected override async Task ShowNews()
    {
        if (await Request(ApiHelper.GetLoginReward(), loading: "Loading..") is { } today)
            await DailyReward.Show(this, today, View.Show);
    }
}
