namespace Vantrel.Game;

/// <summary>The back key, where nothing on the screen has a use for it, and the end of the game.</summary>
public sealed partial class GameManager
{
    void goBack()
    {
        if (getCurrentPageLayoutController()?.goBack() != true) askToQuit();
    }

    void askToQuit()
    {
        var question = Ask(
            "Exit Vantrel?", "Are you sure you want to exit?", left_aligned: false, null,
            new("Yes", () =>
            {
                logEventOnServerNewUser("EXIT_DIALOG_POSITIVE_CLICKED");
                device.Quit();
            }),
            new("Cancel", null, ButtonKind.Primary));
        question.Dismissed = question.Leave;
    }
}
