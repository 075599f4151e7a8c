namespace Vantrel.Server.Tests;

/// <summary>Tests the prices at which players are bought and sold.</summary>
public sealed class MarketPricesTests : ManagerTests
{
    public MarketPricesTests() => World.Managers.Edit(Manager).Trade.HasBought = true;

    /// <summary>
    /// Waits until auctions that are over have been settled, and computer managers have put players up for sale.
    /// </summary>
    void WaitForMarketRound() => TestServer.Advance(TimeSpan.FromMinutes(4));

    ApiResponse Bid(int player, long amount) => Game.Send(ApiHelper.SubmitBid(player, $"{amount}"));

    ApiResponse Sell(int player, long price, int hours = 24) =>
        Game.Send(ApiHelper.StartAuction(player, (int)price, hours));

    PlayerProfileData GetProfile(Cricketer player) => Game.Send(ApiHelper.GetPlayerProfile(player.Id, false));

    /// <summary>Computer managers never bid less than about a third of what a player is worth.</summary>
    [Fact]
    public void Computer_managers_bid_up_a_player_who_is_offered_too_cheaply()
    {
        var best = World.PlayersOf(OwnClub).MaxBy(player => Ratings.Worth(player, World.Now))!;
        long worth = Ratings.Worth(best, World.Now);
        Sell(best.Id, ClubRules.MinAskingPrice);
        var auction = World.Market.AuctionOf(best)!;

        WaitForFirstBid(auction);

        Assert.InRange(auction.Price, worth / 3, worth);
    }

    void WaitForFirstBid(Auction auction)
    {
        const int MaxRounds = 4;
        for (int round = 0; round < MaxRounds && auction.Bids.Count == 0; round++)
            WaitForMarketRound();
    }

    [Fact]
    public void Managers_can_sell_only_their_own_players()
    {
        int ownPlayerId = OwnClub.PlayerIds[0];
        int strangerId = World.Clubs.First(club => club != OwnClub && club.PlayerIds.Count > 0).PlayerIds[0];

        Assert.Equal(ResponseStatus.Error, Sell(strangerId, 50_000).Status);
        Assert.Equal(ResponseStatus.Success, Sell(ownPlayerId, 50_000).Status);
    }

    [Fact]
    public void Auction_lasts_at_least_a_day()
    {
        int id = OwnClub.PlayerIds[0];
        Assert.Equal(ResponseStatus.Error, Sell(id, 50_000, hours: 1).Status);
        Assert.Equal(ResponseStatus.Success, Sell(id, 50_000, hours: 24).Status);
    }

    /// <summary>Returns the first page of the market, with the latest auctions.</summary>
    List<PlayerAuction> GetLatestAuctions()
    {
        const string LatestFirst = "created_at";
        return Game.Send(
            ApiHelper.GetAuctions(
                new() { SortOrder = LatestFirst },
                offset: 0,
                showFilterOptions: 1,
                classification: "",
                sortSkill: LatestFirst,
                sortByDesc: 0
            )
        ).Auctions;
    }

    [Fact]
    public void Seller_can_not_sell_fire_or_bid_for_a_player_during_his_auction()
    {
        const int Price = 50_000;
        int id = OwnClub.PlayerIds[0];
        Assert.Equal(ResponseStatus.Success, Sell(id, Price).Status);

        Assert.Equal(ResponseStatus.Error, Sell(id, Price).Status);
        Assert.Equal(ResponseStatus.Error, Bid(id, Price).Status);
        Game.ExpectRefusal(ApiHelper.FirePlayer(id));
    }

    [Fact]
    public void Market_marks_the_managers_own_auction()
    {
        int id = OwnClub.PlayerIds[0];
        Sell(id, price: 50_000);

        var ownAuction = Assert.Single(GetLatestAuctions(), auction => auction.IsOwn);
        Assert.Equal(id, ownAuction.Player.Id);
    }

    const int AuctionPrice = 50_000;
    const int PriceMinusTwoPercent = 49_000;

    [Fact]
    public void Seller_receives_the_price_minus_a_fee_of_two_percent()
    {
        var player = World.Cricketers[OwnClub.PlayerIds[0]];
        var buyer = World.Clubs.First(club => club != OwnClub && club.PlayerIds.Count > 0);
        Sell(player.Id, AuctionPrice);

        AddBid(player, buyer, AuctionPrice);
        EndAuction(player);

        Assert.DoesNotContain(player.Id, OwnClub.PlayerIds);
        Assert.Contains(player.Id, buyer.PlayerIds);
        var income = World.Payments.Where(payment => payment.ClubId == OwnClub.Id).Select(payment => payment.Amount);
        Assert.Contains(PriceMinusTwoPercent, income);
    }

    [Fact]
    public void Finances_page_expects_the_price_minus_the_fee_once_somebody_has_bid()
    {
        var player = World.Cricketers[OwnClub.PlayerIds[0]];
        Sell(player.Id, AuctionPrice);

        AddBid(player, World.Clubs.First(club => club != OwnClub), AuctionPrice);

        var expectedSales = Game.Send(ApiHelper.GetFinancesPage()).FuturePayments;
        Assert.Equal(PriceMinusTwoPercent, expectedSales.Single(sale => sale.PlayerId == player.Id).Amount);
    }

    void AddBid(Cricketer player, Club bidder, long amount) =>
        ChangeWorld(() =>
        {
            var auction = World.Market.AuctionOf(player)!;
            World.Auctions.Edit(auction).Bids.Add(new() { ClubId = bidder.Id, Amount = amount });
        });

    void EndAuction(Cricketer player)
    {
        ChangeWorld(() => World.Auctions.Edit(World.Market.AuctionOf(player)!).EndsAt = World.Now);
        WaitForMarketRound();
    }

    /// <summary>Adds a player to the manager's club who has cost a fraction of what he is worth.</summary>
    Cricketer BuyPlayer(double fractionOfWorth)
    {
        var player = World.Squads.CreateFreeAgent(Role.Batsman, stars: 8, years: 25);
        ChangeWorld(() => World.Squads.Transfer(player, from: null, OwnClub));
        RecordPurchase(player, fractionOfWorth);
        return player;
    }

    void RecordPurchase(Cricketer player, double fractionOfWorth) =>
        ChangeWorld(() =>
            World.MarketPrices.RecordPurchase(player, (long)(fractionOfWorth * Ratings.Worth(player, World.Now)))
        );

    void PlayMatches(Cricketer player, int matches) =>
        ChangeWorld(() => World.Cricketers.Edit(player).Season.Matches += matches);

    /// <summary>
    /// A bargain can be sold at full price after 54 league matches. Until then, his price rises with each match.
    /// </summary>
    [Theory]
    [InlineData(0, .5)]
    [InlineData(27, .75)]
    public void Resale_price_of_a_half_price_bargain_rises_with_each_match(int matches, double fractionOfWorth)
    {
        const double RoundingError = 2;
        var bargain = BuyPlayer(fractionOfWorth: .5);
        long worth = Ratings.Worth(bargain, World.Now);

        PlayMatches(bargain, matches);

        Assert.Equal(fractionOfWorth * worth, GetProfile(bargain).LowerPrice, RoundingError);
    }

    [Fact]
    public void Players_page_tells_when_a_bargain_can_be_sold_at_full_price()
    {
        var bargain = BuyPlayer(fractionOfWorth: .5);
        Assert.Contains("after 54 more", GetProfile(bargain).WhyLowerPrice);
    }

    /// <summary>A player who was bought for less than he is worth can be sold at full price after 54 matches.</summary>
    [Fact]
    public void Matches_of_two_seasons_count_until_a_bargain_can_be_sold_at_full_price()
    {
        var bargain = BuyPlayer(fractionOfWorth: .5);

        PlayMatches(bargain, 36);
        EndSeason(bargain);
        PlayMatches(bargain, 17);
        Assert.Contains("after 1 more", GetProfile(bargain).WhyLowerPrice);

        PlayMatches(bargain, 1);
        AssertFullPrice(bargain);
    }

    void EndSeason(Cricketer player) =>
        ChangeWorld(() => World.Statistics.StoreSeason(player, World.Leagues[OwnClub.LeagueId]));

    /// <summary>Checks that a player can be sold for all that he is worth.</summary>
    void AssertFullPrice(Cricketer player)
    {
        var profile = GetProfile(player);
        Assert.Equal(0, profile.LowerPrice);
        Assert.Equal("", profile.WhyLowerPrice);
    }

    /// <summary>A player bought below his worth can be sold at full price after 54 matches.</summary>
    [Fact]
    public void Bargain_who_is_bought_a_second_time_must_play_all_matches_again()
    {
        var bargain = BuyPlayer(fractionOfWorth: .5);
        PlayMatches(bargain, 54);
        AssertFullPrice(bargain);

        RecordPurchase(bargain, fractionOfWorth: .5);

        Assert.Contains("after 54 more league matches", GetProfile(bargain).WhyLowerPrice);
    }

    [Fact]
    public void Player_bought_slightly_below_his_worth_is_no_bargain()
    {
        var player = BuyPlayer(fractionOfWorth: .97);
        AssertFullPrice(player);
    }

    /// <summary>
    /// How much computer managers would pay for the same player differs from auction to auction. If they paid much more
    /// than usual, human managers could live off buying and selling.
    /// </summary>
    [Fact]
    public void Computer_managers_pay_up_to_10_percent_more_than_the_usual_price()
    {
        var player = World.Cricketers[OwnClub.PlayerIds[0]];

        var highestBids = SellAgainAndAgain(player, auctions: 200);

        long usualPrice = World.MarketPrices.PriceOf(player);
        Assert.Equal(1, highestBids.Min() / usualPrice, tolerance: .01);
        Assert.Equal(1.1, highestBids.Max() / usualPrice, tolerance: .01);
    }

    /// <summary>Offers a player several times, and returns how much computer managers would have paid each time.</summary>
    List<double> SellAgainAndAgain(Cricketer player, int auctions)
    {
        var highestBids = new List<double>();
        ChangeWorld(() =>
        {
            for (int i = 0; i < auctions; i++)
            {
                var auction = new ComputerTrading(World).CreateAuction(player, price: 1000, WorldClock.Day, fee: 0);
                highestBids.Add(auction.Estimate);
                World.Market.Withdraw(player);
            }
        });
        return highestBids;
    }

    /// <summary>Otherwise, managers could earn money without playing cricket.</summary>
    [Fact]
    public void Computer_managers_never_pay_full_price_for_a_player_just_bought_for_half_of_it()
    {
        var bargain = BuyPlayer(fractionOfWorth: .5);

        Assert.Equal(ResponseStatus.Success, Sell(bargain.Id, price: 50_000).Status);

        long highestBidOfComputerManagers = World.Market.AuctionOf(bargain)!.Estimate;
        Assert.True(highestBidOfComputerManagers < Ratings.Worth(bargain, World.Now));
    }

    /// <summary>A player bought for half of his worth stays that cheap until he has played some matches.</summary>
    [Fact]
    public void Friend_who_pays_too_much_for_a_bargain_does_not_raise_his_price()
    {
        var bargain = BuyPlayer(fractionOfWorth: .5);
        int worth = Ratings.Worth(bargain, World.Now);
        var friendsClub = SignUpFriend(money: worth);

        SellTo(friendsClub, bargain, price: worth);

        Assert.Equal(friendsClub.Id, bargain.ClubId);
        Assert.Equal(.5, World.MarketPrices.PriceOf(bargain) / (double)worth, tolerance: .01);
    }

    /// <summary>Otherwise, somebody could found a second club, and let it spend all its money on a weak player.</summary>
    [Fact]
    public void Seller_does_not_get_what_a_friend_pays_far_above_the_value()
    {
        var ownClub = OwnClub;
        var player = World.Cricketers[ownClub.PlayerIds[0]];
        int worth = Ratings.Worth(player, World.Now);
        int price = 4 * worth;
        var friendsClub = SignUpFriend(money: price);

        SellTo(friendsClub, player, price);

        Assert.Equal(friendsClub.Id, player.ClubId);
        Assert.Equal(0, friendsClub.Money);
        long income = World.PaymentsOf[(ownClub.Id, PaymentCurrency.Money)][^1].Amount;
        Assert.InRange(income, 1.4 * worth, 2.1 * worth);
    }

    void SellTo(Club buyer, Cricketer player, int price)
    {
        Assert.Equal(ResponseStatus.Success, Sell(player.Id, price).Status);
        AddBid(player, buyer, price);
        EndAuction(player);
    }

    Club SignUpFriend(long money)
    {
        SignUp("Bob Ray");
        var club = World.Clubs[FindManager("Bob Ray").ClubId];
        ChangeWorld(() => World.Clubs.Edit(club).Money = money);
        return club;
    }

    /// <summary>A tenth of a player's skill makes as much difference as a year of his age.</summary>
    [Fact]
    public void Price_comparison_begins_with_the_most_similar_players()
    {
        const int SimilarPlayersPrice = 1000;
        const int OlderPlayersPrice = 2000;
        const int BetterPlayersPrice = 3000;
        var player = World.Cricketers[OwnClub.PlayerIds[0]];

        AddSale(OlderPlayersPrice, player, moreYears: 8);
        AddSale(BetterPlayersPrice, player, skillFactor: 2);
        AddSale(SimilarPlayersPrice, player, skillFactor: 1.05f, moreYears: 1);

        Assert.Equal([SimilarPlayersPrice, OlderPlayersPrice, BetterPlayersPrice], GetPricesOfSimilarPlayers(player));
    }

    [Fact]
    public void Price_comparison_leaves_out_players_with_other_strengths()
    {
        const int SimilarPlayersPrice = 1000;
        var player = World.Cricketers[OwnClub.PlayerIds[0]];

        AddSale(SimilarPlayersPrice, player, moreYears: 1);
        AddSale(price: 2000, player, moreLevels: 10);

        Assert.Equal([SimilarPlayersPrice], GetPricesOfSimilarPlayers(player));
    }

    /// <summary>Returns the prices that members can see when they sell a player.</summary>
    IEnumerable<long> GetPricesOfSimilarPlayers(Cricketer player)
    {
        BecomeMember();
        return Game.Send(ApiHelper.GetMarketPrices(player.Id)).SoldPrices.Select(sale => (long)sale.Amount);
    }

    /// <summary>Adds the sale of somebody who differs from the given player only as described.</summary>
    void AddSale(int price, Cricketer player, float skillFactor = 1, int moreYears = 0, int moreLevels = 0) =>
        ChangeWorld(() =>
            World.Sales.Add(
                new()
                {
                    PlayerId = -1,
                    ToClubId = OwnClub.Id,
                    Amount = price,
                    SkillIndex = (int)(skillFactor * Ratings.SkillIndex(player)),
                    Age = PlayerCards.AgeInDays(player, World.Now) + moreYears * Core.Player.DaysAYear,
                    Levels = Sale.LevelsOf(player).ConvertAll(level => level + moreLevels),
                }
            )
        );
}
