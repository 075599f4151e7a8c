namespace Vantrel.Core.Tests;

/// <summary>Tests the rules of a whole match without an engine: the outcome of each ball is random.</summary>
public class MatchFlowTests
{
    static readonly int[] outcomes = [0, 0, 1, 1, 2, 3, 4, 6, BallOutcome.Wicket];

    /// <summary>
    /// A match in which the opponent's plan breaks two rules: a bowler may not bowl more than two overs, nor two in a
    /// row, but player 101 is to bowl the first two and the fourth.
    /// </summary>
    static Match PlayMatch(ulong seed)
    {
        var match = TestMatch.Create(101, 101, 102, 101, 103);
        var dice = new Dice(seed);
        match.StartFirstInnings(isHomeTeamBattingFirst: seed % 2 == 0);
        PlayInnings(match, dice);
        match.StartSecondInnings();
        PlayInnings(match, dice);
        match.DecideWinner();
        return match;
    }

    [Fact]
    public void Scorecards_add_up_whether_matches_are_won_lost_or_tied()
    {
        var endings = new HashSet<Ending>();
        for (ulong seed = 0; seed < 300; seed++)
        {
            var match = PlayMatch(seed);
            var ending = Scorecards.AssertAddUp(match);
            endings.Add(ending);
        }
        Assert.Equal([Ending.Defended, Ending.Chased, Ending.Tied], endings.Order());
    }

    /// <summary>A bowler may bowl two overs, but not in a row. The opponent's plan ignores this.</summary>
    [Fact]
    public void Another_bowler_replaces_one_who_is_not_allowed_to_bowl()
    {
        const int PlannedForThreeOvers = 101;

        var match = PlayMatch(seed: 0);

        var bowlers = match.FirstInnings.Overs.ConvertAll(over => over.BowlerId);
        Assert.Equal(PlannedForThreeOvers, bowlers[0]);
        Assert.NotEqual(PlannedForThreeOvers, bowlers[1]);
    }

    static void PlayInnings(Match match, Dice dice)
    {
        var innings = match.GetCurrentInnings();
        while (!match.HasInningsEnded())
        {
            if (innings.TotalBalls % Match.BallsPerOver == 0)
                StartOver(match);

            var ball = CreateBall(match, dice.Pick(outcomes));
            innings.HandleBallEvent(ball);
            innings.UpdatePartnership(ball);

            if (ball.EventType == EventKind.Out && !match.HasInningsEnded())
                SendNextBatsman(match);
            if (innings.TotalBalls % Match.BallsPerOver == 0)
                match.ChangeStrike();
        }
    }

    static MatchEvent CreateBall(Match match, int outcome)
    {
        var innings = match.GetCurrentInnings();
        bool isOut = outcome == BallOutcome.Wicket;
        return new()
        {
            EventType = isOut ? EventKind.Out : EventKind.Runs,
            Runs = isOut ? -1 : outcome,
            BatsmanId = match.Striker!.PlayerId,
            BowlerId = match.CurrentBowler!.PlayerId,
            Total = innings.TotalRuns + (isOut ? 0 : outcome),
            Wickets = innings.TotalWickets + (isOut ? 1 : 0),
            ModeOfDismissal = isOut ? Dismissal.LegBefore : "",
        };
    }

    static void StartOver(Match match)
    {
        var innings = match.GetCurrentInnings();
        if (innings.IsHomeTeam)
            match.BringOnOpponentBowler();
        else
            match.BringOnBowler(match.ProposeBowler()[0], []);
        if (innings.TotalBalls > 0)
            return;

        match.SendInOpeners(match.ProposeOpeners());
        innings.StartPartnership(new() { EventType = "new_batsman" });
    }

    static void SendNextBatsman(Match match)
    {
        var innings = match.GetCurrentInnings();
        if (innings.IsHomeTeam)
            match.SendInBatsman(match.ProposeBatsman()[0]);
        else
            match.SendInOpponentBatsman();
        innings.StartPartnership(new() { EventType = "new_batsman" });
        Assert.Equal(2, match.BatsmenAtCrease().Count);
    }
}
