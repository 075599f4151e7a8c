using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the page of an auction, from the first bid to the new player.</summary>
public sealed class BiddingTests : MarketPageTests
{
    /// <summary>Shown on the auction's page while another club leads.</summary>
    const string NeedToBid = "You need to bid";

    /// <summary>Shown in a banner on other pages when another club bids more than the manager.</summary>
    const string OutbidBanner = "have outbid us";

    long ProposedLimit => long.Parse(Driver.Screen.FindDeep<AutoBidView>()!.MaxAmount.Text);

    void PressBid(string button = "Bid")
    {
        Driver.Tap(button);
        Driver.Tap("Yes");
    }

    /// <summary>Opens the popup in which the manager can let the assistant bid.</summary>
    void OpenAutoBid()
    {
        Driver.Tap("Auto-bid");
        Driver.WaitUntil(() => Driver.Screen.FindDeep<AutoBidView>() != null);
    }

    void CloseAutoBid()
    {
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => Driver.Screen.FindDeep<AutoBidView>() == null);
    }

    /// <summary>Returns an auction in which a rival has just bid more than the manager.</summary>
    Auction LetRivalLead()
    {
        var (auction, rival) = MakeManagerLead();
        Bid(rival, auction);
        return auction;
    }

    /// <summary>Opens an auction in which another club leads.</summary>
    Auction OpenAuctionLedByRival()
    {
        var auction = LetRivalLead();
        Go(new ToPlayerAuction(auction.PlayerId));
        Driver.See(NeedToBid);
        return auction;
    }

    [Theory]
    [InlineData(false, "You lead")]
    [InlineData(true, "Winning")]
    public void Manager_bids_for_a_player_and_wins_him(bool hasClassicLook, string lead)
    {
        UnlockMarket();
        SetLook(hasClassicLook);
        var auction = FindQuietAuction();
        Go(new ToPlayerAuction(auction.PlayerId));
        Driver.See("No bids yet");

        PressBid();
        Driver.See(lead);
        End(auction);

        Driver.See("He's yours!");
        Assert.Contains(auction.PlayerId, OwnClub.PlayerIds);
    }

    /// <summary>Makes the manager win an auction whose page is open, and waits for the player's page.</summary>
    void WinOpenAuction()
    {
        var (auction, _) = MakeManagerLead();
        Go(new ToPlayerAuction(auction.PlayerId));
        Driver.See(World.Cricketers[auction.PlayerId].Name);
        Driver.Settle();
        End(auction);
        Driver.See("He's yours!");
        Driver.WaitUntil(() => Game.Page?.Route is ToPlayer);
        ClosePopups();
    }

    /// <summary>The auction has ended, so the back button skips its page.</summary>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void Back_button_leads_from_a_player_won_at_auction_to_the_page_before(bool hasClassicLook)
    {
        UnlockMarket();
        SetLook(hasClassicLook);
        Go(new ToFinances());
        WinOpenAuction();
        Driver.See("Sell"); // the player belongs to the club now

        GoBack();

        Assert.IsType<ToFinances>(Game.Page!.Route);
    }

    void GoBack()
    {
        Driver.Screen.RunGuarded(() => Game.Frame!.OnBack());
        Driver.Settle();
    }

    [Fact]
    public void Classic_page_of_a_bought_player_lets_the_new_owner_use_the_academy()
    {
        UnlockMarket();
        SetLook(isClassic: true);
        WinOpenAuction();

        Driver.Tap("Academy");

        Driver.DontSee("Only the owner of this player can access this");
    }

    /// <summary>The manager came to the auction from the player's page, which opens again after the purchase.</summary>
    [Fact]
    public void Back_from_a_bought_player_does_not_lead_to_his_page_again()
    {
        UnlockMarket();
        Go(new ToFinances());
        var auction = FindQuietAuction();
        Go(new ToPlayer(auction.PlayerId));
        BuyPlayer(auction);

        GoBack();

        Assert.IsType<ToFinances>(Game.Page!.Route);
    }

    /// <summary>Bids on the auction's page, wins, and waits for the player's page.</summary>
    void BuyPlayer(Auction auction)
    {
        Go(new ToPlayerAuction(auction.PlayerId));
        PressBid();
        Driver.See("You lead");
        End(auction);
        Driver.See("He's yours!");
        Driver.WaitUntil(() => Game.Page is ModernPlayerController);
        ClosePopups();
    }

    [Fact]
    public void Auction_page_shows_the_players_salary()
    {
        UnlockMarket();
        var auction = FindQuietAuction();

        Go(new ToPlayerAuction(auction.PlayerId));

        int salary = Ratings.Salary(World.Cricketers[auction.PlayerId]);
        Driver.See($"salary {Format.Money(salary)}");
    }

    /// <summary>On other pages, a banner tells the manager that a rival has bid more.</summary>
    [Theory]
    [InlineData(false, "You lead"), InlineData(true, "Winning")]
    public void Open_auction_page_shows_a_higher_bid_without_a_banner(bool hasClassicLook, string lead)
    {
        UnlockMarket();
        SetLook(hasClassicLook);
        var (auction, rival) = MakeManagerLead();
        Go(new ToPlayerAuction(auction.PlayerId));
        Driver.See(lead);

        Bid(rival, auction);

        WaitForPush(() => Driver.Shows(NeedToBid));
        Driver.Settle();
        Assert.False(Driver.Shows(OutbidBanner));
    }

    /// <summary>
    /// The manager can let the assistant bid for them, up to a limit. The modern and the classic page both offer that.
    /// </summary>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void Proposed_limit_for_the_assistant_is_the_players_value(bool hasClassicLook)
    {
        UnlockMarket();
        SetLook(hasClassicLook);
        var auction = LetRivalLead();
        int worth = Ratings.Worth(World.Cricketers[auction.PlayerId], World.Now);
        ChangeWorld(() => World.Auctions.Edit(auction).Highest!.Amount = worth / 2);

        Go(new ToPlayerAuction(auction.PlayerId));
        OpenAutoBid();

        Assert.Equal(Format.Money(worth), Format.Money(ProposedLimit));
    }

    /// <summary>The manager can let the assistant bid for them, up to a limit.</summary>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void Limit_typed_for_the_assistant_is_kept_while_the_popup_is_closed(bool hasClassicLook)
    {
        UnlockMarket();
        SetLook(hasClassicLook);
        OpenAuctionLedByRival();
        OpenAutoBid();

        // typing replaces the proposed limit
        Driver.Type("1234567");
        CloseAutoBid();
        OpenAutoBid();

        Assert.Equal(1_234_567, ProposedLimit);
    }

    /// <summary>Usually, the page proposes the player's value, but others may already have bid more than that.</summary>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void Proposed_limit_for_the_assistant_is_at_least_the_next_bid(bool hasClassicLook)
    {
        UnlockMarket();
        SetLook(hasClassicLook);
        var auction = LetRivalLead();
        long playersValue = Ratings.Worth(World.Cricketers[auction.PlayerId], World.Now);
        ChangeWorld(() => World.Auctions.Edit(auction).Highest!.Amount = 2 * playersValue);

        Go(new ToPlayerAuction(auction.PlayerId));
        OpenAutoBid();

        Assert.Equal(auction.NextBid, ProposedLimit);
    }

    /// <summary>
    /// Lets the assistant bid, but not before the auction's last five minutes, so that rivals have little time to
    /// answer.
    /// </summary>
    void LetAssistantBidLater()
    {
        OpenAuctionLedByRival();
        OpenAutoBid();
        Driver.Type("500000000");
        Driver.Tap("Only in the last 5 minutes");
        PressBid("Let her bid");
        Driver.See("Vessi will bid later");
    }

    /// <summary>
    /// The manager can let the assistant bid for them, at once or only shortly before the auction ends.
    /// </summary>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void Auction_page_does_not_ask_for_a_bid_while_the_assistant_waits_for_the_last_minutes(bool hasClassicLook)
    {
        UnlockMarket();
        SetLook(hasClassicLook);

        LetAssistantBidLater();

        Driver.DontSee(NeedToBid);
    }

    /// <summary>With this option, the assistant waits for the last five minutes before she bids for the manager.</summary>
    [Theory]
    [InlineData(false, "You lead"), InlineData(true, "Winning")]
    public void Assistant_bids_at_once_when_the_option_to_wait_is_turned_off(bool hasClassicLook, string lead)
    {
        UnlockMarket();
        SetLook(hasClassicLook);
        LetAssistantBidLater();

        Driver.Tap("Auto-bid on"); // shows the options
        Driver.Tap("Only in the last 5 minutes");
        PressBid("Change");

        Driver.See(lead);
        Driver.See("Auto-bid on");
    }

    /// <summary>Opens an auction in which the assistant bids for the manager, and has just reached the limit.</summary>
    Auction OpenAuctionAtLimitOfAssistant()
    {
        var (auction, _) = MakeManagerLead();
        var order = new AutoBidOrder { MaxAmount = 2 * auction.NextBid };
        ChangeWorld(() => World.AutoBids.Begin(OwnClub, auction, order));
        Go(new ToPlayerAuction(auction.PlayerId));
        Driver.See("Auto-bid on");
        ChangeWorld(() => World.AutoBidOrders.Edit(order).MaxAmount = auction.Price);
        return auction;
    }

    /// <summary>The manager can let the assistant bid for them, up to a limit.</summary>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void Assistant_stops_bidding_once_the_manager_has_bid_more_than_the_limit(bool hasClassicLook)
    {
        UnlockMarket();
        SetLook(hasClassicLook);
        var auction = OpenAuctionAtLimitOfAssistant();

        PressBid("Raise");

        Driver.DontSee("Auto-bid on");
        Assert.False(ReadWorld(() => World.AutoBids.WillBidMore(OwnClub, auction)));
        Driver.Tap("Auto-bid");
        Driver.See("Busy, manager?"); // the assistant offers her help again
    }

    /// <summary>
    /// Leaves the club enough money for the next bid, and for the salaries of all its players and the new one.
    /// </summary>
    /// <param name="missing">An amount to subtract from that money.</param>
    void LeaveMoneyForBidAndSalaries(Auction auction, int missing) =>
        ChangeWorld(() =>
        {
            World.Clubs.Edit(OwnClub).Money = 0;
            // the club has lost its last match, so the budget includes no prize money
            var lostMatch = World.Matches.Edit(World.MatchesOf(OwnClub.Id)[0]);
            lostMatch.Status = MatchStatus.Ended;
            lostMatch.WinnerId = lostMatch.OpponentOf(OwnClub.Id);
            int newSalary = Ratings.Salary(World.Cricketers[auction.PlayerId]);
            long enoughMoney = auction.NextBid + newSalary - World.Budgets.MoneyAfterPayday(OwnClub);
            OwnClub.Money = enoughMoney - missing;
        });

    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void Bid_confirmation_warns_if_the_next_salaries_need_the_money(int missingMoney, bool hasWarning)
    {
        UnlockMarket();
        var auction = FindQuietAuction();
        LeaveMoneyForBidAndSalaries(auction, missingMoney);

        Go(new ToPlayerAuction(auction.PlayerId));
        Driver.Tap("Bid");

        Driver.See("Place a bid of");
        Assert.Equal(hasWarning, Driver.Shows("next salaries"));
    }

    /// <summary>The player is worth more, but the club couldn't pay that and its salaries.</summary>
    [Fact]
    public void Proposed_limit_for_the_assistant_leaves_enough_for_the_next_salaries()
    {
        UnlockMarket();
        var auction = FindQuietAuction();
        ChangeWorld(() => World.Auctions.Edit(auction).AskingPrice = ClubRules.MinAskingPrice);
        LeaveMoneyForBidAndSalaries(auction, missing: 0);

        Go(new ToPlayerAuction(auction.PlayerId));
        OpenAutoBid();

        Assert.Equal(auction.NextBid, ProposedLimit);
    }

    /// <summary>Makes the assistant explain the manager's next bid, as if it were their first.</summary>
    void MakeAssistantExplainNextBid()
    {
        const int LevelWithAdvice = 8;
        SetManagerLevel(LevelWithAdvice);
        Go(new ToHome());
        Driver.WaitUntil(() => Game.Manager.ManagerLevel == LevelWithAdvice);
        Game.Preferences.SetInt(MarketLessons.AfterBid.Key, 0);
    }

    /// <summary>Bids in another auction, which ends in some minutes.</summary>
    void PlaceBid(int minutesLeft)
    {
        var auction = FindQuietAuction();
        ChangeWorld(() => World.Auctions.Edit(auction).EndsAt = World.Clock.TimeAfter(minutesLeft * 60));
        Go(new ToPlayerAuction(auction.PlayerId));
        PressBid();
    }

    /// <summary>
    /// The assistant explains a manager's first bid, but not in the last five minutes of an auction, when there is no time.
    /// </summary>
    [Fact]
    public void No_bid_is_explained_after_a_first_one_in_the_last_minutes()
    {
        UnlockMarket();
        MakeAssistantExplainNextBid();

        PlaceBid(minutesLeft: 3);
        SeeShortConfirmation();

        PlaceBid(minutesLeft: 10);
        SeeShortConfirmation();
    }

    /// <summary>Waits for a message that disappears by itself, unlike the assistant's explanation.</summary>
    void SeeShortConfirmation()
    {
        Driver.See("Your bid has been placed!");
        Driver.DontSee("Your bid has been placed!");
    }

    /// <summary>The assistant explains that the manager can do other things until the auction ends.</summary>
    [Fact]
    public void Explanation_of_the_first_bid_ends_on_the_home_page()
    {
        UnlockMarket();
        MakeAssistantExplainNextBid();
        Go(new ToPlayerAuction(FindQuietAuction().PlayerId));

        PressBid();
        ReadExplanationOfBid();

        Assert.IsType<ToHome>(Game.Page!.Route);
    }

    /// <summary>
    /// After a manager's first bid, the assistant explains that they can leave the auction, and opens the home page. If a
    /// rival bids more meanwhile, they have to stay and bid again.
    /// </summary>
    [Fact]
    public void Explanation_of_the_first_bid_ends_at_the_auction_if_a_rival_has_bid_more()
    {
        var (auction, rival) = PlaceFirstBid();

        Bid(rival, auction);
        Driver.See(NeedToBid);
        ReadExplanationOfBid();

        Assert.True(Game.Page is PlayerAuctionController);
    }

    /// <summary>Outbids a rival, and waits until the assistant begins to explain the bid.</summary>
    (Auction Auction, Club Rival) PlaceFirstBid()
    {
        UnlockMarket();
        MakeAssistantExplainNextBid();
        var auction = OpenAuctionLedByRival();
        var rival = World.Clubs[auction.LeaderId];
        PressBid();
        Driver.See("our bid has been placed!");
        return (auction, rival);
    }

    void ReadExplanationOfBid()
    {
        Driver.See("our bid has been placed!");
        Driver.Tap("Press to continue", until: "In the meantime");
        Driver.Tap("Press to continue");
        Driver.Settle();
    }

    [Theory]
    [InlineData(false, "Bid", "Place a bid")]
    [InlineData(true, "Bid", "Place a bid")]
    [InlineData(false, "Auto-bid", "Let her bid")]
    [InlineData(true, "Auto-bid", "Let her bid")]
    public void Bid_dialog_closes_when_the_auction_has_ended(bool hasClassicLook, string button, string question)
    {
        UnlockMarket();
        SetLook(hasClassicLook);
        var auction = OpenAuctionLedByRival();
        Driver.Tap(button);
        Driver.See(question);

        End(auction);

        Driver.See("has gone to");
        Driver.DontSee(question);
    }

    /// <summary>The best players are only sold to experienced managers.</summary>
    [Fact]
    public void Disabled_bid_button_explains_which_level_a_star_requires()
    {
        JoinLeague();
        WaitForAuctions();
        OpenAuctionOfStar();
        var bidButton = Game.FindDeep<PlayerAuctionView>()!.Auction.BidButton;
        Assert.False(bidButton.Enabled);

        Driver.Tap(bidButton);

        Driver.See("You need to be level");
        Assert.False(Driver.Shows("Place a bid of"));
    }

    /// <summary>Opens the auction of a player who is too good for a new manager. Nobody has bid there yet.</summary>
    void OpenAuctionOfStar()
    {
        var star = World
            .Auctions.Where(auction => auction.Bids.Count == 0)
            .Select(auction => World.Cricketers[auction.PlayerId])
            .First(player => World.Market.IsClosedTo(OwnClub, player));
        Go(new ToPlayerAuction(star.Id));
        Driver.See("No bids yet");
    }

    [Fact]
    public void Outbid_manager_can_answer_without_leaving_the_current_page()
    {
        UnlockMarket();
        Go(new ToFinances());
        var (auction, rival) = MakeManagerLead();
        Bid(rival, auction);
        WaitForPush(() => Driver.Shows(OutbidBanner));
        Driver.Settle();

        Driver.Tap(OutbidBanner);
        Driver.See(NeedToBid); // the auction has opened above the page
        PressBid();
        Driver.See("You lead");
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => !Game.IsOccupied);

        Assert.IsType<FinancesController>(Game.Page);
        Assert.Equal(OwnClub.Id, auction.LeaderId);
    }

    /// <summary>Managers can let their assistants bid for them, up to a limit.</summary>
    [Fact]
    public void Manager_is_told_if_a_rivals_assistant_answers_the_bid_at_once()
    {
        UnlockMarket();
        var (auction, rival) = MakeManagerLead();
        // the rival's assistant takes the lead, and answers any further bid
        ChangeWorld(() => World.AutoBids.Begin(rival, auction, new() { MaxAmount = rival.Money }));
        Go(new ToPlayerAuction(auction.PlayerId));

        PressBid();

        Driver.See("you've already been outbid");
    }

    [Fact]
    public void Player_page_shows_at_once_that_his_club_is_selling_him()
    {
        UnlockMarket();
        var (player, club) = FindPlayerOfRival();
        Go(new ToPlayer(player.Id));
        Driver.See("Compare"); // a button on the page

        ChangeWorld(() => World.Market.Sell(club, player, ClubRules.MinAskingPrice, hours: 24));

        WaitForPush(() => Driver.Shows("To the auction"));
    }

    /// <summary>Returns a player whom another club could sell, but hasn't put up for auction yet.</summary>
    (Cricketer Player, Club Club) FindPlayerOfRival()
    {
        var rival = World.Clubs.First(club => club.Id != OwnClub.Id && World.SquadSizes.CanSparePlayer(club));
        return (World.PlayersOf(rival).First(player => World.Market.AuctionOf(player) == null), rival);
    }

    /// <summary>The button that sells a player leads to his auction afterwards.</summary>
    [Fact]
    public void Keyboard_focus_returns_to_the_auction_button_after_visiting_the_auction()
    {
        UnlockMarket();
        SellFirstPlayer(price: 500_000);
        Driver.See("Auction");
        Driver.Settle();

        PressAndWaitFor<PlayerAuctionController>(Key.Enter); // the button still has the focus after the sale
        PressAndWaitFor<ModernPlayerController>(Key.Escape);

        Assert.Same(Driver.Screen.FindDeep<ModernPlayerView>()!.SellButton, Driver.Screen.Focus.Node);
        Assert.True(Driver.Screen.Focus.IsFromKeyboard);
    }

    /// <summary>Presses a key that leads to another page, and waits for this page.</summary>
    void PressAndWaitFor<TPage>(Key key)
    {
        Driver.Press(key);
        Driver.WaitUntil(() => Game.Page is TPage);
        Driver.Settle();
    }

    /// <summary>Puts one of the club's players up for auction, from his page.</summary>
    Auction SellFirstPlayer(int price)
    {
        Go(new ToPlayer(OwnClub.PlayerIds[0]));
        Driver.Tap("Sell");
        Driver.See("Starting price");
        Driver.Type($"{price}");
        Driver.Tap("30 minutes");
        Driver.See("the agent takes 4% of the price.");
        Driver.Tap("Sell");
        Driver.Tap("Yes");
        Driver.WaitUntil(() => World.AuctionsOf[OwnClub.Id].Count == 1);
        return World.AuctionsOf[OwnClub.Id].Single();
    }

    /// <summary>
    /// Players are sold through an agent, who keeps four percent of the price. The modern page then leads to the auction,
    /// and the classic one shows its bids.
    /// </summary>
    [Theory]
    [InlineData(false, "Auction")]
    [InlineData(true, "No bids yet")]
    public void Manager_puts_a_player_up_for_auction(bool hasClassicLook, string textAfterSale)
    {
        UnlockMarket();
        SetLook(hasClassicLook);

        var auction = SellFirstPlayer(price: 500_000);

        Driver.See(textAfterSale);
        Assert.Equal(500_000, auction.Price);
        Assert.Equal(4, auction.Fee);
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void Manager_sees_that_a_player_for_sale_has_a_buyer(bool hasClassicLook)
    {
        UnlockMarket();
        SetLook(hasClassicLook);
        var auction = SellFirstPlayer(price: 500_000);
        Go(new ToPlayerAuction(auction.PlayerId));
        var buyer = World.Clubs.First(club => World.Market.WhyNotBid(club, auction) == "");

        Bid(buyer, auction);

        Driver.See("He has a buyer");
    }

    /// <summary>The seller reads how often his player has been viewed.</summary>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void Returning_to_an_open_auction_page_does_not_count_as_another_view(bool hasClassicLook)
    {
        UnlockMarket();
        SetLook(hasClassicLook);
        var auction = FindQuietAuction();
        Go(new ToPlayerAuction(auction.PlayerId));
        Driver.See("Viewed 1 time");

        Go(new ToSquad());
        Driver.Settle();
        Game.Frame!.OnBack();
        Driver.Settle();

        Assert.Equal(1, auction.Views);
    }

    [Fact]
    public void Classic_auction_page_stays_readable_if_it_cannot_be_refreshed()
    {
        UnlockMarket();
        SetLook(isClassic: true);
        Go(new ToPlayerAuction(FindQuietAuction().PlayerId));
        Driver.See("No bids yet");
        Driver.Settle();

        StopServer();
        Driver.Screen.RunGuarded(() => Game.Server.Receive(Rooms.OfManager(Manager.Id), new())); // refreshes the page
        Driver.Settle();

        Assert.True(Driver.Shows("No bids yet"));
    }

    [Fact]
    public void Player_who_is_for_sale_cannot_be_fired()
    {
        UnlockMarket();
        SellFirstPlayer(price: 500_000);

        Driver.Tap("Contract");

        Driver.See("Share");
        Assert.False(Driver.Shows("Fire"));
    }
}
