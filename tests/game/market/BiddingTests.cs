using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the page of an auction, from the first bid to the new player.</summary>
public sealed class BiddingTests : MarketPageTests
{
    [Theory]
    [InlineData(false, "You lead"), InlineData(true, "Winning")]
    public void Manager_bids_is_outbid_lets_the_assistant_bid_and_wins(bool isClassic, string leads)
    {
        UnlockMarket();
        Game.Display.IsClassic = isClassic;
        Game.RecreateFrame(new ToHome());
        int player;
        lock (World.Gate)
        {
            var auction = World.Auctions.Edit(
                World.Auctions.First(auction =>
                    auction.SellerId == 0 && auction.Bids.Count == 0 && auction.EndsAt - World.Now > 6 * WorldClock.Hour
                )
            );
            player = auction.PlayerId;
            auction.Estimate = 0;
            World.Commit();
        }
        if (!isClassic)
            Go(new ToPlayer(player));
        Go(new ToPlayerAuction(player));
        Driver.See("No bids yet");
        string salary;
        lock (World.Gate)
            salary = Format.Money(Ratings.Salary(World.Cricketers[player]));
        if (!isClassic)
            Driver.See($"salary {salary}");
        Driver.Tap("Bid");
        Driver.Tap("Yes");
        Driver.See(leads);

        ChangeWorld(() => Outbid(from: 0));
        // no banner about the higher bid appears, because the page already shows it
        WaitForPush(() => Driver.Shows("You need to bid") || Driver.Shows("have outbid us"));
        Driver.Wait(1);
        Assert.False(Driver.Shows("have outbid us"));

        Driver.Tap("Auto-bid");
        // the proposed limit is the player's value, and typing replaces it
        string worth;
        lock (World.Gate)
            worth = Format.Money(Ratings.Worth(World.Cricketers[player], World.Now));
        Assert.Equal(worth, Format.Money(ProposedLimit));
        // the limit that was typed is kept when the popup is closed and opened again
        long limit = ProposedLimit + 1;
        Driver.Type($"{limit}");
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => Driver.Screen.FindDeep<AutoBidView>() == null);
        Driver.Tap("Auto-bid");
        Assert.Equal(limit, ProposedLimit);
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => Driver.Screen.FindDeep<AutoBidView>() == null);

        // the proposed limit is at least the next bid, since the assistant couldn't bid with less
        long next = 0;
        ChangeWorld(() => next = Outbid(from: 2 * Ratings.Worth(World.Cricketers[player], World.Now)).NextBid);
        Driver.See(Format.Number(next));
        Driver.Tap("Auto-bid");
        Assert.Equal(next, ProposedLimit);
        Driver.Type("up to 500,000,000");
        Driver.Tap("Only in the last 5 minutes");
        Driver.Tap("Let her bid");
        Driver.Tap("Yes");
        // while the assistant waits for the auction's last five minutes, the page doesn't ask the manager to bid
        Driver.See("Vessi will bid later");
        Driver.DontSee("You need to bid");
        Driver.Tap("Auto-bid on");
        Driver.Tap("Only in the last 5 minutes");
        Driver.Tap("Change");
        Driver.Tap("Yes");
        Driver.See(leads);
        Driver.See("Auto-bid on");
        // the assistant stops bidding once the manager has bid more than the assistant's limit
        ChangeWorld(() =>
            World.AutoBidOrders.Edit(World.AutoBidOrders.First(offer => offer.ClubId == OwnClub.Id)).MaxAmount = next
        );
        Driver.Tap("Raise");
        Driver.Tap("Yes");
        Driver.DontSee("Auto-bid on");
        Driver.Tap("Auto-bid");
        Driver.See("Busy, manager?");
        Driver.Press(Key.Escape);

        ChangeWorld(() =>
            World.Auctions.Edit(World.Auctions.First(auction => auction.PlayerId == player)).EndsAt = World.Now + 1
        );
        AdvanceTime(TimeSpan.FromSeconds(2));
        lock (World.Gate)
            Assert.Contains(player, OwnClub.PlayerIds);
        Driver.See("He's yours!");
        Driver.WaitUntil(() => Game.Frame!.Content is ModernPlayerController or ClassicPlayerController);
        ClosePopups();
        Driver.See("Sell");
        if (isClassic)
        {
            Driver.Tap("Academy");
            Driver.DontSee("Only the owner of this player can access this");
        }
        Driver.Screen.RunGuarded(() => Game.Frame!.OnBack());
        Assert.False(Game.Frame!.Content is PlayerAuctionController or ModernPlayerController);

        Auction Outbid(long from)
        {
            var auction = World.Auctions.Edit(World.Auctions.First(auction => auction.PlayerId == player));
            auction.Highest!.Amount = Math.Max(from, auction.Price);
            var rival = World.Clubs.Edit(
                World.Clubs.First(club =>
                    club.Id != OwnClub.Id && club.Id != auction.LeaderId && club.PlayerIds.Count > 0
                )
            );
            rival.Money = 1_000_000_000;
            World.Market.Bid(rival, auction, auction.NextBid);
            return auction;
        }
    }

    long ProposedLimit => long.Parse(Driver.Screen.FindDeep<AutoBidView>()!.MaxAmount.Text);

    [Fact]
    public void Bid_confirmation_warns_if_the_next_salaries_need_the_money()
    {
        UnlockMarket();
        int player = 0;
        long enough = 0;
        ChangeWorld(() =>
        {
            World.Clubs.Edit(OwnClub).Money = 0;
            // the club has lost its last match, so the budget includes no prize money
            var lost = World.MatchesOf(OwnClub.Id)[0];
            World.Matches.Edit(lost).Status = MatchStatus.Ended;
            lost.WinnerId = lost.OpponentOf(OwnClub.Id);
            var auction = World.Auctions.First(auction =>
                auction.SellerId == 0 && !World.Market.IsClosedTo(OwnClub, World.Cricketers[auction.PlayerId])
            );
            player = auction.PlayerId;
            enough =
                auction.NextBid + Ratings.Salary(World.Cricketers[player]) - World.Budgets.MoneyAfterPayday(OwnClub);
        });
        foreach (var (money, hasWarning) in new[] { (enough, false), (enough - 1, true) })
        {
            ChangeWorld(() => World.Clubs.Edit(OwnClub).Money = money);
            Go(new ToPlayerAuction(player));
            Driver.Tap("Bid");
            Driver.See("Place a bid of");
            Assert.Equal(hasWarning, Driver.Shows("next salaries"));
            Driver.Tap("Cancel");
            Go(new ToHome());
        }
    }

    [Fact]
    public void First_bid_close_to_an_auctions_end_skips_the_explanation_for_good()
    {
        UnlockMarket();
        int[] players = [];
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(8);
            var open = World
                .Auctions.Where(auction =>
                    auction.SellerId == 0 && !World.Market.IsClosedTo(OwnClub, World.Cricketers[auction.PlayerId])
                )
                .OrderByDescending(auction => auction.EndsAt)
                .Take(2)
                .ToArray();
            World.Auctions.Edit(open[1]).EndsAt = World.Now + 3 * WorldClock.Hour;
            players = [open[1].PlayerId, open[0].PlayerId];
        });
        Go(new ToHome());
        Driver.WaitUntil(() => Game.Manager.ManagerLevel == 8);
        Game.Preferences.SetInt("after_bid_tutorial_shown", 0);
        foreach (int player in players)
        {
            Go(new ToPlayerAuction(player));
            Driver.Tap("Bid");
            Driver.Tap("Yes");
            Driver.See("Your bid has been placed!");
            Driver.DontSee("Your bid has been placed!");
        }
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void First_bid_leads_home_unless_the_manager_is_outbid_meanwhile(bool isOutbid)
    {
        UnlockMarket();
        ChangeWorld(() => World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(8));
        Go(new ToHome());
        Driver.WaitUntil(() => Game.Manager.ManagerLevel == 8);
        Game.Preferences.SetInt("after_bid_tutorial_shown", 0);
        var (auction, rival) = PlaceLeadingBid();
        Go(new ToPlayerAuction(auction.PlayerId));
        Driver.Tap("Raise");
        Driver.Tap("Yes");
        Driver.See("our bid has been placed!");
        if (isOutbid)
        {
            ChangeWorld(() => World.Market.Bid(rival, auction, auction.NextBid));
            Driver.See("You need to bid");
        }
        Driver.Tap("Press to continue", wanted: "In the meantime");
        Driver.Tap("Press to continue");
        Driver.Wait(1);
        Assert.Equal(isOutbid, Game.Frame!.Content is PlayerAuctionController);
    }

    [Theory]
    [
        InlineData(false, "Bid", "Place a bid"),
        InlineData(true, "Bid", "Place a bid"),
        InlineData(true, "Auto-bid", "Let her bid")
    ]
    public void Bid_dialog_closes_when_the_auction_has_ended(bool isClassic, string press, string question)
    {
        UnlockMarket();
        Game.Display.IsClassic = isClassic;
        Game.RecreateFrame(new ToHome());
        var (auction, rival) = PlaceLeadingBid();
        ChangeWorld(() => World.Market.Bid(rival, auction, auction.NextBid));
        Go(new ToPlayerAuction(auction.PlayerId));
        Driver.Tap(press);
        Driver.See(question);
        ChangeWorld(() => World.Auctions.Edit(auction).EndsAt = World.Now + 1);
        AdvanceTime(TimeSpan.FromSeconds(2));
        Driver.See("has gone to");
        Driver.DontSee(question);
    }

    [Fact]
    public void Auction_page_shows_which_level_a_star_requires_before_any_bid()
    {
        JoinLeague();
        AdvanceTime(TimeSpan.FromMinutes(4));
        int star;
        lock (World.Gate)
            star = World
                .Auctions.First(auction =>
                    auction.Bids.Count == 0 && World.Market.IsClosedTo(OwnClub, World.Cricketers[auction.PlayerId])
                )
                .PlayerId;
        Go(new ToPlayerAuction(star));
        Driver.See("No bids yet");
        var bid = Game.FindDeep<PlayerAuctionView>()!.Auction.BidButton;
        Assert.False(bid.Enabled);
        Driver.Tap(bid);
        Driver.See("You need to be level");
        Assert.False(Driver.Shows("Place a bid of"));
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void Assistant_warns_of_a_poor_player_and_points_to_no_bid_button(bool isClassic)
    {
        var page = SampleAuctions.AdvicePage(SampleMarket.OldPlayer);
        page.IsClassic = isClassic;
        page.Manager.Money = 2_000_000;
        page.Game.SeenHints.RepeatAll();
        page.Game.Preferences.SetInt(MarketLessons.FirstBid.Key, 0);
        var driver = new ScreenDriver(page);
        driver.See("I don't recommend that we buy him.");
        driver.Wait(3);
        Assert.False(page.Game.Assistant.IsPointing);
    }

    [Fact]
    public void Outbid_manager_can_answer_without_leaving_the_current_page()
    {
        UnlockMarket();
        Go(new ToFinances());
        var (auction, rival) = PlaceLeadingBid();
        ChangeWorld(() => World.Market.Bid(rival, auction, auction.NextBid));
        WaitForPush(() => Driver.Shows("have outbid us"));
        Driver.Wait(.5);
        Driver.Tap("have outbid us");
        Driver.See("You need to bid");
        Driver.Tap("Bid");
        Driver.Tap("Yes");
        Driver.See("You lead");
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => !Game.IsOccupied);
        Assert.IsType<FinancesController>(Game.Frame!.Content);
        lock (World.Gate)
            Assert.Equal(OwnClub.Id, auction.LeaderId);

        // no banner appears on the auction's own page, which already shows the higher bid
        Go(new ToPlayerAuction(auction.PlayerId));
        Driver.See("You lead");
        ChangeWorld(() => World.Market.Bid(rival, auction, auction.NextBid));
        WaitForPush(() => Driver.Shows("You need to bid") || Driver.Shows("have outbid us"));
        Assert.False(Driver.Shows("have outbid us"));

        // the rival's assistant outbids the manager at once
        ChangeWorld(() => World.AutoBids.Begin(rival, auction, new() { MaxAmount = World.Clubs[rival.Id].Money }));
        Driver.Tap("Bid");
        Driver.Tap("Yes");
        Driver.See("you've already been outbid");
    }

    [Fact]
    public void Player_page_shows_at_once_that_his_club_is_selling_him()
    {
        UnlockMarket();
        var club = World.Clubs.First(club => club.Id != OwnClub.Id && World.SquadSizes.CanSparePlayer(club));
        var player = World.Cricketers[club.PlayerIds.First(id => World.Market.AuctionOf(World.Cricketers[id]) == null)];
        Go(new ToPlayer(player.Id));
        Driver.See("Compare");
        ChangeWorld(() => World.Market.Sell(club, player, ClubRules.MinAskingPrice, hours: 24));
        WaitForPush(() => Driver.Shows("To the auction"));
    }

    [Fact]
    public void Keyboard_focus_returns_to_the_auction_button_after_visiting_the_auction()
    {
        UnlockMarket();
        Go(new ToPlayer(OwnClub.PlayerIds[0]));
        Driver.Tap("Sell");
        Driver.See("Starting price");
        Driver.Type("500000");
        Driver.Tap("Sell");
        Driver.Tap("Yes");
        Driver.See("Auction");
        Driver.Wait(1);
        Driver.Press(Key.Enter);
        Driver.WaitUntil(() => Game.Page is PlayerAuctionController);
        Driver.Wait(1);
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => Game.Page is ModernPlayerController);
        Driver.Wait(1);
        Assert.Same(Driver.Screen.FindDeep<ModernPlayerView>()!.SellButton, Driver.Screen.Focus.Node);
        Assert.True(Driver.Screen.Focus.IsFromKeyboard);
    }

    [Theory]
    [InlineData(false, "Auction"), InlineData(true, "No bids yet")]
    public void Manager_puts_a_player_up_for_auction_and_sees_a_buyer(bool isClassic, string sees)
    {
        UnlockMarket();
        Game.Display.IsClassic = isClassic;
        Game.RecreateFrame(new ToHome());
        int player;
        lock (World.Gate)
            player = OwnClub.PlayerIds[0];
        Go(new ToPlayer(player));
        Driver.Tap("Sell");
        Driver.See("Starting price");
        Driver.Type("500000");
        Driver.Tap("30 minutes");
        Driver.See("the agent takes 4% of the price.");
        Driver.Tap("Sell");
        Driver.Tap("Yes");
        Driver.See(sees);
        ChangeWorld(() =>
        {
            var auction = World.AuctionsOf[OwnClub.Id].Single();
            Assert.Equal((500_000, 4), (auction.Price, auction.Fee));
            var buyer = World.Clubs.Edit(World.Clubs.First(club => club.Id != OwnClub.Id && club.PlayerIds.Count > 0));
            buyer.Money = 1_000_000_000;
            World.Managers.Edit(World.Managers[buyer.ManagerId]).Reputation = 1_000_000;
            World.Market.Bid(buyer, auction, auction.NextBid);
        });
        if (!isClassic)
        {
            Driver.Tap("Contract");
            Driver.See("Share");
            Assert.False(Driver.Shows("Fire"));
            Driver.Tap(sees);
        }
        Driver.See("He has a buyer");
    }
}
