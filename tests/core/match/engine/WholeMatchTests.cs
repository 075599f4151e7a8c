namespace Vantrel.Core.Tests;

/// <summary>Matches played by the rules alone, with any ball as likely as any other.</summary>
public class WholeMatchTests
{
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
            match.initializeFirstInnings(is_home_team_batting_first: seed % 2 == 0);
            Play(match, dice);
            match.endFirstInningsAndStartSecondInnings();
            Play(match, dice);
            match.storeWinnerIdAndResultMessage();

            ends.Add(CheckResult(match));
        }
        Assert.Equal(["defended", "chased", "tied"], ends.OrderBy(end => end != "defended").ThenBy(end => end));
    }

    static void Play(Match match, Dice dice)
    {
        var innings = match.getCurrentInnings();
        var bowlers = new List<int>();
        while (!match.checkWhetherInningsEnded())
        {
            if (innings.total_balls % 6 == 0) StartOver(match, bowlers);
            int outcome = dice.Pick(outcomes);
            bool is_out = outcome == BallOutcome.Wicket;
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
            if (is_out && !match.checkWhetherInningsEnded()) SendNextBatsman(match);
            if (innings.total_balls % 6 == 0) match.interChangeStrikerandNonStriker();
        }
        Check(innings, bowlers);
    }

    static void StartOver(Match match, List<int> bowlers)
    {
        var innings = match.getCurrentInnings();
        if (innings.is_home_team) match.setOpponentsBowlersRecordAsCurrentlyBowling();
        else match.initializeBowlerBowlingRecords(match.getBestBowlerOutOfTheEligibleOnes()[0], []);
        bowlers.Add(match.getCurrentlyBowlingPlayersMatchBowlingRecords()!.player_id);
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
        Assert.Equal(2, match.getCurrentlyBattingPlayersMatchBattingRecords().Count);
    }

    static void Check(MatchInning innings, List<int> bowlers)
    {
        var batting = innings.batting_score_card;
        var bowling = innings.bowling_score_card;
        Assert.Equal(innings.total_runs, batting.Sum(record => record.runs_scored));
        Assert.Equal(innings.total_runs, bowling.Sum(record => record.runs_conceded));
        Assert.Equal(innings.total_runs, innings.over_data.Sum(over => over.runs));
        Assert.Equal(innings.total_runs, innings.partnership.Sum(pair => pair.total_runs));
        Assert.Equal(innings.total_balls, batting.Sum(record => record.balls_faced));
        Assert.Equal(innings.total_balls, bowling.Sum(record => record.balls_bowled));
        Assert.Equal(innings.total_balls, innings.partnership.Sum(pair => pair.total_balls));
        Assert.Equal(innings.total_wickets, bowling.Sum(record => record.wickets));
        Assert.Equal(innings.total_wickets, batting.Count(record => record.mode_of_dismissal.StartsWith("lbw ")));
        Assert.Equal(innings.total_wickets, innings.fall_of_wickets.Count);

        Assert.InRange(innings.total_balls, 1, 30);
        Assert.All(bowlers.GroupBy(id => id), overs => Assert.InRange(overs.Count(), 1, 2));
        Assert.All(bowlers.Zip(bowlers.Skip(1)), pair => Assert.NotEqual(pair.First, pair.Second));
    }

    static string CheckResult(Match match)
    {
        var (first, second) = (match.first_innings, match.second_innings);
        int lead = first.total_runs - second.total_runs;
        if (lead == 0)
        {
            Assert.Equal((Match.NoTeam, "match tied"), (match.winner_team_id, match.result_message));
            return "tied";
        }
        var winner = lead > 0 ? first : second;
        Assert.Equal(winner.batting_team_id, match.winner_team_id);
        Assert.Equal(winner.batting_team_name + (lead > 0 ? $" Wins by {lead} Runs" : $" Wins by {5 - second.total_wickets} wickets"),
            match.result_message);
        return lead > 0 ? "defended" : "chased";
    }
}
