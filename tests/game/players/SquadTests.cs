using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class SquadTests
{
    [Fact]
    public void Squad_can_be_sorted_if_the_server_doesnt_name_its_order()
    {
        var play = new Play(new RealPage(
            new ToPlayers(),
            (ApiHelper.GetPlayerListAfterSorting(0, ""), new PlayerListPage
            {
                Players = [new() { Id = 7, Name = "Ann Ray" }], SortOptionsNames = ["Youngest", "Form"], SortOptionsValues = ["age", "form"],
            }),
            (ApiHelper.GetPlayerStats(0, "", 0), new PlayerStatisticsData())) { Seen = ["first_visit_to_squad_page"] });
        foreach (string press in new[] { "Sort", "Form" }) play.Tap(press);
        play.Until(() => play.Screen.FindDeep<SquadView>()!.Sort.Text == "Form");
        play.See("Ann Ray");
    }

    [Fact]
    public void Squad_sorted_by_batting_stars_shows_them()
    {
        var play = new Play(new RealPage(
            new ToPlayers(),
            (ApiHelper.PlayerListPageUrl(0), new PlayerListPage { Players = [new() { BattingStars = 2.1f, BowlingStars = 9.2f }], Order = "batting_stars" }),
            (ApiHelper.GetPlayerStats(0, "", 0), new PlayerStatisticsData())) { Seen = ["first_visit_to_squad_page"] });
        play.See("2.1");
    }

    [Fact]
    public void Players_dont_fade_in_again_when_the_managers_data_changes()
    {
        var real = new RealPage(
            new ToPlayers(), (ApiHelper.PlayerListPageUrl(0), new PlayerListPage { Players = [new() { Id = 7, Name = "Ann Ray" }] }),
            (ApiHelper.GetPlayerStats(0, "", 0), new PlayerStatisticsData())) { Seen = ["first_visit_to_squad_page"] };
        var play = new Play(real);
        play.See("Ann Ray");
        play.Wait(1);
        play.Screen.Guarded(() => real.Game.Server.Hear(Rooms.OfManager(real.Manager.UserId), new()));
        for (int frame = 0; frame < 20; frame++)
        {
            play.Wait(0);
            Assert.Equal(1, play.Screen.FindDeep<SquadCard>()!.Alpha);
        }
    }
}
