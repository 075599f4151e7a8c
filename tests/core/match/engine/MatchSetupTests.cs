/*
 * Checks what a match looks like before its first ball is played. The tests build a match from the
 * fixture, call one of its ways to start, and look at the chosen players and the scorecards. They
 * cover a short match, an interrupted one that continues at full length, the opponent's line-up,
 * and the tutorial, which begins with a finished first innings.
 */
namespace Vantrel.Core.Tests;

public class MatchSetupTests
{
    [Fact]
    public void The_best_players_play()
    {
        var match = MatchFixture.Create();
        Assert.Equal([1, 2, 3, 4, 5, 6], match.playing_xi_ids);

        // An interrupted match is a full one, so the six players of the short match become eleven.
        match.initialisePlayersForInterruptMatch(MatchFixture.Context);
        Assert.Equal(Enumerable.Range(1, 11), match.playing_xi_ids);
        Assert.Equal((10, 20), (match.max_number_of_wickets, match.total_overs));
    }

    [Fact]
    public void The_opponent_comes_as_its_line_up_says_and_each_bowler_once()
    {
        var match = MatchFixture.Create(103, 102, 103, 999, 104);
        match.pitch_details = new() { seam = 120, spin = 90 };
        match.initializeFirstInnings(is_home_team_batting_first: true);

        // The second 103 and the unknown 999 are left out, but the others keep their places, so
        // 104 stays at 5. The boost is the distance of the pitch from 100: seam at 120 gives 20,
        // spin at 90 gives -10.
        Assert.Equal([(103, 1, 20), (102, 2, -10), (104, 5, -10)], match.first_innings.bowling_score_card.Select(
            record => (record.player_id, record.bowling_position, record.bowling_pitch_boost)));
        Assert.All(match.first_innings.bowling_score_card, record => Assert.Equal(2, record.aggression_level));
        Assert.All(match.first_innings.batting_score_card, record => Assert.Equal(-1, record.aggression_level));
    }

    [Fact]
    public void The_tutorial_match_starts_with_a_first_innings_that_adds_up()
    {
        var match = MatchFixture.Create(101, 102, 103);
        match.initializeMatch(is_first_innings: false);
        match.initializeTutorialMatch();

        var first = match.first_innings;
        Assert.Equal((39, 3, 30), (first.total_runs, first.total_wickets, first.total_balls));
        Assert.Equal((39, 30), (first.batting_score_card.Sum(r => r.runs_scored), first.batting_score_card.Sum(r => r.balls_faced)));
        Assert.Equal((39, 30), (first.bowling_score_card.Sum(r => r.runs_conceded), first.bowling_score_card.Sum(r => r.balls_bowled)));
        // Who has batted and no longer does is out, so this number must equal the three wickets.
        Assert.Equal(3, first.batting_score_card.Count(r => !r.yet_to_bat && !r.currently_batting));
        Assert.Same(match.second_innings, match.getCurrentInnings());
        Assert.True(match.second_innings.is_home_team);
    }
}
