using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class ArchiveTests
{
    string matches = "15";
    bool answers = true;

    GamePage Page =>
        new(
            new ToPerformanceArchive(),
            (
                ApiHelper.GetPlayerList(0),
                new PlayerListPage
                {
                    Players = [new() { Id = 7, Name = "Ann Ray" }, new() { Id = 8, Name = "Bob Fox" }],
                }
            ),
            new(ApiHelper.GetPerformanceHistory(0, 0).Path, _ => answers
                    ? new MatchPerformanceData
                    {
                        SeasonId = 3,
                        Seasons = [new() { Id = 3, Name = "Season 3" }],
                        LeaguePerformances =
                        [
                            .. Enumerable
                                .Range(1, 15)
                                .Select(id => new MatchPerformance
                                {
                                    Match = new() { Id = id },
                                    BallsFaced = id,
                                }),
                        ],
                    }
                    : new ApiResponse { Status = ResponseStatus.Error, Message = "Not now." }),
            new(ApiHelper.GetPlayerStatistics(0, "", 0).Path, _ => new PlayerProfileData
            {
                Figures = new() { Matches = matches },
            })
        )
        {
            Manager = new() { IsCorvalant = true },
        };

    [Fact]
    public void Player_can_be_chosen_again_after_the_matches_failed_to_load()
    {
        answers = false;
        var driver = new ScreenDriver(Page);
        driver.See("Not now.");
        answers = true;
        var player = driver.Screen.FindDeep<ArchiveView>()!.Player;
        driver.Tap(player);
        driver.Tap("Ann Ray");
        driver.See("15 matches in the league");

        answers = false;
        driver.Tap(player);
        driver.Tap("Bob Fox");
        driver.See("Not now.");
        Assert.Equal(0, player.SelectedIndex);
    }

    [Fact]
    public void Archive_updates_statistics_and_keeps_the_chosen_player_and_scroll_position()
    {
        var page = Page;
        var driver = new ScreenDriver(page);
        driver.See("15 matches in the league");
        var player = driver.Screen.FindDeep<ArchiveView>()!.Player;
        driver.Tap(player);
        driver.Tap("Bob Fox");
        driver.Wait(1);
        var list = driver.Screen.FindDeep<ArchiveView>()!.FindDeep<ScrollView>(scroll => !scroll.IsHorizontal)!;
        list.ScrollOffset = 300;
        matches = "16";
        page.Game.Server.Receive(Rooms.OfManager(page.Game.Manager.UserId), new());
        driver.See("16 matches in the league");
        Assert.Equal((1, 300f), (player.SelectedIndex, list.ScrollOffset));
    }
}
