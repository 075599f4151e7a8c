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

    [Fact]
    public void Computer_managers_outbid_a_leader_only_just_before_the_auction_ends()
    {
        var fewMinutes = TimeSpan.FromMinutes(4);
        TestServer.Advance(fewMinutes);
        var auctions = World
            .Auctions.Where(auction => auction.LeaderId == 0 && World.Clock.SecondsTo(auction.EndsAt) > 600)
            .ToList();
        Assert.NotEmpty(auctions);
        ChangeWorld(() =>
        {
            foreach (var auction in auctions)
            {
                World.Market.EnterBid(auction, OwnClub.Id, auction.NextBid);
                // the players are worth a higher bid
                auction.Estimate = 2 * WorthOf(World.Cricketers[auction.PlayerId]);
            }
        });

        TestServer.Advance(fewMinutes);
        Assert.All(auctions, auction => Assert.Equal(OwnClub.Id, auction.LeaderId));

        TestServer.Advance(TimeSpan.FromHours(1));
        Assert.Contains(auctions, auction => auction.LeaderId != OwnClub.Id);
    }

    [Fact]
    public void Computer_managers_bid_higher_when_several_clubs_need_the_player()
    {
        var player = World.Squads.CreateFreeAgent(Role.Batsman, stars: 9, years: 25);
        int worth = WorthOf(player);
        Auction auction = null!;
        ChangeWorld(() =>
        {
            auction = trading.CreateAuction(player, worth / 2, seconds: 60, fee: 0);
            World.Market.EnterBid(auction, OwnClub.Id, auction.NextBid);
            auction.EndsAt = World.Now + 60;
        });

        var (bidder, bid) = GetBid();
        Assert.InRange(bid, .69f * worth, worth);

        // if no other club can afford the player, the one that needs him bids no more than the minimum
        ChangeWorld(() =>
        {
            foreach (var other in World.Clubs.Where(other => other != bidder))
                World.Clubs.Edit(other).Money = 0;
        });
        var (onlyBidder, lowBid) = GetBid();
        Assert.Equal(bidder, onlyBidder);
        Assert.Equal(auction.NextBid, lowBid);

        (Club, long) GetBid()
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

        // clubs, players and auctions agree on who plays where
        foreach (var club in World.Clubs)
            Assert.All(World.PlayersOf(club), player => Assert.Equal(club.Id, player.ClubId));
        foreach (var auction in World.Auctions)
            if (World.Cricketers.Find(auction.PlayerId) is { } player)
                Assert.Equal(auction.SellerId, player.ClubId);

        // most bought players are in the eleven of their new club; of players bought at random, only 60% would be
        var bought = World
            .Sales.Select(sale => World.Cricketers.Find(sale.PlayerId))
            .OfType<Cricketer>()
            .Where(player => World.Clubs.Find(player.ClubId) is { } club && !World.IsHumanClub(club.Id))
            .ToList();
        int playing = bought.Count(player =>
            AutoLineup.ChooseForLongTerm(World.SquadOf(World.Clubs[player.ClubId])).BattingOrder.Contains(player.Id)
        );
        Assert.InRange(playing / (float)bought.Count, .7f, 1);
    }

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
        // a rich manager, to whom computer managers like to sell their stars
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

        // computer managers only ask for a player's full worth if he is a star
        Assert.DoesNotContain(rivals.SelectMany(club => World.AuctionsOf[club.Id]), auction =>
            auction.AskingPrice > WorthOf(World.Cricketers[auction.PlayerId]) - 100
        );
    }
}
