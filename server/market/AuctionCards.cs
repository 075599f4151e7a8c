namespace Vantrel.Server;

/// <summary>Converts auctions to the records that pages show to a manager.</summary>
static class AuctionCards
{
    public static PlayerAuction Create(Auction auction, Manager manager, World world)
    {
        var club = world.Clubs[manager.ClubId];
        var player = world.Cricketers[auction.PlayerId];
        string why = world.Market.WhyNotBid(club, auction);
        var card = world.CardFor(manager, player);
        card.CurrentAuctionStatus = "ON_AUCTION";
        return new()
        {
            Id = auction.Id,
            Status = "ON_AUCTION",
            AskingPrice = auction.AskingPrice,
            Deadline = world.Clock.UnixOf(auction.EndsAt),
            TimeLeft = world.Clock.SecondsTo(auction.EndsAt),
            TimeLeftText = Quantity.OfWait(world.Clock.SecondsTo(auction.EndsAt)),
            Player = card,
            CurrentBid = Write(1),
            PreviousBid = Write(2),
            SellerTeam = SellerOf(auction, world),
            MinAllowedBidAmount = auction.NextBid,
            CanBid = why == "",
            WhyNotBid = why,
            MaxSafeBid = world.Budgets.MaxBidFor(club)(player) + (auction.LeaderId == club.Id ? auction.Price : 0),
            IsManagerLeading = auction.LeaderId == club.Id,
            IsOutbid = WasOutbid(auction, club),
            IsOwn = auction.SellerId == club.Id,
            ViewCount = auction.Views,
            TotalBids = auction.BidCount,
            IsLocked = player.ClubId != club.Id && world.Market.IsClosedTo(club, player),
        };

        Bid Write(int fromLast) =>
            auction.Bids.Count < fromLast
                ? new()
                : new()
                {
                    Id = auction.BidCount - fromLast + 1,
                    Amount = auction.Bids[^fromLast].Amount,
                    Team = TeamCards.Create(world.Clubs[auction.Bids[^fromLast].ClubId], world),
                };
    }

    public static bool WasOutbid(Auction auction, Club club) =>
        auction.LeaderId != club.Id && auction.Bids.Exists(bid => bid.ClubId == club.Id);

    public static AutoBid Create(AutoBidOrder? offer) =>
        offer == null
            ? new()
            : new()
            {
                Id = offer.Id,
                MaxAmount = offer.MaxAmount,
                HasDelayedStart = offer.OnlyAtTheEnd,
            };

    public static Team SellerOf(Auction auction, World world) =>
        world.Clubs.Find(auction.SellerId) is { } seller
            ? TeamCards.Create(seller, world)
            : new() { Name = "No club yet" };
}
