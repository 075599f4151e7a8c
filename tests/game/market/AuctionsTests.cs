using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the list of auctions, and the manager's own bids and sales.</summary>
public sealed class AuctionsTests : MarketTests
{
    [Fact]
    public void Auction_tracker_can_be_filled_again_when_the_manager_returns()
    {
        var tracker = new AuctionTrackerView();
        var play = new Play(tracker);
        for (int times = 0; times < 2; times++) tracker.Show(new() { HasHiddenActiveTransfers = true }, _ => { }, () => { });
        play.See("Members see all their bids");
        play.See("Your sales");

        bool isOver = false;
        tracker.Show(new() { ActiveSalesTransfers = [new() { TimeLeft = 3 }] }, _ => { }, () => isOver = true);
        play.Until(() => isOver);
    }

    [Fact]
    public void Auction_tracker_counts_down_to_a_deadline_without_asking_the_server_again()
    {
        int asked = 0;
        long end = DateTimeOffset.UtcNow.AddDays(1).ToUnixTimeSeconds();
        var play = new Play(new RealPage(new ToAuctions(), (ApiHelper.AuctionCenter(null, 0, 0, "", "", 0), new AuctionListPage()),
            new CannedAnswer(ApiHelper.AuctionTracker().Path, _ =>
            {
                asked++;
                return new AuctionTrackerData { ActiveSalesTransfers = [new() { Player = SampleSquad.Players[0], Deadline = end }] };
            })) { Manager = SampleShop.Member(days: 40) });
        play.Tap("My bids", SampleSquad.Players[0].GetDisplayName());
        play.Wait(3);
        Assert.Equal(1, asked);
    }

    [Fact]
    public void Expired_tip_removes_no_other_player_from_the_auction_list()
    {
        var (view, sales) = (new AuctionsView(), SampleMarket.Sales);
        var play = new Play(view);
        view.Part.ShowContents();
        sales[0].TimeLeft = 1;
        view.Show([sales[0]], judged: null, recommended: true);
        view.Show([sales[5]], judged: null, recommended: false);
        play.Wait(4);
        play.See(sales[5].Player.GetDisplayName());
    }

    /// <summary>Covers the auctions page and the transfer guru's page.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Auctions_that_end_at_the_same_time_cause_only_one_request(bool byGuru)
    {
        int asked = 0;
        List<Transfer> sales = [.. SampleMarket.Sales.Take(4)];
        foreach (var sale in sales) sale.TimeLeft = 5;
        var play = new Play(byGuru
            ? SampleProfile.Page(new ToTransferGuru(), [new(ApiHelper.GetTransferGuruInitialData(0, 0).Path, _ =>
            {
                asked++;
                return new TransferGuruData { FavoriteTransfers = [.. sales] };
            })])
            : new RealPage(new ToAuctions(), new CannedAnswer(ApiHelper.AuctionCenter(null, 0, 0, "", "", 0).Path, _ =>
            {
                asked++;
                return new AuctionListPage { Transfers = [.. sales] };
            })));
        play.See(sales[0].Player.GetDisplayName());
        play.Wait(1);
        sales.Clear();
        asked = 0;
        play.Until(() => asked > 0);
        play.Wait(2);
        Assert.Equal(1, asked);
    }

    [Fact]
    public void Pointer_to_the_first_auction_stops_when_the_manager_leaves_the_page()
    {
        var page = SampleAuctions.Market([.. SampleMarket.Sales]);
        page.Game.Told.Forget();
        page.Game.Preferences.SetInt("first_time_auction_row_button", 0);
        var play = new Play(page);
        play.Until(() => page.Game.Assistant.IsPointing);
        play.Screen.Guarded(() => page.Game.Go(new ToSearch()));
        play.Wait(3);
        Assert.NotEqual(0, play.Screen.Time.UntilDue);
    }

    [Fact]
    public void Own_bids_show_at_once_that_the_manager_was_outbid()
    {
        BeExperienced();
        var (auction, rival) = Lead();
        Go(new ToAuctions());
        Play.Tap("My bids");
        Play.See("You lead");
        Change(() => World.Market.Bid(rival, auction, auction.NextBid));
        Await(() => Play.Says("Outbid"));
    }

    [Fact]
    public void Won_player_is_announced_at_once_while_the_own_bids_are_open()
    {
        BeExperienced();
        var (auction, _) = Lead();
        Go(new ToAuctions());
        Play.Tap("My bids");
        Play.See("You lead");
        Change(() => World.Auctions.Change(auction).EndsAt = World.Now + 1);
        Pass(TimeSpan.FromSeconds(2));
        Play.See("He is yours!");
    }

    /// <summary>No celebration may cover the list then, as the manager has only seconds to answer.</summary>
    [Fact]
    public void Auction_list_marks_a_player_whom_the_manager_is_about_to_lose()
    {
        BeExperienced();
        var (auction, rival) = Lead();
        Go(new ToAuctions());
        Play.See("You lead");
        Change(() =>
        {
            World.Auctions.Change(auction).EndsAt = World.Now + 1;
            World.Market.Bid(rival, auction, auction.NextBid);
        });
        Await(() => Play.Says("Outbid"));
        Assert.Equal(Attention.All, Game.Attention);
        Change(() => World.Market.Bid(World.Clubs.First(club => World.Market.WhyNot(club, auction) == ""), auction, auction.NextBid));
        Await(() => Play.Says(Format.Money(auction.Price)));
    }

    [Fact]
    public void Auction_list_shows_the_managers_lead_after_a_bid_in_a_popup()
    {
        BeExperienced();
        int player = 0;
        Change(() =>
        {
            // no other auction may end earlier, as the list reloads whenever one has ended
            long soonest = World.Now + 12 * WorldClock.Hour;
            foreach (var auction in World.Auctions.ToList()) World.Auctions.Change(auction).EndsAt = Math.Max(auction.EndsAt, soonest + 1);
            var first = World.Auctions.First(auction => auction.SellerId == 0 && auction.Bids.Count == 0);
            (player, first.Estimate, first.EndsAt) = (first.PlayerId, 0, soonest);
        });
        Go(new ToAuctions());
        Play.See("Vessi's tip");
        Play.Screen.Guarded(() => Game.Open(new ToAuctionPopup(player)));
        Play.Tap("Bid");
        Play.Tap("Yes");
        Play.See("You lead");
        Play.Press(Key.Escape);
        Play.Until(() => Play.Screen.FindDeep<AuctionPopupView>() == null);
        Play.Wait(1);
        Assert.True(Play.Says("You lead"));
    }

    [Fact]
    public void Squad_list_of_the_auctions_page_drops_a_player_who_has_left()
    {
        BeExperienced();
        var goes = World.PlayersOf(Own)[0];
        Go(new ToAuctions());
        Play.See("Vessi's tip");
        Play.Wait(1);
        Play.Tap(Play.Screen.FindDeep<AuctionsView>()!.SquadButton);
        Play.See("Your squad");
        Play.Tap(goes.Name);
        Play.Tap("His page");
        Play.Until(() => Game.Frame!.Content!.Route is ToPlayer);
        Change(() => World.Squads.Leave(Own, goes));
        Game.Frame!.GoBack();
        Play.See("Your squad");
        Await(() => !Play.Says(goes.Name));
    }

    [Fact]
    public void Auction_filters_are_kept_until_the_manager_resets_them()
    {
        BeExperienced();
        Go(new ToAuctions());
        Play.Tap("Filter");
        Play.Wait(1);
        // the keyboard focus begins at the selected option, and moves on from there
        foreach (var (key, style) in new[] { (Key.Tab, "Any bat"), (Key.Right, "Right-hand"), (Key.Right, "Any ball") })
        {
            Play.Press(key);
            Assert.Equal(style, Play.Screen.Focus.Node?.Name);
        }
        // closing the filters keeps changes that haven't been applied yet
        Play.Tap("Right-hand");
        Play.Tap("Reset");
        Play.Tap("Left-hand");
        Play.Press(Key.Escape);
        Play.Wait(1);
        Play.Tap("Bowlers");
        Play.Tap("All");
        Play.Wait(1);
        Play.Tap("Filter");
        Play.Wait(1);
        var filters = Play.Screen.FindDeep<AuctionFiltersView>()!;
        Play.Tap(filters.Price.Range);
        Play.Tap(filters.Age.Range);
        Play.Tap("Any Region");
        string region = Places.Regions[2].Name;
        Play.Tap(region);
        Play.Tap("Show players", wanted: "Filter: on");
        var wanted = Wanted();
        Assert.Equal((2, 10_000_000, 26, Places.Regions[2].Id), (wanted.BattingStyle, wanted.ActivePriceMin, wanted.AgeMin, wanted.RegionId));

        // filters that the manager doesn't touch are kept, even those for members after the membership has ended
        Change(() => World.Managers.Change(Manager).MemberUntil = 0);
        Go(new ToAuctions());
        Play.Tap("Filter: on");
        Play.Tap(Play.Screen.FindDeep<AuctionFiltersView>()!.Region);
        Play.See("This feature is available to Corvalants only");
        Play.Tap("Show players");
        Play.Wait(1);
        Assert.Equal(wanted.EncodeToJson(), Wanted().EncodeToJson());
        Play.Tap("Filter: on");
        Play.Tap("Reset");
        Play.Press(Key.Escape);
        Play.Wait(1);
        Play.Tap("Filter: on");
        Play.Wait(1);
        Assert.Equal("LHB", Play.Screen.FindDeep<AuctionFiltersView>()!.Bats.Value);
        Play.Tap("Reset");
        Play.Tap("Show players");
        Play.See("Vessi's tip");
        Assert.False(Wanted().InUse);

        // another order alone isn't shown as a filter
        Play.Tap("Filter");
        Play.Wait(1);
        Play.Tap("Deadline");
        Play.Tap("Newest");
        Play.Tap("Show players");
        Play.Until(() => Wanted().InUse);
        Play.Wait(1);
        Assert.Equal("Sorted", Play.Screen.FindDeep<AuctionsView>()!.FilterButton.Text);

        FavoriteTransferCriteria Wanted()
        {
            lock (World.Gate) return World.KeptSearches.Of(Manager);
        }
    }

    [Fact]
    public void Auction_list_loads_more_players_and_keeps_its_scroll_position()
    {
        const int Piece = 20;
        BeExperienced();
        Go(new ToAuctions());
        Play.See("Vessi's tip");
        var view = Play.Screen.FindDeep<AuctionsView>()!;
        var list = view.FindDeep<Scroll>()!;
        list.Position = 1;
        float end = list.At;
        Play.Tap("Show more");
        Play.Until(() => view[Piece] != null);
        Assert.Equal(end, list.At);

        list.At += 400;
        var (at, row) = (list.At, view[Piece + 2]!);
        Play.Tap(row);
        Play.See("On sale");
        Play.Screen.Guarded(() => Game.Frame!.GoBack());
        Play.Until(() => Game.Page is { Route: ToAuctions } && view[Piece + 2] != null);
        Assert.Equal(at, list.At);
    }

    [Fact]
    public void Auction_list_is_still_shown_on_return_while_the_server_is_down()
    {
        BeExperienced();
        Go(new ToAuctions());
        Play.See("Vessi's tip");
        Play.Tap(Play.Screen.FindDeep<AuctionsView>()![2]!);
        Play.See("On sale");
        Play.Until(() => Game.Page is { Route: ToPlayerAuction });
        StopServer();
        Play.Screen.Guarded(() => Game.Frame!.GoBack());
        Play.Wait(2);
        Assert.IsType<ToAuctions>(Game.Page!.Route);
        Assert.True(Play.Says("Vessi's tip"));
    }

    [Fact]
    public void Newcomer_is_guided_to_buy_a_player_and_visit_the_gym()
    {
        Change(() =>
        {
            // the assistant mentions the gym only if a player needs it
            World.Cricketers.Change(World.Cricketers[Own.PlayerIds[0]]).Fitness = 3000;
            var order = Lineups.Choose(World.SquadOf(Own));
            World.Orders.Save(Own, 0, Orders.Usual, order, order.Copy());
        });
        JoinLeague();
        Change(() =>
        {
            World.Managers.Change(Manager).Reputation = Reputations.PointsOf(5);
            foreach (var popup in World.PopupQueue.ToList()) World.PopupQueue.Remove(popup);
        });
        // home has to know which features the new level has unlocked
        Go(new ToHome());
        Play.Until(() => Game.Home.Asks(Feature.Gym));
        Go(new ToAuctions());
        Play.See("Buy Players from the Auctions to improve your team");
        int squad;
        lock (World.Gate) squad = Own.PlayerIds.Count;
        Play.Tap(Play.Screen.FindDeep<AuctionsView>()![1]!);
        Play.See("a Perfect all-rounder for us!");
        Play.Tap("Press to continue");
        Play.See("Let's submit a bid!");
        // advice that the manager has read isn't repeated
        Play.Press(Key.Escape);
        Go(new ToHome());
        Go(new ToAuctions());
        Play.See("Buy Players from the Auctions to improve your team");
        Play.Tap(Play.Screen.FindDeep<AuctionsView>()![1]!);
        Play.See("Let's submit a bid!");
        Play.Tap("Bid");
        Play.See("He is yours!");
        lock (World.Gate) Assert.Equal(squad + 1, Own.PlayerIds.Count);
        Play.Tap("Welcome him");
        Play.Tap("He plays");
        Play.See("Let's hit the Gym");
        lock (World.Gate) Assert.Contains(World.Orders.Kept(Own, Orders.Usual)!.First.BattingPositions, place => place.PlayerId == Own.PlayerIds[^1]);
        Play.Tap("Where is it?");
        Play.Until(() => Game.Assistant.IsPointing);
        Play.Tap("Gym");
        Play.Until(() => Game.Page is { Route: ToGym });
    }

    /// <summary>The page of the first player stays open until all news of his purchase has been shown.</summary>
    [Fact]
    public void Player_who_was_just_bought_isnt_shown_as_still_on_sale()
    {
        int first = 0;
        Change(() =>
        {
            World.Managers.Change(Manager).Reputation = Reputations.PointsOf(Reputations.LevelOf(Feature.Auction));
            first = World.FirstAuction.Show(Manager)[1].Id;
        });
        Go(new ToPlayerAuction(first, IsFirst: true));
        Play.See("Nobody has bid");
        Play.Tap("Press to continue");
        Play.Tap("Bid");
        Play.See("He is yours");
        Assert.False(Play.Says("Nobody has bid") || Play.Says("You lead"));
    }

    /// <summary>The first player's page only leads back a manager who is still on it. The shop opens above that page, others replace it.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Manager_who_leaves_after_the_first_purchase_isnt_led_back(bool toShop)
    {
        int first = 0;
        Change(() =>
        {
            World.Managers.Change(Manager).Reputation = Reputations.PointsOf(Reputations.LevelOf(Feature.Auction));
            first = World.FirstAuction.Show(Manager)[1].Id;
        });
        Go(new ToPlayerAuction(first, IsFirst: true));
        Play.Tap("Press to continue");
        Play.Tap("Bid");
        Play.Tap("Welcome him");
        Route next = toShop ? new ToShop() : new ToAuctions();
        Go(next);
        Play.Until(() => !Game.HasNews);
        Play.Wait(5);
        Assert.Equal(next, Game.Page?.Route);
    }
}
