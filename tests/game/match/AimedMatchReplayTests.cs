using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

/// <summary>
/// Plays a world tour match in which the manager decides every ball, with a server that replays it to check the result.
/// </summary>
public sealed class AimedMatchReplayTests : ClubTests
{
    const int MaxMatchSeconds = 20 * 60;

    /// <summary>The batsman and the result of each ball so far, such as "12:4".</summary>
    List<string> Balls =>
        [
            .. Game.Match!.Match.Events.Where(step => step.IsBall())
                .Select(ball => $"{ball.BatsmanId}:{ball.GetSymbol()}"),
        ];

    /// <summary>The server replays a match to check its result, which the interruption mustn't have changed.</summary>
    [Fact]
    public void Server_accepts_the_result_of_a_match_that_was_interrupted()
    {
        StartMatch();
        PlayUntilBall(15);

        RestartAndResumeMatch();
        var client = Game.Match!;
        PlayWhile(() => client.IsInProgress);

        Driver.WaitUntil(() => Game.PopupLayer.FindDeep<MatchSummaryView>() != null);
        Driver.See($"{client.Match.FirstInnings.TotalRuns}/{client.Match.FirstInnings.TotalWickets}");
        Assert.Equal(1, Manager.FiveOvers.Matches);
    }

    void PlayUntilBall(int number) => PlayWhile(() => Game.Match!.Match.FirstInnings.TotalBalls < number);

    /// <summary>The game saves a match ball by ball. An unsaved ball is played again, with the same result.</summary>
    [Fact]
    public void Resumed_match_contains_the_earlier_balls()
    {
        StartMatch();
        PlayUntilBall(15);
        var ballsBeforeRestart = Balls;

        RestartAndResumeMatch();
        Assert.NotEmpty(Balls);

        PlayUntilBall(18);
        Assert.Equal(ballsBeforeRestart, Balls.Take(15));
    }

    [Fact]
    public void Manager_still_decides_every_ball_of_a_resumed_match()
    {
        StartMatch();
        PlayUntilBall(1);

        RestartAndResumeMatch();

        Assert.Equal(Match.Aimed, Game.Match!.Match.Type);
    }

    void RestartAndResumeMatch()
    {
        RestartGame();
        Driver.See("was interrupted");
        Driver.Press(Key.Enter);
        Driver.WaitUntil(() => Game.Match is { IsInProgress: true });
    }

    /// <summary>Starts a world tour match in which the manager decides every ball.</summary>
    void StartMatch()
    {
        Game.Matches.DecidesEveryBall = true;
        Go(new ToWorldTourRoute());
        Driver.See("Decide every ball");
        Driver.Tap("Play");
        Driver.WaitUntil(() => Game.Match is { IsInProgress: true });
    }

    /// <summary>Plays while a condition is true, only with the keys.</summary>
    void PlayWhile(Func<bool> condition)
    {
        Game.Match!.Speed.Factor = 2;
        for (int seconds = 0; condition(); seconds++)
        {
            Assert.True(seconds < MaxMatchSeconds, "The match is stuck");
            Driver.Wait(1);
            Clock.Advance(TimeSpan.FromSeconds(1));
            // aims at the next sector, or at the next part of the pitch, and confirms
            if (Driver.Screen.FindDeep<PromptPanel>() is ShotPanel or OverPlanPanel)
                Driver.Press(Key.Right);
            Driver.Press(Key.Enter);
        }
    }
}
