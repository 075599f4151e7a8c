namespace Vantrel.Game;

/// <summary>Shows the rewards for each day of the week, and lets the manager collect today's.</summary>
static class DailyReward
{
    const string WeekKey = "daily_login_reward_week_based";

    /// <summary>Shows the popup. Completes when the manager has closed it.</summary>
    /// <param name="show">Shows the popup with a sound, and completes when it is closed.</param>
    /// <param name="quiet">True if the popup opens automatically. If so, no error is shown if the server doesn't
    /// answer.</param>
    public static async Task Show(
        BaseController controller,
        DailyLoginRewardData today,
        Func<DailyRewardView, string, Task> show,
        bool quiet = false
    )
    {
        if (await LoadWeek(controller, today, quiet) is not { } week)
            return;
        var game = controller.Game;
        game.Events.LogForNewManager("DAILY_LOGIN_PAGE_SEEN");
        var view = new DailyRewardView(today, week, game.Manager.IsMember)
        {
            OtherDayPressed = day => game.Events.LogForNewManager($"DAILY_LOGIN_INACTIVE_DAY_{day}_CLICKED"),
        };
        bool hasCollected = false;
        int bonus = 0;
        view.ClaimButton.Pressed = () =>
            view.Run(async () =>
            {
                game.Events.LogClaim("DAILY_LOGIN_CLAIM_CLICKED");
                view.ClaimButton.Locked = hasCollected = true;
                await view.AnimateReward(BalancesBefore(game.Manager, today));
                if (today.BonusPercentage > 0)
                {
                    view.MarkCollected();
                    game.Events.LogForNewManager("DAILY_LOGIN_REWARDS_PAGE_SEEN");
                }
                else
                    view.ClosePopup();
            });
        view.BonusButton.Pressed = () =>
            view.Run(async () =>
            {
                game.Events.LogClaim("DAILY_LOGIN_CLAIM_PLUS_RV_CLICKED");
                if (!game.Manager.IsMember && !await HasWatched())
                    return;
                view.BonusButton.Locked = true;
                var before = game.Manager;
                if (
                    await controller.Request(ApiHelper.CollectLoginBonus(), loading: "Collecting bonus rewards!")
                    is not { } claimed
                )
                {
                    view.BonusButton.Locked = false;
                    // members have had only the bonus button so far, so give them the one that closes the popup, too
                    if (!view.DoneButton.Active)
                        view.MarkCollected();
                    return;
                }
                hasCollected = true;
                bonus = today.BonusPercentage;
                view.HideButtons();
                game.Dialogs.ShowToast(claimed);
                await view.AnimateReward(before, bonus);
                view.ClosePopup();
            });
        bool wantsMembership = false;
        view.MemberLink.Pressed = () =>
        {
            game.Events.LogPurchase("CORVY_DAILY_LOGIN_CLICKED");
            wantsMembership = true;
            view.ClosePopup();
        };
        view.Dismissed = () =>
        {
            if (view.ClaimButton.Active)
                view.ClaimButton.Press();
            else
            {
                game.Events.LogForNewManager("DAILY_LOGIN_REWARDS_PAGE_DISMISSED");
                view.ClosePopup();
            }
        };
        await show(view, Sounds.KitOpening);
        if (wantsMembership)
            game.Go(new ToMembership("FROM_DAILY_REWARDS"));
        else if (hasCollected)
            ScoutReward.ShowGain(game, today, bonus);

        async Task<bool> HasWatched()
        {
            game.Events.LogPurchase("DAILY_LOGIN_WATCH_VIDEO_CLICKED");
            var clip = view.Parent!.Add(new SponsorClip());
            await clip.UntilClosed();
            return clip.IsOver;
        }
    }

    /// <summary>The manager's balances without today's reward, which the server has already paid.</summary>
    static CurrentUserData BalancesBefore(CurrentUserData manager, DailyLoginRewardData today) =>
        new()
        {
            Money = manager.Money - today.MoneyReward,
            Glintcoins = manager.Glintcoins - today.GlintcoinsReward,
            ReputationPoints = manager.ReputationPoints,
        };

    /// <summary>
    /// The rewards of the current week, stored or from the server. Null if the server doesn't answer.
    /// </summary>
    static async Task<List<DailyLoginRewardData>?> LoadWeek(
        BaseController controller,
        DailyLoginRewardData today,
        bool quiet
    )
    {
        var preferences = controller.Game.Preferences;
        var week =
            today.IsStoredWeekValid == 1
                ? Json.TryFromJson<DailyRewardWeek>(preferences.GetString(WeekKey))?.Days
                : null;
        // the stored week is outdated if the division has changed, or if a new week has begun on another machine. Only
        // use it if today's money matches; on days without money, this can't be checked, so request the week again
        if (today.MoneyReward > 0 && week?.ElementAtOrDefault(today.Day - 1)?.MoneyReward == today.MoneyReward)
            return week;
        if (await controller.Request(ApiHelper.GetLoginRewardsOfWeek(), quiet: quiet) is not { Message: { } text })
            return null;
        preferences.SetString(WeekKey, text);
        return Json.TryFromJson<DailyRewardWeek>(text)?.Days;
    }
}
