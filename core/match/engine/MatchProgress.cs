namespace Vantrel.Core;

// how the events of a match change its cards, whoever plays or replays it
partial class Match
{
    /// <summary>A type: the batsman picks a sector, the bowler cells of the pitch.</summary>
    public const string NewGameplay = "new_f5_gameplay";

    /// <summary>Where a ball went, counted from 1. The events of the new gameplay give it as a sector, counted from 0.</summary>
    internal int SegmentOf(MatchEvent ball) => ball.field_segment + (type == NewGameplay ? 1 : 0);

    /// <summary>Takes in an event. Every event of a match comes here once, in order.</summary>
    public void Enter(MatchEvent match_event)
    {
        var innings = match_event.inning == 2 ? second_innings : first_innings;
        switch (match_event.event_type)
        {
            case "pre_innings" or "PRE_INNINGS":
                innings.handlePreInningsEvent(match_event);
                break;
            case "pre_over":
                innings.handlePreOverEvent(match_event);
                break;
            case "new_batsman":
                innings.handleNewBatsmanEvent(match_event);
                innings.initializePartnership(match_event);
                break;
            case "wide":
                innings.handleOverData(innings.total_balls, match_event);
                innings.handleWideBallEvent(match_event);
                innings.updatePartnershipRow(match_event);
                break;
            case "runs" or "out":
                innings.handleBallEvent(match_event);
                innings.updatePartnershipRow(match_event);
                storeRunsScoredByBatsmanPerFieldSegments(match_event.batsman_id, SegmentOf(match_event), match_event.runs);
                break;
            case "powerplay_start":
                innings.powerplay_start = true;
                break;
            case "powerplay_end":
                innings.powerplay_start = false;
                break;
        }
    }
}
