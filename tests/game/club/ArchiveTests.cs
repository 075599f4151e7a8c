using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class ArchiveTests
{
    [Fact]
    public void A_player_whose_matches_dont_come_can_be_chosen_once_more()
    {
        bool answers = false;
        var play = new Play(new RealPage(
            new ToPerformanceArchive(),
            (ApiHelper.PlayerListPageUrl(0), new PlayerListPage { Players = [new() { Id = 7, Name = "Ann Ray" }, new() { Id = 8, Name = "Bob Fox" }] }),
            new(ApiHelper.GetPerformanceHistory(0, 0).Path, _ => answers
                ? new MatchPerformanceData { SeasonId = 3, Seasons = [new() { Id = 3, Name = "Season 3" }] }
                : new ResponseDataModel { Status = AnswerStatus.Error, Message = "Not now." }),
            (ApiHelper.GetPlayerStatistics(0, "", 0), new PlayerProfileData { Statistics = new() { Matches = "15" } }))
        {
            Manager = new() { IsCorvalant = true },
        });
        play.See("Not now.");
        answers = true;
        var player = play.Screen.FindDeep<ArchiveView>()!.Player;
        play.Tap(player);
        play.Tap("Ann Ray");
        play.See("15 matches in the league");

        answers = false;
        play.Tap(player);
        play.Tap("Bob Fox");
        play.See("Not now.");
        Assert.Equal(0, player.Chosen);
    }
}
