namespace Vantrel.Server.Tests;

/// <summary>Tests how computer managers trade players on the market.</summary>
public sealed class ComputerTradingTests : ManagerTests
{
    public ComputerTradingTests() => World.Managers.Edit(Manager).Trade.HasBought = true;

    void AdvanceMarket() => TestServer.Advance(TimeSpan.FromMinutes(4));

    [Fact]
    public void Computer_managers_outbid_a_leader_only_just_before_the_auction_ends()
    {
        AdvanceMarket();
        var auctions = World
            .Auctions.Where(auction => auction.LeaderId == 0 && World.Clock.SecondsTo(auction.EndsAt) > 600)
            .ToList();
        ChangeWorld(() =>
        {
            foreach (var auction in auctions)
            {
                World.Market.EnterBid(auction, OwnClub.Id, auction.NextBid);
                auction.Estimate = 2 * Ratings.Worth(World.Cricketers[auction.PlayerId], World.Now);
            }
        });
        AdvanceMarket();
        Assert.All(auctions, auction => Assert.Equal(OwnClub.Id, auction.LeaderId));
        TestServer.Advance(TimeSpan.FromHours(1));
        Assert.Contains(auctions, auction => auction.LeaderId != OwnClub.Id);
    }

    [Fact]
    public void Computer_managers_bid_higher_when_several_clubs_need_the_player()
    {
        var trading = new ComputerTrading(World);
        var player = World.Squads.CreateFreeAgent(Role.Batsman, stars: 9, years: 25);
        int worth = Ratings.Worth(player, World.Now);
        Auction auction = null!;
        ChangeWorld(() =>
        {
            auction = trading.CreateAuction(player, worth / 2, seconds: 60, fee: 0);
            World.Market.EnterBid(auction, OwnClub.Id, auction.NextBid);
            auction.EndsAt = World.Now + 60;
        });
        var (club, amount) = Answer();
        Assert.InRange(amount, .69f * worth, worth);
        // if no other club can afford the player, the one that needs him bids no more than the minimum
        ChangeWorld(() =>
        {
            foreach (var other in World.Clubs.Where(other => other != club))
                World.Clubs.Edit(other).Money = 0;
        });
        Assert.Equal((club, auction.NextBid), Answer());

        (Club, long) Answer()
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
                int worth = Ratings.Worth(player, World.Now);
                World.Market.Sell(OwnClub, player, worth, hours: 24);
                Assert.InRange(World.Market.Of(player)!.Estimate, worth, 2L * worth);
                World.Market.Withdraw(player);
            }
        });

    [Fact]
    public void Computer_managers_trade_players_and_keep_complete_squads()
    {
        TestServer.Advance(TimeSpan.FromHours(2));
        Assert.InRange(World.Auctions.Count, 60, 130);
        Assert.Contains(World.Sales, sale => sale.FromClubId != 0 && sale.ToClubId != 0);
        Assert.All(World.Clubs.Where(club => !World.IsHumanClub(club.Id)), club =>
            Assert.InRange(club.PlayerIds.Count, 15, 18)
        );
        Assert.All(World.Clubs.SelectMany(club => club.PlayerIds.Select(id => (id, club.Id))), place =>
            Assert.Equal(place.Item2, World.Cricketers[place.id].ClubId)
        );
        Assert.All(World.Auctions.Where(auction => World.Cricketers.Find(auction.PlayerId) != null), auction =>
            Assert.Equal(auction.SellerId, World.Cricketers[auction.PlayerId].ClubId)
        );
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
        var trading = new ComputerTrading(World);
        foreach (var club in World.Pyramid.Of(1)[0].Table.ConvertAll(standing => World.Clubs[standing.ClubId]))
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
        var rivals = World.Pyramid.Of(1)[0].Table.ConvertAll(standing => World.Clubs[standing.ClubId]);
        var bought = rivals.SelectMany(World.PlayersOf).ToList();
        ChangeWorld(() =>
        {
            World.Clubs.Edit(OwnClub).Money = 50_000_000;
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(15);
            bought.ForEach(player => World.MarketPrices.RecordPurchase(player, Ratings.Worth(player, World.Now)));
        });
        var trading = new ComputerTrading(World);
        for (int round = 0; round < 300; round++)
            ChangeWorld(trading.OfferPlayers);
        // computer managers only ask for a player's full worth if he is a star
        Assert.DoesNotContain(rivals.SelectMany(club => World.AuctionsOf[club.Id]), auction =>
            auction.AskingPrice > Ratings.Worth(World.Cricketers[auction.PlayerId], World.Now) - 100
        );
    }
}
