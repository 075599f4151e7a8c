namespace Vantrel.Game;

/// <summary>What a page asks before the manager leaves it, so that no work is lost.</summary>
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
}
