namespace Vantrel.Core;

/// <summary>
/// Plays a match as a sequence of events. Callers must pass each event to <see cref="Match.ApplyEvent"/> before they
/// ask for the next one. Derived classes define who decides for each side, and which events happen between the balls.
/// </summary>
public abstract class MatchFlow
{
    public readonly Match Match;
    protected readonly MatchContext Context;
    protected readonly Dice Dice;
    readonly MatchCommentator? commentator;

    /// <summary>Whether a new batsman comes in before the next ball. At the start of an innings, two do.</summary>
    bool isBatsmanDue;

    /// <summary>The milestone reached with the last ball; empty if there was none.</summary>
    string milestone = "";
    long lastEventId;

    protected MatchFlow(Match match, MatchContext context, bool hasCommentary)
    {
        Match = match;
        Context = context;
        Dice = context.Dice;

        // the commentator has its own random numbers, so that the match is the same with and without commentary
        var commentatorDice = new Dice((ulong)Dice.Next(0, int.MaxValue));
        if (!hasCommentary)
            return;
        Player.MakeLastNamesUnique([.. match.HomeTeamPlayers, .. match.AwayTeamPlayers]);
        commentator = new(match, commentatorDice, context);
    }

    protected bool HasStarted => lastEventId > 0;

    protected MatchInnings Innings => Match.GetCurrentInnings();

    /// <summary>
    /// If a wicket falls on the last ball of an over, whether the next batsman is chosen before the next bowler.
    /// </summary>
    protected virtual bool BatsmanComesBeforeBowler => true;

    protected abstract MatchEvent StartInnings(string lastInningsCommentary);

    protected abstract IEnumerable<MatchEvent> ChooseBowler();

    /// <summary>Brings in the openers, or the next batsman after a wicket.</summary>
    protected abstract IEnumerable<MatchEvent> ChooseBatsmen();

    /// <summary>Asks for the decisions that are needed before the next ball.</summary>
    protected abstract IEnumerable<MatchEvent> PrepareBall(bool overStarts, bool batsmanIsNew);

    /// <summary>
    /// Called at the end of each over. By default, a powerplay ends with the over for which it was taken.
    /// </summary>
    protected virtual void EndPowerplay() => Match.EndPowerplay();

    /// <summary>Returns the outcome of the next ball: see <see cref="BallOutcome"/>.</summary>
    protected abstract int DecideBall();

    protected abstract MatchEvent EndMatch(string lastInningsCommentary);

    /// <summary>Plays both innings. Call this after it has been decided who bats first.</summary>
    protected IEnumerable<MatchEvent> PlayInnings()
    {
        yield return StartInnings("");
        foreach (var step in PlayOvers())
            yield return step;

        string commentary = commentator?.DescribeInnings() ?? "";
        Match.StartSecondInnings();
        yield return StartInnings(commentary);
        foreach (var step in PlayOvers())
            yield return step;

        commentary = commentator?.DescribeInnings() ?? "";
        Match.DecideWinner();
        yield return EndMatch(commentary);
    }

    IEnumerable<MatchEvent> PlayOvers()
    {
        isBatsmanDue = true;
        while (!Match.HasInningsEnded())
        {
            foreach (var step in PlayOver())
                yield return step;
            if (!Match.HasInningsEnded())
                yield return EndOver();
        }
    }

    IEnumerable<MatchEvent> PlayOver()
    {
        int ballsAtEnd = Innings.TotalBalls + Match.BallsPerOver;
        foreach (var step in ChooseBowler())
            yield return step;

        bool overStarts = true;
        while (Innings.TotalBalls < ballsAtEnd && !Match.HasInningsEnded())
        {
            foreach (var step in PlayBall(overStarts))
                yield return step;
            overStarts = false;
        }
    }

    /// <summary>Plays a ball, with the events that come before and after it.</summary>
    IEnumerable<MatchEvent> PlayBall(bool overStarts)
    {
        if (isBatsmanDue)
            foreach (var step in ChooseBatsmen())
                yield return step;
        foreach (var step in PrepareBall(overStarts, isBatsmanDue))
            yield return step;

        var ball = CreateBall();
        yield return ball;
        isBatsmanDue = ball.EventType == EventKind.Out;
        if (milestone != "")
            yield return CreateMilestone(ball);

        if (isBatsmanDue && BatsmanComesBeforeBowler && !Match.HasInningsEnded())
        {
            foreach (var step in ChooseBatsmen())
                yield return step;
            isBatsmanDue = false;
        }
    }

    /// <summary>Adds the commentary to a ball that is already on the scorecards.</summary>
    protected void AddCommentary(MatchEvent ball) => commentator?.WriteCommentary(ball);

    /// <summary>Decides the outcome of the next ball, and creates its event.</summary>
    MatchEvent CreateBall()
    {
        var innings = Innings;
        milestone = "";
        int outcome = DecideBall();
        var ball = BuildEvent(EventKind.Runs, 3);
        (ball.Over, ball.Ball) = Math.DivRem(innings.TotalBalls + 1, Match.BallsPerOver);
        ball.OverBall = ball.Over + ball.Ball / 10.0;
        ball.BatsmanStars = innings.Striker!.CurrentStars;
        ball.BowlerStars = innings.CurrentBowler!.CurrentStars;
        WriteOutcome(ball, outcome);
        return ball;
    }

    /// <summary>Writes a ball's outcome to its event, with the commentary and the milestone reached, if any.</summary>
    protected virtual void WriteOutcome(MatchEvent ball, int outcome)
    {
        bool isOut = outcome == BallOutcome.Wicket;
        ball.EventType = isOut ? EventKind.Out : EventKind.Runs;
        ball.Runs = isOut ? -1 : outcome;
        if (Match.Type != Match.Aimed)
            // byes don't count towards a batsman's fifty or century, nor run-outs towards a bowler's wickets
            milestone = Match.MilestoneOf(ball.IsDismissal() ? BallOutcome.Wicket : ball.CountRunsOffTheBat());
        ball.Total = Innings.TotalRuns + Math.Max(0, ball.Runs);
        if (isOut)
            ball.Wickets++;

        if (commentator != null)
        {
            ball.FieldSegment = ChooseFieldSegment(outcome);
            commentator.DescribeBall(ball, outcome);
        }
    }

    protected virtual int ChooseFieldSegment(int outcome) => commentator!.ChooseFieldSegment(outcome);

    /// <summary>
    /// Creates the event for a milestone. The event names the players involved in the ball, since another batsman may
    /// be on strike now.
    /// </summary>
    MatchEvent CreateMilestone(MatchEvent ball)
    {
        var milestoneEvent = BuildEvent(milestone, 3);
        milestoneEvent.BatsmanId = ball.BatsmanId;
        milestoneEvent.BowlerId = ball.BowlerId;
        return milestoneEvent;
    }

    MatchEvent EndOver()
    {
        EndPowerplay();
        Match.ChangeStrike();
        return BuildEvent(EventKind.OverEnd, 2, commentator?.DescribeOver() ?? "");
    }

    /// <summary>Creates the next event, with the current players and score.</summary>
    protected MatchEvent BuildEvent(string eventType, int timeAllocated, string commentary = "")
    {
        var innings = Innings;
        return new()
        {
            Id = ++lastEventId,
            EventType = eventType,
            InningsNumber = innings.Number,
            BowlerId = innings.CurrentBowler?.PlayerId ?? 0,
            BatsmanId = innings.Striker?.PlayerId ?? 0,
            Total = innings.TotalRuns,
            Wickets = innings.TotalWickets,
            TimeAllocated = timeAllocated,
            Commentary = commentary,
        };
    }
}
