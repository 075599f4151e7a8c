namespace Vantrel.Game;

[Page("DailyReward", "Your week", Icon.CalendarStar, Place = PagePlace.Above)]
public sealed record ToDailyReward : Way;

/// <summary>The manager's week, whenever he wants to look at it. Members can double today's reward here if they haven't yet.</summary>
public sealed class DailyRewardController : NewsDesk<ToDailyReward>
{
    protected override async Task Tell()
    {
        if (await Request(ApiHelper.GetDailyLoginData(), loading: "Loading...") is { } today)
            await DailyReward.Show(this, today, View.Show);
    }
}
