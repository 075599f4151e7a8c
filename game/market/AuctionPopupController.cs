namespace Vantrel.Game;

[Page(PageNames.AuctionPopup, "For sale", Icon.Gavel, Placement = PagePlacement.Popup)]
public sealed record ToAuctionPopup(int Id) : Route;

/// <summary>Shows a player's auction over the current page, so that the manager can bid without leaving it.</summary>
public sealed class AuctionPopupController : PlayerPageControllerBase<AuctionPopupView, ToAuctionPopup>
{
    AuctionHandler Handler => field ??= new(this, View.Auction, _ => Close());

    public override Attention Attention => Handler.Attention;

    protected override void OnStart()
    {
        View.Money.Show(Game.Manager.Money);
        Wire(View.DetailsButton, new ToPlayerAuction(Args.Id));
        View.Auction.Stage.MoreButton.Pressed = () =>
            ShowActions(View.Auction.CanBeReported ? Handler.ReportCheating : null);
        Load(View, ApiHelper.GetPlayerProfile(Args.Id, fromAuction: true), ShowAuction);
    }

    void ShowAuction(PlayerProfileData data)
    {
        Profile = data;
        if (data.Auction.Id == 0)
        {
            // whoever opens old news about a bid still wants to know who has got the player
            string club = data.Team.Id > 0 ? $" {Player.Name} plays for {data.Team.Name}." : "";
            Game.Dialogs.ShowToast(Refusals.AuctionIsOver + club);
            Close();
            return;
        }
        View.Auction.Stage.ShowPlayer(Player);
        Handler.ShowAuction(data);
    }

    /// <summary>Refreshes the page below if it lists auctions, because the manager may have placed a bid.</summary>
    protected override void OnClosed()
    {
        if (Game.Page?.Route is ToAuctions or ToTransferGuru)
            Game.Frame?.RefreshAll();
    }
}
