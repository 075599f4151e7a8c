using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Base class of tests in which the manager buys and sells players.</summary>
public abstract class MarketPageTests : ClubTests
{
    /// <summary>Lets time pass in the world and in the game.</summary>
    protected void AdvanceTime(TimeSpan time)
    {
        AdvanceWorld(time);
        Driver.Wait(3.5);
    }

    protected void UnlockMarket()
    {
        JoinLeague();
        ChangeWorld(() =>
        {
            var manager = World.Managers.Edit(Manager);
            manager.Reputation = 1_000_000;
            manager.Trade.HasBought = true;
            manager.MemberUntil = long.MaxValue;
            World.Clubs.Edit(OwnClub).Money = 1_000_000_000;
            foreach (var popup in World.PopupQueue.ToList())
                World.PopupQueue.Remove(popup);
        });
        foreach (
            string key in new[]
            {
                "after_tutorial_stars_intro_popups_shown",
                "first_time_bid_at_auction",
                "first_time_auction_row_button",
                "after_bid_tutorial_shown",
            }
        )
            Game.Preferences.SetInt(key, 1);
        AdvanceTime(TimeSpan.FromMinutes(4));
        Go(new ToHome());
        Driver.WaitUntil(() => Game.Manager.IsMember);
        ClosePopups();
    }

    /// <summary>
    /// Makes the manager the highest bidder in an auction that computer managers ignore, and gives a rival the money to
    /// bid.
    /// </summary>
    private protected (Auction Auction, Club Rival) PlaceLeadingBid()
    {
        var auction = World.Auctions.First(auction =>
            auction.SellerId == 0 && auction.Bids.Count == 0 && auction.EndsAt - World.Now > 6 * WorldClock.Hour
        );
        var rival = World.Clubs.First(club => club.Id != OwnClub.Id && club.PlayerIds.Count > 0);
        ChangeWorld(() =>
        {
            World.Auctions.Edit(auction).Estimate = 0;
            World.Clubs.Edit(rival).Money = 1_000_000_000;
            World.Market.Bid(OwnClub, auction, auction.NextBid);
        });
        return (auction, rival);
    }
}
