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
        Game.Send(ApiHelper.GetAuctions(criteria, 0, 1, role, "ends_at", 0));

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

    [Fact]
    public void Highest_bidder_gets_the_player_and_pays_the_price()
    {
        var auction = FindAuctionWithoutBids();
        int playerId = auction.PlayerId;
        long price = auction.NextBid;
        int squadSize = OwnClub.PlayerIds.Count;
        long moneyBefore = OwnClub.Money;

        Assert.Equal(ResponseStatus.Success, Bid(playerId, price).Status);
        EndAuction(auction);

        var player = World.Cricketers[playerId];
        Assert.Equal(OwnClub.Id, player.ClubId);
        Assert.Equal(squadSize + 1, OwnClub.PlayerIds.Count);
        Assert.InRange(player.ShirtNumber, 1, 99);
        Assert.Equal(moneyBefore - price, OwnClub.Money);
        Assert.Contains(World.Payments, payment => payment.Amount == -price && payment.Category == MoneyKind.Auction);
        Assert.Single(Game.Send(ApiHelper.GetPlayerTransferHistoryData(playerId)).Transfers);
    }

    [Fact]
    public void Bid_below_the_lowest_possible_one_is_refused()
    {
        var auction = FindAuctionWithoutBids();
        Assert.Equal(ResponseStatus.Error, Bid(auction.PlayerId, auction.NextBid - 1).Status);
        Assert.Empty(auction.Bids);
    }

    [Fact]
    public void Auction_in_which_the_manager_leads_is_listed_near_the_top()
    {
        var auction = FindAuctionWithoutBids();
        Bid(auction.PlayerId, auction.NextBid);

        Assert.True(Game.Send(ApiHelper.GetAuction(auction.PlayerId)).Auction.IsManagerLeading);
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
        int matchId = Player.StartMatch();
        // the rival bids more in the last second
        ChangeWorld(() =>
        {
            World.Auctions.Edit(auction).EndsAt = World.Now + 1;
            World.Market.EnterBid(auction, Rival.Id, auction.NextBid);
        });

        var matchDuration = TimeSpan.FromMinutes(3);
        TestServer.Advance(matchDuration);
        Player.ReportResult(matchId, Player.PlayMatch(matchId));

        Assert.Equal(ResponseStatus.Success, Bid(auction.PlayerId, auction.NextBid).Status);
    }

    [Fact]
    public void Leading_bid_reserves_its_money()
    {
        const int Seats = 100;
        var auction = FindAuctionWithoutBids();
        long price = auction.NextBid;
        long priceAndSeats = price + Seats * Stadiums.SeatCharge;
        ChangeWorld(() => World.Clubs.Edit(OwnClub).Money = priceAndSeats - 1);

        Bid(auction.PlayerId, price);

        var response = Game.Send(ApiHelper.AddSeats(Seats));
        Assert.StartsWith("You have bid", response.Message);
    }

    [Fact]
    public void Leading_bid_reserves_a_place_in_the_squad()
    {
        const int Glintcoins = 100;
        var auction = FindAuctionWithoutBids();
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Glintcoins = Glintcoins;
            // leaves one place
            while (OwnClub.PlayerIds.Count < Server.SquadSizes.MaxPlayers - 1)
                World.Squads.AddYouth(World.Clubs.Edit(OwnClub), 1, 18 * Core.Player.DaysAYear);
        });

        Bid(auction.PlayerId, auction.NextBid);

        Assert.StartsWith("Your squad is full", World.Shop.CreatePage(Manager).YouthOffer.WhyNoRoom);
        var response = Game.Send(ApiHelper.BuyYouthPlayer());
        Assert.StartsWith("Your squad is full", response.Message);
        Assert.Equal(Glintcoins, Manager.Glintcoins);
    }

    /// <summary>Even a club that is deep in debt must be able to recover.</summary>
    [Fact]
    public void Club_in_debt_can_sell_even_one_of_its_last_eleven_players()
    {
        const int Price = 50_000;
        const int Debt = 1_000_000;
        ChangeWorld(() =>
        {
            while (World.SquadSizes.CanSparePlayer(OwnClub))
                World.Squads.Release(OwnClub, World.Cricketers[OwnClub.PlayerIds[^1]]);
        });
        var player = World.Cricketers[OwnClub.PlayerIds[0]];
        Assert.Equal(ResponseStatus.Error, Sell(player.Id, Price).Status);

        ChangeWorld(() => World.Clubs.Edit(OwnClub).Money = -Debt);
        Assert.Equal(ResponseStatus.Success, Sell(player.Id, Price).Status);

        var auction = World.Market.AuctionOf(player)!;
        ChangeWorld(() => World.Auctions.Edit(auction).Bids.Add(new() { ClubId = Rival.Id, Amount = Price }));
        EndAuction(auction);
        Assert.DoesNotContain(player.Id, OwnClub.PlayerIds);
        Assert.True(OwnClub.Money > -Debt);
        // a youngster has joined the club, so that it can still play
        Assert.Equal(Server.SquadSizes.MinPlayers, OwnClub.PlayerIds.Count);
    }

    /// <summary>
    /// Finds an auction without bids. The manager has enough money, and is allowed to bid automatically.
    /// </summary>
    Auction FindAuctionForAutoBids()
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
        var auction = FindAuctionForAutoBids();
        Assert.Equal(ResponseStatus.Error, SetAutoBid(auction, 4 * auction.AskingPrice).Status);

        World.Managers.Edit(Manager).Reputation = HighestReputation;
        Assert.Equal(ResponseStatus.Success, SetAutoBid(auction, 4 * auction.AskingPrice).Status);
    }

    [Fact]
    public void Automatic_bids_raise_each_other_up_to_their_limits()
    {
        var auction = FindAuctionForAutoBids();
        World.Managers.Edit(Manager).Reputation = HighestReputation;
        long limitOfRival = 2 * auction.AskingPrice;
        LetRivalBidAutomatically(auction, limitOfRival);

        Bid(auction.PlayerId, auction.NextBid);
        Assert.Equal(Rival.Id, auction.LeaderId);

        var response = SetAutoBid(auction, limit: auction.NextBid);
        Assert.EndsWith("Vessi has reached your limit.", response.Message);
        Assert.Equal(Rival.Id, auction.LeaderId);

        response = SetAutoBid(auction, limit: 2 * limitOfRival);
        Assert.Equal("Vessi is bidding for you.", response.Message);
        Assert.Equal(OwnClub.Id, auction.LeaderId);
        // the winning bid is just enough to beat the rival's limit
        Assert.InRange(auction.Price, .95 * limitOfRival, 1.1 * limitOfRival);
    }

    [Fact]
    public void Outbid_manager_gets_an_urgent_notice_until_viewing_the_auction()
    {
        var auction = FindAuctionForAutoBids();
        World.Managers.Edit(Manager).Reputation = HighestReputation;
        LetRivalBidAutomatically(auction, limit: 2 * auction.AskingPrice);

        Bid(auction.PlayerId, auction.NextBid);
        Assert.NotNull(World.Notices.FindLatestUrgent(Manager));

        Game.Send(ApiHelper.GetAuction(auction.PlayerId));
        Assert.Null(World.Notices.FindLatestUrgent(Manager));
    }

    [Fact]
    public void Manager_whose_automatic_bid_wins_is_not_notified_of_the_rivals_bids()
    {
        var auction = FindAuctionForAutoBids();
        World.Managers.Edit(Manager).Reputation = HighestReputation;
        LetRivalBidAutomatically(auction, limit: 2 * auction.AskingPrice);

        SetAutoBid(auction, limit: 4 * auction.AskingPrice);

        Assert.Equal(OwnClub.Id, auction.LeaderId);
        Assert.Null(World.Notices.FindLatestUrgent(Manager));
    }

    /// <summary>
    /// A notice counts as read once it has been seen, unless the manager can still do something: an unsold player can
    /// be offered again.
    /// </summary>
    [Theory]
    [InlineData(true, "has gone to"), InlineData(false, "Nobody bid for")]
    public void Seller_gets_an_urgent_notice_of_the_auctions_result(bool isSold, string news)
    {
        var player = World.Cricketers[OwnClub.PlayerIds[0]];
        ChangeWorld(() => World.Market.Sell(OwnClub, player, Ratings.Worth(player, World.Now), hours: 24));
        var auction = World.Market.AuctionOf(player)!;
        if (isSold)
            ChangeWorld(() => World.Market.EnterBid(auction, Rival.Id, auction.NextBid));
        EndAuction(auction);

        var notice = World.Notices.FindLatestUrgent(Manager)!;
        Assert.Contains(news, notice.Message);

        Game.Send(ApiHelper.MarkBannerSeen(notice.Id));
        Assert.Equal(isSold, notice.IsRead);
    }

    [Fact]
    public void Outbid_manager_is_told_who_bought_the_player()
    {
        var auction = FindAuctionWithoutBids();
        string playerName = World.Cricketers[auction.PlayerId].Name;
        LetRivalBidAutomatically(auction, limit: 2 * auction.AskingPrice);
        Bid(auction.PlayerId, auction.NextBid);

        EndAuction(auction);

        var notice = World.Notices.NoticesOf(Manager).Single(notice => notice.Message.Contains(playerName));
        Assert.Equal($"{playerName} has gone to {Rival.Name} for {Format.Money(auction.Price)}.", notice.Message);
    }

    [Fact]
    public void Managers_without_membership_can_use_one_automatic_bid_at_a_time()
    {
        WaitForMarketRound();
        World.Managers.Edit(Manager).Reputation = HighestReputation;
        World.Clubs.Edit(OwnClub).Money = 100_000_000;
        var auctions = World.Auctions.Where(auction => auction.SellerId == 0 && auction.Bids.Count == 0).ToList();
        var first = auctions[0];
        var second = auctions[1];
        Assert.True(CanTryAutoBid(first));
        Assert.True(CanTryAutoBid(second));

        Assert.Equal(ResponseStatus.Success, SetAutoBid(first, 2 * first.AskingPrice).Status);
        Assert.Equal(OwnClub.Id, first.LeaderId);

        // the limit of the automatic bid can still be changed
        Assert.True(CanTryAutoBid(first));
        Assert.Equal(ResponseStatus.Success, SetAutoBid(first, 3 * first.AskingPrice).Status);

        Assert.False(CanTryAutoBid(second));
        Assert.Equal(ResponseStatus.Error, SetAutoBid(second, 2 * second.AskingPrice).Status);

        bool CanTryAutoBid(Auction auction) =>
            Game.Send(ApiHelper.GetPlayerProfile(auction.PlayerId, fromAuction: true)).CanTryAutoBid;
    }

    [Fact]
    public void Limit_of_an_automatic_bid_must_allow_at_least_the_next_bid()
    {
        var auction = FindAuctionWithoutBids();
        Assert.Equal(ResponseStatus.Error, SetAutoBid(auction, auction.NextBid - 1).Status);
        Assert.Equal(ResponseStatus.Success, SetAutoBid(auction, auction.NextBid).Status);
    }

    [Fact]
    public void Market_search_filters_players_by_role_age_and_skill()
    {
        const int MaxAge = 24;
        const int FirstDayTooOld = (MaxAge + 1) * Core.Player.DaysAYear;
        WaitForMarketRound();

        var bowlers = GetAuctions(role: "BOWLING").Auctions;
        Assert.NotEmpty(bowlers);
        Assert.All(bowlers, auction => Assert.Contains(auction.Player.GetRole(), new[] { "BOWLER", "ALL_ROUNDER" }));

        var youngPlayers = GetAuctions(new() { AgeMax = MaxAge }).Auctions;
        Assert.NotEmpty(youngPlayers);
        Assert.All(youngPlayers, auction => Assert.True(auction.Player.Age < FirstDayTooOld));

        // hardly anybody bowls that well
        var excellentBowlers = GetAuctions(new() { BowlingMainMin = 9 }).Auctions;
        Assert.True(excellentBowlers.Count < GetAuctions(new()).Auctions.Count);
    }

    [Fact]
    public void Market_search_sorts_players()
    {
        WaitForMarketRound();

        var ages = GetAuctions(new() { SortOrder = "age" }).Auctions.ConvertAll(auction => auction.Player.Age);
        Assert.NotEmpty(ages);
        Assert.Equal(ages.Order(), ages);

        var keepingSkills = GetAuctions(new() { SortOrder = "wicket_keeper" })
            .Auctions.ConvertAll(auction => SkillScale.LevelNumberOf(auction.Player.PlayerSkills.WicketKeeping));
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
    public void Market_search_is_remembered_until_the_manager_changes_it()
    {
        const int MaxAge = 24;
        const long MaxPrice = 5_000_000_000;
        WaitForMarketRound();

        var search = GetAuctions(new() { AgeMax = MaxAge, ActivePriceMax = MaxPrice });
        Assert.True(search.IsFiltered);
        Assert.Equal(MaxAge, search.Criteria.AgeMax);
        Assert.Equal(MaxPrice, search.Criteria.ActivePriceMax);

        var laterVisit = GetAuctions(criteria: null);
        Assert.Equal(search.Auctions.Select(auction => auction.Id), laterVisit.Auctions.Select(auction => auction.Id));

        var emptySearch = new TransferCriteria();
        Assert.False(GetAuctions(emptySearch).IsFiltered);
        Assert.False(GetAuctions(criteria: null).IsFiltered);
    }

    [Fact]
    public void Only_members_can_search_the_market_by_region_or_trait()
    {
        WaitForMarketRound();
        var page = GetAuctions(new() { RegionId = Places.Regions[0].Id, TraitTypes = Trait.All[0].Type });
        Assert.False(page.IsFiltered);
    }

    /// <summary>
    /// The transfer guru is a page on which members save several searches, each with its own results.
    /// </summary>
    [Fact]
    public void Transfer_guru_keeps_several_searches_for_members()
    {
        const int MinBowling = 4;
        WaitForMarketRound();
        Assert.Equal(ResponseStatus.Error, GetSearch(1).Status);

        World.Managers.Edit(Manager).MemberUntil = long.MaxValue;
        int searchId = GetSearch(1).Criteria.CriteriaId;
        var criteria = new TransferCriteria { BowlingMainMin = MinBowling, SortOrder = "bowling_main" };
        Game.ExpectSuccess(ApiHelper.UpdateTransferGuruFilters(searchId, criteria));

        var bowlingLevels = GetSearch(1)
            .Auctions.ConvertAll(auction => SkillScale.LevelNumberOf(auction.Player.PlayerSkills.BowlingMain));
        Assert.NotEmpty(bowlingLevels);
        Assert.All(bowlingLevels, level => Assert.True(level >= MinBowling));

        var unchangedSearch = GetSearch(0);
        Assert.Equal(0, unchangedSearch.Criteria.BowlingMainMin);
        // the guru's page can't load more results, so it gets all of them at once
        Assert.Equal(World.Auctions.Count, unchangedSearch.Auctions.Count);

        TransferGuruData GetSearch(int index) => Game.Send(ApiHelper.GetTransferGuru(index, 0));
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

    [Fact]
    public void New_manager_can_buy_any_player_of_the_introductory_market_except_the_star()
    {
        var offers = OpenIntroductoryMarket();
        Assert.Equal([true, false, false, false], offers.Select(offer => offer.IsLocked));

        int starId = offers[0].Player.Id;
        Assert.Equal("INSUFFICIENT_FINANCE", BuyAtIntroductoryMarket(starId, OwnClub.Money));

        int idOfPlayerNotOffered = World.Cricketers.First().Id;
        Assert.Equal(ResponseStatus.Error, BuyAtIntroductoryMarket(idOfPlayerNotOffered, OwnClub.Money));
    }

    /// <summary>Afterwards, the manager uses the same market as everybody else.</summary>
    [Fact]
    public void Introductory_market_closes_when_a_new_manager_has_bought_a_player()
    {
        var offers = OpenIntroductoryMarket();
        int starId = offers[0].Player.Id;
        int boughtId = offers[1].Player.Id;
        long price = offers[1].MinAllowedBidAmount;
        long moneyBefore = OwnClub.Money;

        Assert.Equal(ResponseStatus.Success, BuyAtIntroductoryMarket(boughtId, price));

        Assert.Contains(boughtId, OwnClub.PlayerIds);
        Assert.Equal(moneyBefore - price, OwnClub.Money);
        var history = Game.Send(ApiHelper.GetClubHistory(OwnClub.Id));
        Assert.Contains(history.Transfers, transfer => transfer.Amount == price);

        Assert.False(GetAuctions().IsFirstAuction);
        Assert.Equal(ResponseStatus.Error, BuyAtIntroductoryMarket(starId, OwnClub.Money));
        Assert.Null(World.Cricketers.Find(starId));
    }

    /// <summary>
    /// A player of the introductory market costs at most a fifth of the money that the club had when the manager first
    /// saw him.
    /// </summary>
    [Fact]
    public void Price_of_the_first_player_does_not_rise_with_the_clubs_money()
    {
        int id = OpenIntroductoryMarket()[1].Player.Id;
        long price = Game.Send(ApiHelper.GetFirstAuctionPlayer(id)).Auction.MinAllowedBidAmount;

        ChangeWorld(() => World.Bank.Pay(OwnClub, 50_000, MoneyKind.League, "Won"));

        var response = Game.Send(ApiHelper.BuyFirstAuctionPlayer(id, $"{price - 1}"));
        Assert.StartsWith("He costs more now", response.Message);
        Assert.Equal(ResponseStatus.Success, BuyAtIntroductoryMarket(id, price));
    }

    /// <summary>This can happen to a manager who plays on two machines.</summary>
    [Fact]
    public void First_player_can_not_be_bought_with_money_that_has_been_spent_since()
    {
        var offer = OpenIntroductoryMarket()[1];

        ChangeWorld(() => World.Clubs.Edit(OwnClub).Money = 0);

        string? status = BuyAtIntroductoryMarket(offer.Player.Id, offer.MinAllowedBidAmount);
        Assert.Equal("INSUFFICIENT_FINANCE", status);
    }

    /// <summary>The server keeps only the latest 600 sales of computer managers.</summary>
    [Fact]
    public void Managers_purchases_stay_in_the_club_history_despite_many_other_sales()
    {
        const int OwnPrice = 1234;
        const int OtherSales = 700;
        WaitForMarketRound();
        int playerId = World.Auctions.First(auction => auction.SellerId == 0).PlayerId;
        AddSale(OwnClub.Id, OwnPrice);
        for (int i = 0; i < OtherSales; i++)
            AddSale(toClubId: 0, price: 1);
        World.Commit();

        TestServer.Advance(TimeSpan.FromHours(1));

        Assert.InRange(World.Sales.Count, 600, OtherSales);
        var history = Game.Send(ApiHelper.GetClubHistory(OwnClub.Id));
        Assert.Contains(history.Transfers, transfer => transfer.Amount == OwnPrice);

        void AddSale(int toClubId, int price) =>
            World.Sales.Add(
                new()
                {
                    PlayerId = playerId,
                    ToClubId = toClubId,
                    Amount = price,
                }
            );
    }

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
