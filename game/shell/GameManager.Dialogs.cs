namespace Vantrel.Game;

/// <summary>What all pages ask and tell the manager with.</summary>
public sealed partial class GameManager
{
    const float ToastTime = 4.5f;

    LoadingDialog? active_loading_dialog_instance;
    Toast? toast;

    /// <summary>A question with two answers, or with one when the negative label is empty.</summary>
    /// <param name="clicking_outside_callback">What a tap beside the dialog and the back key answer: "negative", "positive" or nothing.</param>
    public void showConfirmationDialog(
        string title, string message, string positive_label, string negative_label, Action? positive_callback, Action? negative_callback,
        bool content_left_aligned = false, string clicking_outside_callback = "negative") =>
        Ask(clicking_outside_callback, positive_callback, negative_callback, new("ConfirmationDialog", title, message, content_left_aligned,
            new Answer(negative_label, negative_callback), new Answer(positive_label, positive_callback, ButtonKind.Primary)));

    public void showThreeWayConfirmationDialog(
        string title, string message, string positive_label, string negative_label, string third_label,
        Action? positive_callback, Action? negative_callback, Action? third_way_callback,
        bool content_left_aligned = false, string clicking_outside_callback = "negative") =>
        Ask(clicking_outside_callback, positive_callback, negative_callback, new("ThreeWayConfirmationDialog", title, message, content_left_aligned,
            new Answer(positive_label, positive_callback, ButtonKind.Primary), new Answer(third_label, third_way_callback), new Answer(negative_label, negative_callback)));

    public void showWarningDialog(
        string title, string message, string label, Action? callback, bool content_left_aligned = false, string clicking_outside_callback = "positive") =>
        Ask(clicking_outside_callback, callback, null, new("WarningDialog", title, message, content_left_aligned, new Answer(label, callback, ButtonKind.Primary)));

    /// <summary>New managers have to answer: a stray tap would cut their tutorial short.</summary>
    void Ask(string outside, Action? positive, Action? negative, Question question)
    {
        var chosen = outside switch { "positive" => positive, "negative" => negative, _ => null };
        question.Dismissed = current_user_data is { has_completed_tutorial: true } ? () => question.Choose(chosen) : null;
        popup_canvas.Add(question);
    }

    public void showDropDownPopover(string title, IEnumerable<_DataModel> options, bool dismiss_allowed, Action<int> callback, int highlighted_item_index = -1) =>
        showDropDownPopover(title, options.Select(option => option.toString()), dismiss_allowed, callback, highlighted_item_index);

    /// <summary>Has the manager choose one of many; the callback gets its number.</summary>
    public void showDropDownPopover(string title, IEnumerable<string> options, bool dismiss_allowed, Action<int> callback, int highlighted_item_index = -1)
    {
        var choice = new Choice(title, [.. options], highlighted_item_index, callback);
        if (!dismiss_allowed) choice.Dismissed = null;
        popup_canvas.Add(choice);
    }

    /// <summary>Tells something in passing. While one toast is seen, others are dropped.</summary>
    public void showToast(string message, float display_time = ToastTime) => ShowToast(message, display_time, spoken: false);

    /// <summary>A toast that the assistant says.</summary>
    public void showBubbleToast(string message, float display_time = ToastTime) => ShowToast(message, display_time, spoken: true);

    void ShowToast(string message, float display_time, bool spoken)
    {
        if (toast is not { Destroyed: false }) toast = popup_canvas.Add(new Toast(message, display_time, spoken));
    }

    /// <summary>A message that goes by itself, if the manager doesn't close it first.</summary>
    public void showToastWithHeader(string header, string message)
    {
        var popup = ShowLocked(header, message);
        popup.Run(async () =>
        {
            await Screen!.Time.RealSeconds(7);
            popup.Leave();
        });
    }

    /// <summary>Tells that something is still locked, and what unlocks it.</summary>
    public void showLockedPopup(string header, string msg) => ShowLocked(header, msg);

    Question ShowLocked(string header, string message) =>
        popup_canvas.Add(new Question("LockedItemsPopup", header, message, false, new Answer("Close", null, ButtonKind.Primary)));

    /// <summary>Covers the pages until <see cref="hideLoadingDialog"/>; a second call only changes the words.</summary>
    public void showLoadingDialog(string message)
    {
        if (active_loading_dialog_instance != null) active_loading_dialog_instance.Message = message;
        else active_loading_dialog_instance = popup_canvas.Add(new LoadingDialog(message));
    }

    public void showLeagueLoadingDialog(string message) => showLoadingDialog(message);

    public void hideLoadingDialog()
    {
        active_loading_dialog_instance?.Destroy();
        active_loading_dialog_instance = null;
    }

    /// <summary>Tells that the server can't be reached. The page stays as it is, and the manager tries again there.</summary>
    public void showMessagePopup(string text = "")
    {
        logEventOnServer("NO_INTERNET_POPUP_SEEN");
        popup_canvas.Add(new Question("MessagePopup", "No connection", text == "" ? NotConnected : text, false,
            new Answer("Retry", () => logEventOnServer("NO_INTERNET_POPUP_RETRY_CLICKED"), ButtonKind.Primary)));
    }
}
