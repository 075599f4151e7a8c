namespace Vantrel.Game;

/// <summary>Shows the reward for the manager's first visit of the day.</summary>
sealed class DailyRewardNews : News
{
    protected override string[] Types => [PopupKind.LoginReward];

    public override NewsPriority Priority => NewsPriority.Reward;

    public override Task Show(NewsPopupController controller, NewsPopup popup) =>
        DailyReward.Show(controller, popup.LoginReward, controller.Show, quiet: true);
}
