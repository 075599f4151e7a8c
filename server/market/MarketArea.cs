namespace Vantrel.Server;

/// <summary>Players on sale: looking for them, and bidding.</summary>
sealed class MarketArea : Area
{
    const int Piece = 20, Similar = 12;

    public MarketArea(World world) : base(world)
    {
        On(() => ApiHelper.AuctionCenter(null, 0, 0, "", "", 0), Show);
        On<int>(ApiHelper.RefreshActiveTransfer, Refresh);
        On<int, string>(ApiHelper.SubmitBid, Bid);
        On(ApiHelper.SubmitAutoBid, BidByItself);
        On<int>(ApiHelper.CancelAutoBid, Cancel);
        On(ApiHelper.SubmitSell, Sell);
        On(ApiHelper.AuctionTracker, Track);
        On(ApiHelper.AuctionMySquad, manager => new AuctionMySquadList { PlayersData = World.SquadOf(Own(manager)) });
        On<int>(ApiHelper.GetPlayerMarketPriceData, Compare);
    }

    Club Own(Manager manager) => World.Clubs[manager.ClubId];

    AuctionListPage Show(Manager manager)
    {
        var found = new Search(World, Call.Query).Find();
        int offset = Math.Max(0, Call.Query.Number("offset"));
        return new()
        {
            Transfers = [.. found.Skip(offset).Take(Piece).Select(auction => World.Market.Write(auction, manager))],
            HasMorePlayers = found.Count > offset + Piece,
            Regions = [.. Places.Country(Own(manager).CountryId).Regions.Select(region => new RegionData { Id = region.Id, Name = region.Name })],
            PrimarySkillFilterLabels = [.. Enumerable.Range(0, SkillScale.Top + 1).Select(Player.GetSkillName)],
            TransferFilterApplied = Call.Query.Group("filters").Count > 0,
            HidePlayerTraitsFilter = true,
        };
    }

    (Cricketer, Auction) Find(int playerId)
    {
        var player = World.Cricketers.Find(playerId) ?? throw new Refusal("He has left the game.");
        return (player, World.Market.Of(player) ?? throw new Refusal("This auction is over."));
    }

    ActiveTransferData Refresh(Manager manager, int playerId)
    {
        if (World.Cricketers.Find(playerId) is not { } player || World.Market.Of(player) is not { } auction) return new() { Transferred = true };
        return new() { ActiveTransfer = World.Market.Write(auction, manager), ActiveAutoBid = Write(World.Market.OfferOf(Own(manager), auction)) };
    }

    ResponseDataModel Bid(Manager manager, int playerId, string amount)
    {
        var (player, auction) = Find(playerId);
        World.Market.Bid(Own(manager), auction, Fields.NumberIn(amount));
        return new() { Message = auction.Highest?.ClubId == manager.ClubId ? $"You lead for {player.Name}." : "Somebody's assistant has answered at once." };
    }

    ResponseDataModel BidByItself(Manager manager)
    {
        if (manager.MemberUntil <= World.Clock.Unix) throw new Refusal("Only Corvalants have an assistant who bids.");
        var (_, auction) = Find(Call.Form.Number("player_id"));
        World.Market.BidUpTo(Own(manager), auction, new()
        {
            Most = Call.Form.Number("AutoBid[amount]"), OnlyAtTheEnd = Call.Form.Flag("AutoBid[delayed_start]"),
        });
        return new() { Message = "Vessi bids for you now." };
    }

    ResponseDataModel Cancel(Manager manager, int id)
    {
        if (World.StandingOffers.Find(id) is { } offer && offer.ClubId == manager.ClubId) World.StandingOffers.Remove(offer);
        return new() { Message = "Vessi has stopped bidding." };
    }

    static AutoBid Write(StandingOffer? offer) =>
        offer == null ? new() : new() { Id = offer.Id, Amount = offer.Most, DelayedStart = offer.OnlyAtTheEnd };

    ResponseDataModel Sell(Manager manager)
    {
        var player = World.Cricketers.Find(Call.Form.Number("player_id")) ?? throw new Refusal("He has left the game.");
        World.Market.Sell(Own(manager), player, Call.Form.Number("selling_price"), Call.Form.Number("duration_hrs"));
        return new() { Message = $"{player.Name} is on sale now." };
    }

    AuctionTrackerData Track(Manager manager)
    {
        var marked = World.KeptBookmarks.Where(kept => kept.ManagerId == manager.Id && kept.Kind == "Player").Select(kept => kept.ThingId).ToHashSet();
        return new()
        {
            ActiveBidTransfers = List(auction => auction.Highest?.ClubId == manager.ClubId),
            RaisedBidTransfers = List(auction => auction.Highest?.ClubId != manager.ClubId && auction.Bids.Exists(bid => bid.ClubId == manager.ClubId)),
            BookmarkedAuctionPlayersData = List(auction => marked.Contains(auction.PlayerId)),
            ActiveSalesTransfers = List(auction => auction.SellerId == manager.ClubId),
        };

        List<ActiveTransfer> List(Func<Auction, bool> wanted) =>
        [
            .. from auction in World.Auctions.Where(wanted)
               where World.Cricketers.Find(auction.PlayerId) != null
               orderby auction.EndsAt
               select new ActiveTransfer
               {
                   Player = World.CardOf(World.Cricketers[auction.PlayerId]), Team = World.Market.SellerOf(auction),
                   CurrentBid = auction.Highest?.Amount ?? 0, Deadline = World.Clock.UnixOf(auction.EndsAt),
               },
        ];
    }

    /// <summary>What was paid, or asked in vain, for those whose skill is nearest.</summary>
    MarketResearchPlayerData Compare(Manager manager, int playerId)
    {
        var player = World.Cricketers.Find(playerId) ?? throw new Refusal("He has left the game.");
        int index = Ratings.SkillIndex(player);
        var nearest = World.Sales.Where(sale => sale.PlayerId != playerId).OrderBy(sale => Math.Abs(sale.SkillIndex - index)).ToList();
        return new()
        {
            Player = World.CardOf(player),
            ComparativeResultsData = [.. nearest.Where(sale => sale.ToClubId != 0).Take(Similar).Select(Write)],
            UnsoldComparativeResultsData = [.. nearest.Where(sale => sale.ToClubId == 0).Take(Similar).Select(Write)],
        };
    }

    static PlayerMarketPrice Write(Sale sale) => new()
    {
        Tsi = sale.SkillIndex, Amount = sale.Amount, Age = new Player { Age = sale.Age }.GetDisplayAgeShortForm(),
        BattingSeam = Player.GetSkillName(sale.Levels[0]), BattingSpin = Player.GetSkillName(sale.Levels[1]), BowlingMain = Player.GetSkillName(sale.Levels[2]),
        BowlingVariation = Player.GetSkillName(sale.Levels[3]), Fielding = Player.GetSkillName(sale.Levels[4]), WicketKeeper = Player.GetSkillName(sale.Levels[5]),
    };
}
