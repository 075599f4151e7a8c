namespace Vantrel.Game;

/// <summary>The back key, where nothing on the screen has a use for it, and the end of the game.</summary>
public sealed partial class GameManager
{
    void goBack()
    {
        if (Shown && getCurrentPageLayoutController()?.goBack() != true) askToQuit();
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

    /// <summary>The server doesn't speak with a game of this age: there is no way on.</summary>
    public void gotoUpdateRequired() =>
        Ask("Update needed", "The game server needs a newer version of Vantrel than this one.", left_aligned: false, null, new Answer("Quit", device.Quit, ButtonKind.Primary))
            .Dismissed = null;

    /// <summary>Whether the program may end: a manager in the middle of a match is asked.</summary>
    public async Task<bool> mayQuit()
    {
        if (match is not { UnderWay: true, speed: var speed }) return true;
        var answered = new Signal();
        bool leaves = false;
        Ask("Leave the match?", "You can go on with it at the next start. If that is later than in half an hour, it is lost.", left_aligned: false, answered.Set,
            new("Leave", () =>
            {
                leaves = true;
                answered.Set();
            }),
            new("Play on", answered.Set, ButtonKind.Primary));
        await speed.HoldWhile(async () => await answered.Wait());
        return leaves;
    }
}
