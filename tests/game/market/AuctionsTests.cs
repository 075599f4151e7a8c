using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the list of auctions, and the manager's own bids and sales.</summary>
public sealed class AuctionsTests : MarketPageTests
{
    AuctionsView AuctionsView => Driver.Screen.FindDeep<AuctionsView>()!;

    /// <summary>The filters that the manager has applied, as the server has saved them.</summary>
    TransferCriteria SavedFilters => ReadWorld(() => World.SavedSearches.CriteriaOf(Manager));

    /// <summary>The heading of the first player in the list, whom the assistant, Vessi, recommends.</summary>
    const string AssistantsTip = "Vessi's tip";

    /// <summary>The home region that the tests choose as a filter.</summary>
    static RegionData ChosenRegion => Places.Regions[2];

    /// <summary>Opens the list of auctions, which begins with the assistant's tips.</summary>
    void OpenAuctions()
    {
        Go(new ToAuctions());
        Driver.See(AssistantsTip);
    }

    void OpenOwnBids()
    {
        Go(new ToAuctions());
        Driver.Tap("My bids");
        Driver.See("You lead");
    }

    AuctionFiltersView OpenFilters(bool isFiltered = false)
    {
        Driver.Tap(isFiltered ? "Filter: on" : "Filter");
        Driver.Settle();
        return Driver.Screen.FindDeep<AuctionFiltersView>()!;
    }

    [Fact]
    public void Own_bids_show_at_once_that_the_manager_was_outbid()
    {
        UnlockMarket();
        var (auction, rival) = MakeManagerLead();
        OpenOwnBids();

        Bid(rival, auction);

        WaitForPush(() => Driver.Shows("Outbid"));
    }

    [Fact]
    public void Won_player_is_announced_at_once_even_on_the_list_of_bids()
    {
        UnlockMarket();
        var (auction, _) = MakeManagerLead();
        OpenOwnBids();

        End(auction);

        Driver.See("He's yours!");
    }

    /// <summary>Opens the list a second before the end of an auction in which the manager leads.</summary>
    (Auction Auction, Club Rival) OpenListBeforeEndOfAuction()
    {
        UnlockMarket();
        var (auction, rival) = MakeManagerLead();
        Go(new ToAuctions());
        Driver.See("You lead");
        ChangeWorld(() => World.Auctions.Edit(auction).EndsAt = World.Now + 1);
        return (auction, rival);
    }

    /// <summary>
    /// No celebration may cover the list just before an auction ends, because the manager has only seconds to bid
    /// again.
    /// </summary>
    [Fact]
    public void Auction_list_marks_a_player_whom_the_manager_is_about_to_lose()
    {
        var (auction, rival) = OpenListBeforeEndOfAuction();

        Bid(rival, auction);

        WaitForPush(() => Driver.Shows("Outbid"));
        Assert.Equal(Attention.All, Game.Attention);
    }

    [Fact]
    public void Auction_list_shows_the_new_price_when_others_bid_against_each_other()
    {
        var (auction, rival) = OpenListBeforeEndOfAuction();
        Bid(rival, auction);
        WaitForPush(() => Driver.Shows("Outbid"));

        var thirdClub = World.Clubs.First(club => World.Market.WhyNotBid(club, auction) == "");
        Bid(thirdClub, auction);

        WaitForPush(() => Driver.Shows(Format.Money(auction.Price)));
    }

    /// <summary>Lets all other auctions end later, because the list reloads whenever an auction ends.</summary>
    void PostponeOtherAuctions(Auction first) =>
        ChangeWorld(() =>
        {
            long end = World.Now + 12 * WorldClock.Hour;
            foreach (var other in World.Auctions.ToList())
                World.Auctions.Edit(other).EndsAt = Math.Max(other.EndsAt, end + 1);
            first.EndsAt = end;
        });

    /// <summary>A popup shows the auction above the list, which must include the bid afterwards.</summary>
    [Fact]
    public void Auction_list_shows_the_managers_lead_after_a_bid_in_a_popup()
    {
        UnlockMarket();
        var auction = FindQuietAuction();
        PostponeOtherAuctions(auction);
        OpenAuctions();
        Assert.False(Driver.Shows("You lead"));

        BidInPopup(auction);

        Assert.True(Driver.Shows("You lead"));
    }

    /// <summary>Opens an auction in a popup, bids there, and closes the popup.</summary>
    void BidInPopup(Auction auction)
    {
        Driver.Screen.RunGuarded(() => Game.OpenPopup(new ToAuctionPopup(auction.PlayerId)));
        Driver.Tap("Bid");
        Driver.Tap("Yes");
        Driver.See("You lead");
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => Driver.Screen.FindDeep<AuctionPopupView>() == null);
        Driver.Settle();
    }

    /// <summary>The manager was away when the auction ended, and opens the news of having been outbid.</summary>
    [Fact]
    public void Popup_of_an_ended_auction_says_for_whom_the_player_plays()
    {
        UnlockMarket();
        var (auction, rival) = MakeManagerLead();
        Bid(rival, auction);
        End(auction);

        Driver.Screen.RunGuarded(() => Game.OpenPopup(new ToAuctionPopup(auction.PlayerId)));

        Driver.See($"plays for {rival.Name}.");
    }

    [Fact]
    public void Squad_list_of_the_auctions_page_drops_a_player_who_has_left()
    {
        UnlockMarket();
        var player = World.PlayersOf(OwnClub)[0];
        OpenAuctions();
        Driver.Settle();
        Driver.Tap(AuctionsView.SquadButton);
        Driver.See("Your squad");

        // he leaves while the manager looks at his page
        Driver.Tap(player.Name);
        Driver.Tap("Player page");
        Driver.WaitUntil(() => Game.Page?.Route is ToPlayer);
        ChangeWorld(() => World.Squads.DeletePlayer(OwnClub, player));
        GoBackToList();

        Driver.See("Your squad");
        WaitForPush(() => !Driver.Shows(player.Name));
    }

    [Fact]
    public void Keyboard_focus_in_the_auction_filters_starts_at_the_selected_option()
    {
        UnlockMarket();
        OpenAuctions();
        OpenFilters();

        Driver.Press(Key.Tab);
        Assert.Equal("Any bat", Driver.Screen.Focus.Node?.Name);

        Driver.Press(Key.Right);
        Assert.Equal("Right-hand", Driver.Screen.Focus.Node?.Name);

        // after the last batting style, the focus goes on to the bowling styles, where "Any ball" is selected
        Driver.Press(Key.Right);
        Assert.Equal("Any ball", Driver.Screen.Focus.Node?.Name);
    }

    /// <summary>The manager can look at the list again before they apply the filters.</summary>
    [Fact]
    public void Auction_filters_keep_changes_that_are_not_applied_yet()
    {
        UnlockMarket();
        OpenAuctions();
        OpenFilters();
        Driver.Tap("Left-hand");

        CloseFilters();
        LoadListAgain();
        Assert.False(SavedFilters.IsInUse); // the list still shows all players

        var filters = OpenFilters();
        Assert.Equal(LeftHanders, filters.Bats.Value);
    }

    /// <summary>The value of the filter that selects left-handed batsmen.</summary>
    const string LeftHanders = "LHB";

    void CloseFilters()
    {
        Driver.Press(Key.Escape);
        Driver.Settle();
    }

    /// <summary>Looks at the bowlers, and then at all players again.</summary>
    void LoadListAgain()
    {
        Driver.Tap("Bowlers");
        Driver.Tap("All");
        Driver.Settle();
    }

    [Fact]
    public void Applied_auction_filters_are_saved()
    {
        const int LeftHand = 2;
        UnlockMarket();
        OpenAuctions();
        OpenFilters();

        Driver.Tap("Left-hand");
        Driver.Tap("Any Region");
        Driver.Tap(ChosenRegion.Name);
        Driver.Tap("Show players", until: "Filter: on");

        Assert.Equal(LeftHand, SavedFilters.BattingStyle);
        Assert.Equal(ChosenRegion.Id, SavedFilters.RegionId);
    }

    /// <summary>Ages range from 17 to 35, and prices rise in steps, of which 10 million is the middle one.</summary>
    [Fact]
    public void Press_in_the_middle_of_a_filters_slider_raises_its_minimum()
    {
        UnlockMarket();
        OpenAuctions();
        var filters = OpenFilters();

        Driver.Tap(filters.Age.Slider);
        Driver.Tap(filters.Price.Slider);
        Driver.Tap("Show players", until: "Filter: on");

        Assert.Equal(26, SavedFilters.AgeMin);
        Assert.Equal(10_000_000, SavedFilters.ActivePriceMin);
    }

    void FilterLeftHanders()
    {
        OpenAuctions();
        OpenFilters();
        Driver.Tap("Left-hand");
        Driver.Tap("Show players", until: "Filter: on");
    }

    [Fact]
    public void Reset_auction_filters_return_if_the_manager_does_not_apply_the_reset()
    {
        UnlockMarket();
        FilterLeftHanders();

        OpenFilters(isFiltered: true);
        Driver.Tap("Reset");
        CloseFilters();

        var filters = OpenFilters(isFiltered: true);
        Assert.Equal(LeftHanders, filters.Bats.Value);
    }

    [Fact]
    public void Applied_reset_removes_the_auction_filters()
    {
        UnlockMarket();
        FilterLeftHanders();

        OpenFilters(isFiltered: true);
        Driver.Tap("Reset");
        Driver.Tap("Show players");

        Driver.See(AssistantsTip);
        Assert.False(SavedFilters.IsInUse);
    }

    /// <summary>Filters by region, which only members can do, and then lets the membership end.</summary>
    AuctionFiltersView FilterByRegionAndEndMembership()
    {
        UnlockMarket();
        OpenAuctions();
        OpenFilters();
        Driver.Tap("Any Region");
        Driver.Tap(ChosenRegion.Name);
        Driver.Tap("Show players", until: "Filter: on");
        ChangeWorld(() => World.Managers.Edit(Manager).MemberUntil = 0);
        Go(new ToAuctions());
        return OpenFilters(isFiltered: true);
    }

    [Fact]
    public void Auction_filters_for_members_are_kept_after_the_membership_has_ended()
    {
        FilterByRegionAndEndMembership();

        Driver.Tap("Show players");
        Driver.Settle();

        Assert.Equal(ChosenRegion.Id, SavedFilters.RegionId);
    }

    [Fact]
    public void Auction_filters_for_members_cannot_be_changed_after_the_membership_has_ended()
    {
        var filters = FilterByRegionAndEndMembership();

        Driver.Tap(filters.Region);
        Driver.See("This feature is available to Corvalants only"); // members
        Driver.Tap("Show players");
        Driver.Settle();

        Assert.Equal(ChosenRegion.Id, SavedFilters.RegionId);
    }

    [Fact]
    public void Auction_list_that_is_only_sorted_does_not_claim_to_be_filtered()
    {
        UnlockMarket();
        OpenAuctions();
        OpenFilters();

        Driver.Tap("Deadline"); // opens the menu with the sort orders
        Driver.Tap("Newest");
        Driver.Tap("Show players");
        Driver.WaitUntil(() => SavedFilters.IsInUse);
        Driver.Settle();

        Assert.Equal("Sorted", AuctionsView.FilterButton.Text);
    }

    /// <summary>The list requests the players in pages of 20.</summary>
    [Fact]
    public void Auction_list_keeps_its_scroll_position_when_more_players_are_loaded()
    {
        const int PageSize = 20;
        UnlockMarket();
        OpenAuctions();
        var auctions = AuctionsView;
        var list = auctions.FindDeep<ScrollView>()!;
        list.ScrollFraction = 1;
        float endOfFirstPage = list.ScrollOffset;

        Driver.Tap("Show more");
        Driver.WaitUntil(() => auctions[PageSize] != null);

        Assert.Equal(endOfFirstPage, list.ScrollOffset);
    }

    [Fact]
    public void Auction_list_keeps_its_scroll_position_while_the_manager_looks_at_an_auction()
    {
        UnlockMarket();
        OpenAuctions();
        var list = AuctionsView.FindDeep<ScrollView>()!;
        list.ScrollOffset = 400;

        OpenAuctionInList(index: 5);
        GoBackToList();

        Assert.Equal(400, list.ScrollOffset);
    }

    void OpenAuctionInList(int index)
    {
        Driver.Tap(AuctionsView[index]!);
        Driver.See("For sale");
        Driver.WaitUntil(() => Game.Page is { Route: ToPlayerAuction });
    }

    void GoBackToList()
    {
        Driver.Screen.RunGuarded(() => Game.Frame!.OnBack());
        Driver.WaitUntil(() => Game.Page is { Route: ToAuctions });
        Driver.Settle();
    }

    /// <summary>The page requests a new list on return. If there is no answer, the old list is better than none.</summary>
    [Fact]
    public void Auction_list_is_still_shown_on_return_while_the_server_is_down()
    {
        UnlockMarket();
        OpenAuctions();
        OpenAuctionInList(index: 2);
        string nameOfThirdPlayer = GetNameOfOpenPlayer();

        StopServer();
        GoBackToList();

        Assert.True(Driver.Shows(AssistantsTip)); // the first player in the list
        Assert.True(Driver.Shows(nameOfThirdPlayer));
    }

    /// <summary>Returns the last name of the player whose auction is open.</summary>
    string GetNameOfOpenPlayer()
    {
        int playerId = ((ToPlayerAuction)Game.Page!.Route).Id;
        return Player.GetLastName(World.Cricketers[playerId].Name);
    }

    /// <summary>Unlocks the auctions for a manager who hasn't bought any player yet.</summary>
    void UnlockAuctionsForNewcomer()
    {
        JoinLeague();
        UnlockFeature(Feature.Auction);
        ChangeWorld(() =>
        {
            // the assistant mentions the gym only if a player needs it
            World.Cricketers.Edit(World.PlayersOf(OwnClub)[0]).Fitness = 3000;
            var lineup = AutoLineup.Choose(World.SquadOf(OwnClub));
            World.Lineups.Save(OwnClub, 0, Lineups.Usual, lineup, lineup.Copy());
        });
        RemoveNews();
        // waits until the home page knows which features the new level has unlocked
        Go(new ToHome());
        Driver.WaitUntil(() => Game.Home.HasTaskFor(Feature.Gym));
    }

    /// <summary>Opens the auction to which the assistant points a newcomer.</summary>
    void FollowGuideToAuction()
    {
        Go(new ToAuctions());
        Driver.See("Buy players from the auctions to improve your team");
        Driver.Tap(AuctionsView[1]!);
    }

    /// <summary>Buys the player whom the assistant recommends to a newcomer.</summary>
    void BuyRecommendedPlayer()
    {
        FollowGuideToAuction();
        Driver.See("a perfect all-rounder for us!");
        Driver.Tap("Press to continue");
        Driver.See("Let's submit a bid!");
        Driver.Tap("Bid");
        Driver.See("He's yours!");
    }

    [Fact]
    public void Newcomer_is_guided_to_the_first_purchase()
    {
        UnlockAuctionsForNewcomer();
        int squadSize = OwnClub.PlayerIds.Count;

        BuyRecommendedPlayer();

        Assert.Equal(squadSize + 1, OwnClub.PlayerIds.Count);
    }

    [Fact]
    public void Newcomer_can_add_the_bought_player_to_the_lineup()
    {
        UnlockAuctionsForNewcomer();
        BuyRecommendedPlayer();

        int newPlayerId = OwnClub.PlayerIds[^1];
        Assert.DoesNotContain(newPlayerId, FindUsualLineup());

        Driver.Tap("Welcome him");
        Driver.Tap("Play him");

        Driver.WaitUntil(() => FindUsualLineup().Contains(newPlayerId));
    }

    IReadOnlyList<int> FindUsualLineup() =>
        ReadWorld(() => World.Lineups.Find(OwnClub, Lineups.Usual)!.First.BattingOrder.ToList());

    /// <summary>The assistant explains the game to newcomers part by part. The gym comes after the auctions.</summary>
    [Fact]
    public void Newcomer_is_guided_to_the_gym_after_the_first_purchase()
    {
        UnlockAuctionsForNewcomer();
        BuyRecommendedPlayer();
        Driver.Tap("Welcome him");
        Driver.Tap("Play him");

        Driver.Tap("Where is it?"); // the gym, which the assistant has just mentioned
        Driver.WaitUntil(() => Game.Assistant.IsPointing);
        Driver.Tap("Gym");

        Driver.WaitUntil(() => Game.Page is { Route: ToGym });
    }

    [Fact]
    public void Guide_to_the_first_purchase_goes_on_where_the_newcomer_left_it()
    {
        UnlockAuctionsForNewcomer();
        FollowGuideToAuction();
        Driver.See("a perfect all-rounder for us!");
        Driver.Tap("Press to continue");
        Driver.See("Let's submit a bid!");
        Driver.Press(Key.Escape);

        Go(new ToHome());
        FollowGuideToAuction();

        // what the manager has read about the player isn't repeated
        Driver.See("Let's submit a bid!");
        Assert.False(Driver.Shows("a perfect all-rounder for us!"));
    }

    /// <summary>
    /// Opens an auction that only a manager without any purchases sees. Nobody else bids there, so the first bid buys
    /// the player.
    /// </summary>
    void OpenAuctionForFirstPurchase()
    {
        UnlockFeature(Feature.Auction);
        int playerId = World.FirstAuction.AuctionsFor(Manager)[1].Id;
        Go(new ToPlayerAuction(playerId, IsFirst: true));
    }

    /// <summary>
    /// A manager's first player has no other bidders, so their first bid buys him. The auction's page stays open until
    /// this has been celebrated.
    /// </summary>
    [Fact]
    public void Player_who_was_just_bought_is_not_shown_as_still_for_sale()
    {
        OpenAuctionForFirstPurchase();
        Driver.See("No bids yet");
        Driver.Tap("Press to continue");

        Driver.Tap("Bid");

        Driver.See("He's yours");
        Assert.False(Driver.Shows("No bids yet"));
        Assert.False(Driver.Shows("You lead"));
    }

    /// <summary>
    /// If the game closed the auction's page some seconds later, the manager's own press on the back button could follow
    /// it, and lead home.
    /// </summary>
    [Fact]
    public void Game_returns_to_the_auctions_as_soon_as_the_first_purchase_has_been_celebrated()
    {
        Go(new ToAuctions());
        OpenAuctionForFirstPurchase();
        Driver.Tap("Press to continue");
        Driver.Tap("Bid");

        Driver.Tap("Welcome him");
        Driver.Wait(1);

        Assert.IsType<ToAuctions>(Game.Page?.Route);
    }

    public static TheoryData<Route> PagesAfterPurchase => [new ToShop(), new ToAuctions()];

    /// <summary>After the first purchase, the game leaves the auction's page, unless the manager already has.</summary>
    [Theory, MemberData(nameof(PagesAfterPurchase))]
    public void Manager_who_leaves_after_the_first_purchase_is_not_led_back(Route nextPage)
    {
        OpenAuctionForFirstPurchase();
        Driver.Tap("Press to continue");
        Driver.Tap("Bid");
        Driver.Tap("Welcome him"); // the manager has bought the player

        Go(nextPage);
        WaitUntilGameWouldLeadBack();

        Assert.Equal(nextPage, Game.Page?.Route);
    }

    /// <summary>The game could only lead the manager to another page soon after it has shown all news.</summary>
    void WaitUntilGameWouldLeadBack()
    {
        Driver.WaitUntil(() => !Game.HasNews);
        Driver.Wait(5);
    }
}
