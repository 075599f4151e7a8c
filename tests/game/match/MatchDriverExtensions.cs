namespace Vantrel.Game.Tests;

static class MatchDriverExtensions
{
    /// <summary>Returns the match that is on the screen.</summary>
    public static MatchClient Match(this ScreenDriver driver) =>
        (MatchClient)driver.Screen.FindDeep<MatchView>()!.Controller!;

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
        if (
            driver.Screen.FindDeep<PromptPanel>(panel =>
                panel is TossPanel or ChooseInningsPanel or AggressionPanel or ResultPanel
            )
            is not { } prompt
        )
            return;
        driver.Screen.RunGuarded(() =>
            prompt
                .FindDeep<Pressable>(button =>
                    button is AnswerButton || button.Name == nameof(AggressionPanel.ContinueButton)
                )!
                .Press()
        );
    }
}
