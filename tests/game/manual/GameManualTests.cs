/*
 * Opens the manual through the game's own methods and checks that answers unfold, stay open and
 * fold again.
 */
namespace Vantrel.Game.Tests;

public sealed class GameManualTests : ClubTests
{
    [Fact]
    public void Questions_unfold_their_answers_and_each_part_leads_to_the_others()
    {
        play.Screen.Guarded(game.gotoGameManual);
        play.Tap("The league");
        play.Tap("How is the table made?");
        play.See("A win brings two points");

        play.Tap("Part of the manual");
        play.Tap("Glintcoins");
        play.Tap("How do I get Glintcoins?");
        play.See("From some daily tasks");
        // Goes back from the second part; the answer unfolded in the first must still be there.
        play.Press(Key.Escape);
        play.See("A win brings two points");
        play.Tap("How is the table made?");
        play.DontSee("A win brings two points");
    }

    [Fact]
    public void Other_pages_open_the_part_that_explains_them()
    {
        // The row number unfolds an answer at once, so no tap is needed before looking.
        play.Screen.Guarded(() => game.gotoGameManualCategory(id: 5, expand_row_number: 2));
        play.See("For one over of the innings both batsmen play a star better");

        // An id that no part has must still lead to a usable page, with a way to all parts.
        play.Screen.Guarded(() => game.gotoGameManualCategory(id: 999));
        play.Tap("All parts");
        play.See("First steps");
    }
}
