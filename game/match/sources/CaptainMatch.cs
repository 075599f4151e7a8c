/*
 * Plays the match in an engine inside the program: Start creates it, and the later calls are
 * passed on to it, so Start has to come first.
 */
namespace Vantrel.Game;

/// <summary>A five-over match that is played in this program, with the manager as captain.</summary>
public class CaptainMatch(MatchClient client) : MatchSource(client)
{
    protected LocalCaptModeServer server { get; private set; } = null!;

    public override Address Data(int match_id) => ApiHelper.getF5CaptainModeSimulationData(match_id);

    /// <summary>
    /// Wheel is read here, so a subclass that has one must create it before calling this.
    /// </summary>
    public override void Start() => server = LocalCaptModeServer.setup(
        client.match, client.match_data.count_of_completed_f5_pool_matches, client.Context(), Wheel);

    public override bool HasEnded => server.HasEnded;

    public override MatchEvent? TakeEvent() => server.TakeEvent();

    public override void Enter(MatchEvent ball) => server.Enter(ball);

    public override void Answer(MatchEvent match_event, Bundle? decision)
    {
        // The input is queued and then processed at once, even when the decision is null.
        server.addInput(new(match_event.id, decision));
        server.processInputs();
    }
}
