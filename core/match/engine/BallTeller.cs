namespace Vantrel.Core;

/// <summary>Tells how a ball went: where it was hit, how it flew, how the batsman got out, and what is said about it.</summary>
sealed class BallTeller(Match match, Dice dice)
{
    readonly LocalSimulationCommentaryEngine commentary = new(dice);

    public void tell(MatchEvent ball, int outcome)
    {
        int field_segment = match.SegmentOf(ball);
        var batsman = match.getOnstrikeBatsmanBattingRecord()!;
        var bowler = match.getCurrentlyBowlingPlayersMatchBowlingRecords()!;
        switch (outcome)
        {
            case 6:
                (ball.shot_power, ball.trajectory_time) = dice.Between(0, 2) == 0 ? (1.6f, 1.8f) : (1f, 1.3f);
                ball.commentary = commentary.sixEventCommentary(batsman, bowler, field_segment);
                break;
            case 4:
                ball.is_lofty = dice.Between(0, 2) == 1;
                ball.bounces_count = ball.is_lofty ? dice.Between(1, 3) : 0;
                ball.commentary = commentary.fourEventCommentary(batsman, bowler, field_segment, ball.is_lofty);
                break;
            case BallOutcome.Wicket:
                ball.mode_of_dismissal = dice.Pick(["CAUGHT", "LBW", "BOWLED"]);
                if (ball.mode_of_dismissal == "CAUGHT") ball.catcher_name = match.getCatchersName(dice);
                ball.bowler_name = bowler.player_name;
                ball.commentary = commentary.wicketEventCommentary(bowler, field_segment, ball.mode_of_dismissal);
                break;
        }
    }

    /// <summary>
    /// Draws where a ball goes, counted from 1. Boundaries and catches favour the straighter segments, and no two balls
    /// in a row go the same way.
    /// </summary>
    public int getFieldSegmentForNextEvent(int event_outcome)
    {
        int last = match.getLastBallEvent()?.field_segment ?? 0;
        int segment = event_outcome is 4 or 6 or BallOutcome.Wicket ? dice.Between(1, 10) : dice.Between(2, 6);
        if (segment > 6) segment -= 5;
        return segment != last ? segment : last == 3 ? 4 : 3;
    }
}
