namespace Vantrel.Game;

[Page(PageNames.AuctionPopup, "On sale", Icon.Gavel, Place = PagePlace.Above)]
public sealed record ToAuctionPopup(int Id) : Route;

/// <summary>Shows a player's auction above the current page, so that the manager can bid without leaving that page.</summary>
public sealed class AuctionPopupController : PlayerPageController<AuctionPopupView, ToAuctionPopup>
{
    AuctionDesk Desk => field ??= new(this, View.Auction, _ => Close());

    public override Attention Attention => Desk.Attention;

    protected override void Start()
    {
        View.Money.Show(Game.Manager.CurrentBalance);
        Wire(View.Details, new ToPlayerAuction(Args.Id));
        View.Auction.Stage.More.Pressed = () => ChooseAction(View.Auction.CanBeReported ? Desk.Report : null);
        Load(View, ApiHelper.PlayerProfileUrl(Args.Id, fromAuction: true), data =>
        {
            Profile = data;
            if (data.ActiveTransfer.Id == 0)
            {
                Game.Dialogs.ShowToast(Refusals.AuctionIsOver);
                Close();
                return;
            }
            View.Auction.Stage.Show(Player);
            Desk.Open(data);
        });
    }

    /// <summary>Refreshes the lists of auctions, because they show who leads.</summary>
    protected override void Ended()
    {
        if (Game.Page?.Route is ToAuctions or ToTransferGuru) Game.Frame?.ShowAgain();
    }
}
