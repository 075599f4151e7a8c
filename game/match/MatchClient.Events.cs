namespace Vantrel.Game;

/// <summary>How each kind of event is shown.</summary>
public sealed partial class MatchClient
{
    /// <summary>Shows an event to its end, and gives what the manager has decided, if he was asked.</summary>
    async Task<Bundle?> Show(MatchEvent match_event)
    {
        if (match_event.IsBall())
        {
            await ShowBall(match_event);
            return null;
        }
        ui_controller.showLastEventCommentary(match_event);
        switch (match_event.event_type)
        {
            case "pre_innings" or "PRE_INNINGS":
                play_area_controller.setUpInnings(match);
                ui_controller.updateHeader(match);
                break;
            case "new_bowler" or "new_batsman" or "pre_over":
                play_area_controller.followMatch(match);
                ui_controller.updateHeader(match);
                break;
            case "fifty" or "century" or "wicket_haul":
                await ui_controller.milestoneAnimation(match, match_event);
                break;
            default:
                return source.Asks(match_event) ? await Ask(match_event) : null;
        }
        return null;
    }

    async Task ShowBall(MatchEvent ball)
    {
        await source.Settle(ball);
        await play_area_controller.Play(ball, () =>
        {
            source.Enter(ball);
            play_area_controller.followMatch(match);
            ui_controller.updateHeader(match);
            ui_controller.showLastEventCommentary(ball);
            if (ball.runs is 4 or 6 || ball.event_type == "out") _ = ui_controller.ballEventAnimation(ball.event_type == "out" ? BallOutcome.Wicket : ball.runs);
        });
    }
}
