namespace Vantrel.Game;

/// <summary>Leads from a page to other pages and popups.</summary>
public abstract partial class BaseController
{
    /// <summary>
    /// Popups that were open over the page when the manager was led to another one. The lowest comes back first, so that the topmost gets the
    /// keyboard focus.
    /// </summary>
    readonly Stack<Popup> hiddenPopups = [];

    /// <summary>The ways that opened these popups, topmost first.</summary>
    internal IEnumerable<Route> HiddenPopupRoutes =>
        hiddenPopups.Reverse().Select(popup => popup.Controller).OfType<BaseController>().Select(popup => popup.ReturnRoute);

    /// <summary>Hides a popup until the manager comes back to the page.</summary>
    internal void HidePopup(Popup popup)
    {
        popup.Hide();
        hiddenPopups.Push(popup);
    }

    internal void RestorePopups()
    {
        foreach (var popup in hiddenPopups)
        {
            popup.ShowAgain();
            (popup.Controller as BaseController)?.Resume();
        }
        hiddenPopups.Clear();
    }

    internal void DiscardPopups()
    {
        foreach (var popup in hiddenPopups)
            if (popup.IsVisible) popup.ClosePopup();
            else popup.Destroy();
        hiddenPopups.Clear();
    }

    /// <summary>Makes a button open a page. A popup around the button closes then: see <see cref="NodeNavigation.Go"/>.</summary>
    /// <param name="log">The event to log before. Empty if none is.</param>
    /// <param name="onlyNew">Whether the event is only logged for new managers.</param>
    /// <param name="sells">Whether something can be bought on the page. The event is then logged with those about offers.</param>
    protected internal void Wire(Pressable button, Route route, string log = "", bool onlyNew = false, bool sells = false) =>
        Wire(button, () => button.Go(route), log, onlyNew, sells);

    protected void Wire(Pressable button, Action pressed, string log = "", bool onlyNew = false, bool sells = false) => button.Pressed = () =>
    {
        if (log != "" && sells) Game.Events.LogPurchase(log);
        else if (log != "" && onlyNew) Game.Events.LogNewUser(log);
        else if (log != "") Game.Events.Log(log);
        pressed();
    };

    /// <summary>Shows a popup that belongs to this page, and ends with it. If the manager is on another page, it appears when they come back.</summary>
    protected internal T Show<T>(T popup) where T : Popup
    {
        Run(async () =>
        {
            bool left = false;
            try
            {
                await RootView.UntilShown();
                Game.Show(popup);
                await popup.UntilClosed();
                left = true;
            }
            finally
            {
                if (!left) popup.Destroy();
            }
        });
        return popup;
    }
}
