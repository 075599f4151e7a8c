namespace Vantrel.Game;

/// <summary>Shows the reward for the manager's first visit on a day.</summary>
sealed class DailyRewardNews : News
{
    protected override string[] Types => [NewsKind.LoginReward];

    public override Worth Worth => Worth.Reward;

    public override Task Tell(UniversalPopupController desk, UniversalPopup popup) =>
        DailyReward.Show(desk, popup.CurrentDayWeekBasedLoginReward, desk.Show, quiet: true);
}
