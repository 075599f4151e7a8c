namespace Vantrel.Game;

/// <summary>Handles text that the manager writes for others: required fields, and drafts.</summary>
public abstract partial class BaseController
{
    /// <summary>
    /// Returns whether a required field is empty. If it is, a toast tells the manager what is missing, and the field
    /// gets the focus.
    /// </summary>
    protected bool WarnIfEmpty(TextField field, string warning)
    {
        if (field.Text.Trim() != "")
            return false;
        Game.Dialogs.ShowToast(warning);
        field.Screen!.Focus.Set(field);
        return true;
    }

    /// <summary>Keeps text that the manager hasn't sent when they leave, and restores it when they come back.</summary>
    /// <param name="place">Identifies the chat, the post or whatever else the text is for.</param>
    /// <param name="popup">The popup that contains the field. Null if the field is on the page itself.</param>
    protected void PersistDraft(TextField field, string place, PopupView? popup = null)
    {
        string draft = PersistDraft(() => field.Text, place, popup);
        if (field.Text == "")
            field.Text = draft;
    }

    /// <summary>
    /// Keeps unsent data other than the text itself until the manager comes back, such as the ID of the message to
    /// which a draft replies.
    /// </summary>
    /// <param name="getUnsent">Called when the manager leaves. Returns an empty string if there is nothing to
    /// keep.</param>
    /// <returns>The value that was kept when the manager last left.</returns>
    protected string PersistDraft(Func<string> getUnsent, string place, PopupView? popup = null)
    {
        string key = $"unsent_{place}";
        (popup ?? RootView).Ended += () =>
        {
            string unsent = getUnsent();
            if (unsent.Trim() == "")
                Game.Preferences.DeleteKey(key);
            else
                Game.Preferences.SetString(key, unsent);
        };
        return Game.Preferences.GetString(key);
    }
}
