namespace Vantrel.Game;

/// <summary>One thing that the assistant explains.</summary>
/// <param name="message">Without one, what is lit speaks for itself.</param>
/// <param name="targets">The parts of the page that are lit; none: the whole page is dark.</param>
public sealed record InPageTutorialStep(string message, params Node[] targets)
{
    public Mood vessi_mood { get; init; }
    public string tap_message { get; init; } = "Tap to continue";

    /// <summary>The manager goes on by pressing what is lit, which does what it always does. Otherwise any tap goes on.</summary>
    public bool navigate_by_clicking_element_on_page { get; init; }

    public Action? after_vessi_callback { get; init; }
}
