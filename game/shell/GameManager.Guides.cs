namespace Vantrel.Game;

/// <summary>How a manager is shown what to do.</summary>
public sealed partial class GameManager
{
    HandPointer? hand;

    /// <summary>Points at what is to be pressed next. There is one hand: it leaves what it pointed at before.</summary>
    /// <param name="afterDismissCallback">Called when the manager has pressed it.</param>
    public void addHandPointer(Node target, Direction arrow_point_direction, Action? afterDismissCallback = null)
    {
        checkAndDestroyHandPointer();
        hand = popup_canvas.Add(new HandPointer(target, arrow_point_direction, afterDismissCallback));
    }

    public void checkAndDestroyHandPointer() => hand?.Destroy();

    /// <summary>The assistant says something.</summary>
    /// <param name="actionable_button_label">Without a button, a tap anywhere goes on.</param>
    public void showTutorialVessi(string message, string actionable_button_label = "", Action? onButtonClick = null, Mood vessi_mood = Mood.Normal) =>
        popup_canvas.Add(new Advice(message, vessi_mood, actionable_button_label, onButtonClick));

    public void showHelpPopup(string help_message) => showScrollableDescriptionPopup(help_message, "Help");

    public void showScrollableDescriptionPopup(string description, string header = "") =>
        Ask(header, description, left_aligned: true, null, new Answer("Close", null, ButtonKind.Primary));
}
