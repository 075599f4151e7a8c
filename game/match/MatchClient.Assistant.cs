namespace Vantrel.Game;

/// <summary>The assistant explains the match to a new manager. It waits while she speaks.</summary>
public sealed partial class MatchClient
{
    /// <param name="targets">What she speaks of.</param>
    internal async Task Explain(string message, params Node[] targets)
    {
        var heard = new Signal();
        Tutorial.Show(new InPageTutorialStep(message, targets) { AfterVessiCallback = heard.Set });
        await heard.Wait();
    }

    /// <param name="told">What she has told once, she doesn't tell again.</param>
    internal Task ExplainOnce(string told, string message, params Node[] targets) => IsFirstTime(told) ? Explain(message, targets) : Task.CompletedTask;
}
