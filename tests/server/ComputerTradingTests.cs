namespace Vantrel.Server.Tests;

/// <summary>Tests how computer managers trade players on the market.</summary>
public sealed class ComputerTradingTests : ManagerTests
{
    readonly ComputerTrading trading;

    public ComputerTradingTests()
    {
        World.Managers.Edit(Manager).Trade.HasBought = true;
        trading = new(World);
    }

    int WorthOf(Cricketer player) => Ratings.Worth(player, World.Now);

    List<Club> FirstDivision =>
        World.Pyramid.LeaguesOf(1)[0].Table.ConvertAll(standing => World.Clubs[standing.ClubId]);

    /// <summary>A batsman whom many clubs need, because theirs are weaker.</summary>
    Cricketer CreateStar() => World.Squads.CreateFreeAgent(Role.Batsman, stars: 9, years: 25);

    /// <summary>
    /// Puts a player without a club up for sale. The manager leads the auction with half of the player's worth.
    /// </summary>
    Auction LeadAuction(Cricketer player, long secondsLeft)
    {
        Auction auction = null!;
        ChangeWorld(() =>
        {
            auction = trading.CreateAuction(player, WorthOf(player) / 2, secondsLeft, fee: 0);
            World.Market.EnterBid(auction, OwnClub.Id, auction.NextBid);
            auction.EndsAt = World.Now + secondsLeft;
        });
        return auction;
    }

    Auction LeadEndingAuction(Cricketer player) => LeadAuction(player, secondsLeft: 60);

    /// <summary>Lets hours pass on the world's clock, on which a day takes 15 real minutes.</summary>
    void AdvanceWorld(double hours) => TestServer.Advance(hours / 24 * TimeSpan.FromMinutes(15));

    /// <summary>This way, a manager who bids early doesn't pay more than one who bids late.</summary>
    [Fact]
    public void Computer_managers_outbid_a_leader_only_just_before_the_auction_ends()
    {
        var auctions = LeadAuctionsOfStars(count: 10, hours: 12);

        AdvanceWorld(hours: 11);
        Assert.All(auctions, auction => Assert.Equal(OwnClub.Id, auction.LeaderId));

        AdvanceWorld(hours: 1);
        Assert.Contains(auctions, auction => auction.LeaderId != OwnClub.Id);
    }

    List<Auction> LeadAuctionsOfStars(int count, int hours) =>
        [.. Enumerable.Range(0, count).Select(_ => LeadAuction(CreateStar(), secondsLeft: hours * WorldClock.Hour))];

    /// <summary>
    /// Returns the next bid that a computer manager would make, without placing it. They decide at random whether to bid,
    /// so this asks them until one wants to.
    /// </summary>
    (Club Bidder, long Amount) PlanBid(Auction auction)
    {
        for (int attempt = 0; attempt < 100; attempt++)
            if (trading.BidFor(auction) is { } bid)
                return bid;
        throw new InvalidOperationException("Nobody bids.");
    }

    /// <summary>A serious bid is 70 percent of what the computer managers think that a player is worth.</summary>
    [Fact]
    public void Computer_managers_make_a_serious_bid_if_several_clubs_need_the_player()
    {
        var auction = LeadEndingAuction(CreateStar());
        ChangeWorld(() => World.Auctions.Edit(auction).Estimate = 10_000_000);

        Assert.Equal(7_000_000, PlanBid(auction).Amount);
    }

    [Fact]
    public void Computer_managers_bid_the_minimum_if_no_other_club_can_pay_for_the_player()
    {
        var star = CreateStar();
        var auction = LeadEndingAuction(star);
        var onlyRichClub = FirstDivision.Find(club => World.Squads.IsImprovedBy(club, star))!;
        TakeMoneyFromAllExcept(onlyRichClub);

        var bid = PlanBid(auction);

        Assert.Equal(onlyRichClub, bid.Bidder);
        Assert.Equal(auction.NextBid, bid.Amount);
    }

    void TakeMoneyFromAllExcept(Club club) =>
        ChangeWorld(() =>
        {
            foreach (var other in World.Clubs.Where(other => other != club))
                World.Clubs.Edit(other).Money = 0;
        });

    /// <summary>
    /// Returns up to which price computer managers would bid for a player. He is only on sale for a moment, because a
    /// club can't offer its whole squad at the same time.
    /// </summary>
    long GetHighestBidFor(Cricketer player)
    {
        ChangeWorld(() => World.Market.Sell(OwnClub, player, WorthOf(player), hours: 24));
        long highestBid = World.Market.AuctionOf(player)!.Estimate;
        ChangeWorld(() => World.Market.Withdraw(player));
        return highestBid;
    }

    /// <summary>Computer managers estimate what a player is worth. The estimate may be too high, but never too low.</summary>
    [Fact]
    public void Computer_managers_are_willing_to_pay_a_players_full_worth()
    {
        var squad = World.PlayersOf(OwnClub).ToList();

        Assert.NotEmpty(squad);
        Assert.All(squad, player => Assert.InRange(GetHighestBidFor(player), WorthOf(player), 2L * WorthOf(player)));
    }

    /// <summary>Lets a player join a club who is good enough for its eleven.</summary>
    Cricketer AddStar(Club club)
    {
        var star = World.Squads.CreateFreeAgent(Role.AllRounder, stars: 12, years: 25);
        ChangeWorld(() => World.Squads.Transfer(star, from: null, club));
        return star;
    }

    /// <summary>A club with too many players sells one or releases him, but never one of the eleven.</summary>
    [Fact]
    public void Computer_managers_keep_their_eleven_when_a_new_player_joins()
    {
        foreach (var club in FirstDivision)
        {
            var newcomer = AddStar(club);
            var eleven = AutoLineup.ChooseForLongTerm(World.SquadOf(club)).BattingOrder.ToList();

            ChangeWorld(() => trading.MakeRoomFor(newcomer, club));

            Assert.DoesNotContain(World.AuctionsOf[club.Id], auction => eleven.Contains(auction.PlayerId));
            Assert.Empty(eleven.Except(club.PlayerIds));
        }
    }

    /// <summary>Usually, there are about 90.</summary>
    [Fact]
    public void More_players_are_for_sale_while_many_people_play()
    {
        const int People = 60;
        ChangeWorld(() =>
        {
            foreach (var manager in World.Managers.Where(manager => manager.IsComputer).Take(People).ToList())
            {
                World.Managers.Edit(manager).IsComputer = false;
                manager.SeenAt = World.Clock.Unix;
            }
        });

        AdvanceWorld(hours: 2);

        Assert.InRange(World.Auctions.Count, 200, 300);
    }

    /// <summary>Makes the signed-in manager rich. Computer managers then like to sell their stars.</summary>
    void EnrichManager()
    {
        SetMoney(50_000_000);
        SetManagerLevel(15);
    }

    /// <summary>Computer managers only ask for a player's full worth, apart from rounding, if he is a star.</summary>
    bool IsSaleOfStar(Auction auction) => auction.AskingPrice > WorthOf(World.Cricketers[auction.PlayerId]) - 100;

    [Fact]
    public void Computer_managers_sell_stars_when_a_manager_is_rich()
    {
        EnrichManager();
        Assert.Contains(OfferPlayersForLongTime(), IsSaleOfStar);
    }

    /// <summary>Otherwise, computer managers sell stars when a manager is rich.</summary>
    [Fact]
    public void Computer_managers_keep_a_star_that_they_have_just_bought()
    {
        EnrichManager();
        RecordPurchaseOfAllStars();
        Assert.DoesNotContain(OfferPlayersForLongTime(), IsSaleOfStar);
    }

    void RecordPurchaseOfAllStars() =>
        ChangeWorld(() =>
        {
            foreach (var player in FirstDivision.SelectMany(World.PlayersOf))
                World.MarketPrices.RecordPurchase(player, WorthOf(player));
        });

    /// <summary>
    /// Lets computer managers put players up for sale again and again, because they choose them at random. Returns the
    /// sales of the first division.
    /// </summary>
    List<Auction> OfferPlayersForLongTime()
    {
        for (int round = 0; round < 300; round++)
            ChangeWorld(trading.OfferPlayers);
        return [.. FirstDivision.SelectMany(club => World.AuctionsOf[club.Id])];
    }
}

/// <summary>Tests what the market and the squads look like after computer managers have traded for some days.</summary>
public sealed class ComputerTradingResultTests(BusyMarket market) : IClassFixture<BusyMarket>
{
    World World => market.World;

    bool IsOfComputer(Club club) => !World.IsHumanClub(club.Id);

    [Fact]
    public void Market_always_offers_some_players_but_not_too_many() => Assert.InRange(World.Auctions.Count, 60, 130);

    [Fact]
    public void Computer_managers_buy_players_from_each_other() =>
        Assert.Contains(World.Sales, sale => sale.FromClubId != 0 && sale.ToClubId != 0);

    [Fact]
    public void Computer_managers_keep_complete_squads()
    {
        var squadSizes = World.Clubs.Where(IsOfComputer).Select(club => club.PlayerIds.Count).ToList();
        Assert.NotEmpty(squadSizes);
        Assert.All(squadSizes, size => Assert.InRange(size, 15, 18));
    }

    [Fact]
    public void Players_know_the_clubs_that_have_bought_them()
    {
        foreach (var club in World.Clubs)
            Assert.All(World.PlayersOf(club), player => Assert.Equal(club.Id, player.ClubId));
    }

    [Fact]
    public void Players_belong_to_the_clubs_that_offer_them()
    {
        Assert.NotEmpty(World.Auctions);
        Assert.All(World.Auctions, offer => Assert.Equal(offer.SellerId, World.Cricketers[offer.PlayerId].ClubId));
    }

    /// <summary>Of players bought at random, only 60 percent would be in the eleven of their new club.</summary>
    [Fact]
    public void Computer_managers_buy_players_who_improve_their_eleven()
    {
        float shareInEleven = MeasureShareOfBoughtPlayersInEleven();
        Assert.True(shareInEleven > .7f);
    }

    float MeasureShareOfBoughtPlayersInEleven()
    {
        var boughtPlayers = World
            .Sales.Select(sale => World.Cricketers.Find(sale.PlayerId))
            .OfType<Cricketer>()
            .Where(player => World.Clubs.Find(player.ClubId) is { } club && IsOfComputer(club))
            .ToList();
        return (float)boughtPlayers.Count(IsInEleven) / boughtPlayers.Count;
    }

    bool IsInEleven(Cricketer player)
    {
        var squad = World.SquadOf(World.Clubs[player.ClubId]);
        return AutoLineup.ChooseForLongTerm(squad).BattingOrder.Contains(player.Id);
    }
}

/// <summary>A world in which computer managers have traded for two hours, which are eight of its days.</summary>
public sealed class BusyMarket : ManagerTests
{
    public BusyMarket()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).Trade.HasBought = true);
        TestServer.Advance(TimeSpan.FromHours(2));
    }

    internal new World World => base.World;
}
