/*
 * Opens the squad page with a canned player list, picks a sort order and waits until the sort
 * button shows its name.
 */
using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class SquadOrderTests
{
    /// <summary>Some servers don't say how they have sorted the players.</summary>
    [Fact]
    public void Squad_page_names_the_chosen_order_even_if_the_server_does_not()
    {
        // Order is left unset, so the name can only come from the manager's choice. Names and
        // values pair up by position, here "Youngest" with "age".
        var squad = new PlayerListPage
        {
            Players = [new() { Id = 7, Name = "Ann Ray" }],
            SortOptionsNames = ["Youngest"],
            SortOptionsValues = ["age"],
        };
        var driver = new ScreenDriver(
            new GamePage(
                new ToSquad(),
                (ApiHelper.GetPlayerList(0), squad),
                (ApiHelper.GetPlayerStats(0, "", 0), new SquadFiguresData())
            )
            {
                SeenHints = ["first_visit_to_squad_page"],
            }
        );
        driver.Tap("Sort");
        driver.Tap("Youngest");
        driver.WaitUntil(() => driver.Screen.FindDeep<SquadView>()!.SortButton.Text == "Youngest");
    }
}
