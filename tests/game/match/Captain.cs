namespace Vantrel.Game.Tests;

static class Captain
{
    /// <summary>Decides at once what has no time limit, as in a manager's first match.</summary>
    public static void Decide(this Play play)
    {
        if (play.Screen.FindDeep<PromptPanel>(panel => panel is TossPanel or InningsPanel or AggressionPanel) is not { } asked) return;
        play.Screen.Guarded(() => asked.FindDeep<Pressable>(button => button is BigChoice || button.Name == nameof(AggressionPanel.Continue))!.Press());
    }
}
