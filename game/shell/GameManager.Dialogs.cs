using System.Net.NetworkInformation;

namespace Vantrel.Game;

/// <summary>What all pages ask the manager with.</summary>
public sealed partial class GameManager
{
    Question? message_popup;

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
        var question = popup_canvas.Add(new Question(title, message, left_aligned, answers));
        // a stray tap would cut a new manager's tutorial short
        question.Dismissed = current_user_data is { has_completed_tutorial: true } ? () => question.Choose(otherwise) : null;
        return question;
    }

    public void showDropDownPopover(string title, IEnumerable<_DataModel> options, bool dismiss_allowed, Action<int> callback, int highlighted_item_index = -1) =>
        showDropDownPopover(title, options.Select(option => option.toString()), dismiss_allowed, callback, highlighted_item_index);

    /// <summary>Has the manager choose one of many; the callback gets its number.</summary>
    public void showDropDownPopover(string title, IEnumerable<string> options, bool dismiss_allowed, Action<int> callback, int highlighted_item_index = -1)
    {
        var choice = popup_canvas.Add(new Choice(title, [.. options], highlighted_item_index, callback));
        if (!dismiss_allowed) choice.Dismissed = null;
    }

    /// <summary>Tells that something is still locked, and what unlocks it.</summary>
    public void showLockedPopup(string header, string msg) => Tell(header, msg, "Close");

    /// <summary>A message that goes by itself, if the manager doesn't close it first.</summary>
    public void showToastWithHeader(string header, string message)
    {
        var popup = Tell(header, message, "Close");
        popup.Run(async () =>
        {
            await Screen!.Time.RealSeconds(7);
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
}
