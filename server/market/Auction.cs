namespace Vantrel.Server;

/// <summary>A player on sale. Whoever has a club plays on for it until somebody has bought him.</summary>
sealed class Auction : Entity
{
    public int PlayerId;

    /// <summary>0: he has no club.</summary>
    public int SellerId;
    public long AskingPrice;

    /// <summary>The percentage of the price that the agent takes.</summary>
    public int Fee;

    /// <summary>On the world's clock.</summary>
    public long EndsAt;

    /// <summary>When computer managers look at him next, on the world's clock.</summary>
    public long NextLook;

    /// <summary>The latest last.</summary>
    public List<Offer> Bids = [];
    public int BidCount, Views;

    /// <summary>What the computer managers think that he is worth.</summary>
    public long Estimate;

    public Offer? Highest => Bids.Count > 0 ? Bids[^1] : null;

    /// <summary>The club that has bid most; 0: none has.</summary>
    public int LeaderId => Highest?.ClubId ?? 0;

    /// <summary>What he costs as it stands.</summary>
    public long Price => Highest?.Amount ?? AskingPrice;

    /// <summary>What the seller gets of it.</summary>
    public long Proceeds => Price - Price * Fee / 100;

    /// <summary>What the next bid has to be.</summary>
    public long NextBid => Highest is { } bid ? bid.Amount + Math.Max(100, bid.Amount * 3 / 100) : AskingPrice;
}

/// <summary>What a club offers for a player.</summary>
sealed class Offer
{
    public int ClubId;
    public long Amount;
}

/// <summary>How many players a club has put up for sale in a season.</summary>
sealed class SeasonSales
{
    public int Season, Count;
}

sealed partial class World
{
    public Table<Auction> Auctions => field ??= Table<Auction>();
    public Index<int, Auction> AuctionsOf => field ??= Auctions.By(auction => auction.SellerId);
    public Index<int, Auction> AuctionsLedBy => field ??= Auctions.By(auction => auction.LeaderId);
    public Index<int, Auction> AuctionsOfPlayer => field ??= Auctions.By(auction => auction.PlayerId);
}
