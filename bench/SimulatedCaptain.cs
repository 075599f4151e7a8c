using Vantrel.Server;

namespace Vantrel.Bench;

/// <summary>Plays five-over matches on the server as a person does: not always in time, and not always as advised.</summary>
/// <param name="error">How precisely the captain stops the wheel and hits the ball: the standard deviation of the time, in
/// seconds.</param>
/// <param name="followsAdvice">How often the captain follows the advice on how boldly to play, from 0 to 1.</param>
sealed class SimulatedCaptain(float error, float followsAdvice, Dice dice)
{
    readonly SimulatedInput hand = new(error);

    /// <summary>Plays a match to its end, and collects its rewards.</summary>
    public void Play(FiveOverMatch match, World world)
    {
        var answers = Play(world.FiveOverMatches.Begin(match));
        // the server refuses results that arrive sooner than somebody could have played
        world.FiveOvers.Edit(match).OpenedAt -= WorldClock.Hour;
        world.FiveOverMatches.ReportResult(match, answers);
        world.FiveOverMatches.Pay(match);
    }

    MatchAnswers Play(MatchViewPage page)
    {
        var captained = new CaptainedMatch(page);
        var answers = new MatchAnswers();
        while (captained.TakeNextEvent() is { } matchEvent)
        {
            var decision = Decide(matchEvent);
            if (matchEvent.IsBall())
            {
                captained.ResolveBall(matchEvent, decision);
                captained.ApplyEvent(matchEvent);
                // only managers who follow advice use the elixir, and they wait until it adds two stars
                bool isElixirStrong = page.Match.HasElixir && page.Match.GetCurrentInnings().ElixirLevel > 1;
                if (followsAdvice > 0 && isElixirStrong)
                    captained.UseElixir();
            }
            answers.Given.Add(captained.Answer(matchEvent, decision));
        }
        return answers;

        NamedValues? Decide(MatchEvent matchEvent)
        {
            if (matchEvent.Runs == BallOutcome.Roulette)
                return hand.StopWheel(captained.Wheel!, matchEvent, dice);
            if (matchEvent.Runs == BallOutcome.ManagerBats)
                return HitBall(matchEvent);
            return matchEvent.EventType == EventKind.ChooseAggression ? ChooseTactics(page) : null;
        }
    }

    NamedValues HitBall(MatchEvent ball)
    {
        // the sum of three random numbers is close to a normal distribution
        float randomSum = dice.NextSingle() + dice.NextSingle() + dice.NextSingle();
        float timingError = error * (2 * randomSum - 3);
        return ManagerBall.CreateAnswer(ManagerBall.SideOf(ball), timingError);
    }

    NamedValues ChooseTactics(MatchViewPage page)
    {
        int level = dice.Chance(followsAdvice)
            ? AggressionAdvice.For(page.Match, page.ManagerLevel >= Aggression.ExtremesLevel)
            : dice.Next(Aggression.Defensive, Aggression.Aggressive + 1);
        return page.Match.GetCurrentInnings().IsHomeTeam
            ? Tactics.CreateBattingAnswer(level)
            : Tactics.CreateBowlingAnswer(level);
    }
}
