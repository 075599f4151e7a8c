using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class ArchiveTests
{
    string matches = "15";
    bool answers = true;

    RealPage Page => new(
        new ToPerformanceArchive(),
        (ApiHelper.PlayerListPageUrl(0), new PlayerListPage { Players = [new() { Id = 7, Name = "Ann Ray" }, new() { Id = 8, Name = "Bob Fox" }] }),
        new(ApiHelper.GetPerformanceHistory(0, 0).Path, _ => answers
            ? new MatchPerformanceData
            {
                SeasonId = 3, Seasons = [new() { Id = 3, Name = "Season 3" }],
                LeaguePerformances = [.. Enumerable.Range(1, 15).Select(id => new MatchPerformance { Match = new() { Id = id }, BallsFaced = id })],
            }
            : new ResponseDataModel { Status = AnswerStatus.Error, Message = "Not now." }),
        new(ApiHelper.GetPlayerStatistics(0, "", 0).Path, _ => new PlayerProfileData { Statistics = new() { Matches = matches } }))
    {
        Manager = new() { IsCorvalant = true },
    };

    [Fact]
    public void Player_can_be_chosen_again_after_the_matches_failed_to_load()
    {
        answers = false;
        var play = new Play(Page);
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

    [Fact]
    public void Archive_updates_statistics_and_keeps_the_chosen_player_and_scroll_position()
    {
        var page = Page;
        var play = new Play(page);
        play.See("15 matches in the league");
        var player = play.Screen.FindDeep<ArchiveView>()!.Player;
        play.Tap(player);
        play.Tap("Bob Fox");
        play.Wait(1);
        var list = play.Screen.FindDeep<ArchiveView>()!.FindDeep<Scroll>(scroll => !scroll.Across)!;
        list.At = 300;
        matches = "16";
        page.Game.Server.Hear(Rooms.OfManager(page.Game.Manager.UserId), new());
        play.See("16 matches in the league");
        Assert.Equal((1, 300f), (player.Chosen, list.At));
    }
}
