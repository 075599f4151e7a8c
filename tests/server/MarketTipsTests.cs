namespace Vantrel.Server.Tests;

/// <summary>Whom the market recommends, and to whom.</summary>
public sealed class MarketTipsTests : ManagerTests
{
    public MarketTipsTests() => World.Managers.Change(Manager).Trade.HasBought = true;

    void MoveOn() => Ground.Play(TimeSpan.FromMinutes(4));

    AuctionListPage Market(FavoriteTransferCriteria? wanted = null, string role = "") => Game.Ask(ApiHelper.AuctionCenter(wanted, 0, 1, role, "ends_at", 0));

    ResponseDataModel Bid(int player, long amount) => Game.Ask(ApiHelper.SubmitBid(player, $"{amount}"));

    [Theory]
    [InlineData(4, 25, 5000, true), InlineData(4, 31, 5000, false), InlineData(4, 25, 2500, false), InlineData(6, 31, 2500, true)]
    public void Nobody_is_for_a_manager_who_cant_pay_him_or_for_a_new_one_whose_page_advises_against_him(int level, int years, int fitness, bool isMarked)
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
        Change(() => World.Clubs.Change(Own).Money = auction.NextBid - 1);
        Assert.False(World.MarketTips.Helps(Own, auction));
    }

    [Fact]
    public void Whoever_looks_for_players_finds_those_who_would_play_for_him_on_top_or_reads_that_there_is_none()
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
        // an order that he has asked for stays
        var byAge = Market(new() { SortSkill = "age" });
        Assert.Equal("1 of them would get into your eleven", byAge.Helping);
        Assert.Equal(byAge.Transfers.OrderBy(transfer => transfer.Player.Age), byAge.Transfers);
        // whom he can't pay is no use to him
        Change(() => World.Clubs.Change(Own).Money = 0);
        Assert.DoesNotContain(Market().Transfers, transfer => transfer.WouldPlay);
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
}
