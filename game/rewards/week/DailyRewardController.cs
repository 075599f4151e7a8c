namespace Vantrel.Game;

[Page("DailyReward", "Your week", Icon.CalendarStar, Place = PagePlace.Above)]
public sealed record ToDailyReward : Way;

/// <summary>The manager's week, whenever he wants to look at it. Members can double today's reward here if they haven't yet.</summary>
public sealed class DailyRewardController : BaseController<UniversalPopupView, ToDailyReward>
{
    protected override void Start() => Run(async () =>
    {
        if (await Request(ApiHelper.GetDailyLoginData(), loading: "Loading..") is { } today)
            await DailyReward.Show(Game, today, address => Request(address), async (view, sound) =>
            {
                Game.Audio.PlayOneShot(sound);
                await View.Add(view).Left();
            });
        // it is still on its way out
        await Page.Screen!.Time.Until(() => !View.Modal);
        Close();
    });
}
