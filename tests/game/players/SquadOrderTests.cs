using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class SquadOrderTests
{
    /// <summary>Not every server says how it has sorted the players.</summary>
    [Fact]
    public void Squad_page_names_the_chosen_order_even_if_the_server_doesnt()
    {
        var squad = new PlayerListPage { Players = [new() { Id = 7, Name = "Ann Ray" }], SortOptionsNames = ["Youngest"], SortOptionsValues = ["age"] };
        var play = new Play(new RealPage(
            new ToPlayers(), (ApiHelper.PlayerListPageUrl(0), squad), (ApiHelper.GetPlayerStats(0, "", 0), new PlayerStatisticsData()))
        {
            Seen = ["first_visit_to_squad_page"],
        });
        play.Tap("Sort");
        play.Tap("Youngest");
        play.Until(() => play.Screen.FindDeep<SquadView>()!.Sort.Text == "Youngest");
    }
}
