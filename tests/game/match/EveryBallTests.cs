using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

/// <summary>A match of the world tour in which the manager decides every ball, with a server that plays it once more.</summary>
public sealed class EveryBallTests : ClubTests
{
    const int LongestMatch = 20 * 60;

    [Fact]
    public void It_is_played_with_the_keys_alone_and_goes_on_where_it_was_cut_off()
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
            // aims a little farther round the ground, or along the pitch, and says yes
            if (Play.Screen.FindDeep<PromptPanel>() is ShotPanel or OverPlanPanel) Play.Press(Key.Right);
            Play.Press(Key.Enter);
        }
    }
}
