namespace Vantrel.Game;

/// <summary>
/// Tells the manager that a player has been won at an auction, or has been lent by another manager, and offers to let the player play at once.
/// </summary>
sealed class ArrivalNews : News
{
    protected override string[] Types => [NewsKind.AuctionWon, NewsKind.Borrowed];

    /// <summary>Comes before the results of matches, because the manager has just seen the auction end.</summary>
    public override Worth Worth => Worth.Call;

    public override async Task Tell(UniversalPopupController desk, UniversalPopup popup)
    {
        if (popup.AuctionWonData is not { Arrived: { } player, Role: var role }) return;
        var (price, lender) = (popup.AuctionWonData.Price, popup.AuctionWonData.LentBy);
        if (popup.Type == NewsKind.AuctionWon) await desk.Show(new SoldPopup(player) { Note = price > 0 ? $"For {Format.Money(price)}" : "" }, Sounds.Sold);
        else
            await desk.Show(new SignedPopup(player, "He helps us!", "Welcome him", Icon.Handshake) { Note = lender == "" ? "" : $"{lender} lends him to us" });
        if (role != "" && await desk.Game.Dialogs.Confirms($"Should {player.Name} play?", role, "He plays", "Not yet")
            && await desk.Request(ApiHelper.IncludePlayer(player.Id)) is { Message: { } done })
        {
            desk.Game.Dialogs.ShowToast(done);
            desk.Game.Home.Outdate();
        }
        // a manager who is busy on another page stays there
        if (popup.AuctionWonData.OpenShopInDashboard && desk.Game.Page?.Route is ToHome) desk.Game.Go(new ToHome(OpenShop: true));
    }
}

/// <summary>Shows a player who has been won at an auction. He appears after the hammer has fallen.</summary>
sealed class SoldPopup(Player player) : SignedPopup(player, "He is yours!", "Welcome him", Icon.Handshake)
{
    protected override float Arriving => GavelBlow.Falls + .4f;

    protected override void OnStart()
    {
        base.OnStart();
        Centerpiece.Add(new GavelBlow { Anchor = new(.5f, .5f) }).Strike();
    }
}
