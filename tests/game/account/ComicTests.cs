/*
 * Opens the login page anew for each test and checks that the comic appears on request or after
 * idling, and that it leads on to signing up.
 */
namespace Vantrel.Game.Tests;

/// <summary>Tests the comic that introduces the game on its first page.</summary>
public sealed class ComicTests
{
    readonly GameManager game = TestGames.Create();
    readonly ScreenDriver driver;

    public ComicTests()
    {
        driver = new(game);
        driver.Screen.RunGuarded(() => game.Go(new ToLogin()));
    }

    [Fact]
    public void Comic_leads_to_signup()
    {
        driver.Tap("Read the comic");
        driver.WaitUntil(() => driver.Screen.FindDeep<ComicView>() != null);

        driver.Tap("Found your own club");

        driver.See("It only takes a minute");
    }

    /// <summary>The page waits for 25 seconds.</summary>
    [Fact]
    public void Comic_opens_by_itself_if_the_visitor_does_nothing_for_a_while()
    {
        // One second more than the page waits, without any input that would count as activity.
        driver.Wait(26);

        driver.WaitUntil(() => driver.Screen.FindDeep<ComicView>() != null);
    }
}
