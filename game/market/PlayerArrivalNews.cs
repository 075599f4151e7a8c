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
        if (popup.PlayerArrival is not { NewPlayer: { } player } arrival)
            return;
        if (popup.Type == PopupKind.AuctionWon)
        {
            string priceNote = arrival.Price > 0 ? $"For {Format.Money(arrival.Price)}" : "";
            await controller.Show(new PlayerWonPopup(player) { Note = priceNote }, Sounds.Sold);
        }
        else
        {
            string lenderNote = arrival.LentBy == "" ? "" : $"On loan from {arrival.LentBy}";
            await controller.Show(
                new NewPlayerPopup(player, "Here to help!", "Welcome him", Icon.Handshake) { Note = lenderNote }
            );
        }
        await controller.OfferToPlay(player, arrival.Role);
        // only open the shop from the home page, because a manager on another page may be busy
        if (arrival.OpenShopInDashboard && controller.Game.Page?.Route is ToHome)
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
