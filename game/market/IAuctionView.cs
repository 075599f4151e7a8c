namespace Vantrel.Game;

/// <summary>How an auction stands for the manager. Whoever sells is glad of every bid; whose assistant only bids at the end has to wait.</summary>
public enum BidState { Open, Leads, Outbid, Sells, Waits }

/// <summary>A page on which a player's auction is seen, and the manager bids.</summary>
public interface IAuctionView
{
    Button BidButton { get; }

    /// <summary>For whoever leads already.</summary>
    Button RaiseButton { get; }

    Button AutoBidButton { get; }
    IconButton RefreshButton { get; }

    /// <summary>What shows how the auction goes.</summary>
    Node Stage { get; }

    /// <summary>What the assistant thinks of the player; nothing: she keeps it to herself.</summary>
    string Advice { set; }

    /// <summary>The sale can be reported.</summary>
    bool CanBeReported { set; }

    void Show(Transfer transfer, BidState state, long worth, string deadline);

    /// <summary>The manager's bid has been placed.</summary>
    /// <returns>The seconds for which that is seen.</returns>
    float Strike();

    /// <summary>Somebody has bid more than the manager.</summary>
    void Alarm();
}
