/*
 * Checks that a finished match agrees with itself. The public Check tests each innings through the
 * private overload, then works out the winner and the margin from the totals and compares them
 * with what the match recorded. The overload adds up the same runs, balls and wickets from several
 * lists, so an event that missed one of them shows as a difference.
 */
namespace Vantrel.Core.Tests;

/// <summary>What holds for the cards of every finished match, however it was played.</summary>
static class Scorecards
{
    /// <summary>Returns how the match ended: "defended", "chased" or "tied".</summary>
    public static string Check(Match match)
    {
        Check(match, match.first_innings);
        Check(match, match.second_innings);

        var (first, second) = (match.first_innings, match.second_innings);
        int lead = first.total_runs - second.total_runs;
        // A chase ends on the ball that passes the first total, so it can be ahead by 6 at most.
        Assert.InRange(lead, -6, first.total_runs);
        if (lead == 0)
        {
            Assert.Equal((Match.NoTeam, "match tied"), (match.winner_team_id, match.result_message));
            return "tied";
        }
        var winner = lead > 0 ? first : second;
        Assert.Equal(winner.batting_team_id, match.winner_team_id);
        // A chasing side wins by the wickets it has left: with 5 allowed and 2 lost, by 3.
        int margin = lead > 0 ? lead : match.max_number_of_wickets - second.total_wickets;
        Assert.Equal($"{winner.batting_team_name} wins by {margin} {(lead > 0 ? "run" : "wicket")}{(margin == 1 ? "" : "s")}", match.result_message);
        return lead > 0 ? "defended" : "chased";
    }

    static void Check(Match match, MatchInning innings)
    {
        var (batting, bowling) = (innings.batting_score_card, innings.bowling_score_card);
        // Byes and wides belong to no batsman. Bowlers do concede wides, so on their side just the
        // byes are added.
        Assert.Equal(innings.total_runs, batting.Sum(batsman => batsman.runs_scored) + innings.byes + innings.wides);
        Assert.Equal(innings.total_runs, bowling.Sum(bowler => bowler.runs_conceded) + innings.byes);
        Assert.Equal(innings.total_runs, innings.over_data.Sum(over => over.runs));
        Assert.Equal(innings.total_runs, innings.partnership.Sum(pair => pair.total_runs));

        Assert.Equal(innings.total_balls, batting.Sum(batsman => batsman.balls_faced));
        Assert.Equal(innings.total_balls, bowling.Sum(bowler => bowler.balls_bowled));
        Assert.Equal(innings.total_balls, innings.partnership.Sum(pair => pair.total_balls));

        Assert.Equal(innings.total_wickets, batting.Count(batsman => !batsman.yet_to_bat && !batsman.currently_batting));
        // This needs a match without run-outs, which give the bowler no wicket.
        Assert.Equal(innings.total_wickets, bowling.Sum(bowler => bowler.wickets));
        Assert.Equal(innings.total_wickets, innings.over_data.Sum(over => over.wickets));
        Assert.Equal(innings.total_wickets, innings.fall_of_wickets.Count);

        // An innings may end early by passing the first total or by losing its last wicket; a
        // level score is no reason to stop.
        bool is_chased = innings.number == 2 && innings.total_runs > match.first_innings.total_runs;
        Assert.True(is_chased || innings.total_balls == match.total_overs * 6 || innings.total_wickets == match.max_number_of_wickets);
        Assert.InRange(innings.total_balls, 1, match.total_overs * 6);

        var bowlers = innings.over_data.ConvertAll(over => over.bowler_id);
        // A bowler may have two overs, or a fifth of them if that is more: 2 of 5, 4 of 20.
        Assert.All(bowlers.CountBy(id => id), overs => Assert.InRange(overs.Value, 1, Math.Max(2, match.total_overs / 5)));
        // Pairs each over with the one after it, as no bowler may bowl two in a row.
        Assert.All(bowlers.Zip(bowlers.Skip(1)), pair => Assert.NotEqual(pair.First, pair.Second));
    }
}
