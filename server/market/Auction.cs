using System.Text.Json.Serialization;

namespace Vantrel.Server;

/// <summary>The auction of a player, who plays for the seller until it is over.</summary>
sealed class Auction : Entity
{
    /// <summary>The <see cref="SellerId"/> if the player has no club.</summary>
    public const int NoSeller = 0;

    /// <summary>
    /// Each bid must exceed the one before it by this percentage, and by at least <see cref="MinIncrement"/>.
    /// </summary>
    const int IncrementPercent = 3;
    const int MinIncrement = 100;

    public int PlayerId;
    public int SellerId;
    public long AskingPrice;

    /// <summary>The percentage of the price that the agent takes.</summary>
    public int Fee;

    /// <summary>When the auction ends, in world time.</summary>
    public long EndsAt;

    /// <summary>When computer managers next consider a bid, on the world's clock.</summary>
    [JsonPropertyName("NextLook")]
    public long NextReviewAt;

    /// <summary>All bids, latest last.</summary>
    public List<AuctionBid> Bids = [];
    public int BidCount,
        Views;

    /// <summary>The player's worth, as computer managers estimate it.</summary>
    public long Estimate;

    public AuctionBid? Highest => Bids.Count > 0 ? Bids[^1] : null;

    /// <summary>The club with the highest bid, or 0 if there is none.</summary>
    public int LeaderId => Highest?.ClubId ?? 0;

    /// <summary>The highest bid, or the asking price if there is none.</summary>
    public long Price => Highest?.Amount ?? AskingPrice;

    /// <summary>The minimum for the next bid.</summary>
    public long NextBid
    {
        get
        {
            if (Highest is not { } bid)
                return AskingPrice;
            return bid.Amount + Math.Max(MinIncrement, bid.Amount * IncrementPercent / 100);
        }
    }
}

/// <summary>A club's bid for a player.</summary>
[StoredAs("Offer")]
sealed class AuctionBid
{
    public int ClubId;
    public long Amount;
}

/// <summary>How many players a club has put up for sale in a season.</summary>
sealed class SeasonSales
{
    public int Season,
        Count;
}

sealed partial class World
{
    public Table<Auction> Auctions => field ??= Table<Auction>();
    public Index<int, Auction> AuctionsOf => field ??= Auctions.IndexBy(auction => auction.SellerId);
    public Index<int, Auction> AuctionsLedBy => field ??= Auctions.IndexBy(auction => auction.LeaderId);
    public Index<int, Auction> AuctionsOfPlayer => field ??= Auctions.IndexBy(auction => auction.PlayerId);
}
