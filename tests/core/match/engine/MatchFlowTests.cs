namespace Vantrel.Core.Tests;

/// <summary>Tests the rules of a whole match without an engine: the outcome of each ball is random.</summary>
public class MatchFlowTests
{
    static readonly int[] outcomes = [0, 0, 1, 1, 2, 3, 4, 6, BallOutcome.Wicket];

    // This plan of the opponent breaks two rules: a bowler may not bowl more than two overs, nor two in a row.
    static readonly int[] planAgainstRules = [101, 101, 102, 101, 103];

    static Match PlayMatchWithRandomBalls(ulong seed)
    {
        var dice = new Dice(seed);
        return PlayMatch(managerBatsFirst: seed % 2 == 0, planAgainstRules, RollDice, RollDice);

        int RollDice() => dice.Pick(outcomes);
    }

    /// <param name="opponentsBowlers">The bowler whom the opponent plans for each over.</param>
    /// <param name="decideBall">Returns the outcome of a ball in the first innings.</param>
    /// <param name="decideReply">Returns the outcome of a ball in the second innings.</param>
    static Match PlayMatch(bool managerBatsFirst, int[] opponentsBowlers, Func<int> decideBall, Func<int> decideReply)
    {
        var match = TestMatch.Create(opponentsBowlers);
        match.StartFirstInnings(managerBatsFirst);
        PlayInnings(match, decideBall);
        match.StartSecondInnings();
        PlayInnings(match, decideReply);
        match.DecideWinner();
        return match;
    }

    /// <summary>The side that bats second wins if it scores more runs than the first. With as many, nobody wins.</summary>
    [Theory]
    [InlineData(2, 1, Ending.Defended)]
    [InlineData(1, 2, Ending.Chased)]
    [InlineData(1, 1, Ending.Tied)]
    public void Side_that_scores_more_runs_off_each_ball_wins(int runsOfFirst, int runsOfSecond, Ending expectedEnding)
    {
        var match = PlayMatch(managerBatsFirst: true, planAgainstRules, () => runsOfFirst, () => runsOfSecond);

        Assert.Equal(expectedEnding, Scorecards.GetEnding(match));
        Scorecards.AssertAddUp(match);
    }

    [Fact]
    public void Scorecards_of_random_matches_add_up()
    {
        for (ulong seed = 0; seed < 300; seed++)
            Scorecards.AssertAddUp(PlayMatchWithRandomBalls(seed));
    }

    /// <summary>A bowler may not bowl two overs in a row.</summary>
    [Fact]
    public void Best_bowler_replaces_one_who_is_planned_for_two_overs_in_a_row()
    {
        const int PlannedTwice = 101;
        const int BestBowler = 105;
        var match = TestMatch.Create(PlannedTwice, PlannedTwice, 102, 103, BestBowler);
        match.GetPlayer(BestBowler)!.BowlingStars = 10;

        var bowlers = PlayInningsOfManager(match);

        Assert.Equal([PlannedTwice, BestBowler], bowlers[..2]);
    }

    /// <summary>Plays the innings in which the opponent bowls, and returns the bowler of each over.</summary>
    static List<int> PlayInningsOfManager(Match match)
    {
        match.StartFirstInnings(isHomeTeamBattingFirst: true);
        PlayInnings(match, decideBall: () => 1);
        return match.FirstInnings.Overs.ConvertAll(over => over.BowlerId);
    }

    static void PlayInnings(Match match, Func<int> decideBall)
    {
        var innings = match.GetCurrentInnings();
        while (!match.HasInningsEnded())
        {
            if (innings.TotalBalls % Match.BallsPerOver == 0)
                StartOver(match);

            var ball = CreateBall(match, decideBall());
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
