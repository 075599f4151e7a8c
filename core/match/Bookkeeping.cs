/*
 * Applies match events to an innings: its totals, score cards, overs, partnerships and who is on
 * strike. The caller picks the handler for an event, and most handlers don't check its type. Total
 * runs and wickets are copied from the event, but balls, wides and fielding figures are added up,
 * so an event that is applied twice counts twice there. handleBallEvent fills over_data itself,
 * while partnerships and left-right pairs have their own methods to call.
 */
namespace Vantrel.Core;

// how an innings takes the events of its match
partial class MatchInning
{
    public void handlePreInningsEvent(MatchEvent match_event)
    {
        // Once the second innings has started, Match.getCurrentInnings returns it instead of the
        // first.
        started = true;
        foreach (var record in batting_score_card)
            if (record.batting_position is 1 or 2)
            {
                record.setAsPlaying();
                record.is_on_strike = record.batting_position == 1;
            }
    }

    public void handlePreOverEvent(MatchEvent match_event)
    {
        // Goes through the whole card, so that the previous bowler is unmarked in the same pass.
        foreach (var record in bowling_score_card)
            record.setCurrentlyBowling(record.player_id == match_event.bowler_id);
    }

    public void handleNewBatsmanEvent(MatchEvent match_event) => Batsman(match_event.batsman_id)?.setAsPlaying();

    /// <summary>
    /// Leaves total_balls alone, because a wide isn't one of the six balls of an over.
    /// </summary>
    public void handleWideBallEvent(MatchEvent match_event)
    {
        total_runs = match_event.total;
        wides += match_event.wides;
        Bowler(match_event.bowler_id)?.handleWideBallEvent(match_event);
    }

    public void handleBallEvent(MatchEvent match_event)
    {
        // Must come before total_balls grows, as handleOverData expects the balls bowled before
        // this one.
        handleOverData(total_balls, match_event);

        var facing = Batsman(match_event.batsman_id);
        if (facing is { currently_batting: true, is_on_strike: false }) TakeStrike(facing);
        facing?.handleBallEvent(match_event);
        // After an odd number of runs the batsmen have swapped ends; after 2 or 4 they are back
        // where they were.
        if (match_event is { event_type: "runs", runs: 1 or 3 or 5 }) ChangeStrike();
        Bowler(match_event.bowler_id)?.handleBallEvent(match_event);
        if (match_event.IsRunOut()) Batsman(match_event.runout_batsman_id)?.handleRunoutEvent(match_event);

        total_runs = match_event.total;
        total_wickets = match_event.wickets;
        total_balls++;

        // A run out is checked first because it can cost the partner's wicket, not the striker's.
        // The else keeps one ball from adding two entries.
        if (match_event.IsRunOut()) AddFallOfWicket(match_event, match_event.runout_batsman_id);
        else if (match_event.event_type == "out") AddFallOfWicket(match_event, match_event.batsman_id);

        if (match_event.event_type != "runs") return;
        // Negative values count as 0, so they can't lower the sums.
        runs_saved += Math.Max(0, match_event.runs_saved);
        byes += Math.Max(0, match_event.byes);
        misfield_runs += Math.Max(0, match_event.misfield_runs);
        if (match_event.dropped_catch == 1) dropped_catches++;
    }

    /// <param name="ball_no">Balls bowled before this one.</param>
    public void handleOverData(int ball_no, MatchEvent match_event)
    {
        // For ball_no 13 the index is 2, and the loop adds overs until over_data[2] exists, with
        // over_no 3.
        int index = ball_no / 6;
        while (over_data.Count <= index) over_data.Add(new() { over_no = over_data.Count + 1 });

        var over = over_data[index];
        if (match_event.event_type == "runs") over.runs += Math.Max(0, match_event.runs);
        if (match_event.event_type == "out") over.wickets++;
        over.runs += match_event.wides;
        over.bowler_id = match_event.bowler_id;
    }

    public void updatePartnershipRow(MatchEvent match_event)
    {
        // Without a partnership from initializePartnership, the event is ignored.
        if (partnership is not [.., var pair]) return;

        int runs = Math.Max(0, match_event.runs);
        switch (match_event.event_type)
        {
            case "wide":
                pair.total_runs += runs;
                return;
            case "runs":
                pair.total_runs += runs;
                break;
            case "out":
                // A wicket uses up a ball but adds no runs to the batsman below.
                runs = 0;
                break;
            default:
                return;
        }
        pair.total_balls++;
        if (match_event is { event_type: "runs", byes: > 0 }) return;

        // player_2 is only the fallback here, so the next line checks that he really faced the
        // ball.
        var player = pair.player_1.player_id == match_event.batsman_id ? pair.player_1 : pair.player_2;
        if (player.player_id != match_event.batsman_id) return;
        player.balls++;
        player.runs += runs;
        if (runs == 4) player.four++;
        if (runs == 6) player.six++;
    }

    /// <summary>Opens a partnership when a new pair is at the crease.</summary>
    public void initializePartnership(MatchEvent match_event)
    {
        if (match_event.event_type != "new_batsman") return;
        // Needs two batsmen marked as batting, so the new one must be marked before this call.
        if (batting_score_card.FindAll(record => record.currently_batting) is not [var first, var second, ..]) return;
        // The same two in either order are still the same partnership.
        if (partnership is [.., var pair] && Holds(pair, first) && Holds(pair, second)) return;

        partnership.Add(new()
        {
            wicket_number = partnership.Count + 1,
            player_1 = new() { player_id = first.player_id, player_name = first.player_name },
            player_2 = new() { player_id = second.player_id, player_name = second.player_name },
        });
    }

    /// <summary>
    /// Reads the pair from the match's current innings but counts on this one, so call it on the
    /// current innings.
    /// </summary>
    public void checkAndLRComboCalculate(Match match, MatchEvent match_event)
    {
        string? striker_style = match.getOnstrikeBatsmanBattingRecord()?.batting_style_name;
        string? partner_style = match.getOffstrikeBatsmanBattingRecord()?.batting_style_name;
        if ((striker_style, partner_style) is ("LHB", "RHB") or ("RHB", "LHB")) lr_combo_balls_played++;
    }

    static bool Holds(Partnership pair, MatchBattingRecord batsman) =>
        pair.player_1.player_id == batsman.player_id || pair.player_2.player_id == batsman.player_id;

    internal void ChangeStrike()
    {
        // Finds both batsmen before changing a flag; otherwise the second search could return the
        // one just switched.
        var (off, on) = (AtCrease(on_strike: true), AtCrease(on_strike: false));
        if (off != null) off.is_on_strike = false;
        if (on != null) on.is_on_strike = true;
        (striker, partner) = (on, off);
    }

    // the server's events don't tell that the batsmen have changed ends, only who faces the ball
    void TakeStrike(MatchBattingRecord batsman)
    {
        if (AtCrease(on_strike: true) is { } other) other.is_on_strike = false;
        batsman.is_on_strike = true;
    }

    /// <summary>
    /// With 2 wickets, a total of 57, over 7 and ball 3, the entry reads "2-57 (name 7.3 ov)".
    /// </summary>
    void AddFallOfWicket(MatchEvent ball, int batsman_id) => fall_of_wickets.Add(
        $"{ball.wickets}-{ball.total} ({getPlayerName(batsman_id)} {ball.over}.{ball.ball} ov)");
}
