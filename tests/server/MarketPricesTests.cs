namespace Vantrel.Server.Tests;

/// <summary>Tests the prices at which players are bought and sold.</summary>
public sealed class MarketPricesTests : ManagerTests
{
    public MarketPricesTests() => World.Managers.Edit(Manager).Trade.HasBought = true;

    void AdvanceMarket() => TestServer.Advance(TimeSpan.FromMinutes(4));

    AuctionListPage GetAuctions(TransferCriteria? criteria = null, string role = "") =>
        Game.Send(ApiHelper.GetAuctions(criteria, 0, 1, role, "ends_at", 0));

    ApiResponse Bid(int player, long amount) => Game.Send(ApiHelper.SubmitBid(player, $"{amount}"));

    ApiResponse Sell(int player, int price, int hours = 24) => Game.Send(ApiHelper.StartAuction(player, price, hours));

    [Fact]
    public void Computer_managers_bid_up_a_player_who_is_offered_too_cheaply()
    {
        var best = World.PlayersOf(OwnClub).MaxBy(player => Ratings.Worth(player, World.Now))!;
        Sell(best.Id, ClubRules.MinAskingPrice);
        var auction = World.Market.Of(best)!;
        for (int i = 0; i < 4 && auction.Bids.Count == 0; i++)
            AdvanceMarket();
        Assert.InRange(auction.Price, Ratings.Worth(best, World.Now) / 3, Ratings.Worth(best, World.Now));
    }

    [Fact]
    public void Seller_receives_the_price_minus_the_auction_fee()
    {
        int id = OwnClub.PlayerIds[0];
        int price = Ratings.Worth(World.Cricketers[id], World.Now) / 100 * 100;
        var buyer = World.Clubs.First(club => club.ManagerId != Manager.Id && club.PlayerIds.Count > 0);
        Assert.Equal("ERROR", Sell(buyer.PlayerIds[0], 50_000).Status);
        Assert.Equal("ERROR", Sell(id, price, hours: 1).Status);
        Assert.Equal("SUCCESS", Sell(id, price).Status);
        Assert.Equal(
            id,
            GetAuctions(new() { SortOrder = "created_at" }).Auctions.Single(transfer => transfer.IsOwn).Player.Id
        );
        Assert.Equal("ERROR", Sell(id, price).Status);
        Assert.Equal("ERROR", Bid(id, price).Status);
        Assert.Equal("ERROR", Game.Send(ApiHelper.FirePlayer(id)).Status);

        var auction = World.Auctions.Edit(World.Auctions.First(auction => auction.PlayerId == id));
        auction.Bids.Add(new() { ClubId = buyer.Id, Amount = price });
        Assert.Equal(
            price - price / 50,
            Game.Send(ApiHelper.GetFinancesPage()).FuturePayments.Single(sale => sale.PlayerId == id).Amount
        );
        auction.EndsAt = World.Now;
        AdvanceMarket();
        Assert.DoesNotContain(id, OwnClub.PlayerIds);
        Assert.Contains(id, World.Clubs[buyer.Id].PlayerIds);
        Assert.Contains(World.Payments, payment =>
            payment.Amount == price - price / 50 && payment.ClubId == OwnClub.Id
        );
    }

    [Fact]
    public void Resale_price_of_a_bargain_rises_only_with_matches_for_the_club()
    {
        var bargain = World.Squads.CreateFreeAgent(Role.Batsman, stars: 8, years: 25);
        long worth = Ratings.Worth(bargain, World.Now);
        long paid = worth / 2;
        ChangeWorld(() =>
        {
            World.Squads.Transfer(bargain, from: null, OwnClub);
            World.MarketPrices.RecordPurchase(bargain, paid);
        });
        Assert.InRange(Profile().LowerPrice, paid, paid + 1);
        Assert.Contains($"after {MarketPrices.FullPriceMatches} more", Profile().WhyLowerPrice);
        ChangeWorld(() => World.Cricketers.Edit(bargain).Season.Matches = MarketPrices.FullPriceMatches / 2);
        Assert.InRange(Profile().LowerPrice, worth * 3 / 4, worth * 3 / 4 + 2);

        // computer managers value the player at the lower price, or at up to 40% more
        Assert.Equal("SUCCESS", Sell(bargain.Id, (int)paid).Status);
        Assert.InRange(World.Market.Of(bargain)!.Estimate, worth * 3 / 4 - 1, 1.4f * worth * 3 / 4 + 2);
        // matches from earlier seasons count towards the full price too
        ChangeWorld(() => World.Statistics.Close(bargain, World.Leagues[OwnClub.LeagueId]));
        ChangeWorld(() => World.Cricketers.Edit(bargain).Season.Matches = MarketPrices.FullPriceMatches / 2);
        Assert.Equal((0, ""), (Profile().LowerPrice, Profile().WhyLowerPrice));
        // the player has been sold and bought back, so his earlier matches no longer count
        ChangeWorld(() => World.MarketPrices.RecordPurchase(bargain, paid));
        Assert.Contains($"after {MarketPrices.FullPriceMatches} more", Profile().WhyLowerPrice);
        // a price slightly below the player's worth doesn't make him a bargain
        ChangeWorld(() => World.MarketPrices.RecordPurchase(bargain, worth * 97 / 100));
        Assert.Equal((0, ""), (Profile().LowerPrice, Profile().WhyLowerPrice));

        PlayerProfileData Profile() => Game.Send(ApiHelper.GetPlayerProfile(bargain.Id, false));
    }

    [Fact]
    public void Bargain_price_still_applies_after_a_resale_to_another_manager()
    {
        var own = OwnClub;
        SignUp();
        var friend = World.Clubs[FindManager("Bob Ray").ClubId];
        var bargain = World.Squads.CreateFreeAgent(Role.Batsman, stars: 8, years: 25);
        int worth = Ratings.Worth(bargain, World.Now) / 100 * 100;
        ChangeWorld(() =>
        {
            World.Squads.Transfer(bargain, from: null, own);
            World.MarketPrices.RecordPurchase(bargain, worth / 2);
            World.Clubs.Edit(friend).Money = 2 * worth;
        });
        Assert.Equal("SUCCESS", Sell(bargain.Id, worth).Status);
        ChangeWorld(() =>
        {
            var auction = World.Auctions.Edit(World.Market.Of(bargain)!);
            auction.Bids.Add(new() { ClubId = friend.Id, Amount = worth });
            auction.EndsAt = World.Now;
        });
        AdvanceMarket();
        Assert.Equal(friend.Id, bargain.ClubId);
        Assert.InRange(World.MarketPrices.Of(bargain), .49f * worth, .51f * worth);
    }

    [Fact]
    public void Price_comparison_lists_sales_of_players_with_similar_skills_and_age()
    {
        World.Managers.Edit(Manager).MemberUntil = long.MaxValue;
        var player = World.Cricketers[OwnClub.PlayerIds[0]];
        int index = Ratings.SkillIndex(player);
        int age = PlayerCards.AgeInDays(player, World.Now);
        foreach (
            var (amount, skill, years, levels) in new[]
            {
                (1, index, 8, 0),
                (2, 2 * index, 0, 0),
                (3, index + index / 20, 1, 0),
                (4, index, 0, 10),
            }
        )
            World.Sales.Add(
                new()
                {
                    PlayerId = -1,
                    ToClubId = OwnClub.Id,
                    Amount = amount,
                    SkillIndex = skill,
                    Age = age + years * Core.Player.DaysAYear,
                    Levels = Sale.LevelsOf(player).ConvertAll(level => level + levels),
                }
            );
        World.Commit();
        Assert.Equal([3, 1, 2], Game.Send(ApiHelper.GetMarketPrices(player.Id)).SoldPrices.Select(sale => sale.Amount));
    }
}
