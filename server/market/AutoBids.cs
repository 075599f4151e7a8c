using System.Text.Json.Serialization;

namespace Vantrel.Server;

/// <summary>An order to the assistant to bid automatically for a club, up to a maximum.</summary>
[StoredAs("StandingOffer")]
sealed class AutoBidOrder : Entity
{
    public int AuctionId,
        ClubId;

    [JsonPropertyName("Most")]
    public long MaxAmount;
    public bool OnlyAtTheEnd;
}

/// <summary>Bids automatically for managers, up to the maximum that they have told their assistant.</summary>
sealed class AutoBids(World world)
{
    /// <summary>
    /// An assistant who was told to bid late starts this long before the auction ends, in real seconds.
    /// </summary>
    const int LateStartSeconds = 5 * 60;

    /// <summary>
    /// Whether the manager's free trial covers an auction: managers who aren't members can try auto-bids in a single
    /// auction.
    /// </summary>
    public static bool CanTry(Manager manager, Auction auction) =>
        manager.Trade.AutoBidTrialId == TradeBook.NoTrial || manager.Trade.AutoBidTrialId == auction.Id;

    public AutoBidOrder? OrderOf(Club club, Auction auction) =>
        world.AutoBidOrdersFor[auction.Id].Find(order => order.ClubId == club.Id);

    /// <summary>
    /// Starts bidding automatically on a club's behalf. A new order replaces the club's earlier one for the same
    /// auction.
    /// </summary>
    public void Begin(Club club, Auction auction, AutoBidOrder order)
    {
        if (auction.SellerId == club.Id)
            throw new Refusal("You cannot auto bid on your own player.");
        // a maximum below the next bid would never lead to a bid
        if (order.MaxAmount < auction.NextBid)
            throw new Refusal(Refusals.BidTooLow(auction.NextBid));
        if (auction.LeaderId != club.Id)
            Refusal.ThrowIf(world.Market.WhyNotBid(club, auction));
        if (order.MaxAmount > club.Money)
            throw new Refusal(Refusals.TooLittleMoney);
        if (OrderOf(club, auction) is { } earlier)
            world.AutoBidOrders.Remove(earlier);
        order.ClubId = club.Id;
        order.AuctionId = auction.Id;
        world.AutoBidOrders.Add(order);
        world.Actions.Record(world.Managers[club.ManagerId], Actions.Bid);
        PlaceBids(auction);
    }

    /// <summary>Lets the auto-bids outbid each other, until no other club is willing to pay the next price.</summary>
    public void PlaceBids(Auction auction)
    {
        while (FindNextOrder(auction) is { } order)
            world.Market.EnterBid(auction, order.ClubId, auction.NextBid);
    }

    /// <summary>
    /// The order by which the next automatic bid is placed: of all that apply now, the one with the highest maximum.
    /// </summary>
    AutoBidOrder? FindNextOrder(Auction auction) =>
        world.AutoBidOrdersFor[auction.Id].Where(order => ShouldBidNow(order, auction)).MaxBy(order => order.MaxAmount);

    /// <summary>
    /// Whether a club's assistant will bid more, now or near the end. If so, the manager needn't be told that the club
    /// was outbid.
    /// </summary>
    public bool WillBidMore(Club club, Auction auction) =>
        OrderOf(club, auction) is { } order && CanBidMore(order, auction);

    /// <summary>Whether an assistant who was told to bid late still has to wait.</summary>
    public bool IsTooEarly(AutoBidOrder order, Auction auction) =>
        order.OnlyAtTheEnd && world.Clock.SecondsTo(auction.EndsAt) > LateStartSeconds;

    bool ShouldBidNow(AutoBidOrder order, Auction auction) => CanBidMore(order, auction) && !IsTooEarly(order, auction);

    bool CanBidMore(AutoBidOrder order, Auction auction) =>
        order.MaxAmount >= auction.NextBid
        && order.ClubId != auction.LeaderId
        && world.Market.WhyNotBid(world.Clubs[order.ClubId], auction) == "";
}

sealed partial class World
{
    public Table<AutoBidOrder> AutoBidOrders => field ??= Table<AutoBidOrder>();
    public Index<int, AutoBidOrder> AutoBidOrdersFor => field ??= AutoBidOrders.IndexBy(order => order.AuctionId);
    public AutoBids AutoBids => field ??= Component<AutoBids>();
}
