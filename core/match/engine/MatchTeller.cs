/*
 * Adds flight, manner of dismissal and commentary to a ball whose outcome is already decided, and
 * sums up overs and innings in words. TellBall remembers the segment of the ball in last_segment,
 * which getFieldSegmentForNextEvent then avoids. Both draw from the same dice, so adding or
 * reordering draws changes what follows.
 */
namespace Vantrel.Core;

/// <summary>What those who watch a match see and hear of it: how a ball flew, how the batsman got out, what is said.</summary>
public sealed class MatchTeller(Match match, Dice dice)
{
    readonly LocalSimulationCommentaryEngine commentary = new(dice);
    /// <summary>
    /// 0 is no segment, so before the first ball no draw is turned away.
    /// </summary>
    int last_segment;

    public void TellBall(MatchEvent ball, int outcome)
    {
        // Remembered for each outcome, even those that get no commentary below.
        int field_segment = last_segment = match.SegmentOf(ball);
        var batsman = match.getOnstrikeBatsmanBattingRecord()!;
        var bowler = match.getCurrentlyBowlingPlayersMatchBowlingRecords()!;
        switch (outcome)
        {
            case 6:
                (ball.shot_power, ball.trajectory_time) = dice.Chance(0.5f) ? (1.6f, 1.8f) : (1f, 1.3f);
                ball.commentary = commentary.sixEventCommentary(batsman, bowler, field_segment);
                break;
            case 4:
                ball.is_lofty = dice.Chance(0.5f);
                // Between leaves out its upper bound, so a lofted four bounces once or twice.
                ball.bounces_count = ball.is_lofty ? dice.Between(1, 3) : 0;
                ball.commentary = commentary.fourEventCommentary(batsman, bowler, field_segment, ball.is_lofty);
                break;
            case BallOutcome.Wicket:
                // A dismissal that the ball already carries is kept. The commentary needs the
                // mode, so it is drawn first.
                if (ball.mode_of_dismissal == "") Dismiss(ball, bowler);
                ball.commentary = commentary.wicketEventCommentary(bowler, field_segment, ball.mode_of_dismissal);
                break;
        }
    }

    void Dismiss(MatchEvent ball, MatchBowlingRecord bowler)
    {
        ball.bowler_name = bowler.player_name;
        ball.mode_of_dismissal = dice.Pick(["CAUGHT", "LBW", "BOWLED"]);
        if (ball.mode_of_dismissal == "CAUGHT") ball.catcher_name = match.getCatchersName(dice);
    }

    /// <summary>
    /// Draws where a ball goes, counted from 1. Boundaries and catches favour the straighter segments, and no two balls
    /// in a row go the same way.
    /// </summary>
    public int getFieldSegmentForNextEvent(int event_outcome)
    {
        // Draws 1 to 9 or 2 to 5. Of the nine, 7, 8 and 9 fold onto 2, 3 and 4, which thus come up
        // twice as often as 1, 5 and 6.
        int segment = event_outcome is 4 or 6 or BallOutcome.Wicket ? dice.Between(1, 10) : dice.Between(2, 6);
        if (segment > 6) segment -= 5;
        return segment != last_segment ? segment : last_segment == 3 ? 4 : 3;
    }

    public string TellOver()
    {
        // Needs an over in over_data; an empty list throws.
        var over = match.getCurrentInnings().over_data[^1];
        return LocalSimulationCommentaryEngine.overEndCommentary(Score(), over.runs, over.wickets);
    }

    public string TellInnings()
    {
        var innings = match.getCurrentInnings();
        return commentary.inningsEndCommentary(
            Score(), innings.batting_team_name, innings.is_home_team ? match.away_team_name : match.home_team_name);
    }

    /// <summary>
    /// The target is one more than getScoreToPass gives: after 39 runs it is 40. Only completed
    /// overs count, so 29 balls make 4.
    /// </summary>
    InningsState Score()
    {
        var innings = match.getCurrentInnings();
        return new()
        {
            over_number = innings.total_balls / 6,
            total_overs = match.total_overs,
            total_wicket_lost = innings.total_wickets,
            max_no_of_players_allowed = match.max_number_of_players,
            current_innings_total_score = innings.total_runs,
            target_for_second_innings = innings.number == 2 ? match.first_innings.total_runs + 1 : -1,
        };
    }
}
