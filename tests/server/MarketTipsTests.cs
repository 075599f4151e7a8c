namespace Vantrel.Server.Tests;

/// <summary>Tests which players the market recommends to which managers.</summary>
public sealed class MarketTipsTests : ManagerTests
{
    public MarketTipsTests() => World.Managers.Edit(Manager).Trade.HasBought = true;

    /// <summary>
    /// Waits until auctions that are over have been settled, and computer managers have put players up for sale.
    /// </summary>
    void WaitForMarketRound() => TestServer.Advance(TimeSpan.FromMinutes(4));

    AuctionListPage GetAuctions(TransferCriteria? criteria = null) =>
        Game.Send(
            ApiHelper.GetAuctions(
                criteria,
                offset: 0,
                showFilterOptions: 1,
                classification: "",
                sortSkill: "ends_at",
                sortByDesc: 0
            )
        );

    ApiResponse Bid(int player, long amount) => Game.Send(ApiHelper.SubmitBid(player, $"{amount}"));

    /// <summary>Puts a new player without a club up for sale.</summary>
    Auction OfferPlayer(Role role, float stars, long price = 1000)
    {
        Auction auction = null!;
        ChangeWorld(() =>
        {
            var player = World.Cricketers.Edit(World.Squads.CreateFreeAgent(role, stars, years: 22));
            player.Fitness = Cricketer.UsualFitness;
            auction = new ComputerTrading(World).CreateAuction(player, price, WorldClock.Day, fee: 0);
        });
        return auction;
    }

    /// <summary>
    /// Puts a batsman up for sale who is better than all players of the manager's club.
    /// </summary>
    Auction OfferUsefulBatsman(int age = 25, int fitness = Cricketer.UsualFitness)
    {
        var auction = OfferPlayer(Role.Batsman, stars: 3);
        ChangeWorld(() =>
        {
            foreach (var ownPlayer in World.PlayersOf(OwnClub))
                World.Cricketers.Edit(ownPlayer).ScaleSkills(.1f);
            var batsman = World.Cricketers.Edit(World.Cricketers[auction.PlayerId]);
            batsman.BattingSeam = batsman.BattingSpin = 3000;
            batsman.BowlingMain = 0;
            batsman.Keeping = 0;
            batsman.Fitness = fitness;
            batsman.BornAt = World.Now - age * (long)Core.Player.DaysAYear * WorldClock.Day;
        });
        return auction;
    }

    [Theory]
    [InlineData(4, 25, 5000, true)]
    [InlineData(4, 31, 5000, false)]
    [InlineData(4, 25, 2500, false)]
    [InlineData(6, 31, 2500, true)]
    public void Market_recommends_old_or_unfit_players_only_to_experienced_managers(
        int managerLevel,
        int age,
        int fitness,
        bool isRecommended
    )
    {
        SetManagerLevel(managerLevel);
        var auction = OfferUsefulBatsman(age, fitness);
        Assert.Equal(isRecommended, World.MarketTips.Helps(OwnClub, auction));
    }

    [Fact]
    public void Market_recommends_only_players_whom_the_club_can_afford()
    {
        // managers can't buy players with more stars than their level
        SetManagerLevel(4);
        var auction = OfferUsefulBatsman();
        Assert.True(World.MarketTips.Helps(OwnClub, auction));

        SetMoney(auction.NextBid - 1);
        Assert.False(World.MarketTips.Helps(OwnClub, auction));
    }

    /// <summary>
    /// Opens a market on which nobody is as good as the club's own players, to a manager who could buy anybody.
    /// </summary>
    void OpenMarketToStrongClub()
    {
        WaitForMarketRound();
        SetManagerLevel(Server.Market.LevelForAnybody);
        ChangeWorld(() =>
        {
            foreach (var player in World.PlayersOf(OwnClub))
                World.Cricketers.Edit(player).ScaleSkills(20);
        });
    }

    /// <summary>Makes one player on sale better than anybody else, and returns his ID.</summary>
    int CreateStarOnSale()
    {
        var star = World.Cricketers[OfferPlayer(Role.Batsman, stars: 3).PlayerId];
        ChangeWorld(() => World.Cricketers.Edit(star).ScaleSkills(1000));
        return star.Id;
    }

    [Fact]
    public void Market_lists_players_good_enough_for_the_managers_eleven_first()
    {
        OpenMarketToStrongClub();
        Assert.Equal("Nobody else you can buy here would get into your eleven", GetAuctions().HelpfulPlayersText);

        int starId = CreateStarOnSale();

        var page = GetAuctions();
        Assert.Equal("", page.HelpfulPlayersText);
        Assert.Equal(starId, page.Auctions[0].Player.Id);
        var auctionOfStar = Assert.Single(page.Auctions, auction => auction.WouldPlay);
        Assert.Equal(starId, auctionOfStar.Player.Id);
    }

    /// <summary>Without a chosen order, players who would get into the manager's eleven come first.</summary>
    [Fact]
    public void Market_keeps_the_sort_order_that_the_manager_has_chosen()
    {
        OpenMarketToStrongClub();
        CreateStarOnSale();

        var page = GetAuctions(new() { SortOrder = "age" });

        // the star is among the players, but isn't moved to the top
        Assert.Equal("1 of them would get into your eleven", page.HelpfulPlayersText);
        Assert.Equal(page.Auctions.OrderBy(auction => auction.Player.Age), page.Auctions);
    }

    [Fact]
    public void Market_does_not_mark_players_whom_the_club_can_not_afford()
    {
        OpenMarketToStrongClub();
        CreateStarOnSale();
        Assert.Contains(GetAuctions().Auctions, auction => auction.WouldPlay);

        SetMoney(0);
        Assert.DoesNotContain(GetAuctions().Auctions, auction => auction.WouldPlay);
    }

    [Fact]
    public void Market_still_counts_a_good_player_for_whom_the_manager_has_bid_the_last_money()
    {
        OpenMarketToStrongClub();
        var auction = World.Market.AuctionOf(World.Cricketers[CreateStarOnSale()])!;
        SetMoney(auction.NextBid);

        Assert.Equal(ResponseStatus.Success, Bid(auction.PlayerId, auction.NextBid).Status);

        Assert.Equal("", GetAuctions().HelpfulPlayersText);
    }

    /// <summary>The better a player is, the higher a manager's level must be to buy him.</summary>
    [Fact]
    public void Managers_cannot_bid_for_stars_above_their_level()
    {
        const int NoClub = 0;
        WaitForMarketRound();
        int ownLevel = Reputations.LevelOf(Manager);
        var auctionOfStar = World.Auctions.First(auction =>
            auction.SellerId == NoClub && Server.Market.LevelFor(World.Cricketers[auction.PlayerId]) > ownLevel
        );

        var page = Game.Send(ApiHelper.GetAuction(auctionOfStar.PlayerId));
        Assert.True(page.Auction.IsLocked);
        Assert.Equal(ResponseStatus.Error, Bid(auctionOfStar.PlayerId, auctionOfStar.NextBid).Status);
    }

    /// <summary>
    /// Lets computer managers offer players until one of them sells a player of the first division who fulfils a
    /// condition.
    /// </summary>
    Auction WaitForSaleInFirstDivision(Func<Auction, bool> condition)
    {
        var clubIds = World.Pyramid.LeaguesOf(1)[0].Table.ConvertAll(standing => standing.ClubId);
        var computerTrading = new ComputerTrading(World);
        for (int round = 0; round < 1000; round++)
        {
            ChangeWorld(computerTrading.OfferPlayers);
            var sales = clubIds.SelectMany(id => World.AuctionsOf[id]).Where(condition).ToList();
            if (sales.Count > 0)
                return Assert.Single(sales);
        }
        throw new InvalidOperationException("A thousand market rounds without such a sale");
    }

    long WorthOf(Cricketer player) => Ratings.Worth(player, World.Now);

    /// <summary>Most players are offered for less than they are worth, but a star costs all of it.</summary>
    [Fact]
    public void Rivals_star_is_for_sale_at_full_price()
    {
        LetManagerBuyAnybody();

        var sale = WaitForSaleOfRivalsStar();

        Assert.True(IsAtFullPrice(sale));
        Assert.True(sale.AskingPrice <= WorthOf(World.Cricketers[sale.PlayerId]));
    }

    [Fact]
    public void Manager_who_can_buy_anybody_is_notified_when_a_rivals_star_is_for_sale()
    {
        LetManagerBuyAnybody();
        MakeEverybodyYoungAndFit();

        var sale = WaitForSaleOfRivalsStar();

        var notice = World.Notices.FindLatestUrgent(Manager)!;
        Assert.Equal(PageNames.PlayerAuction, notice.Page);
        Assert.Equal(sale.PlayerId, notice.PageId);
    }

    /// <summary>Managers aren't notified of old or tired players.</summary>
    void MakeEverybodyYoungAndFit() =>
        ChangeWorld(() =>
        {
            foreach (var player in World.Cricketers.Select(World.Cricketers.Edit))
            {
                player.BornAt = World.Now - 24L * Core.Player.DaysAYear * WorldClock.Day;
                player.Fitness = Cricketer.UsualFitness;
            }
        });

    /// <summary>Gives the manager the necessary level and money.</summary>
    void LetManagerBuyAnybody()
    {
        SetMoney(50_000_000);
        SetManagerLevel(Server.Market.LevelForAnybody);
    }

    /// <summary>Waits until a club of the first division sells its best player.</summary>
    Auction WaitForSaleOfRivalsStar()
    {
        return WaitForSaleInFirstDivision(IsOfBestPlayer);

        bool IsOfBestPlayer(Auction auction) =>
            auction.PlayerId == World.PlayersOf(World.Clubs[auction.SellerId]).MaxBy(WorthOf)!.Id;
    }

    /// <summary>The notice goes even if the manager has read it and has bid for the star.</summary>
    [Fact]
    public void Notice_about_a_star_disappears_when_his_auction_is_called_off()
    {
        var auction = NotifyOfStarOnSale();
        Assert.Equal(ResponseStatus.Success, Bid(auction.PlayerId, auction.NextBid).Status);
        ChangeWorld(() => World.Notices.MarkRead(Manager, PageNames.PlayerAuction));
        Assert.Contains(World.Notices.NoticesOf(Manager), notice => notice.PageId == auction.PlayerId);

        ChangeWorld(() => World.Market.Withdraw(World.Cricketers[auction.PlayerId]));

        Assert.DoesNotContain(World.Notices.NoticesOf(Manager), notice => notice.PageId == auction.PlayerId);
    }

    /// <summary>Puts a star up for sale whom the manager can afford, and notifies the manager.</summary>
    Auction NotifyOfStarOnSale()
    {
        LetManagerBuyAnybody();
        var auction = OfferPlayer(Role.Batsman, stars: 9);
        ChangeWorld(() => World.MarketTips.NotifyOfStar(auction));
        return auction;
    }

    /// <summary>After buying a player, the club must still be able to pay all salaries, including his.</summary>
    [Fact]
    public void Home_page_recommends_a_star_only_if_the_club_can_pay_his_salary_too()
    {
        var star = OfferOnlyStar(price: 1_000_000);

        SetMoneyForPriceAndSalaries(star, price: 1_000_000);
        Assert.True(IsRecommendedOnHomePage(star));

        ChangeWorld(() => World.Clubs.Edit(OwnClub).Money -= 1);
        Assert.False(IsRecommendedOnHomePage(star));
    }

    bool IsRecommendedOnHomePage(Cricketer player) =>
        Game.GetDashboard()
            .Tasks.Exists(task => task.Type == TaskKind.PlayerForSale && task.Title.StartsWith(player.Name));

    /// <summary>Puts a star up for sale whose level the manager has reached, and nobody else.</summary>
    Cricketer OfferOnlyStar(long price)
    {
        SetManagerLevel(Server.Market.LevelForAnybody);
        var auction = OfferPlayer(Role.Batsman, stars: 14, price);
        EndOtherAuctions(auction);
        return World.Cricketers[auction.PlayerId];
    }

    /// <summary>
    /// Gives the club just enough money to buy a player and then pay all salaries, including his. It also expects some
    /// income until then.
    /// </summary>
    void SetMoneyForPriceAndSalaries(Cricketer player, long price)
    {
        long missing = price + Ratings.Salary(player) - World.Budgets.MoneyAfterPayday(OwnClub);
        ChangeWorld(() => World.Clubs.Edit(OwnClub).Money += missing);
    }

    /// <summary>Makes sure that nobody else can be recommended instead.</summary>
    void EndOtherAuctions(Auction auction) =>
        ChangeWorld(() =>
        {
            foreach (var other in World.Auctions.Where(other => other != auction).ToList())
                World.Auctions.Remove(other);
        });

    /// <summary>Now and then, a rival sells a player who would strengthen even the champion.</summary>
    [Fact]
    public void Champion_without_a_keeper_is_offered_a_rivals_keeper()
    {
        BecomeChampionWithoutKeeper();

        var sale = WaitForRivalsOffer();

        Assert.Equal(Role.Keeper, Squads.RoleOf(World.Cricketers[sale.PlayerId]));
    }

    /// <summary>Now and then, a rival sells a player who would strengthen even the champion.</summary>
    [Fact]
    public void Champion_can_afford_the_player_whom_a_rival_offers()
    {
        BecomeChampionWithoutKeeper();

        var sale = WaitForRivalsOffer();

        Assert.True(sale.AskingPrice <= World.Budgets.MoneyAfterPayday(OwnClub));
    }

    /// <summary>The better a player is, the higher a manager's level must be to buy him.</summary>
    [Fact]
    public void Rival_offers_the_champion_only_a_player_whom_the_managers_level_allows()
    {
        BecomeChampionWithoutKeeper(managerLevel: 12);

        var sale = WaitForRivalsOffer();

        int levelToBuy = Server.Market.LevelFor(World.Cricketers[sale.PlayerId]);
        Assert.InRange(levelToBuy, 1, 12);
    }

    /// <summary>
    /// Waits until a club of the first division sells a player whom the manager needs. Such a player costs all that he is
    /// worth, unlike others.
    /// </summary>
    Auction WaitForRivalsOffer() => WaitForSaleInFirstDivision(IsAtFullPrice);

    /// <summary>Whether a player is sold for all that he is worth. Ordinary players cost less.</summary>
    bool IsAtFullPrice(Auction sale) => sale.AskingPrice > WorthOf(World.Cricketers[sale.PlayerId]) - 100;

    /// <summary>
    /// Lets the club lead the first division with players who bat and bowl excellently, but can't keep wicket. Each rival
    /// has a good keeper, because some rivals may be selling somebody else.
    /// </summary>
    void BecomeChampionWithoutKeeper(int managerLevel = 12) =>
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(managerLevel);
            var table = World.Leagues.Edit(World.Pyramid.LeaguesOf(1)[0]).Table;
            table[0].ClubId = OwnClub.Id;
            foreach (var standing in table.Skip(1))
            {
                var youngest = World.PlayersOf(World.Clubs[standing.ClubId]).MaxBy(player => player.BornAt)!;
                World.Cricketers.Edit(youngest);
                youngest.Keeping = youngest.BattingSeam = youngest.BattingSpin = 11_000;
                youngest.Fitness = Cricketer.UsualFitness;
            }
            World.Clubs.Edit(OwnClub).Money = 60_000_000;
            foreach (var player in World.PlayersOf(OwnClub).ConvertAll(World.Cricketers.Edit))
            {
                player.BattingSeam = player.BattingSpin = player.BowlingMain = player.BowlingVariation = 20_000;
                player.Keeping = 0;
            }
        });

    /// <summary>A side has only one wicket-keeper.</summary>
    [Fact]
    public void Market_recommends_no_second_keeper_while_the_manager_leads_the_bidding_for_one()
    {
        SetManagerLevel(Server.Market.LevelForAnybody);
        var first = OfferPureKeeper();
        var second = OfferPureKeeper();
        Assert.True(World.MarketTips.WouldRecommend(OwnClub, first));
        Assert.True(World.MarketTips.WouldRecommend(OwnClub, second));

        Assert.Equal(ResponseStatus.Success, Bid(first.Id, 1000).Status);

        Assert.False(World.MarketTips.WouldRecommend(OwnClub, second));
    }

    Cricketer OfferPureKeeper()
    {
        var keeper = World.Cricketers[OfferPlayer(Role.Keeper, stars: 6).PlayerId];
        ChangeWorld(() => MakePureKeeper(keeper));
        return keeper;
    }

    /// <summary>Makes a player a good keeper who can neither bat nor bowl.</summary>
    void MakePureKeeper(Cricketer player)
    {
        World.Cricketers.Edit(player).Keeping = 9000;
        player.BattingSeam = player.BattingSpin = player.BowlingMain = player.BowlingVariation = 0;
    }

    /// <summary>All auctions start at a low price, but usually end at what the player is worth.</summary>
    [Fact]
    public void Market_tip_is_the_best_player_affordable_at_the_expected_final_price()
    {
        SetManagerLevel(Server.Market.LevelForAnybody);
        var star = World.Cricketers[OfferPlayer(Role.Batsman, stars: 10).PlayerId];
        var goodPlayer = World.Cricketers[OfferPlayer(Role.Batsman, stars: 6).PlayerId];

        SetMoneyToAfford(goodPlayer);
        Assert.Equal(goodPlayer.Id, World.MarketTips.Recommend(OwnClub, World.Auctions)?.PlayerId);

        SetMoneyToAfford(star);
        Assert.Equal(star.Id, World.MarketTips.Recommend(OwnClub, World.Auctions)?.PlayerId);
    }

    /// <summary>Gives the club just enough money to buy a player and then pay all salaries, including his.</summary>
    void SetMoneyToAfford(Cricketer player) =>
        ChangeWorld(() =>
            World.Clubs.Edit(OwnClub).Money =
                World.MarketPrices.PriceOf(player) + Ratings.Salary(player) + World.Budgets.PaydayExpensesOf(OwnClub)
        );
}
