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
            var decision = Decide(step, dice);
            if (step.IsBall())
            {
                captained.ResolveBall(step, decision);
                captained.ApplyEvent(step);
            }
            if (boldness != null && step.EventType == EventKind.ChooseAggression)
                ChooseAggression(captained, boldness);
            answers.Given.Add(captained.Answer(step, decision));
        }
        Assert.True(captained.HasEnded);
        return new(captained.Match, answers);
    }

    /// <summary>Decides what the manager does on some balls: where the wheel stops, or how they hit the ball.</summary>
    static NamedValues? Decide(MatchEvent step, Dice dice) =>
        step.Runs switch
        {
            BallOutcome.Roulette => NamedValues.CreateFromOneFloat("pointer_angle", 360 * dice.NextSingle()),
            BallOutcome.ManagerBats => ManagerBall.CreateAnswer(ManagerBall.SideOf(step), -.1f),
            _ => null,
        };

    /// <summary>Sets the aggression if the manager's side is batting.</summary>
    static void ChooseAggression(CaptainedMatch captained, Func<Match, int> boldness)
    {
        if (captained.Match.GetCurrentInnings() is not { IsHomeTeam: true } batting)
            return;
        captained.SetAggression(boldness(captained.Match));
        captained.LastManualInnings = batting.Number;
    }
}
