using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the page of an auction, from the first bid to the new player.</summary>
public sealed class BiddingTests : MarketTests
{
    [Theory]
    [InlineData(false, "You lead"), InlineData(true, "Winning")]
    public void Manager_bids_is_outbid_lets_the_assistant_bid_and_wins(bool isClassic, string leads)
    {
        BeExperienced();
        Game.Display.IsClassic = isClassic;
        Game.FrameAnew(new ToHome());
        int player;
        lock (World.Gate)
        {
            var auction = World.Auctions.Change(
                World.Auctions.First(auction => auction.SellerId == 0 && auction.Bids.Count == 0 && auction.EndsAt - World.Now > 6 * WorldClock.Hour));
            (player, auction.Estimate) = (auction.PlayerId, 0);
            World.Commit();
        }
        if (!isClassic) Go(new ToPlayer(player));
        Go(new ToPlayerAuction(player));
        Play.See("No bid yet");
        string salary;
        lock (World.Gate) salary = Format.Money(Ratings.Salary(World.Cricketers[player]));
        if (!isClassic) Play.See($"salary {salary}");
        Play.Tap("Bid");
        Play.Tap("Yes");
        Play.See(leads);

        Change(() => Outbid(from: 0));
        // no notice appears, as the page says so already
        Await(() => Play.Says("You need to bid") || Play.Says("have bid more"));
        Play.Wait(1);
        Assert.False(Play.Says("have bid more"));

        Play.Tap("Auto-bid");
        // the proposed limit is the player's value, and typing replaces it
        string worth;
        lock (World.Gate) worth = Format.Money(Ratings.Worth(World.Cricketers[player], World.Now));
        Assert.Equal(worth, Format.Money(Proposed));
        // the limit that was typed is kept when the popup is closed and opened again
        long own = Proposed + 1;
        Play.Type($"{own}");
        Play.Press(Key.Escape);
        Play.Until(() => Play.Screen.FindDeep<AutoBidView>() == null);
        Play.Tap("Auto-bid");
        Assert.Equal(own, Proposed);
        Play.Press(Key.Escape);
        Play.Until(() => Play.Screen.FindDeep<AutoBidView>() == null);

        // the proposed limit is at least the next bid, without which the assistant couldn't begin
        long next = 0;
        Change(() => next = Outbid(from: 2 * Ratings.Worth(World.Cricketers[player], World.Now)).NextBid);
        Play.See(Format.Number(next));
        Play.Tap("Auto-bid");
        Assert.Equal(next, Proposed);
        Play.Type("up to 500,000,000");
        Play.Tap("Only in the last 5 minutes");
        Play.Tap("Let her bid");
        Play.Tap("Yes");
        // the manager needn't bid while the assistant is waiting for the last minutes
        Play.See("Vessi bids later");
        Play.DontSee("You need to bid");
        Play.Tap("Vessi bids");
        Play.Tap("Only in the last 5 minutes");
        Play.Tap("Change");
        Play.Tap("Yes");
        Play.See(leads);
        Play.See("Vessi bids");
        // the assistant stops when the manager bids more than her limit
        Change(() => World.StandingOffers.Change(World.StandingOffers.First(offer => offer.ClubId == Own.Id)).Most = next);
        Play.Tap("Raise");
        Play.Tap("Yes");
        Play.DontSee("Vessi bids");
        Play.Tap("Auto-bid");
        Play.See("Busy, manager?");
        Play.Press(Key.Escape);

        Change(() => World.Auctions.Change(World.Auctions.First(auction => auction.PlayerId == player)).EndsAt = World.Now + 1);
        Pass(TimeSpan.FromSeconds(2));
        lock (World.Gate) Assert.Contains(player, Own.PlayerIds);
        Play.See("He is yours!");
        Play.Until(() => Game.Frame!.Content is PlayerController or ClassicPlayerController);
        LeaveNews();
        Play.See("Sell");
        if (isClassic)
        {
            Play.Tap("Academy");
            Play.DontSee("Only Owner of this Player can access this");
        }
        Play.Screen.Guarded(() => Game.Frame!.GoBack());
        Assert.False(Game.Frame!.Content is PlayerAuctionController or PlayerController);

        Auction Outbid(long from)
        {
            var auction = World.Auctions.Change(World.Auctions.First(auction => auction.PlayerId == player));
            auction.Highest!.Amount = Math.Max(from, auction.Price);
            var rival = World.Clubs.Change(World.Clubs.First(club => club.Id != Own.Id && club.Id != auction.LeaderId && club.PlayerIds.Count > 0));
            rival.Money = 1_000_000_000;
            World.Market.Bid(rival, auction, auction.NextBid);
            return auction;
        }
    }

    long Proposed => long.Parse(Play.Screen.FindDeep<AutoBidView>()!.Most.Text);

    [Fact]
    public void Bid_confirmation_warns_if_the_next_salaries_need_the_money()
    {
        BeExperienced();
        int player = 0;
        long enough = 0;
        Change(() =>
        {
            World.Clubs.Change(Own).Money = 0;
            // after a defeat, the club expects no prize money
            var lost = World.MatchesOf(Own.Id)[0];
            (World.Matches.Change(lost).Status, lost.WinnerId) = (MatchStatus.Ended, lost.OpponentOf(Own.Id));
            var auction = World.Auctions.First(auction => auction.SellerId == 0 && !World.Market.IsClosedTo(Own, World.Cricketers[auction.PlayerId]));
            player = auction.PlayerId;
            enough = auction.NextBid + Ratings.Salary(World.Cricketers[player]) - World.Budgets.MoneyAhead(Own);
        });
        foreach (var (money, isTold) in new[] { (enough, false), (enough - 1, true) })
        {
            Change(() => World.Clubs.Change(Own).Money = money);
            Go(new ToPlayerAuction(player));
            Play.Tap("Bid");
            Play.See("Confirm?");
            Assert.Equal(isTold, Play.Says("next salaries"));
            Play.Tap("Cancel");
            Go(new ToHome());
        }
    }

    [Fact]
    public void First_bid_close_to_an_auctions_end_skips_the_explanation_for_good()
    {
        BeExperienced();
        int[] players = [];
        Change(() =>
        {
            World.Managers.Change(Manager).Reputation = Reputations.PointsOf(8);
            var open = World.Auctions.Where(auction => auction.SellerId == 0 && !World.Market.IsClosedTo(Own, World.Cricketers[auction.PlayerId]))
                .OrderByDescending(auction => auction.EndsAt).Take(2).ToArray();
            World.Auctions.Change(open[1]).EndsAt = World.Now + 3 * WorldClock.Hour;
            players = [open[1].PlayerId, open[0].PlayerId];
        });
        Go(new ToHome());
        Play.Until(() => Game.Manager.ManagerLevel == 8);
        Game.Preferences.SetInt("after_bid_tutorial_shown", 0);
        foreach (int player in players)
        {
            Go(new ToPlayerAuction(player));
            Play.Tap("Bid");
            Play.Tap("Yes");
            Play.See("Your Bid has been placed!");
            Play.DontSee("Your Bid has been placed!");
        }
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void First_bid_leads_home_unless_the_manager_is_outbid_meanwhile(bool isOutbid)
    {
        BeExperienced();
        Change(() => World.Managers.Change(Manager).Reputation = Reputations.PointsOf(8));
        Go(new ToHome());
        Play.Until(() => Game.Manager.ManagerLevel == 8);
        Game.Preferences.SetInt("after_bid_tutorial_shown", 0);
        var (auction, rival) = Lead();
        Go(new ToPlayerAuction(auction.PlayerId));
        Play.Tap("Raise");
        Play.Tap("Yes");
        Play.See("our bid has been placed!");
        if (isOutbid)
        {
            Change(() => World.Market.Bid(rival, auction, auction.NextBid));
            Play.See("You need to bid");
        }
        Play.Tap("Press to continue", wanted: "In the meantime");
        Play.Tap("Press to continue");
        Play.Wait(1);
        Assert.Equal(isOutbid, Game.Frame!.Content is PlayerAuctionController);
    }

    [Theory]
    [InlineData(false, "Bid", "Place a Bid"), InlineData(true, "Bid", "Place a Bid"), InlineData(true, "Auto-bid", "Let her bid")]
    public void Bid_dialog_closes_when_the_auction_has_ended(bool isClassic, string press, string asked)
    {
        BeExperienced();
        Game.Display.IsClassic = isClassic;
        Game.FrameAnew(new ToHome());
        var (auction, rival) = Lead();
        Change(() => World.Market.Bid(rival, auction, auction.NextBid));
        Go(new ToPlayerAuction(auction.PlayerId));
        Play.Tap(press);
        Play.See(asked);
        Change(() => World.Auctions.Change(auction).EndsAt = World.Now + 1);
        Pass(TimeSpan.FromSeconds(2));
        Play.See("has gone to");
        Play.DontSee(asked);
    }

    [Fact]
    public void Auction_page_tells_which_level_a_star_requires_before_any_bid()
    {
        JoinLeague();
        Pass(TimeSpan.FromMinutes(4));
        int star;
        lock (World.Gate) star = World.Auctions.First(one => one.Bids.Count == 0 && World.Market.IsClosedTo(Own, World.Cricketers[one.PlayerId])).PlayerId;
        Go(new ToPlayerAuction(star));
        Play.See("No bid yet");
        var bid = Game.FindDeep<PlayerAuctionView>()!.Auction.BidButton;
        Assert.False(bid.Enabled);
        Play.Tap(bid);
        Play.See("You need to be level");
        Assert.False(Play.Says("Confirm?"));
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void Assistant_warns_of_a_poor_player_and_points_to_no_bid_button(bool isClassic)
    {
        var page = SampleAuctions.Advised(SampleMarket.Worn);
        page.IsClassic = isClassic;
        page.Manager.CurrentBalance = 2_000_000;
        page.Game.Told.Forget();
        page.Game.Preferences.SetInt(MarketLessons.FirstBid.Told, 0);
        var play = new Play(page);
        play.See("I don't recommend that we buy him.");
        play.Wait(3);
        Assert.False(page.Game.Assistant.IsPointing);
    }

    [Fact]
    public void Outbid_manager_can_answer_without_leaving_the_current_page()
    {
        BeExperienced();
        Go(new ToFinances());
        var (auction, rival) = Lead();
        Change(() => World.Market.Bid(rival, auction, auction.NextBid));
        Await(() => Play.Says("have bid more"));
        Play.Wait(.5);
        Play.Tap("have bid more");
        Play.See("You need to bid");
        Play.Tap("Bid");
        Play.Tap("Yes");
        Play.See("You lead");
        Play.Press(Key.Escape);
        Play.Until(() => !Game.IsOccupied);
        Assert.IsType<FinancesController>(Game.Frame!.Content);
        lock (World.Gate) Assert.Equal(Own.Id, auction.LeaderId);

        // no notice appears here, as the auction's own page says so already
        Go(new ToPlayerAuction(auction.PlayerId));
        Play.See("You lead");
        Change(() => World.Market.Bid(rival, auction, auction.NextBid));
        Await(() => Play.Says("You need to bid") || Play.Says("have bid more"));
        Assert.False(Play.Says("have bid more"));

        // the rival's assistant outbids the manager at once
        Change(() => World.AutoBids.Begin(rival, auction, new() { Most = World.Clubs[rival.Id].Money }));
        Play.Tap("Bid");
        Play.Tap("Yes");
        Play.See("somebody has bid more at once");
    }

    [Fact]
    public void Player_page_shows_at_once_that_his_club_sells_him()
    {
        BeExperienced();
        var club = World.Clubs.First(club => club.Id != Own.Id && World.SquadSizes.CanLose(club));
        var player = World.Cricketers[club.PlayerIds.First(id => World.Market.Of(World.Cricketers[id]) == null)];
        Go(new ToPlayer(player.Id));
        Play.See("Compare");
        Change(() => World.Market.Sell(club, player, ClubRules.CheapestPlayer, hours: 24));
        Await(() => Play.Says("To the auction"));
    }

    [Fact]
    public void Keyboard_focus_returns_to_the_auction_button_after_visiting_the_auction()
    {
        BeExperienced();
        Go(new ToPlayer(Own.PlayerIds[0]));
        Play.Tap("Sell");
        Play.See("Lowest price");
        Play.Type("500000");
        Play.Tap("Sell");
        Play.Tap("Yes");
        Play.See("Auction");
        Play.Wait(1);
        Play.Press(Key.Enter);
        Play.Until(() => Game.Page is PlayerAuctionController);
        Play.Wait(1);
        Play.Press(Key.Escape);
        Play.Until(() => Game.Page is PlayerController);
        Play.Wait(1);
        Assert.Same(Play.Screen.FindDeep<PlayerView>()!.SellButton, Play.Screen.Focus.Node);
        Assert.True(Play.Screen.Focus.ByKey);
    }

    [Theory]
    [InlineData(false, "Auction"), InlineData(true, "No bid yet")]
    public void Manager_puts_a_player_up_for_auction_and_sees_a_buyer(bool isClassic, string sees)
    {
        BeExperienced();
        Game.Display.IsClassic = isClassic;
        Game.FrameAnew(new ToHome());
        int player;
        lock (World.Gate) player = Own.PlayerIds[0];
        Go(new ToPlayer(player));
        Play.Tap("Sell");
        Play.See("Lowest price");
        Play.Type("500000");
        Play.Tap("30 minutes");
        Play.See("the agent takes 4% of the price.");
        Play.Tap("Sell");
        Play.Tap("Yes");
        Play.See(sees);
        Change(() =>
        {
            var auction = World.AuctionsOf[Own.Id].Single();
            Assert.Equal((500_000, 4), (auction.Price, auction.Fee));
            var buyer = World.Clubs.Change(World.Clubs.First(club => club.Id != Own.Id && club.PlayerIds.Count > 0));
            buyer.Money = 1_000_000_000;
            World.Managers.Change(World.Managers[buyer.ManagerId]).Reputation = 1_000_000;
            World.Market.Bid(buyer, auction, auction.NextBid);
        });
        if (!isClassic)
        {
            Play.Tap("Contract");
            Play.See("Share");
            Assert.False(Play.Says("Fire"));
            Play.Tap(sees);
        }
        Play.See("He has a buyer");
    }
}
