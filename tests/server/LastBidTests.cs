namespace Vantrel.Server.Tests;

/// <summary>
/// Has a hundred managers bid for the same player in the last seconds of his auction, while the server is restarted.
/// </summary>
public sealed class LastBidTests : IDisposable
{
    const int ManagerCount = 100;
    const int BidsPerManager = 5;
    const int BidsBeforeServerStops = 5;
    const long StartMoney = 3_000_000_000_000;

    readonly TestServer server = new();

    World World => server.World;

    List<Club> HumanClubs => [.. World.Clubs.Where(club => World.IsHumanClub(club.Id))];

    public void Dispose() => server.Dispose();

    [Fact]
    public void Contested_auction_charges_only_the_winner_despite_a_server_restart()
    {
        var games = SignUpManagers();
        int playerId = StartLastSecondsOfAuction();

        long highestAcceptedBid = BidUntilServerStops(games, playerId);
        server.Start();

        var auction = World.Auctions.First(auction => auction.PlayerId == playerId);
        long price = auction.Price;
        int winnerId = auction.LeaderId;
        Assert.True(price >= highestAcceptedBid);
        Assert.Equal(auction.BidCount, auction.Bids.Select(bid => bid.Amount).Distinct().Count());

        // the world has stood still since the server stopped. The first step only wakes it, and the second ends the
        // auction
        server.Advance(TimeSpan.FromMinutes(1));
        server.Advance(TimeSpan.FromMinutes(2));
        Assert.Equal(winnerId, World.Cricketers[playerId].ClubId);
        Assert.Single(World.Clubs, club => club.PlayerIds.Contains(playerId));

        Assert.Equal(StartMoney - price, World.Clubs[winnerId].Money);
        var others = HumanClubs.FindAll(club => club.Id != winnerId);
        Assert.Equal(ManagerCount - 1, others.Count);
        Assert.All(others, club => Assert.Equal(StartMoney, club.Money));
    }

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
