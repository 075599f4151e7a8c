using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class PagesTests
{
    readonly Screen screen = new();
    readonly GameManager game;

    public PagesTests()
    {
        const string nowhere = "http://127.0.0.1:1";
        game = screen.Add(new GameManager(new Device
        {
            Preferences = new MemoryPreferences(),
            Http = new(TimeSpan.FromSeconds(1)),
            Identity = new() { GameServer = nowhere, AnalyticsServer = nowhere, GeolocationService = nowhere, DeviceId = "", DeviceType = "" },
        }));
        game.current_user_data = new() { has_completed_tutorial = true, manager_level = 7 };
    }

    [Fact]
    public void A_page_that_asks_before_it_is_left_stays_until_the_manager_says_yes()
    {
        game.gotoTeam(1);
        bool saved = false;
        game.setConfirmBeforeExitText("Leave?", "Your changes are lost", () => saved = true);

        game.gotoAuctionPage();
        Press("No");
        Assert.Equal(("TeamPage", false), (Shown, saved));

        game.gotoAuctionPage();
        Press("Yes");
        Assert.Equal(("TeamPage", true), (Shown, saved));
        Pass(2.1f);
        Assert.Equal("AuctionPage", Shown);
    }

    string? Shown => game.getCurrentPageLayoutController()?.active_content_panel_instance?.Template;

    void Press(string text)
    {
        Pass(.5f);
        game.FindDeep<Button>(button => button.Text == text && button.Shown)!.Press();
        Pass(.5f);
    }

    void Pass(float seconds)
    {
        for (float passed = 0; passed < seconds; passed += .05f) screen.Step(.05f);
    }
}
