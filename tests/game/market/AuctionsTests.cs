using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the list of auctions, and the manager's own bids and sales.</summary>
public sealed class AuctionsTests : MarketPageTests
{
    [Fact]
    public void Auction_tracker_can_be_filled_again_when_the_manager_returns()
    {
        var tracker = new AuctionTrackerView();
        var driver = new ScreenDriver(tracker);
        for (int times = 0; times < 2; times++)
            tracker.Show(new() { HasHiddenBids = true }, _ => { }, () => { });
        driver.See("Members can see all their bids");
        driver.See("Your sales");

        bool isOver = false;
        tracker.Show(new() { OwnAuctions = [new() { TimeLeft = 3 }] }, _ => { }, () => isOver = true);
        driver.WaitUntil(() => isOver);
    }

    [Fact]
    public void Auction_tracker_counts_down_to_a_deadline_without_asking_the_server_again()
    {
        int requestCount = 0;
        long end = DateTimeOffset.UtcNow.AddDays(1).ToUnixTimeSeconds();
        var driver = new ScreenDriver(
            new GamePage(
                new ToAuctions(),
                (ApiHelper.GetAuctions(null, 0, 0, "", "", 0), new AuctionListPage()),
                new CannedAnswer(ApiHelper.GetAuctionTracker().Path, _ =>
                {
                    requestCount++;
                    return new AuctionTrackerData
                    {
                        OwnAuctions = [new() { Player = SampleSquad.Players[0], Deadline = end }],
                    };
                })
            )
            {
                Manager = SampleShop.Member(days: 40),
            }
        );
        driver.Tap("My bids", SampleSquad.Players[0].GetDisplayName());
        driver.Wait(3);
        Assert.Equal(1, requestCount);
    }

    [Fact]
    public void Expired_tip_removes_no_other_player_from_the_auction_list()
    {
        var view = new AuctionsView();
        var sales = SampleMarket.Sales;
        var driver = new ScreenDriver(view);
        view.Part.ShowContents();
        sales[0].TimeLeft = 1;
        view.Show([sales[0]], byRole: null, recommended: true);
        view.Show([sales[5]], byRole: null, recommended: false);
        driver.Wait(4);
        driver.See(sales[5].Player.GetDisplayName());
    }

    /// <summary>Also tests the transfer guru's page, which has the same kind of list.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Auctions_that_end_at_the_same_time_cause_only_one_request(bool byGuru)
    {
        int requestCount = 0;
        List<PlayerAuction> sales = [.. SampleMarket.Sales.Take(4)];
        foreach (var sale in sales)
            sale.TimeLeft = 5;
        var driver = new ScreenDriver(
            byGuru ? SampleProfile.Page(new ToTransferGuru(), [new(ApiHelper.GetTransferGuru(0, 0).Path, _ =>
                        {
                            requestCount++;
                            return new TransferGuruData { Auctions = [.. sales] };
                        })]) : new GamePage(new ToAuctions(), new CannedAnswer(ApiHelper.GetAuctions(null, 0, 0, "", "", 0).Path, _ =>
                    {
                        requestCount++;
                        return new AuctionListPage { Auctions = [.. sales] };
                    }))
        );
        driver.See(sales[0].Player.GetDisplayName());
        driver.Wait(1);
        sales.Clear();
        requestCount = 0;
        driver.WaitUntil(() => requestCount > 0);
        driver.Wait(2);
        Assert.Equal(1, requestCount);
    }

    [Fact]
    public void Pointer_to_the_first_auction_stops_when_the_manager_leaves_the_page()
    {
        var page = SampleAuctions.AuctionsPage([.. SampleMarket.Sales]);
        page.Game.SeenHints.RepeatAll();
        page.Game.Preferences.SetInt("first_time_auction_row_button", 0);
        var driver = new ScreenDriver(page);
        driver.WaitUntil(() => page.Game.Assistant.IsPointing);
        driver.Screen.RunGuarded(() => page.Game.Go(new ToSearch()));
        driver.Wait(3);
        Assert.NotEqual(0, driver.Screen.Time.SecondsUntilDue);
    }

    [Fact]
    public void Own_bids_show_at_once_that_the_manager_was_outbid()
    {
        UnlockMarket();
        var (auction, rival) = PlaceLeadingBid();
        Go(new ToAuctions());
        Driver.Tap("My bids");
        Driver.See("You lead");
        ChangeWorld(() => World.Market.Bid(rival, auction, auction.NextBid));
        WaitForPush(() => Driver.Shows("Outbid"));
    }

    [Fact]
    public void Won_player_is_announced_at_once_even_on_the_list_of_bids()
    {
        UnlockMarket();
        var (auction, _) = PlaceLeadingBid();
        Go(new ToAuctions());
        Driver.Tap("My bids");
        Driver.See("You lead");
        ChangeWorld(() => World.Auctions.Edit(auction).EndsAt = World.Now + 1);
        AdvanceTime(TimeSpan.FromSeconds(2));
        Driver.See("He's yours!");
    }

    /// <summary>
    /// No celebration may cover the list just before an auction ends, because the manager has only seconds to bid
    /// again.
    /// </summary>
    [Fact]
    public void Auction_list_marks_a_player_whom_the_manager_is_about_to_lose()
    {
        UnlockMarket();
        var (auction, rival) = PlaceLeadingBid();
        Go(new ToAuctions());
        Driver.See("You lead");
        ChangeWorld(() =>
        {
            World.Auctions.Edit(auction).EndsAt = World.Now + 1;
            World.Market.Bid(rival, auction, auction.NextBid);
        });
        WaitForPush(() => Driver.Shows("Outbid"));
        Assert.Equal(Attention.All, Game.Attention);
        ChangeWorld(() =>
            World.Market.Bid(
                World.Clubs.First(club => World.Market.WhyNotBid(club, auction) == ""),
                auction,
                auction.NextBid
            )
        );
        WaitForPush(() => Driver.Shows(Format.Money(auction.Price)));
    }

    [Fact]
    public void Auction_list_shows_the_managers_lead_after_a_bid_in_a_popup()
    {
        UnlockMarket();
        int player = 0;
        ChangeWorld(() =>
        {
            // no other auction may end earlier, because the list reloads whenever an auction ends
            long soonest = World.Now + 12 * WorldClock.Hour;
            foreach (var auction in World.Auctions.ToList())
                World.Auctions.Edit(auction).EndsAt = Math.Max(auction.EndsAt, soonest + 1);
            var first = World.Auctions.First(auction => auction.SellerId == 0 && auction.Bids.Count == 0);
            player = first.PlayerId;
            first.Estimate = 0;
            first.EndsAt = soonest;
        });
        Go(new ToAuctions());
        Driver.See("Vessi's tip");
        Driver.Screen.RunGuarded(() => Game.OpenPopup(new ToAuctionPopup(player)));
        Driver.Tap("Bid");
        Driver.Tap("Yes");
        Driver.See("You lead");
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => Driver.Screen.FindDeep<AuctionPopupView>() == null);
        Driver.Wait(1);
        Assert.True(Driver.Shows("You lead"));
    }

    [Fact]
    public void Squad_list_of_the_auctions_page_drops_a_player_who_has_left()
    {
        UnlockMarket();
        var leaver = World.PlayersOf(OwnClub)[0];
        Go(new ToAuctions());
        Driver.See("Vessi's tip");
        Driver.Wait(1);
        Driver.Tap(Driver.Screen.FindDeep<AuctionsView>()!.SquadButton);
        Driver.See("Your squad");
        Driver.Tap(leaver.Name);
        Driver.Tap("Player page");
        Driver.WaitUntil(() => Game.Frame!.Content!.Route is ToPlayer);
        ChangeWorld(() => World.Squads.DeletePlayer(OwnClub, leaver));
        Game.Frame!.OnBack();
        Driver.See("Your squad");
        WaitForPush(() => !Driver.Shows(leaver.Name));
    }

    [Fact]
    public void Auction_filters_are_kept_until_the_manager_resets_them()
    {
        UnlockMarket();
        Go(new ToAuctions());
        Driver.Tap("Filter");
        Driver.Wait(1);
        // the keyboard focus starts at the selected option, and moves on from there
        foreach (var (key, style) in new[] { (Key.Tab, "Any bat"), (Key.Right, "Right-hand"), (Key.Right, "Any ball") })
        {
            Driver.Press(key);
            Assert.Equal(style, Driver.Screen.Focus.Node?.Name);
        }
        // closing the filters keeps changes that haven't been applied yet
        Driver.Tap("Right-hand");
        Driver.Tap("Reset");
        Driver.Tap("Left-hand");
        Driver.Press(Key.Escape);
        Driver.Wait(1);
        Driver.Tap("Bowlers");
        Driver.Tap("All");
        Driver.Wait(1);
        Driver.Tap("Filter");
        Driver.Wait(1);
        var filters = Driver.Screen.FindDeep<AuctionFiltersView>()!;
        Driver.Tap(filters.Price.Slider);
        Driver.Tap(filters.Age.Slider);
        Driver.Tap("Any Region");
        string region = Places.Regions[2].Name;
        Driver.Tap(region);
        Driver.Tap("Show players", wanted: "Filter: on");
        var wanted = Wanted();
        Assert.Equal(
            (2, 10_000_000, 26, Places.Regions[2].Id),
            (wanted.BattingStyle, wanted.ActivePriceMin, wanted.AgeMin, wanted.RegionId)
        );

        // filters that the manager doesn't touch are kept, even members' filters after the membership has ended
        ChangeWorld(() => World.Managers.Edit(Manager).MemberUntil = 0);
        Go(new ToAuctions());
        Driver.Tap("Filter: on");
        Driver.Tap(Driver.Screen.FindDeep<AuctionFiltersView>()!.Region);
        Driver.See("This feature is available to Corvalants only");
        Driver.Tap("Show players");
        Driver.Wait(1);
        Assert.Equal(wanted.EncodeToJson(), Wanted().EncodeToJson());
        Driver.Tap("Filter: on");
        Driver.Tap("Reset");
        Driver.Press(Key.Escape);
        Driver.Wait(1);
        Driver.Tap("Filter: on");
        Driver.Wait(1);
        Assert.Equal("LHB", Driver.Screen.FindDeep<AuctionFiltersView>()!.Bats.Value);
        Driver.Tap("Reset");
        Driver.Tap("Show players");
        Driver.See("Vessi's tip");
        Assert.False(Wanted().IsInUse);

        // if only the sort order has been changed, the page doesn't say that a filter is active
        Driver.Tap("Filter");
        Driver.Wait(1);
        Driver.Tap("Deadline");
        Driver.Tap("Newest");
        Driver.Tap("Show players");
        Driver.WaitUntil(() => Wanted().IsInUse);
        Driver.Wait(1);
        Assert.Equal("Sorted", Driver.Screen.FindDeep<AuctionsView>()!.FilterButton.Text);

        TransferCriteria Wanted()
        {
            lock (World.Gate)
                return World.SavedSearches.CriteriaOf(Manager);
        }
    }

    [Fact]
    public void Auction_list_loads_more_players_and_keeps_its_scroll_position()
    {
        const int PageSize = 20;
        UnlockMarket();
        Go(new ToAuctions());
        Driver.See("Vessi's tip");
        var view = Driver.Screen.FindDeep<AuctionsView>()!;
        var list = view.FindDeep<ScrollView>()!;
        list.ScrollFraction = 1;
        float end = list.ScrollOffset;
        Driver.Tap("Show more");
        Driver.WaitUntil(() => view[PageSize] != null);
        Assert.Equal(end, list.ScrollOffset);

        list.ScrollOffset += 400;
        float at = list.ScrollOffset;
        var row = view[PageSize + 2]!;
        Driver.Tap(row);
        Driver.See("For sale");
        Driver.Screen.RunGuarded(() => Game.Frame!.OnBack());
        Driver.WaitUntil(() => Game.Page is { Route: ToAuctions } && view[PageSize + 2] != null);
        Assert.Equal(at, list.ScrollOffset);
    }

    [Fact]
    public void Auction_list_is_still_shown_on_return_while_the_server_is_down()
    {
        UnlockMarket();
        Go(new ToAuctions());
        Driver.See("Vessi's tip");
        Driver.Tap(Driver.Screen.FindDeep<AuctionsView>()![2]!);
        Driver.See("For sale");
        Driver.WaitUntil(() => Game.Page is { Route: ToPlayerAuction });
        StopServer();
        Driver.Screen.RunGuarded(() => Game.Frame!.OnBack());
        Driver.Wait(2);
        Assert.IsType<ToAuctions>(Game.Page!.Route);
        Assert.True(Driver.Shows("Vessi's tip"));
    }

    [Fact]
    public void Newcomer_is_guided_to_buy_a_player_and_visit_the_gym()
    {
        ChangeWorld(() =>
        {
            // the assistant mentions the gym only if a player needs it
            World.Cricketers.Edit(World.Cricketers[OwnClub.PlayerIds[0]]).Fitness = 3000;
            var order = AutoLineup.Choose(World.SquadOf(OwnClub));
            World.Lineups.Save(OwnClub, 0, Lineups.Usual, order, order.Copy());
        });
        JoinLeague();
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(5);
            foreach (var popup in World.PopupQueue.ToList())
                World.PopupQueue.Remove(popup);
        });
        // waits until the home page knows which features the new level has unlocked
        Go(new ToHome());
        Driver.WaitUntil(() => Game.Home.HasTaskFor(Feature.Gym));
        Go(new ToAuctions());
        Driver.See("Buy players from the auctions to improve your team");
        int squad;
        lock (World.Gate)
            squad = OwnClub.PlayerIds.Count;
        Driver.Tap(Driver.Screen.FindDeep<AuctionsView>()![1]!);
        Driver.See("a perfect all-rounder for us!");
        Driver.Tap("Press to continue");
        Driver.See("Let's submit a bid!");
        // advice that the manager has read isn't repeated
        Driver.Press(Key.Escape);
        Go(new ToHome());
        Go(new ToAuctions());
        Driver.See("Buy players from the auctions to improve your team");
        Driver.Tap(Driver.Screen.FindDeep<AuctionsView>()![1]!);
        Driver.See("Let's submit a bid!");
        Driver.Tap("Bid");
        Driver.See("He's yours!");
        lock (World.Gate)
            Assert.Equal(squad + 1, OwnClub.PlayerIds.Count);
        Driver.Tap("Welcome him");
        Driver.Tap("Play him");
        Driver.See("Let's hit the gym");
        lock (World.Gate)
            Assert.Contains(World.Lineups.Find(OwnClub, Lineups.Usual)!.First.BattingPositions, place =>
                place.PlayerId == OwnClub.PlayerIds[^1]
            );
        Driver.Tap("Where is it?");
        Driver.WaitUntil(() => Game.Assistant.IsPointing);
        Driver.Tap("Gym");
        Driver.WaitUntil(() => Game.Page is { Route: ToGym });
    }

    /// <summary>
    /// When the manager buys their first player, the auction's page stays open until this has been celebrated.
    /// </summary>
    [Fact]
    public void Player_who_was_just_bought_is_not_shown_as_still_for_sale()
    {
        int first = 0;
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(Reputations.LevelOf(Feature.Auction));
            first = World.FirstAuction.AuctionsFor(Manager)[1].Id;
        });
        Go(new ToPlayerAuction(first, IsFirst: true));
        Driver.See("No bids yet");
        Driver.Tap("Press to continue");
        Driver.Tap("Bid");
        Driver.See("He's yours");
        Assert.False(Driver.Shows("No bids yet") || Driver.Shows("You lead"));
    }

    /// <summary>
    /// After the first purchase, the game goes back to the previous page, but only if the manager is still on the
    /// auction's page. The shop opens on top of that page; other pages replace it.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Manager_who_leaves_after_the_first_purchase_is_not_led_back(bool toShop)
    {
        int first = 0;
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(Reputations.LevelOf(Feature.Auction));
            first = World.FirstAuction.AuctionsFor(Manager)[1].Id;
        });
        Go(new ToPlayerAuction(first, IsFirst: true));
        Driver.Tap("Press to continue");
        Driver.Tap("Bid");
        Driver.Tap("Welcome him");
        Route next = toShop ? new ToShop() : new ToAuctions();
        Go(next);
        Driver.WaitUntil(() => !Game.HasNews);
        Driver.Wait(5);
        Assert.Equal(next, Game.Page?.Route);
    }
}
