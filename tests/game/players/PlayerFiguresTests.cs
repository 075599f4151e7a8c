using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class PlayerFiguresTests
{
    [Fact]
    public void Season_is_not_selected_if_its_statistics_fail_to_load()
    {
        const int AllSeasons = 0;
        const int Season3 = 1;
        bool isAvailable = true;
        var profile = new PlayerProfileData
        {
            Player = new() { Id = 7, Name = "Ann Ray" },
            FiguresOptions = [new() { Label = "All seasons" }, new() { Label = "Season 3", SeasonId = 3 }],
        };
        var refusal = new ApiResponse { Status = ResponseStatus.Error, Message = "Not now." };
        var driver = new ScreenDriver(
            new GamePage(
                new ToPlayerFigures(7),
                (ApiHelper.GetPlayerProfile(7, false), profile),
                new(ApiHelper.GetPlayerStatistics(7, "", 0).Path, _ => isAvailable ? new PlayerProfileData() : refusal),
                (ApiHelper.GetPerformanceHistory(7, 0), new MatchPerformanceData())
            )
        );
        driver.See("All seasons");
        var season = driver.Screen.FindDeep<PlayerFiguresView>()!.Season;

        isAvailable = false;
        driver.Tap(season);
        driver.Tap("Season 3");
        driver.See("Not now.");
        Assert.Equal(AllSeasons, season.SelectedIndex);

        isAvailable = true;
        driver.Tap(season);
        driver.Tap("Season 3");
        driver.Wait(.5);
        Assert.Equal(Season3, season.SelectedIndex);
    }
}
