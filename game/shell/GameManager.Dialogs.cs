namespace Vantrel.Game;

/// <summary>What all pages ask the manager with.</summary>
public sealed partial class GameManager
{
    /// <summary>A question with two answers, or with one when the negative label is empty.</summary>
    /// <param name="clicking_outside_callback">What a tap beside the dialog and the back key answer: "negative", "positive" or nothing.</param>
    public void showConfirmationDialog(
        string title, string message, string positive_label, string negative_label, Action? positive_callback, Action? negative_callback,
        bool content_left_aligned = false, string clicking_outside_callback = "negative") =>
        Ask(title, message, content_left_aligned, Outside(clicking_outside_callback, positive_callback, negative_callback),
            (negative_label, ButtonKind.Secondary, negative_callback), (positive_label, ButtonKind.Primary, positive_callback));

    public void showThreeWayConfirmationDialog(
        string title, string message, string positive_label, string negative_label, string third_label,
        Action? positive_callback, Action? negative_callback, Action? third_way_callback,
        bool content_left_aligned = false, string clicking_outside_callback = "negative") =>
        Ask(title, message, content_left_aligned, Outside(clicking_outside_callback, positive_callback, negative_callback),
            (positive_label, ButtonKind.Primary, positive_callback), (third_label, ButtonKind.Secondary, third_way_callback),
            (negative_label, ButtonKind.Secondary, negative_callback));

    public void showWarningDialog(
        string title, string message, string label, Action? callback, bool content_left_aligned = false, string clicking_outside_callback = "positive") =>
        Ask(title, message, content_left_aligned, Outside(clicking_outside_callback, callback, null), (label, ButtonKind.Primary, callback));

    static Action? Outside(string choice, Action? positive, Action? negative) =>
        choice switch { "positive" => positive, "negative" => negative, _ => null };

    /// <summary>Closes with the answer, and then does what it says. New managers have to press a button: a stray tap would cut their tutorial short.</summary>
    /// <param name="chosen">What is done when no button is pressed.</param>
    PopUp Ask(string title, string message, bool left_aligned, Action? chosen, params (string Label, ButtonKind Kind, Action? Chosen)[] answers)
    {
        PopUp? popup = null;
        Node[] buttons =
        [
            .. answers.Where(answer => answer.Label != "").Select(answer => new Button(answer.Label, answer.Kind)
            {
                Grow = answers.Length < 3 ? 1 : 0,
                Pressed = () =>
                {
                    chosen = answer.Chosen;
                    popup!.Close();
                },
            }),
        ];
        // three labels are too much for one line
        if (answers.Length > 2) buttons = [new Column { Grow = 1, Gap = Space.Medium, Children = buttons }];
        var words = new Paragraph(message, Letter.Body.In(Palette.Quiet)) { Align = left_aligned ? 0 : .5f, Lines = 20 };
        popup = popup_canvas.Show(new Dialog(title, "", words, buttons), closable: current_user_data is { has_completed_tutorial: true });
        popup.Closed = () =>
        {
            if (!popup.Content.Destroyed) chosen?.Invoke();
        };
        return popup;
    }

    public void showDropDownPopover(string title, IEnumerable<_DataModel> options, bool dismiss_allowed, Action<int> callback, int highlighted_item_index = -1) =>
        showDropDownPopover(title, options.Select(option => option.toString()), dismiss_allowed, callback, highlighted_item_index);

    /// <summary>Has the manager choose one of many; the callback gets its number.</summary>
    public void showDropDownPopover(string title, IEnumerable<string> options, bool dismiss_allowed, Action<int> callback, int highlighted_item_index = -1)
    {
        const float highest = 880;
        string[] texts = [.. options];
        PopUp? popup = null;
        var rows = new Rows<Option> { Gap = Space.Tiny };
        rows.Show(texts, (row, text, number) =>
        {
            (row.Text, row.Lit) = (text, number == highlighted_item_index);
            row.Pressed = () =>
            {
                popup!.Close();
                callback(number);
            };
        });
        float height = Math.Min(highest, texts.Length * (Space.Touch + Space.Tiny));
        popup = popup_canvas.Show(new Dialog(title, "", new Scroll { Height = height, Child = rows }), dismiss_allowed);
    }

    /// <summary>Tells that something is still locked, and what unlocks it.</summary>
    public void showLockedPopup(string header, string msg) => Tell(header, msg, "Close");

    /// <summary>A message that goes by itself, if the manager doesn't close it first.</summary>
    public void showToastWithHeader(string header, string message)
    {
        var popup = Tell(header, message, "Close");
        popup.Content.Run(async () =>
        {
            await Screen!.Time.RealSeconds(7);
            popup.Close();
        });
    }

    /// <summary>Tells that the server can't be reached. The page stays as it is, and the manager tries again there.</summary>
    public void showMessagePopup(string text = "")
    {
        logEventOnServer("NO_INTERNET_POPUP_SEEN");
        Tell("No connection", text == "" ? NotConnected : text, "Retry", () => logEventOnServer("NO_INTERNET_POPUP_RETRY_CLICKED"));
    }

    PopUp Tell(string title, string message, string label, Action? then = null) =>
        Ask(title, message, false, then, (label, ButtonKind.Primary, then));
}
