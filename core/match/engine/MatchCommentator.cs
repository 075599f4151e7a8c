namespace Vantrel.Core;

/// <summary>
/// Adds the details that viewers see and read to a ball's event: the flight of the ball, the mode of dismissal, and the
/// commentary.
/// </summary>
sealed class MatchCommentator
{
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
        var words = new Dice((ulong)dice.Next(0, int.MaxValue));
        commentary = new(words, context.FielderPositions);
        narrator = new(match, words, context.FielderPositions);
    }

    /// <summary>Writes the commentary of a ball that is already on the scorecards.</summary>
    public void WriteCommentary(MatchEvent ball) =>
        ball.Commentary = narrator.WriteCommentary(ball, context.LastFielderPosition?.Invoke() ?? "");

    public void DescribeBall(MatchEvent ball, int outcome)
    {
        int fieldSegment = lastSegment = match.SegmentOf(ball);
        var batsman = match.Striker!;
        var bowler = match.CurrentBowler!;
        switch (outcome)
        {
            case 6:
                if (dice.Chance(0.5f))
                {
                    ball.ShotPower = 1.6f;
                    ball.TrajectoryTime = 1.8f;
                }
                else
                {
                    ball.ShotPower = 1f;
                    ball.TrajectoryTime = 1.3f;
                }
                ball.Commentary = commentary.DescribeSix(batsman, bowler, fieldSegment);
                break;
            case 4:
                ball.IsLofted = dice.Chance(0.5f);
                ball.BounceCount = ball.IsLofted ? dice.Next(1, 3) : 0;
                ball.Commentary = commentary.DescribeFour(batsman, bowler, fieldSegment, ball.IsLofted);
                break;
            case BallOutcome.Wicket:
                if (ball.ModeOfDismissal == "")
                    ChooseDismissal(ball, bowler);
                ball.Commentary = commentary.DescribeWicket(
                    bowler,
                    batsman.SegmentForRightHander(fieldSegment),
                    ball.ModeOfDismissal
                );
                break;
        }
    }

    void ChooseDismissal(MatchEvent ball, MatchBowlingRecord bowler)
    {
        ball.BowlerName = bowler.PlayerName;
        ball.ModeOfDismissal = dice.Pick([Dismissal.Caught, Dismissal.LegBefore, Dismissal.Bowled]);
        if (ball.ModeOfDismissal == Dismissal.Caught)
            ball.CatcherName = match.PickCatcher(dice, match.SegmentOf(ball) - 1);
    }

    /// <summary>
    /// Picks a random field segment for a ball, counted from 1. Boundaries and catches favour the straighter segments,
    /// and no two balls in a row go to the same segment.
    /// </summary>
    public int ChooseFieldSegment(int eventOutcome)
    {
        int segment = eventOutcome is 4 or 6 or BallOutcome.Wicket ? dice.Next(1, 10) : dice.Next(2, 6);
        if (segment > 6)
            segment -= 5;
        return segment != lastSegment ? segment
            : lastSegment == 3 ? 4
            : 3;
    }

    public string DescribeOver()
    {
        var over = match.GetCurrentInnings().Overs[^1];
        return CommentaryEngine.DescribeOver(GetInningsState(), over.Runs, over.Wickets);
    }

    public string DescribeInnings()
    {
        var innings = match.GetCurrentInnings();
        return commentary.DescribeInnings(
            GetInningsState(),
            innings.BattingTeamName,
            innings.IsHomeTeam ? match.AwayTeamName : match.HomeTeamName
        );
    }

    InningsState GetInningsState()
    {
        var innings = match.GetCurrentInnings();
        return new()
        {
            OverNumber = innings.TotalBalls / 6,
            TotalOvers = match.TotalOvers,
            Wickets = innings.TotalWickets,
            PlayersPerSide = match.PlayersPerSide,
            Runs = innings.TotalRuns,
            Target = innings.Number == 2 ? match.FirstInnings.TotalRuns + 1 : -1,
        };
    }
}
