namespace Vantrel.Game.Tests;

public sealed class ComicTests
{
    [Theory]
    [InlineData("Read the comic"), InlineData("")]
    public void Comic_opens_on_request_or_after_a_while_and_leads_to_signup(string button)
    {
        var game = TestGames.Create();
        var driver = new ScreenDriver(game);
        driver.Screen.RunGuarded(() => game.Go(new ToLogin()));
        if (button != "")
            driver.Tap(button);
        else
            driver.Wait(26);
        driver.WaitUntil(() => driver.Screen.FindDeep<ComicView>() != null);
        driver.Tap("Found your own club");
        driver.See("It only takes a minute");
    }
}
