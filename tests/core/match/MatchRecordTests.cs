/*
 * Checks the records of a match on their own: how they pass through JSON, how one ball changes a
 * batsman's and a bowler's card, and which texts come from dismissals, over summaries and live
 * matches. The tests build small records by hand and need no engine or full squads. Exact JSON is
 * compared for the cards in the report, while the match itself is written, read back and compared
 * by value.
 */
namespace Vantrel.Core.Tests;

public class MatchRecordTests
{
    [Fact]
    public void A_match_survives_the_way_to_the_server_and_back()
    {
        var match = new Match { id = 7, first_innings = { started = true, total_runs = 45 } };
        match.first_innings.batting_score_card.Add(new() { player_id = 3, runs_scored = 45, bat_power = 4.5f });
        // The ID is larger than an int can hold, so it has to stay a long on both ways. The
        // event's over is left unset and must come back as -1, not 0.
        match.events.Add(new() { id = 5_000_000_000, event_type = "runs", runs = 4 });

        var read = Json.createFromJSON<Match>(match.encodeToJSON());

        Assert.Equal(45, read.getCurrentInnings().total_runs);
        Assert.Equal(4.5f, read.first_innings.batting_score_card[0].bat_power);
        Assert.Equal(5_000_000_000, read.events[0].id);
        Assert.Equal(-1, read.events[0].over);
        // Reading must neither lose the entries of this list nor append to those already there.
        Assert.Equal(12, read.batting_runs_scored_in_first_f5.Count);
    }

    /// <summary>
    /// Byes are taken off the runs: 5 with 1 bye is a four, and 1 with 1 bye is a dot. Negative
    /// numbers count as no runs or no byes, so 2 with -99 byes stays 2. A wicket is a dot, but a
    /// ball with -99 runs is not, though it still counts as a ball.
    /// </summary>
    [Theory]
    [InlineData("runs", 5, 1, 4, 1, 0)]
    [InlineData("runs", 1, 1, 0, 0, 1)]
    [InlineData("runs", 2, -99, 2, 0, 0)]
    [InlineData("runs", -99, 0, 0, 0, 0)]
    [InlineData("out", -1, 0, 0, 0, 1)]
    public void A_ball_counts_on_both_cards(string type, int runs, int byes, int off_the_bat, int fours, int dots)
    {
        var ball = new MatchEvent { event_type = type, runs = runs, byes = byes };
        var (batsman, bowler) = (new MatchBattingRecord(), new MatchBowlingRecord());
        batsman.handleBallEvent(ball);
        bowler.handleBallEvent(ball);

        Assert.Equal((off_the_bat, fours, 1), (batsman.runs_scored, batsman.fours, batsman.balls_faced));
        Assert.Equal((off_the_bat, fours, 1), (bowler.runs_conceded, bowler.fours_conceded, bowler.balls_bowled));
        Assert.Equal(dots, bowler.dots);
    }

    /// <summary>
    /// The known codes in capitals become the short form with the names they need; the catcher is
    /// left out for "LBW" and "BOWLED" although the event names one. Other text, such as "hit
    /// wicket", is kept as it is.
    /// </summary>
    [Theory]
    [InlineData("CAUGHT", "c Cat b Bow")]
    [InlineData("CAUGHT_BEHIND", "c(wk) Cat b Bow")]
    [InlineData("LBW", "lbw Bow")]
    [InlineData("BOWLED", "b Bow")]
    [InlineData("hit wicket", "hit wicket")]
    public void A_dismissal_is_written_on_the_card(string mode, string text)
    {
        // Both flags are set before the ball, so that the last assertion proves that the dismissal
        // clears them.
        var batsman = new MatchBattingRecord { is_on_strike = true };
        batsman.setAsPlaying();
        batsman.handleBallEvent(new()
            { event_type = "out", mode_of_dismissal = mode, bowler_name = "Bow", catcher_name = "Cat" });

        Assert.Equal(text, batsman.mode_of_dismissal);
        Assert.False(batsman.currently_batting || batsman.is_on_strike);
    }

    [Fact]
    public void The_report_of_a_match_has_its_own_form_of_the_cards()
    {
        var batsman = new MatchBattingRecord { player_id = 4, runs_scored = 9, balls_faced = 5, fours = 1, currently_batting = true };
        var bowler = new MatchBowlingRecord { player_id = 5, runs_conceded = 8, wickets = 1, balls_bowled = 6, aggression_level = 1.5f };

        // The whole text is compared, so the order of the keys matters as well as names such as
        // fours_hit and runs_given. The flag currently_batting turns into batting_status 1.
        Assert.Equal(
            """{"player_id":4,"runs_scored":9,"balls_faced":5,"fours_hit":1,"sixes_hit":0,"batting_status":1}""",
            batsman.encodeToJSON());
        Assert.Equal(
            """{"player_id":5,"runs_given":8,"wickets_taken":1,"balls_bowled":6,"dot_balls_bowled":0,"fours_conceded":0,"sixes_conceded":0,"aggression_level":1.5,"runs_conceded_in_first_over":0}""",
            bowler.encodeToJSON());
    }

    [Fact]
    public void The_summary_of_an_over_loses_its_table_once()
    {
        var over = new MatchEvent
        {
            event_type = "post_over",
            commentary = """<table cellspacing="0" border="0"><tr><td>Ann&#039;s</td><td>over</td></tr></table>""",
        };
        Assert.Equal("Ann's over", over.getCommentaryText());
        // The second call gets the same event, so reading the text once must not spoil it for the
        // next reader.
        Assert.Equal("Ann's over", over.getCommentaryText());
    }

    [Fact]
    public void A_live_match_is_shared_with_its_last_ball()
    {
        var match = new Match { status = "LIVE", tickets_sold = 300, stadium_name = "the Oval" };
        // With no ball among the events, the text falls back to the tickets sold and the stadium.
        match.events.Add(new() { event_type = "pre_over" });
        Assert.Equal("300 people are watching this match right now at the Oval.", match.getShareDescription());

        // The wicket now stands before a post_over and a pre_over event, so the search has to pass
        // over both to reach its commentary.
        match.events.InsertRange(0, [new() { event_type = "out", commentary = "Gone!" }, new() { event_type = "post_over" }]);
        Assert.Equal("Gone!", match.getShareDescription());
    }
}
