using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class ClassicFrameTests : ClubTests
{
    /// <summary>Switches between the classic and the modern pages, with the toggle in the settings.</summary>
    void ToggleClassicPages()
    {
        Go(new ToSettings(OpenGameTab: true));
        Driver.Tap("Classic pages");
        Driver.WaitUntil(() => Game.Frame!.Content!.Route is ToSettings);
        Driver.See("Classic pages");
    }

    [Fact]
    public void Toggling_classic_pages_stays_in_the_settings_and_back_leads_home()
    {
        foreach (var frame in new[] { typeof(ClassicFrameController), typeof(ModernFrameController) })
        {
            ToggleClassicPages();
            Assert.IsType(frame, Game.Frame);
            Driver.Tap(Game.FindDeep("BackButton")!);
            Driver.WaitUntil(() => Game.Frame!.Content!.Route is ToHome);
            Assert.False(Game.Frame!.OnBack());
        }
    }

    [Fact]
    public void Classic_header_has_a_home_button_where_a_page_replaces_the_menu()
    {
        ToggleClassicPages();
        Go(new ToSquadUpdate());
        Go(new ToGym());
        Driver.Wait(1);
        var home = Driver.Screen.FindDeep<ClassicHeader>()!.Home;
        Driver.WaitUntil(() => home.IsVisible);
        Driver.Tap(home);
        Driver.WaitUntil(() => Game.Frame!.Content!.Route is ToHome);
    }

    [Fact]
    public void Classic_header_omits_the_part_of_a_note_that_does_not_fit()
    {
        var header = new ClassicHeader { Title = "Line-up", Subtitle = "League match · Home ground" };
        var driver = new ScreenDriver(new Column { Children = [header] });
        driver.See("League match · Home ground");
        header.Subtitle = "League match · The Mymensingh Kabalis Memorial Cricket Ground by the River";
        driver.See("League match");
        driver.DontSee("·");
    }

    [Fact]
    public void Keyboard_focus_stays_on_the_classic_pages_toggle()
    {
        ToggleClassicPages();
        Driver.Wait(1);
        Driver.Press(Key.Space);
        Driver.WaitUntil(() => Game.Frame is ModernFrameController);
    }

    [Fact]
    public void Double_click_on_the_menu_button_only_opens_the_side_menu()
    {
        ToggleClassicPages();
        Go(new ToHome());
        Driver.Wait(1);
        var button = Game.FindDeep("DrawerButton")!;
        for (int i = 0; i < 2; i++)
        {
            Driver.Tap(button);
            Driver.Wait(.12);
        }
        Driver.Wait(1);
        Assert.True(Game.Frame is { IsMenuOpen: true, Content.Route: ToHome });
    }

    [Fact]
    public void Every_menu_tile_opens_a_page_or_names_its_unlock_level()
    {
        ToggleClassicPages();
        foreach (var (menu, levels) in new[] { ("Club", 7), ("Players", 7), ("Play", 10) })
        {
            Driver.Tap(menu);
            Driver.See($"Level {levels}");
            Driver.Tap(Driver.Screen.FindDeep<ClassicMenuView>()!.Tiles.First(tile => tile.LockedUntilLevel == levels));
            Driver.See($"Unlocks at manager level {levels}");
            Driver.Tap("Close");
            var open = Driver
                .Screen.FindDeep<ClassicMenuView>()!
                .Tiles.Where(tile => tile is { Active: true, LockedUntilLevel: null });
            foreach (string tile in open.Select(tile => tile.Name).ToArray())
            {
                if (Driver.Screen.FindDeep<ClassicMenuView>() == null)
                    Driver.Tap(menu);
                Driver.Tap(tile);
                Driver.WaitUntil(() => Game.Frame!.Content!.Route is not ToHome);
                Go(new ToHome());
                Driver.Wait(.5);
            }
        }
    }

    [Fact]
    public void Find_match_offers_every_kind_of_match_that_can_be_played()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(2));
        ToggleClassicPages();
        Driver.Screen.RunGuarded(Game.Frame!.FindMatch);
        Driver.See("Play a match");
    }

    [Fact]
    public void New_manager_is_led_to_training_and_the_scoreboard_opens_the_match()
    {
        ToggleClassicPages();
        JoinLeague();
        foreach (string words in (string[])["You are learning fast", "Let's start preparing!"])
        {
            Driver.See(words);
            Driver.Wait(1);
            Driver.Tap(words);
        }
        Driver.WaitUntil(() => Driver.Screen.FindDeep<HandPointer>(hand => hand.IsPointing) != null);
        Driver.Tap(Driver.Screen.FindDeep<HandPointer>()!.Target);
        Driver.WaitUntil(() => Game.Frame!.Content!.Route is ToTraining);
        Go(new ToHome());
        Driver.WaitUntil(() => Game.Frame!.Content!.Route is ToHome);
        Driver.Tap("League match", () => Game.Frame!.Content!.Route is ToMatch);
    }

    [Fact]
    public void Classic_shop_sells_kits_and_opens_the_modern_shop_for_Glintcoins()
    {
        ToggleClassicPages();
        ChangeWorld(() => World.Managers.Edit(Manager).Glintcoins = 0);
        Go(new ToShop());
        Driver.Tap("Pioneer kit");
        Driver.Tap("Free");
        Driver.Tap("Press to continue");
        Driver.WaitUntil(() => World.CoachCards.CardsOf(Manager).Count > 0);
        ClosePopups();
        Go(new ToShop("", ToShop.Glintcoins));
        Driver.WaitUntil(() => Game.Frame!.Content is ShopController);
        Game.Frame!.OnBack();
        Assert.IsType<ClassicShopController>(Game.Frame.Content);
    }
}
