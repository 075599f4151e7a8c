using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class SquadTests
{
    [Fact]
    public void Squad_can_be_sorted_if_the_server_does_not_name_its_order()
    {
        var driver = new ScreenDriver(
            new GamePage(
                new ToSquad(),
                (
                    ApiHelper.GetSortedPlayerList(0, ""),
                    new PlayerListPage
                    {
                        Players = [new() { Id = 7, Name = "Ann Ray" }],
                        SortOptionsNames = ["Youngest", "Form"],
                        SortOptionsValues = ["age", "form"],
                    }
                ),
                (ApiHelper.GetPlayerStats(0, "", 0), new SquadFiguresData())
            )
            {
                SeenHints = ["first_visit_to_squad_page"],
            }
        );
        foreach (string press in new[] { "Sort", "Form" })
            driver.Tap(press);
        driver.WaitUntil(() => driver.Screen.FindDeep<SquadView>()!.SortButton.Text == "Form");
        driver.See("Ann Ray");
    }

    [Fact]
    public void Squad_sorted_by_batting_stars_shows_them()
    {
        var driver = new ScreenDriver(
            new GamePage(
                new ToSquad(),
                (
                    ApiHelper.GetPlayerList(0),
                    new PlayerListPage
                    {
                        Players = [new() { BattingStars = 2.1f, BowlingStars = 9.2f }],
                        Order = "batting_stars",
                    }
                ),
                (ApiHelper.GetPlayerStats(0, "", 0), new SquadFiguresData())
            )
            {
                SeenHints = ["first_visit_to_squad_page"],
            }
        );
        driver.See("2.1");
    }

    [Fact]
    public void Players_do_not_fade_in_again_when_the_managers_data_changes()
    {
        var page = new GamePage(
            new ToSquad(),
            (ApiHelper.GetPlayerList(0), new PlayerListPage { Players = [new() { Id = 7, Name = "Ann Ray" }] }),
            (ApiHelper.GetPlayerStats(0, "", 0), new SquadFiguresData())
        )
        {
            SeenHints = ["first_visit_to_squad_page"],
        };
        var driver = new ScreenDriver(page);
        driver.See("Ann Ray");
        driver.Wait(1);
        driver.Screen.RunGuarded(() => page.Game.Server.Receive(Rooms.OfManager(page.Manager.UserId), new()));
        for (int frame = 0; frame < 20; frame++)
        {
            driver.Wait(0);
            Assert.Equal(1, driver.Screen.FindDeep<SquadCard>()!.Alpha);
        }
    }
}
