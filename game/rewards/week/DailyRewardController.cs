namespace Vantrel.Game;

[Page("DailyReward", "Your week", Icon.CalendarStar, Place = PagePlace.Above)]
public sealed record ToDailyReward : Route;

/// <summary>Opens the week's rewards at the manager's request. Members can still double today's reward here.</summary>
public sealed class DailyRewardController : NewsDesk<ToDailyReward>
{
    protected override async Task Tell()
    {
        if (await Request(ApiHelper.GetDailyLoginData(), loading: "Loading..") is { } today)
            await DailyReward.Show(this, today, View.Show);
    }
}
