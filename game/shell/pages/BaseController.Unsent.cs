namespace Vantrel.Game;

/// <summary>What is written for others.</summary>
public abstract partial class BaseController
{
    /// <summary>Whether nothing is written where something has to be. The manager reads what, and can write it at once.</summary>
    protected bool IsMissing(Field field, string why)
    {
        if (field.Text.Trim() != "") return false;
        Game.Dialogs.ShowToast(why);
        field.Screen!.Focus.Set(field);
        return true;
    }

    /// <summary>Words that the manager hasn't sent when he leaves are there again when he comes back.</summary>
    /// <param name="place">Where they would be said.</param>
    /// <param name="popup">They are written there, not on the page itself.</param>
    protected void KeepUnsent(Field words, string place, PopupView? popup = null)
    {
        string kept = KeepUnsent(() => words.Text, place, popup);
        if (words.Text == "") words.Text = kept;
    }

    /// <summary>The same for what belongs to the words, or is chosen in their place.</summary>
    /// <param name="unsent">Tells it when he leaves; empty: there is nothing to keep.</param>
    /// <returns>What there was when he left the last time.</returns>
    protected string KeepUnsent(Func<string> unsent, string place, PopupView? popup = null)
    {
        string key = $"unsent_{place}";
        (popup ?? Page).Ended += () =>
        {
            string left = unsent();
            if (left.Trim() == "") Game.Preferences.DeleteKey(key);
            else Game.Preferences.SetString(key, left);
        };
        return Game.Preferences.GetString(key);
    }
}
