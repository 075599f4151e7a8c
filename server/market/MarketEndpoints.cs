namespace Vantrel.Server;

/// <summary>The operations for players on sale: searching, bidding, selling and comparing prices.</summary>
sealed class MarketEndpoints : Endpoints
{
    const int AuctionsPerPage = 20;
    const int Similar = 12;

    public MarketEndpoints(World world)
        : base(world)
    {
        Map((int offset, string role) => ApiHelper.GetAuctions(null, offset, 0, role, "", 0)).To(Show);
        Map(ApiHelper.GetAuction).To(Refresh);
        Map(ApiHelper.SubmitBid).To(Bid);
        Map(ApiHelper.SubmitAutoBid).To(StartAutoBid);
        Map(ApiHelper.CancelAutoBid).To(Cancel);
        Map(ApiHelper.StartAuction).To(Sell);
        Map(ApiHelper.ReportCheating).To(Report);
        Map(ApiHelper.GetAuctionTracker).To(Track);
        Map(ApiHelper.GetSquadToCompare)
            .To(manager => new SquadToCompareData { Players = World.SquadFor(manager, ClubOf(manager)) });
        Map(ApiHelper.GetMarketPrices).To(Compare);
        Map(ApiHelper.GetTransferGuru).To((manager, number, _) => Advise(manager, number));
        Map((int id) => ApiHelper.UpdateTransferGuruFilters(id, new())).To(SaveSearch);
        Map(ApiHelper.GetFirstAuctionPlayer).To(ShowFirst);
        Map(ApiHelper.BuyFirstAuctionPlayer)
            .To(
                (manager, id, amount) =>
                    RespondAfter(() => World.FirstAuction.Buy(manager, id, Fields.ParseLong(amount)))
            );
    }

    AuctionListPage Show(Manager manager, int offset, string role)
    {
        World.Popups.Discard(manager, PopupKind.AuctionsUnlocked, PopupKind.FirstLoss, PopupKind.FirstBonus);
        if (World.FirstAuction.Show(manager) is { Count: > 0 } first)
            return new() { IsFirstAuction = true, Auctions = first };
        offset = Math.Max(0, offset);
        if (Call.Query.Group(TransferCriteria.SearchGroup).Count > 0)
        {
            var newCriteria = SavedSearches.Read(Call.Query, TransferCriteria.SearchGroup);
            // the query contains two sort orders: the last one belongs to the criteria, and is the one to use
            newCriteria.SortOrder = Call.Query.Last("sort_skill");
            newCriteria.RegionId = Call.Query.Number("region_id");
            if (!World.IsMember(manager))
                RemoveMemberCriteria(newCriteria, World.SavedSearches.Of(manager));
            World.SavedSearches.Save(manager, newCriteria);
        }
        var club = ClubOf(manager);
        var criteria = World.SavedSearches.Of(manager);
        var found = new AuctionSearcher(World, criteria, role).Find();
        var helping = found.Where(auction => World.MarketTips.Helps(club, auction)).ToHashSet();
        var tip = role == "" && !criteria.IsInUse ? World.MarketTips.Recommend(club, found) : null;
        bool isSorted = criteria.SortOrder != new TransferCriteria().SortOrder;
        // the recommended player comes first, then players the manager has bid for, then players who would make the
        // eleven
        found =
        [
            .. found.OrderByDescending(auction =>
                auction == tip ? 3
                : auction.Bids.Exists(bid => bid.ClubId == club.Id) ? 2
                : !isSorted && helping.Contains(auction) ? 1
                : 0
            ),
        ];
        return new()
        {
            Auctions = [.. found.Skip(offset).Take(AuctionsPerPage).Select(Card)],
            HasMorePlayers = found.Count > offset + AuctionsPerPage,
            IsFirstRecommended = tip != null && offset == 0,
            HelpfulPlayersText = DescribeHelping(helping.Count, found.Count, isSorted),
            Regions = Places.Homes,
            PrimarySkillFilterLabels = Labels(),
            IsFiltered = criteria.IsInUse,
            Criteria = criteria,
            RegionId = criteria.RegionId,
            TraitOptions = [.. Trait.All.Select(trait => trait.CreateCard(level: 1))],
            HidePlayerTraitsFilter = !Reputations.HasUnlocked(manager, Feature.EliteAcademy),
        };

        PlayerAuction Card(Auction auction)
        {
            var card = AuctionCards.Create(auction, manager, World);
            card.WouldPlay = helping.Contains(auction);
            return card;
        }
    }

    static string DescribeHelping(int helping, int all, bool isSorted) =>
        (helping, all) switch
        {
            (_, 0) => "",
            (0, 1) => "He wouldn't get into your eleven",
            (0, _) => "Nobody you can buy would get into your eleven",
            _ => isSorted && helping < all ? $"{helping} of them would get into your eleven" : "",
        };

    /// <summary>
    /// Removes the criteria that only members can set (home region and traits), unless they are already in the saved
    /// search.
    /// </summary>
    static void RemoveMemberCriteria(TransferCriteria criteria, TransferCriteria saved)
    {
        if (criteria.RegionId != saved.RegionId)
            criteria.RegionId = 0;
        if (criteria.TraitTypes != saved.TraitTypes)
            criteria.TraitTypes = "";
    }

    PlayerProfileData ShowFirst(Manager manager, int id)
    {
        if (!World.FirstAuction.Has(manager, id))
            throw new Refusal("He isn't for sale any more.");
        var transfer = World.FirstAuction.CreateCard(id, manager);
        return new()
        {
            Player = transfer.Player,
            Auction = transfer,
            BookmarkId = -1,
        };
    }

    static List<string> Labels() => [.. Enumerable.Range(0, SkillScale.Max + 1).Select(Player.GetLevelName)];

    TransferGuruData Advise(Manager manager, int number)
    {
        RequireMembership(manager);
        var criteria = World.SavedSearches.Of(manager, 1 + Math.Clamp(number, 0, SavedSearches.GuruSearches - 1));
        return new()
        {
            Criteria = criteria,
            PrimarySkillFilterLabels = Labels(),
            Auctions = new AuctionSearcher(World, criteria)
                .Find()
                .ConvertAll(auction => AuctionCards.Create(auction, manager, World)),
        };
    }

    TransferGuruData SaveSearch(Manager manager, int id)
    {
        RequireMembership(manager);
        if (id is < 1 or > SavedSearches.GuruSearches)
            throw new Refusal("There is no such search.");
        World.SavedSearches.Save(manager, SavedSearches.Read(Call.Form, TransferCriteria.SaveGroup), id);
        return new();
    }

    (Cricketer, Auction) Find(int playerId)
    {
        var player = FindPlayer(playerId);
        return (player, World.Market.Of(player) ?? throw new Refusal(Refusals.AuctionIsOver));
    }

    AuctionUpdateData Refresh(Manager manager, int playerId)
    {
        // the manager sees the new price now, so the notice about it is no longer needed
        World.Notices.Withdraw(manager, PageNames.AuctionPopup, playerId);
        if (World.Cricketers.Find(playerId) is not { } player || World.Market.Of(player) is not { } auction)
        {
            var winner = World.Clubs.Find(World.SalesOfPlayer[playerId].LastOrDefault()?.ToClubId ?? 0);
            var bid = new Bid { Team = winner == null ? new() : TeamCards.Create(winner, World) };
            return new()
            {
                IsOver = true,
                Auction = new() { CurrentBid = bid, IsManagerLeading = winner?.Id == manager.ClubId },
            };
        }
        return new()
        {
            Auction = AuctionCards.Create(auction, manager, World),
            AutoBid = AuctionCards.Create(World.AutoBids.Of(ClubOf(manager), auction)),
        };
    }

    ApiResponse Bid(Manager manager, int playerId, string amount)
    {
        var (player, auction) = Find(playerId);
        World.Market.Bid(ClubOf(manager), auction, Fields.ParseLong(amount));
        return new()
        {
            Message =
                auction.LeaderId == manager.ClubId
                    ? $"You're in the lead for {player.Name}."
                    : "Somebody's assistant outbid you at once.",
        };
    }

    ApiResponse StartAutoBid(Manager manager, int playerId, long limit, bool sparesSeller, bool onlyAtTheEnd)
    {
        var (_, auction) = Find(playerId);
        bool isTrial = AutoBids.CanTry(manager, auction);
        if (!isTrial)
            RequireMembership(manager);
        World.AutoBids.Begin(ClubOf(manager), auction, new() { MaxAmount = limit, OnlyAtTheEnd = onlyAtTheEnd });
        if (isTrial && !World.IsMember(manager))
            World.Managers.Edit(manager).Trade.AutoBidTrialId = auction.Id;
        bool isBeaten = auction.LeaderId != manager.ClubId && !World.AutoBids.WillBidMore(ClubOf(manager), auction);
        return new()
        {
            Message =
                isBeaten ? "Somebody's assistant can go higher. Vessi has reached your limit."
                : onlyAtTheEnd ? "Vessi will bid at the end."
                : "Vessi is bidding for you.",
        };
    }

    ApiResponse Cancel(Manager manager, int id)
    {
        if (World.AutoBidOrders.Find(id) is { } offer && offer.ClubId == manager.ClubId)
            World.AutoBidOrders.Remove(offer);
        return new() { Message = "Vessi has stopped bidding." };
    }

    ApiResponse Sell(Manager manager, int playerId, long price, int hours)
    {
        var player = FindOwnPlayer(manager, playerId);
        World.Market.Sell(ClubOf(manager), player, price, hours);
        return new() { Message = $"{player.Name} is now for sale." };
    }

    AuctionUpdateData Report(Manager manager, int playerId)
    {
        World.SuspiciousTransfers.Report(manager, Find(playerId).Item2);
        return new() { Message = "Thank you. Whoever runs this server can look into it." };
    }

    /// <summary>
    /// Lists the auctions of the manager's own players, the auctions in which the manager has bid, and the auctions of
    /// bookmarked players. Managers who aren't members see only one of the auctions in which they have bid.
    /// </summary>
    AuctionTrackerData Track(Manager manager)
    {
        var bookmarked = World
            .SavedBookmarksOf[manager.Id]
            .Where(kept => kept.Kind == "Player")
            .SelectMany(kept => World.AuctionsOfPlayer[kept.ThingId]);
        var club = ClubOf(manager);
        var led = List(World.AuctionsLedBy[club.Id]);
        var outbid = List(World.Auctions.Where(auction => AuctionCards.WasOutbid(auction, club)));
        bool isMember = World.IsMember(manager);
        return new()
        {
            WinningAuctions = isMember ? led : [.. led.TakeLast(1)],
            OutbidAuctions = isMember ? outbid : [.. outbid.TakeLast(led.Count == 0 ? 1 : 0)],
            HasHiddenBids = !isMember && led.Count + outbid.Count > 1,
            BookmarkedAuctions = List(bookmarked),
            OwnAuctions = List(World.AuctionsOf[manager.ClubId]),
        };

        List<TrackedAuction> List(IEnumerable<Auction> auctions) =>
            [
                .. from auction in auctions
                where World.Cricketers.Find(auction.PlayerId) != null
                orderby auction.EndsAt
                select new TrackedAuction
                {
                    Player = World.CardFor(manager, World.Cricketers[auction.PlayerId]),
                    Seller = AuctionCards.SellerOf(auction, World),
                    CurrentBid = auction.Highest?.Amount ?? 0,
                    Deadline = World.Clock.UnixOf(auction.EndsAt),
                    TimeLeft = World.Clock.SecondsTo(auction.EndsAt),
                },
            ];
    }

    /// <summary>
    /// Lists the prices paid for the most similar players, and the asking prices of similar players whom nobody bought.
    /// The difference between two players is measured in years of age: a tenth of the skill index counts as one year,
    /// and so do four skill levels. Players who differ by more than ten years are left out.
    /// </summary>
    MarketResearchPlayerData Compare(Manager manager, int playerId)
    {
        RequireMembership(manager);
        var player = FindPlayer(playerId);
        int index = Ratings.SkillIndex(player);
        int age = PlayerCards.AgeInDays(player, World.Now);
        var levels = Sale.LevelsOf(player);
        var similar = (
            from sale in World.Sales
            where sale.PlayerId != playerId
            let years = 10f * Math.Abs(sale.SkillIndex - index) / Math.Max(1, index)
                + (float)Math.Abs(sale.Age - age) / Player.DaysAYear
                + sale.Levels.Zip(levels, (one, other) => Math.Abs(one - other)).Sum() / 4f
            where years <= 10
            orderby years
            select sale
        ).ToList();
        return new()
        {
            Player = World.CardFor(manager, player),
            SoldPrices = [.. similar.Where(sale => sale.ToClubId != 0).Take(Similar).Select(CreateCard)],
            UnsoldPrices = [.. similar.Where(sale => sale.ToClubId == 0).Take(Similar).Select(CreateCard)],
        };
    }

    static PlayerMarketPrice CreateCard(Sale sale) =>
        new()
        {
            SkillIndex = sale.SkillIndex,
            Amount = sale.Amount,
            AgeText = new Player { Age = sale.Age }.GetDisplayAgeShortForm(),
            BattingSeam = Player.GetLevelName(sale.Levels[0]),
            BattingSpin = Player.GetLevelName(sale.Levels[1]),
            BowlingMain = Player.GetLevelName(sale.Levels[2]),
            BowlingVariation = Player.GetLevelName(sale.Levels[3]),
            Fielding = Player.GetLevelName(sale.Levels[4]),
            WicketKeeping = Player.GetLevelName(sale.Levels[5]),
        };
}
