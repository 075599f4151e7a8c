/*
 * Checks single rules of a match without playing it through. Most tests let Started open an
 * innings with a bowler and two openers, then set figures by hand and ask the match for its
 * answer. The tests for fielding and aiming prepare their own match, because they need full teams
 * or no openers. The last two use an empty Match, since their rules depend on nothing but the
 * events or the partnership.
 */
namespace Vantrel.Core.Tests;

public class MatchRulesTests
{
    /// <summary>
    /// Ids from 1 belong to the manager's team and ids from 101 to the opponent. The bowler must
    /// come from the side that isn't batting, hence 101 or 2.
    /// </summary>
    static Match Started(bool manager_bats)
    {
        var match = MatchFixture.Create(101, 102, 103, 104, 105);
        match.initializeFirstInnings(manager_bats);
        match.initializeBowlerBowlingRecords(manager_bats ? 101 : 2, []);
        match.initializeOpenerBattingRecords(match.getTopTwoBatsmanForOpenersSelection());
        return match;
    }

    /// <summary>
    /// The records hold the figures from before the ball. 48 and a four make 52, which passes
    /// fifty, and 96 and a six make 102, which passes a hundred, whereas 102 was past it already. A
    /// wicket makes a haul if three are on record, but not if there are two.
    /// </summary>
    [Theory]
    [InlineData(48, 0, 4, "fifty")]
    [InlineData(96, 0, 6, "century")]
    [InlineData(102, 0, 4, "")]
    [InlineData(0, 2, BallOutcome.Wicket, "")]
    [InlineData(0, 3, BallOutcome.Wicket, "wicket_haul")]
    public void Milestones(int runs, int wickets, int outcome, string milestone)
    {
        var match = Started(manager_bats: true);
        match.getOnstrikeBatsmanBattingRecord()!.runs_scored = runs;
        match.getCurrentlyBowlingPlayersMatchBowlingRecords()!.wickets = wickets;
        Assert.Equal(milestone, match.checkAndSendSpecialMatchEvents(outcome));
    }

    [Fact]
    public void A_choice_that_is_none_falls_back_to_the_best_player()
    {
        var match = Started(manager_bats: true);
        // No player has the id -1. The valid choice 3 moves up to take the strike, and 1 fills the
        // place at the other end.
        match.initializeOpenerBattingRecords([-1, 3]);
        Assert.Equal((3, 1), (match.getOnstrikeBatsmanBattingRecord()!.player_id, match.getOffstrikeBatsmanBattingRecord()!.player_id));

        match.first_innings.handleBallEvent(new() { event_type = "out", batsman_id = 3, wickets = 1 });
        // Player 3 has just been dismissed and can't be chosen again. 1 is still batting, so 2
        // comes in, as number three in the order.
        match.initializeUserTeamsBattingRecord(3);
        Assert.Equal((2, 3), (match.getOnstrikeBatsmanBattingRecord()!.player_id, match.getOnstrikeBatsmanBattingRecord()!.batting_position));

        match = Started(manager_bats: false);
        // Six balls complete the over of player 2, so he can't be chosen for the next one and 6
        // comes on instead.
        match.first_innings.total_balls = 6;
        match.initializeBowlerBowlingRecords(2, []);
        Assert.Equal(6, match.getCurrentlyBowlingPlayersMatchBowlingRecords()!.player_id);
    }

    [Fact]
    public void Strength_follows_the_bowler_the_powerplay_and_the_boosts()
    {
        var match = Started(manager_bats: true);
        var (striker, bowler) = (match.getOnstrikeBatsmanBattingRecord()!, match.getCurrentlyBowlingPlayersMatchBowlingRecords()!);
        Assert.Equal(9, striker.bat_power);

        match.first_innings.powerplay_start = true;
        // The powerplay counts once the bat power is worked out again, which raises it from 9 to
        // 10.
        match.resetBatsmanBatPowerBasedOnBowlerType();
        striker.form_boost = 10;
        bowler.fitness_boost = -50;
        // Boosts are percentages: 10 becomes 11 with a boost of 10, and the bowler's 3 becomes 1.5
        // with one of -50. The difference is 9.5, compared to four decimals because these are
        // floats.
        Assert.Equal(10 * 1.1f - 3 * 0.5f, match.getStarDifference(), 4);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_bowler_bowls_and_nobody_stands_in_two_places(bool manager_bats)
    {
        var match = MatchFixture.Create(101, 102, 103, 104, 105);
        // Both sides need eleven players here, so that nine fielders are left besides the bowler
        // and the wicket-keeper.
        match.playing_xi_ids = [.. Enumerable.Range(1, 11)];
        match.away_team_match_order.batting_positions = [.. Enumerable.Range(1, 11).Select(i => BattingPosition.create(i, 100 + i))];
        match.initializeFirstInnings(manager_bats);
        int bowler = manager_bats ? 103 : 3;
        match.initializeBowlerBowlingRecords(bowler, []);
        match.first_innings.powerplay_start = true;

        for (ulong seed = 0; seed < 20; seed++)
        {
            // Without this, positions from the previous seed would still be there when the field
            // is set again.
            match.getFieldingInformation().Clear();
            match.setDefaultFieldingData(new Dice(seed));
            var field = match.getFieldingInformation();
            // The keys are players and the values positions, so two players in one place would
            // bring the count below nine.
            Assert.Equal(9, field.Values.Distinct().Count());
            // During a powerplay, exactly two fielders may have a position above 12.
            Assert.Equal(2, field.Values.Count(position => position > 12));
            Assert.DoesNotContain(bowler, field.Keys);
            // A catch goes to somebody other than the bowler. The name contains the id, which is
            // how he is recognised.
            Assert.NotEqual($"A. Player{bowler}", match.getCatchersName(new Dice(seed)));
        }
    }

    [Fact]
    public void The_next_over_is_aimed_like_the_last_one()
    {
        var match = MatchFixture.Create();
        match.initializeFirstInnings(is_home_team_batting_first: false);
        Assert.Equal([0, 0, 0, 1, 1, 1], match.getDefaultPitchGridList());

        match.initializeBowlerBowlingRecords(4, [8, 7, 6, 5, 4, 3]);
        // The bowler's six aims become the proposal once his over is complete. Before the first
        // over, there was nothing to repeat and the fixed list applied.
        match.first_innings.total_balls = 6;
        Assert.Equal([8, 7, 6, 5, 4, 3], match.getDefaultPitchGridList());
    }

    [Theory]
    [InlineData("WWW", true), InlineData("W1WW", false), InlineData("WW", false), InlineData("1WWW", true)]
    public void Three_wickets_in_a_row_of_one_bowler_are_a_hat_trick(string balls, bool is_hat_trick)
    {
        var match = new Match();
        foreach (char ball in balls)
        {
            match.events.Add(new() { event_type = ball == 'W' ? "out" : "runs", inning = 1, bowler_id = 9 });
            // A ball of another bowler follows each one, because overs of others must not
            // interrupt a hat-trick. It also explains the index below: the last ball of bowler 9
            // is the last but one event.
            match.events.Add(new() { event_type = "runs", inning = 1, bowler_id = 8 });
        }
        // What counts are the last three balls of this bowler: 1WWW is a hat-trick, W1WW isn't,
        // and two balls are too few.
        Assert.Equal(is_hat_trick, match.isHatTrick(match.events[^2]));
    }

    [Theory]
    [InlineData(53, 4, 50), InlineData(54, 4, 0), InlineData(100, 1, 100), InlineData(49, 6, 0)]
    public void A_pair_reaches_a_round_figure_once(int together, int runs, int milestone)
    {
        var match = new Match();
        // Unlike the records in Milestones, this total already includes the ball. 53 after a four
        // was 49 before, so fifty has just been passed; 54 after a four was 50, so it had been
        // reached earlier.
        match.first_innings.partnership.Add(new() { total_runs = together });
        Assert.Equal(milestone, match.getPartnershipMilestone(new() { event_type = "runs", runs = runs }));
    }
}
