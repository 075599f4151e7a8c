namespace Vantrel.Core;

/// <summary>
/// The course of a match, event after event. It stands still at every event until it is asked for the next one, and
/// counts on <see cref="Match.Enter"/> having taken in the last. Who decides for the two sides, and which steps are told
/// on the way, is up to the kinds of match that derive from it.
/// </summary>
public abstract class MatchCourse
{
    public readonly Match match;
    protected readonly MatchContext context;
    protected readonly Dice dice;
    readonly MatchTeller? teller;
    string milestone = "";
    long last_event_id;

    protected MatchCourse(Match match, MatchContext context, bool is_told)
    {
        this.match = match;
        this.context = context;
        dice = context.Dice;

        // dice of its own, so that a match is the same whether it is told or not
        var teller_dice = new Dice((ulong)dice.Between(0, int.MaxValue));
        if (is_told) teller = new(match, teller_dice);
    }

    protected bool HasStarted => last_event_id > 0;

    protected MatchInning Innings => match.getCurrentInnings();

    /// <summary>After a wicket on an over's last ball the next batsman comes in before the next bowler.</summary>
    protected virtual bool BatsmanComesFirst => true;

    protected abstract MatchEvent StartInnings(string last_innings_commentary);

    /// <summary>Settles who bowls the over that starts.</summary>
    protected abstract IEnumerable<MatchEvent> ChooseBowler();

    /// <summary>Brings in the openers, or the next batsman after a wicket.</summary>
    protected abstract IEnumerable<MatchEvent> ChooseBatsmen();

    /// <summary>Settles how the next ball is played.</summary>
    protected abstract IEnumerable<MatchEvent> PrepareBall(bool over_starts, bool batsman_is_new);

    /// <summary>Decides what the next ball brings: see <see cref="BallOutcome"/>.</summary>
    protected abstract int DecideBall();

    protected abstract MatchEvent EndMatch(string last_innings_commentary);

    /// <summary>Both innings and the result, once it is settled who bats first.</summary>
    protected IEnumerable<MatchEvent> PlayInnings()
    {
        yield return StartInnings("");
        foreach (var step in PlayOvers()) yield return step;

        string commentary = teller?.TellInnings() ?? "";
        match.endFirstInningsAndStartSecondInnings();
        yield return StartInnings(commentary);
        foreach (var step in PlayOvers()) yield return step;

        commentary = teller?.TellInnings() ?? "";
        match.storeWinnerIdAndResultMessage();
        yield return EndMatch(commentary);
    }

    IEnumerable<MatchEvent> PlayOvers()
    {
        bool batsman_is_due = true;
        while (!match.checkWhetherInningsEnded())
        {
            int over_end = Innings.total_balls + 6;
            foreach (var step in ChooseBowler()) yield return step;

            bool over_starts = true;
            while (Innings.total_balls < over_end && !match.checkWhetherInningsEnded())
            {
                if (batsman_is_due)
                    foreach (var step in ChooseBatsmen()) yield return step;
                foreach (var step in PrepareBall(over_starts, batsman_is_due)) yield return step;
                over_starts = false;

                var ball = playNextBall();
                yield return ball;
                batsman_is_due = ball.event_type == "out";
                if (milestone != "") yield return TellMilestone(ball);

                if (batsman_is_due && BatsmanComesFirst && !match.checkWhetherInningsEnded())
                {
                    foreach (var step in ChooseBatsmen()) yield return step;
                    batsman_is_due = false;
                }
            }
            if (!match.checkWhetherInningsEnded()) yield return EndOver();
        }
    }

    MatchEvent playNextBall()
    {
        var innings = Innings;
        milestone = "";
        int outcome = DecideBall();
        var ball = buildEvent("runs", 3);
        (ball.over, ball.ball) = Math.DivRem(innings.total_balls + 1, 6);
        ball.over_ball = ball.over + ball.ball / 10.0;
        ball.bat_power = innings.AtCrease(on_strike: true)!.bat_power;
        ball.ball_power = innings.CurrentBowler()!.ball_power;
        SettleBall(ball, outcome);
        return ball;
    }

    /// <summary>Writes into a ball's event what the ball brought.</summary>
    protected virtual void SettleBall(MatchEvent ball, int outcome)
    {
        bool is_out = outcome == BallOutcome.Wicket;
        ball.event_type = is_out ? "out" : "runs";
        ball.runs = is_out ? -1 : outcome;
        if (match.type != Match.NewGameplay)
            milestone = match.checkAndSendSpecialMatchEvents(is_out ? outcome : ball.RunsOffTheBat());
        ball.total = Innings.total_runs + Math.Max(0, ball.runs);
        if (is_out) ball.wickets++;
        if (teller == null) return;
        ball.field_segment = ChooseFieldSegment(outcome);
        teller.TellBall(ball, outcome);
    }

    protected virtual int ChooseFieldSegment(int outcome) => teller!.getFieldSegmentForNextEvent(outcome);

    /// <summary>It belongs to those of the ball, whoever is on strike now.</summary>
    MatchEvent TellMilestone(MatchEvent ball)
    {
        var feat = buildEvent(milestone, 3);
        (feat.batsman_id, feat.bowler_id) = (ball.batsman_id, ball.bowler_id);
        return feat;
    }

    MatchEvent EndOver()
    {
        match.checkAndEndPowerplayAtOverEnd();
        match.interChangeStrikerandNonStriker();
        return buildEvent("post_over", 2, teller?.TellOver() ?? "");
    }

    /// <summary>The next event, as things stand at this moment.</summary>
    protected MatchEvent buildEvent(string event_type, int time_allocated, string commentary = "")
    {
        var innings = Innings;
        return new()
        {
            id = ++last_event_id,
            event_type = event_type,
            inning = innings.number,
            bowler_id = innings.CurrentBowler()?.player_id ?? 0,
            batsman_id = innings.AtCrease(on_strike: true)?.player_id ?? 0,
            total = innings.total_runs,
            wickets = innings.total_wickets,
            time_allocated = time_allocated,
            commentary = commentary,
        };
    }
}
