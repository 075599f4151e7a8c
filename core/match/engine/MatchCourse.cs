namespace Vantrel.Core;

/// <summary>
/// The course of a match, event after event. It stands still at every event until it is asked for the next one, and
/// relies on <see cref="Match.enter"/> having taken in the last. Who decides for the two sides, and what is told on the
/// way, is up to the kinds of match that derive from it.
/// </summary>
public abstract class MatchCourse(Match match, MatchContext context)
{
    public readonly Match match = match;
    protected readonly MatchContext context = context;
    protected readonly Dice dice = context.Dice;

    string milestone = "";

    protected MatchInning Innings => match.getCurrentInnings();

    /// <summary>After a wicket on the last ball of an over: the next batsman comes in before the next bowler is chosen.</summary>
    protected virtual bool BatsmanComesFirst => true;

    protected abstract MatchEvent startInnings(string last_innings_commentary);

    /// <summary>Settles who bowls the over that starts.</summary>
    protected abstract IEnumerable<MatchEvent> chooseBowler();

    /// <summary>Brings in the openers, or the next batsman after a wicket.</summary>
    protected abstract IEnumerable<MatchEvent> chooseBatsmen();

    /// <summary>Settles how the next ball is played.</summary>
    protected abstract IEnumerable<MatchEvent> prepareBall(bool over_starts, bool batsman_is_new);

    /// <summary>Decides what the next ball brings (see <see cref="BallOutcome"/>).</summary>
    protected abstract int decideBall();

    protected abstract MatchEvent endOver();

    protected abstract MatchEvent endMatch(string last_innings_commentary);

    protected abstract string inningsEndCommentary();

    /// <summary>Both innings and the result, once it is known who bats first.</summary>
    protected IEnumerable<MatchEvent> playInnings()
    {
        yield return startInnings("");
        foreach (var step in playOvers()) yield return step;

        string commentary = inningsEndCommentary();
        match.endFirstInningsAndStartSecondInnings();
        yield return startInnings(commentary);
        foreach (var step in playOvers()) yield return step;

        commentary = inningsEndCommentary();
        match.storeWinnerIdAndResultMessage();
        yield return endMatch(commentary);
    }

    IEnumerable<MatchEvent> playOvers()
    {
        bool batsman_is_due = true;
        while (!match.checkWhetherInningsEnded())
        {
            int over_end = Innings.total_balls + 6;
            foreach (var step in chooseBowler()) yield return step;

            for (bool over_starts = true; Innings.total_balls < over_end && !match.checkWhetherInningsEnded(); over_starts = false)
            {
                if (batsman_is_due)
                    foreach (var step in chooseBatsmen()) yield return step;
                foreach (var step in prepareBall(over_starts, batsman_is_due)) yield return step;

                var ball = playNextBall();
                yield return ball;
                if (milestone != "") yield return buildEvent(milestone, 3);

                batsman_is_due = ball.event_type == "out";
                if (batsman_is_due && BatsmanComesFirst && !match.checkWhetherInningsEnded())
                {
                    foreach (var step in chooseBatsmen()) yield return step;
                    batsman_is_due = false;
                }
            }
            if (!match.checkWhetherInningsEnded()) yield return endOver();
        }
    }
}
