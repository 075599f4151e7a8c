namespace Vantrel.Server.Tests;

/// <summary>Tests the prices at which players are bought and sold.</summary>
public sealed class MarketPricesTests : ManagerTests
{
    public MarketPricesTests() => World.Managers.Edit(Manager).Trade.HasBought = true;

    void AdvanceMarket() => TestServer.Advance(TimeSpan.FromMinutes(4));

    ApiResponse Bid(int player, long amount) => Game.Send(ApiHelper.SubmitBid(player, $"{amount}"));

    ApiResponse Sell(int player, long price, int hours = 24) =>
        Game.Send(ApiHelper.StartAuction(player, (int)price, hours));

    PlayerProfileData GetProfile(Cricketer player) => Game.Send(ApiHelper.GetPlayerProfile(player.Id, false));

    [Fact]
    public void Computer_managers_bid_up_a_player_who_is_offered_too_cheaply()
    {
        var best = World.PlayersOf(OwnClub).MaxBy(player => Ratings.Worth(player, World.Now))!;
        Sell(best.Id, ClubRules.MinAskingPrice);

        var auction = World.Market.AuctionOf(best)!;
        for (int i = 0; i < 4 && auction.Bids.Count == 0; i++)
            AdvanceMarket();

        long worth = Ratings.Worth(best, World.Now);
        Assert.InRange(auction.Price, worth / 3, worth);
    }

    [Fact]
    public void Managers_can_sell_only_their_own_players_and_not_within_an_hour()
    {
        int ownPlayerId = OwnClub.PlayerIds[0];
        int strangerId = World.Clubs.First(club => club != OwnClub && club.PlayerIds.Count > 0).PlayerIds[0];

        Assert.Equal("ERROR", Sell(strangerId, 50_000).Status);
        Assert.Equal("ERROR", Sell(ownPlayerId, 50_000, hours: 1).Status);
        Assert.Equal("SUCCESS", Sell(ownPlayerId, 50_000).Status);
    }

    [Fact]
    public void Seller_can_not_sell_fire_or_bid_for_a_player_during_his_auction()
    {
        const int Price = 50_000;
        int id = OwnClub.PlayerIds[0];
        Sell(id, Price);
        var latestAuctions = Game.Send(
            ApiHelper.GetAuctions(new() { SortOrder = "created_at" }, 0, 1, "", "ends_at", 0)
        );
        Assert.Equal(id, Assert.Single(latestAuctions.Auctions, auction => auction.IsOwn).Player.Id);

        Assert.Equal("ERROR", Sell(id, Price).Status);
        Assert.Equal("ERROR", Bid(id, Price).Status);
        Assert.Equal("ERROR", Game.Send(ApiHelper.FirePlayer(id)).Status);
    }

    [Fact]
    public void Seller_receives_the_price_minus_a_fee_of_two_percent()
    {
        const int Price = 50_000;
        const int Proceeds = Price - Price / 50;
        int id = OwnClub.PlayerIds[0];
        var buyer = World.Clubs.First(club => club != OwnClub && club.PlayerIds.Count > 0);
        Sell(id, Price);
        var auction = World.Auctions.Edit(World.Auctions.First(auction => auction.PlayerId == id));
        auction.Bids.Add(new() { ClubId = buyer.Id, Amount = Price });

        var finances = Game.Send(ApiHelper.GetFinancesPage());
        Assert.Equal(Proceeds, finances.FuturePayments.Single(sale => sale.PlayerId == id).Amount);

        auction.EndsAt = World.Now;
        AdvanceMarket();
        Assert.DoesNotContain(id, OwnClub.PlayerIds);
        Assert.Contains(id, buyer.PlayerIds);
        Assert.Contains(World.Payments, payment => payment.Amount == Proceeds && payment.ClubId == OwnClub.Id);
    }

    /// <summary>Adds a player to the manager's club who has cost a fraction of what he is worth.</summary>
    Cricketer BuyFor(double fractionOfWorth)
    {
        var player = World.Squads.CreateFreeAgent(Role.Batsman, stars: 8, years: 25);
        ChangeWorld(() =>
        {
            World.Squads.Transfer(player, from: null, OwnClub);
            World.MarketPrices.RecordPurchase(player, (long)(fractionOfWorth * Ratings.Worth(player, World.Now)));
        });
        return player;
    }

    /// <summary>
    /// A bargain can be sold at full price after eighteen league matches. Until then, his price rises with each match.
    /// </summary>
    [Fact]
    public void Resale_price_of_a_bargain_rises_with_matches_for_the_club()
    {
        var bargain = BuyFor(.5);
        long worth = Ratings.Worth(bargain, World.Now);
        var profile = GetProfile(bargain);
        Assert.InRange(profile.LowerPrice, worth / 2, worth / 2 + 1);
        Assert.Contains($"after {MarketPrices.FullPriceMatches} more", profile.WhyLowerPrice);

        ChangeWorld(() => World.Cricketers.Edit(bargain).Season.Matches = MarketPrices.FullPriceMatches / 2);
        Assert.InRange(GetProfile(bargain).LowerPrice, worth * 3 / 4, worth * 3 / 4 + 2);

        // in the next season, he plays the other half of the matches
        ChangeWorld(() => World.Statistics.Close(bargain, World.Leagues[OwnClub.LeagueId]));
        ChangeWorld(() => World.Cricketers.Edit(bargain).Season.Matches = MarketPrices.FullPriceMatches / 2);
        AssertFullPrice(bargain);
    }

    void AssertFullPrice(Cricketer player)
    {
        var profile = GetProfile(player);
        Assert.Equal(0, profile.LowerPrice);
        Assert.Equal("", profile.WhyLowerPrice);
    }

    [Fact]
    public void Bargain_who_is_sold_and_bought_back_must_play_all_matches_again()
    {
        var bargain = BuyFor(.5);
        ChangeWorld(() => World.Cricketers.Edit(bargain).Season.Matches = MarketPrices.FullPriceMatches);
        AssertFullPrice(bargain);

        ChangeWorld(() => World.MarketPrices.RecordPurchase(bargain, Ratings.Worth(bargain, World.Now) / 2));

        Assert.Contains($"after {MarketPrices.FullPriceMatches} more", GetProfile(bargain).WhyLowerPrice);
    }

    [Fact]
    public void Player_bought_slightly_below_his_worth_is_no_bargain()
    {
        AssertFullPrice(BuyFor(.97));
    }

    [Fact]
    public void Computer_managers_pay_up_to_40_percent_more_than_the_resale_price()
    {
        var bargain = BuyFor(.5);
        long resalePrice = World.MarketPrices.PriceOf(bargain);

        var response = Sell(bargain.Id, resalePrice);

        Assert.Equal("SUCCESS", response.Status);
        Assert.InRange(World.Market.AuctionOf(bargain)!.Estimate, resalePrice - 1, 1.4f * resalePrice + 2);
    }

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
            World.Clubs.Edit(friendsClub).Money = 2 * worth;
        });

        Assert.Equal("SUCCESS", Sell(bargain.Id, worth).Status);
        ChangeWorld(() =>
        {
            var auction = World.Auctions.Edit(World.Market.AuctionOf(bargain)!);
            auction.Bids.Add(new() { ClubId = friendsClub.Id, Amount = worth });
            auction.EndsAt = World.Now;
        });
        AdvanceMarket();

        Assert.Equal(friendsClub.Id, bargain.ClubId);
        Assert.InRange(World.MarketPrices.PriceOf(bargain), .49f * worth, .51f * worth);
    }

    [Fact]
    public void Price_comparison_lists_sales_of_players_with_similar_skills_and_age()
    {
        // the sales are told apart by their prices
        const int OfSimilarPlayer = 1;
        const int OfOlderPlayer = 2;
        const int OfBetterPlayer = 3;
        const int OfDifferentKindOfPlayer = 4;
        World.Managers.Edit(Manager).MemberUntil = long.MaxValue;
        var player = World.Cricketers[OwnClub.PlayerIds[0]];
        int skill = Ratings.SkillIndex(player);
        AddSale(OfDifferentKindOfPlayer, skill, moreLevels: 10);
        AddSale(OfOlderPlayer, skill, moreYears: 8);
        AddSale(OfBetterPlayer, 2 * skill);
        AddSale(OfSimilarPlayer, skill + skill / 20, moreYears: 1);
        World.Commit();

        var prices = Game.Send(ApiHelper.GetMarketPrices(player.Id)).SoldPrices.Select(sale => sale.Amount);
        Assert.Equal([OfSimilarPlayer, OfOlderPlayer, OfBetterPlayer], prices);

        void AddSale(int price, int skillIndex, int moreYears = 0, int moreLevels = 0) =>
            World.Sales.Add(
                new()
                {
                    PlayerId = -1,
                    ToClubId = OwnClub.Id,
                    Amount = price,
                    SkillIndex = skillIndex,
                    Age = PlayerCards.AgeInDays(player, World.Now) + moreYears * Core.Player.DaysAYear,
                    Levels = Sale.LevelsOf(player).ConvertAll(level => level + moreLevels),
                }
            );
    }
}
