namespace Vantrel.Server.Tests;

/// <summary>A hundred managers want the same player in his last second, and the server goes down among them.</summary>
public sealed class LastBidTests : IDisposable
{
    const int Managers = 100, BidsBeforeTheEnd = 5;
    const long Money = 3_000_000_000_000;

    readonly Playground ground = new();

    World World => ground.World;

    public void Dispose() => ground.Dispose();

    [Fact]
    public void One_of_a_hundred_wins_and_nobody_loses_a_coin()
    {
        var all = Enumerable.Range(0, Managers).Select(i =>
        {
            var game = new GameClient { Server = ground.Game.Server };
            game.SignUp(GameClient.Found($"Manager {Letters(i)}", $"Club {Letters(i)}", (ulong)i));
            return game;
        }).ToArray();
        Auction auction;
        lock (World.Gate)
        {
            World.MoveOn(somebodyAsks: true);
            foreach (var manager in World.Managers.Where(manager => !manager.IsComputer)) World.Managers.Change(manager).Reputation = 1_000_000;
            foreach (var club in Humans()) World.Clubs.Change(club).Money = Money;
        }
        ground.Play(TimeSpan.FromMinutes(4));
        lock (World.Gate)
        {
            auction = World.Auctions.Change(World.Auctions.First(auction => auction.SellerId == 0 && auction.Bids.Count == 0));
            (auction.EndsAt, auction.NextLook, auction.Estimate) = (World.Now + 90, World.Now + 90, 0);
            // more than 32 bits hold
            auction.AskingPrice = 5_000_000_000;
            World.Commit();
        }
        int player = auction.PlayerId;

        long highest = 0;
        int taken = 0;
        // threads of their own: the server needs those of the pool
        var threads = Array.ConvertAll(all, game => new Thread(() =>
        {
            for (int i = 0; i < 5; i++)
            {
                try
                {
                    long next = game.Ask(ApiHelper.RefreshActiveTransfer(player)).ActiveTransfer.MinAllowedBidAmount;
                    if (game.Ask(ApiHelper.SubmitBid(player, $"{next}")).Status != "SUCCESS") continue;
                    lock (all) highest = Math.Max(highest, next);
                    if (Interlocked.Increment(ref taken) == BidsBeforeTheEnd) ground.Stop();
                }
                catch (HttpRequestException)
                {
                    // the server has gone down
                }
            }
        }));
        foreach (var thread in threads) thread.Start();
        foreach (var thread in threads) thread.Join();
        Assert.True(taken >= BidsBeforeTheEnd);
        ground.Start();
        auction = World.Auctions.First(auction => auction.PlayerId == player);
        long price = auction.Price;
        int winner = auction.LeaderId;
        Assert.True(price >= highest);
        Assert.Equal(auction.BidCount, auction.Bids.Select(bid => bid.Amount).Distinct().Count());

        // the world has slept until somebody came
        for (int i = 0; i < 3; i++) ground.Play(TimeSpan.FromMinutes(1));
        Assert.Equal(winner, World.Cricketers[player].ClubId);
        Assert.Single(World.Clubs, club => club.PlayerIds.Contains(player));
        Assert.All(Humans(), club => Assert.Equal(club.Id == winner ? Money - price : Money, club.Money));
    }

    IEnumerable<Club> Humans() => World.Clubs.Where(club => World.IsManaged(club.Id)).ToList();

    static string Letters(int number) => $"{(char)('A' + number / 26)}{(char)('a' + number % 26)}";
}
