namespace Vantrel.Core;

/// <summary>
/// The answer to an event of a match that is played here: the manager's decision, or only that the event has been shown.
/// </summary>
public sealed record LocalCaptModeServerInput(long event_id, Bundle? input_data)
{
    public static LocalCaptModeServerInput create(MatchEvent match_event, Bundle data_bundle) =>
        new(match_event.id, data_bundle);

    /// <summary>Goes on after a step that has been shown; a question is answered by what it proposes.</summary>
    public static LocalCaptModeServerInput createWithoutData(MatchEvent match_event) => new(match_event.id, null);
}
