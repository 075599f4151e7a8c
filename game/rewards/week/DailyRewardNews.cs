namespace Vantrel.Game;

/// <summary>The manager has come by on one more day.</summary>
sealed class DailyRewardNews : News
{
    protected override string[] Types => [NewsKind.LoginReward];

    public override Worth Worth => Worth.Reward;

    public override Task Tell(UniversalPopupController desk, UniversalPopup popup) =>
        DailyReward.Show(desk, popup.CurrentDayWeekBasedLoginReward, desk.Show, quiet: true);
}
