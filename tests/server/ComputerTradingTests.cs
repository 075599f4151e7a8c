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

    /// <summary>So a manager who bids early doesn't pay more than one who bids late.</summary>
    [Fact]
    public void Computer_managers_outbid_a_leader_only_just_before_the_auction_ends()
    {
        var fewMinutes = TimeSpan.FromMinutes(4);
        const int TenMinutes = 600;
        TestServer.Advance(fewMinutes);
        var auctions = World
            .Auctions.Where(auction => auction.LeaderId == 0 && World.Clock.SecondsTo(auction.EndsAt) > TenMinutes)
            .ToList();
        Assert.NotEmpty(auctions);
        // the manager leads all these auctions, but the players are worth more
        ChangeWorld(() =>
        {
            foreach (var auction in auctions)
            {
                World.Market.EnterBid(auction, OwnClub.Id, auction.NextBid);
                auction.Estimate = 2 * WorthOf(World.Cricketers[auction.PlayerId]);
            }
        });

        TestServer.Advance(fewMinutes);
        Assert.All(auctions, auction => Assert.Equal(OwnClub.Id, auction.LeaderId));

        TestServer.Advance(TimeSpan.FromHours(1));
        Assert.Contains(auctions, auction => auction.LeaderId != OwnClub.Id);
    }

    /// <summary>If only one club needs a player and can pay him, it bids no more than the minimum.</summary>
    [Fact]
    public void Computer_managers_bid_higher_when_several_clubs_need_the_player()
    {
        var player = World.Squads.CreateFreeAgent(Role.Batsman, stars: 9, years: 25);
        int worth = WorthOf(player);
        Auction auction = null!;
        // the auction ends soon, and the manager leads it with a low bid
        ChangeWorld(() =>
        {
            auction = trading.CreateAuction(player, worth / 2, seconds: 60, fee: 0);
            World.Market.EnterBid(auction, OwnClub.Id, auction.NextBid);
            auction.EndsAt = World.Now + 60;
        });

        var (bidder, bid) = WaitForBid();
        Assert.InRange(bid, .69f * worth, worth);

        ChangeWorld(() =>
        {
            foreach (var other in World.Clubs.Where(other => other != bidder))
                World.Clubs.Edit(other).Money = 0;
        });
        var (onlyBidder, lowBid) = WaitForBid();
        Assert.Equal(bidder, onlyBidder);
        Assert.Equal(auction.NextBid, lowBid);

        // computer managers decide at random whether to bid
        (Club, long) WaitForBid()
        {
            for (int attempt = 0; attempt < 100; attempt++)
                if (trading.BidFor(auction) is { } bid)
                    return bid;
            throw new InvalidOperationException("Nobody bids.");
        }
    }

    /// <summary>
    /// The game suggests a player's worth as the asking price. A club that needs money soon can't wait for a second
    /// auction at a lower price.
    /// </summary>
    [Fact]
    public void Computer_managers_are_willing_to_pay_a_players_full_worth() =>
        ChangeWorld(() =>
        {
            foreach (var player in World.PlayersOf(OwnClub).ToList())
            {
                int worth = WorthOf(player);
                World.Market.Sell(OwnClub, player, worth, hours: 24);
                long highestBid = World.Market.AuctionOf(player)!.Estimate;
                Assert.InRange(highestBid, worth, 2L * worth);
                World.Market.Withdraw(player);
            }
        });

    [Fact]
    public void Computer_managers_trade_players_and_keep_complete_squads()
    {
        TestServer.Advance(TimeSpan.FromHours(2));

        Assert.InRange(World.Auctions.Count, 60, 130);
        Assert.Contains(World.Sales, sale => sale.FromClubId != 0 && sale.ToClubId != 0);
        var computerClubs = World.Clubs.Where(club => !World.IsHumanClub(club.Id));
        Assert.All(computerClubs, club => Assert.InRange(club.PlayerIds.Count, 15, 18));
        AssertClubsAndAuctionsAgreeOnPlayers();
        // of players bought at random, only 60 percent would be in the eleven of their new club
        Assert.InRange(GetShareOfBoughtPlayersInTheEleven(), .7f, 1);
    }

    void AssertClubsAndAuctionsAgreeOnPlayers()
    {
        foreach (var club in World.Clubs)
            Assert.All(World.PlayersOf(club), player => Assert.Equal(club.Id, player.ClubId));
        foreach (var auction in World.Auctions)
            if (World.Cricketers.Find(auction.PlayerId) is { } player)
                Assert.Equal(auction.SellerId, player.ClubId);
    }

    /// <summary>Counts only players whom computer managers have bought.</summary>
    float GetShareOfBoughtPlayersInTheEleven()
    {
        var boughtPlayers = World
            .Sales.Select(sale => World.Cricketers.Find(sale.PlayerId))
            .OfType<Cricketer>()
            .Where(player => World.Clubs.Find(player.ClubId) is { } club && !World.IsHumanClub(club.Id))
            .ToList();
        int playing = boughtPlayers.Count(player =>
            AutoLineup.ChooseForLongTerm(World.SquadOf(World.Clubs[player.ClubId])).BattingOrder.Contains(player.Id)
        );
        return playing / (float)boughtPlayers.Count;
    }

    /// <summary>A club with too many players sells one or releases him, but never one of the eleven.</summary>
    [Fact]
    public void Computer_managers_keep_their_eleven_when_a_new_player_joins()
    {
        foreach (var club in FirstDivision)
        {
            var newcomer = World.Squads.CreateFreeAgent(Role.AllRounder, stars: 12, years: 25);
            ChangeWorld(() => World.Squads.Transfer(newcomer, from: null, club));
            var eleven = AutoLineup.ChooseForLongTerm(World.SquadOf(club)).BattingOrder.ToList();

            ChangeWorld(() => trading.MakeRoomFor(newcomer, club));

            Assert.DoesNotContain(World.AuctionsOf[club.Id], auction => eleven.Contains(auction.PlayerId));
            Assert.Empty(eleven.Except(club.PlayerIds));
        }
    }

    [Fact]
    public void Computer_managers_keep_a_star_that_they_have_just_bought()
    {
        // computer managers like to sell their stars to a rich manager
        ChangeWorld(() =>
        {
            World.Clubs.Edit(OwnClub).Money = 50_000_000;
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(15);
        });
        var rivals = FirstDivision;
        ChangeWorld(() =>
        {
            foreach (var player in rivals.SelectMany(World.PlayersOf))
                World.MarketPrices.RecordPurchase(player, WorthOf(player));
        });

        for (int round = 0; round < 300; round++)
            ChangeWorld(trading.OfferPlayers);

        Assert.DoesNotContain(rivals.SelectMany(club => World.AuctionsOf[club.Id]), IsSaleOfStar);

        // computer managers only ask for a player's full worth, apart from rounding, if he is a star
        bool IsSaleOfStar(Auction auction) => auction.AskingPrice > WorthOf(World.Cricketers[auction.PlayerId]) - 100;
    }
}
