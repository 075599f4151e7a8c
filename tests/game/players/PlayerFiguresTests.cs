using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class PlayerFiguresTests
{
    [Fact]
    public void Season_is_not_selected_if_its_statistics_fail_to_load()
    {
        bool isAvailable = true;
        var driver = new ScreenDriver(
            new GamePage(
                new ToPlayerFigures(7),
                (
                    ApiHelper.GetPlayerProfile(7, false),
                    new PlayerProfileData
                    {
                        Player = new() { Id = 7, Name = "Ann Ray" },
                        FiguresOptions = [new() { Label = "All seasons" }, new() { Label = "Season 3", SeasonId = 3 }],
                    }
                ),
                new(ApiHelper.GetPlayerStatistics(7, "", 0).Path, _ =>
                    isAvailable
                        ? new PlayerProfileData()
                        : new ApiResponse { Status = ResponseStatus.Error, Message = "Not now." }
                ),
                (ApiHelper.GetPerformanceHistory(7, 0), new MatchPerformanceData())
            )
        );
        driver.See("All seasons");
        isAvailable = false;
        var season = driver.Screen.FindDeep<PlayerFiguresView>()!.Season;
        driver.Tap(season);
        driver.Tap("Season 3");
        driver.See("Not now.");
        Assert.Equal(0, season.SelectedIndex);
        isAvailable = true;
        driver.Tap(season);
        driver.Tap("Season 3");
        driver.Wait(.5);
        Assert.Equal(1, season.SelectedIndex);
    }
}
