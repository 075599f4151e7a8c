/*
 * Adds a wheel to the captain's match and sets its rules as the events come by. Start creates the
 * wheel and then the engine that uses it. TakeEvent adjusts the wheel or the event before anybody
 * sees it, and Settle later puts the manager's sector and angle into the wheel and lets the engine
 * finish the ball.
 */
namespace Vantrel.Game;

/// <summary>A captain's match in which the wheel decides the balls that the manager's team faces.</summary>
public sealed class RouletteMatch(MatchClient client) : CaptainMatch(client)
{
    const int FirstMatches = 3, EasyOvers = 3, Fields = 3, SecondsForTheToss = 20;

    /// <summary>
    /// Null until Start, so the members that read it can't be used earlier.
    /// </summary>
    RouletteWheel wheel = null!;

    public override RouletteWheel Wheel => wheel;

    /// <summary>The manager has nothing to do while the others bat.</summary>
    public override float? UsualSpeed => client.match.getCurrentInnings().is_home_team && !wheel.is_auto_mode_enabled ? 1 : 2;

    public override int OpponentsField => wheel.field_setting_type;

    public override void Start()
    {
        var page = client.match_data;
        page.match.type = "roulette_match";
        bool isNew = page.match.is_offline_match || page.count_of_completed_f5_pool_matches < FirstMatches;
        wheel = new(client.Dice) { make_user_win = isNew, is_first_match = isNew, is_offline_user = !client.game.SignedIn };
        // A first type of 0 leaves both speeds as the wheel has them.
        if (page.roulette_speed_type_a != 0) (wheel.match_speed_a, wheel.match_speed_b) = (page.roulette_speed_type_a, page.roulette_speed_type_b);
        // Last, because the base class hands the wheel to the engine.
        base.Start();
    }

    /// <summary>The wheel takes the place of the tactics.</summary>
    public override bool Asks(MatchEvent question) => question.event_type != "SELECT_AGGRESSION";

    public override MatchEvent? TakeEvent()
    {
        // The event is taken first, so the innings is the one that holds after it. A null event
        // matches no case and is returned as it is.
        var (taken, match, innings) = (base.TakeEvent(), client.match, client.match.getCurrentInnings());
        switch (taken)
        {
            case { event_type: "TOSS_SELECTION" or "INNING_SELECTION" } when taken.default_choice_data.getInt("team_id", -1) == match.home_team_id:
                taken.time_allocated = SecondsForTheToss;
                break;
            case { event_type: "pre_over" } when innings.is_home_team:
                wheel.field_setting_type = client.Dice.Between(1, Fields + 1);
                break;
            case { runs: BallOutcome.Roulette }:
                // Worked out afresh for each wheel ball. Offline, no wicket falls in the first 18
                // balls of an innings; where the user is meant to win, none falls once a single
                // wicket is left, which with 10 wickets means from 9 down.
                wheel.force_no_wicket = match.is_offline_match && innings.total_balls < 6 * EasyOvers
                    || wheel.make_user_win && innings.total_wickets >= match.max_number_of_wickets - 1;
                break;
        }
        return taken;
    }

    /// <summary>A ball that waits for the wheel gets what stands under the pointer.</summary>
    public override void Settle(MatchEvent ball, Bundle? decision)
    {
        if (ball.runs != BallOutcome.Roulette) return;
        // Without a decision, or with one that lacks a value, the wheel keeps its own sector and
        // angle.
        wheel.selected_sector = decision?.getInt("selected_sector", wheel.selected_sector) ?? wheel.selected_sector;
        wheel.pointer_angle = decision?.getFloat("pointer_angle", wheel.pointer_angle) ?? wheel.pointer_angle;
        server.StopRot(ball);
    }
}
