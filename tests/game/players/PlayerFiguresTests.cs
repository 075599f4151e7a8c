using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class PlayerFiguresTests
{
    [Fact]
    public void Season_isnt_selected_if_its_statistics_fail_to_load()
    {
        bool answers = true;
        var play = new Play(new RealPage(
            new ToPlayerFigures(7),
            (ApiHelper.PlayerProfileUrl(7, false), new PlayerProfileData
            {
                Player = new() { Id = 7, Name = "Ann Ray" },
                PlayerStatisticsOptions = [new() { Label = "All seasons" }, new() { Label = "Season 3", ActionId = 3 }],
            }),
            new(ApiHelper.GetPlayerStatistics(7, "", 0).Path,
                _ => answers ? new PlayerProfileData() : new ResponseDataModel { Status = AnswerStatus.Error, Message = "Not now." }),
            (ApiHelper.GetPerformanceHistory(7, 0), new MatchPerformanceData())));
        play.See("All seasons");
        answers = false;
        var season = play.Screen.FindDeep<PlayerStatisticsView>()!.Season;
        play.Tap(season);
        play.Tap("Season 3");
        play.See("Not now.");
        Assert.Equal(0, season.Chosen);
        answers = true;
        play.Tap(season);
        play.Tap("Season 3");
        play.Wait(.5);
        Assert.Equal(1, season.Chosen);
    }
}
