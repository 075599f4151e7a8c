using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

/// <summary>Tests a chase that is interrupted while the manager is batting.</summary>
public sealed class UnfinishedChaseTests : ClubTests
{
    [Fact]
    public void Over_track_includes_runs_made_before_the_match_was_interrupted()
    {
        var opponents = Send(ApiHelper.GetLadderPage(-1, -1, -1)).Opponents;
        Go(new ToMatchScene(Send(ApiHelper.CreateLadderMatch(opponents[0].Id)).MatchId, "LocalCaptMode"));
        Driver.Tap("Are you game?", "Let them bat");
        Driver.Wait(.5);
        Driver.Tap("Let them bat");
        Driver.WaitUntil(() => Game.Match!.Match.SecondInnings.TotalBalls == 2);

        OpenGame();
        Driver.See("was interrupted");
        Driver.Tap("Play on");
        Driver.Tap("Take control");
        Driver.WaitUntil(() => Game.Match is { Match.SecondInnings.TotalBalls: 3 });
        int made = Game.Match!.Match.SecondInnings.TotalRuns;
        Assert.NotEqual(0, made);
        Driver.See("show you the match controls");
        var track = Driver.Screen.FindDeep<OverTimeline>()!.ScreenArea;
        Assert.Contains(
            $"+{made}",
            ScreenText.ReadAll(Driver.Screen).Where(seen => track.Contains(seen.Area)).Select(seen => seen.Text)
        );
    }

    T Send<T>(ApiRequest<T> request)
        where T : ApiResponse, new() => Json.CreateFromJson<T>(Game.Server.Send(request).GetAwaiter().GetResult().Text);
}
