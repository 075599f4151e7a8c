/*
 * Connects the market's API calls to the world: the constructor binds each call to a handler,
 * which gets the requesting manager and the call's arguments. Handlers look up the club, player or
 * auction, leave the rules of trading to components such as Market, AutoBids and FirstAuction, and
 * turn the result into the data that the client shows. A Refusal thrown on the way ends the
 * handler before its success message. Search criteria aren't passed as arguments but read from the
 * query or form of the current call, and stored per manager in KeptSearches, from which the lists
 * are then built.
 */
namespace Vantrel.Server;

/// <summary>The operations for players on sale: searching, bidding, selling and comparing prices.</summary>
sealed class MarketArea : Area
{
    /// <summary>
    /// Piece is the page size of the market list. Similar limits the sold and the unsold players of
    /// a comparison separately, so it shows up to 24 in all.
    /// </summary>
    const int Piece = 20, Similar = 12;

    public MarketArea(World world) : base(world)
    {
        // Only the offset and the role reach Show as arguments. It takes the other criteria from
        // the query itself.
        On((int offset, string role) => ApiHelper.AuctionCenter(null, offset, 0, role, "", 0)).Answer(Show);
        On(ApiHelper.RefreshActiveTransfer).Answer(Refresh);
        On(ApiHelper.SubmitBid).Answer(Bid);
        On(ApiHelper.SubmitAutoBid).Answer(BidByItself);
        On(ApiHelper.CancelAutoBid).Answer(Cancel);
        On(ApiHelper.SubmitSell).Answer(Sell);
        On(ApiHelper.ReportCheating).Answer(Report);
        On(ApiHelper.AuctionTracker).Answer(Track);
        On(ApiHelper.AuctionMySquad).Answer(manager => new AuctionMySquadList { PlayersData = World.SquadFor(manager, ClubOf(manager)) });
        On(ApiHelper.GetPlayerMarketPriceData).Answer(Compare);
        On(ApiHelper.GetTransferGuruInitialData).Answer((manager, number, _) => Advise(manager, number));
        On((int id) => ApiHelper.UpdateTransferGuruFilters(id, new())).Answer(KeepSearch);
        On(ApiHelper.FakePlayerProfileUrl).Answer(ShowFirst);
        On(ApiHelper.BuyFakeAuctionPlayer).Answer((manager, id, amount) => Do(() => World.FirstAuction.Buy(manager, id, Fields.LongIn(amount))));
    }

    AuctionListPage Show(Manager manager, int offset, string role)
    {
        World.Popups.Skip(manager, NewsKind.AuctionsOpen, NewsKind.FirstLoss, NewsKind.FirstBonus);
        // As long as the manager has first offers, they replace the whole market. This returns
        // before any criteria are read, so the kept search stays as it was.
        if (World.FirstAuction.Show(manager) is { Count: > 0 } first) return new() { IsFakeAuction = true, Transfers = first };
        offset = Math.Max(0, offset);
        // A request without criteria, such as one for the next page, leaves the kept search alone
        // and uses it again.
        if (Call.Query.Group(FavoriteTransferCriteria.Search).Count > 0)
        {
            var asked = KeptSearches.Read(Call.Query, FavoriteTransferCriteria.Search);
            // the address has a sort order of its own before that of the criteria, so the last one counts
            (asked.SortSkill, asked.RegionId) = (Call.Query.Last("sort_skill"), Call.Query.Number("region_id"));
            // Must come before Keep, because it compares the new criteria with those still stored.
            if (!World.IsMember(manager)) LeaveToMembers(asked, World.KeptSearches.Of(manager));
            World.KeptSearches.Keep(manager, asked);
        }
        // Read again after Keep, so that the search uses what was just stored.
        var (club, wanted) = (ClubOf(manager), World.KeptSearches.Of(manager));
        var found = new Search(World, wanted, role).Find();
        // Covers all auctions found, not just one page, because both the order and the text of
        // Tell depend on the total.
        var helping = found.Where(auction => World.MarketTips.Helps(club, auction)).ToHashSet();
        var tip = role == "" && !wanted.InUse ? World.MarketTips.For(club, found) : null;
        // Once the manager has chosen a sort order, helpful players no longer move up, but those
        // with a bid from the club still do. The sort by rank is stable, so players of equal rank
        // keep the order in which the search returned them.
        bool isSorted = wanted.SortSkill != new FavoriteTransferCriteria().SortSkill;
        // the recommended player comes first, then those for whom the manager has bid, then those who would get into the eleven
        found =
        [
            .. found.OrderByDescending(auction => auction == tip ? 3
                : auction.Bids.Exists(bid => bid.ClubId == club.Id) ? 2
                : !isSorted && helping.Contains(auction) ? 1 : 0),
        ];
        // The page is cut after ranking the whole list. With 45 auctions found, offset 20 gives 20
        // cards and announces more, since 45 > 40. Offset 40 gives the last five and announces
        // none.
        return new()
        {
            Transfers = [.. found.Skip(offset).Take(Piece).Select(Card)],
            HasMorePlayers = found.Count > offset + Piece,
            IsRecommendedTransferAvailable = tip != null && offset == 0,
            Helping = Tell(helping.Count, found.Count, isSorted),
            Regions = Places.Homes,
            PrimarySkillFilterLabels = Labels(),
            TransferFilterApplied = wanted.InUse,
            TransferFilterCriteria = wanted,
            RegionId = wanted.RegionId,
            PlayerCharacteristicsOptions = [.. Trait.All.Select(trait => trait.Card(level: 1))],
            HidePlayerTraitsFilter = !Reputations.Opens(manager, Feature.EliteAcademy),
        };

        Transfer Card(Auction auction)
        {
            var card = AuctionCards.Write(auction, manager, World);
            card.WouldPlay = helping.Contains(auction);
            return card;
        }
    }

    /// <summary>
    /// The first matching case counts, so an empty list gets no text even though nobody in it
    /// helps. A number is only given if the list is sorted by the manager's choice: otherwise the
    /// helpful players are moved up anyway. With 3 of 10 it is given, with 10 of 10 it isn't.
    /// </summary>
    static string Tell(int helping, int all, bool isSorted) => (helping, all) switch
    {
        (_, 0) => "",
        (0, 1) => "He wouldn't get into your eleven",
        (0, _) => "None whom you can buy would get into your eleven",
        _ => isSorted && helping < all ? $"{helping} of them would get into your eleven" : "",
    };

    /// <summary>Removes the criteria that only members can choose: home region and traits. Those kept from an earlier membership stay.</summary>
    static void LeaveToMembers(FavoriteTransferCriteria asked, FavoriteTransferCriteria kept)
    {
        // A changed criterion is cleared, not set back to the kept one. If region 4 is kept and 7
        // is asked for, the result is 0, and Show then stores that in place of 4.
        if (asked.RegionId != kept.RegionId) asked.RegionId = 0;
        if (asked.PlayerCharacteristicTypes != kept.PlayerCharacteristicTypes) asked.PlayerCharacteristicTypes = "";
    }

    PlayerProfileData ShowFirst(Manager manager, int id)
    {
        if (!World.FirstAuction.Has(manager, id)) throw new Refusal("He isn't on sale any more.");
        var transfer = World.FirstAuction.Write(id, manager);
        return new() { Player = transfer.Player, ActiveTransfer = transfer, BookmarkId = -1 };
    }

    /// <summary>
    /// The position in the list is the skill level. The range includes both 0 and the top level,
    /// hence the + 1.
    /// </summary>
    static List<string> Labels() => [.. Enumerable.Range(0, SkillScale.Top + 1).Select(Player.GetSkillName)];

    TransferGuruData Advise(Manager manager, int number)
    {
        MembersOnly(manager);
        // Numbers count from 0 here, but the searches are stored from 1, as KeepSearch expects
        // them. A number out of range is moved to the nearest search instead of being refused: -3
        // leads to search 1.
        var wanted = World.KeptSearches.Of(manager, 1 + Math.Clamp(number, 0, KeptSearches.OfTheGuru - 1));
        return new()
        {
            FavoriteTransferCriteria = wanted, PrimarySkillFilterLabels = Labels(),
            FavoriteTransfers = new Search(World, wanted).Find().ConvertAll(auction => AuctionCards.Write(auction, manager, World)),
        };
    }

    TransferGuruData KeepSearch(Manager manager, int id)
    {
        MembersOnly(manager);
        // Checked before anything is stored, so a refused number overwrites no search.
        if (id is < 1 or > KeptSearches.OfTheGuru) throw new Refusal("There is no such search.");
        World.KeptSearches.Keep(manager, KeptSearches.Read(Call.Form, FavoriteTransferCriteria.Keeping), id);
        return new();
    }

    (Cricketer, Auction) Find(int playerId)
    {
        var player = FindPlayer(playerId);
        // Handlers that use this can rely on an auction that is still listed. A player without one
        // leads to a refusal, not to null.
        return (player, World.Market.Of(player) ?? throw new Refusal(Refusals.AuctionIsOver));
    }

    ActiveTransferData Refresh(Manager manager, int playerId)
    {
        // the manager sees the new price now, and needn't be told of it
        World.Notices.TakeBack(manager, PageNames.AuctionPopup, playerId);
        // The player himself may be gone, because a free agent whom nobody buys is removed when
        // his auction closes. So the rest of this branch works with his ID only.
        if (World.Cricketers.Find(playerId) is not { } player || World.Market.Of(player) is not { } auction)
        {
            // The last recorded sale tells who got him. Without a record, or if nobody bought him,
            // the ID is 0. No club is found then, the team stays empty and the manager isn't shown
            // as the winner.
            var winner = World.Clubs.Find(World.SalesOfPlayer[playerId].LastOrDefault()?.ToClubId ?? 0);
            var bid = new Bid { Team = winner == null ? new() : TeamCards.Create(winner, World) };
            return new() { Transferred = true, ActiveTransfer = new() { CurrentBid = bid, CurrentUserIsWinning = winner?.Id == manager.ClubId } };
        }
        return new()
        {
            ActiveTransfer = AuctionCards.Write(auction, manager, World), ActiveAutoBid = AuctionCards.Write(World.AutoBids.Of(ClubOf(manager), auction)),
        };
    }

    ResponseDataModel Bid(Manager manager, int playerId, string amount)
    {
        var (player, auction) = Find(playerId);
        World.Market.Bid(ClubOf(manager), auction, Fields.LongIn(amount));
        // Market.Bid lets auto-bids respond before it returns, so the manager may already have
        // lost the lead. The leader must therefore be read afterwards.
        return new() { Message = auction.LeaderId == manager.ClubId ? $"You lead for {player.Name}." : "Somebody's assistant has answered at once." };
    }

    ResponseDataModel BidByItself(Manager manager, int playerId, long most, bool sparesSeller, bool waits)
    {
        var (_, auction) = Find(playerId);
        // Decided before the auto-bid begins, since a trial is what lets a manager without a
        // membership get past the next check.
        bool isTrial = AutoBids.CanTry(manager, auction);
        if (!isTrial) MembersOnly(manager);
        World.AutoBids.Begin(ClubOf(manager), auction, new() { Most = most, OnlyAtTheEnd = waits });
        // Marked only after Begin has succeeded, so that a refused auto-bid doesn't use up the
        // trial. Members don't use it up at all.
        if (isTrial && !World.IsMember(manager)) World.Managers.Change(manager).Trade.TriedAutoBidOn = auction.Id;
        // Being behind isn't enough: an auto-bid that will still respond isn't beaten. If it is
        // beaten, the message says so even if the bid was meant to wait for the end.
        bool isBeaten = auction.LeaderId != manager.ClubId && !World.AutoBids.WillAnswer(ClubOf(manager), auction);
        return new()
        {
            Message = isBeaten ? "Somebody's assistant can go higher. Vessi has reached your limit."
                : waits ? "Vessi bids for you at the end." : "Vessi bids for you now.",
        };
    }

    ResponseDataModel Cancel(Manager manager, int id)
    {
        // An ID that is unknown or belongs to another club removes nothing, and the answer is the
        // same. Cancelling twice thus gives no error.
        if (World.StandingOffers.Find(id) is { } offer && offer.ClubId == manager.ClubId) World.StandingOffers.Remove(offer);
        return new() { Message = "Vessi has stopped bidding." };
    }

    ResponseDataModel Sell(Manager manager, int playerId, long price, int hours)
    {
        var player = FindOwnPlayer(manager, playerId);
        // Market.Sell refuses players on loan or already on sale, other durations than those in
        // Durations, and clubs that have reached their limit.
        World.Market.Sell(ClubOf(manager), player, price, hours);
        return new() { Message = $"{player.Name} is on sale now." };
    }

    ActiveTransferData Report(Manager manager, int playerId)
    {
        // Only a running auction can be reported, because Find refuses any other.
        World.SuspiciousTransfers.Report(manager, Find(playerId).Item2);
        return new() { Message = "Thank you. Whoever runs this server can look into it." };
    }

    /// <summary>
    /// Lists the auctions in which the manager sells or has bid, and those of bookmarked players. Without a membership, only one of the manager's
    /// bids is shown.
    /// </summary>
    AuctionTrackerData Track(Manager manager)
    {
        var marked = World.KeptBookmarksOf[manager.Id].Where(kept => kept.Kind == "Player").SelectMany(kept => World.AuctionsOfPlayer[kept.ThingId]);
        var club = ClubOf(manager);
        // List sorts by end time, so TakeLast below picks the auction that ends last.
        var (led, outbid) = (List(World.AuctionsLedBy[club.Id]), List(World.Auctions.Where(auction => AuctionCards.WasOutbid(auction, club))));
        bool isMember = World.IsMember(manager);
        // A leading bid takes precedence for managers without a membership. With 2 led and 3
        // outbid, they see one led and no outbid auction, and are told that more are hidden. With
        // none led, they see one of the outbid.
        return new()
        {
            ActiveBidTransfers = isMember ? led : [.. led.TakeLast(1)],
            RaisedBidTransfers = isMember ? outbid : [.. outbid.TakeLast(led.Count == 0 ? 1 : 0)],
            HasHiddenActiveTransfers = !isMember && led.Count + outbid.Count > 1,
            BookmarkedAuctionPlayersData = List(marked),
            ActiveSalesTransfers = List(World.AuctionsOf[manager.ClubId]),
        };

        // Skips auctions whose player has left the game, which can remain until the market's next
        // run calls them off. Looking up his card would need him.
        List<ActiveTransfer> List(IEnumerable<Auction> auctions) =>
        [
            .. from auction in auctions
               where World.Cricketers.Find(auction.PlayerId) != null
               orderby auction.EndsAt
               select new ActiveTransfer
               {
                   Player = World.CardFor(manager, World.Cricketers[auction.PlayerId]), Team = AuctionCards.SellerOf(auction, World),
                   CurrentBid = auction.Highest?.Amount ?? 0, Deadline = World.Clock.UnixOf(auction.EndsAt),
                   TimeLeft = World.Clock.SecondsTo(auction.EndsAt),
               },
        ];
    }

    /// <summary>
    /// Lists what was paid for the most similar players, and what was asked for those whom nobody bought. The difference between two players is
    /// measured in years of age: a tenth of the skill index counts as one year, and so do four skill levels. Players who differ by more than ten
    /// years are left out.
    /// </summary>
    MarketResearchPlayerData Compare(Manager manager, int playerId)
    {
        MembersOnly(manager);
        var player = FindPlayer(playerId);
        int index = Ratings.SkillIndex(player), age = PlayerCards.Age(player, World.Now);
        var levels = Sale.LevelsOf(player);
        // An example: the index is 1100 instead of 1000 (1 year), the age differs by half a year
        // (0.5) and the levels by 2 in total (0.5), which makes 2 years. The index is compared
        // relative to that of the requested player, and Math.Max prevents a division by zero. His
        // own sales are left out.
        var alike =
            (from sale in World.Sales
             where sale.PlayerId != playerId
             let years = 10f * Math.Abs(sale.SkillIndex - index) / Math.Max(1, index) + (float)Math.Abs(sale.Age - age) / Player.DaysAYear
                 + sale.Levels.Zip(levels, (one, other) => Math.Abs(one - other)).Sum() / 4f
             where years <= 10
             orderby years
             select sale).ToList();
        return new()
        {
            Player = World.CardFor(manager, player),
            ComparativeResultsData = [.. alike.Where(sale => sale.ToClubId != 0).Take(Similar).Select(Write)],
            UnsoldComparativeResultsData = [.. alike.Where(sale => sale.ToClubId == 0).Take(Similar).Select(Write)],
        };
    }

    /// <summary>
    /// The positions must match the order in which Sale.LevelsOf lists the skills. The new Player
    /// only serves to format the age.
    /// </summary>
    static PlayerMarketPrice Write(Sale sale) => new()
    {
        Tsi = sale.SkillIndex, Amount = sale.Amount, Age = new Player { Age = sale.Age }.GetDisplayAgeShortForm(),
        BattingSeam = Player.GetSkillName(sale.Levels[0]), BattingSpin = Player.GetSkillName(sale.Levels[1]), BowlingMain = Player.GetSkillName(sale.Levels[2]),
        BowlingVariation = Player.GetSkillName(sale.Levels[3]), Fielding = Player.GetSkillName(sale.Levels[4]),
        WicketKeeper = Player.GetSkillName(sale.Levels[5]),
    };
}
