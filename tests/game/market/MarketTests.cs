using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Base class of tests in which the manager buys and sells players.</summary>
public abstract class MarketTests : ClubTests
{
    /// <summary>Lets time pass in the world and in the game.</summary>
    protected void Pass(TimeSpan time)
    {
        Turn(time);
        Play.Wait(3.5);
    }

    protected void BeExperienced()
    {
        JoinLeague();
        Change(() =>
        {
            var manager = World.Managers.Change(Manager);
            (manager.Reputation, manager.Trade.HasBought, manager.MemberUntil) = (1_000_000, true, long.MaxValue);
            World.Clubs.Change(Own).Money = 1_000_000_000;
            foreach (var popup in World.PopupQueue.ToList()) World.PopupQueue.Remove(popup);
        });
        foreach (string told in new[]
        {
            "after_tutorial_stars_intro_popups_shown", "first_time_bid_at_auction", "first_time_auction_row_button", "after_bid_tutorial_shown",
        })
            Game.Preferences.SetInt(told, 1);
        Pass(TimeSpan.FromMinutes(4));
        Go(new ToHome());
        Play.Until(() => Game.Manager.IsMember);
        LeaveNews();
    }

    /// <summary>Makes the manager the highest bidder in an auction that computer managers ignore, and gives a rival the money to bid.</summary>
    private protected (Auction Auction, Club Rival) Lead()
    {
        var auction = World.Auctions.First(auction => auction.SellerId == 0 && auction.Bids.Count == 0 && auction.EndsAt - World.Now > 6 * WorldClock.Hour);
        var rival = World.Clubs.First(club => club.Id != Own.Id && club.PlayerIds.Count > 0);
        Change(() =>
        {
            World.Auctions.Change(auction).Estimate = 0;
            World.Clubs.Change(rival).Money = 1_000_000_000;
            World.Market.Bid(Own, auction, auction.NextBid);
        });
        return (auction, rival);
    }
}
