using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class SquadOrderTests
{
    /// <summary>Not every server says how it has sorted them.</summary>
    [Fact]
    public void A_squad_is_seen_in_the_order_that_was_chosen_whatever_the_server_says_of_it()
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
