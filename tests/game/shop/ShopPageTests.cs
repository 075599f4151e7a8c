using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests what managers buy and open in the shop, when the shop opens by itself, and the bookmarks.</summary>
public sealed class ShopPageTests : ClubTests
{
    ShopView Shop => Game.FindDeep<ShopView>()!;

    void EarnGlintcoins(int glintcoins) =>
        ChangeWorld(() => World.Bank.PayGlintcoins(World.Managers.Edit(Manager), glintcoins, "A present"));

    /// <summary>Raises the manager to the level from which the shop has daily kits and other offers.</summary>
    void UnlockOffers() => SetManagerLevel(SpecialOffers.MinLevel);

    /// <summary>Turns over all cards of the kit that is being opened.</summary>
    void TurnOverCards() =>
        Driver.WaitUntil(() =>
        {
            Driver.Press(Key.Space);
            return Driver.Shows("All yours!");
        });

    /// <summary>Power-ups are small kits with a reward. The shop sells them in packs.</summary>
    [Fact]
    public void Power_up_purchase_asks_for_confirmation()
    {
        EarnGlintcoins(10);
        WaitForHome();
        int oldCount = World.PowerUps.HeldBy(Manager);
        Go(new ToShop(OpensPowerUpPacks: true));

        Driver.Tap("5 power-ups");
        Driver.See("This will cost");
        Assert.Equal(oldCount, World.PowerUps.HeldBy(Manager));

        Driver.Tap("Yes");
        Driver.See("Purchase successful. Claim now!");
        Assert.Equal(oldCount + 5, World.PowerUps.HeldBy(Manager));
    }

    /// <summary>Managers can't know whether the server has carried out what they have asked for.</summary>
    [Fact]
    public void Purchase_whose_response_was_lost_can_be_tried_again_without_paying_twice()
    {
        EarnGlintcoins(100);
        WaitForHome();
        int oldCount = World.PowerUps.HeldBy(Manager);
        using (LoseResponsesTo(ApiHelper.BuyPowerUps(5)))
        {
            BuyPowerUps(5);
            Driver.See("Something went wrong");
            Assert.Equal(oldCount + 5, World.PowerUps.HeldBy(Manager));
            BuyPowerUps(10);
            Driver.WaitUntil(() => World.PowerUps.HeldBy(Manager) == oldCount + 15);
        }
        Game.Device.Identity.GameServer = Server.Url;

        BuyPowerUps(5);
        Driver.See("Purchase successful. Claim now!");
        Assert.Equal(oldCount + 15, World.PowerUps.HeldBy(Manager));

        BuyPowerUps(5);
        Driver.WaitUntil(() => World.PowerUps.HeldBy(Manager) == oldCount + 20);
    }

    void BuyPowerUps(int count)
    {
        Go(new ToShop(OpensPowerUpPacks: true));
        Driver.Tap($"{count} power-ups");
        Driver.Tap("Yes");
    }

    [Fact]
    public void Power_up_pack_that_is_too_expensive_leads_to_more_Glintcoins()
    {
        const int GlintcoinsTab = 1;
        WaitForHome();
        Go(new ToShop(OpensPowerUpPacks: true));

        Driver.Tap("10 power-ups");

        Driver.WaitUntil(() => Shop.Tabs.SelectedIndex == GlintcoinsTab);
    }

    [Fact]
    public void Home_lists_the_free_daily_kit_until_it_is_opened()
    {
        UnlockOffers();
        Go(new ToHome());
        Driver.WaitUntil(IsKitListed);

        Go(new ToShop());
        ClosePopups();
        Driver.See("Today's kit");
        OpenDailyKit();

        Go(new ToHome());
        Driver.WaitUntil(() => !IsKitListed());
    }

    bool IsKitListed() => Game.Home.Data!.Tasks.Exists(task => task.Title.StartsWith("Today's free kit"));

    void OpenDailyKit()
    {
        Shop.DailyKit.OpenButton.Press();
        Driver.WaitUntil(() => !World.DailyKits.IsWaiting(Manager));
    }

    /// <summary>Looks at the contents of the kit that is being opened, and returns to the shop.</summary>
    void CollectContents()
    {
        TurnOverCards();
        Driver.Tap("Great!");
    }

    /// <summary>The shop has a free kit each day. Until it is opened, the manager's tasks include it.</summary>
    [Fact]
    public void Task_to_open_the_daily_kit_leads_to_the_shop()
    {
        UnlockOffers();
        OpenTasks();

        Driver.Tap("Today's free kit");

        Driver.WaitUntil(() => Game.Page?.Route is ToShop);
        Driver.See("Today's kit");
    }

    /// <summary>Opens the list of tasks, which the game loads together with the home page.</summary>
    void OpenTasks()
    {
        Go(new ToHome());
        Driver.WaitUntil(IsKitListed);
        ClosePopups();
        Go(new ToTasks());
        // closes the assistant's explanation of the page
        Driver.Tap("Your to-do list shows", until: "Today's free kit");
        Driver.Settle();
    }

    [Fact]
    public void Task_beside_the_shop_disappears_once_the_daily_kit_is_opened()
    {
        UnlockOffers();
        OpenShopInWideWindow();
        Driver.WaitUntil(IsKitListedBesideShop);

        OpenDailyKit();
        CollectContents();

        Driver.WaitUntil(() => !IsKitListedBesideShop());
    }

    /// <summary>Opens the shop in a window that is wide enough to show the manager's tasks beside it.</summary>
    void OpenShopInWideWindow()
    {
        Driver.Screen.SideMargin = 300;
        Go(new ToShop());
        Driver.WaitUntil(() => Game.FindDeep<OverviewPanel>() != null);
        ClosePopups();
        Driver.See("Today's kit");
    }

    bool IsKitListedBesideShop() =>
        Game.FindDeep<OverviewPanel>()!.Tasks.Lines.Any(line => line.Active && line.Task.Type == TaskKind.FreeKit);

    /// <summary>New managers have enough to discover, so the shop waits.</summary>
    [Fact]
    public void Shop_does_not_open_automatically_on_the_first_day()
    {
        JoinLeague();
        UnlockOffers();

        RestartGame();

        Assert.False(DoesShopOpenByItself());
    }

    [Fact]
    public void Shop_opens_automatically_once_a_day()
    {
        StartDayWithOffers();
        Assert.True(DoesShopOpenByItself());

        RestartGame(); // on the same day
        Assert.False(DoesShopOpenByItself());
    }

    /// <summary>Makes the game believe that the club was founded long ago.</summary>
    void SkipFirstDay() => Game.Preferences.ClubFoundedAt = 1;

    /// <summary>The shop opens by itself on the home page, once a day, unless the manager goes elsewhere first.</summary>
    [Fact]
    public void Shop_does_not_open_automatically_after_the_manager_has_opened_another_page()
    {
        StartDayWithOffers();
        WaitForHome();

        Go(new ToStadium());
        Driver.Settle();
        Go(new ToHome());

        Assert.False(DoesShopOpenByItself());
    }

    /// <summary>Starts the game on a day on which the shop opens by itself.</summary>
    void StartDayWithOffers()
    {
        JoinLeague();
        UnlockOffers();
        SkipFirstDay();
        RestartGame();
    }

    /// <summary>On other days, a popup shows the manager a new special offer on the home page.</summary>
    [Fact]
    public void New_special_offer_does_not_pop_up_if_the_shop_has_already_opened_by_itself()
    {
        StartDayWithOffers();
        Assert.True(DoesShopOpenByItself());

        EarnSpecialOffer();
        Driver.Wait(5);

        Assert.False(Driver.Shows("Today's offers")); // the title of the popup
    }

    /// <summary>Adds ten wins, after which the shop makes a special offer, and waits for the game's praise.</summary>
    void EarnSpecialOffer()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).FiveOvers.Wins = 10);
        Go(new ToHome());
        Driver.See("Well done!");
    }

    /// <summary>Waits until the home page has loaded, and closes everything that covers it.</summary>
    void WaitForHome()
    {
        Driver.WaitUntil(() => Game.Home.Data != null && Game.Frame != null);
        ClosePopups();
    }

    /// <summary>Waits on the home page, and returns whether the shop opens.</summary>
    bool DoesShopOpenByItself()
    {
        const int MaxSeconds = 20;
        WaitForHome();
        for (int seconds = 0; seconds < MaxSeconds && Game.FindDeep<ShopView>() == null; seconds++)
        {
            Driver.Wait(1);
            // lets time pass in the world too, because the shop waits for a few seconds if a match has just begun
            AdvanceWorld(TimeSpan.FromSeconds(1));
            if (Game.IsOccupied)
                ClosePopups();
        }
        return Game.FindDeep<ShopView>() != null;
    }

    /// <summary>The shop offers the free kit once a day, when the manager is happy about some good news.</summary>
    [Fact]
    public void Shop_opens_after_a_won_auction_if_a_free_kit_is_waiting()
    {
        WinAuction();

        Driver.Tap("Welcome him"); // closes the popup with the bought player

        Driver.WaitUntil(() => Game.FindDeep<ShopView>() != null);
    }

    /// <summary>A tap at that moment is meant for the home page.</summary>
    [Fact]
    public void Tap_while_the_shop_opens_by_itself_presses_nothing()
    {
        WinAuction();
        Driver.Tap("Welcome him");
        Driver.WaitUntil(() => Game.FindDeep<ShopView>() != null);

        TapMiddleTab();
        Assert.Equal(0, Shop.Tabs.SelectedIndex);

        Driver.Settle();
        TapMiddleTab();
        Assert.Equal(1, Shop.Tabs.SelectedIndex);
    }

    void TapMiddleTab() => Driver.Tap(Shop.Tabs);

    /// <summary>Shows the popup about a won auction on the home page, while a free kit is waiting in the shop.</summary>
    void WinAuction()
    {
        JoinLeague();
        UnlockOffers();
        SkipFirstDay();
        ChangeWorld(() => World.Popups.Add(Manager, PopupKind.AuctionWon, OwnClub.PlayerIds[0]));
        Go(new ToHome());
    }

    /// <summary>The shop has tabs for kits, Glintcoins and the membership.</summary>
    [Theory]
    [InlineData("", 0)]
    [InlineData(ToShop.Glintcoins, 1)]
    [InlineData(ToShop.Membership, 2)]
    public void Shop_opens_at_the_requested_section(string section, int expectedTab)
    {
        const string ServersNameForShop = "OneStopShopPopup";
        var arguments = new PageArguments { StringValues = [new() { Key = "scroll_to_section", Value = section }] };

        Driver.Screen.RunGuarded(() => Game.Go(ServersNameForShop, arguments));

        Driver.WaitUntil(() => Game.FindDeep<ShopView>()?.Tabs.SelectedIndex == expectedTab);
    }

    [Fact]
    public void Youth_player_is_bought_only_after_confirmation()
    {
        EarnGlintcoins(50);
        Go(new ToShop());
        int oldCount = OwnClub.PlayerIds.Count;

        Driver.Tap("Youth player", until: "Confirm your purchase");
        Assert.Equal(oldCount, OwnClub.PlayerIds.Count);

        Driver.Tap("Yes", until: "New talent!");
        Assert.Equal(oldCount + 1, OwnClub.PlayerIds.Count);
    }

    [Fact]
    public void Bought_youth_player_is_as_good_as_promised()
    {
        EarnGlintcoins(50);
        Go(new ToShop());
        var offer = World.Shop.CreatePage(Manager).YouthOffer;
        Assert.True(offer.MinWorth > 0);

        Driver.Tap("Youth player", until: "Confirm your purchase");
        Driver.Tap("Yes", until: "New talent!");

        var newPlayer = World.Cricketers[OwnClub.PlayerIds[^1]];
        Assert.True(Ratings.Best(newPlayer) >= offer.MinStars);
        Assert.True(Ratings.Worth(newPlayer, World.Now) >= offer.MinWorth);
    }

    [Fact]
    public void Youth_player_cannot_be_bought_while_the_squad_is_full()
    {
        const int YouthAgeInDays = 18 * Player.DaysAYear;
        EarnGlintcoins(50);
        ChangeWorld(() =>
        {
            while (!World.SquadSizes.IsFull(OwnClub))
                World.Squads.AddYouth(World.Clubs.Edit(OwnClub), stars: 1, days: YouthAgeInDays);
        });
        Go(new ToShop());

        Driver.Tap("Youth player", until: "Your squad is full");

        Assert.False(Driver.Shows("Confirm your purchase"));
    }

    /// <summary>The first coach kit of each day is free. The next one costs two Glintcoins.</summary>
    [Fact]
    public void Coach_kit_shows_its_price_even_if_the_shop_reloads_before_the_free_one_is_opened()
    {
        WaitForHome();
        Go(new ToShop());
        LookAtCoachKit();
        ReloadOffers();

        Driver.Tap("Free");
        CollectContents();

        Driver.WaitUntil(() => Shop.CoachKits[0].Price.Text == "2");
    }

    /// <summary>Opens the popup that tells what the cheapest coach kit contains.</summary>
    void LookAtCoachKit() => Driver.Tap("Pioneer kit", until: "a better card");

    /// <summary>Earns Glintcoins, and waits until the shop has replaced its offers.</summary>
    void ReloadOffers()
    {
        var oldKit = Shop.CoachKits[0];
        EarnGlintcoins(10);
        Driver.WaitUntil(() => Shop.CoachKits[0] != oldKit);
    }

    [Fact]
    public void Coach_kit_opened_from_the_coachs_page_leads_back_there()
    {
        WaitForHome();
        Go(new ToPersonalCoach());
        Go(new ToShop(ToShop.CoachReferral)); // as the coach's page does

        Driver.Tap("Pioneer kit"); // the cheapest coach kit
        Driver.Tap("Free");
        CollectContents();

        Driver.WaitUntil(() => Game.Page is { Route: ToPersonalCoach });
    }

    [Fact]
    public void Daily_kit_leads_to_the_scout_who_uses_its_contents()
    {
        const int FirstLevelWithScout = 5;
        SetManagerLevel(FirstLevelWithScout);
        WaitForHome();
        Go(new ToShop());

        Driver.Tap("Today's kit");
        TurnOverCards();
        Driver.Tap("To your scout");

        Driver.WaitUntil(() => Game.Page is { Route: ToScout });
    }

    [Fact]
    public void Shop_opens_one_power_up_at_a_time_if_there_are_few()
    {
        SetPowerUps(2);
        Go(new ToShop());
        Driver.See("to open");

        Shop.PowerUps.OpenButton.Press();
        TurnOverCards();

        Assert.Equal(1, World.PowerUps.HeldBy(Manager));
    }

    [Fact]
    public void Many_power_ups_are_opened_on_their_own_page()
    {
        SetPowerUps(ToPowerUps.MinForMany);
        Go(new ToShop());
        Driver.WaitUntil(() => Game.Manager.PowerUpsLeft == ToPowerUps.MinForMany);
        Driver.See("to open");

        Shop.PowerUps.OpenButton.Press();

        Driver.See($"Open {ToPowerUps.MinForMany}");
    }

    void SetPowerUps(int number) =>
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).PowerUps.Ends.Clear();
            for (int i = 0; i < number; i++)
                World.PowerUps.Give(Manager);
        });

    /// <summary>Opens the page of the manager's power-ups without the assistant's explanations.</summary>
    PowerUpsView OpenPowerUpsPage()
    {
        string[] hints =
        [
            "gacha_page_first_visit_vessi_shown",
            "first_scout_points_vessi_shown",
            "first_rewards_vessi_shown",
        ];
        foreach (string hint in hints)
            Game.Preferences.SetInt(hint, 1);
        Go(new ToPowerUps());
        Driver.See("Open one");
        return Game.FindDeep<PowerUpsView>()!;
    }

    [Fact]
    public void Second_power_up_cannot_be_opened_before_the_first_has_been_shown()
    {
        SetPowerUps(3);
        var page = OpenPowerUpsPage();
        page.OpenOneButton.Press();
        Driver.WaitUntil(() => World.PowerUps.HeldBy(Manager) == 2);

        page.OpenOneButton.Press();
        Driver.See("You found");
        Driver.WaitUntil(() => !page.OpenOneButton.Locked);

        Assert.Equal(2, World.PowerUps.HeldBy(Manager));
    }

    /// <summary>Power-ups can be opened only for a limited time.</summary>
    [Fact]
    public void Power_up_that_has_expired_meanwhile_cannot_be_opened()
    {
        SetPowerUps(1);
        var page = OpenPowerUpsPage();

        SetPowerUps(0);
        page.OpenOneButton.Press();

        Driver.See("Get more");
    }

    /// <summary>The page offers more power-ups only to newcomers, who haven't qualified for a league yet.</summary>
    [Fact]
    public void Power_up_packs_are_not_offered_to_managers_who_have_a_league()
    {
        var driver = new ScreenDriver(CreatePowerUpsPage(hasLeague: true));

        driver.See("More soon");
        driver.DontSee("Get more");
    }

    /// <summary>Creates the page of a manager who has no power-ups.</summary>
    static GamePage CreatePowerUpsPage(bool hasLeague) =>
        new(new ToPowerUps(), (ApiHelper.GetPowerUpOverview(), new()))
        {
            Manager = new() { UserId = 3, LeagueQualificationPending = !hasLeague },
            SeenHints = ["first_visit_to_gacha_page"], // the first visit would be reported to the server
        };

    static GamePage CreateShopPage(ShopPage offers, params CannedAnswer[] otherResponses) =>
        new(
            new ToShop(),
            [
                (ApiHelper.GetShopOffers(), offers),
                (ApiHelper.GetGlintcoinsPage(), SampleShop.Account),
                (ApiHelper.LogPurchaseEventOnServer("", "", ""), new()),
                .. otherResponses,
            ]
        );

    /// <summary>The shop loads its offers again when the next free power-up is due, here after five seconds.</summary>
    [Fact]
    public void Open_shop_offers_the_next_daily_kit_when_it_is_due()
    {
        var offers = SampleShop.AfterDailyKit;
        offers.SecondsUntilPowerUp = 5;
        var driver = new ScreenDriver(CreateShopPage(offers));
        driver.See("Sold out");
        Assert.False(driver.Shows("Today's kit"));

        offers.CanCollectDailyKit = true;

        driver.See("Today's kit");
    }

    static GamePage CreateBookmarksPage(CannedAnswer bookmarks, params CannedAnswer[] otherResponses) =>
        new(new ToBookmarks(), [bookmarks, .. otherResponses]) { Manager = SampleShop.CreateMember(days: 40) };

    [Fact]
    public void Bookmarked_match_is_shown_as_live_until_it_ends()
    {
        var match = new Core.Bookmark
        {
            ItemType = "Match",
            ItemId = 7,
            HasMatchStarted = true,
        };
        var page = CreateBookmarksPage((ApiHelper.GetBookmarks(""), new BookmarksData { Bookmarks = [match] }));
        var driver = new ScreenDriver(page);
        driver.See("Live now");

        match.HasMatchStarted = false;
        match.Details = "York won";
        page.Game.Server.Receive(Rooms.OfMatch(match.ItemId), new() { HasEnded = true });

        driver.See("York won");
    }

    [Fact]
    public void Bookmarked_club_leads_to_its_page()
    {
        const int ClubId = 7;
        var club = new Core.Bookmark
        {
            ItemType = "Team",
            TeamId = ClubId,
            Name = "Ann",
            Details = "York Yaks",
        };
        var page = CreateBookmarksPage(
            (ApiHelper.GetBookmarks(""), new BookmarksData { Bookmarks = [club] }),
            (ApiHelper.GetTeamPage(ClubId), new TeamPage())
        );
        var driver = new ScreenDriver(page);

        driver.Tap("York Yaks", until: () => page.Game.Page?.Route is ToTeam { Id: ClubId });
    }

    [Fact]
    public void Power_up_packs_count_down_to_the_next_free_power_up()
    {
        var offers = SampleShop.AfterDailyKit;
        offers.SecondsUntilPowerUp = 2 * 3600;
        var page = CreateShopPage(offers);
        page.Manager = SampleShop.Newcomer; // only newcomers are offered these packs
        var driver = new ScreenDriver(page);
        driver.See("Sold out"); // the shop has loaded its offers

        driver.Wait(90);
        driver.Screen.FindDeep<ShopView>()!.PowerUps.More.Press();

        driver.See("1:58:"); // two hours less 90 seconds
    }

    /// <summary>While the game is occupied, nothing leads to another page.</summary>
    [Fact]
    public void Shop_cannot_be_left_while_a_kit_is_being_opened()
    {
        shopPage = CreateShopPage(SampleShop.Opened, OpeningOfDailyKit);
        var driver = new ScreenDriver(shopPage);

        driver.Tap("Today's kit");
        driver.Settle();

        Assert.True(wasOccupiedDuringOpening);
    }

    GamePage shopPage = null!;
    bool wasOccupiedDuringOpening;

    /// <summary>The server's response to the request that opens the kit.</summary>
    CannedAnswer OpeningOfDailyKit => new(ApiHelper.CollectDailyKit().Path, _ =>
        {
            wasOccupiedDuringOpening = shopPage.Game.IsOccupied;
            return new DailyKitRewards();
        });
}
