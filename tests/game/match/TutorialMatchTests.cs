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
        driver.Tap("Sen");
        driver.See("There's a better batsman available!");

        driver.Tap("Mehra");

        driver.See("Stars decide");
        driver.DontSee("better batsman");
    }

    /// <summary>The first press of a key only shows the focus, which is on the first batsman.</summary>
    [Fact]
    public void Batsman_can_be_chosen_with_the_keyboard()
    {
        driver.Press(Key.Enter);
        Assert.NotNull(driver.Screen.Focus.Node);

        driver.PressInTurn(Key.Right, Key.Enter);

        driver.See("Stars decide");
    }

    /// <summary>The manager hits some of the balls with the arrow keys, and may repeat the last one until it is a boundary.</summary>
    [Fact]
    public void New_manager_wins_the_final_with_the_arrow_keys()
    {
        ChooseBetterBatsman();
        WatchUntilEightRunsAreNeeded();

        driver.Tap("Take control");
        driver.See("left arrow now");
        driver.Press(Key.Left);
        driver.See("right arrow now");
        driver.Press(Key.Right);

        driver.See("We need a boundary");
        driver.Press(Key.Space);
        MissBall();
        MissBall();
        driver.See("Press the right arrow now");
        driver.Press(Key.Right);

        driver.WaitUntil(() => driver.Screen.FindDeep<FinalVictoryView>() != null);

        void MissBall()
        {
            driver.See("So close!");
            driver.Tap("Retry");
        }
    }

    /// <summary>Taps on the ground speed up the balls that the manager only watches.</summary>
    void WatchUntilEightRunsAreNeeded()
    {
        var ground = new SKPoint(360, 700);
        driver.WaitUntil(() =>
        {
            driver.Tap(ground);
            return driver.Shows("We need 8 runs");
        });
    }

    [Fact]
    public void Manager_who_has_seen_the_final_begins_with_the_new_club_from_now_on()
    {
        ChooseBetterBatsman();
        driver.Tap("Skip");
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
