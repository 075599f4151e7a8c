/*
 * Plays through the market as a manager does, on the screens, while the world behind them changes.
 * Most tests join the league, usually through BeExperienced, open a page with Go, tap and type
 * through Play, and wait for the texts that should follow. What other clubs do, and what would
 * take too long, is written straight into World through Change or under World.Gate, and the open
 * page has to notice it. A few tests need no world: they give a view or page sample data and drive
 * it with a Play of their own.
 */
using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>A manager buys and sells in a world where others do so too.</summary>
public sealed class MarketPagesTests : ClubTests
{
    /// <summary>
    /// Looked up again at each use, so a test that changes the world doesn't go on reading a club
    /// it fetched earlier.
    /// </summary>
    Club Own => World.Clubs[Manager.ClubId];

    /// <summary>Time goes by on both sides.</summary>
    void Pass(TimeSpan time)
    {
        // The world moves first; the wait then gives the screens time to take in what has happened
        // there.
        Turn(time);
        Play.Wait(3.5);
    }

    /// <summary>
    /// Has to run before a test that trades freely. Reputation, membership and money are set in the
    /// world so that neither level nor price stops a bid, and the method ends at home with the news
    /// closed. Tests about a beginner call JoinLeague alone instead.
    /// </summary>
    void BeExperienced()
    {
        JoinLeague();
        Change(() =>
        {
            var manager = World.Managers.Change(Manager);
            (manager.Reputation, manager.Trade.HasBought, manager.MemberUntil) = (1_000_000, true, long.MaxValue);
            World.Clubs.Change(Own).Money = 1_000_000_000;
            // The queue is copied first because the loop removes entries from what it would
            // otherwise be walking through.
            foreach (var popup in World.PopupQueue.ToList()) World.PopupQueue.Remove(popup);
        });
        // A value of 1 marks an explanation as told. Left untold, the assistant would step in and
        // the taps of a test would meet her instead of the page.
        foreach (string told in new[]
        {
            "after_tutorial_stars_intro_popups_shown", "first_time_bid_at_auction", "first_time_auction_row_button", "after_bid_tutorial_shown",
        })
            Game.Preferences.SetInt(told, 1);
        // Clubs need this time to put players up; the tests then pick an auction with First, which
        // throws if none fits.
        Pass(TimeSpan.FromMinutes(4));
        Go(new ToHome());
        // Membership was set only in the world, so the game has to learn of it before a test opens
        // anything that depends on it.
        Play.Until(() => Game.Manager.IsMember);
        LeaveNews();
    }

    [Fact]
    public void Whoever_comes_back_from_an_auction_finds_all_of_his()
    {
        var tracker = new AuctionTrackerView();
        var play = new Play(tracker);
        // The second Show stands for coming back to the page. The texts are looked for only after
        // it, so a section lost on the return is noticed.
        for (int times = 0; times < 2; times++) tracker.Show(new() { HasHiddenActiveTransfers = true }, _ => { }, () => { });
        play.See("Members see all of their bids here");
        play.See("Your sales");

        bool isOver = false;
        // The sale has 3 left and runs out during the test; the last argument is the callback by
        // which the view reports that.
        tracker.Show(new() { ActiveSalesTransfers = [new() { TimeLeft = 3 }] }, _ => { }, () => isOver = true);
        play.Until(() => isOver);
    }

    [Fact]
    public void The_hand_at_the_first_player_is_forgotten_as_soon_as_the_manager_goes_on()
    {
        var page = SampleAuctions.Market([.. SampleMarket.Sales]);
        // With 0 the lesson counts as not yet told, so the hand appears; BeExperienced sets the
        // same key to 1 to prevent that.
        page.Game.Preferences.SetInt("first_time_auction_row_button", 0);
        var play = new Play(page);
        play.Until(() => page.Game.Assistant.IsPointing);
        play.Screen.Guarded(() => page.Game.Go(new ToSearch()));
        play.Wait(3);
        // A hand still moving would keep the screen's clock due at once, that is at 0, although
        // its page has been left.
        Assert.NotEqual(0, play.Screen.Time.UntilDue);
    }

    [Fact]
    public void The_guru_counts_down_for_all_whom_he_has_found()
    {
        var sales = SampleMarket.Sales;
        // Only the first sale runs out within the wait of 70: 60 is used up, while the others
        // still have about 230 of their 300.
        for (int i = 0; i < sales.Length; i++) sales[i].TimeLeft = i == 0 ? 60 : 300;
        var found = new TransferGuruData { FavoriteTransfers = [.. sales] };
        var play = new Play(SampleProfile.Page(new ToTransferGuru(), [(ApiHelper.GetTransferGuruInitialData(0, 0), found)]));
        play.See(sales[0].Player.GetDisplayName());
        play.Wait(70);
        Assert.False(play.Says(sales[0].Player.GetDisplayName()));
        // he has been out of view
        play.ScrollTo(sales[^1].Player.GetDisplayName());
        // A last row that stood still would read 5:00, and one that began to count only when
        // scrolled into view would read 4:5x. Counted all along, 300 less 70 leaves about 3:50.
        Assert.False(play.Says("5:00") || play.Says("4:5"));
    }

    /// <summary>
    /// Both looks go through the same course; they differ in how they word the lead and in which
    /// pages they show.
    /// </summary>
    [Theory]
    [InlineData(false, "You lead"), InlineData(true, "Winning")]
    public void He_bids_is_outbid_has_the_assistant_bid_and_wins(bool isClassic, string leads)
    {
        BeExperienced();
        Game.Display.IsClassic = isClassic;
        // The look is set before the frame is made anew, so that the pages opened from here on are
        // built in it.
        Game.FrameAnew(new ToHome());
        int player, rival;
        lock (World.Gate)
        {
            // Without bids and with over six hours left, the auction can't end early. The Estimate
            // of 0 makes computer managers ignore it, so only the manager and the chosen rival
            // bid. Just the ids are kept, and later steps look the auction and the club up again.
            var auction = World.Auctions.Change(
                World.Auctions.First(auction => auction.SellerId == 0 && auction.Bids.Count == 0 && auction.EndsAt - World.Now > 6 * WorldClock.Hour));
            (player, auction.Estimate) = (auction.PlayerId, 0);
            rival = World.Clubs.First(club => club.Id != Own.Id && club.PlayerIds.Count > 0).Id;
            World.Commit();
        }
        if (!isClassic) Go(new ToPlayer(player));
        Go(new ToPlayerAuction(player));
        Play.See("No bid yet");
        Play.Tap("Bid");
        Play.Tap("Yes");
        Play.See(leads);

        Change(() =>
        {
            World.Clubs.Change(World.Clubs[rival]).Money = 1_000_000_000;
            var auction = World.Auctions.First(auction => auction.PlayerId == player);
            World.Market.Bid(World.Clubs[rival], auction, auction.NextBid);
        });
        // the page says it already
        Await(() => Play.Says("You need to bid") || Play.Says("have bid more"));
        // The wait above ends with either text, so this one gives a late message time to appear
        // before its absence is checked.
        Play.Wait(1);
        Assert.False(Play.Says("have bid more"));

        Play.Tap("Auto-bid");
        Play.Tap("Up to");
        Play.Type("up to 500,000,000");
        Play.Tap("Let her bid");
        Play.Tap("Yes");
        Play.See(leads);
        Play.See("Vessi bids");

        // The end is set just ahead of the present, and the two seconds that pass carry the world
        // over it. The world thus settles the sale itself, and the test doesn't hand the player
        // over.
        Change(() => World.Auctions.Change(World.Auctions.First(auction => auction.PlayerId == player)).EndsAt = World.Now + 1);
        Pass(TimeSpan.FromSeconds(2));
        lock (World.Gate) Assert.Contains(player, Own.PlayerIds);
        Play.See("He is yours!");
        Play.Until(() => Game.Frame!.Content is PlayerController or ClassicPlayerController);
        LeaveNews();
        Play.See("Sell");
        // The page was opened while the player wasn't his. If it still went by that, the academy
        // would turn the new owner away.
        if (isClassic)
        {
            Play.Tap("Academy");
            Play.DontSee("Only Owner of this Player can access this");
        }
        // In the new look the way led over the player's page to his auction, and the purchase then
        // showed the player again. One step back has to leave all of these behind, or he would
        // land at a finished auction or at the same player.
        Play.Screen.Guarded(() => Game.Frame!.GoBack());
        Assert.False(Game.Frame!.Content is PlayerAuctionController or PlayerController);
    }

    [Fact]
    public void Who_may_not_have_a_star_yet_is_told_so_before_he_bids()
    {
        // BeExperienced would give him the reputation that opens every star to him, so he only
        // joins the league here.
        JoinLeague();
        Pass(TimeSpan.FromMinutes(4));
        int star;
        lock (World.Gate) star = World.Auctions.First(auction => World.Market.IsClosedTo(Own, World.Cricketers[auction.PlayerId])).PlayerId;
        Go(new ToPlayerAuction(star));
        Play.See("No bid yet");
        foreach (string way in new[] { "Bid", "Auto-bid" })
        {
            Play.Tap(way);
            Play.See("You need to be level");
            // A refusal mustn't leave a dialog open, otherwise the second way would be tapped
            // underneath it.
            Assert.False(Game.IsOccupied);
        }
    }

    /// <summary>The manager leads an auction for which only one other club has the money.</summary>
    (Auction Auction, Club Rival) Lead()
    {
        // Needs auctions in the world, so BeExperienced has to run first; First throws when no
        // auction or club fits.
        var auction = World.Auctions.First(auction => auction.SellerId == 0 && auction.Bids.Count == 0 && auction.EndsAt - World.Now > 6 * WorldClock.Hour);
        var rival = World.Clubs.First(club => club.Id != Own.Id && club.PlayerIds.Count > 0);
        // The manager's bid is placed in the world and not on a page, so a test can be on any page
        // when he takes the lead. The rival only gets the money here; the tests place its bids
        // later.
        Change(() =>
        {
            World.Auctions.Change(auction).Estimate = 0;
            World.Clubs.Change(rival).Money = 1_000_000_000;
            World.Market.Bid(Own, auction, auction.NextBid);
        });
        return (auction, rival);
    }

    [Fact]
    public void Whoever_is_outbid_while_he_looks_at_his_auctions_sees_it_there()
    {
        BeExperienced();
        var (auction, rival) = Lead();
        Go(new ToAuctions());
        Play.Tap("My bids");
        Play.See("You lead");
        // The page stays open during the rival's bid, so the row has to change without being
        // opened again.
        Change(() => World.Market.Bid(rival, auction, auction.NextBid));
        Await(() => Play.Says("Outbid"));
    }

    [Fact]
    public void Whoever_is_outbid_answers_where_he_is()
    {
        BeExperienced();
        // This page has nothing to do with auctions, so the news has to come to him as a message,
        // and answering it mustn't take him elsewhere.
        Go(new ToFinances());
        var (auction, rival) = Lead();
        Change(() => World.Market.Bid(rival, auction, auction.NextBid));
        Await(() => Play.Says("have bid more"));
        Play.Tap("have bid more");
        Play.See("You need to bid");
        Play.Tap("Bid");
        Play.Tap("Yes");
        Play.See("You lead");
        Play.Press(Key.Escape);
        // Only when the bidding dialog has closed does the content of the frame tell whether he is
        // still at his finances.
        Play.Until(() => !Game.IsOccupied);
        Assert.IsType<FinancesController>(Game.Frame!.Content);
        lock (World.Gate) Assert.Equal(Own.Id, auction.LeaderId);

        // the auction's own page says it already
        Go(new ToPlayerAuction(auction.PlayerId));
        Play.See("You lead");
        Change(() => World.Market.Bid(rival, auction, auction.NextBid));
        Await(() => Play.Says("You need to bid") || Play.Says("have bid more"));
        Assert.False(Play.Says("have bid more"));

        // his assistant is faster than anybody can read
        Change(() => World.Market.BidUpTo(rival, auction, new() { Most = World.Clubs[rival.Id].Money }));
        // The rival's limit is all of its money, so this bid is topped at once and the page has to
        // report that instead of a lead.
        Play.Tap("Bid");
        Play.Tap("Yes");
        Play.See("somebody has bid more at once");
    }

    [Fact]
    public void The_guru_looks_for_prices_to_the_last_coin()
    {
        BeExperienced();
        Go(new ToTransferGuru());
        Play.Tap("Change");
        Play.Tap(Play.Screen.FindDeep<AuctionFiltersView>()!.MostPrice);
        // The typed amount has to reach the search unrounded: 750000 is shown as 750K.
        Play.Type("750000");
        Play.Tap("Show players");
        Play.See("Up to 750K");
    }

    [Fact]
    public void Whoever_changes_a_search_of_the_gurus_goes_on_where_he_stopped_and_reads_the_new_list_from_its_start()
    {
        BeExperienced();
        Go(new ToTransferGuru());
        Play.Tap("Change");
        Play.Tap("Left-hand");
        // Escape closes the filters without applying them, but the tap on Left-hand has to be
        // kept: it isn't repeated below, and yet the list is expected to show LHB.
        Play.Press(Key.Escape);
        Play.Until(() => !Game.IsOccupied);
        var list = Game.FindDeep<TransferGuruView>()!.FindDeep<Scroll>()!;
        list.At = 500;
        Play.Wait(.1);
        // Makes sure that the list really can be scrolled to 500 and stays there. Otherwise the 0
        // at the end would prove nothing.
        Assert.Equal(500, list.At);

        Play.Tap("Change");
        Play.Tap("Show players");
        Play.See("LHB");
        Play.Until(() => !Game.IsOccupied);
        Assert.Equal(0, list.At);
    }

    [Fact]
    public void Whoever_looks_at_a_player_sees_when_his_club_sells_him()
    {
        BeExperienced();
        // The club must be able to spare somebody and the player mustn't be on sale yet, so that
        // the text awaited at the end can only come from the sale made while his page is open.
        var club = World.Clubs.First(club => club.Id != Own.Id && World.Market.CanLose(club));
        var player = World.Cricketers[club.PlayerIds.First(id => World.Market.Of(World.Cricketers[id]) == null)];
        Go(new ToPlayer(player.Id));
        Play.See("Compare");
        Change(() => World.Market.Sell(club, player, Market.CheapestPlayer, hours: 24));
        Await(() => Play.Says("To the auction"));
    }

    [Fact]
    public void He_finds_whom_he_looks_for_until_he_looks_for_anybody_again()
    {
        BeExperienced();
        Go(new ToAuctions());
        Play.Tap("Filter");
        // whoever closes them goes on where he stopped
        Play.Tap("Left-hand");
        Play.Press(Key.Escape);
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
        // The style 2 comes from the tap on Left-hand before Escape, which isn't repeated. The
        // taps on the two ranges give the least price of 10,000,000 and the least age of 26, and
        // the region is the third in the list.
        Assert.Equal((2, 10_000_000, 26, Places.Regions[2].Id), (wanted.BattingStyle, wanted.ActivePriceMin, wanted.AgeMin, wanted.RegionId));

        // what he doesn't touch stays as it is, also when it isn't for him any more
        Change(() => World.Managers.Change(Manager).MemberUntil = 0);
        Go(new ToAuctions());
        Play.Tap("Filter: on");
        Play.Tap(Play.Screen.FindDeep<AuctionFiltersView>()!.Region);
        Play.See("This feature is available to Corvalants only");
        Play.Tap("Show players");
        Play.Wait(1);
        // Compared as JSON, so that a change in any encoded criterion counts. He was refused the
        // region as he is no longer a member, yet the one chosen earlier must survive.
        Assert.Equal(wanted.EncodeToJson(), Wanted().EncodeToJson());
        Play.Tap("Filter: on");
        Play.Tap("Reset");
        Play.Tap("Show players");
        Play.See("Vessi's tip");
        Assert.False(Wanted().InUse);

        // Reads the search the world has kept for the manager, not what the filters show, so the
        // asserts prove that it was stored.
        FavoriteTransferCriteria Wanted()
        {
            lock (World.Gate) return World.KeptSearches.Of(Manager);
        }
    }

    [Fact]
    public void He_looks_through_the_list_and_comes_back_to_where_he_was()
    {
        // Rows arrive in pieces of 20, so index 20 is the first row that exists only after more
        // have been fetched.
        const int Piece = 20;
        BeExperienced();
        Go(new ToAuctions());
        Play.See("Vessi's tip");
        var view = Play.Screen.FindDeep<AuctionsView>()!;
        var list = view.FindDeep<Scroll>()!;
        // Position 1 is the end of the list, and At gives the same place as a distance, which is
        // compared once the new rows are there.
        list.Position = 1;
        float end = list.At;
        Play.Tap("Show more");
        Play.Until(() => view[Piece] != null);
        Assert.Equal(end, list.At);

        // 400 past the end of the first piece is a place that exists only with the second piece
        // loaded, as does the row at index 22.
        list.At += 400;
        var (at, row) = (list.At, view[Piece + 2]!);
        Play.Tap(row);
        Play.See("On sale");
        Play.Screen.Guarded(() => Game.Frame!.GoBack());
        // The second piece has to be back before the place is compared, since a list of only 20
        // rows would be too short to reach it.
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
        // The auction page must have opened before the server stops; what follows is about the way
        // back, not about a page that never came.
        Play.Until(() => Game.Page is { Way: ToPlayerAuction });
        StopServer();
        Play.Screen.Guarded(() => Game.Frame!.GoBack());
        Play.Wait(2);
        Assert.IsType<ToAuctions>(Game.Page!.Way);
        Assert.True(Play.Says("Vessi's tip"));
    }

    [Theory]
    [InlineData(false, "Auction"), InlineData(true, "No bid yet")]
    public void He_puts_a_player_up_and_sees_him_on_sale(bool isClassic, string sees)
    {
        BeExperienced();
        Game.Display.IsClassic = isClassic;
        Game.FrameAnew(new ToHome());
        int player;
        lock (World.Gate) player = Own.PlayerIds[0];
        Go(new ToPlayer(player));
        Play.Tap("Sell");
        Play.Tap("30 minutes");
        Play.See("The agent takes 4% of the price.");
        Play.Tap("Sell");
        Play.Tap("Yes");
        Play.See(sees);
        Change(() =>
        {
            var auction = World.AuctionsOf[Own.Id].Single();
            // The fee kept with the auction has to match the 4% that the agent named on the page.
            Assert.Equal(4, auction.Fee);
            // Money and reputation are raised so that neither the price nor the buyer's level can
            // stand in the way of this bid.
            var buyer = World.Clubs.Change(World.Clubs.First(club => club.Id != Own.Id && club.PlayerIds.Count > 0));
            buyer.Money = 1_000_000_000;
            World.Managers.Change(World.Managers[buyer.ManagerId]).Reputation = 1_000_000;
            World.Market.Bid(buyer, auction, auction.NextBid);
        });
        // Only the new look is asked about the contract: a player who is on sale can't be fired.
        // The last tap returns to the auction, where the buyer is shown.
        if (!isClassic)
        {
            Play.Tap("Contract");
            Play.See("Share");
            Assert.False(Play.Says("Fire"));
            Play.Tap(sees);
        }
        Play.See("He has a buyer");
    }

    [Fact]
    public void Research_without_an_answer_doesnt_claim_that_nobody_was_sold()
    {
        // The list of players is answered but the prices come back as an error. Data without sales
        // then means that nothing is known, and the page has to show the message instead of
        // concluding that nobody was sold.
        var play = new Play(SampleProfile.Page(new ToMarketResearch(),
        [
            (ApiHelper.PlayerListPageUrl(0), new PlayerListPage { Players = [SampleMarket.Star] }),
            (ApiHelper.GetPlayerMarketPriceData(0), new MarketResearchPlayerData { Status = AnswerStatus.Error, Message = "The books are closed." }),
        ]));
        play.See("The books are closed.");
        Assert.False(play.Says("Nobody like him"));
    }

    [Fact]
    public void Research_leads_from_prices_to_the_player()
    {
        BeExperienced();
        Go(new ToMarketResearch());
        Play.See("Recent transfer fees");
        Play.Tap(Game.FindDeep<MarketResearchView>()!.CardButton);
        // The tap has succeeded only when the player's page is there and nothing lies over it any
        // more.
        Play.Tap("His page", () => Game is { Page.Way: ToPlayer, IsOccupied: false });
    }

    [Fact]
    public void A_player_grows_older_and_better_in_the_time_machine()
    {
        BeExperienced();
        int player, age, level;
        lock (World.Gate)
        {
            // newcomers have to reach the pyramid first
            var place = World.Pyramid.Of(Pyramid.Divisions)[0];
            World.Clubs.Change(Own).LeagueId = place.Id;
            World.Managers.Change(Manager).Glintcoins = 500;
            // Age and level are noted before the journey, because the checks below measure the
            // change and not fixed values.
            var one = World.Cricketers[Own.PlayerIds[0]];
            (player, age, level) = (one.Id, PlayerCards.Age(one, World.Now), SkillPoints.LevelOf(one.BattingSeam));
            World.Commit();
        }
        Go(new ToPlayer(player));
        Play.Tap("Improve");
        Play.Tap("Time machine");
        Play.Tap("v Seam");
        Play.Tap("Level up", wanted: "OK");
        Play.Tap("OK");
        // Asks the world, not the page, and takes the gate anew for each look, so the world can go
        // on working in between.
        Play.Until(() =>
        {
            lock (World.Gate) return SkillPoints.LevelOf(World.Cricketers[player].BattingSeam) == level + 1;
        });
        lock (World.Gate) Assert.True(PlayerCards.Age(World.Cricketers[player], World.Now) > age + 20);
        Play.See("Back from the time machine");
        Play.Tap("Great!");
        Play.See("Improve");
    }

    [Fact]
    public void A_newcomer_is_led_to_his_first_player()
    {
        Change(() =>
        {
            // the assistant speaks of the gym when somebody needs it
            World.Cricketers.Change(World.Cricketers[Own.PlayerIds[0]]).Fitness = 3000;
            // A usual order is saved before he buys anybody, so that the newcomer can be looked
            // for in it at the end. The second line-up is a copy, so the two don't share one
            // object.
            var order = Lineups.Choose(World.SquadOf(Own));
            World.Orders.Save(Own, 0, Orders.Usual, order, order.Copy());
        });
        // BeExperienced would mark the lessons as told, and this test is about hearing them.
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
        // Counted before the purchase, so that exactly one more player can be expected after it.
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
        // On this second visit the praise of the player is left out and the assistant goes
        // straight to the bid.
        Play.See("Let's submit a bid!");
        Play.Tap("Bid");
        Play.See("He is yours!");
        lock (World.Gate) Assert.Equal(squad + 1, Own.PlayerIds.Count);
        Play.Tap("Welcome him");
        Play.Tap("He plays");
        Play.See("Let's hit the Gym");
        // The player just bought is the last in the squad's list, so [^1] is his id. Tapping "He
        // plays" must have put him into the saved order, not only onto the screen.
        lock (World.Gate) Assert.Contains(World.Orders.Kept(Own, Orders.Usual)!.First.BattingPositions, place => place.PlayerId == Own.PlayerIds[^1]);
        Play.Tap("Where is it?");
        Play.Until(() => Game.Assistant.IsPointing);
        Play.Tap("Gym");
        Play.Until(() => Game.Page is { Way: ToGym });
    }

    [Fact]
    public void Clubs_managers_and_players_are_found()
    {
        string name;
        int player;
        lock (World.Gate) (name, player) = (World.Clubs.First(club => club.Id != Own.Id).Name, Own.PlayerIds[0]);
        Go(new ToSearch());
        Play.Tap("Name of a club");
        // The last letter is left out, so the club has to be found by a part of its name.
        Play.Type(name[..^1]);
        Play.Tap("Find");
        Play.See(name);
        Play.Tap("Player ID");
        Play.Tap("Number of a player");
        Play.Type($"{player}");
        Play.Tap("Find");
        Play.See($"Player ID: {player}");

        // of a match that isn't there, nothing is shown but that
        Go(new ToMatch(99_999_999));
        // Looks after a short moment, before the notice is awaited, so that an empty match page
        // shown in the meantime would be caught.
        Play.Wait(.4);
        Assert.False(Play.Says("Chance of winning"));
        Play.See("This match isn't kept any more.");
    }
}
