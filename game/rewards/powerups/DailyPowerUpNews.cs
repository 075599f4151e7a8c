namespace Vantrel.Game;

/// <summary>Tells the manager that today's power-up is ready.</summary>
sealed class DailyPowerUpNews : News
{
    protected override string[] Types => [NewsKind.PowerUp];

    public override Worth Worth => Worth.Reward;

    public override async Task Tell(UniversalPopupController desk, UniversalPopup popup)
    {
        var (game, view) = (desk.Game, new DailyPowerUpView(popup.Message));
        bool takes = false;
        view.LaterButton.Pressed = () =>
        {
            game.Events.LogNewUser("POWERUP_REDEEM_LATER_CLICKED");
            view.Leave();
        };
        view.RedeemButton.Pressed = () =>
        {
            game.Events.LogNewUser("POWERUP_REDEEM_NOW_CLICKED");
            takes = true;
            view.Leave();
        };
        await desk.Show(view);
        if (takes) game.Go(new ToPowerUps());
        else if (!game.Told.Has(RewardLessons.PowerUps.Told)) game.Assistant.Advise(RewardLessons.PowerUpForLater);
    }
}
