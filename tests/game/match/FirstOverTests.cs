/*
 * Plays the last over of a final, which a new manager meets before founding a club. The
 * constructor runs before each test and leaves a new game just after the choice of batsman, so
 * every test starts from there. One test then wins the final by following the prompts, and the
 * others leave it early, with the Escape key or the Skip button.
 */
using Vantrel.Core;

namespace Vantrel.Game.Tests;

public sealed class FirstOverTests
{
    readonly GameManager game = Games.New(isFirst: true);
    readonly Play play;

    public FirstOverTests()
    {
        play = new(game);
        play.Screen.Guarded(() => game.Go(new ToLogin()));
        play.Tap("Create team");
        play.Tap("We are in the last over");
        play.See("Who goes in?");
        play.Press(Vantrel.Stage.Key.Enter);
        Assert.NotNull(play.Screen.Focus.Node);
        play.Tap("Sen");
        play.See("There's a better batsman available!");
        // the better batsman is the next one to the right
        play.Press(Vantrel.Stage.Key.Right);
        play.Press(Vantrel.Stage.Key.Enter);
        play.See("Simulation is based");
        play.DontSee("better batsman");
    }

    [Fact]
    public void New_manager_wins_the_final_before_founding_a_club()
    {
        // taps speed up the balls that the manager only watches
        play.Until(() =>
        {
            play.Tap(new SKPoint(360, 700));
            return play.Says("We need 8 runs");
        });
        play.Tap("Take control");
        play.See("left arrow now");
        play.Press(Vantrel.Stage.Key.Left);
        Await("right arrow now");
        play.Press(Vantrel.Stage.Key.Right);
        Await("We need a boundary");
        play.Press(Vantrel.Stage.Key.Space);
        // The space key brings the first "So close!", and the second comes after a retry without
        // another key. Only after the second retry does the test expect the prompt for the right
        // arrow.
        for (int missed = 0; missed < 2; missed++)
        {
            Await("So close!");
            play.Tap("Retry");
        }
        Await("Press the right arrow now");
        play.Press(Vantrel.Stage.Key.Right);
        play.Until(() => play.Screen.FindDeep<FinalVictory>() != null);
        play.Wait(3);
        Assert.IsType<ToSignup>(game.Account.Beginning);
        play.Tap("Found your own club");
        play.See("Found your club");

        // The club hasn't been founded yet, but the account now begins at the signup, so "Create
        // team" leads there instead of into the final again.
        play.Screen.Guarded(() => game.Go(new ToLogin()));
        play.Tap("Create team");
        play.See("Found your club");
    }

    [Fact]
    public void Escape_key_leads_from_the_final_back_to_the_login_page()
    {
        play.Press(Vantrel.Stage.Key.Escape);
        play.See("Log in");
    }

    [Fact]
    public void Skip_button_leads_from_the_final_to_founding_a_club()
    {
        play.Tap("Skip");
        play.See("Found your club");
        Assert.True(game.Preferences.HasSkippedFinal);
    }

    void Await(string text) => play.Until(() => play.Says(text));
}
