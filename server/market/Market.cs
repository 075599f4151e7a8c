using System.Text.Json.Serialization;

namespace Vantrel.Server;

/// <summary>
/// Runs the auctions, on the world's clock. The highest bidder at the end gets the player and pays.
/// <see cref="ComputerTrading"/> decides what computer managers sell and bid.
/// </summary>
sealed class Market(World world) : IScheduled
{
    /// <summary>The manager level at which managers can buy any player.</summary>
    public const int LevelForAnybody = 15;

    /// <summary>
    /// The minimum time between a bid and the end of the auction, so that the outbid manager can first finish what they
    /// are doing.
    /// </summary>
    public const int MinTimeAfterBid = WorldClock.Hour;

    /// <summary>
    /// The time from one market round to the next. In each round, computer managers put players up for sale.
    /// </summary>
    const int Round = 2 * WorldClock.Hour;

    /// <summary>
    /// The possible durations of an auction, in hours on the world's clock, and the percentage of the price that the
    /// agent takes.
    /// </summary>
    public static readonly (int Hours, int Fee)[] Durations = [(24, 2), (48, 4), (72, 6)];

    readonly ComputerTrading computerTrading = new(world);

    public long Due =>
        world.Auctions.Aggregate(world.Calendar.NextMarketRound, (first, auction) =>
            Math.Min(first, Math.Min(auction.EndsAt, auction.NextReviewAt))
        );

    public void Run()
    {
        // worlds stored by earlier versions may have retired players on sale
        world
            .Auctions.Where(auction => auction.EndsAt <= world.Now || world.Cricketers.Find(auction.PlayerId) == null)
            .ForEachGuarded(Close, CallOff);
        world.Auctions.Where(auction => auction.NextReviewAt <= world.Now).ForEachGuarded(ConsiderBids, CallOff);
        if (world.Calendar.NextMarketRound > world.Now)
            return;
        world.Calendars.Edit(world.Calendar).NextMarketRound = world.Now + Round;
        computerTrading.OfferPlayers();
    }

    /// <summary>
    /// Extends auctions by the time for which the server was off. Only applies to auctions in which human managers have
    /// bid, because they couldn't respond to other bids.
    /// </summary>
    public void ExtendForDowntime(long time)
    {
        if (time <= 0)
            return;
        foreach (
            var auction in world
                .Auctions.Where(auction => auction.Bids.Exists(bid => world.IsHumanClub(bid.ClubId)))
                .ToList()
        )
        {
            world.Auctions.Edit(auction).EndsAt = Math.Max(auction.EndsAt, world.Now + MinTimeAfterBid) + time;
            auction.NextReviewAt += time;
        }
    }

    void ConsiderBids(Auction auction)
    {
        world.AutoBids.PlaceBids(auction);
        if (computerTrading.BidFor(auction) is var (club, amount))
        {
            EnterBid(auction, club.Id, amount);
            world.AutoBids.PlaceBids(auction);
        }
        world.Auctions.Edit(auction).NextReviewAt = computerTrading.NextReviewAfter(auction);
    }

    /// <summary>Calls off the auction of a player who leaves the game.</summary>
    public void Withdraw(Cricketer player)
    {
        if (Of(player) is { } auction)
            CallOff(auction);
    }

    /// <summary>
    /// Ends an auction without a sale, because the player is gone or something went wrong. Nobody pays.
    /// </summary>
    void CallOff(Auction auction)
    {
        End(auction);
        world.AuctionNews.NotifyCalledOff(auction);
    }

    /// <summary>Removes an auction with its auto-bids and notices, and updates the pages that show it.</summary>
    void End(Auction auction)
    {
        foreach (var offer in world.AutoBidOrdersFor[auction.Id])
            world.AutoBidOrders.Remove(offer);
        world.Auctions.Remove(auction);
        world.AuctionNews.Refresh(auction);
        world.MarketTips.RemoveNotices(auction);
    }

    public Auction? Of(Cricketer player) => world.AuctionsOfPlayer[player.Id].FirstOrDefault();

    /// <summary>The total of a club's leading bids, which it may have to pay.</summary>
    public long PromisedBy(Club club) => world.AuctionsLedBy[club.Id].Sum(auction => auction.Price);

    /// <summary>Whether a computer club is likely to bid for a player.</summary>
    public bool IsInDemand(Cricketer player) => computerTrading.IsInDemand(player);

    public int SoldBy(Club club) => club.Sales.Season == world.Calendar.Season ? club.Sales.Count : 0;

    public void Sell(Club club, Cricketer player, long price, int hours)
    {
        world.Loans.EnsureNotOnLoan(player);
        if (Of(player) != null)
            throw new Refusal("He is already for sale.");
        var duration = Array.Find(Durations, duration => duration.Hours == hours);
        if (duration.Hours == 0)
            throw new Refusal("Choose how long the auction lasts.");
        Refusal.ThrowIf(Refusals.WhyNotSellFor(price, Ratings.Worth(player, world.Now)));
        Refusal.ThrowIf(WhyNotSell(club));
        world.AuctionNews.Refresh(computerTrading.CreateAuction(player, price, hours * WorldClock.Hour, duration.Fee));
        world.Clubs.Edit(club).Sales = new() { Season = world.Calendar.Season, Count = SoldBy(club) + 1 };
    }

    /// <summary>
    /// Returns why a club can't put players up for sale, or an empty string if it can. A club in debt may go below the
    /// minimum squad size: see <see cref="Transfer"/>.
    /// </summary>
    public string WhyNotSell(Club club) =>
        club.Money >= 0 && world.SquadSizes.WhyNotSparePlayer(club) is not "" and var why ? why
        : SoldBy(club) >= ClubRules.MaxSalesPerSeason
            ? $"You've put {ClubRules.MaxSalesPerSeason} players up for sale, the limit for a season."
        : "";

    /// <summary>Refuses changes to a player who is on sale, because the buyer must get the player as shown.</summary>
    public void EnsureNotOnSale(Cricketer player)
    {
        if (Of(player) != null)
            throw new Refusal("He is for sale. Wait until his auction ends!");
    }

    /// <summary>
    /// The manager level that is needed to buy a player: the player's number of stars, up to
    /// <see cref="LevelForAnybody"/>. It doesn't apply to computer managers.
    /// </summary>
    public static int LevelFor(Cricketer player) =>
        Math.Min(
            LevelForAnybody,
            Rounding.FullStars(
                new[] { Ratings.Batting(player), Ratings.Bowling(player), Ratings.Keeping(player) }.Max()
            )
        );

    public bool IsClosedTo(Club club, Cricketer player) =>
        LevelFor(player) > Reputations.LevelOf(world.Managers[club.ManagerId]);

    /// <summary>Returns why a manager's club can't bid, or an empty string if it can.</summary>
    public string WhyNotBid(Club club, Auction auction)
    {
        bool leads = auction.LeaderId == club.Id;
        long promised = PromisedBy(club) - (leads ? auction.Price : 0);
        var player = world.Cricketers[auction.PlayerId];
        return auction.SellerId == club.Id ? "He is your own player."
            : IsClosedTo(club, player) ? Refusals.LevelTooLow(LevelFor(player))
            : !leads && world.SquadSizes.WhyNotAdd(club) is not "" and var full ? full
            : club.Money < auction.NextBid ? Refusals.TooLittleMoney
            : club.Money - promised < auction.NextBid ? Refusals.ReservedForBids(promised)
            : "";
    }

    /// <param name="amount">Must be the next bid, so that nobody pays more than they have seen when several managers
    /// bid at the same time.</param>
    public void Bid(Club club, Auction auction, long amount)
    {
        if (auction.EndsAt <= world.Now)
            throw new Refusal(Refusals.AuctionIsOver);
        Refusal.ThrowIf(WhyNotBid(club, auction));
        if (amount != auction.NextBid)
            throw new Refusal(
                auction.LeaderId == club.Id
                    ? "You're already the highest bidder."
                    : "Somebody else was faster. Check the new price!"
            );
        EnterBid(auction, club.Id, amount);
        world.Actions.Record(world.Managers[club.ManagerId], Actions.Bid);
        world.AutoBids.PlaceBids(auction);
    }

    /// <summary>Enters a club's bid, and extends the auction if it would end too soon.</summary>
    public void EnterBid(Auction auction, int clubId, long amount)
    {
        int previousLeaderId = auction.LeaderId;
        world.Auctions.Edit(auction).Bids.Add(new() { ClubId = clubId, Amount = amount });
        auction.BidCount++;
        // a bid counts as a view, too
        auction.Views++;
        // the outbid manager gets time to respond. If they are playing a five-over match, the time starts when it ends
        auction.EndsAt = Math.Max(
            auction.EndsAt,
            Math.Max(world.Now, world.FiveOverMatches.BusyUntil(previousLeaderId)) + MinTimeAfterBid
        );
        auction.NextReviewAt = computerTrading.NextReviewAfter(auction);
        world.AuctionNews.Refresh(auction);
        if (previousLeaderId != 0 && previousLeaderId != clubId)
            world.AuctionNews.NotifyOutbid(world.Clubs[previousLeaderId], world.Clubs[clubId], auction);
    }

    void Close(Auction auction)
    {
        End(auction);
        if (world.Cricketers.Find(auction.PlayerId) is not { } player)
            return;
        var seller = world.Clubs.Find(auction.SellerId);
        var winner = world.Clubs.Find(auction.LeaderId);
        world.TransferHistory.RecordSale(player, auction.SellerId, winner?.Id ?? 0, auction.Price);
        if (winner != null)
            Transfer(player, seller, winner, auction);
        else if (seller == null)
            world.Cricketers.Remove(player);
        else if (world.IsHumanClub(seller.Id))
            world.AuctionNews.NotifyUnsold(seller, player);
        else
            computerTrading.ReleaseIfSurplus(player, seller);
    }

    void Transfer(Cricketer player, Club? seller, Club winner, Auction auction)
    {
        long price = auction.Price;
        if (seller != null)
            world.Bank.Pay(seller, auction.Proceeds, MoneyKind.Auction, $"{player.Name} sold to {winner.Name}");
        world.Bank.Pay(winner, -price, MoneyKind.Auction, $"{player.Name} bought");
        world.AuctionNews.NotifySold(player, seller, winner, auction);
        // two human managers could agree on an inflated price to disguise a bargain, so the recorded price is never
        // higher than the market price
        bool isBetweenHumans = seller != null && world.IsHumanClub(seller.Id) && world.IsHumanClub(winner.Id);
        long countedPrice = isBetweenHumans ? Math.Min(price, world.MarketPrices.Of(player)) : price;
        world.Squads.Transfer(player, seller, winner);
        world.MarketPrices.RecordPurchase(player, countedPrice);
        // a human manager's club only gets a replacement if it had to sell one of its last eleven players
        if (seller != null && (!world.IsHumanClub(seller.Id) || world.SquadSizes.LacksPlayers(seller)))
            computerTrading.Replace(player, seller);
        if (!world.IsHumanClub(winner.Id))
        {
            computerTrading.MakeRoomFor(player, winner);
            return;
        }
        var buyer = world.Managers.Edit(world.Managers[winner.ManagerId]);
        buyer.Trade.HasBought = true;
        world.Actions.Record(buyer, Actions.AuctionWon);
    }
}

/// <summary>What a manager has done on the market so far.</summary>
sealed class TradeBook : IManagerData
{
    public bool HasBought;

    /// <summary>
    /// The ID of the auction in which a manager who isn't a member has tried an auto-bid. 0 if the trial is unused, -1
    /// if it was used on another server.
    /// </summary>
    [JsonPropertyName("TriedAutoBidOn")]
    public int AutoBidTrialId;

    /// <summary>The auction of the free trial stays on the other server, but the trial still counts as used.</summary>
    public IManagerData Import(ImportContext context) =>
        new TradeBook { HasBought = HasBought, AutoBidTrialId = AutoBidTrialId == 0 ? 0 : -1 };
}

sealed partial class Manager
{
    public TradeBook Trade = new();
}

sealed partial class World
{
    public Market Market => field ??= Component<Market>();
}
