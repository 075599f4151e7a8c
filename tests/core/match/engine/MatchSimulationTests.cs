/*
 * Lets the engine simulate matches of twenty overs from seeds and checks the outcome. Create
 * prepares two full teams with complete orders, and Scorecards.Check verifies a finished match and
 * returns how it ended. One test looks at many matches, one compares the ways of running the same
 * match, and one changes the teams after the orders were made.
 */
namespace Vantrel.Core.Tests;

public class MatchSimulationTests
{
    static Match Create()
    {
        var match = MatchFixture.Create();
        (match.total_overs, match.max_number_of_players, match.max_number_of_wickets) = (20, 11, 10);
        Order(match.home_team_match_order, 1);
        Order(match.away_team_match_order, 101);
        return match;

        static void Order(MatchOrder order, int first_id)
        {
            order.batting_positions = [.. Enumerable.Range(0, 11).Select(i => BattingPosition.create(i + 1, first_id + i))];
            // The last five players take turns: 11, 10, 9, 8, 7 and then 11 again for the home
            // team. That gives each four of the twenty overs and never two in a row.
            order.bowling_positions = [.. Enumerable.Range(0, 20).Select(i => BowlingPosition.create(i + 1, first_id + 10 - i % 5, null))];
            order.wicket_keeper_id = first_id;
            order.powerplay_over = 3;
        }
    }

    [Fact]
    public void Whole_matches_add_up_extras_and_all()
    {
        var ends = new HashSet<string>();
        int extras = 0;
        for (ulong seed = 0; seed < 400; seed++)
        {
            var match = Create();
            MatchSimulation.simulateWholeMatch(match, CaptainFixture.Context(seed), keeps_events: false);
            ends.Add(Scorecards.Check(match));
            extras += match.first_innings.wides + match.first_innings.byes;
        }
        // All three ends must occur: a total defended, a total chased and a tie. Ties are rare,
        // which is one reason for so many seeds.
        Assert.Equal(3, ends.Count);
        // Only first innings are counted, so this allows between one and ten extras per innings on
        // average.
        Assert.InRange(extras, 400, 4000);
    }

    [Fact]
    public void A_match_is_the_same_told_or_untold_and_can_be_stopped_on_the_way()
    {
        for (ulong seed = 0; seed < 50; seed++)
        {
            var (untold, told, stopped) = (Create(), Create(), Create());
            MatchSimulation.simulateWholeMatch(untold, CaptainFixture.Context(seed), keeps_events: false);
            MatchSimulation.simulateWholeMatch(told, CaptainFixture.Context(seed), keeps_events: true);
            // Keeping the events must not alter the course of the match, so the same seed has to
            // give the same scorecards.
            Assert.Equal(Figures(untold), Figures(told));

            // The match is played as its events are requested. Taking a hundred leaves the rest
            // unplayed, so the innings must stand exactly where the hundredth event, at index 99,
            // says.
            var last = MatchSimulation.simulateMatch(stopped, CaptainFixture.Context(seed)).Take(100).Last();
            Assert.Equal(told.events[99].encodeToJSON(), last.encodeToJSON());
            Assert.Equal((last.total, last.wickets), (stopped.first_innings.total_runs, stopped.first_innings.total_wickets));
        }
    }

    static string Figures(Match match) => string.Join('\n',
        from innings in new[] { match.first_innings, match.second_innings }
        from line in innings.batting_score_card.Select(batsman => batsman.mode_of_dismissal + batsman.encodeToJSON())
            .Concat(innings.bowling_score_card.Select(bowler => bowler.encodeToJSON()))
        select line);

    [Fact]
    public void Players_who_have_left_since_the_order_are_replaced()
    {
        var match = Create();
        // Player 1 opens the batting and keeps wicket in this order, and 10 is one of its bowlers,
        // so the order now names absent players for several tasks.
        match.home_team_players.RemoveAll(player => player.id is 1 or 10);
        match.home_team_players.Add(new() { id = 50, name = "New Man" });
        match.home_team_players.Add(new() { id = 51, name = "Other Man" });
        // The opponent has no bowling plan at all, and the engine still has to find a bowler for
        // each over.
        match.away_team_match_order.bowling_positions.Clear();

        MatchSimulation.simulateWholeMatch(match, CaptainFixture.Context(1), keeps_events: true);
        Scorecards.Check(match);
        Assert.Contains(50, match.playing_xi_ids);
    }
}
