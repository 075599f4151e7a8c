namespace Vantrel.Game;

/// <summary>
/// Tells the manager that they have won a player at an auction, or that another manager has lent them one. Offers to
/// add him to the line-up immediately.
/// </summary>
sealed class PlayerArrivalNews : News
{
    protected override string[] Types => [PopupKind.AuctionWon, PopupKind.PlayerBorrowed];

    /// <summary>Shown before match results, because the manager has just seen the auction end.</summary>
    public override NewsPriority Priority => NewsPriority.Urgent;

    public override async Task Show(NewsPopupController controller, NewsPopup popup)
    {
        if (popup.PlayerArrival is not { NewPlayer: { } player, Role: var role })
            return;
        long price = popup.PlayerArrival.Price;
        string lender = popup.PlayerArrival.LentBy;
        if (popup.Type == PopupKind.AuctionWon)
            await controller.Show(
                new PlayerWonPopup(player) { Note = price > 0 ? $"For {Format.Money(price)}" : "" },
                Sounds.Sold
            );
        else
            await controller.Show(
                new NewPlayerPopup(player, "Here to help!", "Welcome him", Icon.Handshake)
                {
                    Note = lender == "" ? "" : $"On loan from {lender}",
                }
            );
        if (
            role != ""
            && await controller.Game.Dialogs.Confirm($"Should {player.Name} play?", role, "Play him", "Not yet")
            && await controller.Request(ApiHelper.AddPlayerToLineups(player.Id)) is { Message: { } done }
        )
        {
            controller.Game.Dialogs.ShowToast(done);
            controller.Game.Home.Invalidate();
        }
        // only open the shop from the home page, because a manager on another page may be busy
        if (popup.PlayerArrival.OpenShopInDashboard && controller.Game.Page?.Route is ToHome)
            controller.Game.Go(new ToHome(OpenShop: true));
    }
}

/// <summary>Shows a player who has been won at an auction. He appears after the hammer has fallen.</summary>
sealed class PlayerWonPopup(Player player) : NewPlayerPopup(player, "He's yours!", "Welcome him", Icon.Handshake)
{
    protected override float ArrivalDelay => GavelAnimation.SecondsToBlow + .4f;

    protected override void OnStart()
    {
        base.OnStart();
        Centerpiece.Add(new GavelAnimation { Anchor = new(.5f, .5f) }).Play();
    }
}
