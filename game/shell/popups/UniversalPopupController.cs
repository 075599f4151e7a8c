namespace Vantrel.Game;

/// <summary>
/// What the server has to tell the manager wherever he is: one thing after the other, as soon as nothing else lies over
/// the pages.
/// </summary>
[Template("UniversalPopup")]
public sealed class UniversalPopupController : BaseController<UniversalPopupView>
{
    const string StoredWeek = "daily_login_reward_week_based";

    /// <summary>From this level on the server wants to know that the manager has seen it.</summary>
    const int FirstLevelWithFeedback = 3;

    protected override void start() => run(getCelebrationPopupDetails);

    async Task getCelebrationPopupDetails()
    {
        await untilFree();
        var queue = await request<UniversalPopupData>(ApiHelper.getUniversalPopupDetails(), loading: "Loading..", quiet: true);
        if (queue != null) await renderCelebrationData(queue.popup_list);
        // the last one is still on its way out
        await Page.Screen!.Time.Until(() => !view.Modal);
        close();
    }

    /// <summary>The page that has just heard from the server may have something to ask.</summary>
    async Task untilFree()
    {
        while (game.is_occupied) await realSeconds(.1);
    }

    async Task renderCelebrationData(List<UniversalPopup> popup_list)
    {
        foreach (var popup in popup_list)
        {
            switch (popup.type)
            {
                case "MANAGER_LEVEL_UP": await showLevelUpPopup(popup.level_up_data); break;
                case "DAILY_LOGIN_REWARD": await dailyLoginReward(popup); break;
                // one of a later server's, which the manager shall not be kept waiting for
                default: processUniversalPopupRead(popup.id); break;
            }
        }
    }

    void processUniversalPopupRead(int id) => game.callURL(ApiHelper.markUniversalPopupIDSeen(id));

    async Task showLevelUpPopup(LevelUpPopupData data)
    {
        game.logEventOnServer($"MANAGER_LEVEL_UP_SEEN_{data.manager_level}");
        await celebrate(new LevelUpPopup(data, game.current_user_data!), Sounds.LevelUp);
        if (data.manager_level < FirstLevelWithFeedback) return;
        game.callURL(ApiHelper.skipLevelUpFeedback());
        game.logEventOnServer($"DISMISSED_MANAGER_LEVEL_UP_{data.manager_level}");
    }

    /// <summary>Without the week around it, the reward waits for another time.</summary>
    async Task dailyLoginReward(UniversalPopup popup)
    {
        var today = popup.current_day_week_based_login_reward;
        string week = today.update_rewards == 1 ? game.preferences.getString(StoredWeek) : "";
        if (week == "") week = await fetchEntireWeekRewardData();
        if (week == "") return;
        if (game.Read<WeeklyDailyLoginData>(week) is not { } data)
        {
            game.preferences.setString(StoredWeek, "");
            return;
        }
        processUniversalPopupRead(popup.id);
        await celebrate(new DailyRewardPopup(today, data.weekly_daily_login_calendar, game.current_user_data!), Sounds.KitOpening);
    }

    async Task<string> fetchEntireWeekRewardData()
    {
        if (await request<_ResponseDataModel>(ApiHelper.getWeeklyDailyLoginRewards(), quiet: true) is not { message: { } week }) return "";
        game.preferences.setString(StoredWeek, week);
        return week;
    }

    async Task celebrate(Celebration celebration, string sound)
    {
        await untilFree();
        // above the hands that point at the page
        view.Order = int.MaxValue;
        game.runBGMusic(false);
        game.playOneShot(sound);
        await view.Add(celebration).Left();
        game.runBGMusic(true);
    }
}

/// <summary>The place of the celebrations. Until there is one, the manager doesn't notice it.</summary>
public sealed class UniversalPopupView : View
{
    public override bool Modal => Children.Any(part => part is Celebration);

    protected override Node Build() => new();
}
