namespace Vantrel.Server;

/// <summary>A player on sale. Whoever has a club plays on for it until somebody has bought him.</summary>
sealed class Auction : Entity
{
    public int PlayerId;

    /// <summary>0: he has no club.</summary>
    public int SellerId;
    public int AskingPrice;

    /// <summary>The percentage of the price that the agent takes.</summary>
    public int Fee;

    /// <summary>On the world's clock.</summary>
    public long EndsAt;

    /// <summary>The latest last.</summary>
    public List<Offer> Bids = [];
    public int BidCount, Views;

    /// <summary>What the computer managers think that he is worth.</summary>
    public long Estimate;

    public Offer? Highest => Bids.Count > 0 ? Bids[^1] : null;

    /// <summary>What the next bid has to be.</summary>
    public int NextBid => Highest is { } bid ? (int)Math.Min(int.MaxValue, bid.Amount + Math.Max(100, bid.Amount * 3L / 100)) : AskingPrice;
}

/// <summary>What a club offers for a player.</summary>
sealed class Offer
{
    public int ClubId, Amount;
}

/// <summary>The assistant bids for a manager, up to an amount.</summary>
sealed class StandingOffer : Entity
{
    public int AuctionId, ClubId, Most;
    public bool OnlyAtTheEnd;
}

/// <summary>An auction that is over, for those who want to know prices.</summary>
sealed class Sale : Entity
{
    /// <summary>From 0: he had no club.</summary>
    public int PlayerId, FromClubId;

    /// <summary>0: nobody wanted him at that price.</summary>
    public int ToClubId;
    public int Amount, SkillIndex, Worth, Age;

    /// <summary>The real Unix time.</summary>
    public long At;

    /// <summary>Batting against seam and spin, main bowling and variation, fielding and keeping.</summary>
    public List<int> Levels = [];
}

/// <summary>How many players a club has put up for sale in a season.</summary>
sealed class SeasonSales
{
    public int Season, Count;
}

sealed partial class World
{
    public Table<Auction> Auctions => field ??= Table<Auction>();
    public Table<StandingOffer> StandingOffers => field ??= Table<StandingOffer>();
    public Table<Sale> Sales => field ??= Table<Sale>();
}
