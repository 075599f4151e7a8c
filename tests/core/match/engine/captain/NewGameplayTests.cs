/*
 * Plays matches through PhotonCaptModeServer and checks the order of their events, the scorecards,
 * the timing of questions and what becomes of the manager's answers. Create supplies the same kind
 * of match to each test, and the seed of the context tells the runs apart. The expected order is
 * one regular expression built from two innings patterns, which must stay declared above it
 * because static fields are initialized in textual order.
 */
using System.Text.RegularExpressions;

namespace Vantrel.Core.Tests;

public class NewGameplayTests
{
    static readonly string batting = Innings(" BATSMAN_FIELD_SEGMENT_SELECTION"), bowling = Innings("");

    /// <summary>
    /// The repeated group covers each ball but the last. Within an over, the sector question
    /// follows the ball, or the new batsman after a wicket. At the end of an over it is held back
    /// until the next bowler has come on. The last ball stands outside the group, since an innings
    /// ends on it without post_over or another question.
    /// </summary>
    static string Innings(string sector) =>
        $"PRE_INNINGS BOWLER_SELECTION new_bowler OPENERS_SELECTION new_batsman new_batsman{sector} pre_over"
        + $"( runs{sector}| out NEXT_BATSMAN_SELECTION new_batsman{sector}"
        + $"|( runs| out NEXT_BATSMAN_SELECTION new_batsman) post_over BOWLER_SELECTION new_bowler{sector} pre_over)*( runs| out)";

    static readonly Regex course = new(
        $"^PLAYING_11_SELECTION TOSS_SELECTION TOSS_COIN_FLIP_ANIMATION INNING_SELECTION ({batting} {bowling}|{bowling} {batting}) MATCH_END$");

    static Match Create()
    {
        var match = MatchFixture.Create(101, 102, 101, 102, 103);
        match.type = Match.NewGameplay;
        match.max_number_of_players = 11;
        return match;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whole_matches_follow_the_protocol_and_add_up(bool has_whims)
    {
        for (ulong seed = 0; seed < 200; seed++)
        {
            var match = Create();
            var whims = new Dice(seed);
            PhotonCaptModeServer.Setup(match, CaptainFixture.Context(seed))
                .Play(question => has_whims ? CaptainFixture.Whim(question, match, whims) : null);

            Assert.Matches(course, match.Story());
            Scorecards.Check(match);
        }
    }

    [Fact]
    public void A_question_goes_on_by_itself_when_its_time_is_up()
    {
        var server = PhotonCaptModeServer.Setup(Create(), CaptainFixture.Context(1));
        var question = server.TakeEvent()!;
        // The limit itself still belongs to the question: with 10 seconds allocated, ten ticks
        // bring nothing and the eleventh brings the next event.
        for (int second = 0; second < question.time_allocated; second++)
        {
            server.tick();
            Assert.Null(server.TakeEvent());
        }
        server.tick();
        Assert.Equal("TOSS_SELECTION", server.TakeEvent()?.event_type);
    }

    [Fact]
    public void The_match_waits_for_a_scene_that_falls_behind()
    {
        var (quick, slow) = (Create(), Create());
        int seconds = PhotonCaptModeServer.Setup(quick, CaptainFixture.Context(3)).Play();
        // Both matches use the same seed, so looking only every 40 seconds may cost time but must
        // not change any event or ball.
        int slow_seconds = PhotonCaptModeServer.Setup(slow, CaptainFixture.Context(3)).Play(seconds_between_looks: 40);

        Assert.Equal((quick.Story(), quick.Balls()), (slow.Story(), slow.Balls()));
        Assert.True(slow_seconds > seconds);
    }

    [Fact]
    public void Aim_field_and_powerplay_are_the_managers()
    {
        var match = Create();
        PhotonCaptModeServer.Setup(match, CaptainFixture.Context(5)).Play(question => question.event_type switch
        {
            "BATSMAN_FIELD_SEGMENT_SELECTION" => new()
            {
                int_vals = { ["selcted_sector_id"] = 4 },
                bool_vals = { ["has_selected_powerplay"] = question.batsman_id > 0 },
            },
            "BOWLER_SELECTION" => new()
            {
                int_vals = { ["selected_player_id"] = 7, ["26"] = 3, ["1"] = 5 },
                int_list_vals = { ["selected_pitch_grid_list"] = [8, 7, 6, 5, 4, 3] },
            },
            _ => null,
        });

        var (batting, bowling) = match.first_innings.is_home_team
            ? (match.first_innings, match.second_innings) : (match.second_innings, match.first_innings);
        // The "or" belongs to the pattern, so the innings condition applies to both event types.
        var balls = match.events.Where(ball => ball.inning == batting.number && ball.event_type is "runs" or "out");
        Assert.All(balls.Where(ball => ball.inning == batting.number), ball => Assert.Equal(4, ball.field_segment));
        Assert.Equal("0", batting.powerplay_over_start);

        var bowler = bowling.bowling_score_card.Single(record => record.player_id == 7);
        Assert.Equal([8, 7, 6, 5, 4, 3], bowler.selected_pitch_positions_list);
        // The answer is keyed by position and holds the player, but the record is keyed by player:
        // "26" = 3 comes back as 3 giving 26.
        Assert.Equal(new() { [3] = 26, [5] = 1 }, bowler.player_id_and_fielding_position_mapping);
    }
}
