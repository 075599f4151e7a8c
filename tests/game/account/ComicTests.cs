namespace Vantrel.Game.Tests;

public sealed class ComicTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Comic_opens_on_request_or_after_a_while_and_leads_to_signup(bool isRequested)
    {
        var game = TestGames.Create();
        var driver = new ScreenDriver(game);
        driver.Screen.RunGuarded(() => game.Go(new ToLogin()));

        if (isRequested)
            driver.Tap("Read the comic");
        else
            driver.Wait(26);
        driver.WaitUntil(() => driver.Screen.FindDeep<ComicView>() != null);

        driver.Tap("Found your own club");
        driver.See("It only takes a minute");
    }
}
