/*
 * Checks the way from the pages into a match and back, and what happens when the game is closed
 * during a match. The constructor signs in a manager who has completed the tutorial, opens the
 * dashboard, and leaves a dialog open whose Yes button loads a sample match. The tests tap it and
 * wait until the match is under way.
 */
using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class SceneTests
{
    readonly GameManager game = Games.New();
    readonly Play play;

    public SceneTests()
    {
        play = new(game);
        game.rememberManager("token");
        game.current_user_data = new() { user_id = 4, has_completed_tutorial = true, manager_level = 7 };
        game.preferences.setInt("ftue_step_number", 2);
        game.gotoDashboard();
        game.showConfirmationDialog("Play now?", "", "Yes", "No", Match, null);
    }

    void Match() => game.loadMatchScene(new()
    {
        string_vals = { ["match_data"] = SampleMatch.Page().encodeToJSON(), ["match_simulation_type"] = "LocalCaptMode" },
    });

    [Fact]
    public void A_match_takes_the_place_of_the_pages_and_leads_back_to_the_one_that_is_asked_for()
    {
        play.Tap("Yes");
        play.Until(() => game.match is { UnderWay: true });
        play.DontSee("Play now?");
        // The match must be the only child, so the pages are removed and not merely covered.
        Assert.Single(game.parent_panel.Children);
        game.showToast("Heard in every scene");
        play.See("Heard in every scene");

        // Changed here to show that leaving the match sets it back to 1.
        play.Screen.Time.Scale = 2;
        play.Screen.Guarded(() => game.loadMainScene("GOTO_QUEST"));
        var page = game.getCurrentPageLayoutController()!.active_content_panel_instance!;
        Assert.Equal(("NewDashboardPage", true, null, 1f), (page.Template, page.bundle.getBool("show_quest", false), game.match, play.Screen.Time.Scale));
    }

    [Theory]
    [InlineData("Leave", true), InlineData("Play on", false)]
    public async Task Closing_the_game_asks_in_the_middle_of_a_match(string answer, bool closes)
    {
        Assert.True(await game.mayQuit());
        play.Tap("Yes");
        play.Until(() => game.match is { UnderWay: true });
        Task<bool> asked = null!;
        // The task is kept and not awaited yet, because it completes only after the tap below.
        play.Screen.Run(() => asked = game.mayQuit());
        play.Wait(.5);
        Assert.False(asked.IsCompleted);
        play.Tap(answer);
        Assert.Equal(closes, await asked);
    }
}
