using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class ClassicFrameTests : ClubTests
{
    /// <summary>Switches between the classic and the present pages, with the toggle in the settings.</summary>
    void Switch()
    {
        Go(new ToSettings(OpenGameTab: true));
        Play.Tap("Classic pages");
        Play.Until(() => Game.Frame!.Content!.Route is ToSettings);
        Play.See("Classic pages");
    }

    [Fact]
    public void Switching_the_look_stays_in_the_settings_and_back_leads_home()
    {
        foreach (var frame in new[] { typeof(ClassicFrameController), typeof(PresentFrameController) })
        {
            Switch();
            Assert.IsType(frame, Game.Frame);
            Play.Tap(Game.FindDeep("BackButton")!);
            Play.Until(() => Game.Frame!.Content!.Route is ToHome);
            Assert.False(Game.Frame!.GoBack());
        }
    }

    [Fact]
    public void Classic_header_has_a_home_button_where_a_page_replaces_the_menu()
    {
        Switch();
        Go(new ToSquadUpdate());
        Go(new ToGym());
        Play.Wait(1);
        var home = Play.Screen.FindDeep<ClassicHeader>()!.Home;
        Play.Until(() => home.Shown);
        Play.Tap(home);
        Play.Until(() => Game.Frame!.Content!.Route is ToHome);
    }

    [Fact]
    public void Classic_header_omits_the_part_of_a_note_that_does_not_fit()
    {
        var header = new ClassicHeader { Title = "Line-up", Note = "League match · Home ground" };
        var play = new Play(new Column { Children = [header] });
        play.See("League match · Home ground");
        header.Note = "League match · The Mymensingh Kabalis Memorial Cricket Ground by the River";
        play.See("League match");
        play.DontSee("·");
    }

    [Fact]
    public void Keyboard_focus_stays_on_the_toggle_that_switches_the_look()
    {
        Switch();
        Play.Wait(1);
        Play.Press(Key.Space);
        Play.Until(() => Game.Frame is PresentFrameController);
    }

    [Fact]
    public void Double_click_on_the_menu_button_only_opens_the_side_menu()
    {
        Switch();
        Go(new ToHome());
        Play.Wait(1);
        var button = Game.FindDeep("DrawerButton")!;
        for (int i = 0; i < 2; i++)
        {
            Play.Tap(button);
            Play.Wait(.12);
        }
        Play.Wait(1);
        Assert.True(Game.Frame is { IsMenuOpen: true, Content.Route: ToHome });
    }

    [Fact]
    public void Every_menu_tile_opens_a_page_or_names_its_unlock_level()
    {
        Switch();
        foreach (var (menu, levels) in new[] { ("Club", 7), ("Players", 7), ("Play", 10) })
        {
            Play.Tap(menu);
            Play.See($"Level {levels}");
            Play.Tap(Play.Screen.FindDeep<ClassicMenuView>()!.Tiles.First(tile => tile.OpensAt == levels));
            Play.See($"Unlocks at manager level {levels}");
            Play.Tap("Close");
            var open = Play.Screen.FindDeep<ClassicMenuView>()!.Tiles.Where(tile => tile is { Active: true, OpensAt: null });
            foreach (string tile in open.Select(tile => tile.Name).ToArray())
            {
                if (Play.Screen.FindDeep<ClassicMenuView>() == null) Play.Tap(menu);
                Play.Tap(tile);
                Play.Until(() => Game.Frame!.Content!.Route is not ToHome);
                Go(new ToHome());
                Play.Wait(.5);
            }
        }
    }

    [Fact]
    public void Find_match_offers_every_kind_of_match_that_can_be_played()
    {
        Change(() => World.Managers.Change(Manager).Reputation = Reputations.PointsOf(2));
        Switch();
        Play.Screen.Guarded(Game.Frame!.FindMatch);
        Play.See("Play a match");
    }

    [Fact]
    public void New_manager_is_led_to_training_and_the_scoreboard_opens_the_match()
    {
        Switch();
        JoinLeague();
        foreach (string words in (string[])["You are learning fast", "Let's begin our preparations!"])
        {
            Play.See(words);
            Play.Wait(1);
            Play.Tap(words);
        }
        Play.Until(() => Play.Screen.FindDeep<HandPointer>(hand => hand.Points) != null);
        Play.Tap(Play.Screen.FindDeep<HandPointer>()!.Target);
        Play.Until(() => Game.Frame!.Content!.Route is ToTraining);
        Go(new ToHome());
        Play.Until(() => Game.Frame!.Content!.Route is ToHome);
        Play.Tap("League match", () => Game.Frame!.Content!.Route is ToMatch);
    }

    [Fact]
    public void Classic_shop_sells_kits_and_opens_the_present_shop_for_Glintcoins()
    {
        Switch();
        Change(() => World.Managers.Change(Manager).Glintcoins = 0);
        Go(new ToShop());
        Play.Tap("Pioneer kit");
        Play.Tap("Free");
        Play.Tap("Press to continue");
        Play.Until(() => World.CoachCards.Of(Manager).Count > 0);
        LeaveNews();
        Go(new ToShop("", ToShop.Glintcoins));
        Play.Until(() => Game.Frame!.Content is ShopController);
        Game.Frame!.GoBack();
        Assert.IsType<ClassicShopController>(Game.Frame.Content);
    }
}
