namespace Vantrel.Server;

/// <summary>Auctions as managers see them.</summary>
static class AuctionCards
{
    public static Transfer Write(this Market market, Auction auction, Manager manager)
    {
        var world = market.World;
        string why = market.WhyNot(world.Clubs[manager.ClubId], auction);
        return new()
        {
            Id = auction.Id,
            Status = "ON_AUCTION",
            AskingPrice = auction.AskingPrice,
            Deadline = world.Clock.UnixOf(auction.EndsAt),
            TimeLeft = world.Clock.SecondsTo(auction.EndsAt),
            TimeLeftString = WorldClock.Duration(world.Clock.SecondsTo(auction.EndsAt)),
            Player = world.CardOf(world.Cricketers[auction.PlayerId]),
            CurrentBid = Write(1),
            PreviousBid = Write(2),
            SellerTeam = market.SellerOf(auction),
            MinAllowedBidAmount = auction.NextBid,
            CanUserBid = why == "",
            CannotBidMsg = why,
            CurrentUserIsWinning = auction.Highest?.ClubId == manager.ClubId,
            ViewCount = auction.Views,
            TotalBids = auction.BidCount,
        };

        Bid Write(int fromLast) => auction.Bids.Count < fromLast ? new() : new()
        {
            Id = auction.BidCount - fromLast + 1, Amount = auction.Bids[^fromLast].Amount, Team = TeamCards.Create(world.Clubs[auction.Bids[^fromLast].ClubId], world),
        };
    }

    public static Team SellerOf(this Market market, Auction auction) =>
        market.World.Clubs.Find(auction.SellerId) is { } seller ? TeamCards.Create(seller, market.World) : new() { Name = "No club yet" };
}
