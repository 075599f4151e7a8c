namespace Vantrel.Server.Tests;

/// <summary>Tests which players the market recommends to which managers.</summary>
public sealed class MarketTipsTests : ManagerTests
{
    public MarketTipsTests() => World.Managers.Edit(Manager).Trade.HasBought = true;

    void AdvanceMarket() => TestServer.Advance(TimeSpan.FromMinutes(4));

    AuctionListPage GetAuctions(TransferCriteria? criteria = null, string role = "") =>
        Game.Send(ApiHelper.GetAuctions(criteria, 0, 1, role, "ends_at", 0));

    ApiResponse Bid(int player, long amount) => Game.Send(ApiHelper.SubmitBid(player, $"{amount}"));

    [Theory]
    [
        InlineData(4, 25, 5000, true),
        InlineData(4, 31, 5000, false),
        InlineData(4, 25, 2500, false),
        InlineData(6, 31, 2500, true)
    ]
    public void Market_recommends_only_players_whom_the_club_can_afford_and_use(
        int level,
        int years,
        int fitness,
        bool isMarked
    )
    {
        AdvanceMarket();
        var auction = World.Auctions.MaxBy(auction => auction.EndsAt)!;
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(level);
            foreach (var player in World.PlayersOf(OwnClub))
                World.Cricketers.Edit(player).ScaleSkills(.1f);
            var wanted = World.Cricketers.Edit(World.Cricketers[auction.PlayerId]);
            wanted.BattingSeam = 3000;
            wanted.BattingSpin = 3000;
            wanted.BowlingMain = 0;
            wanted.Keeping = 0;
            wanted.Fitness = fitness;
            wanted.BornAt = World.Now - years * (long)Core.Player.DaysAYear * WorldClock.Day;
        });
        Assert.Equal(isMarked, World.MarketTips.Helps(OwnClub, auction));
        ChangeWorld(() => World.Clubs.Edit(OwnClub).Money = auction.NextBid - 1);
        Assert.False(World.MarketTips.Helps(OwnClub, auction));
    }

    [Fact]
    public void Market_lists_players_good_enough_for_the_managers_eleven_first()
    {
        AdvanceMarket();
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(Server.Market.LevelForAnybody);
            foreach (var player in World.PlayersOf(OwnClub))
                World.Cricketers.Edit(player).ScaleSkills(20);
        });
        Assert.Equal("Nobody you can buy would get into your eleven", GetAuctions().HelpfulPlayersText);
        var star = World.Auctions.MaxBy(auction => auction.EndsAt)!.PlayerId;
        ChangeWorld(() => World.Cricketers.Edit(World.Cricketers[star]).ScaleSkills(1000));
        var found = GetAuctions();
        Assert.Equal(("", star), (found.HelpfulPlayersText, found.Auctions[0].Player.Id));
        Assert.Equal(star, found.Auctions.Single(transfer => transfer.WouldPlay).Player.Id);
        // a sort order that the manager has chosen is kept
        var byAge = GetAuctions(new() { SortOrder = "age" });
        Assert.Equal("1 of them would get into your eleven", byAge.HelpfulPlayersText);
        Assert.Equal(byAge.Auctions.OrderBy(transfer => transfer.Player.Age), byAge.Auctions);
        // players whom the club can't afford aren't marked
        ChangeWorld(() => World.Clubs.Edit(OwnClub).Money = 0);
        Assert.DoesNotContain(GetAuctions().Auctions, transfer => transfer.WouldPlay);
    }

    [Fact]
    public void Managers_cannot_bid_for_stars_above_their_level()
    {
        AdvanceMarket();
        var star = World.Auctions.First(auction =>
            auction.SellerId == 0 && Server.Market.LevelFor(World.Cricketers[auction.PlayerId]) > 3
        );
        Assert.True(Game.Send(ApiHelper.GetAuction(star.PlayerId)).Auction.IsLocked);
        Assert.Equal("ERROR", Bid(star.PlayerId, star.NextBid).Status);
    }

    [Fact]
    public void Strong_manager_is_notified_when_a_rivals_star_is_for_sale()
    {
        var rivals = World.Pyramid.Of(1)[0].Table.ConvertAll(standing => World.Clubs[standing.ClubId]);
        var dealers = new ComputerTrading(World);
        Auction? sale = null;
        ChangeWorld(() =>
        {
            World.Clubs.Edit(OwnClub).Money = 50_000_000;
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(15);
        });
        for (int round = 0; sale == null && round < 1000; round++)
        {
            ChangeWorld(dealers.OfferPlayers);
            sale = rivals
                .SelectMany(club => World.AuctionsOf[club.Id])
                .FirstOrDefault(auction => auction.PlayerId == DearestOf(auction.SellerId).Id);
        }
        var star = World.Cricketers[sale!.PlayerId];
        Assert.InRange(sale.AskingPrice, Ratings.Worth(star, World.Now) - 100, Ratings.Worth(star, World.Now));
        Assert.Equal(
            (PageNames.PlayerAuction, star.Id),
            (World.Notices.Urgent(Manager)?.Page, World.Notices.Urgent(Manager)?.PageId)
        );
        ChangeWorld(() =>
        {
            World.Cricketers.Edit(star).ScaleSkills(18 / Ratings.Best(star));
            foreach (var other in World.Auctions.Where(other => other != sale).ToList())
                World.Auctions.Remove(other);
        });
        // the task appears only if the club can pay the player's salary, too
        foreach (int spare in new[] { -1, 0 })
        {
            ChangeWorld(() =>
                World.Clubs.Edit(OwnClub).Money +=
                    sale.NextBid + Ratings.Salary(star) + spare - World.Budgets.MoneyAfterPayday(OwnClub)
            );
            var tasks = Game.GetDashboard().Tasks.FindAll(task => task.Type == TaskKind.PlayerForSale);
            Assert.Equal(spare == 0, tasks.Exists(task => task.Title.StartsWith(star.Name)));
        }
        Assert.Equal("SUCCESS", Bid(star.Id, sale.NextBid).Status);
        Assert.Contains(World.Notices.Of(Manager), notice => notice.PageId == star.Id);
        ChangeWorld(() => World.Notices.MarkRead(Manager, PageNames.PlayerAuction));
        ChangeWorld(() => World.Market.Withdraw(star));
        Assert.DoesNotContain(World.Notices.Of(Manager), notice => notice.PageId == star.Id);

        Cricketer DearestOf(int clubId) =>
            World.PlayersOf(World.Clubs[clubId]).MaxBy(player => Ratings.Worth(player, World.Now))!;
    }

    [Fact]
    public void Champion_without_a_good_keeper_is_offered_a_rivals_keeper()
    {
        const int Level = 12;
        var league = World.Pyramid.Of(1)[0];
        ChangeWorld(() =>
        {
            World.Leagues.Edit(league).Table[0].ClubId = OwnClub.Id;
            World.Clubs.Edit(OwnClub).Money = 30_000_000;
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(Level);
            foreach (var player in World.PlayersOf(OwnClub))
            {
                World.Cricketers.Edit(player);
                player.BattingSeam = player.BattingSpin = player.BowlingMain = player.BowlingVariation = 20_000;
            }
        });
        var dealers = new ComputerTrading(World);
        List<Auction> stars = [];
        for (int round = 0; stars.Count == 0 && round < 1000; round++)
        {
            ChangeWorld(dealers.OfferPlayers);
            stars =
            [
                .. league
                    .Table.SelectMany(standing => World.AuctionsOf[standing.ClubId])
                    .Where(auction =>
                        auction.AskingPrice > Ratings.Worth(World.Cricketers[auction.PlayerId], World.Now) - 100
                    ),
            ];
        }
        var keeper = World.Cricketers[Assert.Single(stars).PlayerId];
        Assert.Equal(Role.Keeper, Squads.RoleOf(keeper));
        // the manager can afford the keeper, and has the level that he requires
        Assert.InRange(stars[0].AskingPrice, 1, World.Budgets.MoneyAfterPayday(OwnClub));
        Assert.InRange(Server.Market.LevelFor(keeper), 1, Level);
    }

    [Fact]
    public void Market_recommends_no_second_keeper_while_the_manager_leads_the_bidding_for_one()
    {
        var first = PutUp();
        var second = PutUp();
        ChangeWorld(() =>
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(Server.Market.LevelForAnybody)
        );
        Assert.True(
            World.MarketTips.WouldRecommend(OwnClub, first) && World.MarketTips.WouldRecommend(OwnClub, second)
        );
        Assert.Equal("SUCCESS", Bid(first.Id, 1000).Status);
        Assert.False(World.MarketTips.WouldRecommend(OwnClub, second));

        Cricketer PutUp()
        {
            Cricketer keeper = null!;
            ChangeWorld(() =>
            {
                keeper = World.Cricketers.Edit(World.Squads.CreateFreeAgent(Role.Keeper, stars: 6, years: 22));
                keeper.Keeping = 9000;
                keeper.Fitness = Cricketer.UsualFitness;
                keeper.BattingSeam = keeper.BattingSpin = keeper.BowlingMain = keeper.BowlingVariation = 0;
                new ComputerTrading(World).CreateAuction(keeper, 1000, WorldClock.Day, fee: 0);
            });
            return keeper;
        }
    }

    [Fact]
    public void Market_tip_is_affordable_even_at_the_expected_final_price()
    {
        var dream = PutUp(stars: 10);
        var good = PutUp(stars: 6);
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(Server.Market.LevelForAnybody);
            World.Clubs.Edit(OwnClub).Money =
                World.Budgets.PaydayExpensesOf(OwnClub) + PriceOf(good) + Ratings.Salary(good);
        });
        Assert.Equal(good.Id, World.MarketTips.Recommend(OwnClub, World.Auctions)?.PlayerId);
        ChangeWorld(() => World.Clubs.Edit(OwnClub).Money += PriceOf(dream) + Ratings.Salary(dream));
        Assert.Equal(dream.Id, World.MarketTips.Recommend(OwnClub, World.Auctions)?.PlayerId);

        long PriceOf(Cricketer player) => World.MarketPrices.Of(player);

        Cricketer PutUp(float stars)
        {
            Cricketer player = null!;
            ChangeWorld(() =>
            {
                player = World.Cricketers.Edit(World.Squads.CreateFreeAgent(Role.Batsman, stars, years: 22));
                player.Fitness = Cricketer.UsualFitness;
                new ComputerTrading(World).CreateAuction(player, 1000, WorldClock.Day, fee: 0);
            });
            return player;
        }
    }
}
