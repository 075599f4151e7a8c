namespace Vantrel.Server.Tests;

/// <summary>Tests the market, on which clubs buy players at auctions.</summary>
public sealed class MarketTests : ManagerTests
{
    const int HighestReputation = 1_000_000;

    public MarketTests() => World.Managers.Edit(Manager).Trade.HasBought = true;

    /// <summary>A computer manager's club.</summary>
    Club Rival => World.Clubs.First(club => club.ManagerId != Manager.Id);

    /// <summary>
    /// Waits until auctions that are over have been settled, and computer managers have put players up for sale.
    /// </summary>
    void WaitForMarketRound() => TestServer.Advance(TimeSpan.FromMinutes(4));

    AuctionListPage GetAuctions(TransferCriteria? criteria = null, string role = "") =>
        Game.Send(
            ApiHelper.GetAuctions(
                criteria,
                offset: 0,
                showFilterOptions: 1,
                classification: role,
                sortSkill: "ends_at",
                sortByDesc: 0
            )
        );

    ApiResponse Bid(int player, long amount) => Game.Send(ApiHelper.SubmitBid(player, $"{amount}"));

    ApiResponse Sell(int player, int price) => Game.Send(ApiHelper.StartAuction(player, price, 24));

    ApiResponse SetAutoBid(Auction auction, long limit) =>
        Game.Send(ApiHelper.SubmitAutoBid(auction.PlayerId, limit, sparesSeller: false, waitsForEnd: false));

    /// <summary>Opens the market, and finds an auction without bids in which the manager can bid.</summary>
    Auction FindAuctionWithoutBids()
    {
        WaitForMarketRound();
        return World.Auctions.First(auction =>
            auction.Bids.Count == 0 && World.Market.WhyNotBid(OwnClub, auction) == ""
        );
    }

    void EndAuction(Auction auction)
    {
        ChangeWorld(() =>
        {
            // an estimate of 0 keeps computer managers from bidding
            World.Auctions.Edit(auction).Estimate = 0;
            auction.EndsAt = World.Now;
        });
        WaitForMarketRound();
    }

    void LetRivalBidAutomatically(Auction auction, long limit) =>
        ChangeWorld(() =>
        {
            World.Clubs.Edit(Rival).Money = 100_000_000;
            World.AutoBidOrders.Add(
                new()
                {
                    AuctionId = auction.Id,
                    ClubId = Rival.Id,
                    MaxAmount = limit,
                }
            );
        });

    /// <summary>Bids for a player for whom nobody else bids, and waits until the auction is over.</summary>
    Cricketer BuyPlayerAtAuction()
    {
        var auction = FindAuctionWithoutBids();
        Bid(auction.PlayerId, auction.NextBid);
        EndAuction(auction);
        return World.Cricketers[auction.PlayerId];
    }

    [Fact]
    public void Player_joins_the_club_that_has_bought_him_at_an_auction()
    {
        int squadSize = OwnClub.PlayerIds.Count;

        var player = BuyPlayerAtAuction();

        Assert.Equal(OwnClub.Id, player.ClubId);
        Assert.Equal(squadSize + 1, OwnClub.PlayerIds.Count);
    }

    [Fact]
    public void Bought_player_gets_a_shirt_number_and_an_entry_in_his_transfer_history()
    {
        var player = BuyPlayerAtAuction();

        Assert.InRange(player.ShirtNumber, 1, 99);
        Assert.Single(Game.Send(ApiHelper.GetPlayerTransferHistoryData(player.Id)).Transfers);
    }

    [Fact]
    public void Highest_bidder_pays_the_price()
    {
        var auction = FindAuctionWithoutBids();
        long price = auction.NextBid;
        long moneyBefore = OwnClub.Money;

        Assert.Equal(ResponseStatus.Success, Bid(auction.PlayerId, price).Status);
        EndAuction(auction);

        Assert.Equal(moneyBefore - price, OwnClub.Money);
        Assert.Contains(World.Payments, payment => payment.Amount == -price && payment.Category == MoneyKind.Auction);
    }

    [Fact]
    public void Bid_below_the_lowest_possible_one_is_refused()
    {
        var auction = FindAuctionWithoutBids();
        Assert.Equal(ResponseStatus.Error, Bid(auction.PlayerId, auction.NextBid - 1).Status);
        Assert.Empty(auction.Bids);
    }

    [Fact]
    public void Bid_at_the_last_moment_leaves_the_others_time_to_respond()
    {
        var auction = FindAuctionWithoutBids();
        ChangeWorld(() => World.Auctions.Edit(auction).EndsAt = World.Now + 60);

        Assert.Equal(ResponseStatus.Success, Bid(auction.PlayerId, auction.NextBid).Status);

        Assert.Equal(Market.MinTimeAfterBid, auction.EndsAt - World.Now);
    }

    [Fact]
    public void Auction_in_which_the_manager_leads_is_listed_near_the_top()
    {
        var auction = FindAuctionWithoutBids();
        Bid(auction.PlayerId, auction.NextBid);

        Assert.True(Game.Send(ApiHelper.GetAuction(auction.PlayerId)).Auction.IsManagerLeading);
        // only a player whom the market recommends may come before him
        Assert.Contains(GetAuctions().Auctions.Take(2), listed => listed.Player.Id == auction.PlayerId);
    }

    /// <summary>
    /// Managers aren't notified of higher bids during a match, so the auction gives them time to bid again afterwards.
    /// </summary>
    [Fact]
    public void Auction_waits_for_a_manager_who_was_outbid_during_a_match()
    {
        var auction = FindAuctionWithoutBids();
        Bid(auction.PlayerId, auction.NextBid);
        int matchId = FiveOverGame.StartMatch();
        LetRivalBidInLastSecond(auction);

        var matchDuration = TimeSpan.FromMinutes(3);
        TestServer.Advance(matchDuration);
        FiveOverGame.ReportResult(matchId, FiveOverGame.PlayMatch(matchId));

        Assert.Equal(ResponseStatus.Success, Bid(auction.PlayerId, auction.NextBid).Status);
    }

    void LetRivalBidInLastSecond(Auction auction) =>
        ChangeWorld(() =>
        {
            World.Auctions.Edit(auction).EndsAt = World.Now + 1;
            World.Market.EnterBid(auction, Rival.Id, auction.NextBid);
        });

    /// <summary>The highest bidder must still be able to pay for the player when the auction ends.</summary>
    [Fact]
    public void Leading_bid_reserves_its_money()
    {
        const int Seats = 100;
        const int PriceOfSeats = Seats * Stadiums.SeatCharge;
        var auction = FindAuctionWithoutBids();
        long priceOfPlayer = auction.NextBid;
        // not quite enough for both the player and new seats
        SetMoney(priceOfPlayer + PriceOfSeats - 1);

        Bid(auction.PlayerId, priceOfPlayer);

        var response = Game.Send(ApiHelper.AddSeats(Seats));
        Assert.StartsWith("You have bid", response.Message);
    }

    /// <summary>The player may join the club soon, so there must be room for him.</summary>
    [Fact]
    public void Leading_bid_reserves_a_place_in_the_squad()
    {
        const int Glintcoins = 100;
        var auction = FindAuctionWithoutBids();
        SetGlintcoins(Glintcoins);
        FillSquadExceptOnePlace();

        Bid(auction.PlayerId, auction.NextBid);

        Assert.StartsWith("Your squad is full", World.Shop.CreatePage(Manager).YouthOffer.WhyNoRoom);
        Assert.StartsWith("Your squad is full", Game.Send(ApiHelper.BuyYouthPlayer()).Message);
        Assert.Equal(Glintcoins, Manager.Glintcoins);
    }

    void FillSquadExceptOnePlace() =>
        ChangeWorld(() =>
        {
            while (OwnClub.PlayerIds.Count < Server.SquadSizes.MaxPlayers - 1)
                World.Squads.AddYouth(World.Clubs.Edit(OwnClub), stars: 1, days: 18 * Core.Player.DaysAYear);
        });

    /// <summary>A club needs eleven players, but even one that is deep in debt must be able to recover.</summary>
    [Theory]
    [InlineData(0, ResponseStatus.Error)]
    [InlineData(-1_000_000, ResponseStatus.Success)]
    public void Only_a_club_in_debt_can_sell_one_of_its_last_eleven_players(int money, string status)
    {
        ReleaseAllWhoCanBeSpared();
        SetMoney(money);

        Assert.Equal(status, Sell(OwnClub.PlayerIds[0], price: 50_000).Status);
    }

    /// <summary>Otherwise, it could sell its whole team, and get youngsters for nothing.</summary>
    [Fact]
    public void Club_in_debt_keeps_its_last_players_once_its_sales_cover_the_debt()
    {
        ReleaseAllWhoCanBeSpared();
        SetMoney(-60_000);

        var answers = OwnClub.PlayerIds.Take(3).Select(id => Sell(id, price: 50_000).Status).ToList();

        Assert.Equal([ResponseStatus.Success, ResponseStatus.Success, ResponseStatus.Error], answers);
    }

    /// <summary>A club needs eleven players, so one that has to sell one of them gets a youngster in return.</summary>
    [Fact]
    public void Youngster_joins_a_club_that_has_sold_one_of_its_last_eleven_players()
    {
        const int Debt = 1_000_000;
        ReleaseAllWhoCanBeSpared();
        SetMoney(-Debt); // only clubs in debt can sell one of the last eleven
        var oldSquad = World.PlayersOf(OwnClub).ToList();

        SellToRival(oldSquad[0]);

        var newSquad = World.PlayersOf(OwnClub);
        var youngster = Assert.Single(newSquad.Except(oldSquad));
        Assert.InRange(PlayerCards.AgeInYears(youngster, World.Now), 17, 21);
        Assert.Equal(oldSquad.Skip(1).Append(youngster), newSquad);
        Assert.Equal(11, newSquad.Count);
        Assert.True(OwnClub.Money > -Debt);
    }

    /// <summary>Otherwise, a club in debt could sell one youngster after another.</summary>
    [Fact]
    public void Youngster_who_replaces_a_sold_player_cannot_be_sold_at_full_price_himself()
    {
        ReleaseAllWhoCanBeSpared();
        SetMoney(-1_000_000);

        SellToRival(World.Cricketers[OwnClub.PlayerIds[0]]);

        var youngster = World.Cricketers[OwnClub.PlayerIds[^1]];
        Assert.True(Ratings.Worth(youngster, World.Now) > 10 * ClubRules.MinAskingPrice);
        Assert.Equal(ClubRules.MinAskingPrice, World.MarketPrices.PriceOf(youngster));
    }

    void SellToRival(Cricketer player)
    {
        const int Price = 50_000;
        Sell(player.Id, Price);
        var auction = World.Market.AuctionOf(player)!;
        ChangeWorld(() => World.Auctions.Edit(auction).Bids.Add(new() { ClubId = Rival.Id, Amount = Price }));
        EndAuction(auction);
    }

    void ReleaseAllWhoCanBeSpared() =>
        ChangeWorld(() =>
        {
            while (World.SquadSizes.CanSparePlayer(OwnClub))
                World.Squads.Release(OwnClub, World.Cricketers[OwnClub.PlayerIds[^1]]);
        });

    /// <summary>Finds an auction without bids, in which the manager can bid automatically.</summary>
    Auction FindAuctionForAutoBids()
    {
        var auction = FindAuctionAboveManagersLevel();
        World.Managers.Edit(Manager).Reputation = HighestReputation;
        return auction;
    }

    /// <summary>
    /// Finds an auction without bids, in which only the manager's level is too low for automatic bids.
    /// </summary>
    Auction FindAuctionAboveManagersLevel()
    {
        WaitForMarketRound();
        ChangeWorld(() =>
        {
            World.Clubs.Edit(OwnClub).Money = 100_000_000;
            World.Managers.Edit(Manager).MemberUntil = long.MaxValue;
        });
        return World
            .Auctions.Where(auction =>
                auction.Bids.Count == 0
                && auction.SellerId == 0
                && World.Market.IsClosedTo(OwnClub, World.Cricketers[auction.PlayerId])
            )
            .MinBy(auction => auction.AskingPrice)!;
    }

    [Fact]
    public void Automatic_bid_is_refused_if_the_player_requires_a_higher_manager_level()
    {
        var auction = FindAuctionAboveManagersLevel();
        Assert.Equal(ResponseStatus.Error, SetAutoBid(auction, limit: auction.NextBid).Status);

        World.Managers.Edit(Manager).Reputation = HighestReputation;
        Assert.Equal(ResponseStatus.Success, SetAutoBid(auction, limit: auction.NextBid).Status);
    }

    [Fact]
    public void Managers_bid_is_outbid_at_once_by_a_rivals_automatic_bid()
    {
        var auction = FindAuctionForAutoBids();
        LetRivalBidAutomatically(auction, limit: 2 * auction.AskingPrice);

        Bid(auction.PlayerId, auction.NextBid);

        Assert.Equal(Rival.Id, auction.LeaderId);
    }

    /// <summary>Vessi, the manager's assistant, bids for the manager up to a limit.</summary>
    [Fact]
    public void Automatic_bid_loses_against_a_rivals_higher_limit()
    {
        var auction = FindAuctionForAutoBids();
        LetRivalBidAutomatically(auction, limit: 2 * auction.AskingPrice);

        var response = SetAutoBid(auction, limit: auction.NextBid);
        Assert.EndsWith("Vessi has reached your limit.", response.Message);
        Assert.Equal(Rival.Id, auction.LeaderId);
    }

    /// <summary>Vessi, the manager's assistant, never bids more than is necessary to lead.</summary>
    [Fact]
    public void Automatic_bid_wins_with_just_enough_to_beat_a_rivals_lower_limit()
    {
        var auction = FindAuctionForAutoBids();
        long limitOfRival = 2 * auction.AskingPrice;
        LetRivalBidAutomatically(auction, limitOfRival);

        var response = SetAutoBid(auction, limit: 2 * limitOfRival);

        Assert.Equal("Vessi is bidding for you.", response.Message);
        Assert.Equal(OwnClub.Id, auction.LeaderId);
        // prices rise in steps, so neither club stops exactly at the rival's limit
        Assert.InRange(auction.Price, .95 * limitOfRival, 1.1 * limitOfRival);
    }

    [Theory]
    [InlineData(6, "Vessi will bid at the end.")]
    [InlineData(4, "Vessi is bidding for you.")]
    public void Late_automatic_bid_starts_at_once_in_the_last_five_minutes(int minutesLeft, string message)
    {
        var auction = FindAuctionForAutoBids();
        ChangeWorld(() => World.Auctions.Edit(auction).EndsAt = World.Clock.TimeAfter(minutesLeft * 60));

        var response = Game.Send(
            ApiHelper.SubmitAutoBid(auction.PlayerId, auction.NextBid, sparesSeller: false, waitsForEnd: true)
        );

        Assert.Equal(message, response.Message);
        Assert.Equal(minutesLeft < 5, auction.LeaderId == OwnClub.Id);
    }

    [Fact]
    public void Outbid_manager_gets_an_urgent_notice_until_viewing_the_auction()
    {
        var auction = FindAuctionForAutoBids();
        LetRivalBidAutomatically(auction, limit: 2 * auction.AskingPrice);

        // the rival's automatic bid is higher at once
        Bid(auction.PlayerId, auction.NextBid);
        Assert.NotNull(World.Notices.FindLatestUrgent(Manager));

        Game.Send(ApiHelper.GetAuction(auction.PlayerId));
        Assert.Null(World.Notices.FindLatestUrgent(Manager));
    }

    [Fact]
    public void Manager_whose_automatic_bid_wins_is_not_notified_of_the_rivals_bids()
    {
        var auction = FindAuctionForAutoBids();
        LetRivalBidAutomatically(auction, limit: 2 * auction.AskingPrice);

        SetAutoBid(auction, limit: 4 * auction.AskingPrice);

        Assert.Equal(OwnClub.Id, auction.LeaderId);
        Assert.Null(World.Notices.FindLatestUrgent(Manager));
    }

    /// <summary>Offers the club's first player for as much as he is worth.</summary>
    Auction OfferOwnPlayer()
    {
        var player = World.Cricketers[OwnClub.PlayerIds[0]];
        ChangeWorld(() => World.Market.Sell(OwnClub, player, Ratings.Worth(player, World.Now), hours: 24));
        return World.Market.AuctionOf(player)!;
    }

    [Fact]
    public void Notice_of_a_sale_counts_as_read_once_it_has_been_seen()
    {
        var auction = OfferOwnPlayer();
        ChangeWorld(() => World.Market.EnterBid(auction, Rival.Id, auction.NextBid));
        EndAuction(auction);
        var notice = World.Notices.FindLatestUrgent(Manager)!;
        Assert.Contains("has gone to", notice.Message);

        Game.Send(ApiHelper.MarkBannerSeen(notice.Id));

        Assert.True(notice.IsRead);
    }

    /// <summary>Between people, a seller gets at most half as much again as the highest bid of any computer manager.</summary>
    [Theory]
    [InlineData(1_520_000, false)]
    [InlineData(3_000_000, true)]
    public void Seller_is_told_if_the_agent_keeps_much_of_the_price(long price, bool isTold)
    {
        var auction = OfferOwnPlayer();
        var (seller, buyer) = (Manager, World.Managers[Rival.ManagerId]);
        ChangeWorld(() =>
        {
            World.Managers.Edit(buyer).IsComputer = false;
            World.Market.EnterBid(auction, buyer.ClubId, price);
            auction.Estimate = 1_000_000;
            auction.EndsAt = World.Now;
        });
        WaitForMarketRound();

        var notice = World.Notices.NoticesOf(seller).Find(notice => notice.Message.Contains("has gone to"))!;
        Assert.Equal(isTold, notice.Message.Contains("The agent kept all but 1.5M"));
    }

    /// <summary>The manager can still do something: offer the player again.</summary>
    [Fact]
    public void Notice_of_an_unsold_player_stays_unread_after_it_has_been_seen()
    {
        EndAuction(OfferOwnPlayer());
        var notice = World.Notices.FindLatestUrgent(Manager)!;
        Assert.Contains("Nobody bid for", notice.Message);

        Game.Send(ApiHelper.MarkBannerSeen(notice.Id));

        Assert.False(notice.IsRead);
    }

    [Fact]
    public void Outbid_manager_is_told_who_bought_the_player()
    {
        var auction = FindAuctionWithoutBids();
        string playerName = World.Cricketers[auction.PlayerId].Name;
        LetRivalBidAutomatically(auction, limit: 2 * auction.AskingPrice);
        // the rival's automatic bid is higher at once
        Bid(auction.PlayerId, auction.NextBid);

        EndAuction(auction);

        var notice = World.Notices.NoticesOf(Manager).Single(notice => notice.Message.Contains(playerName));
        Assert.Equal($"{playerName} has gone to {Rival.Name} for {Format.Money(auction.Price)}.", notice.Message);
    }

    /// <summary>Finds two auctions in which the manager can bid automatically, but without being a member.</summary>
    (Auction First, Auction Second) FindTwoAuctionsForNonMember()
    {
        WaitForMarketRound();
        World.Managers.Edit(Manager).Reputation = HighestReputation;
        World.Clubs.Edit(OwnClub).Money = 100_000_000;
        var auctions = World.Auctions.Where(auction => auction.SellerId == 0 && auction.Bids.Count == 0).ToList();
        Assert.True(CanTryAutoBid(auctions[0]));
        Assert.True(CanTryAutoBid(auctions[1]));
        return (auctions[0], auctions[1]);
    }

    bool CanTryAutoBid(Auction auction) =>
        Game.Send(ApiHelper.GetPlayerProfile(auction.PlayerId, fromAuction: true)).CanTryAutoBid;

    [Fact]
    public void Managers_without_membership_can_use_one_automatic_bid_at_a_time()
    {
        var (first, second) = FindTwoAuctionsForNonMember();

        Assert.Equal(ResponseStatus.Success, SetAutoBid(first, 2 * first.AskingPrice).Status);
        Assert.Equal(OwnClub.Id, first.LeaderId);

        Assert.False(CanTryAutoBid(second));
        Assert.Equal(ResponseStatus.Error, SetAutoBid(second, 2 * second.AskingPrice).Status);
    }

    /// <summary>Managers without membership can try automatic bids in a single auction.</summary>
    [Fact]
    public void Managers_without_membership_can_change_the_limit_of_their_automatic_bid()
    {
        var auction = FindAuctionForNonMember();
        SetAutoBid(auction, limit: 2 * auction.AskingPrice);

        Assert.True(CanTryAutoBid(auction));
        Assert.Equal(ResponseStatus.Success, SetAutoBid(auction, limit: 3 * auction.AskingPrice).Status);
    }

    /// <summary>Finds an auction in which the manager can bid automatically, but without being a member.</summary>
    Auction FindAuctionForNonMember() => FindTwoAuctionsForNonMember().First;

    [Fact]
    public void Limit_of_an_automatic_bid_is_between_the_next_bid_and_the_money_of_the_club()
    {
        var auction = FindAuctionWithoutBids();
        Assert.Equal(ResponseStatus.Error, SetAutoBid(auction, auction.NextBid - 1).Status);
        Assert.Equal(ResponseStatus.Error, SetAutoBid(auction, OwnClub.Money + 1).Status);
        Assert.Equal(ResponseStatus.Success, SetAutoBid(auction, auction.NextBid).Status);
    }

    [Fact]
    public void Market_search_for_bowlers_includes_all_rounders()
    {
        WaitForMarketRound();

        var roles = GetAuctions(role: "BOWLING").Auctions.Select(auction => auction.Player.GetRole());

        Assert.Equal(["ALL_ROUNDER", "BOWLER"], roles.Distinct().Order());
    }

    /// <summary>Players are 24 until the day before their next birthday.</summary>
    [Fact]
    public void Market_search_filters_players_by_age()
    {
        const int MaxAge = 24;
        WaitForMarketRound();
        Assert.Contains(GetAuctions().Auctions, auction => IsTooOld(auction.Player));

        var youngPlayers = GetAuctions(new() { AgeMax = MaxAge }).Auctions;

        Assert.NotEmpty(youngPlayers);
        Assert.DoesNotContain(youngPlayers, auction => IsTooOld(auction.Player));

        static bool IsTooOld(Player player) => player.Age >= (MaxAge + 1) * Core.Player.DaysAYear;
    }

    [Fact]
    public void Market_search_filters_players_by_skill()
    {
        WaitForMarketRound();
        Assert.Contains(FindBowlingLevels(minLevel: 0), level => level < 4);

        var levels = FindBowlingLevels(minLevel: 4);

        Assert.NotEmpty(levels);
        Assert.All(levels, level => Assert.True(level >= 4));
    }

    /// <summary>Searches the market for bowlers, and returns how well those who are found can bowl.</summary>
    List<int> FindBowlingLevels(int minLevel) =>
        GetAuctions(new() { BowlingMainMin = minLevel })
            .Auctions.ConvertAll(auction => SkillScale.LevelNumberOf(auction.Player.PlayerSkills.BowlingMain));

    [Fact]
    public void Market_search_sorted_by_age_begins_with_the_youngest_player()
    {
        WaitForMarketRound();

        var ages = GetAuctions(new() { SortOrder = "age" }).Auctions.ConvertAll(auction => auction.Player.Age);

        Assert.NotEmpty(ages);
        Assert.Equal(ages.Order(), ages);
    }

    [Fact]
    public void Market_search_sorted_by_a_skill_begins_with_the_best_player()
    {
        WaitForMarketRound();

        var keepingSkills = GetAuctions(new() { SortOrder = "wicket_keeper" })
            .Auctions.ConvertAll(auction => SkillScale.LevelNumberOf(auction.Player.PlayerSkills.WicketKeeping));

        Assert.NotEmpty(keepingSkills);
        Assert.Equal(keepingSkills.OrderDescending(), keepingSkills);
    }

    /// <summary>Only the manager of a player's club can send him to the academy.</summary>
    [Fact]
    public void Market_does_not_offer_to_teach_players_a_trait()
    {
        WaitForMarketRound();
        var auctions = GetAuctions().Auctions;
        Assert.NotEmpty(auctions);
        Assert.DoesNotContain(auctions, auction => auction.Player.CanLearnTrait);
    }

    [Fact]
    public void Market_shows_the_results_of_the_last_search_on_a_later_visit()
    {
        const long MaxPrice = 5_000_000_000; // more than an int can hold
        WaitForMarketRound();
        var search = GetAuctions(new() { AgeMax = 24, ActivePriceMax = MaxPrice });

        var laterVisit = GetAuctions(criteria: null);

        Assert.True(laterVisit.IsFiltered);
        Assert.Equal((24, MaxPrice), (laterVisit.Criteria.AgeMax, laterVisit.Criteria.ActivePriceMax));
        Assert.Equal(search.Auctions.Select(auction => auction.Id), laterVisit.Auctions.Select(auction => auction.Id));
    }

    [Fact]
    public void Empty_market_search_shows_all_players_again()
    {
        GetAuctions(new() { AgeMax = 24 });

        var pageOfEmptySearch = GetAuctions(new TransferCriteria());
        // opened again without a search, the market repeats the last one, which is now the empty one
        var pageOpenedAgain = GetAuctions(criteria: null);

        Assert.False(pageOfEmptySearch.IsFiltered);
        Assert.False(pageOpenedAgain.IsFiltered);
    }

    /// <summary>For other managers, the server ignores these two criteria.</summary>
    [Fact]
    public void Only_members_can_search_the_market_by_region_or_trait()
    {
        WaitForMarketRound();
        var page = GetAuctions(new() { RegionId = Places.Regions[0].Id, TraitTypes = Trait.All[0].Type });
        Assert.False(page.IsFiltered);
    }

    /// <summary>Returns one of the searches that members save on the page of the transfer guru.</summary>
    TransferGuruData GetGuruSearch(int index) => Game.Send(ApiHelper.GetTransferGuru(index, showFilterOptions: 0));

    /// <summary>The transfer guru is a page with saved searches for players.</summary>
    [Fact]
    public void Transfer_guru_is_open_only_to_members()
    {
        Assert.Equal(ResponseStatus.Error, GetGuruSearch(index: 1).Status);

        BecomeMember();

        Assert.Equal(ResponseStatus.Success, GetGuruSearch(index: 1).Status);
    }

    /// <summary>Fills the market, and makes the manager a member, because only members can use the guru.</summary>
    void OpenMarketToMember()
    {
        WaitForMarketRound();
        BecomeMember();
    }

    void SaveGuruSearch(int index, TransferCriteria criteria)
    {
        int searchId = GetGuruSearch(index).Criteria.CriteriaId;
        Game.ExpectSuccess(ApiHelper.UpdateTransferGuruFilters(searchId, criteria));
    }

    [Fact]
    public void Transfer_guru_finds_players_by_a_saved_search()
    {
        const int MinBowling = 4;
        OpenMarketToMember();

        SaveGuruSearch(index: 1, new() { BowlingMainMin = MinBowling, SortOrder = "bowling_main" });

        var skills = GetGuruSearch(index: 1).Auctions.ConvertAll(auction => auction.Player.PlayerSkills.BowlingMain);
        Assert.NotEmpty(skills);
        Assert.All(skills, skill => Assert.True(SkillScale.LevelNumberOf(skill) >= MinBowling));
    }

    [Fact]
    public void Saving_a_search_of_the_transfer_guru_does_not_change_the_others()
    {
        OpenMarketToMember();
        SaveGuruSearch(index: 1, new() { BowlingMainMin = 4 });
        Assert.Equal(0, GetGuruSearch(index: 0).Criteria.BowlingMainMin);
    }

    /// <summary>The guru's page can't load more results later.</summary>
    [Fact]
    public void Transfer_guru_shows_all_results_of_a_search_at_once()
    {
        OpenMarketToMember();

        Assert.NotEmpty(World.Auctions);
        Assert.Equal(World.Auctions.Count, GetGuruSearch(index: 0).Auctions.Count);
    }

    /// <summary>The introductory market offers four players to a manager who has never bought one.</summary>
    List<PlayerAuction> OpenIntroductoryMarket()
    {
        World.Managers.Edit(Manager).Trade.HasBought = false;
        var page = GetAuctions();
        Assert.True(page.IsFirstAuction);
        return page.Auctions;
    }

    string? BuyAtIntroductoryMarket(int playerId, long price) =>
        Game.Send(ApiHelper.BuyFirstAuctionPlayer(playerId, $"{price}")).Status;

    /// <summary>
    /// Besides three players whom a new club can afford, the market shows a star who is too expensive.
    /// </summary>
    [Fact]
    public void Only_the_star_of_the_introductory_market_is_too_expensive_for_a_new_manager()
    {
        var offers = OpenIntroductoryMarket();
        Assert.Equal([true, false, false, false], offers.Select(offer => offer.IsLocked));

        int starId = offers[0].Player.Id;
        Assert.Equal("INSUFFICIENT_FINANCE", BuyAtIntroductoryMarket(starId, OwnClub.Money));
    }

    [Fact]
    public void New_manager_can_not_buy_a_player_whom_the_introductory_market_does_not_offer()
    {
        var offeredIds = OpenIntroductoryMarket().ConvertAll(auction => auction.Player.Id);
        int idOfPlayerNotOffered = World.Cricketers.First(player => !offeredIds.Contains(player.Id)).Id;

        Assert.Equal(ResponseStatus.Error, BuyAtIntroductoryMarket(idOfPlayerNotOffered, OwnClub.Money));
    }

    [Fact]
    public void First_player_joins_the_club_for_the_price_that_the_introductory_market_shows()
    {
        var offer = OpenIntroductoryMarket()[1]; // the one before is a star, whom a new club can't afford
        long price = offer.MinAllowedBidAmount;
        long moneyBefore = OwnClub.Money;

        Assert.Equal(ResponseStatus.Success, BuyAtIntroductoryMarket(offer.Player.Id, price));

        Assert.Contains(offer.Player.Id, OwnClub.PlayerIds);
        Assert.Equal(moneyBefore - price, OwnClub.Money);
        var history = Game.Send(ApiHelper.GetClubHistory(OwnClub.Id));
        Assert.Contains(history.Transfers, transfer => transfer.Amount == price);
    }

    /// <summary>
    /// The players in this market were created for the new manager. Those who aren't bought disappear, and the manager
    /// then uses the same market as everybody else.
    /// </summary>
    [Fact]
    public void Introductory_market_closes_when_a_new_manager_has_bought_a_player()
    {
        var offers = OpenIntroductoryMarket();
        int otherPlayerId = offers[0].Player.Id;

        BuyAtIntroductoryMarket(offers[1].Player.Id, offers[1].MinAllowedBidAmount);

        Assert.False(GetAuctions().IsFirstAuction);
        Assert.Equal(ResponseStatus.Error, BuyAtIntroductoryMarket(otherPlayerId, OwnClub.Money));
        Assert.Null(World.Cricketers.Find(otherPlayerId));
    }

    long GetPriceAtIntroductoryMarket(int playerId) =>
        Game.Send(ApiHelper.GetFirstAuctionPlayer(playerId)).Auction.MinAllowedBidAmount;

    /// <summary>
    /// New managers can afford their first player, because his price depends on the money that their club has at first.
    /// </summary>
    [Fact]
    public void Price_of_the_first_player_does_not_rise_with_the_clubs_money()
    {
        int id = OpenIntroductoryMarket()[1].Player.Id;
        long price = GetPriceAtIntroductoryMarket(id);

        ChangeWorld(() => World.Bank.Pay(OwnClub, 50_000, MoneyKind.League, "Won"));

        Assert.Equal(price, GetPriceAtIntroductoryMarket(id));
        Assert.Equal(ResponseStatus.Success, BuyAtIntroductoryMarket(id, price));
    }

    /// <summary>The game sends the price that the manager has seen, which may have risen since.</summary>
    [Fact]
    public void Manager_who_has_seen_a_lower_price_is_told_that_the_first_player_costs_more_now()
    {
        int id = OpenIntroductoryMarket()[1].Player.Id;
        long lowerPrice = GetPriceAtIntroductoryMarket(id) - 1;

        var response = Game.Send(ApiHelper.BuyFirstAuctionPlayer(id, $"{lowerPrice}"));

        Assert.StartsWith("He costs more now", response.Message);
    }

    /// <summary>This can happen to a manager who plays on two machines.</summary>
    [Fact]
    public void First_player_can_not_be_bought_with_money_that_has_been_spent_since()
    {
        var offer = OpenIntroductoryMarket()[1];

        SetMoney(0);

        string? status = BuyAtIntroductoryMarket(offer.Player.Id, offer.MinAllowedBidAmount);
        Assert.Equal("INSUFFICIENT_FINANCE", status);
    }

    /// <summary>From time to time, the server deletes all but the latest 600 sales of computer managers.</summary>
    [Fact]
    public void Managers_purchases_stay_in_the_club_history_despite_many_other_sales()
    {
        const int OwnPrice = 1234;
        AddSales(count: 1, OwnClub.Id, OwnPrice);
        AddSales(count: 700, buyerId: 0, price: 1);

        TestServer.Advance(TimeSpan.FromHours(1));

        // the server has deleted sales, and computer managers have sold some more players since
        Assert.InRange(World.Sales.Count, 600, 700);
        var history = Game.Send(ApiHelper.GetClubHistory(OwnClub.Id));
        Assert.Contains(history.Transfers, transfer => transfer.Amount == OwnPrice);
    }

    void AddSales(int count, int buyerId, int price) =>
        ChangeWorld(() =>
        {
            int playerId = World.Clubs[Rival.Id].PlayerIds[0];
            for (int i = 0; i < count; i++)
                World.Sales.Add(
                    new()
                    {
                        PlayerId = playerId,
                        ToClubId = buyerId,
                        Amount = price,
                    }
                );
        });

    /// <summary>
    /// Otherwise, somebody could found clubs just to give all their money to the first one. Computer managers pay what
    /// they like, and the agent takes a tenth.
    /// </summary>
    [Fact]
    public void Seller_gets_only_a_fair_price_from_another_person()
    {
        int computersClubId = Rival.Id;
        var auction = new Auction
        {
            SellerId = OwnClub.Id,
            Estimate = 100_000,
            Fee = 10,
        };
        SignUp("Bob Ray");

        Assert.Equal(135_000, GetProceedsIfSoldTo(FindManager("Bob Ray").ClubId));
        Assert.Equal(900_000, GetProceedsIfSoldTo(computersClubId));

        long GetProceedsIfSoldTo(int buyerId)
        {
            auction.Bids = [new() { ClubId = buyerId, Amount = 1_000_000 }];
            return World.Market.ProceedsOf(auction);
        }
    }

    /// <summary>Managers can report an auction in which somebody seems to cheat, but each only once.</summary>
    [Fact]
    public void Operator_sees_an_auction_that_a_manager_has_reported_once()
    {
        WaitForMarketRound();
        var player = World.Cricketers[World.Auctions.First().PlayerId];

        Game.ExpectSuccess(ApiHelper.ReportCheating(player.Id));
        Game.ExpectRefusal(ApiHelper.ReportCheating(player.Id));

        string listForOperator = World.Operator.Execute("transfers");
        Assert.StartsWith(player.Name, listForOperator);
        Assert.EndsWith($"(reported by {Manager.Name})", listForOperator);
    }
}
