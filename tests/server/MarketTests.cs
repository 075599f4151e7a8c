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
            while (Own.PlayerIds.Count < Server.Market.MostPlayers - 1) World.Squads.AddYouth(World.Clubs.Change(Own), 1, 18 * Core.Player.DaysAYear);
            World.Managers.Change(Manager).Glintcoins = 100;
        });
        Assert.Equal("SUCCESS", Bid(wanted.Player.Id, wanted.MinAllowedBidAmount).Status);
        Assert.StartsWith("You have bid", Game.Ask(ApiHelper.GetAddSeats(100)).Message);
        Assert.StartsWith("Your squad is full", World.Shop.Show(Manager).PlayerData.WhyNoRoom);
        Assert.StartsWith("Your squad is full", Game.Ask(ApiHelper.BuyAPlayerFromStore()).Message);
        Assert.Equal(100, Manager.Glintcoins);
    }

    [Theory]
    [InlineData(4, 25, 5000, true), InlineData(4, 31, 5000, false), InlineData(4, 25, 2500, false), InlineData(6, 31, 2500, true)]
    public void Nobody_is_for_a_new_manager_whose_page_advises_against_him(int level, int years, int fitness, bool isMarked)
    {
        MoveOn();
        var auction = World.Auctions.MaxBy(auction => auction.EndsAt)!;
        Change(() =>
        {
            World.Managers.Change(Manager).Reputation = Reputations.PointsOf(level);
            foreach (var player in World.PlayersOf(Own)) World.Cricketers.Change(player).ScaleSkills(.1f);
            var wanted = World.Cricketers.Change(World.Cricketers[auction.PlayerId]);
            (wanted.BattingSeam, wanted.BattingSpin, wanted.BowlingMain, wanted.Keeping, wanted.Fitness) = (3000, 3000, 0, 0, fitness);
            wanted.BornAt = World.Now - years * (long)Core.Player.DaysAYear * WorldClock.Day;
        });
        Assert.Equal(isMarked, World.MarketTips.Helps(Own, auction));
    }

    [Fact]
    public void Whoever_looks_for_players_finds_those_on_top_who_would_play_for_him()
    {
        MoveOn();
        Change(() =>
        {
            World.Managers.Change(Manager).Reputation = Reputations.PointsOf(Server.Market.LevelForAnybody);
            foreach (var player in World.PlayersOf(Own)) World.Cricketers.Change(player).ScaleSkills(20);
        });
        Assert.Equal("None whom you can buy would get into your eleven", Market().Helping);
        var star = World.Auctions.MaxBy(auction => auction.EndsAt)!.PlayerId;
        Change(() => World.Cricketers.Change(World.Cricketers[star]).ScaleSkills(1000));
        var found = Market();
        Assert.Equal(("", star), (found.Helping, found.Transfers[0].Player.Id));
        Assert.Equal(star, found.Transfers.Single(transfer => transfer.WouldPlay).Player.Id);
        Assert.Equal("He would get into your eleven", Market(new() { BattingSeamMin = 20, BowlingMainMin = 20 }).Helping);
        // an order that he has asked for stays
        var byAge = Market(new() { SortSkill = "age" });
        Assert.Equal(byAge.Transfers.OrderBy(transfer => transfer.Player.Age), byAge.Transfers);
        Assert.Equal("1 of them would get into your eleven", byAge.Helping);
    }

    [Fact]
    public void An_early_bid_leads_until_just_before_the_end()
    {
        MoveOn();
        var wanted = World.Auctions.Where(auction => auction.LeaderId == 0 && World.Clock.SecondsTo(auction.EndsAt) > 600).ToList();
        Change(() =>
        {
            foreach (var auction in wanted)
            {
                World.Market.Take(auction, Own.Id, auction.NextBid);
                auction.Estimate = 2 * Ratings.Worth(World.Cricketers[auction.PlayerId], World.Now);
            }
        });
        MoveOn();
        Assert.All(wanted, auction => Assert.Equal(Own.Id, auction.LeaderId));
        Ground.Play(TimeSpan.FromHours(1));
        Assert.Contains(wanted, auction => auction.LeaderId != Own.Id);
    }

    [Fact]
    public void Clubs_that_need_the_same_player_leave_him_to_nobody_for_half_his_worth()
    {
        var (dealers, player) = (new Dealers(World), World.Squads.CreateFree(Role.Batsman, stars: 9, years: 25));
        int worth = Ratings.Worth(player, World.Now);
        Auction auction = null!;
        Change(() =>
        {
            auction = dealers.PutUp(player, worth / 2, seconds: 60, fee: 0);
            World.Market.Take(auction, Own.Id, auction.NextBid);
            auction.EndsAt = World.Now + 60;
        });
        var (club, amount) = Answer();
        Assert.InRange(amount, .69f * worth, worth);
        // whoever is alone in needing him has no reason to offer more than the next price
        Change(() =>
        {
            foreach (var other in World.Clubs.Where(other => other != club)) World.Clubs.Change(other).Money = 0;
        });
        Assert.Equal((club, auction.NextBid), Answer());

        (Club, long) Answer()
        {
            for (int look = 0; look < 100; look++)
                if (dealers.BidFor(auction) is { } bid) return bid;
            throw new InvalidOperationException("Nobody bids.");
        }
    }

    [Fact]
    public void Nobody_gets_his_friend_s_best_player_for_nothing()
    {
        var best = World.PlayersOf(Own).MaxBy(player => Ratings.Worth(player, World.Now))!;
        Sell(best.Id, Server.Market.CheapestPlayer);
        var auction = World.Market.Of(best)!;
        for (int i = 0; i < 4 && auction.Bids.Count == 0; i++) MoveOn();
        Assert.InRange(auction.Price, Ratings.Worth(best, World.Now) / 3, Ratings.Worth(best, World.Now));
    }

    [Fact]
    public void A_sold_player_brings_his_price_without_the_fee()
    {
        int id = Own.PlayerIds[0], price = Ratings.Worth(World.Cricketers[id], World.Now) / 100 * 100;
        var bought = World.Clubs.First(club => club.ManagerId != Manager.Id && club.PlayerIds.Count > 0);
        Assert.Equal("ERROR", Sell(bought.PlayerIds[0], 50_000).Status);
        Assert.Equal("ERROR", Sell(id, price, hours: 1).Status);
        Assert.Equal("SUCCESS", Sell(id, price).Status);
        Assert.Equal(id, Market(new() { SortSkill = "created_at" }).Transfers.Single(transfer => transfer.IsOwn).Player.Id);
        Assert.Equal("ERROR", Sell(id, price).Status);
        Assert.Equal("ERROR", Bid(id, price).Status);
        Assert.Equal("ERROR", Game.Ask(ApiHelper.SubmitFire(id)).Status);

        var auction = World.Auctions.Change(World.Auctions.First(auction => auction.PlayerId == id));
        auction.Bids.Add(new() { ClubId = bought.Id, Amount = price });
        Assert.Equal(price - price / 50, Game.Ask(ApiHelper.FinancesPageUrl()).ActiveStatements.Single(sale => sale.PlayerId == id).Amount);
        auction.EndsAt = World.Now;
        MoveOn();
        Assert.DoesNotContain(id, Own.PlayerIds);
        Assert.Contains(id, World.Clubs[bought.Id].PlayerIds);
        Assert.Contains(World.Payments, payment => payment.Amount == price - price / 50 && payment.ClubId == Own.Id);
    }

    [Fact]
    public void Whoever_was_a_bargain_brings_no_more_until_he_has_played_for_his_club()
    {
        var bargain = World.Squads.CreateFree(Role.Batsman, stars: 8, years: 25);
        long worth = Ratings.Worth(bargain, World.Now), paid = worth / 2;
        Change(() =>
        {
            World.Squads.Transfer(bargain, from: null, Own);
            World.MarketPrices.Note(bargain, paid);
        });
        Assert.InRange(Profile().LowerPrice, paid, paid + 1);
        Assert.Contains("(0 so far)", Profile().WhyLowerPrice);
        Change(() => World.Cricketers.Change(bargain).Season.Matches = MarketPrices.Proof / 2);
        Assert.InRange(Profile().LowerPrice, worth * 3 / 4, worth * 3 / 4 + 2);

        // nobody bids more for him than that, give or take what they may think of anybody
        Assert.Equal("SUCCESS", Sell(bargain.Id, (int)paid).Status);
        Assert.InRange(World.Market.Of(bargain)!.Estimate, worth * 3 / 4 - 1, 1.4f * worth * 3 / 4 + 2);
        // what he has done in earlier seasons counts too
        Change(() => World.Statistics.Close(bargain, World.Leagues[Own.LeagueId]));
        Change(() => World.Cricketers.Change(bargain).Season.Matches = MarketPrices.Proof / 2);
        Assert.Equal((0, ""), (Profile().LowerPrice, Profile().WhyLowerPrice));
        // but nothing from before he was sold and bought back
        Change(() => World.MarketPrices.Note(bargain, paid));
        Assert.Contains("(0 so far)", Profile().WhyLowerPrice);
        // nor does a small saving make him cheap
        Change(() => World.MarketPrices.Note(bargain, worth * 97 / 100));
        Assert.Equal((0, ""), (Profile().LowerPrice, Profile().WhyLowerPrice));

        PlayerProfileData Profile() => Game.Ask(ApiHelper.PlayerProfileUrl(bargain.Id, false));
    }

    [Fact]
    public void A_friend_who_buys_a_bargain_at_its_worth_can_not_sell_it_on_for_that()
    {
        var own = Own;
        SignUp();
        var (friend, bargain) = (World.Clubs[Person("Bob Ray").ClubId], World.Squads.CreateFree(Role.Batsman, stars: 8, years: 25));
        int worth = Ratings.Worth(bargain, World.Now) / 100 * 100;
        Change(() =>
        {
            World.Squads.Transfer(bargain, from: null, own);
            World.MarketPrices.Note(bargain, worth / 2);
            World.Clubs.Change(friend).Money = 2 * worth;
        });
        Assert.Equal("SUCCESS", Sell(bargain.Id, worth).Status);
        Change(() =>
        {
            var auction = World.Auctions.Change(World.Market.Of(bargain)!);
            auction.Bids.Add(new() { ClubId = friend.Id, Amount = worth });
            auction.EndsAt = World.Now;
        });
        MoveOn();
        Assert.Equal(friend.Id, bargain.ClubId);
        Assert.InRange(World.MarketPrices.Of(bargain), .49f * worth, .51f * worth);
    }

    /// <summary>However deep in debt a club is, there is a way out.</summary>
    [Fact]
    public void In_debt_even_one_of_the_last_eleven_can_be_sold()
    {
        Change(() =>
        {
            while (World.Market.CanLose(Own)) World.Market.Release(Own, World.Cricketers[Own.PlayerIds[^1]]);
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
        Assert.Equal(Server.Market.FewestPlayers, Own.PlayerIds.Count);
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

    /// <summary>Pages propose this price, and a club in need has no time to ask for less.</summary>
    [Fact]
    public void No_computer_manager_finds_what_a_player_is_worth_too_much() => Change(() =>
    {
        foreach (var player in World.PlayersOf(Own).ToList())
        {
            int worth = Ratings.Worth(player, World.Now);
            World.Market.Sell(Own, player, worth, hours: 24);
            Assert.InRange(World.Market.Of(player)!.Estimate, worth, 2L * worth);
            World.Market.Withdraw(player);
        }
    });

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
    public void Prices_are_compared_with_those_of_players_of_his_craft_skill_and_age()
    {
        World.Managers.Change(Manager).MemberUntil = long.MaxValue;
        var player = World.Cricketers[Own.PlayerIds[0]];
        int index = Ratings.SkillIndex(player), age = PlayerCards.Age(player, World.Now);
        foreach (var (amount, skill, years, levels) in new[] { (1, index, 8, 0), (2, 2 * index, 0, 0), (3, index + index / 20, 1, 0), (4, index, 0, 10) })
            World.Sales.Add(new()
            {
                PlayerId = -1, ToClubId = Own.Id, Amount = amount, SkillIndex = skill, Age = age + years * Core.Player.DaysAYear,
                Levels = Sale.LevelsOf(player).ConvertAll(level => level + levels),
            });
        World.Commit();
        Assert.Equal([3, 1, 2, 4], Game.Ask(ApiHelper.GetPlayerMarketPriceData(player.Id)).ComparativeResultsData.Select(sale => sale.Amount));
    }

    [Fact]
    public void Computer_managers_trade_and_their_squads_stay_whole()
    {
        Ground.Play(TimeSpan.FromHours(2));
        Assert.InRange(World.Auctions.Count, 60, 130);
        Assert.Contains(World.Sales, sale => sale.FromClubId != 0 && sale.ToClubId != 0);
        Assert.All(World.Clubs.Where(club => !World.IsManaged(club.Id)), club => Assert.InRange(club.PlayerIds.Count, 15, 18));
        Assert.All(World.Clubs.SelectMany(club => club.PlayerIds.Select(id => (id, club.Id))),
            place => Assert.Equal(place.Item2, World.Cricketers[place.id].ClubId));
        Assert.All(World.Auctions.Where(auction => World.Cricketers.Find(auction.PlayerId) != null),
            auction => Assert.Equal(auction.SellerId, World.Cricketers[auction.PlayerId].ClubId));
        // they go where they play: six in ten would by chance
        var bought = World.Sales.Select(sale => World.Cricketers.Find(sale.PlayerId)).OfType<Cricketer>()
            .Where(player => World.Clubs.Find(player.ClubId) is { } club && !World.IsManaged(club.Id)).ToList();
        int playing = bought.Count(player => Lineups.ChooseForLong(World.SquadOf(World.Clubs[player.ClubId])).BattingOrder.Contains(player.Id));
        Assert.InRange(playing / (float)bought.Count, .7f, 1);
    }

    [Fact]
    public void A_computers_club_lets_nobody_go_who_plays()
    {
        var dealers = new Dealers(World);
        foreach (var club in World.Pyramid.Of(1)[0].Table.ConvertAll(standing => World.Clubs[standing.ClubId]))
        {
            var newcomer = World.Squads.CreateFree(Role.AllRounder, stars: 12, years: 25);
            Change(() => World.Squads.Transfer(newcomer, from: null, club));
            var eleven = Lineups.ChooseForLong(World.SquadOf(club)).BattingOrder.ToList();
            Change(() => dealers.Welcome(newcomer, club));
            Assert.DoesNotContain(World.AuctionsOf[club.Id], auction => eleven.Contains(auction.PlayerId));
            Assert.Empty(eleven.Except(club.PlayerIds));
        }
    }

    [Fact]
    public void Stars_above_his_level_are_closed_to_a_manager()
    {
        MoveOn();
        var star = World.Auctions.First(auction => auction.SellerId == 0 && Server.Market.LevelFor(World.Cricketers[auction.PlayerId]) > 3);
        Assert.True(Game.Ask(ApiHelper.RefreshActiveTransfer(star.PlayerId)).ActiveTransfer.LockPlayer);
        Assert.Equal("ERROR", Bid(star.PlayerId, star.NextBid).Status);
    }

    [Fact]
    public void A_champion_hears_of_the_stars_of_his_rivals_and_can_buy_them_for_what_they_are_worth()
    {
        var rivals = World.Pyramid.Of(1)[0].Table.ConvertAll(standing => World.Clubs[standing.ClubId]);
        var dealers = new Dealers(World);
        Auction? sale = null;
        Change(() =>
        {
            World.Clubs.Change(Own).Money = 50_000_000;
            World.Managers.Change(Manager).Reputation = Reputations.PointsOf(15);
        });
        for (int round = 0; sale == null && round < 1000; round++)
        {
            Change(dealers.OfferPlayers);
            sale = rivals.SelectMany(club => World.AuctionsOf[club.Id]).FirstOrDefault(auction => auction.PlayerId == DearestOf(auction.SellerId).Id);
        }
        var star = World.Cricketers[sale!.PlayerId];
        Assert.InRange(sale.AskingPrice, Ratings.Worth(star, World.Now) - 100, Ratings.Worth(star, World.Now));
        Assert.Equal((PageNames.PlayerAuction, star.Id), (World.Notices.Urgent(Manager)?.Page, World.Notices.Urgent(Manager)?.PageId));
        Change(() =>
        {
            World.Cricketers.Change(star).ScaleSkills(18 / Ratings.Best(star));
            foreach (var other in World.Auctions.Where(other => other != sale).ToList()) World.Auctions.Remove(other);
        });
        // nobody is sent to a player whose own salary would be missing
        foreach (int spare in new[] { -1, 0 })
        {
            Change(() => World.Clubs.Change(Own).Money += sale.NextBid + Ratings.Salary(star) + spare - World.Budgets.MoneyAhead(Own));
            var told = Game.Dashboard().DashboardCounters.FindAll(task => task.Type == TaskKind.PlayerForSale);
            Assert.Equal(spare == 0, told.Exists(task => task.Title.StartsWith(star.Name)));
        }
        Assert.Equal("SUCCESS", Bid(star.Id, sale.NextBid).Status);
        Assert.Contains(World.Notices.Of(Manager), notice => notice.PageId == star.Id);
        Change(() => World.Notices.See(Manager, PageNames.PlayerAuction));
        Change(() => World.Market.Withdraw(star));
        Assert.DoesNotContain(World.Notices.Of(Manager), notice => notice.PageId == star.Id);

        Cricketer DearestOf(int clubId) => World.PlayersOf(World.Clubs[clubId]).MaxBy(player => Ratings.Worth(player, World.Now))!;
    }

    [Fact]
    public void Nobody_sells_a_star_whom_he_has_just_bought()
    {
        var rivals = World.Pyramid.Of(1)[0].Table.ConvertAll(standing => World.Clubs[standing.ClubId]);
        var bought = rivals.SelectMany(World.PlayersOf).ToList();
        Change(() =>
        {
            World.Clubs.Change(Own).Money = 50_000_000;
            World.Managers.Change(Manager).Reputation = Reputations.PointsOf(15);
            bought.ForEach(player => World.MarketPrices.Note(player, Ratings.Worth(player, World.Now)));
        });
        var dealers = new Dealers(World);
        for (int round = 0; round < 300; round++) Change(dealers.OfferPlayers);
        // only stars cost all that they are worth
        Assert.DoesNotContain(rivals.SelectMany(club => World.AuctionsOf[club.Id]),
            auction => auction.AskingPrice > Ratings.Worth(World.Cricketers[auction.PlayerId], World.Now) - 100);
    }

    [Fact]
    public void A_champion_who_lacks_a_keeper_finds_one_among_the_stars_of_his_rivals()
    {
        const int Level = 12;
        var league = World.Pyramid.Of(1)[0];
        Change(() =>
        {
            World.Leagues.Change(league).Table[0].ClubId = Own.Id;
            World.Clubs.Change(Own).Money = 30_000_000;
            World.Managers.Change(Manager).Reputation = Reputations.PointsOf(Level);
            foreach (var player in World.PlayersOf(Own))
            {
                World.Cricketers.Change(player);
                player.BattingSeam = player.BattingSpin = player.BowlingMain = player.BowlingVariation = 20_000;
            }
        });
        var dealers = new Dealers(World);
        List<Auction> stars = [];
        for (int round = 0; stars.Count == 0 && round < 1000; round++)
        {
            Change(dealers.OfferPlayers);
            stars = [.. league.Table.SelectMany(standing => World.AuctionsOf[standing.ClubId])
                .Where(auction => auction.AskingPrice > Ratings.Worth(World.Cricketers[auction.PlayerId], World.Now) - 100)];
        }
        var keeper = World.Cricketers[Assert.Single(stars).PlayerId];
        Assert.Equal(Role.Keeper, Squads.RoleOf(keeper));
        // one whom he can have
        Assert.InRange(stars[0].AskingPrice, 1, World.Budgets.MoneyAhead(Own));
        Assert.InRange(Server.Market.LevelFor(keeper), 1, Level);
    }

    [Fact]
    public void Whoever_is_about_to_get_a_keeper_is_advised_no_second_one()
    {
        var (first, second) = (PutUp(), PutUp());
        Change(() => World.Managers.Change(Manager).Reputation = Reputations.PointsOf(Server.Market.LevelForAnybody));
        Assert.True(World.MarketTips.IsFor(Own, first) && World.MarketTips.IsFor(Own, second));
        Assert.Equal("SUCCESS", Bid(first.Id, 1000).Status);
        Assert.False(World.MarketTips.IsFor(Own, second));

        Cricketer PutUp()
        {
            Cricketer keeper = null!;
            Change(() =>
            {
                keeper = World.Cricketers.Change(World.Squads.CreateFree(Role.Keeper, stars: 6, years: 22));
                (keeper.Keeping, keeper.Fitness) = (9000, Cricketer.UsualFitness);
                keeper.BattingSeam = keeper.BattingSpin = keeper.BowlingMain = keeper.BowlingVariation = 0;
                new Dealers(World).PutUp(keeper, 1000, WorldClock.Day, fee: 0);
            });
            return keeper;
        }
    }

    [Fact]
    public void The_tip_is_somebody_whom_the_club_can_pay_when_others_bid_too()
    {
        var (dream, good) = (PutUp(stars: 10), PutUp(stars: 6));
        Change(() =>
        {
            World.Managers.Change(Manager).Reputation = Reputations.PointsOf(Server.Market.LevelForAnybody);
            World.Clubs.Change(Own).Money = World.Budgets.DueOf(Own) + PriceOf(good) + Ratings.Salary(good);
        });
        Assert.Equal(good.Id, World.MarketTips.For(Own, World.Auctions)?.PlayerId);
        Change(() => World.Clubs.Change(Own).Money += PriceOf(dream) + Ratings.Salary(dream));
        Assert.Equal(dream.Id, World.MarketTips.For(Own, World.Auctions)?.PlayerId);

        long PriceOf(Cricketer player) => World.MarketPrices.Of(player);

        Cricketer PutUp(float stars)
        {
            Cricketer player = null!;
            Change(() =>
            {
                player = World.Cricketers.Change(World.Squads.CreateFree(Role.Batsman, stars, years: 22));
                player.Fitness = Cricketer.UsualFitness;
                new Dealers(World).PutUp(player, 1000, WorldClock.Day, fee: 0);
            });
            return player;
        }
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
