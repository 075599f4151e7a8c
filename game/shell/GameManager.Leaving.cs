namespace Vantrel.Game;

/// <summary>What is asked before the manager leaves a page, a match or the game, so that nothing is lost.</summary>
public sealed partial class GameManager
{
    /// <summary>Gives a page's last request its time before the next page asks for the outcome.</summary>
    const double FarewellTime = 2;

    string confirm_before_exit = "", confirm_before_exit_heading = "";
    Action? callback_on_page_exit;
    bool display_vessi_on_confirm_exit = true;

    /// <summary>Has the present page ask before it is left; without a text it no longer does.</summary>
    /// <param name="callBack">Run once when the manager leaves.</param>
    /// <param name="show_vessi">Off: the page is left without a question, but not without the callback.</param>
    public void setConfirmBeforeExitText(string heading = "", string text = "", Action? callBack = null, bool show_vessi = true) =>
        (confirm_before_exit_heading, confirm_before_exit, callback_on_page_exit, display_vessi_on_confirm_exit) = (heading, text, callBack, show_vessi);

    /// <summary>Goes on as soon as the present page lets the manager go.</summary>
    public void leavePage(Action next)
    {
        if (confirm_before_exit == "") next();
        else if (!display_vessi_on_confirm_exit) Leave(next);
        else AskToLeave(confirm_before_exit_heading, confirm_before_exit, () => Leave(next));
    }

    /// <summary>Asks before something is lost. A tap beside the question loses nothing.</summary>
    internal Popup AskToLeave(string heading, string text, Action leave) => showConfirmationDialog(
        heading, text, "No", "Yes",
        () => logEventOnServerNewUser("CONFIRMATION_DIALOG_NEGATIVE_CLICKED"),
        () =>
        {
            logEventOnServerNewUser("CONFIRMATION_DIALOG_POSITIVE_CLICKED");
            leave();
        },
        clicking_outside_callback: "positive");

    void Leave(Action next)
    {
        var farewell = callback_on_page_exit;
        setConfirmBeforeExitText();
        if (farewell == null)
        {
            next();
            return;
        }
        farewell();
        Run(async () =>
        {
            await Screen!.Time.Seconds(FarewellTime);
            next();
        });
    }

    /// <summary>The back key, where nothing on the screen has a use for it.</summary>
    void goBack()
    {
        if (Shown && getCurrentPageLayoutController()?.goBack() != true) askToQuit();
    }

    void askToQuit() => showConfirmationDialog(
        "Exit Vantrel?", "Are you sure you want to exit?", "Cancel", "Yes",
        () => logEventOnServerNewUser("EXIT_DIALOG_NEGATIVE_CLICKED"),
        () =>
        {
            logEventOnServerNewUser("EXIT_DIALOG_POSITIVE_CLICKED");
            device.Quit();
        },
        clicking_outside_callback: "positive");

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
