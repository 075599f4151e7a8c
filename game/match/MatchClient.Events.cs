/*
 * Shows one match event at a time and returns the decision that goes with it, if any. Show first
 * resets the elixir state, then sends balls to ShowBall and other events to the panel, animation
 * or question for their type. SetUpInnings, SetField and ShowStanding bring the ground and header
 * in line with the match; CatchUp also calls SetUpInnings when a cut-off match resumes.
 */
namespace Vantrel.Game;

/// <summary>How each kind of event is shown.</summary>
public sealed partial class MatchClient
{
    /// <summary>Shows an event to its end, and gives what the manager has decided, if he was asked.</summary>
    async Task<Bundle?> Show(MatchEvent match_event)
    {
        // Runs before anything is shown, because Play reads has_used_elixer after Show to record
        // whether elixir was spent during this event.
        LeaveElixir(match_event);
        if (match_event.IsBall()) return await ShowBall(match_event);
        ui_controller.showLastEventCommentary(match, match_event);
        switch (match_event.event_type)
        {
            case "pre_innings" or "PRE_INNINGS":
                SetUpInnings();
                if (match.second_innings.started) await ui_controller.displayTarget(match);
                break;
            case "new_bowler" or "new_batsman":
                ShowStanding();
                await ui_controller.displayPlayerIntroAnimation(match, match_event);
                break;
            case "pre_over":
                SetField();
                if (match_event.default_choice_data.getBool("has_taken_power_play", false)) await ui_controller.displayPowerPlayAnimation(match);
                ShowStanding();
                break;
            case "post_over":
                await ui_controller.displayOverEndPanel(match);
                break;
            case "fifty" or "century" or "wicket_haul":
                await ui_controller.milestoneAnimation(match, match_event);
                break;
            case "MATCH_END":
                break;
            default:
                return source.Asks(match_event) ? await Ask(match_event) : Prompts.Unasked(this, match_event);
        }
        return null;
    }

    /// <summary>Both sides are on the ground, at the beginning or wherever the innings stands.</summary>
    void SetUpInnings()
    {
        if (source.UsualSpeed is { } usual) ui_controller.setSpeed(usual);
        play_area_controller.setUpInnings(match);
        SetField();
        ShowStanding();
    }

    /// <summary>
    /// While the manager's side bats, the field is the opponent's choice; otherwise it follows his
    /// own aggression.
    /// </summary>
    void SetField() => play_area_controller.changeFieldingLayoutByBowlerAggression(
        match.getCurrentInnings().is_home_team ? source.OpponentsField : AggressionLevel);

    void ShowStanding()
    {
        play_area_controller.followMatch(match);
        ui_controller.updateHeader(match);
    }

    async Task<Bundle?> ShowBall(MatchEvent ball)
    {
        var decision = ball.runs == BallOutcome.Roulette ? await Ask(ball) : null;
        // Settle comes before Enter, as in CatchUp, so that a resumed match goes through the same
        // steps as one played live.
        source.Settle(ball, decision);
        await play_area_controller.Play(ball, () =>
        {
            ui_controller.playerCardClashAnim(ball);
            source.Enter(ball);
            ShowStanding();
            ui_controller.showLastEventCommentary(match, ball);
            if (ball.runs is 4 or 6 || ball.event_type == "out") _ = ui_controller.ballEventAnimation(match, ball);
            // Comes after Enter, so that elixir asked for during this ball goes to whoever is on
            // strike once the ball has counted.
            PourElixir();
        });
        await ui_controller.partnershipAnimation(match, ball);
        return decision;
    }
}
