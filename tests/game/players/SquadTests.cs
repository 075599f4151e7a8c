using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests the squad page with canned responses.</summary>
public class SquadTests
{
    /// <summary>Creates the page with a squad that the server sends, sorted or not.</summary>
    static GamePage CreatePage(PlayerListPage squad) =>
        new(
            new ToSquad(),
            // the request with a sort order has the same path, and so gets the same response
            (ApiHelper.GetPlayerList(0), squad),
            (ApiHelper.GetPlayerStats(0, "", 0), new SquadFiguresData())
        )
        {
            SeenHints = ["first_visit_to_squad_page"],
        };

    /// <summary>Some servers don't say how they have sorted the players.</summary>
    [Theory]
    [InlineData("Youngest")]
    [InlineData("Form")]
    public void Squad_page_names_the_chosen_order_even_if_the_server_does_not(string order)
    {
        var squad = new PlayerListPage
        {
            Players = [new() { Id = 7, Name = "Ann Ray" }],
            SortOptionsNames = ["Youngest", "Form"],
            SortOptionsValues = ["age", "form"],
        };
        var driver = new ScreenDriver(CreatePage(squad));

        driver.Tap("Sort");
        driver.Tap(order);

        driver.WaitUntil(() => driver.Screen.FindDeep<SquadView>()!.SortButton.Text == order);
        driver.See("Ann Ray");
    }

    [Fact]
    public void Squad_sorted_by_batting_stars_shows_them()
    {
        var bowler = new Player { BattingStars = 2.1f, BowlingStars = 9.2f };
        var squad = new PlayerListPage { Players = [bowler], Order = "batting_stars" };

        var driver = new ScreenDriver(CreatePage(squad));

        driver.See("2.1");
    }

    /// <summary>Players fade in when the page opens.</summary>
    [Fact]
    public void Players_do_not_fade_in_again_when_the_managers_data_changes()
    {
        var page = CreatePage(new() { Players = [new() { Id = 7, Name = "Ann Ray" }] });
        var driver = new ScreenDriver(page);
        driver.See("Ann Ray");
        driver.Settle();

        AnnounceChangeOfManager(page, driver);

        Assert.Equal(1, MeasureLowestOpacityOfPlayer(driver));
    }

    /// <summary>Receives the message with which the server announces that the manager's data has changed.</summary>
    static void AnnounceChangeOfManager(GamePage page, ScreenDriver driver) =>
        driver.Screen.RunGuarded(() => page.Game.Server.Receive(Rooms.OfManager(page.Manager.UserId), new()));

    /// <summary>Watches the player for as many frames as he would take to fade in.</summary>
    static float MeasureLowestOpacityOfPlayer(ScreenDriver driver)
    {
        const int FramesOfFadeIn = 20;
        float lowest = 1;
        for (int frame = 0; frame < FramesOfFadeIn; frame++)
        {
            driver.Wait(0);
            lowest = Math.Min(lowest, driver.Screen.FindDeep<SquadCard>()!.Alpha);
        }
        return lowest;
    }
}
