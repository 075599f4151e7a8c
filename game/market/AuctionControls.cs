/*
 * Bundles the stage, the bids panel and the buttons behind IAuctionView, so that AuctionHandler
 * can drive an auction without knowing how a page arranges them. Apart from CanBeReported, which
 * it only stores, it passes what it is given on to Stage and Bids.
 */
namespace Vantrel.Game;

/// <summary>
/// The controls of an auction: the stage, the last bids, and the buttons for bidding. Each page has its own layout for
/// them.
/// </summary>
public sealed class AuctionControls : IAuctionView
{
    public readonly AuctionStage Stage = new();
    public readonly BidsPanel Bids = new();

    public Button AutoBidButton { get; } =
        new("", ButtonKind.Secondary)
        {
            Name = nameof(AutoBidButton),
            Width = 230,
            Height = Space.MainButton,
        };
    public Button BidButton { get; } =
        new("Bid")
        {
            Name = nameof(BidButton),
            Icon = Icon.Gavel,
            Grow = 1,
            Height = Space.MainButton,
        };
    public Button RaiseButton { get; } =
        new("Raise", ButtonKind.Secondary)
        {
            Name = nameof(RaiseButton),
            Icon = Icon.Gavel,
            Grow = 1,
            Height = Space.MainButton,
        };
    /// <summary>
    /// This is the panel's own button, so an action set through here lands on the one inside Bids.
    /// </summary>
    public IconButton RefreshButton => Bids.RefreshButton;
    public string Advice
    {
        set => Bids.Advice = value;
    }
    public bool CanBeReported { get; set; }

    Node IAuctionView.Stage => Stage;

    public void Show(PlayerAuction transfer, BidState state, long worth, string deadline)
    {
        Stage.Show(transfer, state, deadline);
        Bids.Show(transfer, state, worth);
    }

    /// <summary>
    /// AuctionHandler waits for the returned number of seconds before it starts the lesson that
    /// follows a bid.
    /// </summary>
    public float AnimateBid() => Stage.AnimateBid();

    public void ShowOutbid() => Stage.ShowOutbid();
}
