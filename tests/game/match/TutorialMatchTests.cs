using Vantrel.Core;

namespace Vantrel.Game.Tests;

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
        driver.Press(Vantrel.Stage.Key.Enter);
        Assert.NotNull(driver.Screen.Focus.Node);
        driver.Tap("Sen");
        driver.See("There's a better batsman available!");
        // the better batsman is the next one to the right
        driver.Press(Vantrel.Stage.Key.Right);
        driver.Press(Vantrel.Stage.Key.Enter);
        driver.See("Stars decide");
        driver.DontSee("better batsman");
    }

    [Fact]
    public void New_manager_wins_the_final_before_founding_a_club()
    {
        // taps speed up the balls that the manager only watches
        driver.WaitUntil(() =>
        {
            driver.Tap(new SKPoint(360, 700));
            return driver.Shows("We need 8 runs");
        });
        driver.Tap("Take control");
        driver.See("left arrow now");
        driver.Press(Vantrel.Stage.Key.Left);
        WaitForText("right arrow now");
        driver.Press(Vantrel.Stage.Key.Right);
        WaitForText("We need a boundary");
        driver.Press(Vantrel.Stage.Key.Space);
        for (int missed = 0; missed < 2; missed++)
        {
            WaitForText("So close!");
            driver.Tap("Retry");
        }
        WaitForText("Press the right arrow now");
        driver.Press(Vantrel.Stage.Key.Right);
        driver.WaitUntil(() => driver.Screen.FindDeep<FinalVictoryView>() != null);
        driver.Wait(3);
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
        driver.Press(Vantrel.Stage.Key.Escape);
        driver.See("Log in");
    }

    [Fact]
    public void Skip_button_leads_from_the_final_to_founding_a_club()
    {
        driver.Tap("Skip");
        driver.See("Found your club");
        Assert.True(game.Preferences.HasSkippedTutorialOver);
    }

    void WaitForText(string text) => driver.WaitUntil(() => driver.Shows(text));
}
