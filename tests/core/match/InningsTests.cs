/*
 * Drives a MatchInning through its event handlers and checks the state they leave: who is on
 * strike, the cards, the overs, the partnership and the elixir. Most tests start from Create,
 * which fills the cards before the pre-innings and pre-over events, so that those events find
 * players to put in. After that, each test sends ball events or elixir updates and reads the
 * innings' public lists.
 */
namespace Vantrel.Core.Tests;

public class InningsTests
{
    /// <summary>Players 1 and 2 are in, 1 on strike; 3 is next.</summary>
    static MatchInning Create()
    {
        var innings = new MatchInning { bowling_score_card = [new() { player_id = 9 }] };
        for (int id = 1; id <= 3; id++)
            innings.batting_score_card.Add(new() { player_id = id, player_name = $"P{id}", batting_position = id });
        innings.handlePreInningsEvent(new());
        innings.handlePreOverEvent(new() { bowler_id = 9 });
        return innings;
    }

    static int OnStrike(MatchInning innings) =>
        Assert.Single(innings.batting_score_card, record => record is { currently_batting: true, is_on_strike: true }).player_id;

    [Fact]
    public void Odd_runs_change_the_strike_and_so_does_whoever_faces_next()
    {
        // Three runs take the strike from 1 to 2, and four leave it there. The last ball names
        // batsman 1, and that ID alone moves the strike back, without any event for the new over.
        var innings = Create();
        innings.handleBallEvent(new() { event_type = "runs", runs = 3, batsman_id = 1 });
        Assert.Equal(2, OnStrike(innings));
        innings.handleBallEvent(new() { event_type = "runs", runs = 4, batsman_id = 2 });
        Assert.Equal(2, OnStrike(innings));

        // a new over, of which the server tells only the batsman
        innings.handleBallEvent(new() { event_type = "runs", runs = 0, batsman_id = 1 });
        Assert.Equal(1, OnStrike(innings));
    }

    [Fact]
    public void A_run_out_takes_only_the_one_who_is_run_out()
    {
        var innings = Create();
        // Player 1 faces the ball but runout_batsman_id names player 2, so 2 leaves and 1 stays
        // in. The total, wickets, over and ball of the event make up the text "3-27 (P2 4.2 ov)".
        innings.handleBallEvent(new()
        {
            event_type = "out", batsman_id = 1, bowler_id = 9, run_out_fielder_id = 8, runout_batsman_id = 2,
            mode_of_dismissal = "run out (Fay)", wickets = 3, total = 27, over = 4, ball = 2,
        });

        Assert.Equal(["3-27 (P2 4.2 ov)"], innings.fall_of_wickets);
        // Player 3 is still out of the middle, because the ball event removes a batsman without
        // sending in the next.
        Assert.Equal([true, false, false], innings.batting_score_card.Select(record => record.currently_batting));
        Assert.Equal("run out (Fay)", innings.batting_score_card[1].mode_of_dismissal);
        Assert.Equal(0, innings.bowling_score_card[0].wickets);
    }

    [Fact]
    public void Numbers_that_are_not_runs_are_never_added()
    {
        var innings = Create();
        // The partnership needs its first row before a ball is added, since the assertion reads
        // partnership[0].
        innings.initializePartnership(new() { event_type = "new_batsman" });
        foreach (int runs in new[] { -1, -2, -99 })
        {
            var ball = new MatchEvent { event_type = "runs", runs = runs, batsman_id = 1, bowler_id = 9 };
            innings.handleBallEvent(ball);
            innings.updatePartnershipRow(ball);
        }
        Assert.Equal((0, 0, 0, 0), (innings.batting_score_card[0].runs_scored, innings.bowling_score_card[0].runs_conceded,
            innings.over_data[0].runs, innings.partnership[0].total_runs));
    }

    [Fact]
    public void Joining_late_fills_the_overs_that_were_missed()
    {
        var innings = Create();
        // Thirteen balls are two overs of six and one ball more, so the next ball belongs to over
        // 3. Overs 1 and 2 must then be added with no runs, or the list would have gaps.
        innings.total_balls = 13;
        innings.handleBallEvent(new() { event_type = "runs", runs = 2, batsman_id = 1, bowler_id = 9 });
        Assert.Equal([(1, 0), (2, 0), (3, 2)], innings.over_data.Select(over => (over.over_no, over.runs)));
    }

    [Fact]
    public void The_elixir_rises_at_4_7_and_9_charges_and_is_spent_on_the_striker()
    {
        var match = new Match { first_innings = Create() };
        var innings = match.first_innings;
        var levels = new List<int>();
        for (int i = 0; i < 8; i++)
        {
            innings.updateElixerData();
            levels.Add(innings.elixer_level);
        }
        // The level after each of the first eight charges: 1 from the fourth, 2 from the seventh.
        Assert.Equal([0, 0, 0, 1, 1, 1, 2, 2], levels);

        innings.useElixer(match);
        // Level 2 costs its 7 charges, so 8 leave 1. The level goes back to 0 and the striker
        // keeps the 2 as his boost.
        Assert.Equal((1, 0, true), (innings.elixer_count, innings.elixer_level, innings.has_used_elixer));
        Assert.Equal(2, innings.batting_score_card[0].elixer_boost);

        // One charge left and eleven more would make 12, but the count stops at 9, which is level
        // 3.
        for (int i = 0; i < 11; i++) innings.updateElixerData();
        Assert.Equal((9, 3), (innings.elixer_count, innings.elixer_level));
    }

    [Theory]
    [InlineData(0, new[] { 4, 7, 9 })]
    [InlineData(18, new[] { 4, 7 })]
    [InlineData(22, new[] { 4 })]
    public void The_opponent_plans_its_elixir_sooner_towards_the_end(int balls, int[] waits)
    {
        var match = new Match { first_innings = { total_balls = balls } };
        var planned = new SortedSet<int>();
        // Fifty seeds let each possible wait turn up, and the sorted set drops the repeats. The
        // number goes back to 0 each time so that no plan carries over. What is stored is the wait
        // itself: after 18 balls it is 4 or 7, not 22 or 25.
        for (ulong seed = 0; seed < 50; seed++)
        {
            match.first_innings.ball_number_at_which_bot_uses_elixir = 0;
            match.first_innings.opponentElixer(match, new Dice(seed));
            planned.Add(match.first_innings.ball_number_at_which_bot_uses_elixir);
        }
        Assert.Equal(waits, planned);
    }
}
