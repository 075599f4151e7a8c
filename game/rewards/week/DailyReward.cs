namespace Vantrel.Game;

/// <summary>Shows the rewards for each day of the week, and lets the manager collect today's.</summary>
sealed class DailyReward
{
    const string WeekKey = "daily_login_reward_week_based";

    readonly BaseController controller;
    readonly GameManager game;
    readonly DailyLoginRewardData today;
    readonly DailyRewardView view;
    bool hasCollected;
    bool wantsMembership;

    /// <summary>The bonus that the manager has collected, as a percentage of the reward.</summary>
    int collectedBonus;

    DailyReward(BaseController controller, DailyLoginRewardData today, List<DailyLoginRewardData> week)
    {
        this.controller = controller;
        this.today = today;
        game = controller.Game;
        view = new(today, week, game.Manager.IsMember)
        {
            OtherDayPressed = day => game.Events.LogForNewManager($"DAILY_LOGIN_INACTIVE_DAY_{day}_CLICKED"),
        };
        view.ClaimButton.Pressed = () => view.Run(CollectReward);
        view.BonusButton.Pressed = () => view.Run(CollectBonus);
        view.MemberLink.Pressed = () =>
        {
            game.Events.LogSalesEvent("CORVY_DAILY_LOGIN_CLICKED");
            wantsMembership = true;
            view.ClosePopup();
        };
        view.Dismissed = OnDismissed;
    }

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
        controller.Game.Events.LogForNewManager("DAILY_LOGIN_PAGE_SEEN");
        var reward = new DailyReward(controller, today, week);
        await show(reward.view, Sounds.KitOpening);
        reward.OnClosed();
    }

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
        if (FindStoredWeek(preferences, today) is { } storedWeek)
            return storedWeek;
        if (await controller.Request(ApiHelper.GetLoginRewardsOfWeek(), quiet: quiet) is not { Message: { } text })
            return null;
        preferences.SetString(WeekKey, text);
        return Json.TryFromJson<DailyRewardWeek>(text)?.Days;
    }

    /// <summary>Returns the rewards of the current week if this machine has stored them, otherwise null.</summary>
    static List<DailyLoginRewardData>? FindStoredWeek(IPreferences preferences, DailyLoginRewardData today)
    {
        if (today.IsStoredWeekValid != 1)
            return null;
        var storedWeek = Json.TryFromJson<DailyRewardWeek>(preferences.GetString(WeekKey))?.Days;
        int? storedMoney = storedWeek?.ElementAtOrDefault(today.Day - 1)?.MoneyReward;
        // the stored week is outdated if the division has changed, or if a new week has begun on another machine. Only
        // use it if today's money matches; on days without money, this can't be checked, so request the week again
        bool isCurrent = today.MoneyReward > 0 && storedMoney == today.MoneyReward;
        return isCurrent ? storedWeek : null;
    }

    async Task CollectReward()
    {
        game.Events.LogClaim("DAILY_LOGIN_CLAIM_CLICKED");
        await AnimateReward();
        view.ClosePopup();
    }

    async Task AnimateReward()
    {
        view.ClaimButton.Locked = true;
        view.BonusButton.Locked = true;
        hasCollected = true;
        await view.AnimateReward(GetBalancesBefore());
    }

    /// <summary>
    /// Returns the manager's balances without today's reward, which the server has already paid.
    /// </summary>
    CurrentUserData GetBalancesBefore() =>
        new()
        {
            Money = game.Manager.Money - today.MoneyReward,
            Glintcoins = game.Manager.Glintcoins - today.GlintcoinsReward,
            ReputationPoints = game.Manager.ReputationPoints,
        };

    /// <summary>
    /// Collects the bonus on today's reward. Managers who aren't members get the reward itself first, and have to watch
    /// a clip for the bonus.
    /// </summary>
    async Task CollectBonus()
    {
        game.Events.LogClaim("DAILY_LOGIN_CLAIM_PLUS_RV_CLICKED");
        if (view.ClaimButton.Active)
        {
            await AnimateReward();
            view.MarkCollected();
            view.BonusButton.Locked = false;
        }
        bool canCollect = game.Manager.IsMember || await WatchClip();
        if (!canCollect)
            return;
        view.BonusButton.Locked = true;
        var managerBefore = game.Manager;
        var answer = await controller.Request(ApiHelper.CollectLoginBonus(), loading: "Collecting bonus rewards!");
        if (answer == null)
        {
            view.BonusButton.Locked = false;
            // the reward itself has been paid, even without the bonus. Members have had only the bonus button so far,
            // so give them the one that closes the popup, too
            if (!view.DoneButton.Active)
                view.MarkCollected();
            return;
        }
        hasCollected = true;
        collectedBonus = today.BonusPercentage;
        view.HideButtons();
        game.Dialogs.ShowToast(answer);
        await view.AnimateReward(managerBefore, collectedBonus);
        view.ClosePopup();
    }

    /// <summary>Shows a clip, and returns whether the manager has watched it to the end.</summary>
    async Task<bool> WatchClip()
    {
        game.Events.LogSalesEvent("DAILY_LOGIN_WATCH_VIDEO_CLICKED");
        var clip = view.Parent!.Add(new SponsorClip());
        await clip.UntilClosed();
        return clip.IsOver;
    }

    void OnDismissed()
    {
        if (view.ClaimButton.Active)
        {
            view.ClaimButton.Press();
            return;
        }
        game.Events.LogForNewManager("DAILY_LOGIN_REWARDS_PAGE_DISMISSED");
        view.ClosePopup();
    }

    void OnClosed()
    {
        if (wantsMembership)
            game.Go(new ToMembership("FROM_DAILY_REWARDS"));
        else if (hasCollected)
            new ScoutReward(game, today, collectedBonus).ShowGain();
    }
}
