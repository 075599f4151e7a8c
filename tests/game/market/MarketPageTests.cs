using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Base class of tests in which the manager buys and sells players.</summary>
public abstract class MarketPageTests : ClubTests
{
    const long PlentyOfMoney = 1_000_000_000;

    /// <summary>
    /// Makes the manager an experienced member with plenty of money, to whom nothing is explained any more.
    /// </summary>
    protected void UnlockMarket()
    {
        JoinLeague();
        ChangeWorld(() =>
        {
            var manager = World.Managers.Edit(Manager);
            manager.Reputation = 1_000_000;
            manager.Trade.HasBought = true;
            manager.MemberUntil = long.MaxValue;
            World.Clubs.Edit(OwnClub).Money = PlentyOfMoney;
        });
        RemoveNews();
        Game.SeenHints.Add(PlayerLessons.Player.Key);
        Game.SeenHints.Add(MarketLessons.FirstAuction.Key);
        Game.SeenHints.Add(MarketLessons.FirstBid.Key);
        Game.SeenHints.Add(MarketLessons.AfterBid.Key);
        WaitForAuctions();
        Go(new ToHome());
        Driver.WaitUntil(() => Game.Manager.IsMember);
        ClosePopups();
    }

    /// <summary>Gives clubs enough time to put players up for auction.</summary>
    protected void WaitForAuctions() => AdvanceWorld(TimeSpan.FromMinutes(4));

    /// <summary>Removes all news for the manager that would cover a page.</summary>
    protected void RemoveNews() =>
        ChangeWorld(() =>
        {
            foreach (var popup in World.PopupQueue.ToList())
                World.PopupQueue.Remove(popup);
        });

    /// <summary>Turns the classic pages on or off.</summary>
    protected void SetLook(bool isClassic)
    {
        Game.Display.IsClassic = isClassic;
        Game.RecreateFrame(new ToHome());
    }

    /// <summary>
    /// Returns an auction in which nobody has bid. Computer managers ignore it from now on, so it only changes when the
    /// test does.
    /// </summary>
    private protected Auction FindQuietAuction()
    {
        var auction = World.Auctions.First(auction =>
            auction.SellerId == Auction.NoSeller
            && auction.Bids.Count == 0
            && auction.EndsAt - World.Now > 6 * WorldClock.Hour
        );
        ChangeWorld(() => World.Auctions.Edit(auction).Estimate = 0);
        return auction;
    }

    /// <summary>
    /// Makes the manager the highest bidder in an auction that only changes when the test does, and gives a rival the
    /// money to bid.
    /// </summary>
    private protected (Auction Auction, Club Rival) MakeManagerLead()
    {
        var auction = FindQuietAuction();
        var rival = World.Clubs.First(club => club.Id != OwnClub.Id && club.PlayerIds.Count > 0);
        ChangeWorld(() => World.Clubs.Edit(rival).Money = PlentyOfMoney);
        Bid(OwnClub, auction);
        return (auction, rival);
    }

    /// <summary>Places the lowest possible bid for a club.</summary>
    private protected void Bid(Club club, Auction auction) =>
        ChangeWorld(() => World.Market.Bid(club, auction, auction.NextBid));

    /// <summary>Lets an auction end now.</summary>
    private protected void End(Auction auction)
    {
        ChangeWorld(() => World.Auctions.Edit(auction).EndsAt = World.Now + 1);
        AdvanceWorld(TimeSpan.FromSeconds(2));
    }
}
