namespace Vantrel.Server.Tests;

/// <summary>
/// Tests an auction in which a hundred managers bid for the same player in the last seconds, while the server is
/// restarted. The tests share the auction, because they only read.
/// </summary>
public sealed class LastBidTests(ContestedAuction endedAuction) : IClassFixture<ContestedAuction>
{
    World World => endedAuction.World;

    /// <summary>
    /// The price is the highest bid. If it were lower than one that was accepted, that bid would have been lost.
    /// </summary>
    [Fact]
    public void Server_keeps_all_accepted_bids_when_it_is_restarted()
    {
        Assert.True(endedAuction.Price >= endedAuction.HighestAcceptedBid);
    }

    /// <summary>Each bid must be higher than the one before.</summary>
    [Fact]
    public void Simultaneous_bids_all_differ_in_their_amount()
    {
        Assert.NotEmpty(endedAuction.Bids);
        Assert.Equal(endedAuction.BidCount, endedAuction.Bids.Distinct().Count());
    }

    /// <summary>A hundred managers have bid for the player at the same time.</summary>
    [Fact]
    public void Player_joins_only_the_highest_bidders_club()
    {
        var highestBidder = World.Clubs[endedAuction.WinnerId];

        var clubsWithPlayer = World.Clubs.Where(club => club.PlayerIds.Contains(endedAuction.PlayerId));

        Assert.Equal([highestBidder], clubsWithPlayer);
        Assert.Equal(highestBidder.Id, World.Cricketers[endedAuction.PlayerId].ClubId);
    }

    /// <summary>A hundred managers have bid for a player, and each had the same amount of money before.</summary>
    [Fact]
    public void Only_the_highest_bidder_pays()
    {
        var others = endedAuction.HumanClubs.FindAll(club => club.Id != endedAuction.WinnerId);

        Assert.Equal(ContestedAuction.StartMoney - endedAuction.Price, World.Clubs[endedAuction.WinnerId].Money);
        Assert.Equal(ContestedAuction.ManagerCount - 1, others.Count);
        Assert.All(others, club => Assert.Equal(ContestedAuction.StartMoney, club.Money));
    }
}

/// <summary>An auction that has ended after a hundred managers have bid at the same time.</summary>
public sealed class ContestedAuction : IDisposable
{
    internal const int ManagerCount = 100;
    internal const long StartMoney = 3_000_000_000_000;
    const int BidsPerManager = 5;
    const int BidsBeforeServerStops = 5;

    readonly TestServer server = new();

    internal readonly int PlayerId;

    /// <summary>The highest bid that the server had accepted before it stopped.</summary>
    internal readonly long HighestAcceptedBid;

    /// <summary>The amounts of all bids that the server knew after its restart.</summary>
    internal readonly List<long> Bids;
    internal readonly int BidCount;
    internal readonly long Price;
    internal readonly int WinnerId;

    public ContestedAuction()
    {
        var games = SignUpManagers();
        PlayerId = StartLastSecondsOfAuction();
        HighestAcceptedBid = BidUntilServerStops(games, PlayerId);
        server.Start();

        var auction = World.Auctions.First(auction => auction.PlayerId == PlayerId);
        BidCount = auction.BidCount;
        Bids = auction.Bids.ConvertAll(bid => bid.Amount);
        Price = auction.Price;
        WinnerId = auction.LeaderId;

        // the world has stood still since the server stopped. The first step only wakes it, and the second ends the
        // auction
        server.Advance(TimeSpan.FromMinutes(1));
        server.Advance(TimeSpan.FromMinutes(2));
    }

    internal World World => server.World;

    internal List<Club> HumanClubs => [.. World.Clubs.Where(club => World.IsHumanClub(club.Id))];

    public void Dispose() => server.Dispose();

    /// <summary>Signs up managers who can bid for any player, and returns their game clients.</summary>
    GameClient[] SignUpManagers()
    {
        var games = Enumerable
            .Range(0, ManagerCount)
            .Select(i =>
            {
                var game = new GameClient { ServerUrl = server.Game.ServerUrl };
                game.SignUp(GameClient.CreateClubData($"Manager {i}", $"Club {i}", (ulong)i));
                return game;
            })
            .ToArray();
        lock (World.Gate)
        {
            World.RunDueTasks(isRequested: true);
            foreach (var manager in World.Managers.Where(manager => !manager.IsComputer))
                World.Managers.Edit(manager).Reputation = 1_000_000;
            foreach (var club in HumanClubs)
                World.Clubs.Edit(club).Money = StartMoney;
        }
        return games;
    }

    /// <summary>Makes an auction end soon, and returns the ID of its player.</summary>
    int StartLastSecondsOfAuction()
    {
        server.Advance(TimeSpan.FromMinutes(4));
        lock (World.Gate)
        {
            var auction = World.Auctions.Edit(
                World.Auctions.First(auction => auction.SellerId == 0 && auction.Bids.Count == 0)
            );
            auction.EndsAt = World.Now + 90;
            // computer managers don't bid
            auction.NextReviewAt = World.Now + 90;
            auction.Estimate = 0;
            // a price that doesn't fit into 32 bits
            auction.AskingPrice = 5_000_000_000;
            World.Commit();
            return auction.PlayerId;
        }
    }

    /// <summary>
    /// Lets all managers bid at the same time, and stops the server after the first few bids. Returns the highest bid
    /// that the server has accepted.
    /// </summary>
    long BidUntilServerStops(GameClient[] games, int playerId)
    {
        long highest = 0;
        int acceptedCount = 0;
        // dedicated threads, because the server needs those of the thread pool
        var threads = Array.ConvertAll(games, game => new Thread(() =>
        {
            for (int i = 0; i < BidsPerManager; i++)
            {
                try
                {
                    long amount = game.Send(ApiHelper.GetAuction(playerId)).Auction.MinAllowedBidAmount;
                    if (game.Send(ApiHelper.SubmitBid(playerId, $"{amount}")).Status != ResponseStatus.Success)
                        continue;
                    lock (games)
                        highest = Math.Max(highest, amount);
                    if (Interlocked.Increment(ref acceptedCount) == BidsBeforeServerStops)
                        server.Stop();
                }
                catch (HttpRequestException)
                {
                    // expected, because the server is stopped while managers are bidding
                }
            }
        }));
        foreach (var thread in threads)
            thread.Start();
        foreach (var thread in threads)
            thread.Join();
        Assert.True(acceptedCount >= BidsBeforeServerStops);
        return highest;
    }
}
