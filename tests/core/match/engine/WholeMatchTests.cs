/*
 * Drives a match ball by ball through the methods of Match, with dice in place of the engine. A
 * test match starts the first innings, plays it, changes over, plays the second and stores the
 * winner, after which Scorecards.Check verifies the sums. Play repeats the steps of a ball until
 * the innings ends, and calls StartOver and SendNextBatsman when a bowler or batsman is needed.
 * Both choose players differently for the manager's team and for the opponent.
 */
namespace Vantrel.Core.Tests;

/// <summary>Matches played by the rules alone, with any ball as likely as any other.</summary>
public class WholeMatchTests
{
    /// <summary>
    /// Dots and singles are listed twice, so each comes up in two of nine balls and a wicket in one
    /// of nine.
    /// </summary>
    static readonly int[] outcomes = [0, 0, 1, 1, 2, 3, 4, 6, BallOutcome.Wicket];

    [Fact]
    public void Scorecards_add_up_and_bowlers_keep_to_their_overs()
    {
        var ends = new HashSet<string>();
        for (ulong seed = 0; seed < 300; seed++)
        {
            // the opponent's plan breaks the rules on purpose
            var match = MatchFixture.Create(101, 101, 102, 101, 103);
            var dice = new Dice(seed);
            // Alternating who bats first takes both teams through both innings.
            match.initializeFirstInnings(is_home_team_batting_first: seed % 2 == 0);
            Play(match, dice);
            match.endFirstInningsAndStartSecondInnings();
            Play(match, dice);
            match.storeWinnerIdAndResultMessage();

            ends.Add(Scorecards.Check(match));
        }
        // A set has no order to rely on. The first key puts "defended" in front, and the second
        // sorts the other two by name.
        Assert.Equal(["defended", "chased", "tied"], ends.OrderBy(end => end != "defended").ThenBy(end => end));
    }

    static void Play(Match match, Dice dice)
    {
        var innings = match.getCurrentInnings();
        while (!match.checkWhetherInningsEnded())
        {
            // This also holds at zero balls, so the first over of the innings starts here too.
            if (innings.total_balls % 6 == 0) StartOver(match);
            int outcome = dice.Pick(outcomes);
            bool is_out = outcome == BallOutcome.Wicket;
            // The event carries the score after the ball. A wicket has -1 as its runs, so the
            // total must be kept apart from that number.
            var ball = new MatchEvent
            {
                event_type = is_out ? "out" : "runs",
                runs = is_out ? -1 : outcome,
                batsman_id = match.getOnstrikeBatsmanBattingRecord()!.player_id,
                bowler_id = match.getCurrentlyBowlingPlayersMatchBowlingRecords()!.player_id,
                total = innings.total_runs + (is_out ? 0 : outcome),
                wickets = innings.total_wickets + (is_out ? 1 : 0),
                mode_of_dismissal = is_out ? "LBW" : "",
            };
            innings.handleBallEvent(ball);
            innings.updatePartnershipRow(ball);
            // The last wicket or the last ball may have ended the innings, and then nobody may
            // come in.
            if (is_out && !match.checkWhetherInningsEnded()) SendNextBatsman(match);
            // The ball has been counted by now, so this is the end of an over, where the batsmen
            // change ends.
            if (innings.total_balls % 6 == 0) match.interChangeStrikerandNonStriker();
        }
    }

    static void StartOver(Match match)
    {
        var innings = match.getCurrentInnings();
        // When the home team bats, the opponent bowls by its plan. Otherwise the first of the
        // eligible bowlers is taken, as a manager might choose.
        if (innings.is_home_team) match.setOpponentsBowlersRecordAsCurrentlyBowling();
        else match.initializeBowlerBowlingRecords(match.getBestBowlerOutOfTheEligibleOnes()[0], []);
        // Later overs need a new bowler but keep their batsmen; openers and the first partnership
        // belong to the start of the innings.
        if (innings.total_balls > 0) return;

        match.initializeOpenerBattingRecords(match.getTopTwoBatsmanForOpenersSelection());
        innings.initializePartnership(new() { event_type = "new_batsman" });
    }

    static void SendNextBatsman(Match match)
    {
        var innings = match.getCurrentInnings();
        if (innings.is_home_team) match.initializeUserTeamsBattingRecord(match.getNextBestAvailableBatsman()[0]);
        else match.initializeNextOpponentBatsman();
        innings.initializePartnership(new() { event_type = "new_batsman" });
        // The dismissed batsman must have left and exactly one have replaced him.
        Assert.Equal(2, match.getCurrentlyBattingPlayersMatchBattingRecords().Count);
    }
}
