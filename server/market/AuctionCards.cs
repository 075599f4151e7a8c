namespace Vantrel.Server;

/// <summary>Converts auctions to the records that pages show to a manager.</summary>
static class AuctionCards
{
    /// <summary>The status of auctions that aren't over, and of the players in them.</summary>
    public const string OnAuction = "ON_AUCTION";

    /// <summary>
    /// Describes an auction to a manager: the player, the latest bids, and whether the manager's club can bid.
    /// </summary>
    public static PlayerAuction Create(Auction auction, Manager manager, World world)
    {
        var club = world.Clubs[manager.ClubId];
        var player = world.Cricketers[auction.PlayerId];
        string whyNotBid = world.Market.WhyNotBid(club, auction);
        var playerCard = world.CardFor(manager, player);
        playerCard.CurrentAuctionStatus = OnAuction;
        int secondsLeft = world.Clock.SecondsTo(auction.EndsAt);
        return new()
        {
            Id = auction.Id,
            Status = OnAuction,
            AskingPrice = auction.AskingPrice,
            Deadline = world.Clock.UnixOf(auction.EndsAt),
            TimeLeft = secondsLeft,
            TimeLeftText = Quantity.OfWait(secondsLeft),
            Player = playerCard,
            CurrentBid = CreateBid(auction, placeFromEnd: 1, world),
            PreviousBid = CreateBid(auction, placeFromEnd: 2, world),
            SellerTeam = CreateSeller(auction, world),
            MinAllowedBidAmount = auction.NextBid,
            CanBid = whyNotBid == "",
            WhyNotBid = whyNotBid,
            MaxSafeBid = MaxSafeBidOf(club, auction, player, world),
            IsManagerLeading = auction.LeaderId == club.Id,
            IsOutbid = WasOutbid(auction, club),
            IsOwn = auction.SellerId == club.Id,
            ViewCount = auction.Views,
            TotalBids = auction.BidCount,
            IsLocked = player.ClubId != club.Id && world.Market.IsClosedTo(club, player),
        };
    }

    /// <summary>The highest bid that leaves the club enough money for its salaries.</summary>
    static long MaxSafeBidOf(Club club, Auction auction, Cricketer player, World world)
    {
        long maxNewBid = world.Budgets.MaxBidFor(club)(player);
        // a new bid replaces the club's own highest bid, for which money is already held
        bool isLeading = auction.LeaderId == club.Id;
        return isLeading ? maxNewBid + auction.Price : maxNewBid;
    }

    /// <summary>Converts one of the latest bids. Returns an empty record if there haven't been as many.</summary>
    /// <param name="placeFromEnd">1 for the latest bid, 2 for the one before it.</param>
    static Bid CreateBid(Auction auction, int placeFromEnd, World world)
    {
        if (auction.Bids.Count < placeFromEnd)
            return new();
        var bid = auction.Bids[^placeFromEnd];
        return new()
        {
            Id = auction.BidCount - placeFromEnd + 1,
            Amount = bid.Amount,
            Team = TeamCards.Create(world.Clubs[bid.ClubId], world),
        };
    }

    public static bool WasOutbid(Auction auction, Club club) =>
        auction.LeaderId != club.Id && auction.Bids.Exists(bid => bid.ClubId == club.Id);

    /// <summary>Converts an order to bid automatically. Returns an empty record if there is none.</summary>
    public static AutoBid CreateAutoBid(AutoBidOrder? order)
    {
        if (order == null)
            return new();
        return new()
        {
            Id = order.Id,
            MaxAmount = order.MaxAmount,
            HasDelayedStart = order.OnlyAtTheEnd,
        };
    }

    public static Team CreateSeller(Auction auction, World world) =>
        world.Clubs.Find(auction.SellerId) is { } seller
            ? TeamCards.Create(seller, world)
            : new() { Name = "No club yet" };
}
