namespace Vantrel.Server.Tests;

/// <summary>
/// Has a hundred managers bid for the same player in the last seconds of his auction, while the server is restarted.
/// </summary>
public sealed class LastBidTests : IDisposable
{
    const int Managers = 100;
    const int BidsBeforeTheEnd = 5;
    const long Money = 3_000_000_000_000;

    readonly TestServer server = new();

    World World => server.World;

    public void Dispose() => server.Dispose();

    [Fact]
    public void Contested_auction_charges_only_the_winner_despite_a_server_restart()
    {
        var all = Enumerable
            .Range(0, Managers)
            .Select(i =>
            {
                var game = new GameClient { ServerUrl = server.Game.ServerUrl };
                game.SignUp(GameClient.CreateClubData($"Manager {Letters(i)}", $"Club {Letters(i)}", (ulong)i));
                return game;
            })
            .ToArray();
        Auction auction;
        lock (World.Gate)
        {
            World.RunDueTasks(isRequested: true);
            foreach (var manager in World.Managers.Where(manager => !manager.IsComputer))
                World.Managers.Edit(manager).Reputation = 1_000_000;
            foreach (var club in Humans())
                World.Clubs.Edit(club).Money = Money;
        }
        server.Advance(TimeSpan.FromMinutes(4));
        lock (World.Gate)
        {
            auction = World.Auctions.Edit(
                World.Auctions.First(auction => auction.SellerId == 0 && auction.Bids.Count == 0)
            );
            auction.EndsAt = World.Now + 90;
            auction.NextReviewAt = World.Now + 90;
            auction.Estimate = 0;
            // a price that doesn't fit into 32 bits
            auction.AskingPrice = 5_000_000_000;
            World.Commit();
        }
        int player = auction.PlayerId;

        long highest = 0;
        int accepted = 0;
        // dedicated threads, because the server needs those of the thread pool
        var threads = Array.ConvertAll(all, game => new Thread(() =>
        {
            for (int i = 0; i < 5; i++)
            {
                try
                {
                    long next = game.Send(ApiHelper.GetAuction(player)).Auction.MinAllowedBidAmount;
                    if (game.Send(ApiHelper.SubmitBid(player, $"{next}")).Status != "SUCCESS")
                        continue;
                    lock (all)
                        highest = Math.Max(highest, next);
                    if (Interlocked.Increment(ref accepted) == BidsBeforeTheEnd)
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
        Assert.True(accepted >= BidsBeforeTheEnd);
        server.Start();
        auction = World.Auctions.First(auction => auction.PlayerId == player);
        long price = auction.Price;
        int winner = auction.LeaderId;
        Assert.True(price >= highest);
        Assert.Equal(auction.BidCount, auction.Bids.Select(bid => bid.Amount).Distinct().Count());

        // the world stood still while the server was down, so the auction hasn't ended yet
        for (int i = 0; i < 3; i++)
            server.Advance(TimeSpan.FromMinutes(1));
        Assert.Equal(winner, World.Cricketers[player].ClubId);
        Assert.Single(World.Clubs, club => club.PlayerIds.Contains(player));
        Assert.All(Humans(), club => Assert.Equal(club.Id == winner ? Money - price : Money, club.Money));
    }

    IEnumerable<Club> Humans() => World.Clubs.Where(club => World.IsHumanClub(club.Id)).ToList();

    static string Letters(int number) => $"{(char)('A' + number / 26)}{(char)('a' + number % 26)}";
}
