namespace Vantrel.Game.Tests;

static class MatchDriverExtensions
{
    /// <summary>Returns the match that is on the screen.</summary>
    public static MatchClient Match(this ScreenDriver driver) =>
        (MatchClient)driver.Screen.FindDeep<MatchView>()!.Controller!;

    public static void PressInTurn(this ScreenDriver driver, params ReadOnlySpan<Key> keys)
    {
        foreach (var key in keys)
            driver.Press(key);
    }

    /// <summary>Waits until a question that has just appeared no longer ignores taps and keys.</summary>
    public static void LetPromptSettle(this ScreenDriver driver) => driver.Wait(PromptPanel.IgnoreTapsSeconds + .1);

    /// <summary>Waits for a question to the manager, and until it accepts taps and keys.</summary>
    public static T WaitForPrompt<T>(this ScreenDriver driver)
        where T : PromptPanel
    {
        driver.WaitUntil(() => driver.Screen.FindDeep<T>() != null, what: $"{typeof(T).Name} appears");
        driver.LetPromptSettle();
        return driver.Screen.FindDeep<T>()!;
    }

    /// <summary>
    /// Closes the assistant's explanation, or answers a question such as the one about the toss. In a manager's first
    /// matches, these questions have no time limit.
    /// </summary>
    public static void AnswerPrompt(this ScreenDriver driver)
    {
        if (driver.Screen.FindDeep<InPageTutorial>() != null)
        {
            driver.Press(Key.Escape);
            return;
        }

        var prompt = driver.Screen.FindDeep<PromptPanel>(panel =>
            panel is TossPanel or ChooseInningsPanel or AggressionPanel or ResultPanel
        );
        if (prompt == null)
            return;
        var answer = prompt.FindDeep<Pressable>(button =>
            button is AnswerButton || button.Name == nameof(AggressionPanel.ContinueButton)
        )!;
        driver.Screen.RunGuarded(answer.Press);
    }
}
