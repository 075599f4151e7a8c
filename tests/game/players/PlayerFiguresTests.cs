/*
 * Runs the statistics page against canned responses to check which season stays selected when a
 * request is refused. Each test opens the page while statistics are available, then switches
 * areStatisticsAvailable to decide how the next request ends. The selection must fall back after a
 * refusal, and must still work on a second try.
 */
using System.Runtime.CompilerServices;
using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class PlayerFiguresTests
{
    /// <summary>
    /// Positions in the list of FiguresOptions, not season ids: season 3 has SeasonId 3 but index
    /// 1.
    /// </summary>
    const int AllSeasons = 0;
    const int Season3 = 1;

    const string Refusal = "Not now.";

    /// <summary>Whether the server sends the statistics of a season, or answers with a <see cref="Refusal"/>.</summary>
    bool areStatisticsAvailable = true;

    /// <summary>Opens the statistics of a player who has played in season 3.</summary>
    ScreenDriver OpenStatistics([CallerMemberName] string test = "")
    {
        var profile = new PlayerProfileData
        {
            Player = new() { Id = 7, Name = "Ann Ray" },
            FiguresOptions = [new() { Label = "All seasons" }, new() { Label = "Season 3", SeasonId = 3 }],
        };
        var refusal = new ApiResponse { Status = ResponseStatus.Error, Message = Refusal };
        // The statistics response is a function, so it reads areStatisticsAvailable at each
        // request and a test can change the outcome after the page has opened.
        var page = new GamePage(
            new ToPlayerFigures(7),
            (ApiHelper.GetPlayerProfile(7, false), profile),
            new(ApiHelper.GetPlayerStatistics(7, "", 0).Path, _ =>
                areStatisticsAvailable ? new PlayerProfileData() : refusal
            ),
            (ApiHelper.GetPerformanceHistory(7, 0), new MatchPerformanceData())
        );
        var driver = new ScreenDriver(page, test);
        driver.See("All seasons");
        return driver;
    }

    [Fact]
    public void Season_is_not_selected_if_its_statistics_fail_to_load()
    {
        var driver = OpenStatistics();
        var season = driver.Screen.FindDeep<PlayerFiguresView>()!.Season;
        areStatisticsAvailable = false;

        driver.Tap(season);
        driver.Tap("Season 3");

        driver.See(Refusal);
        Assert.Equal(AllSeasons, season.SelectedIndex);
    }

    [Fact]
    public void Season_can_be_selected_again_after_its_statistics_failed_to_load()
    {
        var driver = OpenStatistics();
        var season = driver.Screen.FindDeep<PlayerFiguresView>()!.Season;
        areStatisticsAvailable = false;
        driver.Tap(season);
        driver.Tap("Season 3");
        driver.See(Refusal);

        areStatisticsAvailable = true;
        driver.Tap(season);
        driver.Tap("Season 3");
        // The assertion below reads the index just once, so the page has to finish loading first.
        driver.Settle();

        Assert.Equal(Season3, season.SelectedIndex);
    }
}
