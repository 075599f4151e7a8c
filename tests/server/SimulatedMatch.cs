using Vantrel.Core;

namespace Vantrel.Server.Tests;

/// <summary>
/// A match that was played through to the end with default decisions, and the answers that report them to the server.
/// </summary>
sealed record SimulatedMatch(Match Match, MatchAnswers Answers)
{
    /// <param name="page">The match as the server has sent it.</param>
    /// <param name="boldness">Chooses the aggression of the manager's batsmen whenever the match asks for it. Null to
    /// let them decide.</param>
    public static SimulatedMatch Of(MatchViewPage page, Func<Match, int>? boldness = null)
    {
        var captained = new CaptainedMatch(page);
        var dice = new Dice((ulong)page.Seed);
        var answers = new MatchAnswers();
        while (captained.TakeNextEvent() is { } step)
        {
            var decision = step.Runs switch
            {
                BallOutcome.Roulette => NamedValues.CreateFromOneFloat("pointer_angle", 360 * dice.NextSingle()),
                BallOutcome.ManagerBats => ManagerBall.CreateAnswer(ManagerBall.SideOf(step), -.1f),
                _ => null,
            };
            if (step.IsBall())
            {
                captained.ResolveBall(step, decision);
                captained.ApplyEvent(step);
            }
            if (
                boldness != null
                && step.EventType == EventKind.ChooseAggression
                && captained.Match.GetCurrentInnings() is { IsHomeTeam: true } batting
            )
            {
                captained.SetAggression(boldness(captained.Match));
                captained.LastManualInnings = batting.Number;
            }
            answers.Given.Add(captained.Answer(step, decision));
        }
        Assert.True(captained.HasEnded);
        return new(captained.Match, answers);
    }
}
