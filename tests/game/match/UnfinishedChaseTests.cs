using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

/// <summary>Tests a chase that is interrupted while the manager is batting.</summary>
public sealed class UnfinishedChaseTests : MatchEndTests
{
    [Fact]
    public void Over_track_includes_runs_made_before_the_match_was_interrupted()
    {
        Go(new ToMatchScene(CreateLadderMatch(opponent: 0), "LocalCaptMode"));
        Driver.Tap("Are you game?", wanted: "Let them bat");
        Driver.Wait(.5);
        Driver.Tap("Let them bat");
        Driver.WaitUntil(() => Game.Match!.Match.SecondInnings.TotalBalls == 2);

        RestartGame();
        Driver.See("was interrupted");
        Driver.Tap("Play on");
        Driver.Tap("Take control");
        Driver.WaitUntil(() => Game.Match is { Match.SecondInnings.TotalBalls: 3 });
        Driver.See("show you the match controls");

        int runs = Game.Match!.Match.SecondInnings.TotalRuns;
        Assert.NotEqual(0, runs);
        var track = Driver.Screen.FindDeep<OverTimeline>()!.ScreenArea;
        var textsOnTrack = ScreenText.ReadAll(Driver.Screen).Where(seen => track.Contains(seen.Area));
        Assert.Contains($"+{runs}", textsOnTrack.Select(seen => seen.Text));
    }
}
