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
        string key = $"unsent_{place}";
        if (words.Text == "") words.Text = Game.Preferences.GetString(key);
        (popup ?? Page).Ended += () =>
        {
            if (words.Text.Trim() == "") Game.Preferences.DeleteKey(key);
            else Game.Preferences.SetString(key, words.Text);
        };
    }
}
