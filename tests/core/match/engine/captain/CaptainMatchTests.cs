/*
 * Plays whole captain matches through LocalCaptModeServer and checks what they leave behind: the
 * order of events, the scorecards, the toss, the powerplay and the commentary. Each test creates a
 * match, sets up a server with a seeded context and lets CaptainFixture.Play answer the questions,
 * then reads the same Match object, which the server has filled. The event order is checked by
 * matching the match's Story with a regular expression that is put together from one pattern per
 * innings.
 */
using System.Text.RegularExpressions;

namespace Vantrel.Core.Tests;

public class CaptainMatchTests
{
    const string Toss = "TOSS_SELECTION TOSS_COIN_FLIP_ANIMATION INNING_SELECTION ";
    const string Runs = " runs( fifty| century)?", Out = " out( wicket_haul)?";

    /// <summary>
    /// The two innings differ in who is asked: the manager picks batsmen in one and bowlers in the
    /// other. Only when batting is he asked for the aggression again after a wicket within an over.
    /// </summary>
    static readonly string batting = Innings(
        "OPPONENT_BOWLER_SELECTION", "OPENERS_SELECTION", "NEXT_BATSMAN_SELECTION", after_wicket: " SELECT_AGGRESSION");
    static readonly string bowling = Innings(
        "BOWLER_SELECTION", "OPPONENT_BATSMAN_SELECTION", "OPPONENT_BATSMAN_SELECTION", after_wicket: "");

    /// <summary>
    /// The loop's four branches are a scoring ball, a wicket within an over, the end of an over,
    /// and a wicket on an over's last ball, where the new bowler comes before the new batsman. The
    /// optional wicket at the end closes an innings, as no batsman follows it. Balls per over
    /// aren't counted.
    /// </summary>
    static string Innings(string bowler, string openers, string batsman, string after_wicket) =>
        $"pre_innings {bowler} new_bowler {openers} new_batsman new_batsman SELECT_AGGRESSION pre_over"
        + $"({Runs}|{Out} {batsman} new_batsman{after_wicket}"
        + $"| post_over {bowler} new_bowler SELECT_AGGRESSION pre_over"
        + $"|{Out} post_over {bowler} new_bowler {batsman} new_batsman SELECT_AGGRESSION pre_over)*({Out})?";

    /// <summary>
    /// Must stay below batting and bowling: static fields are initialized in the order of the text,
    /// and null would be inserted as nothing.
    /// </summary>
    static readonly Regex course = new($"^{Toss}({batting} {bowling}|{bowling} {batting}) MATCH_END$");

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whole_matches_follow_the_protocol_and_add_up(bool has_whims)
    {
        for (ulong seed = 0; seed < 300; seed++)
        {
            var match = MatchFixture.Create(101, 102, 101, 102, 103);
            match.show_elixir_in_f5 = seed % 2 == 0;
            var whims = new Dice(seed);
            // The cast comes before the remainder, so the second argument runs from 0 to 4.
            // Together with the parity of the seed, 300 seeds cover each of the ten combinations
            // 30 times.
            LocalCaptModeServer.setup(match, (int)seed % 5, CaptainFixture.Context(seed))
                .Play(question => has_whims ? CaptainFixture.Whim(question, match, whims) : null);

            Assert.Matches(course, match.Story());
            Scorecards.Check(match);
            // Both sides must have taken their powerplay, unless either innings lasted at most 24
            // balls, which is four overs. Innings of 20 and 30 balls pass without one.
            Assert.True(match.first_innings.has_taken_powerplay && match.second_innings.has_taken_powerplay
                || match.second_innings.total_balls <= 24 || match.first_innings.total_balls <= 24);
        }
    }

    [Fact]
    public void Only_the_event_that_the_match_waits_for_can_be_answered_and_only_once()
    {
        var (calm, hectic) = (MatchFixture.Create(101, 102, 101, 102, 103), MatchFixture.Create(101, 102, 101, 102, 103));
        LocalCaptModeServer.setup(calm, 5, CaptainFixture.Context(8)).Play();

        var server = LocalCaptModeServer.setup(hectic, 5, CaptainFixture.Context(8));
        server.Play(match_event =>
        {
            // For an event with id 7 this sends 5 to 9, and then Play adds 7 once more. The match
            // must come out like the calm one with the same seed.
            for (int ahead = -2; ahead <= 2; ahead++) server.addInput(new(match_event.id + ahead, null));
            return null;
        });

        Assert.Equal(calm.Story(), hectic.Story());
        Assert.Equal(calm.Balls(), hectic.Balls());
    }

    [Fact]
    public void New_managers_call_the_toss_and_win_it()
    {
        var callers = new HashSet<int>();
        for (ulong seed = 0; seed < 40; seed++)
        {
            foreach (int completed in new[] { 1, 2 })
            {
                var match = MatchFixture.Create(101, 102, 101, 102, 103);
                LocalCaptModeServer.setup(match, completed, CaptainFixture.Context(seed)).Play();
                // The event at index 1 is the coin flip, right after TOSS_SELECTION.
                var coin = match.events[1].default_choice_data;
                int caller = coin.getInt("toss_called_by_team_id", -1);
                // With 1 as the second argument of setup, the home team must call and win each
                // toss. With 2, only the callers are collected, and both teams must turn up among
                // them.
                if (completed == 2) callers.Add(caller);
                else Assert.Equal((match.home_team_id, true), (caller, coin.getBool("has_user_won_the_toss", false)));
            }
        }
        Assert.Equal(2, callers.Count);
    }

    [Fact]
    public void A_manager_without_an_account_starts_to_bat_at_once()
    {
        var match = MatchFixture.Create(101, 102, 101, 102, 103);
        match.is_offline_match = true;
        LocalCaptModeServer.setup(match, 0, CaptainFixture.Context(1)).Play();

        Assert.Equal("pre_innings", match.events[0].event_type);
        Assert.Equal(match.home_team_id, match.first_innings.batting_team_id);
    }

    [Fact]
    public void A_side_short_of_players_is_all_out_sooner()
    {
        for (ulong seed = 0; seed < 50; seed++)
        {
            var match = MatchFixture.Create(101, 102, 101, 102, 103);
            // Removes the fourth to the eleventh player. With three left, the second wicket leaves
            // a batsman without a partner, hence the limit of 2 below.
            match.home_team_players.RemoveRange(3, 8);
            LocalCaptModeServer.setup(match, 5, CaptainFixture.Context(seed)).Play(question => question.event_type == "SELECT_AGGRESSION"
                ? new() { float_vals = { ["batsman_1_aggression"] = 4, ["batsman_2_aggression"] = 4 } } : null);
            var innings = match.first_innings.is_home_team ? match.first_innings : match.second_innings;
            Assert.InRange(innings.total_wickets, 0, 2);
        }
    }

    [Fact]
    public void Decisions_reach_the_field()
    {
        var match = MatchFixture.Create(101, 102, 101, 102, 103);
        LocalCaptModeServer.setup(match, 0, CaptainFixture.Context(1)).Play(question => question.event_type switch
        {
            "INNING_SELECTION" => Bundle.createFromOneBool("is_user_batting_first", true),
            "OPENERS_SELECTION" => Bundle.createFromOneIntList("selected_player_ids", [5, 3]),
            "SELECT_AGGRESSION" when question.inning == 1 => new()
            {
                float_vals = { ["batsman_1_aggression"] = 4, ["batsman_2_aggression"] = 1 },
                bool_vals = { ["has_taken_powerplay"] = true },
            },
            "BOWLER_SELECTION" => Bundle.createFromOneIntList("selected_player_ids", [6]),
            _ => null,
        });

        var start = match.events.First(match_event => match_event.event_type == "pre_over");
        Assert.Equal((5, true), (start.batsman_id, start.default_choice_data.getBool("has_taken_power_play", false)));
        // The order of the chosen openers counts: 5 faces the first ball, and 3 is second in the
        // batting order.
        Assert.Equal(2, match.first_innings.batting_score_card.Single(batsman => batsman.player_id == 3).batting_position);
        Assert.Equal(6, match.second_innings.over_data[0].bowler_id);
    }

    [Fact]
    public void The_summary_of_an_over_counts_that_over_alone()
    {
        var match = MatchFixture.Create(101, 102, 101, 102, 103);
        LocalCaptModeServer.setup(match, 5, CaptainFixture.Context(4)).Play();

        int runs = 0, overs = 0;
        foreach (var match_event in match.events)
        {
            if (match_event.event_type == "runs") runs += match_event.runs;
            // The tally also restarts at pre_innings, because an innings can end without post_over
            // and its last runs would spill into the next one.
            if (match_event.event_type is not ("post_over" or "pre_innings")) continue;
            // Overs with fewer than two runs are skipped. The increment runs only for overs that
            // are checked, so the last assertion demands at least five of them.
            if (match_event.event_type == "post_over" && runs > 1 && ++overs > 0)
                Assert.StartsWith($"{runs} Runs", match_event.commentary);
            runs = 0;
        }
        Assert.True(overs > 4);
    }
}
