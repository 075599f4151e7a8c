namespace Vantrel.Game;

/// <summary>Which panel asks which question.</summary>
static class Prompts
{
    /// <summary>The panel for an event; null when it asks nothing, or nothing that the manager is shown.</summary>
    public static PromptPanel? For(MatchClient client, MatchEvent question) => question.event_type switch
    {
        "SELECT_AGGRESSION" => new AggressionPanel(client, question),
        _ when question.runs == BallOutcome.Roulette && client.Wheel is { } wheel => new WheelPanel(client, question, wheel),
        _ => null,
    };
}
