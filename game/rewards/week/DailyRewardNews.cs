namespace Vantrel.Game;

/// <summary>The manager has come by on one more day.</summary>
sealed class DailyRewardNews : News
{
    const string StoredWeek = "daily_login_reward_week_based";

    protected override string[] Types => ["DAILY_LOGIN_REWARD"];

    public override async Task Tell(UniversalPopupController desk, UniversalPopup popup)
    {
        var (game, today) = (desk.Game, popup.CurrentDayWeekBasedLoginReward);
        if (await WeekOf(game, today, () => desk.Ask<ResponseDataModel>(ApiHelper.GetWeeklyDailyLoginRewards())) is not { } week) return;
        game.Events.LogNewUser("DAILY_LOGIN_PAGE_SEEN");
        var view = new DailyRewardView(today, week, game.CurrentUserData is { IsCorvalant: true });
        view.ClaimButton.Pressed = () => view.Run(async () =>
        {
            game.Events.LogNewUser("DAILY_LOGIN_CLAIM_CLICKED");
            view.ClaimButton.Locked = true;
            await view.Collect(Without(game.CurrentUserData ?? new(), today));
            view.Leave();
        });
        view.BonusButton.Pressed = () => view.Run(async () =>
        {
            game.Events.LogNewUser("DAILY_LOGIN_CLAIM_PLUS_RV_CLICKED");
            view.BonusButton.Locked = true;
            var before = game.CurrentUserData ?? new();
            if (await desk.Ask<ResponseDataModel>(ApiHelper.CollectBonusRewardsForVideoWatch("UNITY-App")) == null) view.BonusButton.Locked = false;
            else
            {
                game.Dialogs.ShowToast("You have successfully claimed the bonus reward!");
                await view.Collect(before);
                view.Leave();
            }
        });
        bool joins = false;
        view.MemberLink.Pressed = () =>
        {
            game.Events.LogPurchase("CORVY_DAILY_LOGIN_CLICKED");
            joins = true;
            view.Leave();
        };
        view.Dismissed = view.ClaimButton.Active ? view.ClaimButton.Press : view.Leave;
        await desk.Show(view, Sounds.KitOpening);
        if (joins) game.Go(new ToMembership("FROM_DAILY_REWARDS"));
    }

    /// <summary>The server has paid it already.</summary>
    static CurrentUserData Without(CurrentUserData manager, DailyLoginRewardData today) => new()
    {
        CurrentBalance = manager.CurrentBalance - today.FinanceReward, Credits = manager.Credits - today.GlintcoinsReward,
        ReputationPoints = manager.ReputationPoints,
    };

    /// <summary>The week around the day, as it was stored or as the server has it.</summary>
    /// <param name="ask">Asks the server for the week.</param>
    public static async Task<List<DailyLoginRewardData>?> WeekOf(GameManager game, DailyLoginRewardData today, Func<Task<ResponseDataModel?>> ask)
    {
        var preferences = game.Preferences;
        var week = today.UpdateRewards == 1 ? Json.TryFromJson<WeeklyDailyLoginData>(preferences.GetString(StoredWeek)) : null;
        if (week is { WeeklyDailyLoginCalendar.Count: > 0 }) return week.WeeklyDailyLoginCalendar;
        if (await ask() is not { Message: { } text }) return null;
        preferences.SetString(StoredWeek, text);
        return Json.TryFromJson<WeeklyDailyLoginData>(text)?.WeeklyDailyLoginCalendar;
    }
}
