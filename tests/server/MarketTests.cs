namespace Vantrel.Server.Tests;

public sealed class MarketTests : ManagerTests
{
    public MarketTests() => World.Managers.Change(Manager).Trade.HasBought = true;

    void MoveOn() => Ground.Play(TimeSpan.FromMinutes(4));

    AuctionListPage Market(FavoriteTransferCriteria? wanted = null, string role = "") => Game.Ask(ApiHelper.AuctionCenter(wanted, 0, 1, role, "ends_at", 0));

    ResponseDataModel Bid(int player, long amount) => Game.Ask(ApiHelper.SubmitBid(player, $"{amount}"));

    ResponseDataModel Sell(int player, int price, int hours = 24) =>
        Game.Ask(ApiHelper.SubmitSell(player, price, hours));

    ResponseDataModel BidByItself(Auction auction, long most) =>
        Game.Ask(ApiHelper.SubmitAutoBid(auction.PlayerId, most, dontOutBidSeller: false, delayedStart: false));

    [Fact]
    public void Whoever_has_bid_most_gets_the_player_and_pays()
    {
        MoveOn();
        var wanted = Market().Transfers.First(transfer => transfer.CanUserBid && transfer.CurrentBid.Id == 0);
        int id = wanted.Player.Id, squad = Own.PlayerIds.Count;
        long money = Own.Money, price = wanted.MinAllowedBidAmount;
        Assert.Equal("ERROR", Bid(id, price - 1).Status);
        Assert.Equal("SUCCESS", Bid(id, price).Status);
        Assert.True(Game.Ask(ApiHelper.RefreshActiveTransfer(id)).ActiveTransfer.CurrentUserIsWinning);
        Assert.Contains(Market().Transfers.Take(2), transfer => transfer.Player.Id == id);

        // nobody else wants him
        var auction = World.Auctions.Change(World.Auctions.First(auction => auction.PlayerId == id));
        auction.Estimate = 0;
        auction.EndsAt = World.Now;
        MoveOn();
        Assert.Equal((squad + 1, Manager.ClubId), (Own.PlayerIds.Count, World.Cricketers[id].ClubId));
        Assert.InRange(World.Cricketers[id].JerseyNumber, 1, 99);
        Assert.Contains(World.Payments, payment => payment.Amount == -price && payment.Category == MoneyKind.Auction);
        Assert.True(Own.Money <= money - price + 1);
        Assert.Single(Game.Ask(ApiHelper.GetPlayerTransferHistoryData(id)).Transfers);
    }

    /// <summary>Nobody disturbs him there.</summary>
    [Fact]
    public void Whoever_is_outbid_while_he_plays_can_answer_when_he_is_back()
    {
        MoveOn();
        var auction = World.Auctions.First(auction => auction.Bids.Count == 0 && World.Market.WhyNot(Own, auction) == "");
        Assert.Equal("SUCCESS", Bid(auction.PlayerId, auction.NextBid).Status);
        var play = new FiveOverPlayer(Game, Ground.Clock);
        var rival = World.Clubs.First(club => club.ManagerId != Manager.Id);
        int match = play.Start();
        Change(() =>
        {
            World.Auctions.Change(auction).EndsAt = World.Now + 1;
            World.Market.Take(auction, rival.Id, auction.NextBid);
        });
        Ground.Play(TimeSpan.FromMinutes(3));
        play.Report(match, play.Play(match));
        Assert.Equal("SUCCESS", Bid(auction.PlayerId, auction.NextBid).Status);
    }

    [Fact]
    public void Whoever_leads_keeps_the_money_and_a_place_for_the_player()
    {
        MoveOn();
        var wanted = Market().Transfers.First(transfer => transfer.CanUserBid && transfer.CurrentBid.Id == 0);
        Change(() =>
        {
            World.Clubs.Change(Own).Money = wanted.MinAllowedBidAmount + 100 * Stadiums.SeatCharge - 1;
            while (Own.PlayerIds.Count < Server.SquadSizes.Most - 1) World.Squads.AddYouth(World.Clubs.Change(Own), 1, 18 * Core.Player.DaysAYear);
            World.Managers.Change(Manager).Glintcoins = 100;
        });
        Assert.Equal("SUCCESS", Bid(wanted.Player.Id, wanted.MinAllowedBidAmount).Status);
        Assert.StartsWith("You have bid", Game.Ask(ApiHelper.GetAddSeats(100)).Message);
        Assert.StartsWith("Your squad is full", World.Shop.Show(Manager).PlayerData.WhyNoRoom);
        Assert.StartsWith("Your squad is full", Game.Ask(ApiHelper.BuyAPlayerFromStore()).Message);
        Assert.Equal(100, Manager.Glintcoins);
    }

    /// <summary>However deep in debt a club is, there is a way out.</summary>
    [Fact]
    public void In_debt_even_one_of_the_last_eleven_can_be_sold()
    {
        Change(() =>
        {
            while (World.SquadSizes.CanLose(Own)) World.Squads.Release(Own, World.Cricketers[Own.PlayerIds[^1]]);
        });
        int id = Own.PlayerIds[0];
        Assert.Equal("ERROR", Sell(id, 50_000).Status);
        Change(() => World.Clubs.Change(Own).Money = -1_000_000);
        Assert.Equal("SUCCESS", Sell(id, 50_000).Status);

        Change(() =>
        {
            var auction = World.Auctions.Change(World.Auctions.First(auction => auction.PlayerId == id));
            auction.Bids.Add(new() { ClubId = World.Clubs.First(club => club.ManagerId != Manager.Id).Id, Amount = 50_000 });
            auction.EndsAt = World.Now;
        });
        MoveOn();
        Assert.DoesNotContain(id, Own.PlayerIds);
        Assert.Equal(Server.SquadSizes.Fewest, Own.PlayerIds.Count);
        Assert.True(Own.Money > -1_000_000);
    }

    [Fact]
    public void Assistants_bid_against_each_other_up_to_what_they_may()
    {
        MoveOn();
        var auction =
            World.Auctions.Where(
                auction => auction.Bids.Count == 0 && auction.SellerId == 0 && World.Market.IsClosedTo(Own, World.Cricketers[auction.PlayerId]))
            .MinBy(auction => auction.AskingPrice)!;
        var rival = World.Clubs.First(club => club.ManagerId != Manager.Id);
        World.Clubs.Change(rival).Money = World.Clubs.Change(Own).Money = 100_000_000;
        World.Managers.Change(Manager).MemberUntil = long.MaxValue;
        World.Commit();
        // she promises nothing that she can't do
        Assert.Equal("ERROR", BidByItself(auction, 4 * auction.AskingPrice).Status);
        World.Managers.Change(Manager).Reputation = 1_000_000;
        World.StandingOffers.Add(new() { AuctionId = auction.Id, ClubId = rival.Id, Most = 2 * auction.AskingPrice });
        Assert.Equal("SUCCESS", Bid(auction.PlayerId, auction.NextBid).Status);
        Assert.Equal(rival.Id, auction.Highest!.ClubId);
        Assert.EndsWith("Vessi has reached your limit.", BidByItself(auction, auction.NextBid).Message);
        // he is told until he looks
        Assert.NotNull(World.Notices.Urgent(Manager));
        Game.Ask(ApiHelper.RefreshActiveTransfer(auction.PlayerId));
        Assert.Null(World.Notices.Urgent(Manager));

        Assert.Equal("Vessi bids for you now.", BidByItself(auction, 4 * auction.AskingPrice).Message);
        Assert.Equal(Own.Id, auction.Highest.ClubId);
        Assert.InRange(auction.Highest.Amount, 1.9 * auction.AskingPrice, 2.2 * auction.AskingPrice);
        // who leads needn't hear of all who tried
        Assert.Null(World.Notices.Urgent(Manager));
    }

    [Theory]
    [InlineData(true, "has gone to"), InlineData(false, "Nobody has bid for")]
    public void Whoever_sells_hears_what_has_become_of_it_wherever_he_is(bool isSold, string news)
    {
        var player = World.Cricketers[Own.PlayerIds[0]];
        Change(() =>
        {
            World.Market.Sell(Own, player, Ratings.Worth(player, World.Now), hours: 24);
            var auction = World.Market.Of(player)!;
            if (isSold) World.Market.Take(auction, World.Clubs.First(club => club.ManagerId != Manager.Id).Id, auction.NextBid);
            (World.Auctions.Change(auction).Estimate, auction.EndsAt) = (0, World.Now);
        });
        MoveOn();
        var told = World.Notices.Urgent(Manager)!;
        Assert.Contains(news, told.Message);
        Game.Ask(ApiHelper.MarkPushNotificationSeen(told.Id));
        Assert.Equal(isSold, told.IsRead);
    }

    [Fact]
    public void Whoever_was_outbid_reads_where_the_player_has_gone()
    {
        MoveOn();
        var wanted = Market().Transfers.First(transfer => transfer.CanUserBid && transfer.CurrentBid.Id == 0);
        var auction = World.Auctions.Change(World.Auctions.First(auction => auction.PlayerId == wanted.Player.Id));
        var rival = World.Clubs.First(club => club.ManagerId != Manager.Id);
        World.Clubs.Change(rival).Money = 100_000_000;
        World.StandingOffers.Add(new() { AuctionId = auction.Id, ClubId = rival.Id, Most = 2 * auction.AskingPrice });
        Assert.Equal("SUCCESS", Bid(wanted.Player.Id, wanted.MinAllowedBidAmount).Status);

        auction = World.Auctions.Change(auction);
        (auction.Estimate, auction.EndsAt) = (0, World.Now);
        MoveOn();
        Assert.Equal($"{wanted.Player.Name} has gone to {rival.Name} for {Format.Money(auction.Price)}.",
            World.Notices.Of(Manager).Single(notice => notice.Message.Contains(wanted.Player.Name)).Message);
    }

    [Fact]
    public void The_assistant_bids_on_one_auction_for_whoever_is_no_member()
    {
        MoveOn();
        World.Managers.Change(Manager).Reputation = 1_000_000;
        World.Clubs.Change(Own).Money = 100_000_000;
        var free = World.Auctions.Where(auction => auction.SellerId == 0 && auction.Bids.Count == 0).Take(2).ToList();
        Assert.All(free, auction => Assert.True(CanTry(auction)));
        Assert.Equal("SUCCESS", BidByItself(free[0], 2 * free[0].AskingPrice).Status);
        Assert.Equal(Own.Id, free[0].LeaderId);
        // with less than the next bid she could answer nobody
        Assert.Equal("ERROR", BidByItself(free[0], free[0].NextBid - 1).Status);
        Assert.Equal((true, false), (CanTry(free[0]), CanTry(free[1])));
        Assert.Equal("SUCCESS", BidByItself(free[0], 3 * free[0].AskingPrice).Status);
        Assert.Equal("ERROR", BidByItself(free[1], 2 * free[1].AskingPrice).Status);

        bool CanTry(Auction auction) => Game.Ask(ApiHelper.PlayerProfileUrl(auction.PlayerId, true)).CanUseTrialCorvyFeatureAutoBid;
    }

    [Fact]
    public void The_market_shows_what_is_looked_for()
    {
        MoveOn();
        Assert.All(Market(role: "BOWLING").Transfers,
            transfer => Assert.Contains(transfer.Player.GetClassification(), new List<string> { "BOWLER", "ALL_ROUNDER" }));
        var young = Market(new() { AgeMax = 24, SortSkill = "age" }).Transfers;
        Assert.NotEmpty(young);
        Assert.All(young, transfer => Assert.True(transfer.Player.Age < 25 * Core.Player.DaysAYear));
        Assert.Equal(young.Select(transfer => transfer.Player.Age).Order(), young.Select(transfer => transfer.Player.Age));
        var keeping = Market(new() { SortSkill = "wicket_keeper" }).Transfers
            .ConvertAll(transfer => SkillScale.Value(transfer.Player.PlayerSkills.WicketKeeping));
        Assert.Equal(keeping.OrderDescending(), keeping);
        Assert.NotEqual(Market().Transfers.Count, Market(new() { BowlingMainMin = 9 }).Transfers.Count);
        // the academy is for his own manager
        Assert.DoesNotContain(Market().Transfers, transfer => transfer.Player.IsEligibleToUnlockCharacteristic);
    }

    [Fact]
    public void A_search_is_kept_until_the_manager_looks_for_something_else()
    {
        MoveOn();
        var young = Market(new() { AgeMax = 24, ActivePriceMax = 5_000_000_000 });
        Assert.Equal((true, 24, 5_000_000_000),
            (young.TransferFilterApplied, young.TransferFilterCriteria.AgeMax, young.TransferFilterCriteria.ActivePriceMax));
        Assert.Equal(young.Transfers.Select(transfer => transfer.Id), Market().Transfers.Select(transfer => transfer.Id));
        Assert.False(Market(new()).TransferFilterApplied);
        Assert.False(Market().TransferFilterApplied);
        Assert.False(Market(new() { RegionId = Places.Regions[0].Id, PlayerCharacteristicTypes = Trait.All[0].Type }).TransferFilterApplied);

        Assert.Equal("ERROR", Guru(1).Status);
        World.Managers.Change(Manager).MemberUntil = long.MaxValue;
        var bowlers = new FavoriteTransferCriteria { BowlingMainMin = 4, SortSkill = "bowling_main" };
        Assert.Equal("SUCCESS", Game.Ask(ApiHelper.UpdateTransferGuruFilters(Guru(1).FavoriteTransferCriteria.CriteriaId, bowlers)).Status);
        Assert.All(Guru(1).FavoriteTransfers, transfer => Assert.True(SkillScale.Value(transfer.Player.PlayerSkills.BowlingMain) >= 4));
        Assert.NotEmpty(Guru(1).FavoriteTransfers);
        Assert.Equal(0, Guru(0).FavoriteTransferCriteria.BowlingMainMin);
        // his page has no way to more of them
        Assert.Equal(World.Auctions.Count, Guru(0).FavoriteTransfers.Count);

        TransferGuruData Guru(int search) => Game.Ask(ApiHelper.GetTransferGuruInitialData(search, 0));
    }

    [Fact]
    public void A_new_manager_learns_the_market_with_players_of_his_own()
    {
        World.Managers.Change(Manager).Trade.HasBought = false;
        var offer = Market();
        // the star among them is something to dream of
        Assert.Equal((true, "locked, open, open, open"),
            (offer.IsFakeAuction, string.Join(", ", offer.Transfers.Select(transfer => transfer.LockPlayer ? "locked" : "open"))));
        Assert.Equal("INSUFFICIENT_FINANCE", Buy(offer.Transfers[0].Player.Id));
        int id = offer.Transfers[1].Player.Id;
        long price = Game.Ask(ApiHelper.FakePlayerProfileUrl(id)).ActiveTransfer.MinAllowedBidAmount;
        // what comes in while he thinks it over changes nothing
        World.Bank.Pay(Own, 50_000, MoneyKind.League, "Won");
        long money = Own.Money;
        // on another machine he has just spent all that he had
        World.Clubs.Change(Own).Money = 0;
        Assert.Equal("INSUFFICIENT_FINANCE", Game.Ask(ApiHelper.BuyFakeAuctionPlayer(id, $"{price}")).Status);
        World.Clubs.Change(Own).Money = money;
        Assert.Equal("ERROR", Buy(World.Cricketers.First().Id));
        Assert.StartsWith("He costs more by now", Game.Ask(ApiHelper.BuyFakeAuctionPlayer(id, $"{price - 1}")).Message);
        Assert.Equal("SUCCESS", Game.Ask(ApiHelper.BuyFakeAuctionPlayer(id, $"{price}")).Status);
        Assert.Equal("ERROR", Buy(offer.Transfers[0].Player.Id));
        Assert.Contains(id, Own.PlayerIds);
        Assert.Equal(money - price, Own.Money);
        Assert.Contains(Game.Ask(ApiHelper.TeamClubHistory(Own.Id)).Transfers, transfer => transfer.Amount == price);
        Assert.Null(World.Cricketers.Find(offer.Transfers[0].Player.Id));
        Assert.False(Market().IsFakeAuction);

        string Buy(int player) => Game.Ask(ApiHelper.BuyFakeAuctionPlayer(player, $"{Own.Money}")).Status!;
    }

    [Fact]
    public void What_a_manager_has_bought_stands_in_his_clubs_history_however_many_others_trade()
    {
        MoveOn();
        var auction = World.Auctions.First(auction => auction.SellerId == 0);
        World.Sales.Add(new() { PlayerId = auction.PlayerId, ToClubId = Own.Id, Amount = 1234 });
        for (int i = 0; i < 700; i++) World.Sales.Add(new() { PlayerId = auction.PlayerId, ToClubId = 0, Amount = 1 });
        World.Commit();
        Ground.Play(TimeSpan.FromHours(1));
        Assert.InRange(World.Sales.Count, 600, 700);
        Assert.Contains(Game.Ask(ApiHelper.TeamClubHistory(Own.Id)).Transfers, transfer => transfer.Amount == 1234);
    }

    [Fact]
    public void An_auction_can_be_reported_once()
    {
        MoveOn();
        int id = World.Auctions.First().PlayerId;
        Assert.Equal("SUCCESS", Game.Ask(ApiHelper.ReportCheating(id)).Status);
        Assert.Equal("ERROR", Game.Ask(ApiHelper.ReportCheating(id)).Status);
        Assert.StartsWith(World.Cricketers[id].Name, World.Operator.Do("transfers"));
        Assert.EndsWith($"(reported by {Manager.Name})", World.Operator.Do("transfers"));
    }
}
