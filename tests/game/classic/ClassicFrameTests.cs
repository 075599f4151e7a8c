using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the frame of the classic pages, with its header and its menus.</summary>
public sealed class ClassicFrameTests : ClubTests
{
    /// <summary>Switches between the classic and the modern pages, with the toggle in the settings.</summary>
    void ToggleClassicPages()
    {
        Go(new ToSettings(OpenGameTab: true));
        Driver.Tap("Classic pages");
        Driver.WaitUntil(() => Game.Page!.Route is ToSettings);
        Driver.See("Classic pages");
    }

    /// <summary>Replaces the modern pages by the classic ones, which have a different design and a side menu.</summary>
    void TurnOnClassicPages() => ToggleClassicPages();

    /// <summary>Presses "Back", and checks that it leads home, where there is no way back.</summary>
    void GoBackHome()
    {
        Driver.Tap(Game.FindDeep("BackButton")!);
        Driver.WaitUntil(() => Game.Page!.Route is ToHome);
        Assert.False(Game.Frame!.OnBack());
    }

    /// <summary>The toggle replaces the whole frame with its history of pages.</summary>
    [Fact]
    public void Toggling_classic_pages_stays_in_the_settings_and_back_leads_home()
    {
        ToggleClassicPages();
        Assert.IsType<ClassicFrameController>(Game.Frame);
        GoBackHome();

        ToggleClassicPages();
        Assert.IsType<ModernFrameController>(Game.Frame);
        GoBackHome();
    }

    /// <summary>Most pages have a menu at the bottom, which leads home. The gym has buttons of its own there.</summary>
    [Fact]
    public void Classic_header_has_a_home_button_where_a_page_replaces_the_menu()
    {
        TurnOnClassicPages();
        var homeButton = Driver.Screen.FindDeep<ClassicHeader>()!.Home;
        Assert.False(homeButton.IsVisible);

        Go(new ToGym());
        Driver.Settle();
        Driver.WaitUntil(() => homeButton.IsVisible);

        Driver.Tap(homeButton);

        Driver.WaitUntil(() => Game.Page!.Route is ToHome);
    }

    [Fact]
    public void Keyboard_focus_stays_on_the_classic_pages_toggle()
    {
        TurnOnClassicPages();
        Driver.Settle();

        Driver.Press(Key.Space);

        Driver.WaitUntil(() => Game.Frame is ModernFrameController);
    }

    /// <summary>The second click mustn't close the side menu again, or open one of its pages.</summary>
    [Fact]
    public void Double_click_on_the_menu_button_only_opens_the_side_menu()
    {
        TurnOnClassicPages();
        Go(new ToHome());
        Driver.Settle();
        var menuButton = Game.FindDeep("DrawerButton")!;

        for (int i = 0; i < 2; i++)
        {
            Driver.Tap(menuButton);
            Driver.Wait(.12);
        }
        Driver.Settle();

        Assert.True(Game.Frame!.IsMenuOpen);
        Assert.IsType<ToHome>(Game.Page!.Route);
    }

    [Fact]
    public void Every_menu_tile_opens_a_page_or_names_its_unlock_level()
    {
        TurnOnClassicPages();

        AssertTilesWork("Club", unlockLevel: 7);
        AssertTilesWork("Players", unlockLevel: 7);
        AssertTilesWork("Play", unlockLevel: 10);
    }

    /// <summary>Presses one of the locked tiles of a menu, and all others.</summary>
    /// <param name="unlockLevel">The manager level that unlocks one of the tiles.</param>
    void AssertTilesWork(string menu, int unlockLevel)
    {
        Driver.Tap(menu);
        Driver.See($"Level {unlockLevel}");
        Driver.Tap(FindMenu()!.Tiles.First(tile => tile.LockedUntilLevel == unlockLevel));
        Driver.See($"Unlocks at manager level {unlockLevel}");
        Driver.Tap("Close");

        var unlockedTiles = FindMenu()!.Tiles.Where(tile => tile is { Active: true, LockedUntilLevel: null });
        string[] names = [.. unlockedTiles.Select(tile => tile.Name)];
        Assert.NotEmpty(names);
        foreach (string name in names)
        {
            if (FindMenu() == null)
                Driver.Tap(menu);
            Driver.Tap(name);
            Driver.WaitUntil(() => Game.Page!.Route is not ToHome);
            Go(new ToHome());
            Driver.Settle();
        }

        ClassicMenuView? FindMenu() => Driver.Screen.FindDeep<ClassicMenuView>();
    }

    /// <summary>From manager level 2, there are several kinds of match to choose from.</summary>
    [Fact]
    public void Match_button_of_the_classic_home_page_asks_which_kind_of_match_to_play()
    {
        SetManagerLevel(2);
        TurnOnClassicPages();
        Go(new ToHome());

        Driver.Tap("Find a match");

        Driver.See("Play a match"); // the title of the list of kinds
    }

    /// <summary>
    /// When a club has joined a league, the classic home page explains how to prepare for matches, and a hand points at
    /// the first step.
    /// </summary>
    [Fact]
    public void New_manager_is_led_to_training()
    {
        TurnOnClassicPages();
        JoinLeague();

        ReadExplanation("You are learning fast");
        ReadExplanation("Let's start preparing!");
        TapWhereHandPoints();

        Driver.WaitUntil(() => Game.Page!.Route is ToTraining);
    }

    void ReadExplanation(string text)
    {
        Driver.See(text);
        Driver.Settle();
        Driver.Tap(text);
    }

    void TapWhereHandPoints()
    {
        Driver.WaitUntil(() => FindHand() != null);
        Driver.Tap(FindHand()!.Target);

        HandPointer? FindHand() => Driver.Screen.FindDeep<HandPointer>(hand => hand.IsPointing);
    }

    [Fact]
    public void Scoreboard_on_the_classic_home_page_opens_the_match()
    {
        JoinLeague();
        Game.SeenHints.Add(ClassicLessons.Preparation("", "").Key);
        TurnOnClassicPages();
        Go(new ToHome());

        Driver.Tap("League match", () => Game.Page!.Route is ToMatch);
    }

    [Fact]
    public void Classic_shop_sells_kits()
    {
        TurnOnClassicPages();
        Go(new ToShop());

        Driver.Tap("Pioneer kit");
        Driver.Tap("Free");
        Driver.Tap("Press to continue");

        Driver.WaitUntil(() => World.CoachCards.CardsOf(Manager).Count > 0);
    }

    [Fact]
    public void Classic_shop_opens_the_modern_one_for_Glintcoins()
    {
        TurnOnClassicPages();
        Go(new ToShop());
        Driver.See("Pioneer kit");

        Go(new ToShop(ScrollToSection: ToShop.Glintcoins));
        Driver.WaitUntil(() => Game.Page is ShopController);

        Game.Frame!.OnBack();
        Assert.IsType<ClassicShopController>(Game.Page);
    }
}
