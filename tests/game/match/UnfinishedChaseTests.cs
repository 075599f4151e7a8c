using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

/// <summary>Tests a chase that is interrupted while the manager is batting.</summary>
public sealed class UnfinishedChaseTests : MatchEndTests
{
    /// <summary>The track above a chase shows the runs of each over.</summary>
    [Fact]
    public void Over_track_includes_runs_made_before_the_match_was_interrupted()
    {
        StartChaseWithoutBatting();
        // the first ball brings runs, which are saved by the time that the second one has been played
        Driver.WaitUntil(() => Game.Match!.Match.SecondInnings.TotalBalls == 2);

        RestartGame();
        ResumeChase();

        Assert.NotEqual(0, RunsSoFar);
        Assert.Contains($"+{RunsSoFar}", ReadOverTrack());
    }

    int RunsSoFar => Game.Match!.Match.SecondInnings.TotalRuns;

    [Fact]
    public void Next_ball_waits_while_the_manager_is_in_another_window()
    {
        StartChase(answer: "Take control");
        IsAway = true;
        Driver.Wait(60);
        Assert.Equal(0, Game.Match!.Match.SecondInnings.TotalBalls);

        IsAway = false;
        Driver.WaitUntil(() => Game.Match!.Match.SecondInnings.TotalBalls > 0);
    }

    /// <summary>Starts the manager's first match, and lets the batsmen play by themselves.</summary>
    void StartChaseWithoutBatting() => StartChase(answer: "Let them bat");

    /// <summary>Starts the manager's first match, and answers who hits the first balls.</summary>
    void StartChase(string answer)
    {
        Go(new ToMatchScene(CreateLadderMatch(opponent: 0), "LocalCaptMode"));
        Driver.Tap("Are you game?", until: answer);
        Driver.Settle();
        Driver.Tap(answer);
    }

    /// <summary>Continues the match, and waits for the lesson that new managers get when they bat themselves.</summary>
    void ResumeChase()
    {
        Driver.Tap("Play on");
        Driver.Tap("Take control");
        Driver.See("show you the match controls");
    }

    IEnumerable<string> ReadOverTrack()
    {
        var track = Driver.Screen.FindDeep<OverTimeline>()!.ScreenArea;
        return ScreenText.ReadAll(Driver.Screen).Where(seen => track.Contains(seen.Area)).Select(seen => seen.Text);
    }
}
