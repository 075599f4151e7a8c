namespace Vantrel.Server.Tests;

public sealed class MarketTests : ManagerTests
{
    public MarketTests() => World.Managers.Edit(Manager).Trade.HasBought = true;

    void AdvanceMarket() => TestServer.Advance(TimeSpan.FromMinutes(4));

    AuctionListPage GetAuctions(TransferCriteria? criteria = null, string role = "") =>
        Game.Send(ApiHelper.GetAuctions(criteria, 0, 1, role, "ends_at", 0));

    ApiResponse Bid(int player, long amount) => Game.Send(ApiHelper.SubmitBid(player, $"{amount}"));

    ApiResponse Sell(int player, int price, int hours = 24) => Game.Send(ApiHelper.StartAuction(player, price, hours));

    ApiResponse SetAutoBid(Auction auction, long limit) =>
        Game.Send(ApiHelper.SubmitAutoBid(auction.PlayerId, limit, sparesSeller: false, waitsForEnd: false));

    [Fact]
    public void Highest_bidder_gets_the_player_and_pays_the_price()
    {
        AdvanceMarket();
        var wanted = GetAuctions().Auctions.First(transfer => transfer.CanBid && transfer.CurrentBid.Id == 0);
        int id = wanted.Player.Id;
        int squad = OwnClub.PlayerIds.Count;
        long money = OwnClub.Money;
        long price = wanted.MinAllowedBidAmount;
        Assert.Equal("ERROR", Bid(id, price - 1).Status);
        Assert.Equal("SUCCESS", Bid(id, price).Status);
        Assert.True(Game.Send(ApiHelper.GetAuction(id)).Auction.IsManagerLeading);
        Assert.Contains(GetAuctions().Auctions.Take(2), transfer => transfer.Player.Id == id);

        // an estimate of 0 keeps computer managers from bidding
        var auction = World.Auctions.Edit(World.Auctions.First(auction => auction.PlayerId == id));
        auction.Estimate = 0;
        auction.EndsAt = World.Now;
        AdvanceMarket();
        Assert.Equal((squad + 1, Manager.ClubId), (OwnClub.PlayerIds.Count, World.Cricketers[id].ClubId));
        Assert.InRange(World.Cricketers[id].ShirtNumber, 1, 99);
        Assert.Contains(World.Payments, payment => payment.Amount == -price && payment.Category == MoneyKind.Auction);
        Assert.True(OwnClub.Money <= money - price + 1);
        Assert.Single(Game.Send(ApiHelper.GetPlayerTransferHistoryData(id)).Transfers);
    }

    /// <summary>
    /// Managers aren't notified of higher bids during a match, so the auction gives them time to bid again afterwards.
    /// </summary>
    [Fact]
    public void Auction_waits_for_a_manager_who_was_outbid_during_a_match()
    {
        AdvanceMarket();
        var auction = World.Auctions.First(auction =>
            auction.Bids.Count == 0 && World.Market.WhyNotBid(OwnClub, auction) == ""
        );
        Assert.Equal("SUCCESS", Bid(auction.PlayerId, auction.NextBid).Status);
        var matchClient = new FiveOverMatchClient(Game, TestServer.Clock);
        var rival = World.Clubs.First(club => club.ManagerId != Manager.Id);
        int match = matchClient.StartMatch();
        ChangeWorld(() =>
        {
            World.Auctions.Edit(auction).EndsAt = World.Now + 1;
            World.Market.EnterBid(auction, rival.Id, auction.NextBid);
        });
        TestServer.Advance(TimeSpan.FromMinutes(3));
        matchClient.ReportResult(match, matchClient.PlayMatch(match));
        Assert.Equal("SUCCESS", Bid(auction.PlayerId, auction.NextBid).Status);
    }

    [Fact]
    public void Leading_bid_reserves_its_money_and_a_place_in_the_squad()
    {
        AdvanceMarket();
        var wanted = GetAuctions().Auctions.First(transfer => transfer.CanBid && transfer.CurrentBid.Id == 0);
        ChangeWorld(() =>
        {
            World.Clubs.Edit(OwnClub).Money = wanted.MinAllowedBidAmount + 100 * Stadiums.SeatCharge - 1;
            while (OwnClub.PlayerIds.Count < Server.SquadSizes.MaxPlayers - 1)
                World.Squads.AddYouth(World.Clubs.Edit(OwnClub), 1, 18 * Core.Player.DaysAYear);
            World.Managers.Edit(Manager).Glintcoins = 100;
        });
        Assert.Equal("SUCCESS", Bid(wanted.Player.Id, wanted.MinAllowedBidAmount).Status);
        Assert.StartsWith("You have bid", Game.Send(ApiHelper.AddSeats(100)).Message);
        Assert.StartsWith("Your squad is full", World.Shop.Show(Manager).YouthOffer.WhyNoRoom);
        Assert.StartsWith("Your squad is full", Game.Send(ApiHelper.BuyYouthPlayer()).Message);
        Assert.Equal(100, Manager.Glintcoins);
    }

    /// <summary>Even a club that is deep in debt must be able to recover.</summary>
    [Fact]
    public void Club_in_debt_can_sell_even_one_of_its_last_eleven_players()
    {
        ChangeWorld(() =>
        {
            while (World.SquadSizes.CanSparePlayer(OwnClub))
                World.Squads.Release(OwnClub, World.Cricketers[OwnClub.PlayerIds[^1]]);
        });
        int id = OwnClub.PlayerIds[0];
        Assert.Equal("ERROR", Sell(id, 50_000).Status);
        ChangeWorld(() => World.Clubs.Edit(OwnClub).Money = -1_000_000);
        Assert.Equal("SUCCESS", Sell(id, 50_000).Status);

        ChangeWorld(() =>
        {
            var auction = World.Auctions.Edit(World.Auctions.First(auction => auction.PlayerId == id));
            auction.Bids.Add(
                new() { ClubId = World.Clubs.First(club => club.ManagerId != Manager.Id).Id, Amount = 50_000 }
            );
            auction.EndsAt = World.Now;
        });
        AdvanceMarket();
        Assert.DoesNotContain(id, OwnClub.PlayerIds);
        Assert.Equal(Server.SquadSizes.MinPlayers, OwnClub.PlayerIds.Count);
        Assert.True(OwnClub.Money > -1_000_000);
    }

    [Fact]
    public void Automatic_bids_raise_each_other_up_to_their_limits()
    {
        AdvanceMarket();
        var auction = World
            .Auctions.Where(auction =>
                auction.Bids.Count == 0
                && auction.SellerId == 0
                && World.Market.IsClosedTo(OwnClub, World.Cricketers[auction.PlayerId])
            )
            .MinBy(auction => auction.AskingPrice)!;
        var rival = World.Clubs.First(club => club.ManagerId != Manager.Id);
        World.Clubs.Edit(rival).Money = World.Clubs.Edit(OwnClub).Money = 100_000_000;
        World.Managers.Edit(Manager).MemberUntil = long.MaxValue;
        World.Commit();
        // an automatic bid is refused too if the player requires a higher manager level
        Assert.Equal("ERROR", SetAutoBid(auction, 4 * auction.AskingPrice).Status);
        World.Managers.Edit(Manager).Reputation = 1_000_000;
        World.AutoBidOrders.Add(
            new()
            {
                AuctionId = auction.Id,
                ClubId = rival.Id,
                MaxAmount = 2 * auction.AskingPrice,
            }
        );
        Assert.Equal("SUCCESS", Bid(auction.PlayerId, auction.NextBid).Status);
        Assert.Equal(rival.Id, auction.Highest!.ClubId);
        Assert.EndsWith("Vessi has reached your limit.", SetAutoBid(auction, auction.NextBid).Message);
        // the notice stays urgent until the manager looks at the auction
        Assert.NotNull(World.Notices.Urgent(Manager));
        Game.Send(ApiHelper.GetAuction(auction.PlayerId));
        Assert.Null(World.Notices.Urgent(Manager));

        Assert.Equal("Vessi is bidding for you.", SetAutoBid(auction, 4 * auction.AskingPrice).Message);
        Assert.Equal(OwnClub.Id, auction.Highest.ClubId);
        Assert.InRange(auction.Highest.Amount, 1.9 * auction.AskingPrice, 2.2 * auction.AskingPrice);
        // a manager who still leads isn't notified of rivals who were outbid
        Assert.Null(World.Notices.Urgent(Manager));
    }

    [Theory]
    [InlineData(true, "has gone to"), InlineData(false, "Nobody bid for")]
    public void Seller_gets_an_urgent_notice_of_the_auctions_result(bool isSold, string news)
    {
        var player = World.Cricketers[OwnClub.PlayerIds[0]];
        ChangeWorld(() =>
        {
            World.Market.Sell(OwnClub, player, Ratings.Worth(player, World.Now), hours: 24);
            var auction = World.Market.Of(player)!;
            if (isSold)
                World.Market.EnterBid(
                    auction,
                    World.Clubs.First(club => club.ManagerId != Manager.Id).Id,
                    auction.NextBid
                );
            World.Auctions.Edit(auction).Estimate = 0;
            auction.EndsAt = World.Now;
        });
        AdvanceMarket();
        var notice = World.Notices.Urgent(Manager)!;
        Assert.Contains(news, notice.Message);
        Game.Send(ApiHelper.MarkBannerSeen(notice.Id));
        Assert.Equal(isSold, notice.IsRead);
    }

    [Fact]
    public void Outbid_manager_is_told_who_bought_the_player()
    {
        AdvanceMarket();
        var wanted = GetAuctions().Auctions.First(transfer => transfer.CanBid && transfer.CurrentBid.Id == 0);
        var auction = World.Auctions.Edit(World.Auctions.First(auction => auction.PlayerId == wanted.Player.Id));
        var rival = World.Clubs.First(club => club.ManagerId != Manager.Id);
        World.Clubs.Edit(rival).Money = 100_000_000;
        World.AutoBidOrders.Add(
            new()
            {
                AuctionId = auction.Id,
                ClubId = rival.Id,
                MaxAmount = 2 * auction.AskingPrice,
            }
        );
        Assert.Equal("SUCCESS", Bid(wanted.Player.Id, wanted.MinAllowedBidAmount).Status);

        auction = World.Auctions.Edit(auction);
        auction.Estimate = 0;
        auction.EndsAt = World.Now;
        AdvanceMarket();
        Assert.Equal(
            $"{wanted.Player.Name} has gone to {rival.Name} for {Format.Money(auction.Price)}.",
            World.Notices.Of(Manager).Single(notice => notice.Message.Contains(wanted.Player.Name)).Message
        );
    }

    [Fact]
    public void Managers_without_membership_can_use_one_automatic_bid_at_a_time()
    {
        AdvanceMarket();
        World.Managers.Edit(Manager).Reputation = 1_000_000;
        World.Clubs.Edit(OwnClub).Money = 100_000_000;
        var free = World.Auctions.Where(auction => auction.SellerId == 0 && auction.Bids.Count == 0).Take(2).ToList();
        Assert.All(free, auction => Assert.True(CanTry(auction)));
        Assert.Equal("SUCCESS", SetAutoBid(free[0], 2 * free[0].AskingPrice).Status);
        Assert.Equal(OwnClub.Id, free[0].LeaderId);
        // a limit below the next bid would never lead to a bid
        Assert.Equal("ERROR", SetAutoBid(free[0], free[0].NextBid - 1).Status);
        Assert.Equal((true, false), (CanTry(free[0]), CanTry(free[1])));
        Assert.Equal("SUCCESS", SetAutoBid(free[0], 3 * free[0].AskingPrice).Status);
        Assert.Equal("ERROR", SetAutoBid(free[1], 2 * free[1].AskingPrice).Status);

        bool CanTry(Auction auction) => Game.Send(ApiHelper.GetPlayerProfile(auction.PlayerId, true)).CanTryAutoBid;
    }

    [Fact]
    public void Market_search_filters_and_sorts_players()
    {
        AdvanceMarket();
        Assert.All(GetAuctions(role: "BOWLING").Auctions, transfer =>
            Assert.Contains(transfer.Player.GetRole(), new List<string> { "BOWLER", "ALL_ROUNDER" })
        );
        var young = GetAuctions(new() { AgeMax = 24, SortOrder = "age" }).Auctions;
        Assert.NotEmpty(young);
        Assert.All(young, transfer => Assert.True(transfer.Player.Age < 25 * Core.Player.DaysAYear));
        Assert.Equal(
            young.Select(transfer => transfer.Player.Age).Order(),
            young.Select(transfer => transfer.Player.Age)
        );
        var keeping = GetAuctions(new() { SortOrder = "wicket_keeper" })
            .Auctions.ConvertAll(transfer => SkillScale.Value(transfer.Player.PlayerSkills.WicketKeeping));
        Assert.Equal(keeping.OrderDescending(), keeping);
        Assert.NotEqual(GetAuctions().Auctions.Count, GetAuctions(new() { BowlingMainMin = 9 }).Auctions.Count);
        // only the manager of a player's club can send him to the academy, so the market doesn't offer it
        Assert.DoesNotContain(GetAuctions().Auctions, transfer => transfer.Player.CanLearnTrait);
    }

    [Fact]
    public void Market_search_is_remembered_until_the_manager_changes_it()
    {
        AdvanceMarket();
        var young = GetAuctions(new() { AgeMax = 24, ActivePriceMax = 5_000_000_000 });
        Assert.Equal(
            (true, 24, 5_000_000_000),
            (young.IsFiltered, young.Criteria.AgeMax, young.Criteria.ActivePriceMax)
        );
        Assert.Equal(
            young.Auctions.Select(transfer => transfer.Id),
            GetAuctions().Auctions.Select(transfer => transfer.Id)
        );
        Assert.False(GetAuctions(new()).IsFiltered);
        Assert.False(GetAuctions().IsFiltered);
        Assert.False(GetAuctions(new() { RegionId = Places.Regions[0].Id, TraitTypes = Trait.All[0].Type }).IsFiltered);

        Assert.Equal("ERROR", Guru(1).Status);
        World.Managers.Edit(Manager).MemberUntil = long.MaxValue;
        var bowlers = new TransferCriteria { BowlingMainMin = 4, SortOrder = "bowling_main" };
        Assert.Equal(
            "SUCCESS",
            Game.Send(ApiHelper.UpdateTransferGuruFilters(Guru(1).Criteria.CriteriaId, bowlers)).Status
        );
        Assert.All(Guru(1).Auctions, transfer =>
            Assert.True(SkillScale.Value(transfer.Player.PlayerSkills.BowlingMain) >= 4)
        );
        Assert.NotEmpty(Guru(1).Auctions);
        Assert.Equal(0, Guru(0).Criteria.BowlingMainMin);
        // the guru's page can't load more results, so it gets all of them at once
        Assert.Equal(World.Auctions.Count, Guru(0).Auctions.Count);

        TransferGuruData Guru(int search) => Game.Send(ApiHelper.GetTransferGuru(search, 0));
    }

    [Fact]
    public void New_manager_buys_a_first_player_from_a_private_introductory_market()
    {
        World.Managers.Edit(Manager).Trade.HasBought = false;
        var offer = GetAuctions();
        // the first player is a star whom a new manager can't afford yet
        Assert.Equal(
            (true, "locked, open, open, open"),
            (
                offer.IsFirstAuction,
                string.Join(", ", offer.Auctions.Select(transfer => transfer.IsLocked ? "locked" : "open"))
            )
        );
        Assert.Equal("INSUFFICIENT_FINANCE", Buy(offer.Auctions[0].Player.Id));
        int id = offer.Auctions[1].Player.Id;
        long price = Game.Send(ApiHelper.GetFirstAuctionPlayer(id)).Auction.MinAllowedBidAmount;
        // money that the manager earns in the meantime doesn't raise the price
        World.Bank.Pay(OwnClub, 50_000, MoneyKind.League, "Won");
        long money = OwnClub.Money;
        // the manager may have spent all the money in a game on another machine
        World.Clubs.Edit(OwnClub).Money = 0;
        Assert.Equal("INSUFFICIENT_FINANCE", Game.Send(ApiHelper.BuyFirstAuctionPlayer(id, $"{price}")).Status);
        World.Clubs.Edit(OwnClub).Money = money;
        Assert.Equal("ERROR", Buy(World.Cricketers.First().Id));
        Assert.StartsWith("He costs more now", Game.Send(ApiHelper.BuyFirstAuctionPlayer(id, $"{price - 1}")).Message);
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.BuyFirstAuctionPlayer(id, $"{price}")).Status);
        Assert.Equal("ERROR", Buy(offer.Auctions[0].Player.Id));
        Assert.Contains(id, OwnClub.PlayerIds);
        Assert.Equal(money - price, OwnClub.Money);
        Assert.Contains(Game.Send(ApiHelper.GetClubHistory(OwnClub.Id)).Transfers, transfer =>
            transfer.Amount == price
        );
        Assert.Null(World.Cricketers.Find(offer.Auctions[0].Player.Id));
        Assert.False(GetAuctions().IsFirstAuction);

        string Buy(int player) => Game.Send(ApiHelper.BuyFirstAuctionPlayer(player, $"{OwnClub.Money}")).Status!;
    }

    [Fact]
    public void Managers_purchases_stay_in_the_club_history_despite_many_other_sales()
    {
        AdvanceMarket();
        var auction = World.Auctions.First(auction => auction.SellerId == 0);
        World.Sales.Add(
            new()
            {
                PlayerId = auction.PlayerId,
                ToClubId = OwnClub.Id,
                Amount = 1234,
            }
        );
        for (int i = 0; i < 700; i++)
            World.Sales.Add(
                new()
                {
                    PlayerId = auction.PlayerId,
                    ToClubId = 0,
                    Amount = 1,
                }
            );
        World.Commit();
        TestServer.Advance(TimeSpan.FromHours(1));
        Assert.InRange(World.Sales.Count, 600, 700);
        Assert.Contains(Game.Send(ApiHelper.GetClubHistory(OwnClub.Id)).Transfers, transfer => transfer.Amount == 1234);
    }

    [Fact]
    public void An_auction_can_be_reported_once()
    {
        AdvanceMarket();
        int id = World.Auctions.First().PlayerId;
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.ReportCheating(id)).Status);
        Assert.Equal("ERROR", Game.Send(ApiHelper.ReportCheating(id)).Status);
        Assert.StartsWith(World.Cricketers[id].Name, World.Operator.Execute("transfers"));
        Assert.EndsWith($"(reported by {Manager.Name})", World.Operator.Execute("transfers"));
    }
}
