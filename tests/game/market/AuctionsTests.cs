using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>The list of auctions, and what the manager has to do with them.</summary>
public sealed class AuctionsTests : MarketTests
{
    [Fact]
    public void Whoever_comes_back_from_an_auction_finds_all_of_his()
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
    public void His_auctions_run_on_where_a_server_only_tells_their_end()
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
    public void A_tip_whose_time_is_up_takes_nobody_else_off_the_list()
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

    /// <summary>On the page of the auctions and on the transfer guru's.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void The_server_is_asked_once_when_the_time_of_several_is_up(bool byGuru)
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
    public void The_hand_at_the_first_player_is_forgotten_as_soon_as_the_manager_goes_on()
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
    public void Whoever_is_outbid_while_he_looks_at_his_auctions_sees_it_there()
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
    public void Whoever_wins_a_player_while_he_looks_at_his_auctions_hears_of_it_at_once()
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

    /// <summary>No praise lies over the list then: he has seconds to answer.</summary>
    [Fact]
    public void The_list_marks_whom_he_is_about_to_lose()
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
    public void Whoever_bids_above_the_list_reads_there_that_he_leads()
    {
        BeExperienced();
        int player = 0;
        Change(() =>
        {
            // the list looks anew whenever one has ended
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
    public void Whoever_has_gone_isnt_among_his_squad_any_more()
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
        Play.Until(() => Game.Frame!.Content!.Way is ToPlayer);
        Change(() => World.Squads.Leave(Own, goes));
        Game.Frame!.GoBack();
        Play.See("Your squad");
        Await(() => !Play.Says(goes.Name));
    }

    [Fact]
    public void He_finds_whom_he_looks_for_until_he_looks_for_anybody_again()
    {
        BeExperienced();
        Go(new ToAuctions());
        Play.Tap("Filter");
        Play.Wait(1);
        // the keys begin at what is chosen, and lead to the rest from there
        foreach (var (key, style) in new[] { (Key.Tab, "Any bat"), (Key.Right, "Right-hand"), (Key.Right, "Any ball") })
        {
            Play.Press(key);
            Assert.Equal(style, Play.Screen.Focus.Node?.Name);
        }
        // whoever closes them goes on where he stopped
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

        // what he doesn't touch stays as it is, also when it isn't for him any more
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

        // another order hides nobody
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
    public void He_looks_through_the_list_and_comes_back_to_where_he_was()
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
        Play.Until(() => Game.Page is { Way: ToAuctions } && view[Piece + 2] != null);
        Assert.Equal(at, list.At);
    }

    [Fact]
    public void Whoever_comes_back_while_the_server_is_away_still_has_his_list()
    {
        BeExperienced();
        Go(new ToAuctions());
        Play.See("Vessi's tip");
        Play.Tap(Play.Screen.FindDeep<AuctionsView>()![2]!);
        Play.See("On sale");
        Play.Until(() => Game.Page is { Way: ToPlayerAuction });
        StopServer();
        Play.Screen.Guarded(() => Game.Frame!.GoBack());
        Play.Wait(2);
        Assert.IsType<ToAuctions>(Game.Page!.Way);
        Assert.True(Play.Says("Vessi's tip"));
    }

    [Fact]
    public void A_newcomer_is_led_to_his_first_player()
    {
        Change(() =>
        {
            // the assistant speaks of the gym when somebody needs it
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
        // home knows what his level has opened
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
        // what he has heard isn't said again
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
        Play.Until(() => Game.Page is { Way: ToGym });
    }

    /// <summary>The page of the first player is there until all is told of him.</summary>
    [Fact]
    public void Whoever_has_just_bought_his_first_player_does_not_read_that_he_is_still_on_sale()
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

    /// <summary>The page of his first player only leads back who still stands there. The shop lies over it, other pages take its place.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Whoever_goes_on_by_himself_after_his_first_purchase_is_not_fetched_back(bool toShop)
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
        Way next = toShop ? new ToShop() : new ToAuctions();
        Go(next);
        Play.Until(() => !Game.HasNews);
        Play.Wait(5);
        Assert.Equal(next, Game.Page?.Way);
    }
}
