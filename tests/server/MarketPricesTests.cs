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

    [Fact]
    public void Computer_managers_bid_up_a_player_who_is_offered_too_cheaply()
    {
        var best = World.PlayersOf(OwnClub).MaxBy(player => Ratings.Worth(player, World.Now))!;
        long worth = Ratings.Worth(best, World.Now);
        Sell(best.Id, ClubRules.MinAskingPrice);
        var auction = World.Market.AuctionOf(best)!;

        for (int round = 0; round < 4 && auction.Bids.Count == 0; round++)
            WaitForMarketRound();

        Assert.InRange(auction.Price, worth / 3, worth);
    }

    [Fact]
    public void Managers_can_sell_only_their_own_players_and_not_within_an_hour()
    {
        int ownPlayerId = OwnClub.PlayerIds[0];
        int strangerId = World.Clubs.First(club => club != OwnClub && club.PlayerIds.Count > 0).PlayerIds[0];

        Assert.Equal(ResponseStatus.Error, Sell(strangerId, 50_000).Status);
        Assert.Equal(ResponseStatus.Error, Sell(ownPlayerId, 50_000, hours: 1).Status);
        Assert.Equal(ResponseStatus.Success, Sell(ownPlayerId, 50_000).Status);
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

        var latestFirst = new TransferCriteria { SortOrder = "created_at" };
        var auctions = Game.Send(ApiHelper.GetAuctions(latestFirst, 0, 1, "", "ends_at", 0)).Auctions;

        var ownAuction = Assert.Single(auctions, auction => auction.IsOwn);
        Assert.Equal(id, ownAuction.Player.Id);
    }

    [Fact]
    public void Seller_receives_the_price_minus_a_fee_of_two_percent()
    {
        const int Price = 50_000;
        const int Proceeds = Price * 98 / 100;
        var player = World.Cricketers[OwnClub.PlayerIds[0]];
        var buyer = World.Clubs.First(club => club != OwnClub && club.PlayerIds.Count > 0);
        Sell(player.Id, Price);
        var auction = World.Market.AuctionOf(player)!;

        ChangeWorld(() => World.Auctions.Edit(auction).Bids.Add(new() { ClubId = buyer.Id, Amount = Price }));
        var expectedSales = Game.Send(ApiHelper.GetFinancesPage()).FuturePayments;
        Assert.Equal(Proceeds, expectedSales.Single(sale => sale.PlayerId == player.Id).Amount);

        ChangeWorld(() => World.Auctions.Edit(auction).EndsAt = World.Now);
        WaitForMarketRound();
        Assert.DoesNotContain(player.Id, OwnClub.PlayerIds);
        Assert.Contains(player.Id, buyer.PlayerIds);
        Assert.Contains(World.Payments, payment => payment.Amount == Proceeds && payment.ClubId == OwnClub.Id);
    }

    /// <summary>Adds a player to the manager's club who has cost a fraction of what he is worth.</summary>
    Cricketer BuyPlayer(double fractionOfWorth)
    {
        var player = World.Squads.CreateFreeAgent(Role.Batsman, stars: 8, years: 25);
        ChangeWorld(() =>
        {
            World.Squads.Transfer(player, from: null, OwnClub);
            World.MarketPrices.RecordPurchase(player, (long)(fractionOfWorth * Ratings.Worth(player, World.Now)));
        });
        return player;
    }

    void PlayMatches(Cricketer player, int matches) =>
        ChangeWorld(() => World.Cricketers.Edit(player).Season.Matches += matches);

    /// <summary>
    /// A bargain can be sold at full price after eighteen league matches. Until then, his price rises with each match.
    /// </summary>
    [Fact]
    public void Resale_price_of_a_bargain_rises_with_matches_for_the_club()
    {
        const int HalfOfMatches = MarketPrices.FullPriceMatches / 2;
        var bargain = BuyPlayer(fractionOfWorth: .5);
        long worth = Ratings.Worth(bargain, World.Now);
        var profile = GetProfile(bargain);
        Assert.InRange(profile.LowerPrice, worth / 2, worth / 2 + 1);
        Assert.Contains($"after {MarketPrices.FullPriceMatches} more", profile.WhyLowerPrice);

        PlayMatches(bargain, HalfOfMatches);
        Assert.InRange(GetProfile(bargain).LowerPrice, worth * 3 / 4, worth * 3 / 4 + 2);

        // the other half of the matches follows in the next season
        ChangeWorld(() => World.Statistics.Close(bargain, World.Leagues[OwnClub.LeagueId]));
        PlayMatches(bargain, HalfOfMatches);
        AssertFullPrice(bargain);
    }

    /// <summary>Checks that a player can be sold for all that he is worth.</summary>
    void AssertFullPrice(Cricketer player)
    {
        var profile = GetProfile(player);
        Assert.Equal(0, profile.LowerPrice);
        Assert.Equal("", profile.WhyLowerPrice);
    }

    [Fact]
    public void Bargain_who_is_sold_and_bought_back_must_play_all_matches_again()
    {
        var bargain = BuyPlayer(fractionOfWorth: .5);
        PlayMatches(bargain, MarketPrices.FullPriceMatches);
        AssertFullPrice(bargain);

        long halfOfWorth = Ratings.Worth(bargain, World.Now) / 2;
        ChangeWorld(() => World.MarketPrices.RecordPurchase(bargain, halfOfWorth));

        Assert.Contains($"after {MarketPrices.FullPriceMatches} more", GetProfile(bargain).WhyLowerPrice);
    }

    [Fact]
    public void Player_bought_slightly_below_his_worth_is_no_bargain()
    {
        var player = BuyPlayer(fractionOfWorth: .97);
        AssertFullPrice(player);
    }

    [Fact]
    public void Computer_managers_pay_up_to_40_percent_more_than_the_resale_price()
    {
        var bargain = BuyPlayer(fractionOfWorth: .5);
        long resalePrice = World.MarketPrices.PriceOf(bargain);

        Assert.Equal(ResponseStatus.Success, Sell(bargain.Id, resalePrice).Status);

        long highestBidOfComputerManagers = World.Market.AuctionOf(bargain)!.Estimate;
        Assert.InRange(highestBidOfComputerManagers, resalePrice - 1, 1.4f * resalePrice + 2);
    }

    /// <summary>
    /// Otherwise, two friends could sell a bargain to each other and then at full price to somebody else.
    /// </summary>
    [Fact]
    public void Bargain_price_still_applies_after_a_resale_to_another_manager()
    {
        SignUp("Bob Ray");
        var friendsClub = World.Clubs[FindManager("Bob Ray").ClubId];
        var ownClub = World.Clubs[FindManager("Ann Lee").ClubId];
        var bargain = World.Squads.CreateFreeAgent(Role.Batsman, stars: 8, years: 25);
        int worth = Ratings.Worth(bargain, World.Now) / 100 * 100;
        ChangeWorld(() =>
        {
            World.Squads.Transfer(bargain, from: null, ownClub);
            World.MarketPrices.RecordPurchase(bargain, worth / 2);
        });

        Assert.Equal(ResponseStatus.Success, Sell(bargain.Id, worth).Status);
        ChangeWorld(() =>
        {
            World.Clubs.Edit(friendsClub).Money = worth;
            var auction = World.Auctions.Edit(World.Market.AuctionOf(bargain)!);
            auction.Bids.Add(new() { ClubId = friendsClub.Id, Amount = worth });
            auction.EndsAt = World.Now;
        });
        WaitForMarketRound();

        Assert.Equal(friendsClub.Id, bargain.ClubId);
        Assert.InRange(World.MarketPrices.PriceOf(bargain), .49f * worth, .51f * worth);
    }

    /// <summary>The list begins with the most similar players, and leaves out those of another kind.</summary>
    [Fact]
    public void Price_comparison_lists_sales_of_players_with_similar_skills_and_age()
    {
        // the sales are told apart by their prices
        const int SimilarPlayer = 1;
        const int OlderPlayer = 2;
        const int BetterPlayer = 3;
        const int PlayerOfAnotherKind = 4;
        World.Managers.Edit(Manager).MemberUntil = long.MaxValue;
        var player = World.Cricketers[OwnClub.PlayerIds[0]];
        ChangeWorld(() =>
        {
            AddSale(PlayerOfAnotherKind, moreLevels: 10);
            AddSale(OlderPlayer, moreYears: 8);
            AddSale(BetterPlayer, skillFactor: 2);
            AddSale(SimilarPlayer, skillFactor: 1.05f, moreYears: 1);
        });

        var prices = Game.Send(ApiHelper.GetMarketPrices(player.Id)).SoldPrices.Select(sale => sale.Amount);
        Assert.Equal([SimilarPlayer, OlderPlayer, BetterPlayer], prices);

        // adds the sale of a player who differs from the one above
        void AddSale(int price, float skillFactor = 1, int moreYears = 0, int moreLevels = 0) =>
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
            );
    }
}
