namespace Vantrel.Game;

/// <summary>
/// The state of an auction from the manager's point of view. Selling: the player is the manager's own, and somebody has
/// bid for him. AutoBidWaits: the assistant will bid in the last minutes.
/// </summary>
public enum BidState
{
    NoBids,
    Leading,
    Outbid,
    Selling,
    AutoBidWaits,
}

/// <summary>A view that shows a player's auction, and lets the manager bid.</summary>
public interface IAuctionView
{
    Button BidButton { get; }

    /// <summary>Raises the manager's own bid. Replaces <see cref="BidButton"/> while the manager leads.</summary>
    Button RaiseButton { get; }

    Button AutoBidButton { get; }
    IconButton RefreshButton { get; }

    /// <summary>The part that shows how the auction is going.</summary>
    Node Stage { get; }

    /// <summary>The assistant's advice about the player. Empty if there is none.</summary>
    string Advice { set; }

    /// <summary>Whether the manager can report the sale as suspicious.</summary>
    bool CanBeReported { set; }

    void Show(PlayerAuction transfer, BidState state, long worth, string deadline);

    /// <summary>Plays an animation when the manager's bid has been placed.</summary>
    /// <returns>The length of the animation in seconds.</returns>
    float AnimateBid();

    void ShowOutbid();
}
