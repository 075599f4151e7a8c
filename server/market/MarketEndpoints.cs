namespace Vantrel.Server;

/// <summary>The operations for players on sale: searching, bidding, selling and comparing prices.</summary>
sealed class MarketEndpoints : Endpoints
{
    const int AuctionsPerPage = 20;
    const int MaxComparedPrices = 12;

    /// <summary>Players who differ by more than this many years aren't compared: see <see cref="ComparePrices"/>.</summary>
    const int MaxDifference = 10;

    const int NoBookmark = -1;

    public MarketEndpoints(World world)
        : base(world)
    {
        Map((int offset, string role) => ApiHelper.GetAuctions(null, offset, 0, role, "", 0)).To(OpenMarket);
        Map(ApiHelper.GetAuction).To(RefreshAuction);
        Map(ApiHelper.SubmitBid).To(Bid);
        Map(ApiHelper.SubmitAutoBid).To(StartAutoBid);
        Map(ApiHelper.CancelAutoBid).To(CancelAutoBid);
        Map(ApiHelper.StartAuction).To(Sell);
        Map(ApiHelper.ReportCheating).To(ReportCheating);
        Map(ApiHelper.GetAuctionTracker).To(ShowTracker);
        Map(ApiHelper.GetSquadToCompare)
            .To(manager => new SquadToCompareData { Players = World.SquadFor(manager, ClubOf(manager)) });
        Map(ApiHelper.GetMarketPrices).To(ComparePrices);
        Map(ApiHelper.GetTransferGuru).To((manager, number, _) => ShowGuru(manager, number));
        Map((int id) => ApiHelper.UpdateTransferGuruFilters(id, new())).To(SaveGuruSearch);
        Map(ApiHelper.GetFirstAuctionPlayer).To(ShowFirstAuction);
        Map(ApiHelper.BuyFirstAuctionPlayer)
            .To(
                (manager, id, amount) =>
                    RespondAfter(() => World.FirstAuction.Buy(manager, id, Fields.ParseLong(amount)))
            );
    }

    /// <summary>Lists the players on sale. New managers first get a few players whom nobody else can buy.</summary>
    AuctionListPage OpenMarket(Manager manager, int offset, string role)
    {
        // these popups suggest a visit to the market
        World.Popups.Discard(manager, PopupKind.AuctionsUnlocked, PopupKind.FirstLoss, PopupKind.FirstBonus);
        var firstAuctions = World.FirstAuction.AuctionsFor(manager);
        if (firstAuctions.Count > 0)
            return new() { IsFirstAuction = true, Auctions = firstAuctions };
        bool isNewSearch = Call.Query.ReadGroup(TransferCriteria.SearchGroup).Count > 0;
        if (isNewSearch)
            SaveSearch(manager);
        return ListAuctions(manager, Math.Max(0, offset), role);
    }

    /// <summary>Lists the auctions that match the manager's latest search.</summary>
    /// <param name="offset">The number of auctions on earlier pages of the list.</param>
    /// <param name="role">Empty for all roles.</param>
    AuctionListPage ListAuctions(Manager manager, int offset, string role)
    {
        var club = ClubOf(manager);
        var criteria = World.SavedSearches.CriteriaOf(manager);
        var found = new AuctionSearcher(World, criteria, role).Find();
        var helpful = found.Where(auction => World.MarketTips.Helps(club, auction)).ToHashSet();
        // managers who are looking for a certain kind of player get no recommendation
        bool isFiltered = role != "" || criteria.IsInUse;
        var recommended = isFiltered ? null : World.MarketTips.Recommend(club, found);
        bool isSorted = criteria.SortOrder != new TransferCriteria().SortOrder;
        var auctions = found.OrderByDescending(PriorityOf).Skip(offset).Take(AuctionsPerPage);
        var page = new AuctionListPage
        {
            Auctions = [.. auctions.Select(CreateCard)],
            HasMorePlayers = found.Count > offset + AuctionsPerPage,
            IsFirstRecommended = recommended != null && offset == 0,
            HelpfulPlayersText = DescribeHelpful(helpful.Count, found.Count, isSorted),
        };
        AddFilters(page, criteria, manager);
        return page;

        // the recommended player comes first, then players the manager has bid for, then players who would make the
        // eleven
        int PriorityOf(Auction auction)
        {
            if (auction == recommended)
                return 3;
            if (auction.Bids.Exists(bid => bid.ClubId == club.Id))
                return 2;
            return !isSorted && helpful.Contains(auction) ? 1 : 0;
        }

        PlayerAuction CreateCard(Auction auction)
        {
            var card = AuctionCards.Create(auction, manager, World);
            card.WouldPlay = helpful.Contains(auction);
            return card;
        }
    }

    /// <summary>Adds the criteria of the latest search, and the options for the next one.</summary>
    static void AddFilters(AuctionListPage page, TransferCriteria criteria, Manager manager)
    {
        page.IsFiltered = criteria.IsInUse;
        page.Criteria = criteria;
        page.RegionId = criteria.RegionId;
        page.Regions = Places.Homes;
        page.PrimarySkillFilterLabels = SkillLevelNames();
        page.TraitOptions = [.. Trait.All.Select(trait => trait.CreateCard(level: 1))];
        page.HidePlayerTraitsFilter = !Reputations.HasUnlocked(manager, Feature.EliteAcademy);
    }

    /// <summary>Saves the criteria in the request as the manager's latest search.</summary>
    void SaveSearch(Manager manager)
    {
        var criteria = SavedSearches.Read(Call.Query, TransferCriteria.SearchGroup);
        // the query contains two sort orders: the last one belongs to the criteria, and is the one to use
        criteria.SortOrder = Call.Query.ReadLast("sort_skill");
        criteria.RegionId = Call.Query.ReadNumber("region_id");
        if (!World.IsMember(manager))
            RemoveMemberCriteria(criteria, World.SavedSearches.CriteriaOf(manager));
        World.SavedSearches.Save(manager, criteria);
    }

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

    /// <summary>Says how many of the players found would get into the eleven, unless the list shows it anyway.</summary>
    static string DescribeHelpful(int helpfulCount, int foundCount, bool isSorted)
    {
        if (foundCount == 0)
            return "";
        if (helpfulCount == 0)
            return "Nobody else you can buy here would get into your eleven";
        return isSorted && helpfulCount < foundCount ? $"{helpfulCount} of them would get into your eleven" : "";
    }

    PlayerProfileData ShowFirstAuction(Manager manager, int playerId)
    {
        if (!World.FirstAuction.IsOffered(playerId, manager))
            throw new Refusal("He isn't for sale any more.");
        var auction = World.FirstAuction.CreateCard(playerId, manager);
        return new()
        {
            Player = auction.Player,
            Auction = auction,
            BookmarkId = NoBookmark,
        };
    }

    static List<string> SkillLevelNames() => [.. Enumerable.Range(0, SkillScale.Max + 1).Select(Player.GetLevelName)];

    /// <param name="index">The index of one of the transfer guru's searches, from 0.</param>
    TransferGuruData ShowGuru(Manager manager, int index)
    {
        RequireMembership(manager);
        int number = 1 + Math.Clamp(index, 0, SavedSearches.GuruSearches - 1);
        var criteria = World.SavedSearches.CriteriaOf(manager, number);
        var auctions = new AuctionSearcher(World, criteria).Find();
        return new()
        {
            Criteria = criteria,
            PrimarySkillFilterLabels = SkillLevelNames(),
            Auctions = auctions.ConvertAll(auction => AuctionCards.Create(auction, manager, World)),
        };
    }

    TransferGuruData SaveGuruSearch(Manager manager, int number)
    {
        RequireMembership(manager);
        if (number is < 1 or > SavedSearches.GuruSearches)
            throw new Refusal("There is no such search.");
        World.SavedSearches.Save(manager, SavedSearches.Read(Call.Form, TransferCriteria.SaveGroup), number);
        return new();
    }

    Auction FindAuction(Cricketer player) =>
        World.Market.AuctionOf(player) ?? throw new Refusal(Refusals.AuctionIsOver);

    /// <summary>Returns the present state of an auction or, if it is over, who has won it.</summary>
    AuctionUpdateData RefreshAuction(Manager manager, int playerId)
    {
        // the manager sees the new price now, so the notice about it is no longer needed
        World.Notices.Withdraw(manager, PageNames.AuctionPopup, playerId);
        if (World.Cricketers.Find(playerId) is not { } player || World.Market.AuctionOf(player) is not { } auction)
            return ShowResult(manager, playerId);
        return new()
        {
            Auction = AuctionCards.Create(auction, manager, World),
            AutoBid = AuctionCards.CreateAutoBid(World.AutoBids.OrderOf(ClubOf(manager), auction)),
        };
    }

    /// <summary>Says who has won the latest auction of a player.</summary>
    AuctionUpdateData ShowResult(Manager manager, int playerId)
    {
        var sale = World.SalesOfPlayer[playerId].LastOrDefault();
        var winner = World.Clubs.Find(sale?.ToClubId ?? 0);
        return new()
        {
            IsOver = true,
            Auction = new()
            {
                CurrentBid = new() { Team = winner == null ? new() : TeamCards.Create(winner, World) },
                IsManagerLeading = winner?.Id == manager.ClubId,
            },
        };
    }

    ApiResponse Bid(Manager manager, int playerId, string amount)
    {
        var player = FindPlayer(playerId);
        var auction = FindAuction(player);
        World.Market.Bid(ClubOf(manager), auction, Fields.ParseLong(amount));
        bool isLeading = auction.LeaderId == manager.ClubId;
        return new()
        {
            Message = isLeading ? $"You're in the lead for {player.Name}." : "Somebody's assistant outbid you at once.",
        };
    }

    /// <summary>
    /// Tells Vessi, the manager's assistant, to bid up to a limit. Managers who aren't members can try this in a single
    /// auction.
    /// </summary>
    /// <param name="sparesSeller">Whether not to outbid the seller. Part of the request, but without effect, because
    /// sellers can't bid for their own players.</param>
    ApiResponse StartAutoBid(Manager manager, int playerId, long limit, bool sparesSeller, bool onlyAtTheEnd)
    {
        var club = ClubOf(manager);
        var auction = FindAuction(FindPlayer(playerId));
        bool isTrial = AutoBids.CanTry(manager, auction);
        if (!isTrial)
            RequireMembership(manager);
        var order = new AutoBidOrder { MaxAmount = limit, OnlyAtTheEnd = onlyAtTheEnd };
        World.AutoBids.Begin(club, auction, order);
        if (isTrial && !World.IsMember(manager))
            World.Managers.Edit(manager).Trade.AutoBidTrialId = auction.Id;
        bool isBeaten = auction.LeaderId != club.Id && !World.AutoBids.WillBidMore(club, auction);
        if (isBeaten)
            return new() { Message = "Somebody's assistant can go higher. Vessi has reached your limit." };
        bool isWaiting = World.AutoBids.IsTooEarly(order, auction);
        return new() { Message = isWaiting ? "Vessi will bid at the end." : "Vessi is bidding for you." };
    }

    ApiResponse CancelAutoBid(Manager manager, int id)
    {
        if (World.AutoBidOrders.Find(id) is { } order && order.ClubId == manager.ClubId)
            World.AutoBidOrders.Remove(order);
        return new() { Message = "Vessi has stopped bidding." };
    }

    ApiResponse Sell(Manager manager, int playerId, long price, int hours)
    {
        var player = FindOwnPlayer(manager, playerId);
        World.Market.Sell(ClubOf(manager), player, price, hours);
        return new() { Message = $"{player.Name} is now for sale." };
    }

    AuctionUpdateData ReportCheating(Manager manager, int playerId)
    {
        World.SuspiciousTransfers.Report(manager, FindAuction(FindPlayer(playerId)));
        return new() { Message = PublicTexts.ReportedMessage };
    }

    /// <summary>
    /// Lists the auctions of the manager's own players, the auctions in which the manager has bid, and the auctions of
    /// bookmarked players.
    /// </summary>
    AuctionTrackerData ShowTracker(Manager manager)
    {
        var club = ClubOf(manager);
        var bookmarked = World
            .SavedBookmarksOf[manager.Id]
            .Where(bookmark => bookmark.Kind == "Player")
            .SelectMany(bookmark => World.AuctionsOfPlayer[bookmark.ThingId]);
        var outbid = World.Auctions.Where(auction => AuctionCards.WasOutbid(auction, club));
        var data = new AuctionTrackerData
        {
            WinningAuctions = CreateTracked(World.AuctionsLedBy[club.Id], manager),
            OutbidAuctions = CreateTracked(outbid, manager),
            BookmarkedAuctions = CreateTracked(bookmarked, manager),
            OwnAuctions = CreateTracked(World.AuctionsOf[club.Id], manager),
        };
        // only members see all the auctions in which they have bid
        if (!World.IsMember(manager))
            HideAllBidsButOne(data);
        return data;
    }

    /// <summary>
    /// Removes all but one of the auctions in which a manager has bid, because only members see all of them.
    /// </summary>
    static void HideAllBidsButOne(AuctionTrackerData data)
    {
        data.HasHiddenBids = data.WinningAuctions.Count + data.OutbidAuctions.Count > 1;
        if (data.WinningAuctions.Count > 0)
        {
            data.WinningAuctions = [data.WinningAuctions[^1]];
            data.OutbidAuctions = [];
        }
        else
            data.OutbidAuctions = [.. data.OutbidAuctions.TakeLast(1)];
    }

    List<TrackedAuction> CreateTracked(IEnumerable<Auction> auctions, Manager manager) =>
        [
            .. from auction in auctions
            where World.Cricketers.Find(auction.PlayerId) != null
            orderby auction.EndsAt
            select new TrackedAuction
            {
                Player = World.CardFor(manager, World.Cricketers[auction.PlayerId]),
                Seller = AuctionCards.CreateSeller(auction, World),
                CurrentBid = auction.Highest?.Amount ?? 0,
                Deadline = World.Clock.UnixOf(auction.EndsAt),
                TimeLeft = World.Clock.SecondsTo(auction.EndsAt),
            },
        ];

    /// <summary>
    /// Lists the prices paid for the most similar players, and the asking prices of similar players whom nobody bought.
    /// The difference between two players is measured in years of age: a tenth of the skill index counts as one year,
    /// and so do four skill levels.
    /// </summary>
    MarketResearchPlayerData ComparePrices(Manager manager, int playerId)
    {
        RequireMembership(manager);
        var player = FindPlayer(playerId);
        int skillIndex = Ratings.SkillIndex(player);
        int age = PlayerCards.AgeInDays(player, World.Now);
        var levels = Sale.LevelsOf(player);
        var similarSales = (
            from sale in World.Sales
            where sale.PlayerId != playerId
            let difference = DifferenceTo(sale)
            where difference <= MaxDifference
            orderby difference
            select sale
        ).ToList();
        return new()
        {
            Player = World.CardFor(manager, player),
            SoldPrices = ListPrices(similarSales.Where(sale => sale.ToClubId != 0)),
            UnsoldPrices = ListPrices(similarSales.Where(sale => sale.ToClubId == 0)),
        };

        float DifferenceTo(Sale sale)
        {
            float bySkillIndex = 10f * Math.Abs(sale.SkillIndex - skillIndex) / Math.Max(1, skillIndex);
            float byAge = (float)Math.Abs(sale.Age - age) / Player.DaysAYear;
            float byLevels = sale.Levels.Zip(levels, (one, other) => Math.Abs(one - other)).Sum() / 4f;
            return bySkillIndex + byAge + byLevels;
        }
    }

    static List<PlayerMarketPrice> ListPrices(IEnumerable<Sale> sales) =>
        [.. sales.Take(MaxComparedPrices).Select(CreatePrice)];

    static PlayerMarketPrice CreatePrice(Sale sale) =>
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
