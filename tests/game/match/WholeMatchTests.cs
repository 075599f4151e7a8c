/*
 * Lets whole matches play themselves, with and without the wheel, and compares the screen with the
 * match data along the way. Each second in which a ball was added, the score must be readable on
 * the screen. At the end the scorecards must add up to the innings' totals, and the winner must
 * follow from the runs.
 */
using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Matches from the toss to the result, with nobody at the mouse.</summary>
public class WholeMatchTests
{
    const int LongestMatch = 30 * 60;

    [Theory]
    [InlineData(false), InlineData(true)]
    public void A_match_that_is_left_to_itself_comes_to_its_result_and_the_board_is_never_wrong(bool roulette)
    {
        var play = new Play(new SampleMatch(roulette));
        play.Until(() => play.Screen.FindDeep<MatchView>()?.Controller is MatchClient { UnderWay: true });
        var view = play.Screen.FindDeep<MatchView>()!;
        var match = ((MatchClient)view.Controller!).match;

        int balls = 0;
        for (int seconds = 0; match.winner_team_id == 0; seconds++)
        {
            Assert.True(seconds < LongestMatch, "The match stands still");
            play.Wait(1);
            var innings = match.getCurrentInnings();
            bool has_moved = innings.total_balls != balls;
            balls = innings.total_balls;
            // between the innings the end of the first is still to be seen
            if (!has_moved || balls == 0) continue;
            Assert.Contains(Reading.Of(play.Screen), seen => seen.Is($"{innings.total_runs}/{innings.total_wickets}"));
        }

        foreach (var innings in new[] { match.first_innings, match.second_innings })
        {
            Assert.Equal(innings.total_runs, innings.batting_score_card.Sum(batsman => batsman.runs_scored));
            Assert.Equal(innings.total_balls, innings.bowling_score_card.Sum(bowler => bowler.balls_bowled));
        }
        int lead = match.first_innings.total_runs - match.second_innings.total_runs;
        // With 150 runs against 151 the lead is -1, and the team that batted second wins. A tie
        // gives NoTeam, which has to differ from 0 for the loop above to end.
        Assert.Equal(lead == 0 ? Match.NoTeam : (lead > 0 ? match.first_innings : match.second_innings).batting_team_id, match.winner_team_id);
    }
}
