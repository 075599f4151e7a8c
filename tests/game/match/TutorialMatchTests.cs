using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>
/// Tests the last over of a final, which a new manager plays before founding a club. It begins with the choice of the
/// next batsman.
/// </summary>
public sealed class TutorialMatchTests
{
    readonly GameManager game = TestGames.Create(isFirst: true);
    readonly ScreenDriver driver;

    public TutorialMatchTests()
    {
        driver = new(game);
        driver.Screen.RunGuarded(() => game.Go(new ToLogin()));
        driver.Tap("Create team");
        driver.Tap("We are in the last over");
        driver.See("Who goes in?");
    }

    [Fact]
    public void New_manager_must_choose_the_better_batsman()
    {
        // the first press of a key only shows the focus ring
        driver.Press(Key.Enter);
        Assert.NotNull(driver.Screen.Focus.Node);

        driver.Tap("Sen");
        driver.See("There's a better batsman available!");

        // the better batsman is the next one to the right
        driver.PressInTurn(Key.Right, Key.Enter);
        driver.See("Stars decide");
        driver.DontSee("better batsman");
    }

    [Fact]
    public void New_manager_wins_the_final_before_founding_a_club()
    {
        ChooseBetterBatsman();
        // taps speed up the balls that the manager only watches
        var ground = new SKPoint(360, 700);
        driver.WaitUntil(() =>
        {
            driver.Tap(ground);
            return driver.Shows("We need 8 runs");
        });

        // the arrow keys hit the next two balls
        driver.Tap("Take control");
        driver.See("left arrow now");
        driver.Press(Key.Left);
        driver.See("right arrow now");
        driver.Press(Key.Right);

        // the manager may repeat the last ball until it becomes a boundary
        driver.See("We need a boundary");
        driver.Press(Key.Space);
        for (int missedBall = 0; missedBall < 2; missedBall++)
        {
            driver.See("So close!");
            driver.Tap("Retry");
        }
        driver.See("Press the right arrow now");
        driver.Press(Key.Right);
        driver.WaitUntil(() => driver.Screen.FindDeep<FinalVictoryView>() != null);
        driver.Wait(3);

        // from now on, the game begins with the new club
        Assert.IsType<ToSignup>(game.Account.FirstPage);
        driver.Tap("Found your own club");
        driver.See("Found your club");
        driver.Screen.RunGuarded(() => game.Go(new ToLogin()));
        driver.Tap("Create team");
        driver.See("Found your club");
    }

    [Fact]
    public void Escape_key_leads_from_the_final_back_to_the_login_page()
    {
        ChooseBetterBatsman();

        driver.Press(Key.Escape);

        driver.See("Log in");
    }

    [Fact]
    public void Skip_button_leads_from_the_final_to_founding_a_club()
    {
        ChooseBetterBatsman();

        driver.Tap("Skip");

        driver.See("Found your club");
        Assert.True(game.Preferences.HasSkippedTutorialOver);
    }

    void ChooseBetterBatsman()
    {
        driver.Tap("Mehra");
        driver.See("Stars decide");
    }
}
