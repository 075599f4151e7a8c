namespace Vantrel.Server.Tests;

/// <summary>Tests the prices at which players are bought and sold.</summary>
public sealed class MarketPricesTests : ManagerTests
{
    public MarketPricesTests() => World.Managers.Change(Manager).Trade.HasBought = true;

    void MoveOn() => Ground.Play(TimeSpan.FromMinutes(4));

    AuctionListPage Market(FavoriteTransferCriteria? wanted = null, string role = "") => Game.Ask(ApiHelper.AuctionCenter(wanted, 0, 1, role, "ends_at", 0));

    ResponseDataModel Bid(int player, long amount) => Game.Ask(ApiHelper.SubmitBid(player, $"{amount}"));

    ResponseDataModel Sell(int player, int price, int hours = 24) =>
        Game.Ask(ApiHelper.SubmitSell(player, price, hours));

    [Fact]
    public void Computer_managers_bid_up_a_player_who_is_offered_too_cheaply()
    {
        var best = World.PlayersOf(Own).MaxBy(player => Ratings.Worth(player, World.Now))!;
        Sell(best.Id, ClubRules.CheapestPlayer);
        var auction = World.Market.Of(best)!;
        for (int i = 0; i < 4 && auction.Bids.Count == 0; i++) MoveOn();
        Assert.InRange(auction.Price, Ratings.Worth(best, World.Now) / 3, Ratings.Worth(best, World.Now));
    }

    [Fact]
    public void Seller_receives_the_price_minus_the_auction_fee()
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
    public void Resale_price_of_a_bargain_rises_only_with_matches_for_the_club()
    {
        var bargain = World.Squads.CreateFree(Role.Batsman, stars: 8, years: 25);
        long worth = Ratings.Worth(bargain, World.Now), paid = worth / 2;
        Change(() =>
        {
            World.Squads.Transfer(bargain, from: null, Own);
            World.MarketPrices.Note(bargain, paid);
        });
        Assert.InRange(Profile().LowerPrice, paid, paid + 1);
        Assert.Contains($"after {MarketPrices.Proof} more", Profile().WhyLowerPrice);
        Change(() => World.Cricketers.Change(bargain).Season.Matches = MarketPrices.Proof / 2);
        Assert.InRange(Profile().LowerPrice, worth * 3 / 4, worth * 3 / 4 + 2);

        // computer managers bid about that much, as their estimates exceed it by 40% at most
        Assert.Equal("SUCCESS", Sell(bargain.Id, (int)paid).Status);
        Assert.InRange(World.Market.Of(bargain)!.Estimate, worth * 3 / 4 - 1, 1.4f * worth * 3 / 4 + 2);
        // matches of earlier seasons count, too
        Change(() => World.Statistics.Close(bargain, World.Leagues[Own.LeagueId]));
        Change(() => World.Cricketers.Change(bargain).Season.Matches = MarketPrices.Proof / 2);
        Assert.Equal((0, ""), (Profile().LowerPrice, Profile().WhyLowerPrice));
        // but not those before the player was sold and bought back
        Change(() => World.MarketPrices.Note(bargain, paid));
        Assert.Contains($"after {MarketPrices.Proof} more", Profile().WhyLowerPrice);
        // a price slightly below the player's worth doesn't make him a bargain
        Change(() => World.MarketPrices.Note(bargain, worth * 97 / 100));
        Assert.Equal((0, ""), (Profile().LowerPrice, Profile().WhyLowerPrice));

        PlayerProfileData Profile() => Game.Ask(ApiHelper.PlayerProfileUrl(bargain.Id, false));
    }

    [Fact]
    public void Bargain_price_still_applies_after_a_resale_to_another_manager()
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

    [Fact]
    public void Price_comparison_lists_sales_of_players_with_similar_skills_and_age()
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
        Assert.Equal([3, 1, 2], Game.Ask(ApiHelper.GetPlayerMarketPriceData(player.Id)).ComparativeResultsData.Select(sale => sale.Amount));
    }
}
