using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

/// <summary>Plays a world tour match in which the manager decides every ball, with a server that replays it to check the result.</summary>
public sealed class EveryBallTests : ClubTests
{
    const int LongestMatch = 20 * 60;

    [Fact]
    public void Match_can_be_played_with_keys_alone_and_resumes_after_a_restart()
    {
        Game.Matches.DecidesEveryBall = true;
        Go(new ToWorldTourRoute());
        Play.See("Decide every ball");
        Play.Tap("Play");
        Play.Until(() => Game.Match is { UnderWay: true });
        PlayWhile(() => Game.Match!.Match.FirstInnings.TotalBalls < 15);
        string story = Story;

        OpenGame();
        Play.See("was cut off");
        Play.Press(Key.Enter);
        Play.Until(() => Game.Match is { UnderWay: true });
        Assert.Equal(Match.Aimed, Game.Match!.Match.Type);
        Assert.NotEqual("", Story);

        var client = Game.Match!;
        PlayWhile(() => client.UnderWay);
        Assert.StartsWith(story, Story);
        Play.Until(() => Game.PopupCanvas.FindDeep<MatchSummaryView>() != null);
        var match = client.Match;
        Play.See($"{match.FirstInnings.TotalRuns}/{match.FirstInnings.TotalWickets}");
        Assert.Equal(1, Manager.FiveOvers.Matches);
    }

    string Story =>
        string.Join(' ', Game.Match!.Match.Events.Where(step => step.IsBall()).Select(ball => $"{ball.BatsmanId}:{ball.GetSummaryRepresentation()}"));

    void PlayWhile(Func<bool> goesOn)
    {
        Game.Match!.Speed.Factor = 2;
        for (int seconds = 0; goesOn(); seconds++)
        {
            Assert.True(seconds < LongestMatch, "The match stands still");
            Play.Wait(1);
            Clock.Turn(TimeSpan.FromSeconds(1));
            // aims at the next sector, or at the next part of the pitch, and confirms
            if (Play.Screen.FindDeep<PromptPanel>() is ShotPanel or OverPlanPanel) Play.Press(Key.Right);
            Play.Press(Key.Enter);
        }
    }
}
