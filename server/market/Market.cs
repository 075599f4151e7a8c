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

    public long Due
    {
        get
        {
            long due = world.Calendar.NextMarketRound;
            foreach (var auction in world.Auctions)
                due = Math.Min(due, Math.Min(auction.EndsAt, auction.NextReviewAt));
            return due;
        }
    }

    public void Run()
    {
        // worlds stored by earlier versions may have retired players on sale
        world
            .Auctions.Where(auction => auction.EndsAt <= world.Now || world.Cricketers.Find(auction.PlayerId) == null)
            .ForEachGuarded(Close, CallOff);
        world.Auctions.Where(auction => auction.NextReviewAt <= world.Now).ForEachGuarded(ConsiderBids, EndReviews);
        if (world.Calendar.NextMarketRound > world.Now)
            return;
        world.Calendars.Edit(world.Calendar).NextMarketRound = world.Now + Round;
        world.Steps.Run(this, computerTrading.OfferPlayers);
    }

    void ConsiderBids(Auction auction)
    {
        world.AutoBids.PlaceBids(auction);
        var computerBid = computerTrading.BidFor(auction);
        if (computerBid is var (club, amount))
        {
            EnterBid(auction, club.Id, amount);
            world.AutoBids.PlaceBids(auction);
        }
        world.Auctions.Edit(auction).NextReviewAt = computerTrading.NextReviewOf(auction);
    }

    /// <summary>Leaves an auction to the managers who bid by themselves, because something went wrong.</summary>
    void EndReviews(Auction auction) => world.Auctions.Edit(auction).NextReviewAt = auction.EndsAt;

    /// <summary>Calls off the auction of a player who leaves the game.</summary>
    public void Withdraw(Cricketer player)
    {
        if (AuctionOf(player) is { } auction)
            CallOff(auction);
    }

    /// <summary>
    /// Ends an auction without a sale, because the player is gone or something went wrong. Nobody pays.
    /// </summary>
    void CallOff(Auction auction) => auction.Guard(CallOffAndNotify, world.Auctions.Remove);

    void CallOffAndNotify(Auction auction)
    {
        Remove(auction);
        world.AuctionNews.NotifyCalledOff(auction);
        bool isFreeAgent = auction.SellerId == Auction.NoSeller;
        if (isFreeAgent && world.Cricketers.Find(auction.PlayerId) is { } player)
            world.Cricketers.Remove(player);
    }

    /// <summary>Removes an auction with its auto-bids and notices, and updates the pages that show it.</summary>
    void Remove(Auction auction)
    {
        foreach (var order in world.AutoBidOrdersFor[auction.Id])
            world.AutoBidOrders.Remove(order);
        world.Auctions.Remove(auction);
        world.AuctionNews.Refresh(auction);
        world.MarketTips.RemoveNotices(auction);
    }

    public Auction? AuctionOf(Cricketer player) => world.AuctionsOfPlayer[player.Id].FirstOrDefault();

    /// <summary>The total of a club's leading bids, which it may have to pay.</summary>
    public long PromisedBy(Club club) => world.AuctionsLedBy[club.Id].Sum(auction => auction.Price);

    /// <summary>Whether a computer club is likely to bid for a player.</summary>
    public bool IsInDemand(Cricketer player) => computerTrading.IsInDemand(player);

    /// <summary>The number of players that a club has put up for sale this season.</summary>
    public int CountSalesThisSeason(Club club) => club.Sales.Season == world.Calendar.Season ? club.Sales.Count : 0;

    /// <summary>Puts a player up for sale.</summary>
    /// <param name="hours">How long the auction lasts: see <see cref="Durations"/>.</param>
    public void Sell(Club club, Cricketer player, long price, int hours)
    {
        world.Loans.EnsureNotOnLoan(player);
        if (AuctionOf(player) != null)
            throw new Refusal("He is already for sale.");
        int index = Array.FindIndex(Durations, duration => duration.Hours == hours);
        if (index < 0)
            throw new Refusal("Choose how long the auction lasts.");
        Refusal.ThrowIf(Refusals.WhyNotSellFor(price, Ratings.Worth(player, world.Now)));
        Refusal.ThrowIf(WhyNotSell(club));
        var auction = computerTrading.CreateAuction(player, price, hours * WorldClock.Hour, Durations[index].Fee);
        world.AuctionNews.Refresh(auction);
        world.Clubs.Edit(club).Sales = new() { Season = world.Calendar.Season, Count = CountSalesThisSeason(club) + 1 };
    }

    /// <summary>
    /// Returns why a club can't put players up for sale, or an empty string if it can. A club may go below the
    /// minimum squad size until its sales cover its debt: see <see cref="Transfer"/>.
    /// </summary>
    public string WhyNotSell(Club club)
    {
        long expectedMoney = club.Money + world.AuctionsOf[club.Id].Sum(ProceedsOf);
        bool mustSell = expectedMoney < 0;
        string whyNotSparePlayer = mustSell ? "" : world.SquadSizes.WhyNotSparePlayer(club);
        if (whyNotSparePlayer != "")
            return whyNotSparePlayer;
        return CountSalesThisSeason(club) >= ClubRules.MaxSalesPerSeason
            ? $"You've put {ClubRules.MaxSalesPerSeason} players up for sale, the limit for a season."
            : "";
    }

    /// <summary>Refuses changes to a player who is on sale, because the buyer must get the player as shown.</summary>
    public void EnsureNotOnSale(Cricketer player)
    {
        if (AuctionOf(player) != null)
            throw new Refusal("He is for sale. Wait until his auction ends!");
    }

    /// <summary>
    /// The manager level that is needed to buy a player: the player's number of stars, up to
    /// <see cref="LevelForAnybody"/>. It doesn't apply to computer managers.
    /// </summary>
    public static int LevelFor(Cricketer player)
    {
        float stars = Math.Max(Ratings.Best(player), Ratings.Keeping(player));
        return Math.Min(LevelForAnybody, Rounding.ToFullStars(stars));
    }

    public bool IsClosedTo(Club club, Cricketer player) =>
        LevelFor(player) > Reputations.LevelOf(world.Managers[club.ManagerId]);

    /// <summary>Returns why a manager's club can't bid, or an empty string if it can.</summary>
    public string WhyNotBid(Club club, Auction auction)
    {
        var player = world.Cricketers[auction.PlayerId];
        if (auction.SellerId == club.Id)
            return "He is your own player.";
        if (IsClosedTo(club, player))
            return Refusals.LevelTooLow(LevelFor(player));
        // a place in the squad and the money for the highest bid are already reserved
        bool isLeading = auction.LeaderId == club.Id;
        string whyNotAdd = isLeading ? "" : world.SquadSizes.WhyNotAdd(club);
        if (whyNotAdd != "")
            return whyNotAdd;
        if (club.Money < auction.NextBid)
            return Refusals.TooLittleMoney;
        long promisedElsewhere = PromisedBy(club) - (isLeading ? auction.Price : 0);
        return club.Money - promisedElsewhere < auction.NextBid ? Refusals.ReservedForBids(promisedElsewhere) : "";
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
        long canRespondFrom = Math.Max(world.Now, world.FiveOverMatches.BusyUntil(previousLeaderId));
        auction.EndsAt = Math.Max(auction.EndsAt, canRespondFrom + MinTimeAfterBid);
        auction.NextReviewAt = computerTrading.NextReviewOf(auction);
        world.AuctionNews.Refresh(auction);
        if (previousLeaderId != 0 && previousLeaderId != clubId)
            world.AuctionNews.NotifyOutbid(world.Clubs[previousLeaderId], world.Clubs[clubId], auction);
    }

    /// <summary>Ends an auction whose time is up. If there is a highest bidder, they get the player.</summary>
    void Close(Auction auction)
    {
        Remove(auction);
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

    /// <summary>The part of the price that the seller gets. The agent keeps the rest.</summary>
    public long ProceedsOf(Auction auction)
    {
        long price = IsOverpaid(auction) ? MaxFairPriceOf(auction) : auction.Price;
        return price - price * auction.Fee / 100;
    }

    /// <summary>
    /// Whether a human manager pays another one far more than the player is worth. The seller doesn't get the
    /// difference. Otherwise, somebody could found more and more clubs, and let them spend all their money on weak
    /// players of their first one.
    /// </summary>
    bool IsOverpaid(Auction auction) =>
        auction.Price > MaxFairPriceOf(auction) && IsBetweenHumans(auction.SellerId, auction.LeaderId);

    /// <summary>
    /// The highest price that two managers who really need the player might agree on: half as much again as the highest
    /// bid of any computer manager.
    /// </summary>
    static long MaxFairPriceOf(Auction auction) => auction.Estimate * 3 / 2;

    /// <param name="sellerId">0 if the player had no club.</param>
    /// <param name="buyerId">0 if nobody has bid.</param>
    bool IsBetweenHumans(int sellerId, int buyerId) =>
        sellerId != 0 && buyerId != 0 && world.IsHumanClub(sellerId) && world.IsHumanClub(buyerId);

    /// <summary>Moves a player to the club that has won his auction, which pays the price.</summary>
    void Transfer(Cricketer player, Club? seller, Club winner, Auction auction)
    {
        if (seller != null)
            world.Bank.Pay(seller, ProceedsOf(auction), MoneyKind.Auction, $"{player.Name} sold to {winner.Name}");
        world.Bank.Pay(winner, -auction.Price, MoneyKind.Auction, $"{player.Name} bought");
        world.AuctionNews.NotifySold(player, seller, winner, auction);
        // must be known before he changes clubs, because the market price depends on his matches for the seller
        long recordedPrice = RecordedPriceOf(player, auction);
        world.Squads.Transfer(player, seller, winner);
        world.MarketPrices.RecordPurchase(player, recordedPrice);
        if (seller != null && MayReplaceSold(seller))
            computerTrading.ReplaceIfNeeded(player, seller);
        if (world.IsHumanClub(winner.Id))
            RecordPurchaseBy(world.ManagerOf(winner.Id));
        else
            computerTrading.MakeRoomFor(player, winner);
    }

    /// <summary>
    /// Whether a club can get a youngster in place of a player whom it has sold. A human manager's club only gets one if
    /// it had to sell one of its last eleven players.
    /// </summary>
    bool MayReplaceSold(Club seller) => !world.IsHumanClub(seller.Id) || world.SquadSizes.LacksPlayers(seller);

    /// <summary>
    /// The price from which other clubs judge whether a player was a bargain. Two human managers could agree on an
    /// inflated price to disguise one, so between them it is never higher than the market price.
    /// </summary>
    long RecordedPriceOf(Cricketer player, Auction auction) =>
        IsBetweenHumans(auction.SellerId, auction.LeaderId)
            ? Math.Min(auction.Price, world.MarketPrices.PriceOf(player))
            : auction.Price;

    void RecordPurchaseBy(Manager buyer)
    {
        world.Managers.Edit(buyer).Trade.HasBought = true;
        world.Actions.Record(buyer, Actions.AuctionWon);
    }
}

/// <summary>A manager's record on the market.</summary>
sealed class TradeBook : IManagerData
{
    /// <summary>Values of <see cref="AutoBidTrialId"/> that aren't the ID of an auction on this server.</summary>
    public const int NoTrial = 0;
    const int TriedElsewhere = -1;

    public bool HasBought;

    /// <summary>
    /// The ID of the auction in which a manager who isn't a member has tried an auto-bid, <see cref="NoTrial"/>, or
    /// <see cref="TriedElsewhere"/> if the trial was used on another server.
    /// </summary>
    [JsonPropertyName("TriedAutoBidOn")]
    public int AutoBidTrialId;

    /// <summary>The auction of the free trial stays on the other server, but the trial still counts as used.</summary>
    public IManagerData Import(ImportContext context) =>
        new TradeBook { HasBought = HasBought, AutoBidTrialId = AutoBidTrialId == NoTrial ? NoTrial : TriedElsewhere };
}

sealed partial class Manager
{
    public TradeBook Trade = new();
}

sealed partial class World
{
    public Market Market => field ??= Component<Market>();
}
