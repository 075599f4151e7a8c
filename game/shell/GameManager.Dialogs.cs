using System.Net.NetworkInformation;

namespace Vantrel.Game;

/// <summary>What comes above the pages: all that the manager is asked, told and shown there.</summary>
public sealed partial class GameManager
{
    const float ToastTime = 4.5f, TimeToRead = 7;

    Question? message_popup;
    Toast? toast;
    LoadingDialog? active_loading_dialog_instance;
    HandPointer? hand;

    /// <summary>A question with two answers, or with one when the negative label is empty.</summary>
    /// <param name="clicking_outside_callback">What a tap beside the dialog and the back key answer: "negative", "positive" or nothing.</param>
    public Popup showConfirmationDialog(
        string title, string message, string positive_label, string negative_label, Action? positive_callback, Action? negative_callback,
        bool content_left_aligned = false, string clicking_outside_callback = "negative") =>
        Ask(title, message, content_left_aligned, Outside(clicking_outside_callback, positive_callback, negative_callback),
            new(negative_label, negative_callback), new(positive_label, positive_callback, ButtonKind.Primary));

    public void showThreeWayConfirmationDialog(
        string title, string message, string positive_label, string negative_label, string third_label,
        Action? positive_callback, Action? negative_callback, Action? third_way_callback,
        bool content_left_aligned = false, string clicking_outside_callback = "negative") =>
        Ask(title, message, content_left_aligned, Outside(clicking_outside_callback, positive_callback, negative_callback),
            new(positive_label, positive_callback, ButtonKind.Primary), new(third_label, third_way_callback),
            new(negative_label, negative_callback));

    public void showWarningDialog(
        string title, string message, string label, Action? callback, bool content_left_aligned = false, string clicking_outside_callback = "positive") =>
        Ask(title, message, content_left_aligned, Outside(clicking_outside_callback, callback, null), new Answer(label, callback, ButtonKind.Primary));

    static Action? Outside(string choice, Action? positive, Action? negative) =>
        choice switch { "positive" => positive, "negative" => negative, _ => null };

    /// <param name="otherwise">What is done when the manager closes the dialog without a button.</param>
    Question Ask(string title, string message, bool left_aligned, Action? otherwise, params Answer[] answers)
    {
        // a stray tap would cut a new manager's tutorial short
        var question = new Question(title, message, left_aligned, answers) { Steady = current_user_data is not { has_completed_tutorial: true } };
        question.Dismissed = () => question.Choose(otherwise);
        return popup_canvas.Add(question);
    }

    public void showDropDownPopover(string title, IEnumerable<_DataModel> options, bool dismiss_allowed, Action<int> callback, int highlighted_item_index = -1) =>
        showDropDownPopover(title, options.Select(option => option.toString()), dismiss_allowed, callback, highlighted_item_index);

    /// <summary>Has the manager choose one of many; the callback gets its number.</summary>
    public void showDropDownPopover(string title, IEnumerable<string> options, bool dismiss_allowed, Action<int> callback, int highlighted_item_index = -1)
    {
        var choice = popup_canvas.Add(new Choice(title, [.. options], highlighted_item_index, callback));
        if (!dismiss_allowed) choice.Dismissed = null;
    }

    public void showHelpPopup(string help_message) => showScrollableDescriptionPopup(help_message, "Help");

    public void showScrollableDescriptionPopup(string description, string header = "") =>
        Ask(header, description, left_aligned: true, null, new Answer("Close", null, ButtonKind.Primary));

    /// <summary>Tells that something is still locked, and what unlocks it.</summary>
    public void showLockedPopup(string header, string msg) => Tell(header, msg, "Close");

    /// <summary>A message that goes by itself, if the manager doesn't close it first.</summary>
    public void showToastWithHeader(string header, string message)
    {
        var popup = Tell(header, message, "Close");
        popup.Run(async () =>
        {
            await Screen!.Time.RealSeconds(TimeToRead);
            popup.Leave();
        });
    }

    /// <summary>Tells that the server can't be reached, once however many requests fail. The page stays as it is, and the manager tries again there.</summary>
    public Popup showMessagePopup()
    {
        if (message_popup is { Destroyed: false }) return message_popup;
        logEventOnServer("NO_INTERNET_POPUP_SEEN");
        return message_popup = Tell(
            "No connection", NetworkInterface.GetIsNetworkAvailable() ? ServerGone : NotConnected, "Retry",
            () => logEventOnServer("NO_INTERNET_POPUP_RETRY_CLICKED"));
    }

    internal Question Tell(string title, string message, string label, Action? then = null) =>
        Ask(title, message, false, then, new Answer(label, then, ButtonKind.Primary));

    /// <summary>While one toast is seen, others are dropped.</summary>
    public void showToast(string message, float display_time = ToastTime) => ShowToast(message, display_time, spoken: false);

    /// <summary>A toast that the assistant says.</summary>
    public void showBubbleToast(string message, float display_time = ToastTime) => ShowToast(message, display_time, spoken: true);

    void ShowToast(string message, float display_time, bool spoken)
    {
        if (toast is not { Destroyed: false }) toast = popup_canvas.Add(new Toast(message, display_time, spoken));
    }

    /// <summary>Covers the pages until <see cref="hideLoadingDialog"/>; a second call only changes the words.</summary>
    public void showLoadingDialog(string message)
    {
        if (active_loading_dialog_instance is { Destroyed: false }) active_loading_dialog_instance.Message = message;
        else active_loading_dialog_instance = popup_canvas.Add(new LoadingDialog(message));
    }

    public void showLeagueLoadingDialog(string message) => showLoadingDialog(message);

    public void hideLoadingDialog() => active_loading_dialog_instance?.Destroy();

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
}
