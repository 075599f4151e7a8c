namespace Vantrel.Core;

/// <summary>
/// Adds the details that viewers see and read to a ball's event: the flight of the ball, the mode of dismissal, and the
/// commentary.
/// </summary>
sealed class MatchCommentator
{
    /// <summary>
    /// Where batsmen make their ones and twos in matches between clubs. One in six goes to fine leg or third man.
    /// </summary>
    static readonly int[] segmentsOfRuns = [1, 2, 2, 2, 3, 3, 4, 4, 5, 5, 5, 6];

    readonly Match match;
    readonly Dice dice;
    readonly MatchContext context;
    readonly CommentaryEngine commentary;
    readonly Narrator narrator;
    int lastSegment;

    public MatchCommentator(Match match, Dice dice, MatchContext context)
    {
        this.match = match;
        this.dice = dice;
        this.context = context;
        // the commentary depends on the fielders on the screen, so it uses separate random numbers: otherwise, the
        // screen would influence the match
        var commentaryDice = new Dice((ulong)dice.Next(0, int.MaxValue));
        commentary = new(
            commentaryDice,
            context.FielderPositions ?? (() => OrdinaryBallLines.GetField(match.GetCurrentInnings()).Positions)
        );
        narrator = new(match, commentaryDice, context.FielderPositions);
    }

    /// <summary>Writes the commentary of a ball that is already on the scorecards.</summary>
    public void WriteCommentary(MatchEvent ball)
    {
        string fielder = context.LastFielderPosition?.Invoke() ?? "";
        ball.Commentary = narrator.WriteCommentary(ball, fielder);
    }

    public void DescribeBall(MatchEvent ball, int outcome)
    {
        lastSegment = match.SegmentOf(ball);
        var batsman = match.Striker!;
        var bowler = match.CurrentBowler!;
        switch (outcome)
        {
            case 6:
                bool isHigh = dice.Chance(0.5f);
                ball.ShotPower = isHigh ? 1.6f : 1f;
                ball.TrajectoryTime = isHigh ? 1.8f : 1.3f;
                ball.Commentary = commentary.DescribeSix(batsman, bowler, lastSegment);
                break;
            case 4:
                ball.IsLofted = dice.Chance(0.5f);
                ball.BounceCount = ball.IsLofted ? dice.Next(1, 3) : 0;
                ball.Commentary = commentary.DescribeFour(batsman, bowler, lastSegment, ball.IsLofted);
                break;
            case 0:
                // managers choose where their own balls go, and nobody misses those that a fielder has dropped
                bool isHit = ball.IsOwn || match.Type == Match.Aimed || ball.DroppedCatch > 0;
                ball.IsMissed = !isHit && narrator.DrawMiss();
                break;
            case BallOutcome.Wicket:
                if (ball.ModeOfDismissal == "")
                    ChooseDismissal(ball, bowler);
                // these lines name a fielder
                if (ball.IsCaughtByBowler())
                    break;
                // fours and sixes have lines of their own for left-handers, but wickets don't
                int segment = batsman.SegmentForRightHander(lastSegment);
                ball.Commentary = commentary.DescribeWicket(bowler, segment, ball.ModeOfDismissal);
                break;
        }
    }

    void ChooseDismissal(MatchEvent ball, MatchBowlingRecord bowler)
    {
        ball.BowlerName = bowler.PlayerName;
        ball.ModeOfDismissal = dice.Pick([Dismissal.Caught, Dismissal.LegBefore, Dismissal.Bowled]);
        if (ball.ModeOfDismissal == Dismissal.Caught)
            ball.CatcherName = match.PickCatcher(dice, sector: match.SegmentOf(ball) - 1);
    }

    /// <summary>
    /// Picks a random field segment for a ball, counted from 1. Boundaries and catches favour the straighter segments,
    /// and no two balls in a row go to the same segment.
    /// </summary>
    public int ChooseFieldSegment(int eventOutcome)
    {
        int segment = DrawSegment(eventOutcome);
        if (segment != lastSegment)
            return segment;
        return lastSegment == 3 ? 4 : 3;
    }

    int DrawSegment(int eventOutcome)
    {
        bool isBoundaryOrWicket = eventOutcome is 4 or 6 or BallOutcome.Wicket;
        if (isBoundaryOrWicket)
            return DrawSegmentOfBigShot();
        bool canGoFine = eventOutcome > 0 && !match.IsFiveOverMatch;
        return canGoFine ? dice.Pick(segmentsOfRuns) : dice.Next(2, 6);
    }

    /// <summary>Draws one of the six segments. Those from 2 to 4 are twice as likely as the others.</summary>
    int DrawSegmentOfBigShot()
    {
        int draw = dice.Next(1, 10);
        // 7, 8 and 9 stand for the segments 2, 3 and 4 once more
        return draw > Match.Sectors ? draw - 5 : draw;
    }

    public string DescribeOver()
    {
        var over = match.GetCurrentInnings().Overs[^1];
        return CommentaryEngine.DescribeOver(GetInningsState(), over.Runs, over.Wickets);
    }

    public string DescribeInnings()
    {
        var innings = match.GetCurrentInnings();
        string bowlingTeamName = innings.IsHomeTeam ? match.AwayTeamName : match.HomeTeamName;
        return commentary.DescribeInnings(GetInningsState(), innings.BattingTeamName, bowlingTeamName);
    }

    InningsState GetInningsState()
    {
        var innings = match.GetCurrentInnings();
        return new()
        {
            OverNumber = innings.TotalBalls / Match.BallsPerOver,
            TotalOvers = match.TotalOvers,
            Wickets = innings.TotalWickets,
            PlayersPerSide = match.PlayersPerSide,
            Runs = innings.TotalRuns,
            Target = innings.Number == 2 ? match.FirstInnings.TotalRuns + 1 : -1,
        };
    }
}
