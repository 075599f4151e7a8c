/*
 * Checks that leaving a page with a confirmation text waits for the manager's answer, by trying
 * the same move twice and answering No, then Yes.
 */
using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class PagesTests
{
    readonly GameManager game = Games.New();
    readonly Play play;

    public PagesTests()
    {
        play = new(game);
        game.current_user_data = new() { has_completed_tutorial = true, manager_level = 7 };
    }

    [Fact]
    public void A_page_that_asks_before_it_is_left_stays_until_the_manager_says_yes()
    {
        game.gotoTeam(1);
        bool saved = false;
        game.setConfirmBeforeExitText("Leave?", "Your changes are lost", () => saved = true);

        game.gotoAuctionPage();
        play.Tap("No");
        play.DontSee("Leave?");
        Assert.Equal(("TeamPage", false), (Shown, saved));

        game.gotoAuctionPage();
        play.Tap("Yes");
        // Yes runs the callback at once, but the team page is still shown at this point, so the
        // next line has to wait for the switch.
        Assert.Equal(("TeamPage", true), (Shown, saved));
        play.Until(() => Shown == "AuctionPage");
    }

    string? Shown => game.getCurrentPageLayoutController()?.active_content_panel_instance?.Template;
}
