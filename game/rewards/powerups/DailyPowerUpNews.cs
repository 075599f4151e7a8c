/*
 * Offers a choice between redeeming now and later, and acts on it only after the awaited popup
 * returns.
 */
namespace Vantrel.Game;

/// <summary>Tells the manager that today's power-up is ready.</summary>
sealed class DailyPowerUpNews : News
{
    protected override string[] Types => [PopupKind.PowerUp];

    public override NewsPriority Priority => NewsPriority.Reward;

    public override async Task Show(NewsPopupController controller, NewsPopup popup)
    {
        var game = controller.Game;
        var view = new DailyPowerUpView(popup.Message);
        // Only RedeemButton sets this, so closing the popup in another way counts as choosing
        // later.
        bool opensNow = false;
        view.LaterButton.Pressed = () =>
        {
            game.Events.LogForNewManager("POWERUP_REDEEM_LATER_CLICKED");
            view.ClosePopup();
        };
        view.RedeemButton.Pressed = () =>
        {
            game.Events.LogForNewManager("POWERUP_REDEEM_NOW_CLICKED");
            opensNow = true;
            view.ClosePopup();
        };
        await controller.Show(view);
        // OpensOne opens a power-up on arrival only if the PowerUps lesson has been seen; a
        // manager who declines gets advice only if it hasn't.
        if (opensNow)
            game.Go(new ToPowerUps(OpensOne: true));
        else if (!game.SeenHints.Has(RewardLessons.PowerUps.Key))
            game.Assistant.Advise(RewardLessons.PowerUpForLater);
    }
}
