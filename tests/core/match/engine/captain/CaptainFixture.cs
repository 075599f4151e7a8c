/*
 * Plays captain matches to their end in place of a player, so that tests can read the finished
 * Match. Both Play methods repeat a cycle until HasEnded: the server advances, its waiting events
 * are taken, balls are entered and decisions go back as inputs. A callback makes the decisions,
 * and Whim can serve as a random one. Story and Balls turn the played match into texts that tests
 * compare or match with a pattern.
 */
namespace Vantrel.Core.Tests;

/// <summary>Sits at the match in the manager's place: shows every event, and answers those that ask him something.</summary>
static class CaptainFixture
{
    public static MatchContext Context(ulong seed) => new() { Dice = new Dice(seed), Clock = TimeProvider.System };

    /// <summary>Plays to the result. Without decisions every question gets its default.</summary>
    public static void Play(this LocalCaptModeServer server, Func<MatchEvent, Bundle?>? decide = null)
    {
        while (!server.HasEnded)
        {
            server.processInputs();
            int taken = 0;
            while (server.TakeEvent() is { } match_event)
            {
                taken++;
                server.StopRot(match_event);
                if (match_event.IsBall()) server.Enter(match_event);
                // Each event gets an input with its id, even if it asks nothing or decide is
                // missing or returns null. The next processInputs call takes them up.
                server.addInput(new(match_event.id, decide?.Invoke(match_event)));
            }
            // A round without events adds no inputs, so the loop could spin forever. This fails
            // the test instead.
            Assert.True(taken > 0, "The match waits for nothing");
        }
        while (server.TakeEvent() != null) { }
    }

    /// <summary>Plays to the result, a second at a time.</summary>
    public static int Play(this PhotonCaptModeServer server, Func<MatchEvent, Bundle?>? decide = null, int seconds_between_looks = 1)
    {
        int seconds = 0;
        for (; !server.HasEnded; seconds++)
        {
            // With 3, events are taken at seconds 0, 3, 6 and so on, while the server still ticks
            // every second.
            if (seconds % seconds_between_looks == 0)
                while (server.TakeEvent() is { } match_event)
                {
                    if (match_event.IsBall()) server.Enter(match_event);
                    // Unlike in the other Play, a null decision sends no input at all, so the
                    // match goes on only through tick.
                    if (decide?.Invoke(match_event) is { } decision)
                        server.addInput(LocalCaptModeServerInput.create(match_event, decision));
                }
            server.tick();
            // Ends the test with a failure if the match doesn't finish within about 10,000 ticks.
            Assert.InRange(seconds, 0, 10_000);
        }
        while (server.TakeEvent() != null) { }
        return seconds;
    }

    /// <summary>What happened, in order, as one text.</summary>
    public static string Story(this Match match) => string.Join(' ', match.events.Select(match_event => match_event.event_type));

    /// <summary>The balls by their runs; a wicket is W.</summary>
    public static string Balls(this Match match) =>
        string.Join(' ', match.events.Select(match_event => match_event.getSummaryRepresentation()).OfType<string>());

    /// <summary>Decides as a manager might who knows no rules: now and then for somebody who may not play.</summary>
    public static Bundle? Whim(MatchEvent question, Match match, Dice dice)
    {
        // OrderBy draws one key per player, so this shuffles the whole side. It uses up dice even
        // for questions that get null below.
        List<int> anybody = [.. match.home_team_players.Select(player => player.id).OrderBy(_ => dice.Part())];
        int someone = anybody[0];
        return question.event_type switch
        {
            "PLAYING_11_SELECTION" => Bundle.createFromOneIntList("plaxing_xi_player_ids", anybody[..match.max_number_of_players]),
            "TOSS_SELECTION" => Bundle.createFromOneInt("toss_choice", dice.Between(0, 2)),
            "INNING_SELECTION" => new()
            {
                bool_vals = { ["is_user_batting_first"] = dice.Chance(0.5f) },
                string_vals = { ["inning_choice"] = dice.Pick(["BATTING", "BOWLING"]) },
            },
            "OPENERS_SELECTION" or "NEXT_BATSMAN_SELECTION" or "BOWLER_SELECTION" => new()
            {
                int_vals = { ["selected_player_id"] = someone, ["3"] = anybody[3], ["26"] = anybody[4] },
                int_list_vals =
                {
                    ["selected_player_ids"] = anybody[..2],
                    ["selected_pitch_grid_list"] = [.. Enumerable.Range(0, 6).Select(_ => dice.Between(0, 10))],
                },
            },
            "SELECT_AGGRESSION" => new()
            {
                float_vals =
                {
                    ["batsman_1_aggression"] = dice.Between(0, 5), ["batsman_2_aggression"] = dice.Between(0, 5),
                    ["bowler_aggression"] = dice.Between(0, 5),
                },
                bool_vals = { ["has_taken_powerplay"] = dice.Chance(0.3f) },
            },
            "BATSMAN_FIELD_SEGMENT_SELECTION" => new()
            {
                int_vals = { ["selcted_sector_id"] = dice.Between(0, 7) },
                bool_vals = { ["has_selected_powerplay"] = dice.Chance(0.3f) },
            },
            _ => null,
        };
    }
}
